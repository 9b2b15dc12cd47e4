/*
 * Turns values into what one TopBarBoxHook shows, and skips the parts which that hook lacks.
 * Counts go through SetPrimaryCount, which sets the two ends of a count, and the timeline then
 * calls ShowCounter to write the label. Width and fade are ranges that Expand, Contract and
 * ShowSecondaryText set going. These animations advance only in Update, so the owner has to keep
 * calling it.
 */
using System.Text;
using Proto;

/// <summary>Drives one resource box. Its owner calls <see cref="Update"/> every frame.</summary>
public class TopBarBoxInstance
{
    private const float FADE_TIME = 0.3f;
    private const float SIZE_TIME_UP = 0.3f;
    private const float SIZE_TIME_DOWN = 0.65f;
    private const int ScaleTrack = 0;
    private const int CountTrack = 1;
    private const int WobbleTrack = 2;

    private readonly TopBarBoxHook _hook;
    private readonly UiRect _sizeRect;
    private readonly AnimatedRange? _secondaryTextFadeAnim;
    private readonly AnimatedRange? _sizeAnim;
    private readonly TimelineAnim _counterScale;
    /// <summary>
    /// No real count is -1, so a first count of 0 still differs from it and gets drawn.
    /// </summary>
    private int _targetPrimaryValue = -1;
    private int _currentPrimaryValue = -1;
    private Modifier? _energyRechargeModifier;
    /// <summary>
    /// Null until the first ShowTimer, so that a first call to hide is carried out too.
    /// </summary>
    private bool? _isTimerShown;

    /// <param name="sizeAnimMin">The width to which the box can contract, if it can.</param>
    public TopBarBoxInstance(TopBarBoxHook hook, Action? onClick = null, float? sizeAnimMin = null)
    {
        _hook = hook;
        // With a secondary text it is that text whose width changes, otherwise the whole box.
        _sizeRect = (hook.SecondaryText?.Object ?? hook.Object).Rect;
        if (sizeAnimMin is { } min)
        {
            // The full width is measured here, so the box must already have its size. SetMax with
            // no duration then starts it expanded.
            _sizeAnim = new AnimatedRange(min, _sizeRect.Size.x, Easing.EaseOutBack2, Easing.ExpoEaseOut);
            _sizeAnim.SetMax(0);
        }

        if (hook.SecondaryText is not null)
        {
            _secondaryTextFadeAnim = new AnimatedRange(0, 1, Easing.ExpoEaseIn, Easing.ExpoEaseIn);
            _secondaryTextFadeAnim.SetMax(0);
        }

        if (onClick is not null)
            hook.SetOnButtonClicked(onClick);
        _counterScale = CreateCounterAnimation();
    }

    public void Update()
    {
        if (_secondaryTextFadeAnim is { } fade)
        {
            fade.Update(Clock.Delta);
            _hook.SecondaryText!.Color = _hook.SecondaryText.Color.WithAlpha(fade.Value);
        }

        if (_sizeAnim is { } size)
        {
            size.Update(Clock.Delta);
            // The rectangle is touched only while the width really changes.
            if (size.Value != _sizeRect.Size.x)
                _sizeRect.SetSizeKeepingAnchors(0, size.Value);
        }

        _counterScale.Update();
    }

    public bool IsVisible() => _hook.Object.ActiveSelf;

    public void Show(bool show) => _hook.Object.SetActive(show);

    public void SetPrimaryCount(int count, bool animate)
    {
        // Syncs often bring the same count again, and must not restart an animation that is
        // running.
        if (count == _targetPrimaryValue)
            return;

        // An animation starts from the last target, even if the label hasn't reached it: 100 to
        // 150, interrupted by 180, goes on from 150. Without animation both ends are equal, so
        // whichever frame ShowCounter draws shows the final count.
        _currentPrimaryValue = animate ? _targetPrimaryValue : count;
        _targetPrimaryValue = count;
        if (animate)
            _counterScale.Start();
        else
            _counterScale.Stop(true);
    }

    public void SetPrimaryText(string text) => _hook.PrimaryText?.Text = text;

    public void SetPrimaryText(StringBuilder text)
    {
        // Copies the characters to the stack to avoid a string for each frame. The text must stay
        // short for that.
        Span<char> characters = stackalloc char[text.Length];
        text.CopyTo(0, characters, text.Length);
        _hook.PrimaryText?.SetText(characters);
    }

    public void SetIconText(string text) => _hook.IconText?.Text = text;

    public void SetSecondaryText(string text) => _hook.SecondaryText?.Text = text;

