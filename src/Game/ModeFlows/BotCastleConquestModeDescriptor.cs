/*
 * Plays bot battles by the castle conquest rules; the base class runs the start, end and result,
 * and the overrides here choose the ids, loadout and game mode.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class BotCastleConquestModeDescriptor : BotBattleModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.BotBattleCastleConquest;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.BotBattleCastleConquest;

    public override GenericModeDef GetModeDef() => World.AllGameModes.CastleConquest;

    /// <summary>
    /// Creates the same game mode class as CastleConquestModeDescriptor, with this descriptor
    /// passed in.
    /// </summary>
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCastleConquest(levelGo, config, this, levelConfig, flow);
}
