using Brightoak.UI;
using Brightoak.ZelPooling;

/// <summary>What the buttons of levels and areas share: a glow that marks the next goal, and a trail of dots that leads to them.</summary>
public abstract class MapButton : Component
{
    protected const float PulseSeconds = 0.35f;
    private const float GapBetweenDots = 30;
    private const float DelayBetweenDots = 0.08f;

    private readonly List<ProgressionDot> _progressionDots = [];
    private UiRect _glowRoot = null!;
    private UiImage _glowImage = null!;
    private UiImage _glowImage2 = null!;

    public ScalingButton Button { get; protected set; } = null!;
    public bool IsUnlocked { get; protected set; }
    public bool IsGlowing => _glowImage.Enabled;
    public Vec2 PositionOnMap => Object.Rect.AnchoredPosition;

    public virtual void SetUnlocked(bool unlocked)
    {
        IsUnlocked = unlocked;
        UpdateUnlockVisual(unlocked);
        foreach (var dot in _progressionDots)
            dot.SetUnlocked(unlocked);
    }

    public abstract void UpdateUnlockVisual(bool unlocked);

    /// <summary>Gives back what the button has taken from pools.</summary>
    public virtual void Reset()
    {
        Tween.KillOf(this);
        foreach (var dot in _progressionDots)
            ZQPoolManager.Release(dot.Object);
        _progressionDots.Clear();
    }

    protected override void OnUpdate()
    {
        if (!IsGlowing)
            return;
        _glowImage.Transform.LocalRotation = Rotation.FromDegrees(12 * Clock.Time);
        _glowImage.Transform.LocalScale = Vec3.One * (0.7f + 0.1f * Easing.Sine01(Clock.Time, 0.8f));
        _glowImage2.Transform.LocalRotation = Rotation.FromDegrees(-18 * Clock.Time);
    }

    protected override void OnDestroyed() => Tween.KillOf(this);

    protected void BuildGlow(UiRect parent, float size)
    {
        _glowRoot = parent.Box("Glow").Stretch();
        _glowImage2 = _glowRoot.Image("rays", size).Tinted(Theme.Gold);
        _glowImage = _glowRoot.Image("rays", size * 1.2f);
        ShowGlow(false);
    }

    protected void ShowGlow(bool shown)
    {
        _glowImage.Enabled = shown;
        _glowImage2.Enabled = shown;
    }

    protected void ShrinkGlow() =>
        Tween.LocalScale(_glowRoot, 0, PulseSeconds).Eased(Ease.InBack).Completed += () =>
        {
            ShowGlow(false);
            _glowRoot.LocalScale = Vec3.One;
        };

    protected void Pulse()
    {
        Tween.PunchScale(_glowRoot, Vec3.One * 0.5f, PulseSeconds, 1, 0).Loops(2);
        PunchButton(0.5f).Loops(2);
    }

    // In the late phase, because the button writes its own scale in every update.
    protected Tween PunchButton(float strength) =>
        Tween.PunchScale(Button.ScaledRoot!.Transform, Vec3.One * strength, PulseSeconds, 1, 0).In(StepPhase.Late);

    /// <param name="bend">Two values move the curve's control point away from the middle.</param>
    protected void DrawTrail(UiRect dotsRoot, Vec2 start, IList<float>? bend)
    {
        var end = PositionOnMap;
        var control = (start + end) / 2 + (bend is [var x, var y] ? new Vec2(x, y) : Vec2.Zero);
        var segments = (int)MathF.Round(Vec2.Distance(start, end) / GapBetweenDots);
        for (var i = 1; i < segments; i++)
        {
            if (ZQPoolManager.Get<ProgressionDot>(Globals.UI_PROGRESSION_DOT_ASSET_ID) is not { } dot)
                continue;
            dot.Setup(dotsRoot, MathTools.CalculateQuadraticBezierPoint((float)i / segments, start, control, end));
            dot.SetUnlocked(IsUnlocked);
            _progressionDots.Add(dot);
        }
    }

    protected void LightTrail(float delay, Action before, Action after)
    {
        var sequence = new Sequence().AppendInterval(delay).Append(before);
        foreach (var dot in _progressionDots)
            sequence.AppendInterval(DelayBetweenDots).Append(() => dot.UnlockAnimation(DelayBetweenDots));
        sequence.Append(after).On(this);
    }
}
