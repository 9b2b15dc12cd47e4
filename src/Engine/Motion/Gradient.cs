namespace Brightoak.Engine;

/// <summary>Keyframes of a colour, interpolated linearly and clamped at the ends.</summary>
public sealed class Gradient
{
    private readonly (float Time, Color Color)[] _keys;

    public Gradient(params (float Time, Color Color)[] keys)
    {
        _keys = [.. keys];
        Array.Sort(_keys, static (a, b) => a.Time.CompareTo(b.Time));
    }

    /// <summary>The time of the last key.</summary>
    public float Duration => _keys.Length == 0 ? 0 : _keys[^1].Time;

    /// <summary>The colour at a time; white without keys.</summary>
    public Color At(float time)
    {
        var keys = _keys;
        if (keys.Length == 0)
            return Color.White;
        if (!(time > keys[0].Time))
            return keys[0].Color;
        if (time >= keys[^1].Time)
            return keys[^1].Color;

        var next = 1;
        while (keys[next].Time <= time)
            next++;
        var (from, start) = keys[next - 1];
        var (to, end) = keys[next];
        return Color.LerpUnclamped(start, end, (time - from) / (to - from));
    }
}
