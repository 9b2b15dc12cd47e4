using System.Numerics;

namespace Brightoak.Art;

/// <summary>Walking trees and mushrooms, and tentacle plants that stay where they grow.</summary>
internal static class Plants
{
    public static Anchors Tentacle(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x5FA84A;
        Tint stem = Paints.Of(coat, Surface.Skin),
            pale = new(Tones.Lift(Tones.Rgb(coat), 0.5f), Surface.Skin),
            bloom = Paints.Of(f.Skin == null ? 0xD8487Au : f.Palette.Main);
        var wave = b.Cycle + b.Time * 5 * (b.Gather + b.Burst + b.Cheer);
        var left = 1 - b.Fall * 0.75f;
        m.Group(0.04f);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            m.Limb(
                ground.Point(sin * 0.06f, 0.05f, cos * 0.06f),
                ground.Point(sin * 0.27f, 0.03f, cos * 0.27f),
                0.07f,
                0.02f,
                Paints.Of(0x3F7A3A)
            );
        }

        // The long stem whips back, then forward.
        var bend = b.Strike * 0.95f - b.Coil * 0.75f - b.Fall * 0.9f + MathF.Sin(wave) * 0.10f;
        var at = ground.Point(0, 0.04f, 0);
        var angle = 0f;
        m.Group(0.04f);
        for (var i = 0; i < 8; i++)
        {
            angle += bend * 0.30f + MathF.Sin(wave + i * 0.7f) * 0.09f;
            var next =
                at
                + ground.Direction(new Vector3(MathF.Sin(wave + i * 0.6f) * 0.018f, MathF.Cos(angle) * 0.105f, MathF.Sin(angle) * 0.105f))
                    * left;
            m.Limb(at, next, 0.088f - i * 0.006f, 0.082f - i * 0.006f, i % 2 == 0 ? stem : pale);
            at = next;
        }

