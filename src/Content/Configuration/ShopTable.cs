/*
 * Works out what the shop offers at a given moment to a player of a given level. Build gathers
 * tiles, packs, deals and plans into one message, while Banners makes the pedlar's separate shop
 * for the coming days. Rotation needs no stored state: the number of the day, week or month,
 * modulo the length of a list, picks the entry, so the same moment gives the same goods. Products
 * are mutable and are completed in steps, which makes the order of those steps matter in Tiles and
 * Deals. StorePrices holds the prices in cents under keys that must match the ids made elsewhere
 * in the class.
 */
using Brightoak.Rules;
using Proto;
using Proto.LiveOps;
using Proto.Ui;
using BannerType = Proto.ShopProductV2Presentation.Types.BannerType;
using PlanSlot = Proto.ShopPlanLogic.Types.Slot;

namespace Brightoak.Content.Configuration;

/// <summary>Tiles, deals and plans. Nothing is sold for money only.</summary>
internal static partial class ShopTable
{
    private const string FirstPurchaseValue = "first_purchase_value";
    /// <summary>
    /// The length enters the promise of fivefold value. The small plan gives 450 + 30 * 60 = 2250
    /// gems, five times the 450 of the 499 cent pack; the large one gives 1100 + 30 * 130 = 5000,
    /// five times the 1000 of the 999 cent pack.
    /// </summary>
    private const int PlanDays = 30;

    /// <summary>
    /// The position makes the id: the first entry is gems_1, the second gems_2, both in Tiles and
    /// in StorePrices. An entry put in the middle renumbers those after it, and a seventh would
    /// have no place until the count in TileIds is raised.
    /// </summary>
    private static readonly (int Gems, int Cents)[] s_gemPacks =
    [
        (80, 99),
        (450, 499),
        (1000, 999),
        (2200, 1999),
        (6000, 4999),
        (13000, 9999),
    ];

    /// <summary>The pedlar has one icon and one frame a day.</summary>
    private static readonly PlayerIconId[] s_icons =
    [
        PlayerIconId.OthoArmor,
        PlayerIconId.RaolChicken,
        PlayerIconId.DagmyrValkyrie,
        PlayerIconId.RaolSanta,
        PlayerIconId.RaebertGold,
        PlayerIconId.OthoFrozen,
        PlayerIconId.VillainTheMindBenders,
        PlayerIconId.DarbadVillain,
        PlayerIconId.KhaareArmored,
        PlayerIconId.LycPirate,
    ];

    /// <summary>
    /// The price belongs to the frame and moves with it. With 7 frames and 10 icons, which have no
    /// common divisor, a pair of frame and icon comes back after 70 days.
    /// </summary>
    private static readonly (PlayerIconFrameId Frame, int Gems)[] s_frames =
    [
        (PlayerIconFrameId.Flowers, 60),
        (PlayerIconFrameId.RavenFeathers, 100),
        (PlayerIconFrameId.MonsterMouth, 150),
        (PlayerIconFrameId.WitchMoonlight, 100),
        (PlayerIconFrameId.GoldLeaves, 60),
        (PlayerIconFrameId.DarkfeyFire, 150),
        (PlayerIconFrameId.TreasuresOfDarbad, 250),
    ];

    /// <summary>The shop scrolls to one of these by itself, another one each week, and sells it for a fifth less.</summary>
    private static readonly string[] s_featured = ["chest_3", "gold_3", "chest_2", "energy_2"];

    private static readonly Dictionary<string, (BannerType Type, string Text)> s_tileBanners = new()
    {
        ["gems_3"] = (BannerType.BannerBlue, "shop:highvalue"),
        ["gems_6"] = (BannerType.BannerRed, "shop:extremevalue"),
        ["gold_3"] = (BannerType.BannerRed, "shop:extremevalue"),
    };

    /// <summary>The places that the shop's screen has. A product with another id is not shown.</summary>
    public static IReadOnlyList<string> TileIds { get; } =
    [
        .. from row in new (string Name, int Count)[] { ("daily", 6), ("chest", 3), ("gems", 6), ("gold", 3), ("energy", 3) }
        from number in Enumerable.Range(1, row.Count)
        select $"{row.Name}_{number}",
    ];

    /// <summary>What the pedlar brings in the course of some days.</summary>
    public static IEnumerable<object> PedlarGoods => [.. s_icons, .. s_frames.Select(offer => offer.Frame)];

