using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class MegaBossModeDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.MegaBoss;

    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        config.ParamsMegaBoss?.ProgressType == GameProgressLocation.Clan ? LoadoutId.MegaBossClan : LoadoutId.MegaBossSolo;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MegaBoss;

    public override bool IsMultiplayerMode() => false;
}
