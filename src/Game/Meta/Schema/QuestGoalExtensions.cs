using Proto;
using static LocalizationGlobals;

/// <summary>What a quest row shows of a definition's goal: the sentence and the progress.</summary>
public static class QuestGoalExtensions
{
    extension(QuestGoal goal)
    {
        /// <summary>Returns (-1, -1) for a goal that cannot be measured.</summary>
        public (int current, int target) GetProgress(QuestGoal? progress)
        {
            var player = Init.Instance.Player;
            return player.MetaGame.GetQuestProgress(goal, progress, player.SaveGame.PlayTime.SecondsPlayedToday);
        }

        /// <summary>Returns the sentence's entry in the meta-game texts, or the empty string for a goal without one.</summary>
        public string GetLocalizationKeyByQuestType(out List<object> arguments)
        {
            (var key, arguments) = SentenceOf(goal);
            return key;
        }

        public string CampaignDifficultyToString(int difficulty)
        {
            var name = GetLocalizedDifficulty(difficulty);
            return difficulty switch
            {
                MetaGameTools.DifficultyHard => TextTools.Color(name, "#FFA500FF"),
                MetaGameTools.DifficultyExpert => TextTools.Color(name, "#FF0000"),
                MetaGameTools.DifficultyNightmare => TextTools.Color(name, "#15DF42FF"),
                _ => name,
            };
        }
    }

    private static (string, List<object>) SentenceOf(QuestGoal goal) =>
        goal switch
        {
            { Type: QuestType.LevelProgress, LevelProgress: { } levels } => SentenceOf(levels),
            { Type: QuestType.KillCountTrait, KillCount: { EnemyTrait: [var trait, ..] } kills } => (
                "que:defeat_trail_enemy",
                [GetLocalizedKeyForQuestCount(trait, kills.Count).GetLocalizedString()]
            ),
            { Type: QuestType.SpecificHeroUpgraded, SpecificHeroUpgraded: { } hero } => (
                "que:levelup_specific_hero",
                [hero.CharacterId.GetHeroCharacterAsset()?.LocalizedName.GetLocalizedString() ?? "", hero.TargetLevel]
            ),
            { Type: QuestType.SpecificSpellUpgraded, SpecificSpellUpgraded: { } spell } => (
                "que:levelup_specific_spell",
                [spell.SpellId.GetSpellAsset()?.LocalizedName.GetLocalizedString() ?? "", spell.TargetLevel]
            ),
            { Type: QuestType.PoiCompleted, PoiCompleted: { } poi } when World.GetAreaDef(poi.Id) is { } area => (
                "que:complete_poi",
                [area.LocalizedTitle.GetLocalizedString(), KnowsDifficulties ? goal.CampaignDifficultyToString(poi.Difficulty) : ""]
            ),
            { Type: QuestType.FeatureUnlocked } => ("que:unlock_feature", [GetLocalizedKey(goal.FeatureUnlocked).GetLocalizedString()]),
            _ when CountingKeyOf(goal.Type) is { } key => (key, [goal.IntValue]),
            _ => ("", []),
        };

    private static bool KnowsDifficulties => Init.Instance.Player.Inventory.HasUnlockedFeature(FeatureId.LevelDifficulty);

    private static (string, List<object>) SentenceOf(LevelProgress levels) =>
        levels switch
        {
            { GameMode: LevelProgress.Types.GameMode.ElementalDungeon, ElementalParams: { } floors } => floors switch
            {
                { FloorReached: >= 1 } => ("que:reach_dungeon_floor", [floors.FloorReached]),
                { FloorCompleted: >= 1 } => ("que:complete_dungeon", [floors.FloorCompleted]),
                _ => ("", []),
            },
            { TimesPlayed: >= 1 } => ("que:play_level", [GetLocalizedLevelProgressGameModeName(levels.GameMode), levels.TimesPlayed]),
            { TimesWon: >= 1 } => ("que:win_match", [levels.TimesWon, GetLocalizedLevelProgressGameModeName(levels.GameMode)]),
            _ => ("", []),
        };

    /// <summary>Returns the sentence of a goal whose only argument is its target number.</summary>
    private static string? CountingKeyOf(QuestType type) =>
        type switch
        {
            QuestType.GoldSpent => "que:spend_gold",
            QuestType.GemsSpent => "que:spend_gems",
            QuestType.EnergySpent => "que:spend_energy",
            QuestType.GoldEarned => "que:earn_gold",
            QuestType.GemsEarned => "que:earn_gems",
            QuestType.ChestsOpened => "que:open_chest",
            QuestType.ReachedPlayerLevel => "que:reach_player_level",
            QuestType.LevelsWon => "que:win_level",
            QuestType.KillCountTotal => "que:defeat_enemy",
            QuestType.HeroesUpgraded => "que:levelup_hero",
            QuestType.SpellsUpgraded => "que:levelup_spell",
            QuestType.AnyCardUpgraded => "que:upgrade_card",
            QuestType.PassivesUpgraded => "que:upgrade_skill",
            QuestType.ExpeditionsCompleted => "que:complete_expedition",
            QuestType.GearUpgraded => "que:levelup_gear",
            QuestType.GearSalvaged => "que:salvage_gear",
            QuestType.DailyDealsPurchased => "que:purchase_daily_deal",
            QuestType.AnyCardUnlocked => "que:unlock_card",
            QuestType.HeroLevelReached => "que:upgrade_hero",
            QuestType.SpellLevelReached => "que:upgrade_spell",
            QuestType.TotalHeroesUnlocked => "que:unlock_hero",
            QuestType.TotalSpellsUnlocked => "que:unlock_spell",
            QuestType.TrophyCountReached => "que:reach_trophies",
            QuestType.TotalArenaMatchesWon => "que:win_arena_matches",
            QuestType.TotalCampaignLevelsWon => "que:win_campaign_levels",
            QuestType.MegaBossesDefeated => "que:defeat_megaboss",
            QuestType.MinutesPlayedToday => "que:play_x_minutes",
            _ => null,
        };
}
