namespace Brightoak.Engine;

/// <summary>A keyed animation. It plays from the start each time its object becomes active.</summary>
public sealed class Clip : Component
{
    private readonly List<(Curve Curve, Action<float> Apply)> _tracks = [];

    private int _startedIn;

    public bool Looping { get; set; }
    public bool PlaysWhenActive { get; set; } = true;
    public bool IsPlaying { get; private set; }
    public float Time { get; private set; }
    public float Duration { get; private set; }

    /// <summary>Adds a value that follows a curve; the longest curve gives the length of the whole.</summary>
    public Clip Add(Curve curve, Action<float> apply)
    {
        _tracks.Add((curve, apply));
        Duration = MathF.Max(Duration, curve.Duration);
        return this;
    }

    /// <summary>Restarts and applies the first frame at once.</summary>
    public void Play()
    {
        if (!IsPlaying)
            MotionSystem.Add(this);
        IsPlaying = true;
        Time = 0;
        _startedIn = Clock.Frame;
        Apply();
    }

    /// <summary>Ends the animation where it stands.</summary>
    public void Stop() => IsPlaying = false;

    protected internal override void OnEnabled()
    {
        if (PlaysWhenActive)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    internal void Step(float delta)
    {
        if (!IsPlaying || _startedIn == Clock.Frame)
            return;
        Time += delta;
        if (Time >= Duration)
        {
            if (Looping && Duration > 0)
                Time %= Duration;
            else
            {
                Time = Duration;
                IsPlaying = false;
            }
        }
        Apply();
    }

    private void Apply()
    {
        foreach (var (curve, apply) in _tracks)
            Safe.Run(apply, curve.At(Time));
    }
}
