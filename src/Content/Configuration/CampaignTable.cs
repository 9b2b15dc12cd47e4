using System.Numerics;
using Brightoak.Art;
using Proto;
using Area = Proto.Campaign.Types.Area;
using AreaThread = Proto.Campaign.Types.AreaThread;
using CampaignLevel = Proto.Campaign.Types.Level;
using LevelType = Proto.Campaign.Types.LevelType;

namespace Brightoak.Content.Configuration;

/// <summary>The campaign's areas. A level's map is "area/letter", its reference "cmp.area.letter".</summary>
public static class CampaignTable
{
    /// <param name="Strong">The element that is strong there.</param>
    private sealed record MainArea(
        string Id,
        string Title,
        Vector2 Place,
        string Music,
        ElementalType? Strong,
        StoryId Opening,
        StoryId Closing
    )
    {
        /// <summary>Empty for the one that goes with the song.</summary>
        public string Ambience { get; init; } = "";

        /// <summary>Where the world map shows the area, if not in the middle.</summary>
        public Vector2? Centre { get; init; }

        /// <summary>The letters of the levels that lie under a roof.</summary>
        public string Indoors { get; init; } = "";

        public string AmbienceOf(string map) => Indoors.Contains(map[^1]) ? "st_env_castle_interior" : Ambience;
    }

    public const string Intro = "intro";
    public const string FirstArea = "last_free_city";
    public const string SecondArea = "blasted_woods";
    public const string ThirdArea = "bandit_trail";
    public const string FourthArea = "haunted_keep";
    public const string FifthArea = "lichs_tower";
    public const string SideArea = "goblin_horde";
    public const string EndlessArea = "endless";
    public const string EventArea = "event_trail";

    public const int MainAreaLevels = 8;

    /// <summary>The position, from 0, from which on the chests are larger: heroes need more and more cards for a level.</summary>
    private const int FirstRichArea = 3;

    private const string Id = "cmp";

    private static readonly MainArea[] s_mainAreas =
    [
        new(
            FirstArea,
            "poi:last_free_city",
            MapLayout.City,
            "st_mus_humans",
            null,
            StoryId.TheLastFreeCityOpening,
            StoryId.TheLastFreeCityClosing
        ),
        new(
            SecondArea,
            "poi:blwd",
            MapLayout.Woods,
            "st_mus_swamp",
            ElementalType.Fire,
            StoryId.TheBlastedWoodsOpening,
            StoryId.TheBlastedWoodsClosing
        )
        {
            // The button for the difficulty would cover the name of the goblins' camp.
            Centre = MapLayout.Woods + new Vector2(0, 100),
        },
        new(
            ThirdArea,
            "poi:bandit_trail",
            MapLayout.Trail,
            "st_mus_orcs",
            ElementalType.Aether,
            StoryId.TheBanditTrailOpening,
            StoryId.TheBanditTrailClosing
        ),
        new(
            FourthArea,
            "poi:haunted_keep",
            MapLayout.Keep,
            "st_mus_ice",
            ElementalType.Water,
            StoryId.TheHauntedKeepOpening,
            StoryId.TheHauntedKeepClosing
        )
        {
            Ambience = "st_env_snowstorm",
            Indoors = "defg",
        },
        new(
            FifthArea,
            "poi:lichs_tower",
            MapLayout.Tower,
            "st_mus_overthetop",
            ElementalType.Morrowen,
            StoryId.LichTowerOpening,
            StoryId.TheEndStoryClosing
        )
        {
            Ambience = "st_env_dimensionofdread",
            Indoors = "def",
        },
    ];

    /// <summary>One of each main area. Against enemies of the same advantage none may be easier than those before it.</summary>
    private static readonly string[] s_eventMaps =
    [
        LevelMap(FirstArea, 1),
        LevelMap(SecondArea, 2),
        LevelMap(ThirdArea, 3),
        LevelMap(FourthArea, 1),
        LevelMap(FifthArea, 4),
    ];

