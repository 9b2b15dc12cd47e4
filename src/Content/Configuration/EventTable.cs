using Brightoak.Rules;
using Proto;
using AreaScheduler = Proto.SpecialEvents.Types.AreaScheduler;
using Event = Proto.SpecialEvents.Types.Event;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Content.Configuration;

/// <summary>One special event a week, from Monday; two themes take turns.</summary>
public static class EventTable
{
    public const uint LevelsArea = 1;
    public const uint WavesArea = 2;
    public const uint SoloBossArea = 3;
    public const uint ClanBossArea = 4;
    public const uint CastleArea = 5;
    public const uint RaceArea = 6;
    public const uint TowerArea = 7;
    public const uint ShopArea = 8;

    /// <summary>From which on events are open.</summary>
    public const int PlayerLevel = 6;

    private const int CheckpointsPerLevel = 5;

    /// <summary>The origin ids, which triggers name.</summary>
    public static IReadOnlyList<string> Themes { get; } = ["harbour_raid", "winter_court"];

    internal static SpecialEvents Build(long now) =>
        new()
        {
            Events = { Week(now), Week(now + GameCalendar.Week) },
            NoEventBanner = new() { Image = "brightoak", Title = "evt:fallback_title" },
        };

    private static Event Week(long time)
    {
        var number = GameCalendar.WeekNumber(time);
        var week = GameCalendar.WeekOf(time);
        var theme = Themes[(int)(number % Themes.Count)];
        var id = $"{theme}-{number}";
        var (skin, frame, icon) =
            theme == Themes[0]
                ? (HeroSkinId.ValkyrieDagmyr, PlayerIconFrameId.ShipRope, PlayerIconId.BjorPirate)
                : (HeroSkinId.OthoFrozen, PlayerIconFrameId.Icicles, PlayerIconId.NuroFrozen);
        var run = new Event
        {
            Id = id,
            OriginId = theme,
            Version = 1,
            TimeValidity = week,
            ActiveState = SpecialEvents.Types.ActiveState.CanRun,
            Title = "evt:" + theme,
            Description = $"evt:{theme}_desc",
            BannerDescription = $"evt:{theme}_banner",
            MapImage = theme,
            BannerImage = theme,
            BannerVisibility = new()
            {
                HoursBefore = new() { Seconds = GameCalendar.Day },
                HoursAfter = new(),
            },
            AreaScheduler = { Areas() },
            EventCurrencyLeaderboards =
            {
                new Event.Types.EventCurrencyLeaderboard
                {
                    CurrencyType = EventCurrencyType.Generic,
                    LeaderboardPayoutId = PayoutTable.Event,
                },
            },
            ShopVersion = 1,
            Products =
            {
                Product("event_gold", 60, 5, Prizes.Gold(800)),
                Product("event_shards", 80, 3, Prizes.Shards(0, 15)),
                Product("event_essence", 150, 3, Prizes.Chest(ChestTable.Essence)),
                Product("event_chest", 300, 2, Prizes.Chest(ChestTable.Triple)).Titled("chst:gold"),
                Product("event_skin", 800, 1, Prizes.Skin(skin)),
                Product("event_giant", 1200, 1, Prizes.Chest(ChestTable.Giant)),
                Products.New("event_welcome", Prizes.Stones(StoneType.StoneEnergy5, 1), 1).ForFree(),
                Products.New("event_keys", Prizes.Keys(5), 3).ForGold(2000),
                Products.New("event_stones", Prizes.Stones(StoneType.StoneResurrection, 2), 3).ForGems(50),
                Product("event_icon", 150, 1, Prizes.Icon(icon)),
                Product("event_frame", 400, 1, Prizes.Frame(frame)),
            },
            ProductBanners =
            {
                new Event.Types.ProductBanner { Text = "shop:exclusiveoffer", Products = { "event_skin" } },
            },
            PurchaseRequirements =
            {
                new Event.Types.PurchaseRequirement { ProductId = "event_giant", BoughtProductId = "event_chest" },
            },
            SpenderBonusMeter = { Enumerable.Range(1, 2 * CheckpointsPerLevel).Select(Checkpoint) },
            BonusMeterCurrencyType = EventCurrencyType.Generic,
            BonusMeterCheckpointsPerLevel = CheckpointsPerLevel,
            SpenderMeterCurrencyConversion =
            {
                Conversion(Event.Types.ConversionCurrency.Gems, 1),
                Conversion(Event.Types.ConversionCurrency.Gold, 0.05f),
            },
            OnStartSettings = new()
            {
                RequiredTimedCurrencies = { SmallTables.SoloBossTicket, SmallTables.ClanBossTicket, SmallTables.BotTicket },
                EventCurrenciesCleared = { EventCurrencyType.Generic },
            },
            OnEndSettings = new()
            {
                CurrencyConversions =
                {
                    new Event.Types.OnEndSettings.Types.CurrencyConversion { Type = EventCurrencyType.Generic, ConversionRateToGold = 3 },
                },
            },
            DailyMissions =
            {
                Enumerable
                    .Range(0, 7)
                    .Select(day => new Event.Types.DailyMissionDay
                    {
                        Day = day + 1,
                        Ids = { QuestTable.MissionsOn(day) },
                        TimeValidity = GameCalendar.DayOf(week.From.Seconds + day * GameCalendar.Day),
                    }),
            },
        };
        foreach (var area in run.AreaScheduler)
            area.TimeValidity = WindowOf(area.Id, week);
        foreach (var product in run.Products)
            product.OfferedDuring(week);
        return run;
    }

