/*
 * Draws a points bar, its count and the reward checkpoints along it. SetRange comes first, because
 * SetPoints and SetPosition turn points into a place on the bar through Fraction, and a later
 * change of range does not redo their work. PoolCheckpoints supplies the widgets that subclasses
 * can reach through _rewardCheckpoints. AddPoints raises _newPointCount and starts a fill
 * animation, which OnUpdate advances each frame and passes to SetPoints.
 */
using Brightoak.UI;

/// <summary>A bar of points with prizes along it. It is 700 x 170. It only counts up by itself, towards <see cref="_newPointCount"/>.</summary>
public class RewardCheckpointsProgressBar : Component, ITemplate
{
    private const float BarLength = 540;
    private const float CountUpSeconds = 0.7f;

    protected readonly List<RewardCheckpoint> _rewardCheckpoints = [];
    protected int _newPointCount;

    /// <summary>The image behind the count; a star until it is given another.</summary>
    protected UiImage _pointsIcon = null!;

    /// <summary>
    /// One pulse serves all checkpoints, so they glow in step.
    /// </summary>
    private readonly TimelineAnim _glowPulseAnim = CreateGlowPulse();
    private UiRect _checkpointParent = null!;
    private Label _pointsText = null!;
    private UiBar _bar = null!;
    private TimelineAnim? _progressBarFillAnim;
    private int _minValue;
    private int _maxValue = 100;

    public int CurrentPointCount { get; private set; }

    /// <summary>Where collected points fly to.</summary>
    public Vec3 FlyingPointsTarget => _pointsText.Transform.Position;

    public virtual void Build(UiRect root)
    {
        _bar = root.Sized(700, 170).Bar(Tone.Gold, BarLength + 20).At(Anchor.Left, 80, 22);
        _pointsIcon = root.Image("icon_star", 104).At(Anchor.Left, 0, 24);
        _pointsText = _pointsIcon.Object.Rect.Number().Outlined().FontSize(32).Stretch(8, 34, 8, 24);
        _checkpointParent = root.Box("Checkpoints").Sized(BarLength, 100).At(Anchor.Left, 96, 22).Box("Track");
    }

    public void SetRange(int min, int max)
    {
        _minValue = min;
        _maxValue = max;
    }

    /// <summary>Creates checkpoints until there are that many. None is ever removed.</summary>
    public void PoolCheckpoints(int absolutePoolSize)
    {
        while (_rewardCheckpoints.Count < absolutePoolSize)
            _rewardCheckpoints.Add(_checkpointParent.Widget<RewardCheckpoint>());
    }

    /// <summary>
    /// Offsets run from the middle of the track: a fraction of 0.25 on a width of 540 gives -135.
    /// </summary>
    public void SetPosition(RewardCheckpoint checkpoint) =>
        checkpoint.Transform.LocalPosition = new Vec3((Fraction(checkpoint.Requirement) - 0.5f) * _checkpointParent.Size.x, 0, 0);

    public void SetPoints(float count)
    {
        // The count drops the decimals while the bar keeps them: 12.9 reads "12" but fills to
        // 12.9.
        CurrentPointCount = (int)count;
        _bar.Value = Fraction(count);
        _pointsText.Text = CurrentPointCount.ToString();
    }

    public void SetProgress(int newValue, float duration)
    {
        _progressBarFillAnim = null;
        if (newValue == CurrentPointCount || duration == 0)
        {
            SetPoints(newValue);
            return;
        }

        // Starts from the count now shown, so points added midway carry on smoothly: at 6 of 10,
        // five more count from 6 to 15 over a fresh 0.7 seconds.
        _progressBarFillAnim = new TimelineAnim();
        _progressBarFillAnim.AddKey(0, 0, CurrentPointCount);
        _progressBarFillAnim.AddKey(0, duration, newValue);
        _progressBarFillAnim.Start();
    }

    public virtual void AddPoints(int points)
    {
        _newPointCount += points;
        SetProgress(_newPointCount, CountUpSeconds);
    }

    protected override void OnUpdate()
    {
        if (CurrentPointCount < _newPointCount)
        {
            _progressBarFillAnim?.Update();
            // Once the animation has ended, or if there is none, the target itself is set, which
            // makes the test above false and stops the counting.
            SetPoints(_progressBarFillAnim is { Animating: true } countUp ? countUp.GetValue(0) : _newPointCount);
        }

        _glowPulseAnim.Update();
        foreach (var checkpoint in _rewardCheckpoints)
            checkpoint.UpdateGlow(_glowPulseAnim.GetValue(0));
    }

    private static TimelineAnim CreateGlowPulse()
    {
        // The last key returns to the first value, so the loop has no jump.
        var pulse = new TimelineAnim(loop: true);
        pulse.AddKey(0, 0, 1);
        pulse.AddKey(0, 1, 1.2f, Easing.ExpoEaseOut);
        pulse.AddKey(0, 1.5f, 1);
        pulse.Start();
        return pulse;
    }

    /// <summary>
    /// An empty range counts as full, which avoids dividing by zero. Nothing is clamped: with a
    /// range of 100 to 300, 150 gives 0.25 and 350 gives 1.25.
    /// </summary>
    private float Fraction(float points) => _maxValue == _minValue ? 1 : (points - _minValue) / (_maxValue - _minValue);
}
