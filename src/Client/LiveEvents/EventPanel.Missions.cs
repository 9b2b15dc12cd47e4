/*
 * Shows the event's daily missions and the time until new ones. SetupDailyMissions fills the bars
 * and stores the refresh time; UpdateMissions counts down to it and asks the refresher for new
 * data once it has passed. A state field guards the sliding, so a new slide starts only when the
 * panel is at rest.
 */
using Brightoak.UI;
using Proto;

// The daily missions, on a panel that slides up from the bottom edge.
public partial class EventPanel
{
    private enum MissionsVisualState
    {
        Hidden,
        TransitioningDown,
        TransitioningUp,
        Visible,
    }

    private const float SlideSeconds = 0.2f;
    private const long SecondsPerDay = 86400;

    /// <summary>
    /// Moving the pivot from 0 to 0.85 shifts the panel down by 85 percent of its height, so it
    /// does not slide away entirely.
    /// </summary>
    private static readonly Vec2 _missionPanelHiddenPivot = new(0.5f, 0.85f);
    private static readonly Vec2 _missionPanelVisiblePivot = new(0.5f, 0);

    private readonly List<DailyMissionBar> _dailyMissionBars = [];
    private readonly QuestRefresher _refresher = new();
    private UiRect _dailyMissionsPanel = null!;
    private DailyMissionBar _missionTemplate = null!;
    private UiRect _missionsDoneText = null!;
    private LocalizedRichText _lastMissionsText = null!;
    private ZQBadge _missionCompletedBadge = null!;
    private ClockTimer _newMissionsInTimer = null!;
    private MissionsVisualState _missionsVisualState;
    /// <summary>
    /// Zero means that there are no missions to count down for, and UpdateMissions then does
    /// nothing.
    /// </summary>
    private long _missionsRefreshTime;

    /// <summary>
    /// Taps during a slide match neither state and are ignored, so two tweens never compete for the
    /// pivot.
    /// </summary>
    public void OnDailyMissionsPanelButtonClicked()
    {
        if (_missionsVisualState == MissionsVisualState.Hidden)
            SlideMissions(_missionPanelVisiblePivot, Ease.OutExponential, MissionsVisualState.TransitioningUp, MissionsVisualState.Visible);
        else if (_missionsVisualState == MissionsVisualState.Visible)
            SlideMissions(_missionPanelHiddenPivot, Ease.InExponential, MissionsVisualState.TransitioningDown, MissionsVisualState.Hidden);
    }

    /// <summary>
    /// Answers true while the panel is still rising, though it starts no slide then; the call is
    /// used up without closing anything behind the panel. A panel on its way down counts as closed.
    /// </summary>
    public override bool CloseInnermost()
    {
        var isOpen = _missionsVisualState is MissionsVisualState.Visible or MissionsVisualState.TransitioningUp;
        if (_missionsVisualState == MissionsVisualState.Visible)
            OnDailyMissionsPanelButtonClicked();
        return isOpen;
    }

    private void SlideMissions(Vec2 pivot, Ease ease, MissionsVisualState during, MissionsVisualState after)
    {
        _missionsVisualState = during;
        var slide = Tween.To(() => _dailyMissionsPanel.Pivot, value => _dailyMissionsPanel.Pivot = value, pivot, SlideSeconds);
        // The resting state is set only when the tween completes, which keeps taps blocked until
        // then.
        slide.Eased(ease).On(this).Completed += () => _missionsVisualState = after;
    }

    /// <summary>
    /// Needs both an event and at least one quest; otherwise the panel is hidden and the countdown
    /// switched off.
    /// </summary>
    private void SetupDailyMissions()
    {
        if (CurrentEvent is not { } item || Rules.GetQuestInfo(QuestCategory.Event) is not { Quests.Count: > 0 } info)
        {
            _missionsRefreshTime = 0;
            _dailyMissionsPanel.SetShown(false);
            return;
        }

        _missionsRefreshTime = info.RefreshTime;
        _dailyMissionsPanel.SetShown(true);
        _dailyMissionBars.ShowRows(_missionTemplate, info.Quests, (bar, quest) => bar.Setup(quest, item.Id, OnQuestCollected));
        _missionsDoneText.SetShown(info.Quests.All(static quest => quest.State == QuestState.RewardCollected));
        SetupDailyMissionTextAndClock();
    }

    private void SetupDailyMissionTextAndClock()
    {
        // A null day is taken as the last one: the text for the last missions then replaces the
        // countdown.
        var isLastDay = Rules.GetDailyMissionDay(CurrentEvent!, SecondsPerDay) is null;
        _lastMissionsText.SetShown(isLastDay);
        if (isLastDay)
            _newMissionsInTimer.Hide(false);
        else
            _newMissionsInTimer.Show(false, LocalizationEntries.UI_NEW_MISSIONS_IN);
    }

    private void UpdateMissions()
    {
        if (_missionsRefreshTime == 0)
            return;

        // With a refresh time of 1000, time 940 shows 60 seconds left, and from 1000 on the
        // refresh is requested instead.
        if (_missionsRefreshTime - CurrentTime is > 0 and var left)
        {
            _newMissionsInTimer.UpdateTimer(left);
            return;
        }

        _newMissionsInTimer.Hide(false);
        _refresher.Request(this, _missionsRefreshTime, SetupDailyMissionTextAndClock);
    }

    /// <summary>
    /// Only plays the effect, once for each currency stack in the prize. A quest without a
    /// definition or prize plays none.
    /// </summary>
    private void OnQuestCollected(DailyMissionBar questBar)
    {
        foreach (var stack in Rules.GetQuestDefinition(questBar.DisplayedQuest!.Id)?.Prize?.EventCurrency ?? [])
            FlyingObjectManager.Instance.PlayEffect(
                FlyingObjectManager.EObjectType.WarPoints,
                questBar.RewardWorldPoint,
                _eventCurrencyTopBar.Transform.Position,
                stack.Count
            );
    }
}