    /// <summary>
    /// How much higher than on the levels around enemies stand on normal. Most of these maps have weak enemies, because otherwise hardly a squad
    /// would win there on the higher difficulties.
    /// </summary>
    private static readonly Dictionary<string, int> s_levelsOnNormal = new()
    {
        [LevelMap(ThirdArea, 1)] = -1,
        [LevelMap(FourthArea, 5)] = 5,
        [LevelMap(FourthArea, 6)] = 5,
        [LevelMap(FifthArea, 1)] = 5,
        [LevelMap(FifthArea, 3)] = 5,
        [LevelMap(FifthArea, 5)] = 2,
        [LevelMap(FifthArea, 6)] = 5,
        [LevelMap(SideArea, 3)] = 4,
    };

    public static IReadOnlyList<string> MainAreas { get; } = [.. s_mainAreas.Select(static area => area.Id)];

    /// <summary>How every level's reference begins.</summary>
    internal const string LevelPrefix = $"{Id}.";

    /// <param name="index">From 0.</param>
    public static string LevelRef(string area, int index) => $"{LevelPrefix}{area}.{Letter(index)}";

    public static string LevelMap(string area, int index) => $"{area}/{Letter(index)}";

    internal static Campaign Build() =>
        new()
        {
            Id = Id,
            Music = "st_mus_genericbattle",
            Pois = { IntroArea(), s_mainAreas.Select(Main), Side(), Endless(), Event() },
            Threads =
            {
                new AreaThread
                {
                    Pois = { MainAreas },
                    AnalyticsId = "campaign",
                    MainProgression = true,
                },
                new AreaThread
                {
                    Pois = { SideArea },
                    AnalyticsId = "side_quest",
                    UnlockedByClearingPoi = FirstArea,
                },
                new AreaThread
                {
                    Pois = { EndlessArea },
                    AnalyticsId = "endless",
                    UnlockedByClearingPoi = FirstArea,
                },
            },
        };

    /// <summary>Maps hold their enemies at level 1.</summary>
    internal static EnemyLevelModification EnemiesAt(int level) => new() { Add = level - 1, Multiply = 1 };

    private static char Letter(int index) => (char)('a' + index);

    // In no thread: in the main one it would lock the first area on the harder difficulties.
    private static Area IntroArea()
    {
        var area = NewArea(Intro, "poi:intro", MapLayout.City, ChestTable.ReplayLoot);
        area.Hidden = true;
        string[] chests = [ChestTable.FirstIntro, ChestTable.SecondIntro, ChestTable.Level];
        for (var index = 0; index < chests.Length; index++)
        {
            var level = AddLevel(area, LevelMap(Intro, index), chests[index], difficulty => 1 + Curves.DifficultyLevels(difficulty));
            // After the first two levels a tutorial waits in the menu.
            level.DontShowNextLevelButton = index < 2;
            level.DisableCoop = true;
        }
        return area;
    }

    private static Area Main(MainArea row, int position)
    {
        var area = NewArea(row.Id, row.Title, row.Place, ChestTable.ReplayLoot);
        area.Music = row.Music;
        area.EnvAudio = row.Ambience;
        if (row.Centre is { } centre)
            area.MapCenter.Add([centre.X, centre.Y]);
        area.OpeningStoryId = row.Opening;
        area.ClosingStoryId = row.Closing;
        area.ElementalEnhancement = row.Strong is { } element ? Elements.Strong(element) : null;
        var isRich = position >= FirstRichArea;
        for (var index = 0; index < MainAreaLevels; index++)
        {
            var number = position * MainAreaLevels + index + 1;
            var (type, chest) = (index + 1) switch
            {
                5 => (LevelType.HardLevelType, isRich ? ChestTable.Triple : ChestTable.Double),
                MainAreaLevels => (LevelType.BossLevelType, isRich ? ChestTable.Giant : ChestTable.Triple),
                _ when isRich => (LevelType.NormalLevelType, number % 3 == 0 ? ChestTable.Double : ChestTable.LevelWithGear),
                _ => (LevelType.NormalLevelType, number % 3 == 0 ? ChestTable.LevelWithGear : ChestTable.Level),
            };
            var level = AddLevel(area, LevelMap(area.Id, index), chest, difficulty => Curves.EnemyLevel(number, difficulty));
            level.LevelType = type;
            level.EnvAudio = row.AmbienceOf(level.LevelPath);
            level.AnalyticsProgressionId = number;
            BalanceOnNormal(level);
        }
        return area;
    }

