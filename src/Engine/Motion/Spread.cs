namespace Brightoak.Engine;

/// <summary>A number that is drawn again each time it is used; a single number stands for itself.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);

    public static Spread operator *(Spread a, float k) => new(a.Min * k, a.Max * k);

    public float Pick() => Min.Equals(Max) ? Min : Rng.Range(Min, Max);
}
