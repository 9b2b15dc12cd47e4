/*
 * Turns rewards into the list of cards that stand for them. There are three entry points: a prize,
 * the contents a chest has given, and the contents a chest may give, where amounts can be ranges.
 * Each one appends group after group to the caller's collection, so the order of its statements is
 * the order of the cards. The private helpers make the cards for one kind of reward and are
 * shared, with the prefix passed in where it differs. Energy cards need Init.Instance.Player,
 * since multiples are worked out from that player's maximum.
 */
using Proto;
using static CardSetup;
using static CardSetup.PrefixType;
using static LocalizationGlobals;
using static Proto.Chest.Types;

// The generators append to their output and never clear it.
public static partial class CardUtils
{
    /// <summary>
    /// Passed as the upper bound when a card stands for one amount and not a range.
    /// </summary>
    private const int NoRange = int.MinValue;

    /// <summary>
    /// The order matters: Zip pairs these by position with arrays written as common, rare, epic,
    /// and Shards makes its cards in this order.
    /// </summary>
    private static readonly Rarity[] s_rarities = [Rarity.Common, Rarity.Rare, Rarity.Epic];

    /// <summary>
    /// The first card matters most, as RewardCheckpoint shows that one alone. Moving a group
    /// changes the face of mixed prizes: gold with a hero gives the gold card first. A null prize
    /// adds nothing.
    /// </summary>
    public static void GenerateCardsFromPrize(Prize? prize, CardSpriteSettings settings, ICollection<CardSetup> output)
    {
        if (prize is null)
            return;
        output.AddAll(Essences(prize.ElementalTokens, settings, Plus));
        output.AddAll(Shards(prize.GearMaterials, settings, Plus));
        output.AddAll(Currencies(prize.Gold, prize.Gems, prize.Keys, settings));
        output.AddAll(Boosts(prize.HeroLevelBoosts, prize.SpellLevelBoosts));
        output.AddAll(Souls(prize.HeroSouls));
        output.AddAll(EventCurrencies(prize.EventCurrency));
        output.AddAll(Stones(prize.Stones, settings));
        output.AddAll(ByRarity(Gear(prize.GearPieces)));
        // Flat energy and multiples of the maximum get a card each. With 10 energy, a multiple of
        // 2 and a maximum of 50, the cards say 10 and 100, where a chest reward adds them up to
        // one card of 110.
        if (prize.Energy != 0)
            output.Add(CreateEnergyCard(prize.Energy, settings.EnergyCard, Plus));
        if (prize.MaxEnergyMultiple != 0)
            output.Add(CreateEnergyCard(prize.MaxEnergyMultiple * Init.Instance.Player.MaxEnergy(), settings.EnergyCard, Plus));
        // Heroes and spells are sorted as one list, so a spell can come before a hero of another
        // rarity. Within one rarity the heroes stay first, because they lead the Concat and the
        // sort is stable.
        output.AddAll(ByRarity(Heroes(prize.HeroCards, settings).Concat(Spells(prize.SpellCards, settings))));
        output.AddAll(prize.ChestPrizes.Select(chest => CreateChestCard(chest.Id)));
        output.AddAll(prize.TimedCurrency.Select(stack => CreateTimedCurrencyCard(stack.Count, stack.CurrencyType, Plus)));
        output.AddAll(Cosmetics(prize.HeroSkins, prize.PlayerIcons, prize.PlayerIconFrames));
    }

    /// <summary>
    /// Works like GenerateCardsFromPrize but in another order, with currencies first, and it
    /// expects a reward that is not null.
    /// </summary>
    public static void GenerateCardsFromChestReward(ChestReward reward, CardSpriteSettings settings, ICollection<CardSetup> output)
    {
        output.AddAll(Currencies(reward.Gold, reward.Gems, reward.Keys, settings));
        // Both sources are added up before the test, so they share one card. A multiple of 0 or
        // less adds nothing.
        var energy = reward.Energy + (reward.EnergyMultiple > 0 ? reward.EnergyMultiple * Init.Instance.Player.MaxEnergy() : 0);
        if (energy > 0)
            output.Add(CreateEnergyCard(energy, settings.EnergyCard, Plus));
        output.AddAll(Boosts(reward.HeroLevelBoosts, reward.SpellLevelBoosts));
        output.AddAll(Souls(reward.HeroSouls));
        // Stacks with a count below 1 are dropped here, since EventCurrencies makes a card for
        // whatever it is given.
        output.AddAll(EventCurrencies(reward.EventCurrency.Where(stack => stack.Count >= 1)));
        output.AddAll(Stones(reward.Stones, settings));
        output.AddAll(Essences(reward.ElementalTokens, settings, Plus));
        output.AddAll(Shards(reward.GearMaterial, settings, Plus));
        output.AddAll(ByRarity(Gear(reward.GearPieces)));
        output.AddAll(ByRarity(Heroes(reward.HeroCards, settings).Concat(Spells(reward.SpellCards, settings))));
        output.AddAll(Cosmetics(reward.HeroSkins, reward.PlayerIcons, reward.PlayerIconFrames));
    }

