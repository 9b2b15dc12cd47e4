public sealed partial class RaceModeDescriptor
{
    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedMatch(flow, gameModeInstance, gameOverProperties, "Race Mode Ended");

    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedDevMatch(flow, gameModeInstance, gameOverProperties);
}
