namespace Brightoak;

/// <summary>An authored range that several users may share.</summary>
public sealed class MinMaxRange
{
    public float Min;
    public float Max;

    public MinMaxRange() { }

    public MinMaxRange(float min, float max)
    {
        Min = min;
        Max = max;
    }

    public MinMaxRange(MinMaxRange other)
        : this(other.Min, other.Max) { }

    public float RandomValue() => Rng.Range(Min, Max);

    public float Lerp(float value) => Min + (Max - Min) * MathTools.Clamp(value, 0, 1);

    public static implicit operator Vec2(MinMaxRange range) => new(range.Min, range.Max);

    /// <summary>A new range: the given one may belong to others too.</summary>
    public static MinMaxRange operator *(MinMaxRange range, float multiplier) => new(range.Min * multiplier, range.Max * multiplier);
}
