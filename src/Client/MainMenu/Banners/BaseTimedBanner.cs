/*
 * Runs a banner as a state machine over a time window given in server time. A subclass fills a
 * ModeParams and passes it to SetupInternal, which stores it, picks the first state and applies
 * texts, image and offsets. On entering a state, Enter decides what is visible, and while the
 * banner is Waiting or Started, CountDown feeds the clock and moves on when the time is reached.
 * The badge follows _showNotificationBadge, which subclasses set in OnInventoryChanged.
 */
using Brightoak.UI;
using Brightoak.ZelFSM;
using Proto;
using static LocalizationGlobals;

/// <summary>A slide that follows a time window: it waits for the start, counts down to the end, and then says that it is over.</summary>
public abstract partial class BaseTimedBanner : ZQFiniteStateMachine
{
    public enum ModeState
    {
        Waiting = 0,
        Started = 1,
        Ended = 2,
        Disabled = 3,
        ComingSoon = 4,
    }

    public sealed class ModeParams
    {
        public LocalizedKey? Title { get; set; }
        public LocalizedKey? Subtitle { get; set; }

        /// <summary>The text behind the information button, which shows only if there is one.</summary>
        public LocalizedKey? Description { get; set; }

        public BannerOffsets? BannerOffsets { get; set; }
        public string? BannerImageAddress { get; set; }
        public long StartTime { get; set; }
        public long EndTime { get; set; }
        public bool UsesTimer { get; set; } = true;
        public bool Interactable { get; set; }
        public LocalizedKey? EndsInTimerText { get; set; }
        public bool ShowLiveIcon { get; set; }
        public Vec2 BadgePositionOffset { get; set; }
        public IList<Proto.Ui.UiTemplateTextEx> FloatingTexts { get; set; } = [];
        public IList<Proto.Ui.UiStickerInfoEx> Stickers { get; set; } = [];

        /// <summary>
        /// An empty title becomes a visible placeholder, so that it gets noticed, while an empty
        /// subtitle or description becomes null. Times, interactivity and overlays are left for the
        /// caller to set.
        /// </summary>
        public void SetBannerPresentation(BannerPresentation banner)
        {
            Title = TitleKey(banner.Title == "" ? "Undefined!!!" : banner.Title);
            Subtitle = Key(banner.SubTitle);
            Description = Key(banner.Description);
            BannerOffsets = banner.Offsets;
            BannerImageAddress = Globals.GetEventBannerImageAddress(banner.Image);
        }

        public override string ToString() => $"{Title}";
    }

    protected ScalingButton _button = null!;
    /// <summary>
    /// Read by the getter that CreateStates adds to the badge. Changing it shows once the badge
    /// next checks its conditions.
    /// </summary>
    protected bool _showNotificationBadge;

    private SceneObject _liveSticker = null!;
    private ClockTimer _clockTimer = null!;
    private LocalizedRichText _comingSoonText = null!;
    private LocalizedRichText _newEventSoonText = null!;
    private UiRect _onEndedElements = null!;
    private ZQBadge _notificationBadge = null!;
    private ScalingButton _infoButton = null!;
    private AsyncImageLoader _imageLoader = null!;
    private LocalizedRichText modeNameText = null!;
    private LocalizedRichText _descriptionText = null!;
    private UiRect _infoContainer = null!;
    private UiTemplateBannerExtensions? _controller;
    private Player? _player;

    public ZQBadge Badge => _notificationBadge;
    public ModeParams CurrentModeParams { get; private set; } = new();

    protected static long ServerTime => Init.Instance.Player.ServerTimeRaw;

    /// <summary>
    /// True for a timed banner without a usable window. With UsesTimer on and EndTime left at 0 it
    /// is disabled, while a banner without a timer never is, whatever its times.
    /// </summary>
    public bool ShouldBeDisabled() => CurrentModeParams is { UsesTimer: true } and not { StartTime: >= 0, EndTime: > 0 };

    public void DebugSetState(ModeState state) => ChangeState(state);

