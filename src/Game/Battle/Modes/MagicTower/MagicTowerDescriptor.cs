/*
 * Ties the magic tower's mode id to its loadout, rules and game mode object. CreateGameMode passes
 * this descriptor on to GameModeMagicTower, whose constructor calls GetLevelDef.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class MagicTowerDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.MagicTower;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.MagicTower;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MagicTower;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeMagicTower(levelGo, config, this, levelConfig, flow);

    /// <summary>
    /// May be null; the tower then relies on the map's spawn tags.
    /// </summary>
    public MagicTowerLevelDef? GetLevelDef(LevelConfigDef levelConfig) => levelConfig.MagicTowerLevelDef;
}
