using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class CastleConquestModeDescriptor : MultiplayerModeDescriptor
{
    public override bool HideBottomLayoutWhenObserver() => true;

    public override GameModeType GetGameModeId() => GameModeType.CastleConquest;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.CastleConquest;

    public override GenericModeDef GetModeDef() => World.AllGameModes.CastleConquest;
}
