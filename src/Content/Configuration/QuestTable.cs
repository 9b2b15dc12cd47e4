using Proto;
using GameMode = Proto.LevelProgress.Types.GameMode;

namespace Brightoak.Content.Configuration;

internal static class QuestTable
{
    public const string FirstDayPrize = "mini_gold";

    /// <summary>This many lines of campaign quests run side by side; within a line each opens the next.</summary>
    private const int CampaignLines = 6;

    /// <summary>Each third one hunts a family, all of which come into the event's wave challenge.</summary>
    private static readonly (string Id, QuestGoal Goal)[] s_missions =
    [
        ("event_levels", Wins(GameMode.EventCampaign, 2)),
        ("event_waves", Plays(GameMode.WaveChallenge, 1)),
        ("event_psions", Hunt(CharacterTrait.Psions, 10)),
        ("event_bots", Wins(GameMode.BotBattle, 2)),
        ("event_enemies", Count(QuestType.KillCountTotal, 60)),
        ("event_scaled", Hunt(CharacterTrait.Scaled, 10)),
        ("event_energy", Count(QuestType.EnergySpent, 20)),
        ("event_chests", Count(QuestType.ChestsOpened, 4)),
        ("event_restless", Hunt(CharacterTrait.Restless, 10)),
    ];

    /// <summary>The three missions of an event's day.</summary>
    public static IEnumerable<string> MissionsOn(int day) =>
        Enumerable.Range(3 * day, 3).Select(index => s_missions[index % s_missions.Length].Id);

    public static Quests Build()
    {
        var table = new Quests();
        AddPointQuests(
            table,
            QuestCategory.Daily,
            Daily(),
            [Prizes.Gold(150), Prizes.Gems(20), Prizes.Energy(10), Prizes.Gems(30), Prizes.Chest(ChestTable.Double)]
        );
        AddPointQuests(
            table,
            QuestCategory.Weekly,
            Weekly(),
            [Prizes.Gold(800), Prizes.Gems(40), Prizes.Chest(ChestTable.Gear), Prizes.Gems(80), Prizes.Chest(ChestTable.Triple)]
        );
        AddCampaignQuests(table);
        AddHonours(table);
        table.Quests_.Add(
            s_missions.Select(mission => new QuestDefinition
            {
                Id = mission.Id,
                Goal = mission.Goal.Clone(),
                Prize = Prizes.EventCoins(40),
            })
        );
        table.Quests_.Add(
            new QuestDefinition
            {
                Id = FirstDayPrize,
                Goal = Count(QuestType.GoldEarned, 1500),
                Prize = Prizes.Gems(30),
            }
        );
        table.Quests_.Add(MiniEventTable.Quests());
        return table;
    }

    // Five of six are enough for the last reward, so a locked mode keeps nobody from it. The seventh is for players who can't do
    // one of the others, because all their cards are at their highest level.
    private static QuestGoal[] Daily() =>
        [
            Count(QuestType.LevelsWon, 3),
            Count(QuestType.KillCountTotal, 50),
            Count(QuestType.AnyCardUpgraded, 1),
            Count(QuestType.EnergySpent, 20),
            Count(QuestType.ChestsOpened, 3),
            Plays(GameMode.Arena, 2),
            Count(QuestType.ExpeditionsCompleted, 2),
        ];

    private static QuestGoal[] Weekly() =>
        [
            Count(QuestType.LevelsWon, 25),
            Count(QuestType.GoldSpent, 3000),
            Count(QuestType.AnyCardUpgraded, 10),
            Count(QuestType.ExpeditionsCompleted, 8),
            Wins(GameMode.ElementalDungeon, 12),
            Wins(GameMode.Arena, 8),
            Count(QuestType.KillCountTotal, 600),
        ];

    private static (QuestGoal Goal, Prize Prize)[] Campaign() =>
        [
            (Count(QuestType.TotalCampaignLevelsWon, 3), Prizes.Gold(100)),
            (Count(QuestType.HeroLevelReached, 2), Prizes.Gold(100)),
            (Count(QuestType.ReachedPlayerLevel, 3), Prizes.Gems(15)),
            (Count(QuestType.TotalCampaignLevelsWon, 7), Prizes.Gold(250)),
            (Count(QuestType.SpellLevelReached, 3), Prizes.Gold(200)),
            (Count(QuestType.ExpeditionsCompleted, 1), Prizes.Gems(15)),
            (Clear(CampaignTable.FirstArea, 1), Prizes.Gems(50)),
            (Count(QuestType.HeroLevelReached, 5), Prizes.Gold(400)),
            (Count(QuestType.TotalArenaMatchesWon, 1), Prizes.Gems(20)),
            (Count(QuestType.TotalCampaignLevelsWon, 16), Prizes.Chest(ChestTable.Double)),
            (Count(QuestType.GearUpgraded, 2), Prizes.Shards(30)),
            (
                new()
                {
                    Type = QuestType.LevelProgress,
                    LevelProgress = new()
                    {
                        GameMode = GameMode.ElementalDungeon,
                        ElementalParams = new() { FloorCompleted = 3 },
                    },
                },
                Prizes.Chest(ChestTable.Essence)
            ),
            (Clear(CampaignTable.SecondArea, 1), Prizes.Gems(75)),
            (Count(QuestType.PassivesUpgraded, 2), Prizes.Gold(600)),
            (new() { Type = QuestType.FeatureUnlocked, FeatureUnlocked = FeatureId.Clan }, Prizes.Gold(800)),
            (Clear(CampaignTable.ThirdArea, 1), Prizes.Gems(100)),
            (Count(QuestType.HeroLevelReached, 8), Prizes.Chest(ChestTable.Gear)),
            (Count(QuestType.TrophyCountReached, 150), Prizes.Gems(40)),
            (Clear(CampaignTable.FirstArea, 2), Prizes.Chest(ChestTable.Triple)),
            (Count(QuestType.SpellLevelReached, 8), Prizes.Gold(1500)),
            (Count(QuestType.MegaBossesDefeated, 1), Prizes.Gems(50)),
            (Clear(CampaignTable.ThirdArea, 2), Prizes.Chest(ChestTable.Giant)),
            (Count(QuestType.HeroLevelReached, Curves.TopCardLevel), Prizes.Gems(150)),
            (Count(QuestType.ReachedPlayerLevel, 15), Prizes.Gems(150)),
            (Clear(CampaignTable.FourthArea, 1), Prizes.Gems(125)),
            (Clear(CampaignTable.FifthArea, 1), Prizes.Gems(150)),
            (Hunt(CharacterTrait.Psions, 60), Prizes.Gems(60)),
            (Hunt(CharacterTrait.Scaled, 60), Prizes.Gems(60)),
            (Hunt(CharacterTrait.Restless, 120), Prizes.Gems(60)),
        ];

