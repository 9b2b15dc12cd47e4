namespace Brightoak.Engine;

/// <summary>A bone's keyframes, relative to its rest pose: position and rotation are added, scales multiplied.</summary>
public sealed class BoneTrack(string bone)
{
    public string Bone { get; } = bone;
    public Curve? X { get; init; }
    public Curve? Y { get; init; }
    public Curve? Rotation { get; init; }
    public Curve? ScaleX { get; init; }
    public Curve? ScaleY { get; init; }

    internal int Index { get; set; }
    internal float Duration => new[] { X, Y, Rotation, ScaleX, ScaleY }.Max(static c => c?.Duration ?? 0);
}
