using Brightoak.ZelPooling;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>A countdown on a bar, with an optional ticking clock and an info line. Its owner calls <see cref="UpdateTimer"/> every frame.</summary>
public partial class ClockTimer : Component
{
    public Label _timerText = null!;
    public UiRect _timerBar = null!;
    public UiImage? _timerBarImage;
    public UiRect? _clock;
    public UiRect? _clockHand;
    public LocalizedRichText? _infoText;
    public ClockTimerStyle? _style;

    private long _lastTimeLeft = -1;
    private bool _visible = true;
    private TimelineAnim? _clockHandAnim;
    private LocalizedKey? _previousKey;
    private object[] _previousTextArguments = [];
    private int _previousHours;
    private Sequence? _animation;
    private Vec2? _sizeBeforeHide;

    public bool AutoHideAfterFinnish { get; set; }
    public bool AutoReturnToPool { get; set; }

    /// <summary>A timer that goes back to its pool when its time runs out. The caller gives it a parent.</summary>
    public static ClockTimer GetPooledInstance()
    {
        var timer = ZQPoolManager.Get<ClockTimer>(Globals.UI_CLOCK_TIMER_ASSET_ID)!;
        timer.Transform.LocalScale = Vec3.One;
        timer.Transform.LocalPosition = Vec3.Zero;
        timer.Setup(null);
        timer.Show(false);
        timer.Object.SetActive(true);
        timer.AutoHideAfterFinnish = true;
        timer.AutoReturnToPool = true;
        return timer;
    }

    /// <summary>Applies a style, or the current one, with alignment and font size.</summary>
    public void Setup(ClockTimerStyle? style)
    {
        ApplyStyle(style ?? _style);
        _timerText.Align = _style?.ShowInfoText == true ? TextAlign.Bottom : TextAlign.Center;
        _timerText.FontSize = 22.5f;
    }

    /// <summary>Applies a style's colours only.</summary>
    public void ApplyStyle(ClockTimerStyle? style)
    {
        _style = style;
        if (style is null)
            return;
        _timerText.Color = style.TimerTextColor;
        _infoText?.Enabled = style.ShowInfoText;
        _infoText?.Color = style.InfoTextColor;
        _timerBarImage?.Color = style.BackgroundImageColor;
    }

    public void SetInfoText(LocalizedKey? infoText) => _infoText?.SetLocalizationReference(infoText);

    public void Show(bool animated, LocalizedKey? infoText = null)
    {
        _infoText?.SetLocalizationReference(infoText, infoText?.Arguments);
        ApplyStyle(_style);
        if (_visible)
            return;

        StopAnimation();
        _lastTimeLeft = -1;
        _clockHand?.LocalRotation = Rotation.None;
        if (animated)
            AnimateIn();
        Object.SetActive(true);
        _visible = true;
    }

    public void Hide(bool animated, bool returnToPool = false)
    {
        if (!_visible)
            return;
        _visible = false;
        _lastTimeLeft = -1;
        StopAnimation();
        if (animated)
            AnimateOut(returnToPool);
        else
            FinishHide(returnToPool);
    }

    /// <param name="timeLeft">Seconds; minutes in the hours style.</param>
    public void UpdateTimer(long timeLeft)
    {
        if (timeLeft <= 0)
        {
            if (AutoHideAfterFinnish)
                Hide(true, AutoReturnToPool);
            return;
        }
        if (!Object.ActiveInHierarchy)
            return;

        TurnHand();
        if (_lastTimeLeft == timeLeft)
            return;
        WriteTime(timeLeft);
        if (_lastTimeLeft >= 1 && timeLeft == 1 && AutoHideAfterFinnish)
            Hide(true, AutoReturnToPool);
        _lastTimeLeft = timeLeft;
    }

    private void WriteTime(long timeLeft)
    {
        if (_timerText is not LocalizedRichText label)
            return;
        if (_style?.TimeUnits == ClockTimerStyle.ETimeStyle.HOURS)
        {
            var hours = (int)(timeLeft / 60);
            if (hours != _previousHours)
                label.SetLocalizationReference(LocalizationEntries.TIME_HOURS, hours);
            _previousHours = hours;
            return;
        }

        var key =
            _style?.TimeUnits == ClockTimerStyle.ETimeStyle.THREE_TIME_UNITS
                ? ToLocalizedTimeFormat3(timeLeft, out var arguments)
                : ToLocalizedTimeFormat(timeLeft, out arguments);
        if (key == _previousKey && arguments.SequenceEqual(_previousTextArguments))
            return;
        label.SetLocalizationReference(key, arguments);
        _previousKey = key;
        _previousTextArguments = arguments;
    }
}