    /// <summary>
    /// The description may be null, but SetupInternal shows the button only when there is one.
    /// </summary>
    public void OnInfoButtonClick() =>
        MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(CurrentModeParams.Title ?? LocalizationEntries.EMPTY)
            .SetLocalizedMessage(CurrentModeParams.Description!);

    /// <summary>
    /// An empty string, which is what protobuf gives for an unset text, becomes null, so callers
    /// can choose a fallback with ??.
    /// </summary>
    protected static LocalizedKey? Key(string entry) => entry == "" ? null : new LocalizedKey("MetaGameTexts", entry);

    /// <summary>
    /// Lets the data ask for a blank title with the word "empty", as opposed to a title that is not
    /// set.
    /// </summary>
    protected static LocalizedKey? TitleKey(string entry) => entry == "empty" ? LocalizationEntries.EMPTY : Key(entry);

    protected virtual void OnClick() { }

    /// <summary>Decides whether the badge shows.</summary>
    protected virtual void OnInventoryChanged() { }

    /// <summary>
    /// Looks only at whether the window is usable, not at where the server time lies in it.
    /// Override it to begin in another state.
    /// </summary>
    protected virtual void SetInitialState() => ChangeState(ShouldBeDisabled() ? ModeState.Disabled : ModeState.Started);

    /// <summary>
    /// Build must have run. The parameters are stored before SetInitialState, because that method,
    /// Enter and CountDown all read CurrentModeParams.
    /// </summary>
    protected virtual void SetupInternal(ModeParams modeParams)
    {
        ClearState();
        CurrentModeParams = modeParams;
        _button.Interactable = modeParams.Interactable;
        modeNameText.Show(modeParams.Title ?? LocalizationEntries.EMPTY);
        _descriptionText.Show(modeParams.Subtitle ?? LocalizationEntries.EMPTY);
        _infoButton.Object.SetActive(modeParams.Description is not null);
        SetInitialState();
        if (!string.IsNullOrEmpty(modeParams.BannerImageAddress))
            _imageLoader.LoadSpriteByAddress(modeParams.BannerImageAddress);
        if (modeParams.BannerOffsets is { } offsets)
            ApplyOffsets(offsets);
        AddOverlay(modeParams);
        Badge.SetOffset(modeParams.BadgePositionOffset.x, modeParams.BadgePositionOffset.y);
        // Sets the badge flag before the forced check below, which would otherwise read the value
        // of the previous setup.
        OnInventoryChanged();
        Badge.ForceCheckConditions();
    }

    protected override void OnStart()
    {
        // The player is kept so that OnDestroyed unsubscribes from the very object subscribed to
        // here. It stays null if the banner is destroyed before it started.
        _player = Init.Instance.Player;
        _player.InventoryChangedEvent += OnInventoryChanged;
    }

    protected override void OnDestroyed() => _player?.InventoryChangedEvent -= OnInventoryChanged;

    // Called by the builder, because a banner is also set up while the hub is inactive and nothing in it wakes.
    private void CreateStates()
    {
        // The callbacks read CurrentModeParams when they run, not now, so the states are created
        // once and serve each later setup.
        CreateState(
            ModeState.Waiting,
            () => CountDown(CurrentModeParams.StartTime, ModeState.Started),
            _ => Enter(ModeState.Waiting, false)
        );
        CreateState(ModeState.Disabled, null, _ => Enter(ModeState.Disabled, false));
        // The clock hides with an animation only if the banner was running until now. Entered from
        // another state, it goes at once.
        CreateState(ModeState.Ended, null, from => Enter(ModeState.Ended, from == (int)ModeState.Started));
        CreateState(
            ModeState.Started,
            () => CountDown(CurrentModeParams.EndTime, ModeState.Ended),
            from => Enter(ModeState.Started, from == (int)ModeState.Waiting)
        );
        CreateState(ModeState.ComingSoon, null, _ => Enter(ModeState.ComingSoon, false));
        Badge.AddNewGetter(() => _showNotificationBadge ? 1 : 0);
    }

