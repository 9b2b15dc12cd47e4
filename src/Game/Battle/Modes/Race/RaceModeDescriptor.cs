/*
 * Gives the multiplayer race its mode id, loadout and definition, and hides the bottom layout from
 * observers.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class RaceModeDescriptor : MultiplayerModeDescriptor
{
    public override bool HideBottomLayoutWhenObserver() => true;

    public override GameModeType GetGameModeId() => GameModeType.RaceMode;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.RaceMode;

    public override GenericModeDef GetModeDef() => World.AllGameModes.RaceMode;
}
