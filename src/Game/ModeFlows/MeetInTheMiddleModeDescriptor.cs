/*
 * Ties the MeetInTheMiddle mode id to its loadout slot, its definition and its battle rules, while
 * the multiplayer flag and the matchmaking start are inherited from MultiplayerModeDescriptor.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class MeetInTheMiddleModeDescriptor : MultiplayerModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.MeetInTheMiddle;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.MeetInTheMiddle;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MeetInTheMiddle;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeMeetInTheMiddle(levelGo, config, this, levelConfig, flow);
}
