namespace Brightoak.Engine;

/// <summary>An animation of a skeleton. Its tracks belong to one skeleton.</summary>
public sealed class SkeletonAnimation(string name)
{
    private float _duration = -1;

    public string Name { get; } = name;
    public BoneTrack[] Bones { get; init; } = [];
    public SlotTrack[] Slots { get; init; } = [];

    /// <summary>In the order of their times.</summary>
    public SkeletonEvent[] Events { get; init; } = [];

    /// <summary>The time of the last key, unless set.</summary>
    public float Duration
    {
        get => _duration >= 0 ? _duration : _duration = FindDuration();
        init => _duration = value;
    }

    public override string ToString() => Name;

    private float FindDuration()
    {
        var last = Events.Length == 0 ? 0 : Events[^1].Time;
        foreach (var track in Bones)
            last = MathF.Max(last, track.Duration);
        foreach (var track in Slots)
            last = MathF.Max(last, track.Duration);
        return last;
    }
}
