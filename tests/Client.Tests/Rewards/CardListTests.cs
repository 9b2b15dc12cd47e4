/*
 * Checks how rewards turn into a list of cards and how their amounts are counted. The first test
 * sends the same goods through three CardUtils generators, as a prize, as a received chest and as
 * the announced contents of a chest, and compares the card types as one string. The second test
 * feeds a hand-made ChestContents to the counting methods of RewardTools. FullPrize reads the
 * player's configuration and inventory, so Start has to run before it.
 */
using Proto;
using static Proto.Chest.Types;

public sealed class CardListTests : AppTest
{
    private static CardSpriteSettings Settings => CardSpriteSettings.Default;

    [Fact]
    public void Each_shape_of_reward_has_its_own_order()
    {
        Start(Brightoak.Server.SampleAccount.Veteran);
        var prize = FullPrize();
        // The chest takes over the prize's own lists, so the different orders expected below come
        // from the kind of reward, not from different goods.
        var chest = new ChestReward
        {
            Gold = 10,
            Gems = 2,
            Keys = 1,
            Energy = 5,
            EnergyMultiple = 1,
            GearMaterial = prize.GearMaterials,
            GearPieces = { prize.GearPieces },
            HeroCards = { prize.HeroCards },
            Stones = { prize.Stones },
            ElementalTokens = { prize.ElementalTokens },
            EventCurrency = { prize.EventCurrency },
            HeroSouls = { prize.HeroSouls },
            HeroLevelBoosts = { prize.HeroLevelBoosts },
        };
        var contents = new ChestContents
        {
            FixedReward = prize,
            RareHeroes = new() { MinCards = 2, MaxCards = 5 },
            EpicGear = new() { MaxItems = 1 },
        };

        var fromPrize = List(cards => CardUtils.GenerateCardsFromPrize(prize, Settings, cards));
        var fromChest = List(cards => CardUtils.GenerateCardsFromChestReward(chest, Settings, cards));
        var fromContents = List(cards => CardUtils.GenerateCardsFromChestContents(contents, Settings, cards));

        // The prize also has Xp and a second, blank HeroSoulsStack. Neither gets a card, so
        // HeroSoul stands here once. The event currency gets one although its count is zero.
        Assert.Equal(
            "Elemental GearMaterial Gold Gems Keys LevelBoost HeroSoul EventCurrency Stone Gear Gear Energy Hero Chest",
            Types(fromPrize)
        );
        // The chest was given the event currency too, yet this list has no card for it.
        Assert.Equal("Gold Gems Keys Energy LevelBoost HeroSoul Stone Elemental GearMaterial Gear Gear Hero", Types(fromChest));
        Assert.Equal("Gold Gems Keys LevelBoost HeroSoul Hero Unknown Stone Elemental GearMaterial Gear Gear", Types(fromContents));
        // The prize names the epic piece first, so common before epic shows that the generator
        // sorts the gear.
        Assert.Equal([Rarity.Common, Rarity.Epic], fromPrize.Where(card => card.CardType == CardType.Gear).Select(card => card.Rarity));
        // MaxEnergyMultiple is 2, and the card shows the energy that makes, not the multiple.
        Assert.Equal(2 * Player.MaxEnergy(), fromPrize.Single(card => card.CardType == CardType.Energy).Amount);
        // Flat energy and the multiple share one card: 5 plus once the player's maximum.
        Assert.Equal(5 + Player.MaxEnergy(), fromChest.Single(card => card.CardType == CardType.Energy).Amount);
        // Equal ends make a fixed amount, so the upper end of the range is marked as absent
        // instead of repeating 100.
        Assert.Equal([(100, CardSetup.NoAmount)], Gold(100, 100));
        Assert.Equal([(100, 250)], Gold(100, 250));
        // The lower end decides whether there is a card: from 0 to 250 gives none.
        Assert.Empty(Gold(0, 250));

        static string Types(List<CardSetup> cards) => string.Join(' ', cards.Select(card => card.CardType));

        static IEnumerable<(int, int)> Gold(int min, int max) =>
            List(cards => CardUtils.GenerateCardsFromChestContents(new() { GoldMin = min, GoldMax = max }, Settings, cards))
                .Select(card => (card.Amount, card.AmountRangeMax));
    }