    /// <summary>Lists what a chest can give. A range that starts at 0 gives no card.</summary>
    public static void GenerateCardsFromChestContents(ChestContents contents, CardSpriteSettings settings, ICollection<CardSetup> output)
    {
        // An empty prize stands in for a missing fixed reward, so the steps below find empty lists
        // and need no null checks.
        var prize = contents.FixedReward ?? new Prize();
        // A real range carries both ends and no prefix: 50 to 80 is created with 50, Empty and 80.
        // Equal ends, such as 50 and 50, give one amount with SmallCross and NoRange.
        if (RewardTools.CountGold(contents) is { Min: > 0 } gold)
            output.Add(CreateGoldCard(gold.Min, settings.GoldCard, gold.Min < gold.Max ? Empty : SmallCross, RangeOf(gold.Min, gold.Max)));
        if (RewardTools.CountGems(contents) is { Min: > 0 } gems)
            output.Add(CreateGemsCard(gems.Min, settings.GemsCard, gems.Min < gems.Max ? Empty : SmallCross, RangeOf(gems.Min, gems.Max)));
        // Gold and gems are passed as 0 because the two cards above already stand for them.
        output.AddAll(Currencies(0, 0, prize.Keys, settings));
        output.AddAll(Boosts(prize.HeroLevelBoosts, prize.SpellLevelBoosts));

        output.AddAll(Souls(prize.HeroSouls));
        AddRandomHeroSouls(contents.SpecialSouls, settings, output);
        AddRandomQualityHeroSouls(contents.SpecialQualitySouls, settings, output);
        // Tier souls are a single optional entry and not a list, so they add one card at most.
        if (contents.SpecialTierSouls is { } tierSouls)
            output.Add(RandomSoul(tierSouls.CountMin, tierSouls.CountMax, SoulQuality.Invalid, settings));

        // Heroes and spells are sorted apart here, unlike in a prize, so that the fixed cards of
        // each kind come right before its random ones.
        output.AddAll(ByRarity(Heroes(prize.HeroCards, settings)));
        // Zip stops at the shorter side, so a new rarity needs an entry both in s_rarities and in
        // each of these arrays. A null group adds no card.
        foreach (var (rarity, group) in s_rarities.Zip([contents.CommonHeroes, contents.RareHeroes, contents.EpicHeroes]))
            CreateUnknownCards(group, settings.GetRandomHeroCardConfig(rarity), GetHeroCardToast(rarity), output);
        output.AddAll(ByRarity(Spells(prize.SpellCards, settings)));
        foreach (var (rarity, group) in s_rarities.Zip([contents.CommonSpells, contents.RareSpells, contents.EpicSpells]))
            CreateUnknownCards(group, settings.GetRandomSpellCardConfig(rarity), GetSpellCardToast(rarity), output);

        output.AddAll(Stones(prize.Stones, settings));
        output.AddAll(Essences(prize.ElementalTokens, settings, SmallCross));
        output.AddAll(
            contents.ElementalReward?.Stacks.Select(stack => CreateElementalCard(stack, settings.GenericEssenceCard, Empty)) ?? []
        );

        output.AddAll(Shards(prize.GearMaterials, settings, SmallCross));
        // Both ends have to be above 0: 0 to 5 adds no card, while 3 to 3 adds a card for 3
        // without a range.
        foreach (var rarity in s_rarities)
        {
            if ((contents.GearMaterialMin.Of(rarity), contents.GearMaterialMax.Of(rarity)) is (> 0 and var min, > 0 and var max))
                CreateUnknownGearMaterials(min, max, rarity, settings.GetShardsCardConfig(rarity), output);
        }
        output.AddAll(ByRarity(Gear(prize.GearPieces)));
        foreach (var (rarity, group) in s_rarities.Zip([contents.CommonGear, contents.RareGear, contents.EpicGear]))
            CreateUnknownCards(group, settings.GetRandomGearCardConfig(rarity), GetGearCardToast(rarity), output);

        output.AddAll(Cosmetics(prize.HeroSkins, prize.PlayerIcons, prize.PlayerIconFrames));
        output.AddAll(
            contents.EventCurrency.Select(range => CreateEventCurrencyCard(range.CountMin, range.CurrencyType, Empty, range.CountMax))
        );
    }

