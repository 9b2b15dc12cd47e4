/*
 * Shows a mode as a large button that can be played only between its start and its end. Build
 * makes the card with three plates for the action, and SetMode supplies texts, times and actions
 * and picks the first state. From then on OnUpdate moves the button from Waiting to Started to
 * Ended by server time. State changes go through Enter, after which UpdateMode derives what is
 * visible.
 */
using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>The button of a mode that is open only within a window of time.</summary>
public class TimedMode : Component, ITemplate
{
    public enum ModeState
    {
        Waiting = 0,
        Started = 1,
        Ended = 2,
        Disabled = 3,
    }

    /// <summary>
    /// The three plates share one box, and UpdateMode shows exactly one: this one for Started, the
    /// next for Waiting and Ended, the last for Disabled.
    /// </summary>
    public UiRect ActiveGameObject = null!;
    public UiRect InActiveGameObject = null!;
    public UiRect DisabledGameObject = null!;

    /// <summary>
    /// Ended has no way out in OnUpdate, so a button cannot be played before SetMode is called.
    /// </summary>
    private ModeState _modeState = ModeState.Ended;
    private string _name = "";
    private long _startTime;
    private long _endTime;
    private Action? _onClick;
    private Action? _onClickDisabled;
    private ClockTimer _countdownText = null!;
    private LocalizedRichText _modeNameText = null!;
    private LocalizedRichText _levelNameText = null!;

    public ScalingButton StartButton { get; private set; } = null!;
    public AsyncImageLoader Banner { get; private set; } = null!;

    private static long Now => Init.Instance.Player.ServerTimeRaw;

    public void Build(UiRect root)
    {
        StartButton = root.Sized(356, 530).Tappable(OnPress).Stretch();
        var face = StartButton.Face().AsColumn(Theme.GapSmall).Backed(PanelStyle.Paper).Padding(12, 12, 12, 18);
        Banner = face.AsyncImage(332, 242);
        _modeNameText = face.Heading();
        _levelNameText = face.Caption().Fitted().Height(34);
        _countdownText = face.Timer();
        var action = face.Box("Action").Sized(290, 96);
        ActiveGameObject = Look("button_gold", LocalizationEntries.UI_BATTLE);
        InActiveGameObject = Look("button_grey", ModeScreens.Text("not_open"));
        DisabledGameObject = Look("button_grey", ModeScreens.Text("disabled"));
        // Called directly and not through Enter, which would write the "no event" title before any
        // mode is set.
        UpdateMode();

        UiRect Look(string plate, LocalizedKey caption)
        {
            var look = action.Background(plate).Object.Rect;
            look.Text(TextRole.Number, caption).FontSize(42).Stretch(18, 4, 18, 12);
            return look;
        }
    }

    /// <param name="endTime">Below 1 for no end.</param>
    public void SetMode(
        LocalizedKey modeName,
        LocalizedKey levelName,
        bool enabled,
        long startTime,
        long endTime,
        Action onClick,
        Action? onClickedWhenNotEnabled
    )
    {
        _name = modeName.Entry;
        // The title must be set before Enter, which replaces it if the mode has already ended.
        _modeNameText.Show(modeName);
        _levelNameText.Show(levelName);
        _onClick = onClick;
        _onClickDisabled = onClickedWhenNotEnabled;
        _startTime = startTime;
        _endTime = endTime;
        // Disabled comes before the times, and the end before the start. For a window from 100 to
        // 400, time 50 gives Waiting, 101 Started and 400 Ended. At exactly 100 it is still
        // Waiting, and the next update starts it.
        Enter(
            !enabled ? ModeState.Disabled
            : endTime > 0 && endTime <= Now ? ModeState.Ended
            : startTime < Now ? ModeState.Started
            : ModeState.Waiting
        );
    }

    public bool CanBeClicked() => _modeState == ModeState.Started;

    /// <summary>
    /// Time does not lead out of Disabled; only another SetMode does.
    /// </summary>
    public void Disable() => Enter(ModeState.Disabled);

    protected override void OnUpdate()
    {
        // One step at most for each update: a mode whose whole window passed while waiting becomes
        // Started first and Ended on the next update.
        if (_modeState == ModeState.Waiting && Now >= _startTime)
            Enter(ModeState.Started);
        else if (_modeState == ModeState.Started && _endTime > 0 && Now >= _endTime)
            Enter(ModeState.Ended);
        // Counts to the start while waiting and to the end otherwise. Without an end the value is
        // negative, but UpdateMode has hidden the timer.
        _countdownText.UpdateTimer((_modeState == ModeState.Waiting ? _startTime : _endTime) - Now);
    }

    private void Enter(ModeState state)
    {
        _modeState = state;
        if (state == ModeState.Ended)
            _modeNameText.Show(LocalizationEntries.UI_NO_EVENT);
        UpdateMode();
    }

    private void UpdateMode()
    {
        StartButton.SetDimmed(!CanBeClicked());
        ActiveGameObject.SetShown(CanBeClicked());
        InActiveGameObject.SetShown(_modeState is ModeState.Waiting or ModeState.Ended);
        DisabledGameObject.SetShown(_modeState == ModeState.Disabled);
        // Binds as Waiting, or Started with an end: a mode without an end shows a timer only until
        // it opens.
        _countdownText.SetShown(_modeState == ModeState.Waiting || CanBeClicked() && _endTime > 0);
    }

    private void OnPress()
    {
        // Outside Started the press goes to the other action, which may be null and then does
        // nothing.
        Log.MainMenu.Log("Mode button pressed: " + _name);
        (CanBeClicked() ? _onClick : _onClickDisabled)?.Invoke();
    }
}
