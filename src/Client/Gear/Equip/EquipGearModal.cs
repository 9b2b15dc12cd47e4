/*
 * Edits a hero's gear as a draft. RefreshDisplayedGear takes the worn pieces as a baseline and
 * copies them to the current selection; slot presses, EquipGearToSlot and AutoSetGear change only
 * that copy, and Redraw shows it with the stat differences. ApplyGear sends the slots in which the
 * two arrays differ and, on success, starts again from the new inventory. Setup must come first,
 * since the hero lookups depend on _heroId and both arrays are indexed by the hero's gear slots.
 */
using Brightoak.UI;
using Proto;
using static StatsOutputTools;
using static StatsOutputTools.StatsOutputData;
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Composes all of a hero's gear at once and shows what that would change. Nothing is sent before it is applied.</summary>
public partial class EquipGearModal : Modal
{
    private sealed record StatRow(StatType Type, LocalizedRichText Value, Label Benefit);

    private readonly List<InspectGearSlot> _equippedGearSlots = [];
    private readonly List<InspectGearSlot> _gearSlots = [];
    private CardBasic _heroOwnerCard = null!;
    private UiRect _slotsRoot = null!;
    private UiRect _listRoot = null!;
    private UiRect _noGearText = null!;
    private InspectGearSlot _gearSlotTemplate = null!;
    private GearInfoBar _topGearInfoBar = null!;
    private GearInfoBar _bottomGearInfoBar = null!;
    private ScalingButton _sortButton = null!;
    private ScalingButton _selectRarityButton = null!;
    private ScalingButton _selectStatButton = null!;
    private DropDown _selectStatDropdown = null!;
    private StatRow[] _statRows = [];

    private List<GearInfo> _ownedGear = [];

    // By slot, null where it is empty.
    private GearInfo?[] _previouslyUsedGear = [];
    private GearInfo?[] _currentlySelectedGear = [];
    private CharacterTypeId _heroId;
    private int _selectedGearSlot;
    private uint _topInspectedUid;
    private GearSort _gearSort;
    private GearRarityFilter _gearRarityFilter;
    private GearStatFilter _gearStatFilter;

    /// <summary>
    /// Looked up on each access, so it sees the inventory that a successful apply has put in place.
    /// The hero must be owned.
    /// </summary>
    private Hero HeroOwner => _heroId.GetInventoryHero()!;

    private Proto.Config.Hero HeroDef => _heroId.GetHeroDef()!;

    public static EquipGearModal Open() => OpenModal<EquipGearModal>();

    public EquipGearModal Setup(CharacterTypeId id, int slotIndex)
    {
        _heroId = id;
        _selectedGearSlot = slotIndex;
        _heroOwnerCard.Setup(CardSetup.CreateHeroCardFromInventory(id));
        RefreshDisplayedGear();
        return this;
    }

    /// <summary>Begins with the piece in a slot of its type, an empty one if there is any.</summary>
    public EquipGearModal Setup(CharacterTypeId id, GearPieceData piece)
    {
        var type = piece.Def().Type;
        var worn = id.GetInventoryHero()!.Gear;
        var slots = id.GetHeroDef()!.GearSlots.Index().Where(slot => slot.Item == type).Select(slot => slot.Index);
        // False sorts before true, so slots without gear come first, and OrderBy keeps slot order
        // among equals: with slots 1 and 2 of the type and only 1 worn, slot 2 is chosen. An index
        // past the end of the worn list counts as empty. First throws if the hero has no slot of
        // the type.
        Setup(id, slots.OrderBy(slot => worn.ElementAtOrDefault(slot).IsShowable()).First());
        EquipGearToSlot(_ownedGear.Find(entry => entry.GearPiece.Uid == piece.Uid)!);
        return this;
    }

    /// <summary>Starts again from what the hero wears.</summary>
    public void RefreshDisplayedGear()
    {
        _ownedGear = GearTools.CreatePlayerGearInfo(null, true);
        _previouslyUsedGear =
        [
            .. HeroDef.GearSlots.Select((_, slot) => _ownedGear.Find(entry => entry.Owner == _heroId && entry.SlotIndex == slot)),
        ];
        // A copy, so that edits leave the baseline intact for the comparison in ApplyGear.
        _currentlySelectedGear = [.. _previouslyUsedGear];
        Redraw();
    }

    public void AutoSetGear()
    {
        var suggestions = GearTools.GetAutoEquipSuggestions(HeroOwner, true, false, _ownedGear);
        foreach (var (slot, type) in HeroDef.GearSlots.Index())
        {
            if (suggestions.Find(entry => entry.Type == type) is not { } best)
                continue;
            // Taken off the list, so a second slot of the same type gets another piece.
            suggestions.Remove(best);
            // The piece may already be selected elsewhere. If it sits in slot 2 and now goes to
            // slot 1, slot 2 is emptied first, so it isn't selected twice; slot 2 may be filled
            // again on its own turn.
            if (Array.IndexOf(_currentlySelectedGear, best) is >= 0 and var other)
                _currentlySelectedGear[other] = null;
            _currentlySelectedGear[slot] = best;
        }
        Redraw();
    }

