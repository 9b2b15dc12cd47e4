/*
 * Counts currencies, stones, essences and gear, and holds the range helpers that the hero and
 * spell counts share. A Prize gives plain numbers. For ChestContents, gold, gems, shards and gear
 * by rarity combine a random range with the FixedReward, whose amount Plus adds to both ends; the
 * other counts here read the FixedReward alone. Where items must be selected, an enumerating
 * method or a filter comes first and the sum follows. Nothing is stored, and the reward passed in
 * is not changed.
 */
using Proto;
using static Proto.Chest.Types;
using GearId = Proto.GearPiece.Types.GearId;

/// <summary>
/// Counts what a reward gives: a number, or a range where it has random parts. An absent reward gives nothing, and the zero value of a
/// selector matches everything unless a member says otherwise.
/// </summary>
public static partial class RewardTools
{
    public static int CountGold(Prize? prize) => prize?.Gold ?? 0;

    /// <summary>
    /// A random 100 to 300 with 50 fixed gives 150 to 350. Without contents both parts are 0.
    /// </summary>
    public static (int Min, int Max) CountGold(ChestContents? chestContents) =>
        Plus((chestContents?.GoldMin ?? 0, chestContents?.GoldMax ?? 0), CountGold(chestContents?.FixedReward));

    public static int CountGems(Prize? prize) => prize?.Gems ?? 0;

    public static (int Min, int Max) CountGems(ChestContents? chestContents) =>
        Plus((chestContents?.GemsMin ?? 0, chestContents?.GemsMax ?? 0), CountGems(chestContents?.FixedReward));

    public static int CountEnergy(Prize? prize) => prize?.Energy ?? 0;

    /// <summary>
    /// Reads the fixed reward alone, so the result is a number and not a range.
    /// </summary>
    public static int CountEnergy(ChestContents? chestContents) => CountEnergy(chestContents?.FixedReward);

    /// <summary>
    /// A multiple is kept apart from plain energy and isn't part of CountEnergy.
    /// </summary>
    public static int CountEnergyMultiplier(Prize? prize) => prize?.MaxEnergyMultiple ?? 0;

    public static int CountEnergyMultiplier(ChestContents? chestContents) => CountEnergyMultiplier(chestContents?.FixedReward);

    public static int CountKeys(Prize? chestContentsFixedReward) => chestContentsFixedReward?.Keys ?? 0;

    public static int CountKeys(ChestContents? chestContents) => CountKeys(chestContents?.FixedReward);

    /// <summary>The type must match exactly.</summary>
    public static int CountEventCurrency(Prize? chestContentsFixedReward, EventCurrencyType type) =>
        chestContentsFixedReward?.EventCurrency.Where(stack => stack.CurrencyType == type).Sum(stack => stack.Count) ?? 0;

    public static int CountEventCurrency(ChestContents? chestContents, EventCurrencyType type) =>
        CountEventCurrency(chestContents?.FixedReward, type);

    /// <summary>The type must match exactly.</summary>
    public static int CountStones(Prize? chestContentsFixedReward, StoneType stoneType) =>
        chestContentsFixedReward?.Stones.Where(stack => stack.Type == stoneType).Sum(stack => stack.Count) ?? 0;

    public static int CountStones(ChestContents? chestContents, StoneType stoneType) => CountStones(chestContents?.FixedReward, stoneType);

    public static int CountEnergyStones(ChestContents? chestContents) => CountStones(chestContents, StoneType.StoneEnergy5);

    /// <summary>
    /// Here type 0 selects all stones, whereas CountStones with type 0 counts just the stacks of
    /// that very type. Don't swap one for the other when the type may be 0.
    /// </summary>
    public static IEnumerable<StoneStack> EnumerateStones(Prize? fixedReward, StoneType stoneType) =>
        fixedReward?.Stones.Where(stack => stoneType == 0 || stack.Type == stoneType) ?? [];

    public static IEnumerable<StoneStack> EnumerateStones(ChestContents? chestContents, StoneType stoneType) =>
        EnumerateStones(chestContents?.FixedReward, stoneType);

    /// <summary>
    /// Adds the essences of the product's chest to those of its direct prize; either may be absent.
    /// With 20 in the chest and 5 in the prize the result is 25 to 25.
    /// </summary>
    public static (int Min, int Max) Count(ShopProductV2? product, ElementalType element, TokenType purity) =>
        Plus(CountEssence(product?.ChestContent, element, purity), Count(product?.Prize, element, purity));

    public static int Count(Prize? prize, ElementalType element, TokenType purity) =>
        Enumerate(prize, element, purity).Sum(stack => stack.Count);

    /// <summary>Only the fixed reward's essences count.</summary>
    public static (int Min, int Max) CountEssence(ChestContents? chestContents, ElementalType element, TokenType purity) =>
        Sum(Enumerate(chestContents, element, purity).Select(reward => (reward.MinTokens, reward.MaxTokens)));

