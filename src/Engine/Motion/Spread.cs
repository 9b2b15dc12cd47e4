namespace Brightoak.Engine;

/// <summary>A range from which a random number is drawn on each use; a single number is a constant.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);

    public float Pick() => Min.Equals(Max) ? Min : Rng.Range(Min, Max);
}