    public void ApplyGear()
    {
        // Uid 0 stands for an emptied slot. Moving piece A from slot 0 to an empty slot 1 gives
        // two targets, 0 for slot 0 and A for slot 1; unchanged slots are left out.
        var targets = _currentlySelectedGear
            .Index()
            .Where(slot => slot.Item != _previouslyUsedGear[slot.Index])
            .Select(slot => new EquipTarget
            {
                TargetUid = slot.Item?.GearPiece.Uid ?? 0,
                NewOwner = _heroId,
                NewOwnerSlotIndex = slot.Index,
            })
            .ToList();
        if (targets.Count == 0)
            return;
        this.Equip(
            targets,
            "MultiEquip successful",
            () =>
            {
                ZQFloatingTextManager.ShowToastText("equip_success", LocalizationEntries.MSG_NEW_EQUIPMENT);
                RefreshDisplayedGear();
            }
        );
    }

    public override void OnBackPressed() => OnClosePressed();

    private static void SetActions(InspectGearSlot slot, Action onPress, Action onHold)
    {
        // Redraw reuses the slots, so handlers from earlier rounds must go first, or one press
        // would run them all.
        slot.OpenModalButton.OnClick.Clear();
        slot.OpenModalButton.OnClick.Add(onPress);
        slot.OpenModalButton.OnHold.Clear();
        slot.OpenModalButton.OnHold.Add(onHold);
    }

    private void Redraw()
    {
        foreach (var (index, entry) in _currentlySelectedGear.Index())
        {
            var slot = _equippedGearSlots.Reuse(index, _gearSlotTemplate, _slotsRoot);
            if (entry is null)
                slot.SetEmptySlot(HeroDef.GearSlots[index], false);
            else
                slot.SetGear(entry, entry.Owner != _heroId, false);
            slot.SetGlow(index == _selectedGearSlot);
            SetActions(slot, () => OnSlotPressed(index), () => Inspect(_bottomGearInfoBar, entry));
        }
        SortAndFilterGear();
        RecalcGearBonuses();
    }

    private void OnSlotPressed(int index)
    {
        // Pressing a slot selects it and pressing the selected one empties it, hence the check
        // before the field changes.
        if (index == _selectedGearSlot)
            UnequipGearToSlot(index);
        _selectedGearSlot = index;
        Redraw();
    }

    private void UnequipGearToSlot(int index) => _currentlySelectedGear[index] = null;

    private void EquipGearToSlot(GearInfo entry)
    {
        // A piece already selected in some slot stays there. Otherwise it replaces what the
        // selected slot holds; its type is not checked here, so it must fit.
        if (_currentlySelectedGear.Contains(entry))
            return;
        _currentlySelectedGear[_selectedGearSlot] = entry;
        Redraw();
    }

    /// <summary>Without a piece the bar is hidden.</summary>
    private void Inspect(GearInfoBar bar, GearInfo? entry)
    {
        bar.Transform.Parent!.Object.SetActive(entry is not null);
        // No owner is passed, so the bar shows no wearer and counts no worn set pieces; _heroId is
        // the candidate for the note about areas.
        if (entry is not null)
            bar.SetGear(entry.GearPiece, null, _heroId);
        if (bar != _topGearInfoBar)
            return;
        _topInspectedUid = entry?.GearPiece.Uid ?? 0;
        _gearSlots.ForEach(slot => slot.SetGlow(slot.GearPiece?.Uid == _topInspectedUid));
    }

    private void RecalcGearBonuses()
    {
        // Both sides use the same hero, level and passives, so the difference comes from the gear
        // alone.
        var previousStats = StatsWith(_previouslyUsedGear);
        var newStats = StatsWith(_currentlySelectedGear);
        foreach (var (type, value, benefit) in _statRows)
        {
            if (previousStats.HasValue(type))
                previousStats.SetupLocalizedValue(value, type);
            else
                value.SetNonLocalizedText("0");
            var change = newStats.GetValue(type) - previousStats.GetValue(type);
            benefit.Color = change < 0 ? Theme.BadBright : Theme.GoodBright;
            if (type == StatType.CriticalChance)
                SetBenefitTextPercent(benefit, change);
            else
                SetBenefitText(benefit, change);
        }
    }

    /// <summary>
    /// Changes below 1 in size are left blank: 0.6 shows nothing, 12.5 gives +12.5 and -5 gives
    /// -5.0.
    /// </summary>
    private static void SetBenefitText(Label text, float change) => text.Text = MathF.Abs(change) < 1 ? "" : $"{change:+0.0;-0.0}";

    /// <summary>
    /// The change is a fraction: 0.03 is shown as +3%, and a size below 0.001 leaves the text
    /// blank.
    /// </summary>
    private static void SetBenefitTextPercent(Label text, float change) =>
        text.Text = MathF.Abs(change) < 0.001f ? "" : $"{change * 100:+0;-0}%";

    private StatsOutputData StatsWith(GearInfo?[] gear)
    {
        var bonuses = StatBonusTools.GetStatBonuses(HeroOwner.PassivesOwned);
        bonuses.AddBonuses(StatBonusTools.GetStatBonuses(gear.Select(entry => entry?.GearPiece), HeroDef.ElementalType));
        return CreateStatsOutput(_heroId.GetCharacterDef()!, _heroId, HeroOwner.Level, bonuses);
    }
}