    /// <summary>
    /// The keys have to match ids that are made elsewhere, some of them by position: deal_monthly_3
    /// is the third deal of the monthly cycle in Build. If that deal moves or another one loses its
    /// price, this table has to follow.
    /// </summary>
    public static Dictionary<string, int> StorePrices()
    {
        var prices = new Dictionary<string, int>
        {
            [FirstPurchaseValue] = 499,
            ["plan_small"] = 499,
            ["plan_large"] = 999,
            ["pack_starter"] = 299,
            ["pack_starter_list"] = 599,
            ["pack_gems"] = 499,
            ["deal_monthly_3"] = 999,
        };
        for (var index = 0; index < s_gemPacks.Length; index++)
            prices[$"gems_{index + 1}"] = s_gemPacks[index].Cents;
        return prices;
    }

    public static ShopInventoryInfo Build(long now, int playerLevel)
    {
        var day = GameCalendar.DayOf(now);
        var week = GameCalendar.WeekOf(now);
        var date = DateTimeOffset.FromUnixTimeSeconds(now);
        // The month counter keeps rising over the turn of the year: December of year 10 gives 132
        // and January of year 11 gives 133. The bare month would fall from 12 to 1, and a list of
        // five prizes, for instance, would lose its turn.
        var (today, thisWeek, thisMonth) = (GameCalendar.DayNumber(now), GameCalendar.WeekNumber(now), 12 * date.Year + date.Month);
        // Deals refresh at the end of the day although two of their cycles are longer, because the
        // daily ones run out first. The daily lists have 4, 3 and 4 prizes, so a whole day's set
        // returns after 12 days.
        return new()
        {
            ProductsV2 = { Tiles(day, week, playerLevel) },
            PackOffers = { Packs(week, playerLevel) },
            ScheduledDeals =
            {
                Deals(
                    ScheduledDealCycleId.Daily,
                    day,
                    Deal(InTurn(today, Prizes.Gold(100), Prizes.Shards(6), Prizes.Keys(1), Prizes.Energy(5))).ForFree(),
                    Deal(InTurn(today, Prizes.Shards(25), Prizes.EssenceOfAllElements(2), Prizes.Shards(0, 6)), 2).ForGems(20),
                    Deal(
                            InTurn(
                                today,
                                Prizes.Stones(StoneType.StoneEnergy5, 2).And(Prizes.Gold(100)),
                                Prizes.Stones(StoneType.StoneResurrection, 1),
                                Prizes.Shards(12).And(Prizes.Gold(150)),
                                Prizes.Keys(3)
                            ),
                            2
                        )
                        .ForGems(15)
                ),
                Deals(
                    ScheduledDealCycleId.Weekly,
                    week,
                    Deal(InTurn(thisWeek, Prizes.Gems(25), Prizes.Keys(5), Prizes.Gold(700))).ForFree(),
                    Deal(InTurn(thisWeek, Prizes.EssenceOfAllElements(10), Prizes.Shards(0, 40), Prizes.Shards(80, 20))).ForGems(120),
                    Deal(
                            InTurn(
                                thisWeek,
                                Prizes.Stones(StoneType.StoneResurrection, 3).And(Prizes.Gold(500)),
                                Prizes.Stones(StoneType.StoneEnergy5, 8).And(Prizes.Gold(700))
                            ),
                            2
                        )
                        .ForGems(60)
                ),
                Deals(
                    ScheduledDealCycleId.Monthly,
                    GameCalendar.MonthOf(now),
                    Deal(Prizes.Gems(80)).ForFree(),
                    Deal(InTurn(thisMonth, Prizes.Shards(150, 60, 20), Prizes.EssenceOfAllElements(25))).ForGems(300),
                    Deal(Prizes.Gems(1200).And(InTurn(thisMonth, Prizes.Gold(8000), Prizes.Shards(150, 60, 20))))
                ),
            },
            // Each is worth five times the gem pack of the same price, as its text says.
            MonthlyPlans =
            {
                Plan("plan_small", "monthly_card", PlanSlot.MonthlyA, 450, 60),
                Plan("plan_large", "deluxe_monthly_card", PlanSlot.MonthlyB, 1100, 130),
            },
            MonthlyPlanMaxStackCount = 2,
            QualifyingPurchaseBonuses =
            {
                new AssignedPurchaseBonus
                {
                    // The tag is the key under which StorePrices has 499 cents; the shared
                    // constant keeps the two spelled alike.
                    CatalogTag = FirstPurchaseValue,
                    ClientInfo = new()
                    {
                        ShopText = "[MetaGameTexts/shop:first_purchase]",
                        ShopImageId = "shop/gift",
                        CollectType = PurchaseBonusClientInfo.Types.CollectUiType.Generic,
                    },
                },
            },
            PlacementConfig = new()
            {
                MaxPopupsToShowAtOnce = 1,
                ClearUnseenPlacements = true,
                MonthlyCardPopup = new() { ShopPlan = new(), TemplateAddress = PlanPopup },
            },
            DailyOffersNextRefreshAt = day.To.Seconds,
            ScheduledDealsNextRefreshAt = day.To.Seconds,
            ProductPacksNextRefreshAt = week.To.Seconds,
        };
    }