    [Fact]
    public void Counts_add_the_fixed_reward_to_the_random_ranges()
    {
        // Plain numbers do as hero ids, because this test runs without Start and looks nothing up
        // in an inventory.
        var (a, b) = ((CharacterTypeId)1, (CharacterTypeId)2);
        var contents = new ChestContents
        {
            FixedReward = new()
            {
                Gold = 100,
                GearMaterials = new() { Rare = 3 },
                GearPieces = { new GearPiece { Rarity = Rarity.Epic } },
                HeroCards = { new HeroCardStack { Id = b } },
            },
            GoldMin = 50,
            GoldMax = 150,
            GearMaterialMin = new() { Rare = 9 },
            CommonGear = new() { MinItems = 1, MaxItems = 2 },
            CommonSpells = new() { MinCards = 1, MaxCards = 1 },
            RareHeroes = new()
            {
                MinCards = 2,
                MaxCards = 5,
                Filter = new() { IncludedHeroes = { a, b, a }, ExcludedHeroes = { b } },
            },
            EpicHeroes = new()
            {
                Filter = new() { IncludedHeroes = { b }, IncludedElements = { ElementalType.Fire } },
            },
        };

        // The fixed 100 is added to both ends of 50 to 150.
        Assert.Equal((150, 250), RewardTools.CountGold(contents));
        // Rarity.Invalid stands for all rarities: 1 to 1 common spells and 2 to 5 rare heroes make
        // 3 to 6.
        Assert.Equal((3, 6), RewardTools.CountRandomCards(contents, Rarity.Invalid));
        Assert.Equal((2, 5), RewardTools.CountRandomCards(contents, Rarity.Rare));
        // The 3 fixed rare materials count at both ends. The minimum of 9 has no maximum beside it
        // and adds nothing.
        Assert.Equal((3, 3), RewardTools.CountGearShards(contents, Rarity.Rare));
        // One fixed piece and 1 to 2 common ones make 2 to 3.
        Assert.Equal((2, 3), RewardTools.CountGear(contents, Rarity.Invalid));
        // The rare filter loses b to its exclusion but keeps both mentions of a, so duplicates are
        // not removed. Although the fixed stack and the epic filter both name b, it comes up once.
        Assert.Equal([b, a, a], RewardTools.BuildIncludedHeroIds(contents));
    }

    /// <summary>
    /// The generators append to the list they are given. A new list for each call keeps the results
    /// apart.
    /// </summary>
    private static List<CardSetup> List(Action<List<CardSetup>> generate)
    {
        List<CardSetup> cards = [];
        generate(cards);
        return cards;
    }

    private static Prize FullPrize()
    {
        // Ids come from the loaded configuration, so that the generators can look them up.
        var config = Player.GameConfiguration;
        var hero = Player.Inventory.Heroes[0].Id;
        return new Prize
        {
            Gold = 10,
            Gems = 2,
            Keys = 1,
            Xp = 50,
            MaxEnergyMultiple = 2,
            GearMaterials = new() { Common = 4 },
            GearPieces =
            {
                new[] { Rarity.Epic, Rarity.Common }.Select(rarity => new GearPiece { Id = World.GetGearInDropTable(null, rarity)[0].Id }),
            },
            HeroCards =
            {
                new HeroCardStack { Id = hero, Count = 3 },
            },
            HeroLevelBoosts =
            {
                new HeroLevelBoost { HeroId = hero, LevelsToBoost = 1 },
            },
            HeroSouls =
            {
                new HeroSoulsStack { Id = config.HeroSouls.HeroSouls_[0].Id, Fragments = 2 },
                new HeroSoulsStack(),
            },
            Stones =
            {
                new StoneStack { Type = StoneType.StoneEnergy5, Count = 1 },
            },
            ElementalTokens =
            {
                new ElementalTokenStack
                {
                    ElementalType = ElementalType.Fire,
                    TokenType = TokenType.Essence,
                    Count = 1,
                },
            },
            EventCurrency = { new EventCurrencyStack { CurrencyType = EventCurrencyType.Generic } },
            ChestPrizes = { new ChestPrize { Id = config.Chests.Chests[0].Id } },
        };
    }
}