        var open = 0.35f + MathF.Max(b.Burst, MathF.Max(b.Coil, b.Strike)) * 0.65f;
        var head = new Frame(at, ground.Turn * Frame.Angles(0, angle * 57 * 0.6f, 0));
        m.Group(0.02f);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            m.Limb(
                head.Point(0, 0.02f, 0.02f),
                head.Point(sin * 0.20f * open, 0.20f + cos * 0.05f - 0.10f * open, 0.06f + cos * 0.20f * open),
                0.070f,
                0.030f,
                bloom
            );
        }

        m.Group().Ball(head.Point(0, 0.08f, 0.03f), 0.062f, Paints.Of(f.Palette.Glow, b.Burst > 0.2f ? Surface.Glow : Surface.Gem));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var lash = MathF.Sin(wave + side) * 0.05f;
            var tip = ground.Point(
                side * (0.40f - b.Strike * 0.1f),
                0.22f + lash + b.Gather * 0.1f + b.Burst * 0.2f,
                0.12f + b.Strike * 0.2f
            );
            m.Group(0.03f).Limb(ground.Point(side * 0.08f, 0.06f, 0.04f), ground.Point(side * 0.26f, 0.09f, 0.08f), 0.055f, 0.042f, stem);
            m.Limb(
                ground.Point(side * 0.26f, 0.09f, 0.08f),
                Vector3.Lerp(ground.Point(side * 0.30f, 0.03f, 0.1f), tip, left),
                0.042f,
                0.012f,
                pale
            );
        }

        return new Anchors(ground.Point(0, 0.3f, 0), at, head.Origin, head.Point(0, 0.2f, 0.05f));
    }

    public static Anchors Treant(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        Tint bark = Paints.Of(f.Skin ?? 0x8C5A3A),
            leaf = Paints.Of(f.Palette.Main),
            pale = Paints.Of(f.Palette.Second);
        var (sin, cos) = MathF.SinCos(b.Cycle);
        var root = ground.Child(0, b.Fall * 0.16f, 0, 0, -b.Fall * b.Fall * 84);
        var sway = b.Walking * cos * 5;
        var body = root.Child(
            0,
            0.30f + b.Breath * 0.006f + b.Cheer * 0.10f - b.Gather * 0.05f,
            0,
            sway,
            b.Strike * 20 - b.Coil * 12 + b.Walking * 4,
            b.Walking * sin * 4
        );
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var up = b.Walking * MathF.Max(0, side * -sin) * 0.09f + b.Cheer * 0.08f;
            var foot = root.Point(side * 0.13f, 0.05f + up, side * cos * b.Walking * 0.13f);
            m.Group(0.04f).Limb(body.Point(side * 0.09f, 0, 0), foot, 0.095f, 0.075f, bark);
            for (var toe = -1; toe <= 1; toe++)
            {
                m.Limb(foot, foot + root.Direction(new Vector3(toe * 0.07f, -0.03f, 0.10f)), 0.05f, 0.018f, bark);
            }
        }

        var face = new Face(f.Skin ?? 0x8C5A3A, f.Eyes ?? f.Palette.Glow, b.Mood)
        {
            Shining = true,
            Blush = false,
            Brow = 0x4A2E1E,
            Fierce = 0.3f,
            EyeWidth = 0.17f,
            EyeHeight = 0.18f,
            EyeY = 0.12f,
        };
        m.Group(0.05f).Limb(body.Point(0, 0.02f, 0), body.Point(0, 0.42f, 0), 0.185f, 0.165f, bark);
        m.Ball(body.Child(0, 0.40f, 0.02f), 0.195f, 0.190f, 0.180f, face.On(0.19f));
        m.Limb(body.Point(0, 0.36f, 0.17f), body.Point(0, 0.34f, 0.27f), 0.04f, 0.02f, bark);
        for (var i = 0; i < 7; i++)
        {
            var (s, c) = MathF.SinCos(i * 2.4f);
            var ring = i == 0 ? 0 : 0.19f;
            m.Group().Ball(body.Point(s * ring, 0.70f + (i == 0 ? 0.11f : 0), c * ring - 0.06f), 0.140f, i % 3 == 1 ? pale : leaf);
        }

        var hand = Vector3.Zero;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var high = side < 0 ? b.Coil : b.Coil * 0.3f;
            var hit = side < 0 ? b.Strike : b.Strike * 0.3f;
            var at =
                new Vector3(side * 0.42f, 0.02f, 0.08f)
                + new Vector3(0, 0.50f, -0.10f) * high
                + new Vector3(-side * 0.24f, 0.05f, 0.32f) * hit;
            at += new Vector3(-side * 0.05f, 0.50f, 0) * MathF.Max(b.Burst, b.Cheer) + new Vector3(0, 0, -cos * side * 0.10f) * b.Walking;
            var fist = body.Point(at);
            var elbow = (body.Point(side * 0.17f, 0.30f, 0) + fist) * 0.5f + body.Direction(new Vector3(side * 0.09f, -0.02f, -0.05f));
            m.Group(0.03f).Limb(body.Point(side * 0.16f, 0.30f, 0), elbow, 0.075f, 0.06f, bark);
            m.Limb(elbow, fist, 0.06f, 0.085f, bark);
            for (var i = -1; i <= 1; i++)
            {
                m.Limb(fist, fist + body.Direction(new Vector3(i * 0.06f, -0.05f + high * 0.12f, 0.10f)), 0.042f, 0.012f, bark);
            }

            m.Group().Ball(elbow + body.Direction(new Vector3(side * 0.05f, 0.05f, 0)), 0.055f, leaf);
            hand = side < 0 ? fist : hand;
        }

        return new Anchors(body.Point(0, 0.2f, 0.18f), hand, body.Point(0, 0.42f, 0), hand);
    }

    public static Anchors Mushroom(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var cap = Tones.Rgb(f.Skin ?? 0xD8483A);
        Tint stem = Paints.Of(0xF3E6CF, Surface.Skin);
        var (sin, cos) = MathF.SinCos(b.Cycle);
        var root = ground.Child(
            0,
            b.Fall * 0.10f,
            b.Strike * 0.12f - b.Coil * 0.06f,
            b.Burst * 360 * Tones.Step(0.46f, 0.9f, b.Time),
            0,
            -b.Fall * b.Fall * 84
        );
        var squash = 1 - b.Coil * 0.18f - b.Gather * 0.25f + b.Burst * 0.15f + b.Cheer * 0.1f + b.Breath * 0.02f;
        var body = root.Child(
            0,
            0.15f + b.Cheer * 0.13f + b.Walking * MathF.Abs(sin) * 0.03f,
            0,
            b.Walking * cos * 8,
            b.Strike * 22 - b.Coil * 12,
            b.Walking * sin * 6
        );
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var up = b.Walking * MathF.Max(0, side * -sin) * 0.07f + b.Cheer * 0.10f;
            m.Group(0.02f)
                .Ball(
                    new Frame(root.Point(side * 0.085f, 0.045f + up, 0.02f + side * cos * b.Walking * 0.10f), root.Turn),
                    0.065f,
                    0.048f,
                    0.085f,
                    Paints.Of(0xC9A57A)
                );
            var raise = b.Coil + b.Burst + b.Cheer;
            m.Group(0.02f)
                .Limb(
                    body.Point(side * 0.14f, 0.10f, 0.02f),
                    body.Point(side * (0.24f - b.Strike * 0.08f), 0.06f + raise * 0.16f, 0.08f + b.Strike * 0.18f),
                    0.036f,
                    0.046f,
                    stem
                );
        }

        var face = new Face(0xF3E6CF, f.Eyes ?? 0x7A4A2A, b.Mood) { EyeY = 0.02f, Fierce = 0.2f };
        m.Group(0.04f).Ball(body.Child(0, 0.10f * squash, 0), 0.175f, 0.19f * squash, 0.165f, face.On(0.175f));
        var spots = new Tint(
            cap,
            Surface.Cloth,
            q =>
            {
                var u = MathF.Atan2(q.X, q.Z) * 1.27f;
                float x = u - MathF.Floor(u) - 0.5f,
                    y = (q.Y - 0.02f) / 0.11f;
                var top = q.X * q.X + q.Z * q.Z < 0.005f;
                return new Vector4(top || x * x * 5 + (y - 0.3f) * (y - 0.3f) < 0.24f ? Tones.Rgb(0xFFF4DC) : cap, 0);
            }
        );
        var hat = body.Child(0, 0.315f * squash, -0.045f, 0, -20);
        m.Group(0.02f).Shell(hat, 0.31f, 0.235f * squash, 0.31f, new Vector3(0, -0.36f, 0), 0.36f, spots);
        m.Cone(hat.Child(0, 0.012f, 0), 0.285f, 0.295f, 0.012f, 0.012f, Paints.Of(0xF7E3C4));
        if (b.Burst > 0.1f)
        {
            for (var i = 0; i < 7; i++)
            {
                var (s, c) = MathF.SinCos(i * 0.9f);
                m.Group()
                    .Ball(
                        body.Point(s * (0.25f + b.Burst * 0.15f), 0.42f + 0.05f * (i % 3), c * (0.25f + b.Burst * 0.15f)),
                        0.03f,
                        Paints.Of(f.Palette.Glow, Surface.Glow)
                    );
            }
        }

        return new Anchors(body.Origin, body.Point(-0.24f, 0.1f, 0.1f), hat.Origin, body.Point(-0.24f, 0.1f, 0.2f));
    }
}