    /// <summary>
    /// Adds up to 100 + 7 * 50 = 450 gems, as many as gems_2 gives for 499 cents, which is also the
    /// price under FirstPurchaseValue. A change to one of these should be weighed against the
    /// others.
    /// </summary>
    public static ShopPlanDescriptor FirstPurchasePlan() =>
        PlanOf("first_purchase", PlanSlot.FirstPurchaseBonus, 100, 50, days: 7, "msg:first_purchase_bonus_plan_title");

    public static (int Cards, int Gold) DailyCardOffer(Rarity rarity, int playerLevel)
    {
        // Integer division drops the half: 21 cards in a chest give 10 here. The gold is worked
        // out from this number and not from the cards returned, so a rarity of value 2 costs 10 *
        // 10 * 2 = 200.
        var common = Curves.ChestHeroCards(playerLevel) / 2;
        // The cast cuts off fractions, so a rare card's share of 0.4 would become 0; Max turns
        // that into one card.
        return (Math.Max(1, (int)Curves.CardsOfRarity(common, rarity)), 10 * common * (int)rarity);
    }

    /// <summary>One for each day for as long as a session can last, since clients get the list only at login.</summary>
    public static AdBanners Banners(long now)
    {
        // Counts the day borders between now and the end of the session. From day 100 to an end in
        // day 103 there are three banners, for days 100, 101 and 102; an end within the same day
        // gives none.
        var days = (int)(GameCalendar.DayNumber(SeasonTable.SessionEnd(now)) - GameCalendar.DayNumber(now));
        return new() { AdBanners_ = { Enumerable.Range(0, days).Select(day => Pedlar(now + day * GameCalendar.Day)) } };
    }

    /// <summary>A small shop behind a banner of the main menu, restocked each day.</summary>
    private static AdBanner Pedlar(long now)
    {
        var day = GameCalendar.DayOf(now);
        var number = GameCalendar.DayNumber(now);
        // Icon and frame take turns by themselves, each by the length of its own list. Day 20003
        // gives 20003 % 10 = 3, RaolSanta, and 20003 % 7 = 4, GoldLeaves for 60 gems. Adding an
        // entry changes what nearly every later day brings.
        var icon = s_icons[number % s_icons.Length];
        var (frame, gems) = s_frames[number % s_frames.Length];
        // The id carries the day's number, so the banners of one session differ from each other,
        // while the origin id is common to them.
        var banner = new AdBanner
        {
            Id = $"pedlar-{number}",
            OriginId = "pedlar",
            TimeValidity = day,
            ActionType = AdBanner.Types.ActionType.Shop,
            Banner = new()
            {
                Image = "pedlar",
                Title = "me:shop_title_popupshop",
                SubTitle = "me:shop_description_limitedtime",
                Stickers = { OnlyToday() },
                FloatingTexts = { IconsAndFrames() },
            },
            ShopInfo = new()
            {
                Version = 1,
                Title = new() { Text = "me:shop_title_popupshop" },
                Description = new() { Text = "me:shop_description_timeddeals", Image = "pedlar" },
                Products =
                {
                    Products.New("pedlar_icon", Prizes.Icon(icon), 1).ForGold(1500).OfferedDuring(day),
                    Products.New("pedlar_frame", Prizes.Frame(frame), 1).ForGems(gems).OfferedDuring(day),
                    Products.New("pedlar_shards", Prizes.Shards(30), 2).ForGold(600).OfferedDuring(day),
                    Products.New("pedlar_rare_shards", Prizes.Shards(0, 10), 2).ForGold(900).OfferedDuring(day),
                    Products.New("pedlar_stones", Prizes.Stones(StoneType.StoneEnergy5, 3), 1).ForGold(750).OfferedDuring(day),
                    // For players who have nothing left to upgrade.
                    Products.New("pedlar_giant", Prizes.Chest(ChestTable.Giant), 2).ForGold(75000).OfferedDuring(day),
                    Products.New("pedlar_essence", Prizes.Chest(ChestTable.Essence), 1).ForGems(70).OfferedDuring(day),
                    Products.New("pedlar_gear", Prizes.Chest(ChestTable.Gear), 1).ForGems(120).OfferedDuring(day),
                    Products.New("pedlar_skin", Prizes.Skin(HeroSkinId.ChickenRaol), 1).ForGems(300).OfferedDuring(day),
                },
            },
        };
        // A product with a start has a clock of its own. Here they all leave with the shop, which has one.
        foreach (var product in banner.ShopInfo.Products)
            product.WhenOffered = null;
        return banner;
    }