    /// <summary>
    /// Sets each state-dependent element explicitly, on or off, so the look depends on the new
    /// state alone and not on the one before.
    /// </summary>
    private void Enter(ModeState state, bool animated)
    {
        var isStarted = state == ModeState.Started;
        _button.SetDimmed(!isStarted);
        _liveSticker.SetActive(isStarted && CurrentModeParams.ShowLiveIcon);
        _comingSoonText.Enabled = state is ModeState.Disabled or ModeState.ComingSoon;
        _onEndedElements.Object.SetActive(state == ModeState.Ended);
        _descriptionText.Enabled = state is not (ModeState.Ended or ModeState.Disabled);
        // The or binds within the pattern, so UsesTimer is required for Waiting and Started alike.
        // A banner without a timer hides the clock even while it runs.
        if (CurrentModeParams.UsesTimer && state is ModeState.Waiting or ModeState.Started)
            _clockTimer.Show(animated, isStarted ? CurrentModeParams.EndsInTimerText : LocalizationEntries.UI_STARTING_IN);
        else
            _clockTimer.Hide(animated);
        // The badge is decided afresh when the banner starts, without waiting for the inventory to
        // change.
        if (isStarted)
            OnInventoryChanged();
    }

    /// <summary>
    /// A time below 1 means there is nothing to count to, so the state stays as it is. With a time
    /// of 1000 the clock gets 10 at server time 990, and at 1000 the next state is entered.
    /// </summary>
    private void CountDown(long time, ModeState next)
    {
        if (time < 1)
            return;

        if (ServerTime >= time)
            ChangeState(next);
        _clockTimer.UpdateTimer(time - ServerTime);
    }

    private void ApplyOffsets(BannerOffsets offsets)
    {
        _infoContainer.SetSizeKeepingAnchors(0, offsets.InfoWidth);
        Place(modeNameText, offsets.TitleOffsetX, offsets.TitleOffsetY, offsets.TitleWidthPinch, offsets.TitleDisableWrapping);
        Place(
            _descriptionText,
            offsets.DescriptionOffsetX,
            offsets.DescriptionOffsetY,
            offsets.DescriptionWidthPinch,
            offsets.DescriptionDisableWrapping
        );
        _comingSoonText.Object.Rect.AnchoredPosition = new Vec2(offsets.ComingSoonOffsetX, offsets.ComingSoonOffsetY);
        _newEventSoonText.Object.Rect.AnchoredPosition = new Vec2(offsets.NewEventSoonOffsetX, offsets.NewEventSoonOffsetY);
        _onEndedElements.AnchoredPosition = new Vec2(offsets.EndedTextOffsetX, offsets.EndedTextOffsetY);
        _clockTimer.Object.Rect.AnchoredPosition = new Vec2(offsets.TimerOffsetX, offsets.TimerOffsetY);

        void Place(Label label, float x, float y, float pinch, bool disableWrapping)
        {
            label.Object.Rect.AnchoredPosition = new Vec2(x, y);
            // The pinch is taken off both sides: an InfoWidth of 390 and a pinch of 20 give a
            // label 350 wide. Without an InfoWidth the label keeps the width from Build.
            if (offsets.InfoWidth > 0)
                label.Width(offsets.InfoWidth - 2 * pinch);
            label.Wrap &= !disableWrapping;
        }
    }

    /// <summary>
    /// The overlay is made once per banner, by the first setup that has texts or stickers. Later
    /// setups keep it, so nothing is added twice.
    /// </summary>
    private void AddOverlay(ModeParams modeParams)
    {
        if (_controller is not null || modeParams.FloatingTexts.Count + modeParams.Stickers.Count == 0)
            return;

        _controller = _imageLoader.Object.Add<UiTemplateBannerExtensions>();
        _controller.SetParentForComponents(_imageLoader.Transform);
        foreach (var text in modeParams.FloatingTexts)
            _controller.AddFloatingText(text);
        foreach (var sticker in modeParams.Stickers)
            _controller.AddSticker(sticker);
    }
}
