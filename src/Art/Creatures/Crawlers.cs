using System.Numerics;

namespace Brightoak.Art;

/// <summary>Spiders, beetles and crabs.</summary>
internal static class Crawlers
{
    public static Anchors Spider(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x5B3A78;
        var mark = f.Skin == null ? 0xF2603Au : f.Palette.Glow;
        var shell = Paints.Of(coat);
        var light = Tones.Lift(Tones.Rgb(coat), 0.12f);
        var back = new Tint(
            light,
            Surface.Cloth,
            q =>
            {
                var stripe = MathF.Abs(MathF.Abs(q.X) - 0.075f + q.Z * 0.10f) < 0.024f && q.Y > 0 && MathF.Abs(q.Z) < 0.17f;
                return new Vector4(stripe ? Tones.Rgb(mark) : light, stripe ? 0.35f : 0);
            }
        );
        var (sin, cos) = MathF.SinCos(b.Cycle);
        var rear = MathF.Max(b.Coil, b.Strike * 0.35f);
        // In death it rolls onto its back and curls up its legs.
        var root = ground.Child(0, b.Fall * 0.36f, 0, b.Burst * 20 * MathF.Sin(b.Time * 40), 0, -MathF.Min(1, b.Fall * 1.5f) * 180);
        var body = root.Child(
            0,
            0.20f
                + b.Walking * sin * sin * 0.015f
                + b.Breath * 0.008f
                + rear * 0.06f
                + b.Burst * 0.05f
                + b.Cheer * 0.12f
                - b.Gather * 0.06f,
            0.06f + b.Strike * 0.15f - b.Coil * 0.08f,
            b.Walking * cos * 4,
            -rear * 26 + b.Strike * 20 + b.Gather * 12 - b.Burst * 10
        );
        var swell = 1 + b.Gather * 0.08f + b.Burst * 0.16f;
        m.Group(0.02f)
            .Ball(
                body.Child(0, 0.09f + b.Burst * 0.05f, -0.26f, 0, 14 + b.Burst * 30),
                0.215f * swell,
                0.195f * swell,
                0.235f * swell,
                back
            );
        m.Ball(body, 0.150f, 0.120f, 0.150f, shell);
        m.Ball(
            body.Child(0, 0.045f, 0.105f, 0, -12),
            0.135f,
            0.115f,
            0.105f,
            Eyes(Tones.Lift(light, 0.1f), b.Mood, Tones.Rgb(f.Eyes ?? 0xFF5A4A))
        );
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var bite = b.Strike * 0.05f;
            m.Group()
                .Limb(
                    body.Point(side * 0.045f, -0.03f, 0.19f),
                    body.Point(side * (0.035f + b.Coil * 0.04f), -0.12f - bite, 0.235f + bite),
                    0.034f,
                    0.006f,
                    Paints.Of(0xF3E6C8)
                );
            for (var leg = 0; leg < 4; leg++)
            {
                var phase = (leg + (side + 1) / 2) % 2 == 0 ? 1 : -1;
                var step = b.Walking * phase * cos * -0.16f;
                var up = b.Walking * MathF.Max(0, phase * sin) * 0.08f + b.Cheer * 0.1f;
                var front =
                    leg == 0 ? 1f
                    : leg == 1 ? 0.35f
                    : 0;
                var stab = front * b.Strike;
                up += front * b.Coil * 0.26f + stab * 0.02f;
                var (s, c) = MathF.SinCos(0.85f - leg * 0.54f + step + front * (b.Coil + b.Strike) * 0.35f);
                var curl = 1 - b.Fall * 0.62f;
                var knee = root.Point(
                    side * (0.12f + c * 0.22f * curl),
                    0.30f + up - b.Fall * 0.05f,
                    0.03f + s * 0.22f * curl + stab * 0.12f
                );
                var foot = root.Point(
                    side * (0.14f + c * 0.36f * curl * curl),
                    0.015f + up * 1.1f,
                    -0.02f + s * 0.40f * curl + front * b.Coil * 0.12f + stab * 0.22f
                );
                Leg(m, body.Point(side * 0.11f, 0.01f, 0.05f - leg * 0.045f), knee, foot, shell, Paints.Of(mark), 0.034f);
            }
        }