    /// <summary>
    /// Has the same red picture and the same tilt of 12 as Sticker, but this message type also
    /// takes a size, a position and a font size.
    /// </summary>
    private static UiStickerInfoEx OnlyToday() =>
        new()
        {
            Image = new()
            {
                Address = "shop/sticker_red",
                Width = 108,
                Height = 108,
                X = 74,
                Y = -20,
            },
            Text = new()
            {
                Text = "shop:onlytoday",
                LocTable = LocalizationTable.Metagame,
                FontSize = 23,
                Rotation = 12,
            },
        };

    private static UiTemplateTextEx IconsAndFrames() =>
        new()
        {
            Text = "me:shop_description_playericons",
            LocTable = LocalizationTable.Metagame,
            // From the banner's middle to the right of the countdown.
            RectTransform = new()
            {
                Pos = new() { X = 4, Y = -44 },
            },
        };

    /// <summary>A tile's place in the shop is its product id.</summary>
    private static List<ShopProductV2> Tiles(TimeRange day, TimeRange week, int playerLevel)
    {
        // The daily tiles have to be in the list before the others, because the loop below gives
        // the day's period to whatever the list holds by then.
        List<ShopProductV2> tiles = [Products.New("daily_1", Prizes.Chest(ChestTable.Free), 1).ForFree().Titled("chst:free")];
        for (var number = 2; number <= 6; number++)
        {
            // These five get neither a prize nor a price here, only the name of a generator, so
            // their null prize is no oversight to be filled in.
            tiles.Add(Products.New($"daily_{number}", null, 1));
            tiles[^1].PrizeGenerator = ShopProductV2.Types.PrizeGenerator.PrizeGenDailyOffer;
        }
        foreach (var tile in tiles)
            tile.OfferedDuring(day).RefreshesDaily = true;

        // If a chest holds 100 gold, the three tiles give 500, 2000 and 6000 for 60, 200 and 500
        // gems, or about 8, 10 and 12 gold per gem: the larger the tile, the better the rate.
        var gold = 5 * Curves.ChestGold(playerLevel);
        tiles.AddRange([
            Products.New("chest_1", Prizes.Chest(ChestTable.LevelWithGear)).ForGems(80).Titled("chst:basic_2"),
            Products.New("chest_2", Prizes.Chest(ChestTable.Triple)).ForGems(250).Titled("chst:gold"),
            Products.New("chest_3", Prizes.Chest(ChestTable.Giant)).ForGems(600).Titled("chst:giant_1"),
            .. s_gemPacks.Select((pack, index) => Products.New($"gems_{index + 1}", Prizes.Gems(pack.Gems)).InTheStore()),
            Products.New("gold_1", Prizes.Gold(gold)).ForGems(60),
            Products.New("gold_2", Prizes.Gold(4 * gold)).ForGems(200),
            Products.New("gold_3", Prizes.Gold(12 * gold)).ForGems(500),
            Products.New("energy_1", Prizes.Stones(StoneType.StoneEnergy5, 2)).ForGems(10),
            Products.New("energy_2", new() { MaxEnergyMultiple = 1 }).ForGems(30),
            Products.New("energy_3", new() { MaxEnergyMultiple = 3 }).ForGems(80),
        ]);
        foreach (var tile in tiles)
        {
            tile.UiId = tile.ProductId;
            // An unset protobuf string is "" and not null, so this finds the tiles that were given
            // no title. Daily tiles are left out, and daily_2 to daily_6 keep their empty title.
            if (tile is { Title: "", RefreshesDaily: false })
                tile.Title = "shop:" + tile.ProductId;
            if (s_tileBanners.TryGetValue(tile.ProductId, out var banner))
                tile.Presentation = new() { BannerType = banner.Type, BannerText = banner.Text };
        }

        // Week 2801 gives 2801 % 4 = 1, so gold_3 is featured and costs 500 * 4 / 5 = 400 gems.
        // First throws if an entry of s_featured is no tile's id, and the entry must be a tile
        // priced in gems, since the new price comes from the old one.
        var featured = tiles.First(tile => tile.ProductId == s_featured[GameCalendar.WeekNumber(week.From.Seconds) % s_featured.Length]);
        // The client remembers the offers to which it has scrolled, so each week's is one of its own.
        featured.OfferedDuring(week).ForGems(featured.GemPrice * 4 / 5);
        // Comes after the loop on purpose: it replaces the tile's usual banner, such as the red
        // one of gold_3.
        featured.Presentation = new()
        {
            BannerType = BannerType.BannerYellow,
            BannerText = "shop:reducedprice",
            FocusOnFirstShopOpen = true,
        };
        return tiles;
    }

