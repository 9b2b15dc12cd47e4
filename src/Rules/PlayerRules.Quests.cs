/*
 * Looks up the player's quests and measures how far each goal has come. Inventory holds what was
 * dealt per category, with quest states and collected rewards, while Config holds the definitions
 * and the fixed sets by player level. GetPointQuestRewards joins the two through the level stored
 * when the quests were dealt. GetQuestProgress chooses a source by goal type: current totals of
 * the player, the counts in the player's copy of the quest, or the two helpers for level and area
 * goals. Nothing here changes a quest, and the current value is in general not capped at the
 * target.
 */
using Google.Protobuf.Collections;

namespace Brightoak.Rules;

public partial class PlayerRules
{
    /// <summary>
    /// The parentheses end the null-conditional chain, so FindBy is called even when Inventory is
    /// null and has to accept a null list.
    /// </summary>
    public Inventory.Types.QuestInfo? GetQuestInfo(QuestCategory category) =>
        (Inventory?.QuestInfo).FindBy(static info => info.Category, category);

    public QuestDefinition? GetQuestDefinition(string id) => Config.Quests.Quests_.FindBy(static quest => quest.Id, id);

    public bool HasCollectedQuestPointsReward(int pointRequirement, QuestCategory category) =>
        GetQuestInfo(category)?.RewardsCollected.Contains(pointRequirement) ?? false;

    /// <summary>
    /// Sums over all entries of the category, whereas HasAnyPendingCollectQuests looks only at the
    /// entry that GetQuestInfo returns.
    /// </summary>
    public int GetPendingCollectionQuestsCount(QuestCategory questCategory) =>
        Inventory.QuestInfo.Where(info => info.Category == questCategory).Sum(info => info.Quests.Count(IsPendingCollect));

    public bool HasAnyPendingCollectQuests(QuestCategory category) => GetQuestInfo(category)?.Quests.Any(IsPendingCollect) ?? false;

    /// <summary>Returns the point rewards for the level that the player had when the category's quests were dealt.</summary>
    public RepeatedField<FixedQuests.Types.PointReward>? GetPointQuestRewards(QuestCategory category) =>
        GetQuestInfo(category) is { } info
            ? GetFixedQuests(category, info.PlayerLevelWhenAdded == 0 ? 1 : info.PlayerLevelWhenAdded)?.Rewards
            : null;

    /// <summary>Returns the first quest set of a category that is meant for a player level.</summary>
    public FixedQuests? GetFixedQuests(QuestCategory category, int playerLevel) =>
        Config.Quests.FixedQuests.FirstOrDefault(set => set.Category == category && IsMeantFor(set, playerLevel));

    /// <summary>Returns how far the player is with a quest, or (-1, -1) for a goal that cannot be measured.</summary>
    /// <param name="goal">The goal of the quest's definition.</param>
    /// <param name="progress">The counts in the player's copy of the quest.</param>
    /// <param name="secondsPlayedToday">Known to the client only.</param>
    public (int current, int target) GetQuestProgress(QuestGoal goal, QuestGoal? progress, float secondsPlayedToday = 0) =>
        goal.Type switch
        {
            QuestType.QuestInvalid => (-1, -1),
            QuestType.ReachedPlayerLevel => (Inventory.Player.Level, goal.IntValue),
            QuestType.LevelProgress => GetLevelQuestProgress(goal.LevelProgress, progress?.LevelProgress),
            QuestType.KillCountTrait => (progress?.KillCount?.Count ?? 0, goal.KillCount?.Count ?? 0),
            QuestType.SpecificHeroUpgraded => goal.SpecificHeroUpgraded is { } hero
                ? (Inventory.FindHero(hero.CharacterId)?.Level ?? 0, hero.TargetLevel)
                : (0, 0),
            QuestType.SpecificSpellUpgraded => goal.SpecificSpellUpgraded is { } spell
                ? (Inventory.FindSpell(spell.SpellId)?.Level ?? 0, spell.TargetLevel)
                : (0, 0),
            QuestType.PoiCompleted => GetAreaQuestProgress(goal.PoiCompleted),
            QuestType.FeatureUnlocked => (Inventory.Player.Level, GetLevelToUnlockFeature(goal.FeatureUnlocked)),
            QuestType.HeroLevelReached => (Inventory.Heroes.Select(static owned => owned.Level).Append(1).Max(), goal.IntValue),
            QuestType.SpellLevelReached => (Inventory.Spells.Select(static owned => owned.Level).Append(1).Max(), goal.IntValue),
            QuestType.TotalHeroesUnlocked => (Inventory.Heroes.Count, goal.IntValue),
            QuestType.TotalSpellsUnlocked => (Inventory.Spells.Count, goal.IntValue),
            QuestType.TrophyCountReached => (Inventory.Player.MaxTrophies, goal.IntValue),
            QuestType.TotalArenaMatchesWon => ((int)(Progress.Pvp?.Wins ?? 0), goal.IntValue),
            QuestType.TotalCampaignLevelsWon => ((int)(Progress.Campaign?.Wins ?? 0), goal.IntValue),
            QuestType.MinutesPlayedToday => ((int)Math.Min(goal.IntValue, secondsPlayedToday / 60), goal.IntValue),
            _ => (progress?.IntValue ?? 0, goal.IntValue),
        };

