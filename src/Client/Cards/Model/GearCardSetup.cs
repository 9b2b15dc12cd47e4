/*
 * Describes one piece of gear, filled from its definition in the constructor. Cards with the same
 * gear id are equal even if their amounts differ.
 */
using Proto;
using GearId = Proto.GearPiece.Types.GearId;

public sealed class GearCardSetup : CardSetup
{
    private readonly GearId _gearId;

    public GearCardSetup(GearId id)
    {
        var gear = World.GetGearDef(id) ?? throw new ArgumentException($"There is no gear {id}", nameof(id));
        _gearId = id;
        CardType = CardType.Gear;
        LocalizedName = gear.LocalizedName;
        SpriteAddress = Globals.GetGearSpriteAddress(gear);
        Rarity = gear.Rarity;
        // Only the prefix is set; Amount stays NoAmount until the creator sets it.
        AmountPrefix = "x";
        LevelText = LocalizationEntries.EMPTY;
        // Needs Rarity and LocalizedName from the lines above; both go in as finished text, rarity
        // first.
        ToastLocalizedText = LocalizationEntries.UI_RARITY_GEAR_WITH_NAME.CopyWithArguments(
            Word(Rarity),
            LocalizedName.GetLocalizedString()
        );
    }

    public override bool Equals(object? obj) => obj is GearCardSetup other && other._gearId == _gearId;

    public override int GetHashCode() => _gearId.GetHashCode();

    public override Modal? OpenInspectModalInExamineMode() =>
        InspectCompactGearBarModal
            .Open()
            .Setup(InspectModalTools.CreateGear(_gearId, 1), CharacterTypeId.None, Modal.InspectModalViewMode.Examine);
}
