/*
 * Gives the bot race a mode id and loadout of its own, on the same mode definition that
 * RaceModeDescriptor returns.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class BotRaceModeDescriptor : BotBattleModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.BotBattleRaceMode;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.BotBattleRaceMode;

    public override GenericModeDef GetModeDef() => World.AllGameModes.RaceMode;
}
