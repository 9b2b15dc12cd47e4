// TODO: the small gear inspector.
public partial class InspectCompactGearBarModal : Modal
{
    public static InspectCompactGearBarModal Open() => OpenModal<InspectCompactGearBarModal>();

    /// <summary>
    /// Returns this same modal, so the call can be chained directly after Open; the arguments leave
    /// it unchanged.
    /// </summary>
    public InspectCompactGearBarModal Setup(
        Proto.Player.Inventory.Types.GearPieceData gearPiece,
        Proto.CharacterTypeId owner,
        InspectModalViewMode viewMode
    ) => this;
}
