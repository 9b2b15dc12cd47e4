namespace Brightoak.Engine;

/// <summary>A playing or queued animation.</summary>
public sealed class TrackEntry
{
    private double _shown = -1;

    internal TrackEntry(SkeletonAnimation? animation, bool looping, float delay)
    {
        Animation = animation;
        Looping = looping;
        Delay = delay;
    }

    /// <summary>Null for the entry that shows the skeleton at rest.</summary>
    public SkeletonAnimation? Animation { get; }
    public bool Looping { get; }

    /// <summary>Seconds from the start of the entry before to the start of this one; 0 lets that one play once.</summary>
    public float Delay { get; }
    public float Speed { get; set; } = 1;

    /// <summary>What plays after this entry.</summary>
    public TrackEntry? Next { get; internal set; }

    /// <summary>Seconds since the start, at the entry's speed and through all loops.</summary>
    public float Time { get; set; }
    public float Duration => Animation?.Duration ?? 0;

    /// <summary>True once the animation was played to its end.</summary>
    public bool IsComplete => Time >= Duration;

    public event Action<SkeletonEvent>? EventReached;

    /// <summary>Raised at the end of each loop.</summary>
    public event Action? Completed;

    internal float Age { get; private set; }

    /// <summary>The time inside the animation.</summary>
    internal float Moment =>
        !IsComplete ? Time
        : Looping && Duration > 0 ? Time % Duration
        : Duration;

    /// <summary>How long the entry has played past the start of the next; negative until then.</summary>
    internal float Overdue =>
        Next is not { } next ? -1
        : next.Delay > 0 ? Age - next.Delay
        : Speed > 0 ? (Time - Duration) / Speed
        : IsComplete ? 0
        : -1;

    internal void Advance(float seconds)
    {
        Age += seconds;
        Time += seconds * Speed;
    }

    /// <summary>Raises the events and loop ends up to the current time.</summary>
    internal void Notify(SkeletonView view)
    {
        var (from, to, length) = (_shown, (double)Time, (double)Duration);
        if (to <= from || _shown >= length && !Looping)
            return;
        _shown = to;
        var round = length > 0 && from > 0 ? Math.Floor(from / length) : 0;
        for (; ; round++)
        {
            var start = round * length;
            if (Animation is not null)
            {
                foreach (var moment in Animation.Events)
                {
                    if (start + moment.Time <= from || start + moment.Time > to)
                        continue;
                    Safe.Run(EventReached, moment);
                    view.Notify(this, moment);
                }
            }
            if (start + length > to)
                return;
            if (start + length > from)
            {
                Safe.Run(Completed);
                view.NotifyCompleted(this);
            }
            if (!Looping || length <= 0)
                return;
        }
    }
}