    /// <summary>A bar that is neither empty nor full never looks so.</summary>
    public void SetProgressbar(float normValue)
    {
        if (_hook.ProgressBar is not { } bar)
            return;

        // Values outside 0 to 1 are clamped, so too much experience shows a full bar.
        var missing = 1 - Math.Clamp(normValue, 0, 1);
        var range = ((UiRect)bar.Transform.Parent!).Size.x - (bar.Sprite?.Rect.width ?? 0) / 2;
        // A partial bar is inset by at least 4 and at most 2 less than the range. With a range of
        // 206, a value of 0.25 misses 0.75 and gives 0.75 * 200 + 4 = 154.
        var inset =
            missing >= 1 ? range
            : missing <= 0 ? 0
            : missing * (range - 6) + 4;
        // A negative size delta makes the bar narrower than its track, and the pivot on the left,
        // set in BuildLevel, keeps its start in place.
        bar.Object.Rect.SizeDelta = new Vec2(-inset, 0);
    }

    public void ShowTimer(bool show, bool animate)
    {
        // Hiding keeps the stored modifier, so a repeated call to hide finds no change and
        // returns. While shown, a new or expired modifier gets past the check and updates the
        // text.
        var modifier = show ? Init.Instance.MetaGame.GetActiveModifierByType(ModifierType.EnergyRechargeRate) : _energyRechargeModifier;
        if (show == _isTimerShown && ReferenceEquals(modifier, _energyRechargeModifier))
            return;

        _isTimerShown = show;
        _energyRechargeModifier = modifier;
        _hook.SetEnableModifierUI(show && modifier is not null);
        // Without a modifier the text says one energy per refill.
        if (show)
            _hook.Timer?.Show(animate, LocalizationEntries.UI_PLUS_N_IN.CopyWithArguments((int)(modifier?.Value ?? 1)));
        else
            _hook.Timer?.Hide(animate);
    }

    public void UpdateTimer(long seconds) => _hook.Timer?.UpdateTimer(seconds);

    public void SetIcon(string? spriteAddress)
    {
        // An empty address leaves the present icon in place.
        if (!string.IsNullOrEmpty(spriteAddress) && _hook.IconImage is { } icon)
            Init.Instance.LoadSpriteFromAddress(icon, spriteAddress, releaseAfterLoad: true);
    }

    public void SetButtonEnabled(bool enabled) => _hook.Button?.SetHitboxEnabled(enabled);

    public void Expand(bool animate) => _sizeAnim?.SetMax(animate ? SIZE_TIME_UP : 0);

    public void Contract(bool animate) => _sizeAnim?.SetMin(animate ? SIZE_TIME_DOWN : 0);

    public void ShowSecondaryText(bool show, bool animate)
    {
        if (show)
            _secondaryTextFadeAnim?.SetMax(animate ? FADE_TIME : 0);
        else
            _secondaryTextFadeAnim?.SetMin(animate ? FADE_TIME : 0);
    }

    /// <summary>
    /// The label grows to 1.3 by 0.1 and holds that until 0.8. The count arrives at 1.2, while the
    /// scale returns to 1 at 1.9 and the wobble dies out at 1.7, so the label settles after the
    /// final number is reached.
    /// </summary>
    private TimelineAnim CreateCounterAnimation()
    {
        var anim = new TimelineAnim(ShowCounter);
        anim.AddKey(ScaleTrack, 0, 1);
        anim.AddKey(ScaleTrack, 0.1f, 1.3f, Easing.CubicEaseInOut);
        anim.AddKey(ScaleTrack, 0.8f, 1.3f);
        anim.AddKey(ScaleTrack, 1.9f, 1, Easing.CubicEaseInOut);
        anim.AddKey(CountTrack, 0, 0);
        anim.AddKey(CountTrack, 1.2f, 1);
        anim.AddKey(WobbleTrack, 0, 3);
        anim.AddKey(WobbleTrack, 0.5f, 3);
        anim.AddKey(WobbleTrack, 1.7f, 0, Easing.CubicEaseInOut);
        return anim;
    }

    private void ShowCounter(TimelineAnim anim)
    {
        if (_hook.PrimaryText is not { } label)
            return;

        var counted = anim.GetValue(CountTrack);
        // The random shake of up to 0.25 shrinks as the count advances, and is gone once the
        // target is reached.
        label.Transform.LocalScale = Vec3.One * (Rng.Range(0, 0.25f) * (1 - counted) + anim.GetValue(ScaleTrack));
        label.Transform.LocalRotation = Rotation.FromEuler(0, 0, Easing.SineWave(anim.Progress, 5) * anim.GetValue(WobbleTrack));

        // In doubles, because a float cannot hold a large purse exactly.
        label.Text = ((int)Math.Ceiling(double.Lerp(_currentPrimaryValue, _targetPrimaryValue, counted))).ToString();
    }
}
