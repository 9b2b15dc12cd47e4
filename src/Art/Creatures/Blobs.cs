using System.Numerics;

namespace Brightoak.Art;

/// <summary>Slimes, leeches and floating eyes.</summary>
internal static class Blobs
{
    public static Anchors Slime(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x6FCF5A;
        var jelly = Tones.Rgb(coat);
        // It moves by squashing and stretching: volume stays the same.
        var hop = b.Walking * MathF.Max(0, MathF.Sin(b.Cycle));
        var squash =
            b.Walking * MathF.Max(0, -MathF.Sin(b.Cycle)) * 0.22f + b.Coil * 0.30f + b.Gather * 0.32f + b.Fall * 0.78f - b.Breath * 0.05f;
        var stretch = hop * 0.20f + b.Strike * 0.22f + b.Burst * 0.34f + b.Cheer * 0.25f;
        var high = (1 - squash) * (1 + stretch);
        var wide = MathF.Min(1 / MathF.Sqrt(high), 1.3f) * (1 - b.Fall * 0.12f);
        var lift = hop * 0.12f + b.Strike * 0.10f + b.Burst * 0.20f + b.Cheer * 0.18f;
        var root = ground.Child(0, lift, b.Strike * 0.22f - b.Coil * 0.05f, 0, b.Strike * 18 - b.Coil * 10);
        float rx = 0.30f * wide,
            ry = 0.27f * high;
        var face = new Tint(jelly, Surface.Gem, q => Features(q, rx, ry, jelly, b.Mood));
        var tint = new Tint(jelly, Surface.Gem, _ => new Vector4(jelly, 0.1f));
        var body = root.Child(0, ry * 0.86f, 0);
        m.Group(0.05f).Ball(body, rx, ry, rx * 0.95f, face);
        m.Cone(root.Child(0, 0.030f, 0), rx * 1.08f, rx * 0.9f, 0.022f, 0.02f, tint);
        m.Limb(
            body.Point(0, ry * 0.8f, 0),
            body.Point(MathF.Sin(b.Cycle) * 0.04f, ry * 1.24f, -0.04f - hop * 0.04f),
            0.10f * wide,
            0.02f,
            tint
        );
        m.Group();
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.9f + 0.6f);
            m.Ball(root.Point(sin * rx * 1.18f, 0.035f + (b.Burst + b.Strike) * 0.05f * i, cos * rx * 1.1f), 0.030f + 0.006f * i, tint);
        }

        if (f.Role == Role.Mage)
        {
            var hat = body.Child(0, ry * 0.86f, -0.02f, 0, -8, 7);
            m.Group(0.02f).Cone(hat, 0.20f, 0.18f, 0.008f, 0.014f, Paints.Of(f.Palette.Main));
            m.Limb(hat.Point(0, 0.01f, 0), hat.Point(0.04f, 0.25f, -0.05f), 0.12f, 0.014f, Paints.Of(f.Palette.Main));
            m.Group().Ring(hat.Child(0, 0.035f, 0), 0.125f, 0.015f, Paints.Of(0xFFC83D, Surface.Metal));
        }

        return new Anchors(body.Origin, body.Point(0, 0, rx), body.Point(0, ry * 0.5f, 0), body.Point(0, 0, rx * 1.1f));
    }

    private static Vector4 Features(Vector3 q, float rx, float ry, Vector3 jelly, Mood mood)
    {
        float x = MathF.Abs(q.X) / rx,
            y = q.Y / ry - 0.22f;
        if (q.Z < 0.02f)
        {
            return new Vector4(jelly, 0.1f);
        }

        float ex = (x - 0.34f) / 0.15f,
            ey = (y - 0.02f) / 0.24f;
        if (mood is Mood.Hurt or Mood.Out)
        {
            var cross = MathF.Abs(MathF.Abs(ex) - MathF.Abs(ey));
            if (cross < 0.30f && MathF.Abs(ex) < 0.9f)
            {
                return new Vector4(Tones.Rgb(0x20302A), 0.9f);
            }
        }
        else if (ex * ex + ey * ey < 1)
        {
            return new Vector4(ey > 0.1f && ex < 0.1f && ex > -0.7f ? Vector3.One : Tones.Rgb(0x20302A), 0.95f);
        }

        var open = mood is Mood.Calm ? 0.06f : 0.19f;
        float mx = q.X / rx / 0.20f,
            my = (y + 0.34f) / open;
        if (mx * mx + my * my < 1)
        {
            return new Vector4(my < -0.1f && open > 0.1f ? Tones.Rgb(0xE8607A) : Tones.Rgb(0x2E3A34), 0.9f);
        }

        // Bubbles inside.
        var bubble = MathF.Sin(q.X * 41 + 2) * MathF.Sin(q.Y * 37 + 1);
        return new Vector4(bubble > 0.93f ? Tones.Lift(jelly, 0.45f) : jelly, 0.12f);
    }

    public static Anchors Eye(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x9A5AA8;
        Tint skin = Paints.Of(coat, Surface.Skin),
            dark = new(Tones.Drop(Tones.Rgb(coat), 0.6f));
        var wave = b.Cycle + b.Time * 8 * (b.Coil + b.Strike + b.Gather + b.Burst + b.Cheer);
        var height = (0.46f + MathF.Sin(b.Cycle) * 0.03f + b.Cheer * 0.12f + b.Burst * 0.06f) * (1 - b.Fall) + 0.20f * b.Fall;
        var body = ground.Child(
            0,
            height,
            b.Strike * 0.14f - b.Coil * 0.10f,
            b.Burst * 12 * MathF.Sin(b.Time * 30),
            b.Walking * 8 + b.Strike * 14 - b.Coil * 16 - 6,
            -b.Fall * 70
        );
        const float R = 0.27f;
        var lid = b.Mood is Mood.Out or Mood.Hurt ? 0.10f : 0.62f - b.Gather * 0.30f + b.Burst * 0.08f;
        var iris = Tones.Rgb(f.Eyes ?? 0xF2B32E);
        var ball = new Tint(
            Tones.Rgb(coat),
            Surface.Skin,
            raw =>
            {
                var q = raw / R;
                var y = (q.Y - 0.12f) / lid;
                var x = q.X / 0.66f;
                var rim = x * x + y * y;
                if (q.Z < 0 || rim > 1.18f)
                {
                    return MouthOf(q, Tones.Rgb(coat), b.Mood);
                }

                var d = MathF.Sqrt(q.X * q.X + (q.Y - 0.12f) * (q.Y - 0.12f));
                return rim > 1 ? new Vector4(Tones.Rgb(0x2A1830), 0.8f)
                    : (q.X + 0.10f) * (q.X + 0.10f) + (q.Y - 0.26f) * (q.Y - 0.26f) < 0.006f ? Vector4.One
                    : MathF.Abs(q.X) < 0.06f + b.Burst * 0.08f && d < 0.25f ? new Vector4(Tones.Rgb(0x2A1830), 1)
                    : d < 0.32f ? new Vector4(d > 0.27f ? Tones.Ink(iris, 0.5f) : iris, 0.95f)
                    : new Vector4(1, 0.97f, 0.92f, 0.8f);
            }
        );
        m.Group(0.03f).Ball(body, R, R, R * 0.96f, ball);
        for (var i = 0; i < 7; i++)
        {
            // Small eyes on stalks.
            var a = (i / 6f * 2 - 1) * 1.5f;
            var (sin, cos) = MathF.SinCos(a);
            var sway = MathF.Sin(wave + i * 1.3f) * 0.03f;
            var tip = body.Point(sin * 0.40f + sway, 0.06f + cos * 0.38f, -0.06f + (i % 2) * 0.08f + b.Strike * 0.08f);
            m.Group(0.015f).Limb(body.Point(sin * 0.22f, 0.04f + cos * 0.20f, -0.05f), tip, 0.034f, 0.022f, skin);
            m.Group().Ball(tip, 0.046f, Paints.Of(0xFFF8EA, Surface.Gem));
            m.Ball(tip + new Vector3(0, 0, 0.030f), 0.024f, b.Burst > 0.2f ? Paints.Of(f.Palette.Glow, Surface.Glow) : dark);
        }

        if (b.Coil + b.Strike + b.Burst > 0.3f)
        {
            m.Group()
                .Ball(
                    body.Point(0, 0.03f, 0.33f + b.Strike * 0.12f),
                    0.03f + 0.05f * MathF.Max(b.Strike, b.Burst),
                    Paints.Of(f.Palette.Glow, Surface.Glow)
                );
        }

        return new Anchors(body.Origin, body.Point(0, 0.03f, 0.27f), body.Point(0, 0.2f, 0), body.Point(0, 0.03f, 0.34f));
    }

    private static Vector4 MouthOf(Vector3 q, Vector3 skin, Mood mood)
    {
        if (q.Z < 0)
        {
            return new Vector4(skin, 0);
        }

        var open = mood == Mood.Calm ? 0.07f : 0.16f;
        float x = q.X / 0.42f,
            y = (q.Y + 0.66f - q.X * q.X * 0.3f) / open;
        if (x * x + y * y > 1)
        {
            return new Vector4(skin, 0.1f);
        }

        var tooth = MathF.Abs(MathF.Abs(q.X) % 0.16f - 0.08f) * 2.2f < MathF.Abs(y) * open + 0.01f && MathF.Abs(y) > 0.25f;
        return new Vector4(tooth ? Tones.Rgb(0xFFF8EA) : Tones.Rgb(0x4A1830), 0.9f);
    }

    public static Anchors Leech(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0xB0486A;
        Tint skin = Paints.Of(coat, Surface.Skin),
            pale = new(Tones.Lift(Tones.Rgb(coat), 0.45f), Surface.Skin);
        var root = ground.Child(0, 0, b.Strike * 0.15f - b.Coil * 0.08f, 0, 0, -b.Fall * 80);
        var rise = 0.13f + b.Coil * 0.16f + b.Gather * 0.1f + b.Burst * 0.22f + b.Cheer * 0.2f - b.Strike * 0.04f + b.Breath * 0.01f;
        m.Group(0.05f);
        var head = Vector3.Zero;
        for (var i = 0; i < 6; i++)
        {
            var t = i / 5f;
            var arch = MathF.Abs(MathF.Sin(b.Cycle * 0.5f + t * 3)) * b.Walking * 0.10f;
            var at = root.Point(
                MathF.Sin(b.Cycle + t * 4) * 0.03f,
                0.07f + arch + t * t * rise * 1.5f,
                -0.26f + t * (0.40f + b.Strike * 0.12f)
            );
            m.Ball(at, 0.065f + 0.045f * MathF.Sin(0.5f + t * 2.2f), i % 2 == 0 ? skin : pale);
            head = at;
        }

        var facing = new Frame(head, root.Turn * Frame.Angles(0, -20 + b.Strike * 20, 0));
        var face = new Face(coat, f.Eyes ?? 0xFFE15A, b.Mood)
        {
            Shining = true,
            Blush = false,
            Fierce = 0.3f,
            EyeY = 0.15f,
            EyeHeight = 0.24f,
            Fangs = true,
        };
        m.Ball(facing.Child(0, 0.02f, 0.04f), 0.125f, 0.120f, 0.120f, face.On(0.122f));
        return new Anchors(root.Point(0, 0.12f, 0), facing.Point(0, 0, 0.15f), head, facing.Point(0, -0.04f, 0.18f));
    }
}
