namespace Brightoak.Engine;

/// <summary>
/// Animates a value. It starts by itself and ends when its target is destroyed. Configure it right after creating it:
/// <c>Tween.LocalScale(t, Vec3.One, 0.3f).Eased(Ease.OutBack).Delayed(1)</c>.
/// </summary>
public abstract partial class Tween
{
    private readonly List<object> _targets = [];
    private Ease _ease = Ease.OutQuad;
    private Curve? _easeCurve;
    private float _easeStrength,
        _delay;
    private double _time;
    private int _loops = 1,
        _loop,
        _createdInFrame = Clock.Frame;
    private LoopKind _loopKind;
    private StepPhase _phase;
    private bool _unscaled,
        _hasBegun,
        _isKilled,
        _isPlaying = true;

    /// <summary>Seconds of one loop, without the delay.</summary>
    public abstract float Duration { get; }

    public float Speed { get; set; } = 1;

    /// <summary>True until the tween has reached its end or was killed.</summary>
    public bool IsAlive => !_isKilled && !IsComplete;
    public bool IsPlaying => IsAlive && _isPlaying;
    public bool IsComplete { get; private set; }

    /// <summary>Raised when the end is reached, but not when the tween is killed.</summary>
    public event Action? Completed;

    internal double Total => _loops < 0 ? double.PositiveInfinity : _delay + (double)Duration * _loops;
    internal bool IsOwned { get; set; }
    internal bool IsListed { get; set; }
    internal bool IsKilled => _isKilled;
    internal StepPhase Phase => _phase;

    public Tween Eased(Ease ease, float strength = 0)
    {
        _ease = ease;
        _easeStrength = strength;
        _easeCurve = null;
        return this;
    }

    /// <summary>Uses a curve from 0 to 1 as the easing function.</summary>
    public Tween Eased(Curve curve)
    {
        _easeCurve = curve;
        return this;
    }

    public Tween Delayed(float seconds)
    {
        _delay = MathF.Max(0, seconds);
        return this;
    }

    /// <summary>
    /// Sets the number of loops, -1 for endless. Inside a sequence an endless tween loops once, so that the sequence ends.
    /// </summary>
    public Tween Loops(int rounds, LoopKind kind = LoopKind.Restart)
    {
        _loops = rounds < 0 ? -1 : Math.Max(1, rounds);
        _loopKind = kind;
        return this;
    }

    /// <summary>Runs on real time, also while the game is paused.</summary>
    public Tween Unscaled(bool on = true)
    {
        _unscaled = on;
        return this;
    }

    public Tween In(StepPhase phase)
    {
        _phase = phase;
        return this;
    }

    /// <summary>Sets the target: the tween ends with it, and <see cref="KillOf"/> finds the tween by it.</summary>
    public Tween On(object target)
    {
        _targets.Add(target);
        return this;
    }

    /// <summary>Resumes after a pause.</summary>
    public Tween Play()
    {
        if (_isPlaying || !IsAlive)
            return this;
        _isPlaying = true;
        _createdInFrame = Clock.Frame;
        if (!IsOwned)
            MotionSystem.Add(this);
        return this;
    }

    public Tween Pause()
    {
        _isPlaying = false;
        return this;
    }

    /// <summary>Plays from the start, also after the end; on request without the delay.</summary>
    public Tween Restart(bool withDelay = true)
    {
        Rewind();
        if (!withDelay)
            _time = _delay;
        return Play();
    }

    /// <summary>Goes back to the start and waits there.</summary>
    public Tween Rewind()
    {
        if (_isKilled)
            return this;
        if (_hasBegun)
            Seek(0, true);
        _time = 0;
        _isPlaying = false;
        IsComplete = false;
        return this;
    }

    /// <summary>
    /// Jumps to the end, skipping callbacks in between; <see cref="Completed"/> is raised. An endless tween keeps running.
    /// </summary>
    public void Complete()
    {
        if (!IsAlive || _loops < 0)
            return;
        Seek(Total, true);
    }

    /// <summary>Stops the tween permanently at its current value.</summary>
    public void Kill() => _isKilled = true;

