/*
 * Evaluates a value over time as cubic pieces between keys sorted by time. Lines and Smooth differ
 * only in the slopes they compute with Slope, and both hand their keys to the constructor; At then
 * finds the two keys around a time and blends them. Slopes are taken before the sort, so points
 * should come in time order: a backward pair gets slope 0.
 */
namespace Brightoak.Engine;

/// <summary>Keyframes of a value, interpolated smoothly and clamped at the ends.</summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    public Curve(params CurveKey[] keys)
    {
        // Sorting a copy leaves the caller's array in its order.
        _keys = [.. keys];
        Array.Sort(_keys, static (a, b) => a.Time.CompareTo(b.Time));
    }

    public IReadOnlyList<CurveKey> Keys => _keys;

    /// <summary>The time of the last key.</summary>
    public float Duration => _keys.Length == 0 ? 0 : _keys[^1].Time;

    /// <summary>Straight lines from point to point.</summary>
    public static Curve Lines(params (float Time, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
            keys[i] = new CurveKey(points[i].Time, points[i].Value, Slope(points, i - 1, i), Slope(points, i, i + 1));
        return new Curve(keys);
    }

    /// <summary>One smooth line through all points.</summary>
    public static Curve Smooth(params (float Time, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            // The slope at a point is that of the line between its neighbours; an end point stands
            // in for its missing neighbour.
            var slope = Slope(points, Math.Max(i - 1, 0), Math.Min(i + 1, points.Length - 1));
            keys[i] = new CurveKey(points[i].Time, points[i].Value, slope, slope);
        }
        return new Curve(keys);
    }

    /// <summary>The value at a time; 0 without keys.</summary>
    public float At(float time)
    {
        var keys = _keys;
        if (keys.Length == 0)
            return 0;
        // The negated test also sends NaN to the first key, so the search below never sees it.
        if (!(time > keys[0].Time))
            return keys[0].Value;
        if (time >= keys[^1].Time)
            return keys[^1].Value;

        // The last key is later than time, so the search ends inside the array and the piece has a
        // length above 0.
        var next = 1;
        while (keys[next].Time <= time)
            next++;
        ref readonly var a = ref keys[next - 1];
        ref readonly var b = ref keys[next];
        if (!float.IsFinite(a.Out) || !float.IsFinite(b.In))
            return a.Value;

        var length = b.Time - a.Time;
        float t = (time - a.Time) / length,
            u = 1 - t;
        // Cubic Hermite blend; slopes are per unit of time, hence the factor length. From (0, 0)
        // to (2, 10) with slopes 5, time 1 gives t = 0.5 and 0.25 * 5 + 0.25 * 15 = 5.
        return u * u * ((1 + 2 * t) * a.Value + t * length * a.Out) + t * t * ((3 - 2 * t) * b.Value - u * length * b.In);
    }

    private static float Slope((float Time, float Value)[] points, int from, int to)
    {
        if (from < 0 || to >= points.Length)
            return 0;
        var length = points[to].Time - points[from].Time;
        return length > 0 ? (points[to].Value - points[from].Value) / length : 0;
    }
}