    public static void AddRandomHeroSouls(
        IEnumerable<SpecialSoulsReward> rewards,
        CardSpriteSettings settings,
        ICollection<CardSetup> output
    ) =>
        output.AddAll(
            rewards.Select(souls =>
                RandomSoul(souls.CountMin, souls.CountMax, Init.Instance.MetaGame.GetSoulQualityIfSame(souls), settings)
            )
        );

    /// <summary>
    /// Takes the same steps as AddRandomHeroSouls for another reward type. Both end in RandomSoul,
    /// so a change to the card itself belongs there.
    /// </summary>
    public static void AddRandomQualityHeroSouls(
        IEnumerable<SpecialQualitySoulReward> rewards,
        CardSpriteSettings settings,
        ICollection<CardSetup> output
    ) =>
        output.AddAll(
            rewards.Select(souls =>
                RandomSoul(souls.CountMin, souls.CountMax, Init.Instance.MetaGame.GetSoulQualityIfSame(souls), settings)
            )
        );

    /// <summary>
    /// A missing group counts as 0 to 0, which AddUnknown skips. The overload for gear differs in
    /// the names of the bounds it reads.
    /// </summary>
    public static void CreateUnknownCards(ContentGroup? group, CardConfig config, LocalizedKey toast, ICollection<CardSetup> output) =>
        AddUnknown(group?.MinCards ?? 0, group?.MaxCards ?? 0, config, toast, output);

    public static void CreateUnknownCards(GearReward? group, CardConfig config, LocalizedKey toast, ICollection<CardSetup> output) =>
        AddUnknown(group?.MinItems ?? 0, group?.MaxItems ?? 0, config, toast, output);

    /// <summary>
    /// Adds a card without testing min, so the caller has to rule out 0 first, as
    /// GenerateCardsFromChestContents does.
    /// </summary>
    public static void CreateUnknownGearMaterials(int min, int max, Rarity rarity, CardConfig config, ICollection<CardSetup> output) =>
        output.Add(CreateGearMaterialCard(min, rarity, config, SmallCross, RangeOf(min, max)));

    /// <summary>
    /// The card is created as Rarity.Common whatever the group is; the config and toast chosen by
    /// the caller carry the real rarity. That is why these cards are added straight to the output
    /// and not passed through ByRarity. A group of 0 to 3 adds nothing, and 2 to 4 gives one card
    /// with 2 and an upper end of 4.
    /// </summary>
    private static void AddUnknown(int min, int max, CardConfig config, LocalizedKey toast, ICollection<CardSetup> output)
    {
        if (min > 0)
            output.Add(CreateUnknownCard(Rarity.Common, config, toast, min, RangeOf(min, max), Cross));
    }

    /// <summary>
    /// Equal or reversed ends count as one amount: (2, 4) gives 4, while (3, 3) and (5, 3) give
    /// NoRange.
    /// </summary>
    private static int RangeOf(int min, int max) => min < max ? max : NoRange;

    /// <summary>
    /// Most helpers return lazy sequences, and this loop is what runs them, so their cards are
    /// created here, one by one, in order.
    /// </summary>
    private static void AddAll(this ICollection<CardSetup> output, IEnumerable<CardSetup> cards)
    {
        foreach (var card in cards)
            output.Add(card);
    }

    /// <summary>
    /// OrderBy is stable, so cards of equal rarity keep the order they came in.
    /// </summary>
    private static IEnumerable<CardSetup> ByRarity(IEnumerable<CardSetup> cards) => cards.OrderBy(card => card.Rarity);

    /// <summary>
    /// Amounts of 0 or less yield no card, so callers can pass 0 for a currency they want left out.
    /// </summary>
    private static IEnumerable<CardSetup> Currencies(int gold, int gems, int keys, CardSpriteSettings settings)
    {
        if (gold > 0)
            yield return CreateGoldCard(gold, settings.GoldCard, Plus, NoRange);
        if (gems > 0)
            yield return CreateGemsCard(gems, settings.GemsCard, Plus, NoRange);
        if (keys > 0)
            yield return CreateKeyCard(keys, settings.KeyCard);
    }

