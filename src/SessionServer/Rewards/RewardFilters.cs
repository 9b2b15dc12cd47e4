using RewardFilter = Proto.Chest.Types.RewardFilter;

namespace Brightoak.Server;

/// <summary>A filter starts from its base set, adds what it includes and then takes away what it excludes.</summary>
internal static class RewardFilters
{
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

    public static bool Admits(RewardFilter? filter, SpellTypeId spell) =>
        filter is null || Decide(filter, filter.IncludedSpells.Contains(spell), filter.ExcludedSpells.Contains(spell));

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

    private static bool Decide(RewardFilter filter, bool included, bool excluded) =>
        !excluded && (included || filter.BaseSet != RewardFilter.Types.BaseSet.Nothing);
}
