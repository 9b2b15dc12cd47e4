using System.Numerics;
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>What spells put into the battle, in their own colours and frame by frame: "explosion_0" to "explosion_9" and so on.</summary>
internal static class SpellSprites
{
    private const float Scale = 160;

    private static readonly Dictionary<string, (int Frames, Func<float, Bitmap> Draw)> s_makers = new()
    {
        ["explosion"] = (10, t => Stand(Explosion(t, Palette.Of(Element.Fire), 0x8A8098))),
        ["frost_explosion"] = (10, t => Stand(Explosion(t, Palette.Of(Element.Water), 0xD4EEF8))),
        ["dark_explosion"] = (10, t => Stand(Explosion(t, Palette.Of(Element.Shadow), 0x6A5298))),
        ["tornado"] = (8, t => Stand(Tornado(t))),
        ["campfire"] = (6, t => Stand(Fire(t))),
        ["spikes"] = (6, t => Stand(Spikes(t))),
        ["ice_block"] = (1, _ => Stand(IceBlock()).Faded(0.7f)),
        ["trap"] = (6, t => Stand(Trap(t))),
        ["stun_stars"] = (8, t => Stand(StunStars(t))),
        ["meteor"] = (4, t => Stand(Meteor(t))),
        ["splash"] = (7, t => Stand(Splash(t))),
        ["strike"] = (4, Strike),
        ["wave"] = (4, Wave),
        ["oasis"] = (1, _ => Oasis()),
        ["dome"] = (1, _ => Dome()),
    };

    public static IEnumerable<string> Names =>
        s_makers.SelectMany(m => m.Value.Frames == 1 ? [m.Key] : Enumerable.Range(0, m.Value.Frames).Select(i => $"{m.Key}_{i}"));

    public static Bitmap? Draw(string name)
    {
        if (s_makers.TryGetValue(name, out var single))
        {
            return single.Draw(0);
        }

        var cut = name.LastIndexOf('_');
        return
            cut > 0
            && int.TryParse(name[(cut + 1)..], out var frame)
            && s_makers.TryGetValue(name[..cut], out var maker)
            && frame < maker.Frames
            ? maker.Draw(frame / (float)maker.Frames)
            : null;
    }

    private static Bitmap Stand(Model model) =>
        Rasterizer.Draw(
            model,
            new View(Scale)
            {
                Elevation = 33,
                Outline = 2.2f,
                InnerLine = 1.1f,
            }
        );