    /// <summary>Two areas open later in the week, and one closes a day early to show its winners.</summary>
    private static TimeRange WindowOf(uint area, TimeRange week)
    {
        var window = week.Clone();
        window.From.Seconds +=
            GameCalendar.Day
            * area switch
            {
                RaceArea => 1,
                TowerArea => 2,
                _ => 0,
            };
        if (area == CastleArea)
            window.To.Seconds -= GameCalendar.Day;
        return window;
    }

    private static AreaScheduler[] Areas() =>
        [
            // The event map opens a campaign area only for this mode; the levels themselves then run as event levels.
            Area(LevelsArea, "levels", [520, 1415], new() { GameMode = GameModeType.Campaign, LevelId = CampaignTable.EventArea }),
            Area(
                WavesArea,
                "waves",
                [225, 1240],
                new()
                {
                    GameMode = GameModeType.WaveChallenge,
                    LevelId = MapIds.Waves,
                    WaveChallengeMode = new()
                    {
                        WavesPerFloor = 5,
                        EnergyCost = { 3, 4, 5 },
                        Reward =
                        {
                            new GameModeGamePlay.Types.WaveChallengeReward
                            {
                                FirstPlayWaveReward = Prizes.EventCoins(15),
                                ReplayWaveReward = Prizes.EventCoins(4),
                            },
                        },
                    },
                }
            ),
            Area(SoloBossArea, "solo_boss", [520, 1065], Boss(EventModeTable.SoloBoss, GameProgressLocation.Event)),
            Area(ClanBossArea, "clan_boss", [225, 890], Boss(EventModeTable.ClanBoss, GameProgressLocation.Clan)),
            Area(CastleArea, "castle", [520, 715], Ladder(EventModeTable.CastleLadder, GameModeType.BotBattleCastleConquest)),
            Area(RaceArea, "race", [225, 540], Ladder(EventModeTable.RaceLadder, GameModeType.BotBattleRaceMode)),
            Area(TowerArea, "tower", [520, 365], new() { GameMode = GameModeType.MagicTower, LevelId = MapIds.Tower }),
            Area(ShopArea, "shop", [225, 1590], null),
        ];

    private static AreaScheduler Area(uint id, string name, float[] position, GameModeGamePlay? play) =>
        new()
        {
            Id = id,
            AreaType = play is null ? SpecialEvents.Types.AreaType.Shop : SpecialEvents.Types.AreaType.Gameplay,
            GamePlay = play,
            Presentation = new()
            {
                Title = "evt:area_" + name,
                IconAssetPath = "event_" + name,
                Position = { position },
            },
            LeaderboardPayoutId = id is WavesArea or SoloBossArea or ClanBossArea or CastleArea or RaceArea ? PayoutTable.Event : "",
        };

    private static GameModeGamePlay Boss(string id, GameProgressLocation location) =>
        new()
        {
            GameMode = GameModeType.MegaBoss,
            MegaBossMode = new() { BossId = id, GameProgressLocation = location },
        };

    private static GameModeGamePlay Ladder(string id, GameModeType mode) =>
        new()
        {
            GameMode = mode,
            BotBattleMode = new() { BotBattleId = id },
        };

    private static ShopProductV2 Product(string id, int price, int stock, Prize prize)
    {
        var product = Products.New(id, prize, stock);
        product.EventCurrencyPrice = new() { Type = EventCurrencyType.Generic, Amount = price };
        return product;
    }

    private static Event.Types.SpenderBonusCheckpoint Checkpoint(int number) =>
        new()
        {
            Id = (uint)number,
            // Evenly spaced within a level, so that the cards on the meter stand apart.
            CurrencySpent = 300 * number + 500 * Math.Max(0, number - CheckpointsPerLevel),
            Reward =
                number % CheckpointsPerLevel == 0 ? Prizes.Chest(number == CheckpointsPerLevel ? ChestTable.Triple : ChestTable.Giant)
                : number % 2 == 0 ? Prizes.Gems(10 * number)
                : Prizes.Gold(200 * number),
        };

    private static Event.Types.SpenderMeterCurrencyConversion Conversion(Event.Types.ConversionCurrency from, float rate) =>
        new()
        {
            FromCurrency = from,
            ToCurrency = EventCurrencyType.Generic,
            ConversionRate = rate,
        };
}
