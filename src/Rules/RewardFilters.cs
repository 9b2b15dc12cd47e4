/*
 * Decides whether a hero, spell, gear piece or soul may come out of a draw. Each filter overload
 * boils the lists down to two flags, included and excluded, and leaves the verdict to Decide; a
 * null filter sets no limit. The drop table overload stands apart: it picks one entry by the
 * gear's rarity and applies that entry's mode. Nothing is stored or changed, so calls may come in
 * any order.
 */
using DropMode = Proto.DropTables.Types.DropTableEntry.Types.DropTableEntryMode;
using RewardFilter = Proto.Chest.Types.RewardFilter;

namespace Brightoak.Rules;

/// <summary>
/// What a draw may yield. A filter starts from its base set, adds what it includes and then takes away what it excludes. Restricted
/// cards are never drawn.
/// </summary>
public static class RewardFilters
{
    /// <summary>
    /// The restriction test stands outside the null test, so a restricted hero is refused even
    /// without a filter. One match on id, element or role is enough to set a flag.
    /// </summary>
    public static bool Admits(RewardFilter? filter, Hero hero) =>
        hero.RestrictionState != RestrictionState.Restricted
        && (
            filter is null
            || Decide(
                filter,
                filter.IncludedHeroes.Contains(hero.Id)
                    || filter.IncludedElements.Contains(hero.ElementalType)
                    || filter.IncludedHeroRoles.Contains(hero.RoleType),
                filter.ExcludedHeroes.Contains(hero.Id)
                    || filter.ExcludedElements.Contains(hero.ElementalType)
                    || filter.ExcludedHeroRoles.Contains(hero.RoleType)
            )
        );

    public static bool Admits(RewardFilter? filter, Spell spell) =>
        spell.RestrictionState != RestrictionState.Restricted
        && (filter is null || Decide(filter, filter.IncludedSpells.Contains(spell.TypeId), filter.ExcludedSpells.Contains(spell.TypeId)));

    public static bool Admits(RewardFilter? filter, GearKind gear) =>
        filter is null
        || Decide(
            filter,
            filter.IncludedGearPieces.Contains(gear.Id)
                || filter.IncludedElements.Contains(gear.Element)
                || filter.IncludedGearTypes.Contains(gear.Type),
            filter.ExcludedGearPieces.Contains(gear.Id)
                || filter.ExcludedElements.Contains(gear.Element)
                || filter.ExcludedGearTypes.Contains(gear.Type)
        );

    public static bool Admits(RewardFilter? filter, HeroSoul soul) =>
        filter is null
        || Decide(
            filter,
            filter.IncludedSouls.Contains(soul.Id) || filter.IncludedSoulsQualities.Contains(soul.Quality),
            filter.ExcludedSouls.Contains(soul.Id) || filter.ExcludedSoulsQualities.Contains(soul.Quality)
        );

    /// <summary>No table, or no entry for the rarity, admits everything.</summary>
    public static bool Admits(DropTables.Types.DropTable? table, GearKind gear)
    {
        // Rarities other than Common and Rare read the epic entry.
        var entry = gear.Rarity switch
        {
            Rarity.Common => table?.CommonGear,
            Rarity.Rare => table?.RareGear,
            _ => table?.EpicGear,
        };
        // Mode is null only when the table or entry is. An empty Include list admits nothing, an
        // empty Exclude list everything.
        return entry?.Mode switch
        {
            null => true,
            DropMode.Include => entry.GearItems.Contains(gear.Id),
            DropMode.Exclude => !entry.GearItems.Contains(gear.Id),
            _ => false,
        };
    }

    /// <summary>
    /// Exclusion beats inclusion. Include lists matter only when the base set is Nothing; with
    /// another base set, whatever is not excluded passes.
    /// </summary>
    private static bool Decide(RewardFilter filter, bool included, bool excluded) =>
        !excluded && (included || filter.BaseSet != RewardFilter.Types.BaseSet.Nothing);
}