    /// <summary>A flash, a ball of fire that swells, and smoke that breaks up.</summary>
    private static Model Explosion(float t, Palette c, uint smokeColor)
    {
        var m = new Model();
        var smoke = t > 0.45f;
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var ring = i == 0 ? 0 : 0.10f + 0.22f * MathF.Sqrt(t) + 0.05f * (i % 3);
            var size =
                (0.08f + 0.32f * Tones.Step(-0.05f, 0.45f, t))
                * (i == 0 ? 1.15f : 0.72f + 0.08f * (i % 3))
                * (1 - Tones.Step(0.45f, 1.02f, t) * 0.9f);
            var at = new Vector3(sin * ring, 0.22f + t * 0.34f + 0.10f * (i % 4) * t, cos * ring * 0.8f);
            var tint =
                !smoke ? Paints.Of(i % 2 == 0 ? c.Glow : c.Second, Surface.Glow)
                : i % 3 == 0 && t < 0.7f ? Paints.Of(c.Main, Surface.Glow)
                : i % 2 == 0 ? Paints.Of(smokeColor)
                : new Tint(Tones.Drop(Tones.Rgb(smokeColor), 0.3f));
            m.Group(smoke ? 0.02f : 0.06f).Ball(at, size, tint);
        }

        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8 + 0.3f);
            var away = 0.22f + t * 0.55f;
            m.Group()
                .Ball(
                    new Vector3(sin * away, 0.12f + 1.3f * t * (1 - t), cos * away * 0.8f),
                    0.036f * (1 - t * 0.8f),
                    Paints.Of(c.Second, t < 0.5f ? Surface.Glow : Surface.Cloth)
                );
        }

        return m;
    }

    private static Model Tornado(float t)
    {
        var m = new Model();
        Tint wind = Paints.Of(0x9FD4EA),
            pale = Paints.Of(0xF2FBFF);
        var turn = t * MathF.Tau;
        for (var i = 0; i < 8; i++)
        {
            var r = 0.07f + i * 0.042f + i * i * 0.0018f;
            var (sin, cos) = MathF.SinCos(turn + i * 0.9f);
            var layer = Frame.World.Child(sin * 0.035f, 0.04f + i * 0.125f, cos * 0.035f, 0, cos * 9, sin * 9);
            m.Group().Cone(layer, r * 0.84f, r, 0.028f, 0.026f, i % 2 == 0 ? wind : pale);
            if (i is 2 or 4 or 6)
            {
                var (s, c) = MathF.SinCos(turn * 2 + i * 2.1f);
                m.Box(
                    Frame.World.Child(s * (r + 0.10f), 0.08f + i * 0.125f, c * (r + 0.10f), i * 40, i * 30),
                    0.034f,
                    0.024f,
                    0.028f,
                    0.010f,
                    Paints.Of(i == 4 ? 0x7DBB4Eu : 0xA8845Au)
                );
            }

            if (i < 7)
                continue;
            // One looks into it from above.
            m.Group().Cone(layer.Child(0, 0.052f, 0), r * 0.86f, r * 0.86f, 0.004f, 0.002f, Paints.Of(0x6FB0CE));
            m.Group().Cone(layer.Child(sin * 0.03f, 0.060f, cos * 0.03f), r * 0.56f, r * 0.56f, 0.004f, 0.002f, Paints.Of(0x4F8FB4));
        }

        return m;
    }

    private static Model Fire(float t)
    {
        var m = new Model();
        var turn = t * MathF.Tau;
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var ring = i == 0 ? 0 : 0.14f;
            var high = (i == 0 ? 0.50f : 0.26f + 0.04f * (i % 3)) * (1 + 0.18f * MathF.Sin(turn + i * 1.9f));
            var foot = new Vector3(sin * ring, 0.05f, cos * ring);
            var tint = Paints.Of(
                i == 0 ? 0xFFD84Au
                    : i % 2 == 0 ? 0xFF9A2Eu
                    : 0xF2602Eu,
                Surface.Glow
            );
            m.Group(0.03f).Limb(foot, foot + new Vector3(MathF.Sin(turn + i) * 0.04f, high, 0), 0.095f, 0.010f, tint);
        }

        return m;
    }

    /// <summary>Ice that shoots out of the ground and melts away.</summary>
    private static Model Spikes(float t)
    {
        var m = new Model();
        var grown = Tones.Step(-0.15f, 0.3f, t) * (1 - Tones.Step(0.7f, 1.05f, t) * 0.8f);
        Tint ice = Paints.Of(0x9FE2FF, Surface.Gem),
            pale = Paints.Of(0xDDF6FF, Surface.Gem);
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var ring = i == 0 ? 0 : 0.13f + 0.05f * (i % 3);
            var high = (i == 0 ? 0.62f : 0.30f + 0.09f * (i % 3)) * grown;
            m.Group(0.01f)
                .Limb(
                    new Vector3(sin * ring, 0.02f, cos * ring),
                    new Vector3(sin * ring * 1.7f, high, cos * ring * 1.7f),
                    0.080f * MathF.Sqrt(grown),
                    0.006f,
                    i % 2 == 0 ? ice : pale
                );
        }

        return m;
    }

    private static Model IceBlock()
    {
        var m = new Model();
        var ice = Paints.Of(0xA9E4FF, Surface.Gem);
        m.Group(0.03f).Box(Frame.World.Child(0, 0.40f, 0, 14), 0.27f, 0.40f, 0.22f, 0.05f, ice, 0.18f);
        m.Box(Frame.World.Child(0.22f, 0.18f, 0.10f, 40, 0, -12), 0.12f, 0.19f, 0.11f, 0.04f, ice, 0.3f);
        m.Box(Frame.World.Child(-0.22f, 0.14f, 0.12f, 20, 0, 14), 0.11f, 0.15f, 0.10f, 0.04f, ice, 0.3f);
        return m;
    }

    /// <summary>Iron jaws that snap shut.</summary>
    private static Model Trap(float t)
    {
        var m = new Model();
        Tint iron = Paints.Of(0x7C7894, Surface.Metal),
            steel = Paints.Of(0xD4DEEC, Surface.Metal);
        var shut = Tones.Step(0.1f, 0.55f, t) * 78;
        m.Group().Cone(Frame.World.Child(0, 0.03f, 0), 0.11f, 0.10f, 0.018f, 0.01f, Paints.Of(0xB34DF0, Surface.Gem));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var jaw = Frame.World.Child(0, 0.05f, 0, side < 0 ? 180 : 0, 90 - shut);
            m.Group().Arc(jaw, 0.30f, 0.026f, 88, iron);
            for (var i = -3; i <= 3; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 0.42f);
                m.Limb(jaw.Point(sin * 0.30f, cos * 0.30f, 0), jaw.Point(sin * 0.27f, cos * 0.27f, -0.12f), 0.030f, 0.005f, steel);
            }
        }

        return m;
    }

    /// <summary>Circles above a head; the pivot is the middle of the ring.</summary>
    private static Model StunStars(float t)
    {
        var m = new Model();
        var gold = Paints.Of(0xFFD23E, Surface.Metal);
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos((t / 3 + i / 3f) * MathF.Tau);
            m.Group(0.012f);
            for (var k = 0; k < 5; k++)
            {
                var (s, c) = MathF.SinCos(k * MathF.Tau / 5);
                var center = new Vector3(sin * 0.24f, 0, cos * 0.24f);
                m.Limb(center, center + new Vector3(s * 0.075f, c * 0.075f, 0), 0.038f, 0.010f, gold);
            }
        }

        return m;
    }

    private static Model Meteor(float t)
    {
        var m = new Model();
        var turn = t * MathF.Tau;
        m.Group(0.02f).Ball(new Vector3(0, 0.20f, 0), 0.19f, Paints.Of(0xFF7A2A, Surface.Glow));
        m.Group(0.02f).Ball(new Vector3(0.01f, 0.19f, 0.09f), 0.125f, Paints.Of(0xFFE27A, Surface.Glow));
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.05f);
            var high = 0.62f + 0.12f * MathF.Sin(turn + i * 2);
            m.Group(0.04f)
                .Limb(
                    new Vector3(sin * 0.12f, 0.24f, cos * 0.12f - 0.05f),
                    new Vector3(sin * 0.10f, 0.24f + high, cos * 0.05f - 0.08f),
                    0.095f,
                    0.008f,
                    Paints.Of(i % 2 == 0 ? 0xFFB52Eu : 0xF2602Eu, Surface.Glow)
                );
        }

        return m;
    }

    private static Model Splash(float t)
    {
        var m = new Model();
        Tint water = Paints.Of(0x55B8EA, Surface.Gem),
            foam = Paints.Of(0xE9FBFF);
        m.Group().Ring(Frame.World.Child(0, 0.02f, 0), 0.10f + t * 0.30f, 0.028f * (1 - t * 0.7f), foam);
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            var away = 0.08f + t * 0.26f;
            var high = 0.05f + (0.9f + 0.3f * (i % 2)) * t * (1 - t) * 1.4f;
            m.Group(0.02f).Ball(new Vector3(sin * away, high, cos * away), 0.055f * (1 - t * 0.7f), i % 3 == 0 ? foam : water);
        }

        return m;
    }

    /// <summary>Lightning from the sky down to the pivot.</summary>
    private static Bitmap Strike(float t)
    {
        const int Width = 128;
        const int Height = 448;
        var hash = StableHash.Of("strike" + t);
        var line = new System.Text.StringBuilder("M64 0");
        for (var y = 48; y < Height - 30; y += 44)
        {
            line.Append(System.Globalization.CultureInfo.InvariantCulture, $"L{64 + hash.Pick("x" + y, 60) - 30} {y}");
        }

        line.Append($"L64 {Height - 22}");
        var painted = Bitmap.Paint(
            Width,
            Height,
            canvas =>
            {
                Pen.Line(canvas, line.ToString(), Pen.Hex(0x7FD8FF, 130), 26, 7);
                Pen.Line(canvas, line.ToString(), Pen.Hex(0xFFE96A), 12);
                Pen.Line(canvas, line.ToString(), SKColors.White, 6);
                Pen.Line(canvas, $"M50 {Height - 22}h28", SKColors.White.WithAlpha(200), 20, 6);
            }
        );
        return new Bitmap(Width, Height, painted.Pixels) { Pivot = new Vector2(64, Height - 22) };
    }

    /// <summary>A wall of water that runs upwards; seen from above, so that it may be turned.</summary>
    private static Bitmap Wave(float t) =>
        Bitmap.Paint(
            256,
            144,
            canvas =>
            {
                canvas.Translate(128, 0);
                Pen.Shape(canvas, "M-118 96Q-70 14 0 14Q70 14 118 96Q60 62 0 62Q-60 62 -118 96Z", Pen.Hex(0x2F7FDB), 6);
                Pen.Shape(canvas, "M-104 82Q-62 24 0 24Q62 24 104 82Q56 50 0 50Q-56 50 -104 82Z", Pen.Hex(0x55B8EA));
                for (var i = -5; i <= 5; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * 0.27f);
                    Pen.Line(
                        canvas,
                        $"M{sin * 92} {100 - cos * 62 - 4 * MathF.Sin(t * MathF.Tau + i)}v16",
                        SKColors.White.WithAlpha(110),
                        5
                    );
                }

                // Foam: many bubbles that run into each other, first their shaded side.
                foreach (
                    var (color, down, less) in (ReadOnlySpan<(SKColor, float, float)>)[(Pen.Hex(0xA9DDF7), 5, 0), (SKColors.White, 0, 1)]
                )
                {
                    for (var i = -13; i <= 13; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * 0.113f);
                        var swell = MathF.Sin(t * MathF.Tau + i * 2.4f);
                        var size = 20 - MathF.Abs(i) * 0.75f + 4 * swell - less;
                        Pen.Line(canvas, $"M{sin * 106} {112 - cos * 92 + down + 2 * MathF.Cos(i * 4.1f)}h0.1", color, size);
                    }
                }
            }
        );

    private static Bitmap Oasis() =>
        Bitmap.Paint(
            352,
            224,
            canvas =>
            {
                Pen.Shape(
                    canvas,
                    "M176 14C290 10 342 60 334 116C326 186 246 212 168 208C76 206 12 170 18 108C24 44 90 16 176 14Z",
                    Pen.Hex(0xC3E27A)
                );
                Pen.Shape(
                    canvas,
                    "M176 24C280 20 330 64 322 114C314 178 240 200 168 196C84 194 26 162 30 108C34 50 96 26 176 24Z",
                    Pen.Hex(0xF2E2AE)
                );
                Pen.Shape(
                    canvas,
                    "M176 40C264 36 308 72 300 116C292 166 230 184 168 180C96 178 48 152 52 108C56 60 108 42 176 40Z",
                    Pen.Hex(0xE9FBFF)
                );
                Pen.Shape(
                    canvas,
                    "M176 48C258 44 300 78 292 118C284 162 228 178 168 174C100 172 56 150 60 110C64 68 112 50 176 48Z",
                    Pen.Hex(0x6FE0C8)
                );
                Pen.Shape(
                    canvas,
                    "M180 66C244 64 276 88 270 118C264 150 220 162 170 158C116 156 84 142 86 112C88 82 124 68 180 66Z",
                    Pen.Hex(0x3FC4B4)
                );
                Pen.Line(
                    canvas,
                    "M120 92Q132 102 144 92M196 134Q210 144 224 134M214 90Q224 98 234 90",
                    SKColors.White.WithAlpha(180),
                    4.5f
                );
            }
        );

    /// <summary>A bubble of protection around somebody.</summary>
    private static Bitmap Dome() =>
        Bitmap.Paint(
            224,
            224,
            canvas =>
            {
                using var fade = SKShader.CreateRadialGradient(
                    new SKPoint(112, 118),
                    104,
                    [SKColors.White.WithAlpha(15), SKColors.White.WithAlpha(45), SKColors.White.WithAlpha(190)],
                    [0, 0.72f, 1],
                    SKShaderTileMode.Clamp
                );
                Pen.Shape(canvas, "M216 112A104 104 0 1 1 216 111.9Z", SKColors.White, 0, fade);
                Pen.Line(canvas, "M214 112A102 102 0 1 1 214 111.9Z", SKColors.White.WithAlpha(220), 4);
                Pen.Line(canvas, "M44 84A76 76 0 0 1 84 44M36 104V105", SKColors.White.WithAlpha(210), 10);
            }
        );
}
