/*
 * Finds the hero and spell cards in a reward, and the heroes that a chest names. Fixed cards are
 * read from a Prize, and the chest overloads pass on their FixedReward; random cards come from the
 * chest's content groups, picked by OfRarity and counted as a range. The counting methods sum what
 * the enumerating ones yield, so both apply the same selection. LINQ sequences do their work when
 * read, and BuildIncludedHeroIds copies one into a list.
 */
using Proto;
using static Proto.Chest.Types;
using static Proto.Chest.Types.RewardFilter.Types;

// Hero and spell cards.
public static partial class RewardTools
{
    /// <summary>
    /// Leaves out the cards of the fixed reward. Hero groups of 10 to 20 and spell groups of 5 to 5
    /// make 15 to 25.
    /// </summary>
    public static (int Min, int Max) CountRandomCards(ChestContents? chestContents, Rarity rarity) =>
        Sum(EnumerateRandomCards(chestContents, rarity));

    public static (int Min, int Max) CountRandomHeroCards(ChestContents? chestContents, Rarity rarity) =>
        Sum(EnumerateRandomHeroCards(chestContents, rarity));

    public static (int Min, int Max) CountRandomSpellCards(ChestContents? chestContents, Rarity rarity) =>
        Sum(EnumerateRandomSpellCards(chestContents, rarity));

    public static IEnumerable<ContentGroup> EnumerateRandomCards(ChestContents? chestContents, Rarity rarity) =>
        EnumerateRandomHeroCards(chestContents, rarity).Concat(EnumerateRandomSpellCards(chestContents, rarity));

    /// <summary>
    /// The groups must be passed in the order common, rare, epic, because OfRarity matches them by
    /// position. Absent groups are dropped there, so the result holds no nulls.
    /// </summary>
    public static IEnumerable<ContentGroup> EnumerateRandomHeroCards(ChestContents? chestContents, Rarity rarity) =>
        OfRarity(rarity, chestContents?.CommonHeroes, chestContents?.RareHeroes, chestContents?.EpicHeroes);

    public static IEnumerable<ContentGroup> EnumerateRandomSpellCards(ChestContents? chestContents, Rarity rarity) =>
        OfRarity(rarity, chestContents?.CommonSpells, chestContents?.RareSpells, chestContents?.EpicSpells);

    /// <summary>
    /// Adds up separate stacks of one hero: (A, 10) and (A, 20) give 30. With id 0 it is the total
    /// of all hero cards.
    /// </summary>
    public static int CountHeroCards(Prize? prize, CharacterTypeId characterTypeId) =>
        Enumerate(prize, characterTypeId).Sum(stack => stack.Count);

    public static int CountHeroCards(ChestContents? chestContents, CharacterTypeId characterTypeId) =>
        CountHeroCards(chestContents?.FixedReward, characterTypeId);

    public static IEnumerable<HeroCardStack> Enumerate(Prize? prize, CharacterTypeId characterTypeId) =>
        prize?.HeroCards.Where(stack => characterTypeId == 0 || stack.Id == characterTypeId) ?? [];

    public static IEnumerable<HeroCardStack> Enumerate(ChestContents? chestContents, CharacterTypeId characterTypeId) =>
        Enumerate(chestContents?.FixedReward, characterTypeId);

    public static int CountSpellCards(Prize? prize, SpellTypeId spellTypeId) => Enumerate(prize, spellTypeId).Sum(stack => stack.Count);

    public static int CountSpellCards(ChestContents? chestContents, SpellTypeId spellTypeId) =>
        CountSpellCards(chestContents?.FixedReward, spellTypeId);

    /// <summary>
    /// Same rule as for heroes, but a spell stack keeps its id in TypeId.
    /// </summary>
    public static IEnumerable<SpellCardStack> Enumerate(Prize? prize, SpellTypeId spellTypeId) =>
        prize?.SpellCards.Where(stack => spellTypeId == 0 || stack.TypeId == spellTypeId) ?? [];

    public static IEnumerable<SpellCardStack> Enumerate(ChestContents? chestContents, SpellTypeId spellTypeId) =>
        Enumerate(chestContents?.FixedReward, spellTypeId);

    /// <summary>The heroes that a filter names one by one. A filter that selects by anything else yields nothing.</summary>
    public static IEnumerable<CharacterTypeId> EnumerateIncludedHeroIds(RewardFilter? filter)
    {
        // A null filter fails this pattern too. To pass, ownership and restriction must be neutral
        // and the element and role lists empty; apart from the base set, just the two hero lists
        // then decide the result.
        if (
            filter
            is not {
                OwnershipFilter: OwnershipFilter.InvalidOwnership or OwnershipFilter.AllOwnership,
                RestrictionFilter: RestrictionFilter.InvalidRestriction or RestrictionFilter.IgnoreRestrictions,
                ExcludedElements.Count: 0,
                IncludedElements.Count: 0,
                ExcludedHeroRoles.Count: 0,
                IncludedHeroRoles.Count: 0
            }
        )
            return [];
        // These base sets add no heroes of their own, so the result is the included list minus the
        // excluded one: A, B, C without B gives A, C.
        if (filter.BaseSet is BaseSet.InvalidBase or BaseSet.Nothing)
            return filter.IncludedHeroes.Where(id => !filter.ExcludedHeroes.Contains(id));

        // Another base set may stand for heroes that the filter doesn't list, so the result is
        // empty and not a partial list. For a chest, this is logged while the sequence is read,
        // and again on a second read.
        EngineLog.Write(LogLevel.Error, $"Reward filter base set {filter.BaseSet} not supported in rewards tools");
        return [];
    }

    public static IEnumerable<CharacterTypeId> EnumerateIncludedHeroIds(Prize? prize) => prize?.HeroCards.Select(stack => stack.Id) ?? [];

    /// <summary>The fixed heroes, then those of the random groups; neither sorted nor distinct.</summary>
    public static IEnumerable<CharacterTypeId> EnumerateIncludedHeroIds(ChestContents? chestContents) =>
        EnumerateIncludedHeroIds(chestContents?.FixedReward)
            .Concat(EnumerateRandomHeroCards(chestContents, Rarity.Invalid).SelectMany(group => EnumerateIncludedHeroIds(group.Filter)));

    /// <summary>
    /// Takes a snapshot, so the filters run once however often the list is read.
    /// </summary>
    public static List<CharacterTypeId> BuildIncludedHeroIds(ChestContents? chestContents) => [.. EnumerateIncludedHeroIds(chestContents)];

    /// <summary>
    /// Reduces groups to their card ranges for the Sum overload that works on pairs.
    /// </summary>
    private static (int Min, int Max) Sum(IEnumerable<ContentGroup> groups) =>
        Sum(groups.Select(group => (group.MinCards, group.MaxCards)));
}
