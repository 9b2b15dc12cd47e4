using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class RaceModeDescriptor : MultiplayerModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.RaceMode;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.RaceMode;

    public override bool HideBottomLayoutWhenObserver() => true;

    public override GenericModeDef GetModeDef() => World.AllGameModes.RaceMode;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeRace(levelGo, config, this, levelConfig, flow);

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedMatch(flow, gameModeInstance, gameOverProperties, "Race Mode Ended");

    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        EndRankedDevMatch(flow, gameModeInstance, gameOverProperties);
}