    /// <summary>
    /// Both conditions must hold, and a zero frees just its own side: element 0 with a given purity
    /// yields that purity in all elements.
    /// </summary>
    public static IEnumerable<ElementalTokenStack> Enumerate(Prize? prize, ElementalType element, TokenType purity) =>
        prize?.ElementalTokens.Where(stack =>
            (element == 0 || stack.ElementalType == element) && (purity == 0 || stack.TokenType == purity)
        ) ?? [];

    /// <summary>
    /// Wraps the stacks in the chest's range form, with equal ends because a fixed amount is
    /// certain. The objects are made anew on each read, so a change to one doesn't reach the
    /// contents.
    /// </summary>
    public static IEnumerable<ElementalTokensReward> Enumerate(ChestContents? chestContents, ElementalType element, TokenType purity) =>
        Enumerate(chestContents?.FixedReward, element, purity)
            .Select(stack => new ElementalTokensReward
            {
                ElementalType = stack.ElementalType,
                TokenType = stack.TokenType,
                MinTokens = stack.Count,
                MaxTokens = stack.Count,
            });

    /// <summary>Shards have no wildcard: without a rarity the count is 0.</summary>
    public static int CountGearShards(Prize? prize, Rarity rarity) => prize?.GearMaterials.Of(rarity) ?? 0;

    /// <summary>
    /// The random part needs both bounds. If either is missing it counts as 0 to 0, and the fixed
    /// shards are still added.
    /// </summary>
    public static (int Min, int Max) CountGearShards(ChestContents? chestContents, Rarity rarity) =>
        Plus(
            chestContents is { GearMaterialMin: { } min, GearMaterialMax: { } max } ? (min.Of(rarity), max.Of(rarity)) : (0, 0),
            CountGearShards(chestContents?.FixedReward, rarity)
        );

    /// <summary>
    /// Gear groups state their range in items and not in cards, so it is picked out here before the
    /// sum.
    /// </summary>
    public static (int Min, int Max) CountRandomGearPieces(ChestContents? chestContents, Rarity rarity) =>
        Sum(
            OfRarity(rarity, chestContents?.CommonGear, chestContents?.RareGear, chestContents?.EpicGear)
                .Select(gear => (gear.MinItems, gear.MaxItems))
        );

    /// <summary>
    /// Yields an id per piece, so two equal pieces give the same id twice. CountGear by rarity
    /// relies on this to count pieces.
    /// </summary>
    public static IEnumerable<GearId> EnumerateGear(Prize? prize, Rarity rarityOrAny) =>
        prize?.GearPieces.Where(piece => rarityOrAny == 0 || piece.Rarity == rarityOrAny).Select(piece => piece.Id) ?? [];

    /// <summary>The id must match exactly.</summary>
    public static int CountGear(Prize? prize, GearId gearId) => prize?.GearPieces.Count(piece => piece.Id == gearId) ?? 0;

    public static int CountGear(Prize? prize, Rarity rarityOrAny) => EnumerateGear(prize, rarityOrAny).Count();

    public static int CountGear(ChestContents? chestContents, GearId gearId) => CountGear(chestContents?.FixedReward, gearId);

    /// <summary>
    /// One to three random pieces and two fixed ones give 3 to 5.
    /// </summary>
    public static (int Min, int Max) CountGear(ChestContents? chestContents, Rarity rarityOrAny) =>
        Plus(CountRandomGearPieces(chestContents, rarityOrAny), CountGear(chestContents?.FixedReward, rarityOrAny));

    /// <summary>The shards of one rarity; 0 without material or rarity.</summary>
    public static int Of(this GearUpgradeMaterial? material, Rarity rarity) =>
        rarity switch
        {
            Rarity.Common => material?.Common,
            Rarity.Rare => material?.Rare,
            Rarity.Epic => material?.Epic,
            _ => 0,
        } ?? 0;

    /// <summary>
    /// A fixed amount is certain, so it moves both ends and leaves the width of the range as it
    /// was.
    /// </summary>
    private static (int Min, int Max) Plus((int Min, int Max) range, int amount) => (range.Min + amount, range.Max + amount);

    /// <summary>
    /// Adds lower and upper ends separately: 1 to 2 and 3 to 5 make 4 to 7. No ranges give 0 to 0,
    /// so callers need no check for absent groups.
    /// </summary>
    private static (int Min, int Max) Sum(IEnumerable<(int Min, int Max)> ranges) =>
        ranges.Aggregate((Min: 0, Max: 0), (sum, range) => (sum.Min + range.Min, sum.Max + range.Max));

    /// <summary>
    /// Position plus one must equal the numeric value of the rarity. Rarity 2 keeps index 1, the
    /// rare entry, and a value above 3 keeps nothing. The position is tested before OfType drops
    /// the nulls; the other way round, a missing group would shift those after it.
    /// </summary>
    private static IEnumerable<T> OfRarity<T>(Rarity rarity, T? common, T? rare, T? epic)
        where T : class => new[] { common, rare, epic }.Where((_, index) => rarity == 0 || (int)rarity == index + 1).OfType<T>();
}