    private static void AddPointQuests(Quests table, QuestCategory category, QuestGoal[] goals, Prize[] rewards)
    {
        const int points = 20;
        var set = AddSet(table, category);
        foreach (var goal in goals)
            Add(table, set, new QuestDefinition { Goal = goal, Points = points });
        set.Rewards.Add(
            rewards.Select((prize, index) => new FixedQuests.Types.PointReward { PointsRequirement = points * (index + 1), Prize = prize })
        );
    }

    private static void AddCampaignQuests(Quests table)
    {
        var set = AddSet(table, QuestCategory.Campaign);
        foreach (var (goal, prize) in Campaign())
        {
            var quest = Add(table, set, new QuestDefinition { Goal = goal, Prize = prize });
            if (set.Quests.Count > CampaignLines)
                quest.RequiredQuestsCompleted.Add(set.Quests[^(CampaignLines + 1)].Id);
        }
    }

    /// <summary>Two further lines of campaign quests, for an icon or a frame each. They begin early, so that there is soon something to show.</summary>
    private static void AddHonours(Quests table)
    {
        (QuestGoal Goal, Prize Prize)[][] lines =
        [
            [
                (Clear(CampaignTable.FirstArea, 1), Prizes.Frame(PlayerIconFrameId.WorldTreeLeaves)),
                (Clear(CampaignTable.SecondArea, 1), Prizes.Icon(PlayerIconId.MoonlightVillain)),
                (Clear(CampaignTable.ThirdArea, 1), Prizes.Frame(PlayerIconFrameId.GoldenThorns)),
                (Clear(CampaignTable.FourthArea, 1), Prizes.Icon(PlayerIconId.VillainCaravanOfSouls)),
                (Clear(CampaignTable.FifthArea, 1), Prizes.Frame(PlayerIconFrameId.LichLight)),
                (Clear(CampaignTable.FifthArea, 2), Prizes.Icon(PlayerIconId.VillainHallsOfTheDead)),
            ],
            [
                (Count(QuestType.KillCountTotal, 500), Prizes.Icon(PlayerIconId.VillainBattleForSouthmarsh)),
                (Count(QuestType.TotalArenaMatchesWon, 10), Prizes.Frame(PlayerIconFrameId.KnightsArmor)),
                (Wins(GameMode.ElementalDungeon, 15), Prizes.Frame(PlayerIconFrameId.RuneStone)),
                (Count(QuestType.MegaBossesDefeated, 3), Prizes.Frame(PlayerIconFrameId.FourSkulls)),
            ],
        ];
        var campaign = table.FixedQuests.First(set => set.Category == QuestCategory.Campaign);
        foreach (var (line, quests) in lines.Index())
        foreach (var (index, (goal, prize)) in quests.Index())
        {
            var quest = new FixedQuest { Id = $"honour_{line + 1}_{index + 1}" };
            if (index > 0)
                quest.RequiredQuestsCompleted.Add($"honour_{line + 1}_{index}");
            campaign.Quests.Add(quest);
            table.Quests_.Add(
                new QuestDefinition
                {
                    Id = quest.Id,
                    Goal = goal,
                    Prize = prize,
                }
            );
        }
    }

    private static FixedQuests AddSet(Quests table, QuestCategory category)
    {
        var set = new FixedQuests { Category = category, NoPlayerLevelRequirement = true };
        table.FixedQuests.Add(set);
        return set;
    }

    private static FixedQuest Add(Quests table, FixedQuests set, QuestDefinition definition)
    {
        definition.Id = $"{set.Category.ToString().ToLowerInvariant()}_{set.Quests.Count + 1}";
        table.Quests_.Add(definition);
        var quest = new FixedQuest { Id = definition.Id };
        set.Quests.Add(quest);
        return quest;
    }

    public static QuestGoal Count(QuestType type, int target) => new() { Type = type, IntValue = target };

    public static QuestGoal Hunt(CharacterTrait family, int count) =>
        new()
        {
            Type = QuestType.KillCountTrait,
            KillCount = new() { EnemyTrait = { family }, Count = count },
        };

    private static QuestGoal Plays(GameMode mode, int times) =>
        new()
        {
            Type = QuestType.LevelProgress,
            LevelProgress = new() { GameMode = mode, TimesPlayed = times },
        };

    public static QuestGoal Wins(GameMode mode, int times) =>
        new()
        {
            Type = QuestType.LevelProgress,
            LevelProgress = new() { GameMode = mode, TimesWon = times },
        };

    private static QuestGoal Clear(string area, int difficulty) =>
        new()
        {
            Type = QuestType.PoiCompleted,
            PoiCompleted = new() { Id = area, Difficulty = difficulty },
        };
}
