namespace Brightoak.Engine;

/// <summary>The one random generator of the process. While a scene with a stream of its own runs, that stream stands in for it.</summary>
public static class Rng
{
    public readonly ref struct Scope(RandomStream previous)
    {
        public void Dispose() => Current = previous;
    }

    private static readonly RandomStream s_global = new(Environment.TickCount);

    internal static RandomStream Current { get; set; } = s_global;
    internal static RandomStream Global => s_global;

    /// <summary>A number from 0 to 1, inclusive.</summary>
    public static float Value() => Current.Value();

    /// <summary>A number from a to b, inclusive.</summary>
    public static float Range(float a, float b) => Current.Range(a, b);

    /// <summary>An integer from a (inclusive) to b (exclusive); a if both are equal.</summary>
    public static int Range(int a, int b) => Current.Range(a, b);

    /// <summary>A point in the circle of radius 1.</summary>
    public static Vec2 PointInCircle()
    {
        var distance = MathF.Sqrt(Value());
        var (sin, cos) = MathF.SinCos(Value() * MathF.Tau);
        return new Vec2(cos * distance, sin * distance);
    }

    /// <summary>A point on the sphere of radius 1.</summary>
    public static Vec3 PointOnSphere()
    {
        var z = Range(-1f, 1f);
        var ring = MathF.Sqrt(MathF.Max(0, 1 - z * z));
        var (sin, cos) = MathF.SinCos(Value() * MathF.Tau);
        return new Vec3(cos * ring, sin * ring, z);
    }

    /// <summary>Draws from the stream until the scope is disposed: for a scene's code that is called from outside the scene.</summary>
    public static Scope Use(RandomStream? stream)
    {
        var scope = new Scope(Current);
        Current = stream ?? s_global;
        return scope;
    }

    public static void Seed(int seed) => Current.Seed(seed);
}
