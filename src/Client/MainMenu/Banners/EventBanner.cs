/*
 * Presents one special event as a banner: Setup hands its texts, image and times to the base class
 * as ModeParams, and SetInitialState picks the mode from the event's own state and the server
 * time. A tap first has to pass the feature lock and then goes by the player's progress in the
 * event, which is requested anew unless it already reads as running. ActOnProgress then opens the
 * event through the callback or shows a toast. Until Setup has run, the banner holds an empty
 * event and no callback.
 */
using Brightoak.UI;
using Proto;
using ActiveState = Proto.SpecialEvents.Types.ActiveState;
using Event = Proto.SpecialEvents.Types.Event;
using EventProgressState = Proto.Player.Progress.SpecialEventProgress.Types.EventProgressState;

/// <summary>The banner of a special event, which opens the event's map while it runs.</summary>
public class EventBanner : BaseTimedBanner
{
    private Event _shownEvent = new();
    private Action<Event>? _openEventPanelAction;

    /// <summary>
    /// Looked up afresh on each read, so ActOnProgress sees what a finished request has changed. It
    /// is null while the player has no progress for this event.
    /// </summary>
    private EventProgressState? ProgressState => Init.Instance.MetaGame.GetEventProgress(_shownEvent.Id)?.ProgressState;

    public override void Build(UiRect root)
    {
        base.Build(root);
        _button.Marker(UIElementId.ElementMainmenuBannerSpecialEvent);
        UnlockFeatureSignpost.Create(_button.Face(), FeatureId.SpecialEvent).At(Anchor.TopRight, -20, -16);
    }

    public void Setup(Event eventItem, Action<Event> openEventPanelAction)
    {
        _shownEvent = eventItem;
        _openEventPanelAction = openEventPanelAction;
        SetupInternal(
            new ModeParams
            {
                Title = TitleKey(eventItem.BannerTitle == "" ? eventItem.Title : eventItem.BannerTitle),
                Subtitle = Key(eventItem.BannerDescription),
                BannerOffsets = eventItem.BannerOffsets,
                BannerImageAddress = Globals.GetEventBannerImageAddress(eventItem.BannerImage),
                StartTime = eventItem.TimeValidity?.From?.Seconds ?? 0,
                EndTime = eventItem.TimeValidity?.To?.Seconds ?? 0,
                Interactable = true,
                ShowLiveIcon = true,
                BadgePositionOffset = new Vec2(-25, -18),
                EndsInTimerText = LocalizationEntries.UI_ENDS_IN,
            }
        );
    }

    /// <summary>Does what a tap on the banner does.</summary>
    public void Press() => OnClick();

    protected override void SetInitialState()
    {
        // The event's own state outranks the clock, which counts only for CanRun. At server time
        // 500, an end of 400 gives Ended, 300 to 900 gives Started, and 600 to 900 gives Waiting.
        if (ShouldBeDisabled() || _shownEvent.ActiveState == ActiveState.Inactive)
            ChangeState(ModeState.Disabled);
        else if (_shownEvent.ActiveState == ActiveState.ComingSoon)
            ChangeState(ModeState.ComingSoon);
        else if (_shownEvent.ActiveState == ActiveState.CanRun)
            ChangeState(
                CurrentModeParams.EndTime < ServerTime ? ModeState.Ended
                : CurrentModeParams.StartTime < ServerTime ? ModeState.Started
                : ModeState.Waiting
            );
    }

    protected override void OnInventoryChanged()
    {
        if (IsInState(ModeState.Started))
            _showNotificationBadge = Init.Instance.MetaGame.HasAnyPendingCollectQuests(QuestCategory.Event);
    }

    protected override void OnClick()
    {
        var player = Init.Instance.Player;
        if (!player.Inventory.HasUnlockedFeatureWithToastText(FeatureId.SpecialEvent, "event_locked"))
            return;

        if (ProgressState == EventProgressState.Running)
            ActOnProgress();
        else
            player.RequestUpdateEventProgress(ActOnProgress);
    }

    private void ActOnProgress()
    {
        // A null state matches no branch, so the tap then does nothing. Exists matters because a
        // requested answer can arrive after the banner was destroyed.
        if (ProgressState == EventProgressState.NotStarted)
            ZQFloatingTextManager.ShowToastText("event_not_live", LocalizationEntries.MSG_EVENT_COME_BACK_LATER);
        else if (ProgressState == EventProgressState.HasEnded)
            ZQFloatingTextManager.ShowToastText("event_over", LocalizationEntries.MSG_EVENT_OVER);
        else if (ProgressState == EventProgressState.Running && Exists(this))
            _openEventPanelAction?.Invoke(_shownEvent);
    }
}