    /// <summary>
    /// Kills all tweens of a transform, a component or an asset, optionally completing them first. An object includes its components;
    /// tweens inside a sequence keep running with it.
    /// </summary>
    public static void KillOf(object target, bool complete = false) => MotionSystem.KillOf(target, complete);

    public static void KillAll() => MotionSystem.KillAll();

    /// <summary>Preallocates both lists; they still grow when needed.</summary>
    public static void SetCapacity(int tweens, int sequences) => MotionSystem.Reserve(tweens + sequences);

    internal bool IsFor(object target)
    {
        foreach (var known in _targets)
        {
            if (ReferenceEquals(known, target) || target is SceneObject && ReferenceEquals(ObjectOf(known), target))
                return true;
        }
        return false;
    }

    internal virtual bool HasLostTarget()
    {
        foreach (var target in _targets)
        {
            if (!Exists(target))
                return true;
        }
        return false;
    }

    /// <summary>Fixes the number of loops when the tween is added to a sequence.</summary>
    internal void JoinSequence()
    {
        IsOwned = true;
        if (_loops < 0)
            _loops = 1;
    }

    internal void Step()
    {
        // A tween made earlier in this frame begins now; its time runs from the next frame on.
        var delta =
            _phase != StepPhase.Fixed && _createdInFrame == Clock.Frame ? 0
            : _unscaled && _phase != StepPhase.Fixed ? Clock.UnscaledDelta
            : Clock.Delta;
        Seek(_time + delta * Speed, false);
    }

    /// <summary>Jumps to a time, counted from the start including the delay. A quiet jump skips callbacks.</summary>
    internal void Seek(double time, bool quiet)
    {
        _time = time;
        var inside = time - _delay;
        if (inside < 0 && !_hasBegun)
            return;
        if (!_hasBegun)
        {
            _hasBegun = true;
            Begin();
        }

        var length = (double)Duration;
        var ends = length <= 0 ? inside >= 0 : _loops > 0 && inside >= length * _loops - 1e-6;
        var loop =
            ends ? Math.Max(_loops, 1) - 1
            : inside <= 0 ? 0
            : (int)(inside / length);
        var progress = ends ? 1 : Math.Clamp(inside / length - loop, 0, 1);

        if (!KeepsEveryRound)
            _loop = loop;
        for (; _loop < loop && !_isKilled; _loop++)
        {
            ShowRound(_loop, 1, quiet);
            if (_loopKind == LoopKind.Restart)
                ShowRound(_loop, 0, true);
        }
        for (; _loop > loop && !_isKilled; _loop--)
        {
            ShowRound(_loop, 0, true);
            if (_loopKind == LoopKind.Restart)
                ShowRound(_loop, 1, true);
        }
        if (_isKilled)
            return;
        ShowRound(loop, progress, quiet);

        if (ends == IsComplete || _isKilled || !time.Equals(_time))
            return;
        IsComplete = ends;
        if (!ends)
            return;
        _isPlaying = false;
        if (!quiet || !IsOwned)
            Safe.Run(Completed);
    }

    /// <summary>True if loops have callbacks, so that no loop may be skipped.</summary>
    protected virtual bool KeepsEveryRound => false;

    /// <summary>Called once, before the first value is applied.</summary>
    protected abstract void Begin();

    /// <summary>Applies the progress of one loop, from 0 to 1; eases may overshoot. Quiet jumps raise no callbacks.</summary>
    protected abstract void Show(double progress, bool quiet);

    private void ShowRound(int loop, double progress, bool quiet)
    {
        if (_loopKind == LoopKind.Yoyo && loop % 2 == 1)
            progress = 1 - progress;
        if (_easeCurve is not null)
            progress = _easeCurve.At((float)progress);
        else if (_ease != Ease.Linear)
            progress = _ease.At((float)progress, _easeStrength);
        Show(progress, quiet);
    }

    private static SceneObject? ObjectOf(object target) =>
        target switch
        {
            Transform t => t.Object,
            Component c => c.Object,
            _ => null,
        };
}