        return new Anchors(body.Origin, body.Point(0, -0.05f, 0.22f), body.Point(0, 0.05f, 0.12f), body.Point(0, -0.12f, 0.25f));
    }

    private static void Leg(Model m, Vector3 hip, Vector3 knee, Vector3 foot, Tint shell, Tint joint, float r)
    {
        var dark = new Tint(Tones.Drop(shell.Color, 0.6f));
        m.Group(0.012f).Limb(hip, knee, r, r * 0.9f, shell);
        m.Limb(knee, foot, r * 0.95f, r * 0.3f, dark);
        m.Ball(knee, r * 1.1f, joint);
    }

    private static Tint Eyes(Vector3 skin, Mood mood, Vector3 iris) =>
        new(
            skin,
            Surface.Skin,
            q =>
            {
                if (q.Z < 0)
                {
                    return new Vector4(skin, 0);
                }

                foreach (
                    var (x, y, r) in (ReadOnlySpan<(float, float, float)>)
                        [(0.047f, 0.005f, 0.038f), (0.100f, 0.030f, 0.024f), (0.036f, 0.070f, 0.020f)]
                )
                {
                    float dx = MathF.Abs(q.X) - x,
                        dy = q.Y - y,
                        d = MathF.Sqrt(dx * dx + dy * dy);
                    if (d <= r + 0.008f)
                    {
                        return d > r ? new Vector4(Tones.Rgb(0x24142E), 0.9f)
                            : mood is Mood.Out or Mood.Hurt ? new Vector4(Tones.Rgb(0x4A2A50), 0.9f)
                            : new Vector4(dx < -r * 0.1f && dy > r * 0.2f ? Vector3.One : iris, 1);
                    }
                }

                return new Vector4(skin, 0.2f);
            }
        );

    public static Anchors Beetle(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x3E8F6A;
        var (sin, cos) = MathF.SinCos(b.Cycle);
        var root = ground.Child(0, b.Fall * 0.30f, 0, 0, 0, -MathF.Min(1, b.Fall * 1.5f) * 180);
        var open = MathF.Max(b.Burst, b.Cheer) + b.Gather * 0.2f;
        var body = root.Child(
            0,
            0.17f + b.Breath * 0.006f + open * 0.08f - b.Coil * 0.03f,
            b.Strike * 0.20f - b.Coil * 0.08f,
            b.Walking * cos * 4,
            b.Coil * 14 - b.Strike * 16
        );
        var shell = new Tint(
            Tones.Rgb(coat),
            Surface.Gem,
            q => new Vector4(MathF.Abs(q.X) < 0.010f ? Tones.Ink(Tones.Rgb(coat), 0.7f) : Tones.Rgb(coat), 0)
        );
        Tint dark = new(Tones.Drop(Tones.Rgb(coat), 0.8f)),
            horn = Paints.Of(Palette.Bone);
        m.Group(0.02f).Ball(body.Child(0, 0, -0.08f), 0.20f, 0.12f, 0.25f, dark);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group()
                .Ball(
                    body.Child(side * (0.045f + open * 0.11f), 0.075f + open * 0.05f, -0.11f, -side * open * 38, 0, -side * open * 18),
                    0.185f,
                    0.145f,
                    0.255f,
                    shell
                );
            for (var leg = 0; leg < 3; leg++)
            {
                var phase = (leg + (side + 1) / 2) % 2 == 0 ? 1 : -1;
                var z = 0.14f - leg * 0.17f - b.Walking * phase * cos * 0.07f;
                var up = b.Walking * MathF.Max(0, phase * sin) * 0.06f;
                var curl = 1 - b.Fall * 0.5f;
                Leg(
                    m,
                    body.Point(side * 0.14f, -0.03f, 0.10f - leg * 0.13f),
                    root.Point(side * 0.28f * curl, 0.15f + up, z),
                    root.Point(side * 0.34f * curl * curl, 0.015f + up, z * 1.25f),
                    dark,
                    shell,
                    0.032f
                );
            }
        }

        var head = body.Child(0, 0.02f, 0.20f, 0, -b.Strike * 24 + b.Coil * 12);
        m.Group(0.02f).Ball(head, 0.125f, 0.10f, 0.11f, Eyes(dark.Color, b.Mood, Tones.Rgb(f.Eyes ?? 0xFFD84A)));
        m.Group(0.012f).Limb(head.Point(0, 0.05f, 0.06f), head.Point(0, 0.17f, 0.20f), 0.045f, 0.030f, horn);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(head.Point(0, 0.17f, 0.20f), head.Point(side * 0.075f, 0.27f, 0.25f), 0.030f, 0.008f, horn);
            m.Limb(
                head.Point(side * 0.06f, -0.03f, 0.09f),
                head.Point(side * (0.04f + b.Coil * 0.05f), -0.05f, 0.19f),
                0.022f,
                0.006f,
                horn
            );
        }

        return new Anchors(body.Origin, head.Point(0, 0.1f, 0.15f), head.Origin, head.Point(0, 0.27f, 0.25f));
    }

    public static Anchors Crab(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0xE8643C;
        Tint shell = Paints.Of(coat, Surface.Skin),
            pale = new(Tones.Lift(Tones.Rgb(coat), 0.55f), Surface.Skin),
            dark = new(Tones.Drop(Tones.Rgb(coat), 0.5f));
        var (sin, cos) = MathF.SinCos(b.Cycle);
        var root = ground.Child(0, b.Fall * 0.28f, 0, 0, 0, -MathF.Min(1, b.Fall * 1.5f) * 180);
        var body = root.Child(
            b.Walking * cos * 0.02f,
            0.20f + b.Breath * 0.008f + b.Cheer * 0.14f + b.Burst * 0.08f - b.Gather * 0.06f,
            b.Strike * 0.10f,
            0,
            b.Strike * 12,
            b.Walking * sin * 5
        );
        m.Group(0.03f).Ball(body, 0.26f, 0.145f, 0.19f, shell);
        m.Ball(body.Child(0, -0.04f, 0.03f), 0.225f, 0.10f, 0.17f, pale);
        m.Group(0.01f);
        for (var i = -2; i <= 2; i++)
        {
            m.Ball(body.Point(i * 0.085f, 0.125f - MathF.Abs(i) * 0.018f, -0.03f), 0.026f, pale);
        }

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group(0.01f).Limb(body.Point(side * 0.07f, 0.08f, 0.13f), body.Point(side * 0.085f, 0.22f, 0.16f), 0.020f, 0.020f, shell);
            m.Group()
                .Ball(body.Child(side * 0.085f, 0.24f, 0.165f), 0.042f, 0.042f, 0.042f, b.Mood is Mood.Out or Mood.Hurt ? dark : Eyeball());
            for (var leg = 0; leg < 3; leg++)
            {
                var phase = (leg + (side + 1) / 2) % 2 == 0 ? 1 : -1;
                var up = b.Walking * MathF.Max(0, phase * sin) * 0.07f;
                var x = 0.40f + b.Walking * phase * cos * 0.05f - b.Fall * 0.2f;
                Leg(
                    m,
                    body.Point(side * 0.20f, -0.03f, 0.04f - leg * 0.08f),
                    root.Point(side * 0.33f, 0.20f + up, 0.05f - leg * 0.13f),
                    root.Point(side * x, 0.015f + up, 0.06f - leg * 0.17f),
                    shell,
                    shell,
                    0.032f
                );
            }

            var snap = side < 0 ? MathF.Max(b.Coil, b.Burst) : b.Burst + b.Coil * 0.3f;
            var reach = side < 0 ? b.Strike : b.Strike * 0.4f;
            var claw = body.Child(
                side * (0.30f + snap * 0.03f),
                0.02f + snap * 0.22f + b.Cheer * 0.2f,
                0.19f + reach * 0.18f,
                side * (14 - reach * 30),
                -snap * 40,
                -side * 12
            );
            m.Group(0.02f).Limb(body.Point(side * 0.20f, 0.01f, 0.08f), claw.Origin, 0.045f, 0.050f, shell);
            m.Ball(claw.Child(0, 0, 0.04f), 0.085f, 0.075f, 0.10f, shell);
            var gape = 0.25f + snap * 0.5f - reach * 0.2f;
            m.Group(0.015f).Limb(claw.Point(0.03f, 0.02f, 0.09f), claw.Point(0.03f + gape * 0.09f, 0.03f, 0.24f), 0.050f, 0.014f, shell);
            m.Limb(claw.Point(-0.03f, 0.01f, 0.09f), claw.Point(-0.03f - gape * 0.09f, 0.01f, 0.22f), 0.042f, 0.012f, pale);
        }

        return new Anchors(body.Origin, body.Point(-0.3f, 0.05f, 0.25f), body.Point(0, 0.2f, 0.12f), body.Point(-0.3f, 0.05f, 0.42f));
    }

    private static Tint Eyeball() =>
        new(
            Vector3.One,
            Surface.Gem,
            q => q.Z > 0 && q.X * q.X + q.Y * q.Y < 0.0005f ? new Vector4(Tones.Rgb(0x2A1830), 0.9f) : new Vector4(1, 1, 1, 0.6f)
        );
}
