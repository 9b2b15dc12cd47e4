/*
 * Takes the player from an active quest to the screen where its goal can be advanced.
 * ShowWhereToProgress is the entry, called by the bar's click, and picks a route by goal type:
 * focus a main panel, push one on top, open a card's details, or explain the goal in a message
 * box. The helpers below it handle the cases where the target is unavailable, such as a locked
 * feature, a card not owned or no running event. None of it changes the quest.
 */
using Brightoak.UI;
using CharacterAssets;
using Proto;
using CardsPanelTabs = Proto.MainMenuScene.Types.CardsPanelTabs;
using GameMode = Proto.LevelProgress.Types.GameMode;
using Panel = Proto.MainMenuScene.Types.Panel;

// "Show me": leads to the place where a goal is pursued, or explains it.
public partial class QuestBar
{
    /// <summary>
    /// Assumes the main menu is loaded; without it these routes fail at the first use of the menu.
    /// </summary>
    private static MainMenuScene Menu => MainMenuScene.Instance!;

    private static void ShowWhereToProgress(QuestGoal goal)
    {
        switch (goal.Type)
        {
            case QuestType.LevelProgress:
                ShowMode(goal.LevelProgress?.GameMode);
                break;
            // Keeps the title that Explain sets for defeat_enemies but replaces its message, as
            // this goal counts only enemies with a certain trait.
            case QuestType.KillCountTrait:
                Explain("defeat_enemies").SetLocalizedMessage("msg:defeat_enemies_traits");
                break;
            case QuestType.HeroesUpgraded or QuestType.AnyCardUpgraded or QuestType.HeroLevelReached:
                SetCardsPanel(CardsPanelTabs.TabHeroes);
                break;
            case QuestType.SpellsUpgraded or QuestType.SpellLevelReached:
                SetCardsPanel(CardsPanelTabs.TabSpells);
                break;
            case QuestType.SpecificHeroUpgraded:
                ShowHero(goal.SpecificHeroUpgraded);
                break;
            case QuestType.SpecificSpellUpgraded:
                ShowSpell(goal.SpecificSpellUpgraded);
                break;
            case QuestType.ExpeditionsCompleted:
                PushIfUnlocked(FeatureId.Expedition, Panel.Expeditions);
                break;
            case QuestType.GearUpgraded or QuestType.GearSalvaged:
                SetInventoryPanel(InventoryPanel.InventoryPanelTab.Gear);
                break;
            case QuestType.DailyDealsPurchased:
                // The shop is focused as a main panel, so PushIfUnlocked, which stacks panels,
                // does not fit here.
                if (IsUnlocked(FeatureId.Shop))
                    Menu.SetStateFocusPanel(Panel.Shop);
                break;
            case QuestType.PoiCompleted:
                (Menu.PushStack(Panel.Campaign) as CampaignPanel)?.SetDifficulty((CampaignPanel.Difficulty)goal.PoiCompleted.Difficulty);
                break;
            // The goal is the unlock itself, so the toast for that locked feature serves as the
            // explanation.
            case QuestType.FeatureUnlocked:
                LocalizationGlobals.ShowLockedToast(goal.FeatureUnlocked, "locked_feature");
                break;
            case QuestType.TrophyCountReached or QuestType.TotalArenaMatchesWon:
                ShowMode(GameMode.Arena);
                break;
            case QuestType.TotalCampaignLevelsWon:
                ShowMode(GameMode.Campaign);
                break;
            default:
                // Goals without a screen of their own are explained. A type that has no topic
                // either makes the click do nothing.
                if (TopicOf(goal.Type) is { } topic)
                    Explain(topic);
                break;
        }
    }

    /// <summary>
    /// Gives the stem of the message keys used by Explain. A new quest type needs an entry here or
    /// a case in the switch above, otherwise its button has no effect.
    /// </summary>
    private static string? TopicOf(QuestType type) =>
        type switch
        {
            QuestType.GoldSpent => "gold_spent",
            QuestType.GemsSpent => "gems_spent",
            QuestType.EnergySpent => "energy_spent",
            QuestType.GoldEarned => "gold_earned",
            QuestType.GemsEarned => "gems_earned",
            QuestType.ChestsOpened => "chests_opened",
            QuestType.ReachedPlayerLevel => "reached_level",
            QuestType.LevelsWon => "win_level",
            QuestType.KillCountTotal => "defeat_enemies",
            QuestType.PassivesUpgraded => "rank_up_skill",
            QuestType.AnyCardUnlocked => "card_unlocked",
            QuestType.TotalHeroesUnlocked => "heroes_unlocked",
            QuestType.TotalSpellsUnlocked => "spells_unlocked",
            QuestType.MegaBossesDefeated => "defeat_mega_boss",
            QuestType.MinutesPlayedToday => "played_x_minutes",
            _ => null,
        };

