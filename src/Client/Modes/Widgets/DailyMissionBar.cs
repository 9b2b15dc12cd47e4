/*
 * Shows an event quest as a row with goal text, progress bar and prize, and lets the player
 * collect that prize. Build makes the widgets, then Setup fills them for a quest and decides
 * whether the row is visible and tappable. A tap runs OnClick, which sends the consume request;
 * the reply updates the player's inventory and chest rewards and then tells the owner through the
 * callback. The quest's state drives this: the row takes taps only in PendingCollect.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;

/// <summary>One daily mission of an event. Once it is completed, a tap collects its prize.</summary>
public class DailyMissionBar : Component, ITemplate, IApplyRewardHandler
{
    /// <summary>
    /// These indices follow the order in which Build hands the two sprites to Images, so change
    /// both together.
    /// </summary>
    private const int ACTIVE_BACKGROUND_INDEX = 0;
    private const int PENDING_COLLECT_BACKGROUND_INDEX = 1;

    private ScalingButton _button = null!;
    private ImageHost _backgroundImage = null!;
    private LocalizedRichText _goalText = null!;
    private UiBar _progressBar = null!;
    private RewardVisual _reward = null!;
    private UiRect _collectBanner = null!;
    private QuestDefinition? _definition;
    private Action<DailyMissionBar>? _onRewardCollectedCallback;
    private string _eventId = "";

    public Quest? DisplayedQuest { get; private set; }
    public Vec3 RewardWorldPoint => _reward.Transform.Position;

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root)
    {
        _button = Object.Add<ScalingButton>();
        _button._downScale = 0.97f;
        _button.OnClick.Add(OnClick);
        var face = _button.Face().AsRow().Backed(PanelStyle.Paper).Padding(20, 8, 20, 10);
        root.MinHeight(130).Wide();
        _backgroundImage = face.Images(0, 0, "panel_paper", "panel_highlight").Stretch();
        var texts = face.Column(Theme.GapSmall, Anchor.Left).Grow();
        _goalText = texts.Body().Left();
        _progressBar = texts.Bar();
        _reward = face.Widget<RewardVisual>();
        face.Tag(LocalizationEntries.UI_COLLECT, out _collectBanner, Tone.Green);
        _collectBanner.At(Anchor.TopRight, -8, 10).Pulsing();
    }

    public void Setup(Quest quest, string eventId, Action<DailyMissionBar>? onRewardCollectedCallback)
    {
        DisplayedQuest = quest;
        _eventId = eventId;
        _onRewardCollectedCallback = onRewardCollectedCallback;
        _definition = Player.MetaGame.GetQuestDefinition(quest.Id);
        // Hides the row for a quest without a definition or goal, and for one whose prize was
        // already collected.
        this.SetShown(_definition?.Goal is not null && quest.State != QuestState.RewardCollected);
        if (_definition?.Goal is not { } goal)
            return;

        _goalText.Show(AppTexts.MetaGame(goal.GetLocalizationKeyByQuestType(out var arguments)), [.. arguments]);
        var (current, target) = goal.GetProgress(quest.Progress);
        _progressBar.Set(current, target);
        if (_definition.Prize is { } prize)
            _reward.Setup(prize);

        var canCollect = quest.State == QuestState.PendingCollect;
        _backgroundImage.SelectSpriteByIndex(canCollect ? PENDING_COLLECT_BACKGROUND_INDEX : ACTIVE_BACKGROUND_INDEX);
        _collectBanner.SetShown(canCollect);
        _button.Interactable = canCollect;
    }

    /// <summary>
    /// Unlocks the button that OnClick locked, but only if the quest still waits to be collected.
    /// The row may have been destroyed by then, hence the Exists check.
    /// </summary>
    public void OnRewardApplyFinished()
    {
        if (Exists(this))
            _button.Interactable = DisplayedQuest?.State == QuestState.PendingCollect;
    }

    private void OnClick()
    {
        if (DisplayedQuest is not { State: QuestState.PendingCollect } quest)
            return;

        // Locked before the request goes out, so a second tap can't send another one for the same
        // quest.
        _button.Interactable = false;
        var request = new ConsumeQuestRequest
        {
            QuestId = quest.Id,
            QuestCategory = QuestCategory.Event,
            SpecialEventId = _eventId,
        };
        this.CollectPrize(
            _definition?.Prize ?? new(),
            Player.SessionClient.ConsumeQuest(request),
            reply =>
            {
                // The inventory and chest rewards are updated even if the row is gone by now; only
                // the owner's callback needs it alive.
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "Consume Quest");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
                if (Exists(this))
                    _onRewardCollectedCallback?.Invoke(this);
            }
        );
    }
}
