using System.Numerics;

namespace Brightoak.Art;

/// <summary>Faces are painted onto the head by position, so they wrap around it in every direction.</summary>
internal sealed record Face(uint Skin, uint Iris, Mood Mood)
{
    /// <summary>Faces stay readable under hats and hoods: they take only part of the shadow.</summary>
    private const float Bright = 0.42f;
    private static readonly Vector3 s_ink = Tones.Rgb(0x2A1830);

    public float EyeX { get; init; } = 0.37f;
    public float EyeY { get; init; } = -0.10f;
    public float EyeWidth { get; init; } = 0.205f;
    public float EyeHeight { get; init; } = 0.31f;

    /// <summary>Positive brows look fierce, negative ones gentle.</summary>
    public float Fierce { get; init; } = 0.12f;
    public uint Brow { get; init; } = 0x5A3423;
    public uint White { get; init; } = 0xFFFFFF;
    public bool Blush { get; init; } = true;
    public bool Fangs { get; init; }
    public bool Skull { get; init; }

    /// <summary>Eyes without white or pupil that shine in the colour of the iris.</summary>
    public bool Shining { get; init; }

    /// <summary>Returns a paint for a head of the given radius.</summary>
    public Tint On(float radius)
    {
        var skin = Tones.Rgb(Skin);
        return new Tint(skin, Surface.Skin, q => Paint(q / radius, skin));
    }

    private Vector4 Paint(Vector3 q, Vector3 skin)
    {
        if (q.Z < 0.05f)
        {
            return new Vector4(skin, 0);
        }

        var side = MathF.Abs(q.X);
        if (Skull)
        {
            return PaintSkull(side, q.Y, skin);
        }

        return PaintEye(q.X, side, q.Y) ?? PaintMouth(q.X, side, q.Y + 0.52f, skin) ?? PaintCheek(side, q.Y, skin);
    }

    private Vector4? PaintEye(float u, float side, float v)
    {
        float x = side - EyeX,
            y = v - EyeY;
        if (Mood is Mood.Hurt or Mood.Out or Mood.Joy)
        {
            // Shut: squeezed, crossed out or laughing.
            var line = Mood switch
            {
                Mood.Hurt => MathF.Abs(MathF.Abs(y) - (x + 0.13f) * 0.55f),
                Mood.Out => MathF.Abs(MathF.Abs(x) - MathF.Abs(y)),
                _ => MathF.Abs(y - 0.07f + x * x * 5.5f),
            };
            if (line < 0.047f && MathF.Abs(x) < 0.16f && MathF.Abs(y) < 0.15f)
            {
                return new Vector4(s_ink, 0.9f);
            }
        }
        else if (In(x, y, EyeWidth, EyeHeight) < 1)
        {
            return PaintOpenEye(u, x, y);
        }
        else if (y > -0.08f && In(x, y - 0.03f, EyeWidth * 1.18f, EyeHeight * 1.10f) < 1)
        {
            return new Vector4(s_ink, 0.85f);
        }

        var brow = v - (EyeY + EyeHeight + 0.13f) - x * Fierce * 2.2f - (Mood == Mood.Shout ? -0.03f : 0);
        return MathF.Abs(brow) < 0.05f - MathF.Abs(x) * 0.10f && MathF.Abs(x) < 0.20f ? new Vector4(Tones.Rgb(Brow), 0.6f) : null;
    }

    private Vector4 PaintOpenEye(float u, float x, float y)
    {
        var tone = Tones.Rgb(Iris);
        if (Shining)
        {
            return new Vector4(Vector3.Lerp(Vector3.One, tone, MathF.Min(1, In(x, y, EyeWidth, EyeHeight) * 1.5f)), 1);
        }

        if (In(u - MathF.Sign(u) * EyeX + 0.055f, y - EyeHeight * 0.42f, 0.062f, 0.075f) < 1)
        {
            return Vector4.One;
        }

        var iris = In(x + 0.035f, y + 0.01f, EyeWidth * 0.74f, EyeHeight * 0.82f);
        if (iris < 1)
        {
            return new Vector4(
                iris < 0.30f ? s_ink
                    : y > 0.02f ? Tones.Ink(tone, 0.55f)
                    : Tones.Lift(tone, 0.15f),
                0.9f
            );
        }

        var white = Tones.Rgb(White);
        return new Vector4(y > EyeHeight * 0.45f ? white * new Vector3(0.74f, 0.74f, 0.86f) : white, 0.85f);
    }

    private Vector4? PaintMouth(float u, float side, float m, Vector3 skin)
    {
        if (Mood is Mood.Shout or Mood.Hurt or Mood.Joy)
        {
            // A laughing mouth is flat above.
            var open =
                Mood == Mood.Joy && m > 0.05f
                    ? 9
                    : In(u, m - (Mood == Mood.Joy ? 0.05f : 0), Mood == Mood.Joy ? 0.20f : 0.15f, Mood == Mood.Joy ? 0.19f : 0.12f);
            if (open < 1)
            {
                return m > (Mood == Mood.Joy ? 0.01f : 0.045f)
                    ? new Vector4(1, 0.97f, 0.92f, 0.8f)
                    : new Vector4(0.62f, 0.16f, 0.20f, 0.8f);
            }

            if (open < 1.5f)
            {
                return new Vector4(Tones.Ink(skin, 0.8f), 0.7f);
            }
        }
        else if (MathF.Abs(m - side * side * 2.2f) < 0.032f && side < 0.19f)
        {
            return new Vector4(Tones.Ink(skin, 0.75f), 0.8f);
        }

        var fang = Fangs && side is > 0.06f and < 0.18f && m > -0.02f && m < 0.16f - MathF.Abs(side - 0.12f) * 2.6f;
        return fang ? new Vector4(1, 0.97f, 0.86f, 0.9f) : null;
    }

    private Vector4 PaintCheek(float side, float v, Vector3 skin)
    {
        var cheek = Blush ? In(side - 0.58f, v + 0.36f, 0.17f, 0.11f) : 9;
        return new Vector4(cheek < 1 ? Vector3.Lerp(skin, new Vector3(1, 0.45f, 0.42f), 0.45f * (1 - cheek * cheek)) : skin, Bright);
    }

    private Vector4 PaintSkull(float side, float v, Vector3 bone)
    {
        var socket = In(side - 0.36f, v + 0.06f, 0.235f, 0.27f);
        if (socket < 1)
        {
            var spark = Mood == Mood.Out ? 9 : In(side - 0.34f, v + 0.06f, 0.10f, 0.12f);
            return spark < 0.4f ? new Vector4(1, 1, 0.85f, 1)
                : spark < 1 ? new Vector4(Tones.Rgb(Iris), 1)
                : new Vector4(0.17f, 0.10f, 0.20f, 0.9f);
        }

        if (v < -0.28f && v > -0.44f && side < 0.09f * (-0.24f - v) * 8)
        {
            return new Vector4(0.25f, 0.15f, 0.24f, 0.8f);
        }

        var gap = v < -0.56f && v > -0.80f && side < 0.42f && MathF.Abs(side % 0.15f - 0.075f) > 0.052f;
        return gap ? new Vector4(0.36f, 0.24f, 0.30f, 0.7f) : new Vector4(bone, 0);
    }

    /// <summary>Below one inside an ellipse, growing outwards.</summary>
    private static float In(float x, float y, float rx, float ry) => x * x / (rx * rx) + y * y / (ry * ry);
}