    private static Area Side()
    {
        var area = NewArea(SideArea, "poi:goblin_horde_01", MapLayout.Camp, ChestTable.SideLoot);
        area.LeaderboardPayoutId = PayoutTable.SideArea;
        area.Music = "st_mus_orcs";
        string[] chests = [ChestTable.LevelWithGear, ChestTable.Essence, ChestTable.Gear, ChestTable.Double, ChestTable.Triple];
        for (var index = 0; index < chests.Length; index++)
        {
            var number = 10 + 4 * index;
            BalanceOnNormal(AddLevel(area, LevelMap(SideArea, index), chests[index], difficulty => Curves.EnemyLevel(number, difficulty)));
        }
        return area;
    }

    // The level is never won, so nothing may wait for it, and it promises no chest.
    private static Area Endless()
    {
        var area = NewArea(EndlessArea, "poi:endless", MapLayout.Wilds, replayLoot: "");
        var level = AddLevel(area, MapIds.Endless, ChestTable.Level, _ => 1);
        level.RewardChests.Clear();
        level.DisableCoop = true;
        level.GameplayConfig = new()
        {
            Mode = GameplayConfig.Types.GameModeType.EndlessRunner,
            LevelPath = level.LevelPath,
            LevelRef = level.FullLevelRef,
            DifficultyOfLevel = 1,
            MapLoaderConfig = new() { Seed = 1 },
        };
        return area;
    }

    private static Area Event()
    {
        var area = NewArea(EventArea, "poi:event_trail", new(520, 1415), ChestTable.EventLoot);
        area.Hidden = true;
        area.LoadoutFilterId = HeroExtras.NoEpicsFilter;
        area.LeaderboardPayoutId = PayoutTable.Event;
        foreach (var (index, map) in s_eventMaps.Index())
        {
            var level = AddLevel(
                area,
                map,
                index == s_eventMaps.Length - 1 ? ChestTable.Triple : ChestTable.LevelWithGear,
                difficulty => Curves.EventLevel(index, difficulty)
            );
            level.DisableCoop = true;
            level.EnvAudio = s_mainAreas[index].AmbienceOf(map);
            level.LoadoutFilterId = index == 3 ? HeroExtras.NoEarthFilter : "";
        }
        return area;
    }

    /// <summary>The recommended power stays that of the levels around, because the level is then as hard as they are.</summary>
    private static void BalanceOnNormal(CampaignLevel level) =>
        level.LevelDifficultyModification[0].Add += s_levelsOnNormal.GetValueOrDefault(level.LevelPath);

    private static Area NewArea(string id, string title, Vector2 position, string replayLoot) =>
        new()
        {
            Id = id,
            Title = title,
            IconAssetPath = id,
            Position = { position.X, position.Y },
            CurveControlPoint = { MapLayout.AreaBend.X, MapLayout.AreaBend.Y },
            ReplayReward = replayLoot,
            DropTableIds = { id is FirstArea or Intro ? ChestTable.CommonDrops : ChestTable.RareDrops, ChestTable.AllDrops },
            RunOnServer = Campaign.Types.RunOnServer.RosNever,
        };

    private static CampaignLevel AddLevel(Area area, string map, string chest, Func<int, int> enemyLevel)
    {
        var index = area.Levels.Count;
        var level = new CampaignLevel
        {
            Title = $"{index + 1}",
            FullLevelRef = LevelRef(area.Id, index),
            LevelPath = map,
            Position = { MapLayout.Level(index).X, MapLayout.Level(index).Y },
            CurveControlPoint = { MapLayout.LevelBend(index).X, MapLayout.LevelBend(index).Y },
            RewardChests = { ChestTable.FirstWins(chest) },
            BaseScore = 1000,
        };
        for (var difficulty = 1; difficulty <= Curves.Difficulties; difficulty++)
        {
            level.EnergyCost.Add(Curves.LevelEnergy(difficulty));
            level.LevelDifficultyModification.Add(EnemiesAt(enemyLevel(difficulty)));
            level.PowerScores.Add(Curves.RecommendedPower(enemyLevel(difficulty)));
        }
        area.Levels.Add(level);
        area.MapAssetPath = MapLayout.AreaMap(area.Id, area.Levels.Count);
        return level;
    }
}