    /// <summary>
    /// Builds both keys from the topic: gold_spent gives msg:gold_spent_title and msg:gold_spent.
    /// The arguments go to the message only. The box is returned so that a caller can still change
    /// it.
    /// </summary>
    private static MessageBoxSmallModal Explain(string topic, params object[] arguments) =>
        MessageBoxSmallModal.Open().SetLocalizedTitle($"msg:{topic}_title").SetLocalizedMessage($"msg:{topic}", arguments);

    /// <summary>
    /// A null mode, from a level goal without details, matches no case and does nothing, as does a
    /// mode not listed.
    /// </summary>
    private static void ShowMode(GameMode? mode)
    {
        switch (mode)
        {
            case GameMode.Campaign:
                Menu.PushStack(Panel.Campaign);
                break;
            case GameMode.ElementalDungeon:
                PushIfUnlocked(FeatureId.ElementalDungeon, Panel.ElementalDungeon);
                break;
            case GameMode.Arena:
                PushIfUnlocked(FeatureId.ArenaMenu, Panel.Arena);
                break;
            case GameMode.EventCampaign:
                ShowRunningEvent();
                break;
        }
    }

    // The event map is empty until it is given an event.
    private static void ShowRunningEvent()
    {
        // Takes the first event whose time range contains the current server time. An event
        // without a range does not count as running, and when none matches a toast says so.
        if (
            Player.CurrentSpecialEvents.FirstOrDefault(static item => item.TimeValidity?.IsInRange(Player.ServerTimeRaw) == true) is
            { } running
        )
            ((GameModePanel)Menu.GetPanel(Panel.Gamemode)!).OpenEventPanel(running);
        else
            ZQFloatingTextManager.ShowToastText("event_locked", LocalizationEntries.MSG_EVENT_NOT_LIVE);
    }

    private static void ShowHero(UpgradeHeroCounter goal)
    {
        // A hero not owned cannot be inspected for an upgrade, so the box names the hero and the
        // level to reach. A missing asset or name leaves the name empty instead of failing.
        if (Player.Inventory.FindHero(goal.CharacterId) is not { } hero)
        {
            Explain(
                "upgrade_hero",
                NewCharacterAssets.Instance!.GetCharacterAsset(goal.CharacterId, true)?.LocalizedName?.GetLocalizedString() ?? "",
                goal.TargetLevel
            );
            return;
        }

        // The tab is set before the details open, so closing them leaves the player among the
        // heroes.
        SetCardsPanel(CardsPanelTabs.TabHeroes);
        InspectHeroModal.OpenRespectingStickyFlags().SetHero(hero, Modal.InspectModalViewMode.Owned);
    }

    private static void ShowSpell(UpgradeSpellCounter goal)
    {
        // Same split as for heroes: a spell not owned is explained with its name and target level,
        // an owned one is opened over its tab.
        if (Player.Inventory.FindSpell(goal.SpellId) is not { } spell)
        {
            Explain(
                "upgrade_spell",
                NewCharacterAssets.Instance!.GetSpellAsset(goal.SpellId)?.LocalizedName?.GetLocalizedString() ?? "",
                goal.TargetLevel
            );
            return;
        }

        SetCardsPanel(CardsPanelTabs.TabSpells);
        InspectSpellModal.Open().SetSpell(spell, Modal.InspectModalViewMode.Owned);
    }

    /// <summary>
    /// Focuses the panel before fetching it to select the tab. If the fetched panel is of another
    /// type, the tab is left as it is.
    /// </summary>
    private static void SetCardsPanel(CardsPanelTabs tab)
    {
        Menu.SetStateFocusPanel(Panel.Heroes);
        (Menu.GetPanel(Panel.Heroes) as HeroesPanel)?.SetTab(tab);
    }

    private static void SetInventoryPanel(InventoryPanel.InventoryPanelTab tab)
    {
        Menu.SetStateFocusPanel(Panel.Gear);
        (Menu.GetPanel(Panel.Gear) as InventoryPanel)?.SetTab(tab);
    }

    /// <summary>
    /// Does nothing more when the feature is locked, since the check itself is given the toast
    /// text.
    /// </summary>
    private static void PushIfUnlocked(FeatureId feature, Panel panel)
    {
        if (IsUnlocked(feature))
            Menu.PushStack(panel);
    }

    /// <summary>
    /// More than a query: the toast text is handed to the check, so ask only in response to a click
    /// and add no second message when it returns false.
    /// </summary>
    private static bool IsUnlocked(FeatureId feature) => Player.Inventory.HasUnlockedFeatureWithToastText(feature, "locked_feature");
}
