/*
 * Lets a list of rules from the app configuration decide the title and the action of the main hub
 * button. RefreshVisuals runs at the start and on inventory changes, and stores the first rule
 * whose condition holds. OnPress finds the next uncompleted level and follows the stored rule,
 * except in hidden and intro areas, where the level starts directly. Setup must have supplied the
 * GameModePanel before the first press, because all navigation goes through it.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using PressAction = Proto.Vantor.AppConfiguration.Types.Client.Types.CampaignButtonRule.Types.PressAction;
using Rule = Proto.Vantor.AppConfiguration.Types.Client.Types.CampaignButtonRule;

/// <summary>The hub's main button. The server's rules say whether it opens the world map, opens the next area, or starts the next level.</summary>
public class CampaignModeBanner : Component, ITemplate
{
    private const int HighestDifficulty = 4;

    /// <summary>
    /// Stands in when there is no configuration or no rule fits, so _currentRule is never null.
    /// </summary>
    private static readonly Rule DEFAULT_RULE = new() { Action = PressAction.OpenMap, ButtonTitleLocId = "GeneralTexts/ui:campaign" };

    private readonly GameModeContext _context = new() { ContextType = GameModeContextType.NormalContext };
    private GameProgressBar _progressBar = null!;
    private LocalizedRichText _text = null!;
    private GameModePanel? _gameModeAnimRoot;
    private Rule _currentRule = DEFAULT_RULE;
    private Player? _player;

    private static MetaGameTools MetaGame => Init.Instance.MetaGame;

    public void Build(UiRect root)
    {
        var button = Object
            .Add<ScalingButton>()
            .Styled(ButtonRole.Primary, LocalizationEntries.UI_CAMPAIGN, ButtonSize.Large)
            .Sized(328, 116);
        button.OnClick.Add(OnPress);
        _text = button.CaptionLabel().FontSize(58);
        button.Face().Glinting(116);
        _progressBar = root.HubProgressBar(310);
    }

    public void Setup(GameModePanel gameModeAnimRoot) => _gameModeAnimRoot = gameModeAnimRoot;

    protected override void OnStart()
    {
        _player = Init.Instance.Player;
        _player.InventoryChangedEvent += RefreshVisuals;
        RefreshVisuals();
    }

    protected override void OnDestroyed() => _player?.InventoryChangedEvent -= RefreshVisuals;

    private void RefreshVisuals()
    {
        MetaGame.GetProgressBetweenRewardPeaks(_context, out var progress, out var gradations, out var chestId, out var completed);
        _progressBar.Setup(
            progress,
            gradations,
            new GameProgressBar.GoalParams
            {
                GoalType = GameProgressBar.GoalParams.Type.Chest,
                ChestId = chestId,
                ShowChecked = completed,
            }
        );
        // The first rule that fits wins, so the order of the list matters. A rule without a level
        // reference fits at once and hides the rules after it.
        _currentRule = _player!.AppConfiguration?.Client?.CampaignButtonRules.FirstOrDefault(ConditionsAreSatisfied) ?? DEFAULT_RULE;
        _text.Show(LocalizedKey.FromFullId(_currentRule.ButtonTitleLocId, LOC_GENERAL_TEXTS));
    }

    private bool ConditionsAreSatisfied(Rule rule)
    {
        // A difficulty below 1 means any: 0 tries 1 to 4 and is satisfied by the first that is
        // unlocked, while 3 asks for 3 alone.
        return rule.UnlockedLevelRef == ""
            || (
                rule.UnlockedLevelDifficulty < 1
                    ? Enumerable.Range(1, HighestDifficulty).Any(IsUnlocked)
                    : IsUnlocked(rule.UnlockedLevelDifficulty)
            );

        bool IsUnlocked(int difficulty) => MetaGame.IsLevelDifficultyUnlocked(rule.UnlockedLevelRef, difficulty, _context);
    }

    private void OnPress()
    {
        // The intro level is looked up only if the intro is due. If it is not, or no uncompleted
        // intro level is left, the main thread's level fills the three variables instead.
        if (!MetaGame.ShouldPlayIntroPoi() || !MetaGame.GetFirstUncompletedIntroPoiLevel(out var area, out var level, out var difficulty))
            MetaGame.GetFirstUncompletedMainThreadLevel(_context, out area, out level, out difficulty);

        var hub = _gameModeAnimRoot!;
        var campaign = hub.PrepareCampaignPanel();
        // These areas bypass the rule. Their panel is prepared but not pushed, and the level
        // starts straight away.
        if (area.Hidden || MetaGame.IsIntroPoi(area.Id))
        {
            campaign.PreparePoiPanel(area);
            StartLevel();
            return;
        }

        // The rule is the one RefreshVisuals stored together with the title, so the button does
        // what it says even if the conditions have changed since.
        switch (_currentRule.Action)
        {
            case PressAction.OpenMap:
                hub.PushStack(campaign);
                break;
            case PressAction.OpenPoi:
                // Only this action plays an area's opening story, and not during a tutorial.
                if (MetaGame.ShowStoryOnEntry(area) && !Init.ClientInterface.TutorialInProgress())
                    StorySequencePlayerModal.Open().Setup(area.OpeningStoryId, null);
                OpenArea();
                break;
            case PressAction.StartLevel:
                OpenArea();
                StartLevel();
                break;
        }

        void OpenArea()
        {
            // The difficulty is set before the area's panel is prepared in the next line, and both
            // panels are then pushed in one call, the campaign first.
            campaign.OnDifficultyChanged((CampaignPanel.Difficulty)difficulty, true, false);
            hub.PushStack([campaign, campaign.PreparePoiPanel(area)]);
        }

        void StartLevel() => hub.Sibling<MapPanel>().StartLevel(level, difficulty, false);
    }
}
