/*
 * Plays bot battles by the race rules; the base class runs the start, end and result, and the
 * overrides here choose the ids, loadout and game mode.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class BotRaceModeDescriptor : BotBattleModeDescriptor
{
    /// <summary>
    /// For a config with this mode the base class adds its analytics to "race_end".
    /// </summary>
    public override GameModeType GetGameModeId() => GameModeType.BotBattleRaceMode;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.BotBattleRaceMode;

    public override GenericModeDef GetModeDef() => World.AllGameModes.RaceMode;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeRace(levelGo, config, this, levelConfig, flow);
}
