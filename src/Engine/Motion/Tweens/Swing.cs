namespace Brightoak.Engine;

/// <summary>The movement of punches and shakes: a number of peaks, with the value going from one to the next.</summary>
internal sealed class Swing(float seconds, int vibrato)
{
    private readonly int _peaks = Math.Max(2, (int)(vibrato * seconds));
    private Vec3 _from,
        _to;
    private int _leg = -1;

    /// <summary>The share of the push: to the full strength first, then back and forth, smaller each time, to 0.</summary>
    public float PunchAt(float t, float elasticity)
    {
        var leg = Leg(t, out var inside);
        return Peak(leg, elasticity) + (Peak(leg + 1, elasticity) - Peak(leg, elasticity)) * Ease.OutQuad.At(inside);
    }

    /// <summary>The share of the strength on each axis.</summary>
    public Vec3 ShakeAt(float t, float randomness, bool fadeOut)
    {
        if (t >= 1)
            return Vec3.Zero;
        var leg = Leg(t, out var inside);
        if (leg != _leg)
        {
            _from =
                leg == 0 ? Vec3.Zero
                : leg == _leg + 1 ? _to
                : RandomPeak(leg, randomness);
            _to = leg + 1 == _peaks ? Vec3.Zero : RandomPeak(leg + 1, randomness);
            _leg = leg;
        }
        return Vec3.LerpUnclamped(_from, _to, inside) * (fadeOut ? 1 - t : 1);
    }

    private int Leg(float t, out float inside)
    {
        var progress = Math.Clamp(t, 0, 1) * _peaks;
        var leg = Math.Min((int)progress, _peaks - 1);
        inside = progress - leg;
        return leg;
    }

    private float Peak(int index, float elasticity)
    {
        if (index <= 0 || index >= _peaks)
            return 0;
        return (index % 2 == 1 ? 1 : -elasticity) * (1 - (index - 1f) / _peaks);
    }

    private static Vec3 RandomPeak(int index, float randomness)
    {
        var side = index % 2 == 1 ? 1 : -1;
        var (sin, cos) = MathF.SinCos((45 + Rng.Range(-randomness, randomness)) / 57.29578f);
        return new Vec3(cos * 1.4142135f, sin * 1.4142135f, 1) * side;
    }
}
