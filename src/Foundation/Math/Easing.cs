/// <summary>
/// Curves over a normalised time, none of which clamps it. The overloads with four arguments take the elapsed time, the start value, the
/// change and the duration.
/// </summary>
public static class Easing
{
    public static float Linear(float t) => t;

    /// <summary>0 at both ends and 1 in the middle.</summary>
    public static float TriangleWave(float t) => 1 - MathF.Abs(2 * t - 1);

    public static float SquareWave(float t, float leadIn) => t < leadIn ? 0 : 1;

    /// <summary>A wave between 0 and 1 that starts at its lowest point.</summary>
    public static float Sine01(float t, float periods) => 0.5f + 0.5f * MathF.Sin(MathTools.TwoPi * (t * periods - 0.25f));

    public static float SineWave(float t, float periods) => MathF.Sin(MathTools.TwoPi * t * periods);

    /// <summary>Starts at 1/1024 instead of 0.</summary>
    public static float ExpoEaseIn(float t) => MathF.Pow(2, 10 * (t - 1));

    /// <summary>Ends 1/1024 short of 1.</summary>
    public static float ExpoEaseOut(float t) => 1 - MathF.Pow(2, -10 * t);

    public static float CubicEaseIn(float t) => t * t * t;

    public static float CubicEaseOut(float t) => (t - 1) * (t - 1) * (t - 1) + 1;

    public static float CubicEaseInOut(float t)
    {
        var u = t * 2;
        return u < 1 ? 0.5f * u * u * u : 0.5f * ((u - 2) * (u - 2) * (u - 2) + 2);
    }

    public static float QuadEaseIn(float t) => t * t;

    public static float QuadEaseOut(float t) => -t * (t - 2);

    /// <summary>Runs a little past 1 halfway and comes back.</summary>
    public static float EaseOutBack(float t)
    {
        float t2 = t * t,
            t3 = t2 * t;
        return 5.75f * t - 11.5f * t2 + 9.6f * t3 - 2.7f * t2 * t2 - 0.15f * t3 * t2;
    }

    /// <summary>Starts slowly and runs well past 1 before it comes back.</summary>
    public static float EaseOutBack2(float t)
    {
        float t2 = t * t,
            t3 = t2 * t;
        return 1.5f * t2 + 16.195f * t3 - 31.8925f * t2 * t2 + 15.1975f * t3 * t2;
    }

    public static float SmoothStep(float t) => t * t * t * (t * (6 * t - 15) + 10);

    public static float BounceEaseout(float time) => BounceEaseout(time, 1);

    public static float BounceEaseout(float time, float duration)
    {
        var u = time / duration;
        var (top, height) = u switch
        {
            < 0.36363637f => (0, 0),
            < 0.72727275f => (0.5454546f, 0.75),
            < 0.90909094f => (0.8181818f, 0.9375),
            _ => (0.9545454f, 0.984375),
        };
        var away = (double)(u - top);
        return (float)(7.5625 * away * away + height);
    }

    public static float ExpoEaseIn(float t, float b, float c, float d) => b + c * ExpoEaseIn(t / d);

    public static float ExpoEaseOut(float t, float b, float c, float d) => b + c * ExpoEaseOut(t / d);

    public static float CubicEaseIn(float t, float b, float c, float d) => b + c * CubicEaseIn(t / d);

    public static float CubicEaseOut(float t, float b, float c, float d) => b + c * CubicEaseOut(t / d);

    public static float CubicEaseInOut(float t, float b, float c, float d) => b + c * CubicEaseInOut(t / d);

    public static float QuadEaseIn(float t, float b, float c, float d) => b + c * QuadEaseIn(t / d);

    public static float QuadEaseOut(float t, float b, float c, float d) => b + c * QuadEaseOut(t / d);

    public static float EaseOutBack(float t, float b, float c, float d) => b + c * EaseOutBack(t / d);

    public static float EaseOutBack2(float t, float b, float c, float d) => b + c * EaseOutBack2(t / d);
}
