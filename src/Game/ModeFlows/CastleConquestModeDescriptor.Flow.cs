public sealed partial class CastleConquestModeDescriptor
{
    /// <summary>
    /// EndRankedMatch does all the work of ending; this mode supplies only the reason text.
    /// </summary>
    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedMatch(flow, gameModeInstance, gameOverProperties, "Castle Conquest Ended");

    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedDevMatch(flow, gameModeInstance, gameOverProperties);

    /// <summary>
    /// A reward counts as complete once its castle conquest part is present, even if that part is
    /// empty.
    /// </summary>
    protected override bool IsComplete(Proto.GameResult.Types.Reward reward) => reward.RewardsCastleConquest is not null;
}