    private static bool IsPendingCollect(Quest quest) => quest.State == QuestState.PendingCollect;

    /// <summary>
    /// Both bounds are inclusive and an upper bound of -1 means no limit: 5 to 10 accepts 5 and 10,
    /// 5 to -1 accepts 5 and up. A set without a range matches only if it is flagged as having no
    /// requirement. GetFixedQuests takes the first match, so overlapping sets are decided by their
    /// order.
    /// </summary>
    private static bool IsMeantFor(FixedQuests set, int playerLevel) =>
        set.PlayerLevelRequirement is { } range
            ? playerLevel >= range.PlayerLevelAtLeast && (playerLevel <= range.PlayerLevelAtMost || range.PlayerLevelAtMost == -1)
            : set.NoPlayerLevelRequirement;

    /// <summary>
    /// Tests the kinds of goal in a fixed order: dungeon floors, times played, times won. A goal
    /// that sets several is measured by the first of them alone.
    /// </summary>
    private (int, int) GetLevelQuestProgress(LevelProgress? goal, LevelProgress? progress)
    {
        if (goal is { GameMode: LevelProgress.Types.GameMode.ElementalDungeon, ElementalParams: { } floors })
        {
            // Floors come from the player's dungeon run, not from the quest's own counts, and drop
            // to 0 once the dungeon day is over.
            var completed = IsDungeonDayOver ? 0 : CompletedDungeonFloors;
            // Reaching a floor takes one completed floor less than completing it: with 4 floors
            // completed, the player has reached 5. The cap keeps a finished run from counting a
            // floor beyond the regular ones.
            if (floors.FloorReached >= 1)
                return (Math.Min(RegularDungeonFloors, completed + 1), floors.FloorReached);
            return floors.FloorCompleted >= 1 ? (Math.Min(RegularDungeonFloors, completed), floors.FloorCompleted) : (-1, -1);
        }
        // Comparing a null goal with 1 yields false, so a missing goal falls through to (0, 0).
        if (goal?.TimesPlayed >= 1)
            return (progress?.TimesPlayed ?? 0, goal.TimesPlayed);
        return goal?.TimesWon >= 1 ? (progress?.TimesWon ?? 0, goal.TimesWon) : (0, 0);
    }

    private (int, int) GetAreaQuestProgress(PoiCompleted? goal)
    {
        if (goal is null || GetAreaById(goal.Id) is not { } area)
            return (-1, -1);
        // Counts only the unbroken run of completed levels from the start: with levels 1, 2 and 4
        // of 5 completed, the result is (2, 5). An index of -1 means that no level is open, hence
        // the full count.
        var firstOpen = IndexOfFirstUncompleted(area, goal.Difficulty, null);
        return (firstOpen < 0 ? area.Levels.Count : firstOpen, area.Levels.Count);
    }
}
