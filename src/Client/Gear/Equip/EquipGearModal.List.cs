using Brightoak.UI;
using Morrowen.Utils.Runtime;
using Proto;
using static LocalizationEntries;

// The list of the pieces that fit the selected slot.
public partial class EquipGearModal
{
    public enum GearSort
    {
        Name = 0,
        Level = 1,
        Rarity = 2,
        Equipped = 3,
    }

    public enum GearRarityFilter
    {
        All = 0,
        Common = 1,
        Rare = 2,
        Epic = 3,
    }

    private static readonly (string Label, Func<StatBonusDef, float> Stat)[] s_statFilters =
    [
        ("All", _ => 1),
        ("Damage %", bonus => bonus.DamagePercent),
        ("Damage+", bonus => bonus.DamageAbs),
        ("Defense %", bonus => bonus.DefensePercent),
        ("Defense+", bonus => bonus.DefenseAbs),
        ("Protection %", bonus => bonus.MagicalResistancePercent),
        ("Protection+", bonus => bonus.MagicalResistanceAbs),
        ("Health %", bonus => bonus.HitpointsPercent),
        ("Health+", bonus => bonus.HitpointsAbs),
        ("Critical Damage PP", bonus => bonus.CriticalDamagePercent),
        ("Critical Damage+", bonus => bonus.CriticalDamageAbs),
        ("Critical Rate PP", bonus => bonus.CriticalRateAbs),
    ];

    private void SortButtonPressed()
    {
        _gearSort = EnumTools.CycleOne(_gearSort);
        SortAndFilterGear();
    }

    private void RarityButtonPressed()
    {
        _gearRarityFilter = EnumTools.CycleOne(_gearRarityFilter);
        SortAndFilterGear();
    }

    private bool CanDisplayWithCurrentFilters(GearDef def) =>
        def.Type == HeroDef.GearSlots[_selectedGearSlot]
        && (_gearRarityFilter == GearRarityFilter.All || def.Rarity == (Rarity)_gearRarityFilter)
        && s_statFilters[Math.Max(0, _selectStatDropdown.Value)].Stat(def.GetTotalBonuses()) > 0;

    private void SortAndFilterGear()
    {
        var fitting = _ownedGear.Where(entry => CanDisplayWithCurrentFilters(entry.GearPiece.Def()));
        var (caption, sorted) = _gearSort switch
        {
            GearSort.Name => (UI_SORT_BY_NAME, fitting.OrderBy(entry => entry.Name, StringComparer.InvariantCultureIgnoreCase)),
            GearSort.Level => (UI_SORT_BY_LEVEL, fitting.OrderByDescending(entry => entry.GearPiece.Level)),
            GearSort.Rarity => (UI_SORT_BY_RARITY, fitting.OrderByDescending(entry => entry.GearPiece.Def().Rarity)),
            _ => (UI_SORT_BY_EQUIPPED, fitting.OrderByDescending(entry => entry.Owner)),
        };
        _sortButton.CaptionLabel().Show(caption);
        SetRarityButtonText();

        var shown = sorted.ThenBy(entry => entry.GearPiece.Id).ToList();
        foreach (var (index, entry) in shown.Index())
        {
            var slot = _gearSlots.Reuse(index, _gearSlotTemplate, _listRoot);
            slot.SetGear(entry, true, false);
            slot.Darken(_composition.Contains(entry));
            slot.SetGlow(entry.GearPiece.Uid == _topInspectedUid);
            SetActions(slot, () => EquipGearToSlot(entry), () => Inspect(_topGearInfoBar, entry));
        }
        _gearSlots.HideFrom(shown.Count);
        _noGearText.Object.SetActive(shown.Count == 0);
    }

    private void SetRarityButtonText() =>
        _selectRarityButton
            .CaptionLabel()
            .Show(_gearRarityFilter == GearRarityFilter.All ? UI_ALL : LocalizationGlobals.GetLocalizedKey((Rarity)_gearRarityFilter));
}
