/*
 * Builds a tappable inset slot that covers its parent and exposes the button.
 */
using Brightoak.UI;

// TODO: one gear slot with its piece.
public partial class InspectGearSlot : Component, ITemplate
{
    /// <summary>
    /// Set by Build, so click handlers can be attached only afterwards.
    /// </summary>
    public ScalingButton OpenModalButton = null!;

    public void Build(UiRect root) => OpenModalButton = root.Backed(PanelStyle.Inset).Tappable().Stretch();

    public void SetEmptySlot(Proto.GearPiece.Types.GearType gearType, bool displayGearTypeText) { }

    public void SetGear(Proto.Player.Inventory.Types.GearPieceData gearPiece, bool displayGearTypeText) { }
}
