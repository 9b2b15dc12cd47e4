/*
 * Describes the ranked castle conquest mode: its ids, loadout, definition and game mode. Both
 * endings are handed to the shared ranked routines, EndRankedMatch and EndRankedDevMatch, and
 * IsComplete tells whether a reward carries this mode's part.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class CastleConquestModeDescriptor : MultiplayerModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.CastleConquest;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.CastleConquest;

    public override bool HideBottomLayoutWhenObserver() => true;

    public override GenericModeDef GetModeDef() => World.AllGameModes.CastleConquest;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCastleConquest(levelGo, config, this, levelConfig, flow);

    /// <summary>
    /// Only the reason text is specific to this mode; the shared routine does the rest.
    /// </summary>
    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedMatch(flow, gameModeInstance, gameOverProperties, "Castle Conquest Ended");

    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedDevMatch(flow, gameModeInstance, gameOverProperties);

    /// <summary>
    /// Tests for presence alone: a castle conquest part with no content still makes the reward
    /// complete.
    /// </summary>
    protected override bool IsComplete(Proto.GameResult.Types.Reward reward) => reward.RewardsCastleConquest is not null;
}
