using System.Numerics;
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Turns one base colour into its shadow, middle, light and ink tones.</summary>
internal static class Tones
{
    private static readonly Vector3 s_cool = new(0.41f, 0.33f, 0.62f);
    private static readonly Vector3 s_flesh = new(0.72f, 0.36f, 0.44f);
    private static readonly Vector3 s_warm = new(1.00f, 0.96f, 0.78f);
    private static readonly Vector3 s_inkHue = new(0.09f, 0.05f, 0.16f);

    public static Vector3 Rgb(uint hex) => new((hex >> 16 & 255) / 255f, (hex >> 8 & 255) / 255f, (hex & 255) / 255f);

    public static SKColor ToColor(Vector3 c, float alpha = 1) =>
        new(
            (byte)(Math.Clamp(c.X, 0, 1) * 255),
            (byte)(Math.Clamp(c.Y, 0, 1) * 255),
            (byte)(Math.Clamp(c.Z, 0, 1) * 255),
            (byte)(alpha * 255)
        );

    public static Vector3 Lift(Vector3 c, float amount) => Vector3.Lerp(c, s_warm, amount);

    /// <summary>Shadow keeps the hue but leans to violet, so dark sides stay colourful.</summary>
    public static Vector3 Drop(Vector3 c, float amount, bool flesh = false) => Vector3.Lerp(c, c * (flesh ? s_flesh : s_cool), amount);

    public static Vector3 Ink(Vector3 c, float amount) => Vector3.Lerp(c, c * 0.22f + s_inkHue * 0.75f, amount);

    /// <summary>Three bands with short soft borders; light runs from -1 to 1.</summary>
    public static Vector3 Band(Vector3 c, float light, Surface surface)
    {
        var contrast =
            surface == Surface.Metal ? 1.25f
            : surface == Surface.Skin ? 0.8f
            : 1f;
        var flesh = surface == Surface.Skin && c.X > c.Y && c.X > c.Z + 0.2f;
        // Pale colours need gentler shadows, or cloth turns grey.
        contrast *= 1.08f - 0.42f * MathF.Max(0, (c.X + c.Y + c.Z) / 3 - 0.45f);
        Vector3 deep = Drop(c, 0.72f * contrast, flesh),
            shade = Drop(c, 0.40f * contrast, flesh),
            high = Lift(c, 0.26f * contrast);
        var tone = Vector3.Lerp(deep, shade, Step(-0.50f, -0.32f, light));
        tone = Vector3.Lerp(tone, c, Step(-0.02f, 0.12f, light));
        return Vector3.Lerp(tone, high, Step(0.54f, 0.70f, light));
    }

    /// <summary>Smoothstep from 0 to 1 between two values.</summary>
    public static float Step(float from, float to, float v)
    {
        var t = Math.Clamp((v - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
