/// <summary>
/// Small numeric helpers shared by the battle simulation and the menus. Everything is 32-bit, and clamps test the lower bound
/// first, so that a range written the wrong way round still gives one of its ends.
/// </summary>
public static partial class MathTools
{
    /// <summary>The machine's clock and time zone. Tests replace it, and share it with their server.</summary>
    public static TimeProvider TimeProvider
    {
        get => WallClock.Provider;
        set => WallClock.Provider = value;
    }

    /// <summary>An easing function of a normalised time.</summary>
    public delegate float EaseFn(float t);

    public const float Sqrt2 = 1.4142135f;

    internal const float DegToRad = 0.017453292f;
    public const float RadToDeg = 57.29578f;
    internal const float TwoPi = 6.2831855f;
    internal const float Pi = 3.1415927f;

    public static float Clamp(float v, float min, float max) =>
        v <= min ? min
        : v >= max ? max
        : v;

    public static int Clamp(int v, int min, int max) =>
        v <= min ? min
        : v >= max ? max
        : v;

    public static Vec2 Clamp(Vec2 value, Vec2 min, Vec2 max) => new(Clamp(value.x, min.x, max.x), Clamp(value.y, min.y, max.y));

    public static Vec2i Clamp(Vec2i value, Vec2i min, Vec2i max) => new(Clamp(value.x, min.x, max.x), Clamp(value.y, min.y, max.y));

    public static int Max(int v, int a) => v < a ? a : v;

    public static long Max(long v, long a) => v < a ? a : v;

    public static int Min(int v, int a) => v > a ? a : v;

    public static uint Min(uint v, uint a) => v > a ? a : v;

    public static long Min(long a, long b) => a > b ? b : a;

    public static float Sq(float v) => v * v;

    public static long Sq(long v) => v * v;

    /// <summary>The fractional part; never negative.</summary>
    public static float Frac(float v) => v - (int)MathF.Floor(v);

    /// <summary>Maps a value linearly from one range to another, without clamping.</summary>
    public static float Remap(float _in, float inLow, float inHigh, float outLow, float outHigh) =>
        (_in - inLow) / (inHigh - inLow) * (outHigh - outLow) + outLow;

    public static float RemapClamped(float _in, float inLow, float inHigh, float outLow, float outHigh)
    {
        if (_in <= inLow)
            return outLow;
        if (_in >= inHigh)
            return outHigh;
        return ClampBetween(Remap(_in, inLow, inHigh, outLow, outHigh), outLow, outHigh);
    }

    public static float RemapFn(float _in, float inLow, float inHigh, float outLow, float outHigh, EaseFn easeFn) =>
        (outHigh - outLow) * easeFn((_in - inLow) / (inHigh - inLow)) + outLow;

    /// <summary>Like <see cref="RemapFn"/>, but a curve that overshoots does not leave the range.</summary>
    public static float RemapClampedFn(float _in, float inLow, float inHigh, float outLow, float outHigh, EaseFn easeFn) =>
        ClampBetween(RemapFn(Clamp(_in, inLow, inHigh), inLow, inHigh, outLow, outHigh, easeFn), outLow, outHigh);

    /// <summary>Interpolates between points sorted by input, and extrapolates linearly beyond both ends.</summary>
    public static float RemapPiecewiseLinear(float _in, IReadOnlyList<float> inValues, IReadOnlyList<float> outValues)
    {
        var last = Min(inValues.Count, outValues.Count) - 1;
        var i = 1;
        while (i < last && (inValues[i - 1] == inValues[i] || _in > inValues[i]))
            i++;
        if (i > last)
            i = last;
        return outValues[i - 1] + (_in - inValues[i - 1]) / (inValues[i] - inValues[i - 1]) * (outValues[i] - outValues[i - 1]);
    }

    public static float RemapPiecewiseLinearClamped(float _in, IReadOnlyList<float> inValues, IReadOnlyList<float> outValues)
    {
        var last = Min(inValues.Count, outValues.Count) - 1;
        if (_in <= inValues[0])
            return outValues[0];
        if (_in >= inValues[last])
            return outValues[last];
        return RemapPiecewiseLinear(_in, inValues, outValues);
    }

    /// <summary>An integer from the first (inclusive) to the second (exclusive); an empty range gives the number below it.</summary>
    public static int RandomInt(int minIncl, int maxExcl)
    {
        var picked = minIncl + (int)(Rng.Value() * (maxExcl - minIncl));
        if (picked < minIncl)
            return minIncl;
        return picked > maxExcl - 1 ? maxExcl - 1 : picked;
    }

    /// <summary>The mean of two draws: the middle of the range comes up most.</summary>
    public static float RandomGauss(float min, float max)
    {
        var first = Rng.Range(min, max);
        return (first + Rng.Range(min, max)) * 0.5f;
    }

    public static void Shuffle<T>(IList<T> list)
    {
        for (var n = list.Count; n > 1; )
        {
            var k = RandomInt(0, n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>Whole seconds since the beginning of 1970.</summary>
    public static long GetUnixTime() => TimeProvider.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>
    /// The same without the corrections of the machine's clock since the start. It may stand still while the machine sleeps. A calendar that
    /// replaces the machine's clock is moved on purpose, and takes this one along.
    /// </summary>
    public static long GetSteadyTime() => TimeProvider == TimeProvider.System ? WallClock.SteadyTime : GetUnixTime();

    public static DateTime ParseUnixTime(long unixTime) => new DateTime(1970, 1, 1).AddSeconds(unixTime);

    /// <summary>Minutes and seconds, as in 01:15.</summary>
    public static string TimeSpanToString(float seconds) => $"{(int)(seconds / 60):00}:{(int)(seconds % 60):00}";

    private static float ClampBetween(float v, float end, float otherEnd) => Clamp(v, MathF.Min(end, otherEnd), MathF.Max(end, otherEnd));

    // A class of its own, because a static constructor would slow down every other call of MathTools.
    private static class WallClock
    {
        public static TimeProvider Provider = TimeProvider.System;

        private static readonly DateTimeOffset s_start = TimeProvider.System.GetUtcNow();
        private static readonly long s_startTimestamp = TimeProvider.System.GetTimestamp();

        public static long SteadyTime => (s_start + TimeProvider.System.GetElapsedTime(s_startTimestamp)).ToUnixTimeSeconds();

        static WallClock() => EngineHost.OnReset(static () => Provider = TimeProvider.System);
    }
}
