/*
 * Ties the Basic2V2 mode id to its loadout slot, its definition and its battle rules, while the
 * multiplayer flag and the matchmaking start are inherited from MultiplayerModeDescriptor.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class Generic2V2ModeDescriptor : MultiplayerModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.Basic2V2;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.Basic2V2;

    public override GenericModeDef GetModeDef() => World.AllGameModes.Basic2V2;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeGeneric2V2(levelGo, config, this, levelConfig, flow);
}
