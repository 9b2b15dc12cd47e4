namespace Brightoak.Engine;

/// <summary>A named moment of an animation.</summary>
public sealed record SkeletonEvent(float Time, string Name);