    private static IEnumerable<CardSetup> EventCurrencies(IEnumerable<EventCurrencyStack> stacks) =>
        stacks.Select(stack => CreateEventCurrencyCard(stack.Count, stack.CurrencyType, Plus, NoRange));

    /// <summary>
    /// Plus is passed for rewards that are given and SmallCross for the fixed part of a chest
    /// listing.
    /// </summary>
    private static IEnumerable<CardSetup> Essences(
        IEnumerable<ElementalTokenStack> stacks,
        CardSpriteSettings settings,
        PrefixType prefix
    ) => stacks.Select(stack => CreateElementalCard(stack, settings.GenericEssenceCard, prefix));

    /// <summary>
    /// Gives up to three cards, one for each rarity with an amount above 0. They come out in the
    /// order of s_rarities, so no sorting is needed.
    /// </summary>
    private static IEnumerable<CardSetup> Shards(GearUpgradeMaterial? material, CardSpriteSettings settings, PrefixType prefix) =>
        s_rarities
            .Where(rarity => material.Of(rarity) > 0)
            .Select(rarity => CreateGearMaterialCard(material.Of(rarity), rarity, settings.GetShardsCardConfig(rarity), prefix, NoRange));

    private static IEnumerable<CardSetup> Stones(IEnumerable<StoneStack> stacks, CardSpriteSettings settings) =>
        stacks.Select(stack => CreateStoneCard(stack.Type, settings.GetStoneCardConfig(stack.Type), stack.Count, Cross));

    /// <summary>
    /// Each piece gets its own card with a count of 1, so two equal pieces make two cards.
    /// </summary>
    private static IEnumerable<CardSetup> Gear(IEnumerable<GearPiece> pieces) => pieces.Select(piece => CreateGearCard(piece.Id, 1));

    private static IEnumerable<CardSetup> Heroes(IEnumerable<HeroCardStack> stacks, CardSpriteSettings settings) =>
        stacks.Select(stack => CreateHeroCardFromInventory(stack.Id, stack.Count, Cross, settings));

    /// <summary>
    /// OfType drops null results, so a spell without a card is left out before ByRarity reads the
    /// rarity of each card.
    /// </summary>
    private static IEnumerable<CardSetup> Spells(IEnumerable<SpellCardStack> stacks, CardSpriteSettings settings) =>
        stacks.Select(stack => CreateSpellCardFromInventory(stack.TypeId, stack.Count, Cross, settings)).OfType<CardSetup>();

    private static IEnumerable<CardSetup> Boosts(IEnumerable<HeroLevelBoost> heroes, IEnumerable<SpellLevelBoost> spells) =>
        [.. heroes.Select(CreateHeroLevelBoostCard), .. spells.Select(CreateSpellLevelBoostCard)];

    /// <summary>
    /// A stack with no type set is skipped. One with FixedStats is a single soul, so its count is 1
    /// and its capture type is passed on; otherwise the count is the number of fragments, such as
    /// 30.
    /// </summary>
    private static IEnumerable<CardSetup> Souls(IEnumerable<HeroSoulsStack> stacks) =>
        stacks
            .Where(stack => stack.TypeCase != HeroSoulsStack.TypeOneofCase.None)
            .Select(stack =>
                stack.FixedStats is { } stats
                    ? CreateHeroSoulCard(stack.Id, 1, stats.CaptureType)
                    : CreateHeroSoulCard(stack.Id, stack.Fragments)
            );

    /// <summary>
    /// The quality is used twice, for the card and for its config, so both agree. No capture type
    /// is taken from the reward, and Invalid is passed in its place.
    /// </summary>
    private static CardSetup RandomSoul(int min, int max, SoulQuality quality, CardSpriteSettings settings) =>
        CreateHeroSoulCard(min, max, quality, SoulCaptureType.Invalid, settings.GetHeroSoulCardConfig(quality));

    /// <summary>
    /// Builds the whole list at once: skins, then icons, then frames, without sorting by rarity.
    /// </summary>
    private static IEnumerable<CardSetup> Cosmetics(
        IEnumerable<HeroSkinUnlock> skins,
        IEnumerable<PlayerIconId> icons,
        IEnumerable<PlayerIconFrameId> frames
    ) =>
        [
            .. skins.Select(skin => CreateHeroSkinCard(skin.Id)),
            .. icons.Select(CreatePlayerIconCard),
            .. frames.Select(CreatePlayerIconFrameCard),
        ];
}
