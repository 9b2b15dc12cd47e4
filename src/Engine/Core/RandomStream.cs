namespace Brightoak.Engine;

/// <summary>A seeded sequence of random numbers.</summary>
public sealed class RandomStream
{
    private ulong _state;

    public RandomStream(int seed) => Seed(seed);

    public void Seed(int seed) => _state = (ulong)(uint)seed * 0x9E3779B97F4A7C15 + 0x632BE59BD9B4E019;

    /// <summary>A number from 0 to 1, inclusive.</summary>
    public float Value() => (Next() >> 8) * (1f / 0xFFFFFF);

    /// <summary>A number from a to b, inclusive.</summary>
    public float Range(float a, float b) => a + (b - a) * Value();

    /// <summary>An integer from a (inclusive) to b (exclusive); a if both are equal.</summary>
    public int Range(int a, int b)
    {
        if (a == b)
            return a;
        var (low, high) = a < b ? (a, b) : (b + 1, a + 1);
        return (int)(low + (long)((ulong)Next() * (ulong)((long)high - low) >> 32));
    }

    public uint Next()
    {
        _state += 0x9E3779B97F4A7C15;
        var z = _state;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return (uint)((z ^ z >> 31) >> 32);
    }
}
