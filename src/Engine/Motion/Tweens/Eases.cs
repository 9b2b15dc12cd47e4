namespace Brightoak.Engine;

/// <summary>The easing functions.</summary>
public static class Eases
{
    public const float Overshoot = 1.70158f;

    /// <summary>Maps progress from 0 to 1 to the share of the distance. <paramref name="strength"/> is the overshoot of the back eases and the count of the flash; 0 takes the usual one.</summary>
    public static float At(this Ease ease, float t, float strength = 0)
    {
        if (ease == Ease.Linear)
            return t;
        if (ease == Ease.Flash)
            return Flash(t, MathF.Max(1, MathF.Round(strength)));
        if (strength == 0)
            strength = Overshoot;
        var kind = (ease - Ease.InQuad) / 3;
        return ((ease - Ease.InQuad) % 3) switch
        {
            0 => In(kind, t, strength),
            1 => 1 - In(kind, 1 - t, strength),
            _ => t < 0.5f ? In(kind, 2 * t, strength * 1.525f) / 2 : 1 - In(kind, 2 - 2 * t, strength * 1.525f) / 2,
        };
    }

    private static float Flash(float t, float count)
    {
        var progress = t * count;
        var done = MathF.Min(MathF.Floor(progress), count - 1);
        return done % 2 == 0 ? progress - done : 1 - (progress - done);
    }

    private static float In(int kind, float t, float overshoot) =>
        kind switch
        {
            0 => t * t,
            1 => 1 - MathF.Cos(t * MathF.PI / 2),
            2 => t * t * t,
            3 => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t)),
            4 => t <= 0 ? 0
            : t >= 1 ? 1
            : MathF.Pow(2, 10 * (t - 1)),
            5 => t * t * ((overshoot + 1) * t - overshoot),
            _ => 1 - Bounce(1 - t),
        };

    /// <summary>Falls on the floor at 1 and bounces three times, each time half as long as before.</summary>
    private static float Bounce(float t)
    {
        const float unit = 1 / 2.75f,
            steepness = 2.75f * 2.75f;
        var (centre, rest) =
            t < unit ? (0f, 0f)
            : t < 2 * unit ? (1.5f * unit, 0.75f)
            : t < 2.5f * unit ? (2.25f * unit, 0.9375f)
            : (2.625f * unit, 0.984375f);
        return steepness * (t - centre) * (t - centre) + rest;
    }
}
