/// <summary>The area around an object or a client. A client receives the objects whose area touches its own.</summary>
public readonly struct SyncCircle(Vec2 center, float radius)
{
    public const float InfRadius = 1e9f;

    public static readonly SyncCircle Inf = new(Vec2.Zero, InfRadius);

    public readonly Vec2 center = center;
    public readonly float radius = radius;

    /// <summary>An infinite area touches every other.</summary>
    public bool IsInf => radius >= InfRadius;

    public bool Overlaps(SyncCircle other)
    {
        var reach = radius + other.radius;
        return (center - other.center).SqrLength < reach * reach;
    }
}
