/*
 * Filters, sorts and draws the owned gear for the selected slot. Each button handler changes one
 * of _gearSort, _gearRarityFilter and _gearStatFilter and then has SortAndFilterGear build the
 * whole list anew from _ownedGear, in slots that are reused. That method also reads the selected
 * slot, the selected gear and _topInspectedUid, so it must run again when one of these changes, or
 * the list shows the old state.
 */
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

    /// <summary>
    /// The values are cast to Rarity, so Common, Rare and Epic must keep the numbers they have
    /// there.
    /// </summary>
    public enum GearRarityFilter
    {
        All = 0,
        Common = 1,
        Rare = 2,
        Epic = 3,
    }

    /// <summary>
    /// A new filter needs an arm in FilteredStat, which otherwise throws once a piece gets as far
    /// as the stat check.
    /// </summary>
    public enum GearStatFilter
    {
        All = 0,
        DamagePercent = 1,
        DamageAbs = 2,
        HealingPercent = 3,
        HealingAbs = 4,
        DefensePercent = 5,
        DefenseAbs = 6,
        MagicalResistancePercent = 7,
        MagicalResistanceAbs = 8,
        HitpointsPercent = 9,
        HitpointsAbs = 10,
        CriticalDamagePercent = 11,
        CriticalDamageAbs = 12,
        CriticalHealingPercent = 13,
        CriticalHealingAbs = 14,
        CriticalRateAbs = 15,
    }

    /// <summary>The healing filters are reached only by cycling.</summary>
    private static readonly (string Label, GearStatFilter Filter)[] s_statOptions =
    [
        ("All", GearStatFilter.All),
        ("Damage %", GearStatFilter.DamagePercent),
        ("Damage+", GearStatFilter.DamageAbs),
        ("Defense %", GearStatFilter.DefensePercent),
        ("Defense+", GearStatFilter.DefenseAbs),
        ("Protection %", GearStatFilter.MagicalResistancePercent),
        ("Protection+", GearStatFilter.MagicalResistanceAbs),
        ("Health %", GearStatFilter.HitpointsPercent),
        ("Health+", GearStatFilter.HitpointsAbs),
        ("Critical Damage PP", GearStatFilter.CriticalDamagePercent),
        ("Critical Damage+", GearStatFilter.CriticalDamageAbs),
        ("Critical Rate PP", GearStatFilter.CriticalRateAbs),
    ];

    /// <summary>
    /// Throws for All, which CanDisplayWithCurrentFilters therefore tests first.
    /// </summary>
    private static float FilteredStat(StatBonusDef bonus, GearStatFilter filter) =>
        filter switch
        {
            GearStatFilter.DamagePercent => bonus.DamagePercent,
            GearStatFilter.DamageAbs => bonus.DamageAbs,
            GearStatFilter.HealingPercent => bonus.HealingPercent,
            GearStatFilter.HealingAbs => bonus.HealingAbs,
            GearStatFilter.DefensePercent => bonus.DefensePercent,
            GearStatFilter.DefenseAbs => bonus.DefenseAbs,
            GearStatFilter.MagicalResistancePercent => bonus.MagicalResistancePercent,
            GearStatFilter.MagicalResistanceAbs => bonus.MagicalResistanceAbs,
            GearStatFilter.HitpointsPercent => bonus.HitpointsPercent,
            GearStatFilter.HitpointsAbs => bonus.HitpointsAbs,
            GearStatFilter.CriticalDamagePercent => bonus.CriticalDamagePercent,
            GearStatFilter.CriticalDamageAbs => bonus.CriticalDamageAbs,
            GearStatFilter.CriticalHealingPercent => bonus.CriticalHealingPercent,
            GearStatFilter.CriticalHealingAbs => bonus.CriticalHealingAbs,
            GearStatFilter.CriticalRateAbs => bonus.CriticalRateAbs,
            _ => throw new ArgumentOutOfRangeException(nameof(filter), filter, "The filter names no stat"),
        };

    private void StatFilterButtonPressed() => SetStatFilter(EnumTools.CycleOne(_gearStatFilter));

    private void SetStatFilter(GearStatFilter filter)
    {
        _gearStatFilter = filter;
        _selectStatButton.CaptionLabel().SetNonLocalizedText(EnumTools.PascalCaseToFormattedText(filter));
        // The position in s_statOptions is used as the position in the dropdown, so both must have
        // the same order: DefensePercent gives 3. HealingPercent is not listed, gives -1 and
        // clears the choice.
        if (Array.FindIndex(s_statOptions, option => option.Filter == filter) is >= 0 and var index)
            _selectStatDropdown.SetSilently(index);
        else
            _selectStatDropdown.Deselect();
        SortAndFilterGear();
    }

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

    /// <summary>
    /// The selected slot fixes the type of gear. A stat filter keeps the pieces whose total bonus
    /// in that stat is above zero, so one with exactly 0 is left out.
    /// </summary>
    private bool CanDisplayWithCurrentFilters(GearDef def) =>
        def.Type == HeroDef.GearSlots[_selectedGearSlot]
        && (_gearRarityFilter == GearRarityFilter.All || def.Rarity == (Rarity)_gearRarityFilter)
        && (_gearStatFilter == GearStatFilter.All || FilteredStat(def.GetTotalBonuses(), _gearStatFilter) > 0);

    private void SortAndFilterGear()
    {
        var fitting = _ownedGear.Where(entry => CanDisplayWithCurrentFilters(entry.GearPiece.Def()));
        // The last arm serves Equipped. Null sorts below other values, so in descending order a
        // piece with a null Owner comes last.
        var (caption, sorted) = _gearSort switch
        {
            GearSort.Name => (UI_SORT_BY_NAME, fitting.OrderBy(entry => entry.Name, StringComparer.InvariantCultureIgnoreCase)),
            GearSort.Level => (UI_SORT_BY_LEVEL, fitting.OrderByDescending(entry => entry.GearPiece.Level)),
            GearSort.Rarity => (UI_SORT_BY_RARITY, fitting.OrderByDescending(entry => entry.GearPiece.Def().Rarity)),
            _ => (UI_SORT_BY_EQUIPPED, fitting.OrderByDescending(entry => entry.Owner)),
        };
        _sortButton.CaptionLabel().Show(caption);
        SetRarityButtonText();

        // Ties are settled by Id, so two pieces of level 10 with the ids 7 and 3 come out as 3, 7
        // in whatever order they are owned. ToList runs the query once for the loop and both
        // counts.
        var shown = sorted.ThenBy(entry => entry.GearPiece.Id).ToList();
        foreach (var (index, entry) in shown.Index())
        {
            var slot = _gearSlots.Reuse(index, _gearSlotTemplate, _listRoot);
            // A reused slot may still look and act as its last piece had it, so gear, shade, glow
            // and actions are set each time, even where the value is false.
            slot.SetGear(entry, true, false);
            slot.Darken(_currentlySelectedGear.Contains(entry));
            slot.SetGlow(entry.GearPiece.Uid == _topInspectedUid);
            SetActions(slot, () => EquipGearToSlot(entry), () => Inspect(_topGearInfoBar, entry));
        }
        // Slots left over from a longer list must go: when 5 pieces follow 12, the slots 5 to 11
        // are hidden.
        _gearSlots.HideFrom(shown.Count);
        _noGearText.Object.SetActive(shown.Count == 0);
    }

    /// <summary>
    /// All stands for no single Rarity, so it has its own text and is not cast.
    /// </summary>
    private void SetRarityButtonText() =>
        _selectRarityButton
            .CaptionLabel()
            .Show(_gearRarityFilter == GearRarityFilter.All ? UI_ALL : LocalizationGlobals.GetLocalizedKey((Rarity)_gearRarityFilter));
}
