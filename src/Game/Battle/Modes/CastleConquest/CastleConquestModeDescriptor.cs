using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class CastleConquestModeDescriptor : MultiplayerModeDescriptor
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
}
