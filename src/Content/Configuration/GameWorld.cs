using Brightoak.Content.Maps;
using Brightoak.Rules;
using Proto;
using Proto.Ad;
using Proto.Config;
using Proto.LiveOps;
using Proto.Vantor;

namespace Brightoak.Content.Configuration;

/// <summary>The game's authored world, as the session server needs it. Everything timed is a function of the clock.</summary>
public sealed class GameWorld : IServerContent
{
    private static readonly Lazy<GameWorld> s_authored = new(() => new(new AuthoredCatalogue()));

    private readonly ICatalogue _catalogue;
    private readonly Lazy<byte[]> _mapPack = new(LevelMaps.BuildPack);

    private GameWorld(ICatalogue catalogue)
    {
        _catalogue = catalogue;
        MetaGame = MetaGameTable.Build();
    }

    /// <summary>Built from the files of this assembly. It never changes, so one instance serves the whole process.</summary>
    public static GameWorld Authored => s_authored.Value;

    public ICatalogue Catalogue => _catalogue;

    public byte[] MapPack => _mapPack.Value;

    public ServerSideMetaGame MetaGame { get; }

    public AppConfiguration AppConfiguration { get; } = ServiceTable.AppConfiguration();

    public AdConfig Ads { get; } = ServiceTable.Ads();

    public RandomStatBonuses SoulBonuses { get; } = SoulTable.RandomBonuses();

    public BotConfig Bots { get; } = BotTable.Opponents();

    public PvpModes PvpModes { get; } = ServiceTable.PvpModes();

    public IReadOnlyDictionary<string, VoucherPayouts> Vouchers { get; } = ServiceTable.Vouchers();

    public IReadOnlyList<string> ClanBanners { get; } = [.. Enumerable.Range(1, 12).Select(number => $"clan_banner_{number:00}")];

    public InboxItem WelcomeMail { get; } = ServiceTable.WelcomeMail();

    public IReadOnlyDictionary<string, int> StorePrices { get; } = ShopTable.StorePrices();

    public ShopPlanDescriptor FirstPurchasePlan { get; } = ShopTable.FirstPurchasePlan();

    public GameConfiguration Configuration(long now) =>
        new()
        {
            DynamicMetaGameSetup = MetaGame.Shared.Clone(),
            Heroes = Roster.BuildHeroes(),
            Spells = Roster.BuildSpells(),
            HeroSkins = HeroExtras.Skins(),
            HeroBackstories = HeroExtras.Backstories(),
            Synergies = HeroExtras.Synergies(),
            LoadoutFilters = HeroExtras.Filters(),
            AutoLoadouts = HeroExtras.AutoLoadouts(),
            HeroSouls = SoulTable.Souls(),
            SoulTiers = SoulTable.SoulTiers(),
            Campaign = CampaignTable.Build(),
            Chests = ChestTable.Chests(_catalogue),
            Loots = ChestTable.Loots(),
            DropTables = ChestTable.DropTables(),
            ElementalDungeons = DungeonTable.Build(),
            Quests = QuestTable.Build(),
            Season = SeasonTable.Build(now),
            // Claims read this copy of the road, the progress bar the season's.
            TrophyProgress = SeasonTable.TrophyRoad(),
            LeaderboardPayouts = PayoutTable.Build(),
            MegaBosses = EventModeTable.Bosses(),
            BotBattles = EventModeTable.Ladders(_catalogue),
            BotGameplay = BotTable.Gameplay(),
            BotEmoting = BotTable.Emoting(),
            Expeditions = SmallTables.Expeditions(),
            DailyBonusCalendar = SmallTables.Calendar(),
            Stones = SmallTables.Stones(),
            TimedCurrencies = SmallTables.Tickets(),
            EventCurrencies = SmallTables.EventCurrencies(),
            ClanRules = SmallTables.ClanRules(),
            LocalNotifications = SmallTables.Notifications(),
            StorySequences = { GuidanceTable.Stories() },
            Tutorials = { TutorialTable.Tutorials() },
            Dialogues = { TutorialTable.Dialogues() },
            Reminders = { GuidanceTable.Reminders() },
            Almanac = GuidanceTable.Almanac(),
        };

    public LoadoutInstance EquipBots(LoadoutInstance team, int playerLevel) => BotKits.Equip(team, playerLevel, _catalogue);

    public SpecialEvents Events(long now) => EventTable.Build(now);

    public AdBanners Banners(long now) => ShopTable.Banners(now);

    public ShopInventoryInfo Shop(long now, int playerLevel) => ShopTable.Build(now, playerLevel);

    public (int Cards, int Gold) DailyCardOffer(Rarity rarity, int playerLevel) => ShopTable.DailyCardOffer(rarity, playerLevel);

    public IReadOnlyList<ActivePvpMode> ArenaModes(long now) => [.. ServiceTable.ArenaSchedule(PvpModes, now)];

    public ElementalDungeonInfo Dungeon(long now) => DungeonTable.Info(now);
}
