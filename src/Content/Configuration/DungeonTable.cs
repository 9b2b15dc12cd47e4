using Brightoak.Rules;
using Proto;
using static Proto.ElementalDungeonsClientSetup.Types;
using FloorSetting = Proto.ElementalDungeonsClientSetup.Types.DeeperDungeonSettings.Types.FloorSetting;

namespace Brightoak.Content.Configuration;

/// <summary>One dungeon for each element; they take turns by the day. A dungeon's id is the number of its element.</summary>
internal static class DungeonTable
{
    /// <summary>The player level that opens the dungeon.</summary>
    public const int PlayerLevel = 5;

    private const int Floors = 10;
    private const int DeeperFloors = 5;

    /// <summary>From this floor on, a map may use its rooms with the tag "deep".</summary>
    private const int FirstDeepFloor = 6;

    public static ElementalDungeonsClientSetup Build()
    {
        var floors = Enumerable.Range(1, Floors);
        var deeperFloors = Enumerable.Range(1, DeeperFloors);
        return new()
        {
            RewardContents =
            {
                floors.Select(floor => new RewardContent { FirstReward = { Essence(floor, 2) }, RandomReward = { Essence(floor, 1) } }),
            },
            FloorEnergyPlayCost = { floors.Select(floor => 2 + (floor - 1) / 3) },
            DungeonSets =
            {
                Elements.All.Select(element => new DungeonSet
                {
                    Id = (uint)element,
                    ElementalType = element,
                    SegmentedLevelPath = element == ElementalType.Water ? MapIds.WaterDungeon : MapIds.Dungeon,
                    // The map has a sound for each.
                    SegmentTags = { Elements.Word(element) },
                    Floors = { floors.Select(floor => Floor(element, floor, enemyLevel: floor)) },
                    DeeperDungeonFloors =
                    {
                        deeperFloors.Select(floor => new FloorData(Floor(element, Floors + floor, Curves.DeeperFloorLevel(floor)))
                        {
                            Title = $"{Floors + floor}",
                            Art = ArtOf(element, Floors + floor),
                            Height = HeightOf(Floors),
                        }),
                    },
                }),
            },
            // Regular floors take from here what they leave out.
            DefaultValues =
            {
                Elements.All.Select(element => new DungeonSet
                {
                    Id = (uint)element,
                    ElementalType = element,
                    Floors =
                    {
                        floors.Select(floor => new FloorData
                        {
                            Title = $"{floor}",
                            Art = ArtOf(element, floor),
                            Height = HeightOf(floor),
                        }),
                    },
                }),
            },
            DeeperDungeonSettings = new()
            {
                FloorSettings =
                {
                    deeperFloors.Select(floor => new FloorSetting
                    {
                        HoursTimeout = 8,
                        Reward = new()
                        {
                            Fragments = new() { Min = 4 + 2 * floor, Max = 8 + 3 * floor },
                            SoulStacks = 1 + floor / 3,
                            NewSoulChance = 0.3f,
                        },
                    }),
                },
                ResetTimersGemCosts = { 20, 40, 80 },
                SoulToEssenceConversion = new()
                {
                    BasicEssenceMul = 1,
                    PureEssenceMul = 0.25f,
                    PrimalEssenceMul = 0.1f,
                },
            },
        };
    }

    public static ElementalDungeonInfo Info(long now)
    {
        var today = GameCalendar.DayNumber(now);
        var monday = GameCalendar.DayNumber(GameCalendar.WeekOf(now).From.Seconds);
        return new()
        {
            TodaysDungeon = (uint)ElementOn(today),
            TomorrowsDungeon = (uint)ElementOn(today + 1),
            TomorrowTimeStamp = GameCalendar.DayOf(now).To.Seconds,
            WeeksElementalTypes = { Enumerable.Range(0, 7).Select(day => ElementOn(monday + day)) },
        };
    }

    private static ElementalType ElementOn(long day) => Elements.All[(int)(day % Elements.All.Count)];

    private static FloorData Floor(ElementalType element, int number, int enemyLevel) =>
        new()
        {
            RandomSeed = 100 * (int)element + number,
            EnemyLevelModification = CampaignTable.EnemiesAt(enemyLevel),
            SegmentTags = { number >= FirstDeepFloor ? ["deep"] : [] },
        };

    private static string ArtOf(ElementalType element, int floor) => $"{Elements.Word(element)}/floor_{floor}";

    /// <summary>In tiles. A room is about twelve high, the entrance and the hoard together twenty-six.</summary>
    private static int HeightOf(int floor) => floor < FirstDeepFloor ? 50 : 62;

    private static IEnumerable<RewardContent.Types.Stack> Essence(int floor, int factor)
    {
        RewardContent.Types.Stack Stack(TokenType type, int least) =>
            new()
            {
                TokenType = type,
                MinTokens = least * factor,
                MaxTokens = (least + 1) * factor,
            };
        yield return Stack(TokenType.Essence, 2 + floor / 2);
        if (floor >= 4)
            yield return Stack(TokenType.PureEssence, floor / 4);
        if (floor >= 8)
            yield return Stack(TokenType.PrimalEssence, 1);
    }
}
