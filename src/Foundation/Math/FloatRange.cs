/// <summary>A range from which random values are drawn.</summary>
public struct FloatRange(float min, float max) : IEquatable<FloatRange>
{
    public float Min = min;
    public float Max = max;

    /// <summary>Returns a random value between the ends, inclusive.</summary>
    public readonly float Random() => Rng.Range(Min, Max);

    public readonly bool IsZero() => Min == 0 && Max == 0;

    public static bool operator ==(FloatRange a, FloatRange b) => a.Min == b.Min && a.Max == b.Max;

    public static bool operator !=(FloatRange a, FloatRange b) => !(a == b);

    public readonly bool Equals(FloatRange other) => this == other;

    public override readonly bool Equals(object? other) => other is FloatRange range && this == range;

    public override readonly int GetHashCode() => unchecked(Min.GetHashCode() + Max.GetHashCode());
}
