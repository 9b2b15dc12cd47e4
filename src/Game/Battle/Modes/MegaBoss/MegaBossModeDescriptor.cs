/*
 * Ties the mega boss mode to its id, loadout, definition and game mode class; it counts as
 * single-player, and the descriptor hands itself to the mode that it creates.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class MegaBossModeDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.MegaBoss;

    /// <summary>
    /// Without mega boss parameters the comparison is with null, which gives the solo loadout.
    /// </summary>
    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        config.ParamsMegaBoss?.ProgressType == GameProgressLocation.Clan ? LoadoutId.MegaBossClan : LoadoutId.MegaBossSolo;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MegaBoss;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeMegaBoss(levelGo, config, this, levelConfig, flow);
}