    /// <summary>
    /// The id stays empty until Deals fills it in from the cycle and the deal's position.
    /// </summary>
    private static ShopProductV2 Deal(Prize prize, int stock = 1) => Products.New("", prize, stock);

    /// <summary>Returns another prize each time. All should be worth about the same.</summary>
    private static Prize InTurn(long turn, params Prize[] prizes) => prizes[turn % prizes.Length];

    /// <summary>A deal without a price is sold in the store.</summary>
    private static ScheduledDealClientInfo Deals(ScheduledDealCycleId cycle, TimeRange period, params ShopProductV2[] deals)
    {
        foreach (var (index, deal) in deals.Index())
        {
            // The place in the argument list is part of the id, as in "deal_monthly_3", and so is
            // the cycle's enum name. Reordering deals gives their ids to other goods.
            deal.ProductId = $"deal_{cycle.ToString().ToLowerInvariant()}_{index + 1}";
            deal.AnalyticsId = deal.ProductId;
            deal.OfferedDuring(period);
            // None means that no price field has been set. StorePrices needs an entry under the id
            // of each deal that gets here.
            if (deal.PriceCase == ShopProductV2.PriceOneofCase.None)
                deal.InTheStore();
        }
        return new() { CycleId = cycle, Products = { deals } };
    }

    /// <summary>
    /// Product and descriptor are tied together by the same id, and both take the gems paid at once
    /// from one argument, so what is offered and what the plan gives agree.
    /// </summary>
    private static ShopPlanClientInfo Plan(string id, string name, PlanSlot slot, int gemsAtOnce, int gemsPerDay) =>
        new()
        {
            Product = Products.New(id, Prizes.Gems(gemsAtOnce)).InTheStore().Titled("GeneralTexts/ui:" + name),
            Descriptor_ = PlanOf(id, slot, gemsAtOnce, gemsPerDay, PlanDays, $"msg:{name}_title"),
        };

    /// <summary>
    /// One tick is one day, so the number of days serves as the number of ticks; another TickRate
    /// would break that.
    /// </summary>
    private static ShopPlanDescriptor PlanOf(string id, PlanSlot slot, int gemsAtOnce, int gemsPerDay, int days, string mailTitle) =>
        new()
        {
            ProductId = id,
            PurchaseContent = new() { FixedReward = Prizes.Gems(gemsAtOnce) },
            TickContent = new() { FixedReward = Prizes.Gems(gemsPerDay) },
            Logic = new()
            {
                Slot = slot,
                Ticks = days,
                TickRate = new() { Seconds = GameCalendar.Day },
            },
            InboxStyling = new()
            {
                Title = mailTitle,
                Type = InboxItem.Types.Type.ShopPlanReward,
                Icon = InboxItem.Types.Icon.MonthlyCard,
                Message = "Here are today's gems.",
                MessageLast = "Here are the last gems of this offer.",
            },
        };
}
