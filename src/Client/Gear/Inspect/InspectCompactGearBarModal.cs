/*
 * Shows a piece in an info bar and offers ways onward. Setup fills the bar and, for the player's
 * own gear, prepares the buttons; in other view modes they are hidden and the new mark is left
 * alone. The buttons and the wearer's portrait go through LeaveFor, which hands the shown piece to
 * the next modal and then closes this one. Equipping first asks for a hero among those with a slot
 * for the type.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>Shows one piece. If it is the player's, it leads on to salvage, level-up, its wearer's slots and the gear editor.</summary>
public class InspectCompactGearBarModal : Modal, ITemplate
{
    public GearInfoBar InspectedGearBar = null!;
    public ScalingButton SalvageGearButton = null!;
    public ScalingButton LevelUpGearButton = null!;
    public ScalingButton EquipGearButton = null!;

    public static InspectCompactGearBarModal Open() => OpenModal<InspectCompactGearBarModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(UI_GEAR_TITLE, width: 730, tone: Tone.Blue);
        InspectedGearBar = body.Widget<GearInfoBar>();
        var buttons = body.Row(Theme.GapLarge);
        SalvageGearButton = buttons.Button(ButtonRole.Danger, UI_SALVAGE, () => LeaveFor(gear => SalvageGearModal.Open().Setup(gear)));
        LevelUpGearButton = buttons.Button(ButtonRole.Confirm, UI_LEVEL_UP, () => LeaveFor(gear => LevelUpGearModal.Open().Setup(gear)));
        EquipGearButton = body.Button(ButtonRole.Primary, UI_EQUIP, () => LeaveFor(ChooseHero));
    }

    public InspectCompactGearBarModal Setup(GearPieceData gearPiece, CharacterTypeId owner, InspectModalViewMode viewMode)
    {
        var hero = owner == CharacterTypeId.None ? null : owner.GetInventoryHero();
        InspectedGearBar.SetGear(gearPiece, hero);
        // The parent row holds both salvage and level-up; the equip button lies outside it and is
        // switched separately.
        SalvageGearButton.Transform.Parent!.Object.SetActive(viewMode == InspectModalViewMode.Owned);
        EquipGearButton.Object.SetActive(viewMode == InspectModalViewMode.Owned);
        if (viewMode != InspectModalViewMode.Owned)
            return this;

        // Null without a hero and -1 when the hero does not wear the piece both fail the pattern,
        // so slot is a real index. This has to follow SetGear, which turns the owner button off.
        if (hero?.Gear.ToList().FindIndex(piece => piece.Uid == gearPiece.Uid) is >= 0 and var slot)
        {
            InspectedGearBar.HeroOwnerButton.Interactable = true;
            InspectedGearBar.HeroOwnerButton.OnClick.Add(() => LeaveFor(_ => InspectGearSlotModal.Open().Setup(owner, slot, true)));
        }
        EquipGearButton.Interactable = HeroesFor(gearPiece).Any();
        gearPiece.ConsumeNewMark();
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// For a hero without a definition the comparison is null == true, which is false, so that hero
    /// drops out.
    /// </summary>
    private static IEnumerable<CharacterTypeId> HeroesFor(GearPieceData gear) =>
        Init
            .Instance.Player.Inventory.Heroes.Select(static hero => hero.Id)
            .Where(hero => hero.GetHeroDef()?.GearSlots.Contains(gear.Def().Type) == true);

    /// <summary>
    /// HeroesFor offers only heroes with a slot of the piece's type, which the editor's Setup
    /// relies on to find one.
    /// </summary>
    private static void ChooseHero(GearPieceData gear) =>
        MultiButtonSelectionModal
            .Open()
            .Setup(
                HeroesFor(gear),
                static (hero, icon) => icon.ShowOwner(hero),
                hero => EquipGearModal.Open().Setup(hero, gear),
                AppTexts.General("ui:choose_hero"),
                static hero => hero.GetHeroCharacterAsset()!.LocalizedName
            );

    private void LeaveFor(Action<GearPieceData> open)
    {
        open(InspectedGearBar.DisplayedGear!);
        Close();
    }
}
