using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class MagicTowerDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.MagicTower;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.MagicTower;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MagicTower;

    public override bool IsMultiplayerMode() => false;

    public MagicTowerLevelDef? GetLevelDef(LevelConfigDef levelConfig) => levelConfig.MagicTowerLevelDef;
}
