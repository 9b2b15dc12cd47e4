using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    private static Model Flame(Palette c)
    {
        var m = new Model();
        Tongues(1, 0, Paints.Of(c.Main, Surface.Skin));
        Tongues(0.72f, 0.1f, Paints.Of(c.Second, Surface.Skin));
        Tongues(0.42f, 0.17f, Paints.Of(c.Glow, Surface.Glow));
        return m;

        // The same flickering shape, smaller and nearer for each hotter layer.
        void Tongues(float scale, float z, Tint tint)
        {
            m.Group(0.04f * scale).Ball(new Frame(Point(0, 0.18f), Quaternion.Identity), 0.2f * scale, 0.18f * scale, 0.1f * scale, tint);
            Tongue(Point(0, 0.24f), Point(0.045f, 0.42f), Point(-0.03f, 0.59f), 0.12f);
            Tongue(Point(-0.11f, 0.19f), Point(-0.165f, 0.3f), Point(-0.135f, 0.44f), 0.08f);
            Tongue(Point(0.12f, 0.18f), Point(0.18f, 0.26f), Point(0.195f, 0.38f), 0.07f);

            Vector3 Point(float x, float y) => At(x * scale, y * scale - 0.26f - 0.03f * scale, z);

            void Tongue(Vector3 root, Vector3 bend, Vector3 tip, float radius)
            {
                m.Limb(root, bend, radius * scale, radius * scale * 0.6f, tint);
                m.Limb(bend, tip, radius * scale * 0.6f, 0.006f, tint);
            }
        }
    }

    private static Model Drop(Palette c)
    {
        var m = new Model();
        var water = Paints.Of(c.Main, Surface.Gem);
        m.Group(0.04f).Ball(At(0, -0.08f), 0.19f, water);
        m.Limb(At(0, -0.05f), At(0, 0.29f), 0.165f, 0.010f, water);
        m.Group().Ball(On(-0.07f, -0.03f, 0.165f), 0.035f, 0.055f, 0.02f, s_white);
        return m;
    }

    private static Model Leaf(Palette c)
    {
        var m = new Model();
        var green = Tones.Rgb(c.Main);
        var tint = new Tint(
            green,
            Surface.Skin,
            q =>
            {
                var vein = MathF.Abs(q.X) < 0.010f || MathF.Abs((q.Y - MathF.Abs(q.X) * 0.8f + 1) % 0.085f - 0.04f) < 0.006f;
                return new Vector4(vein ? Tones.Rgb(c.Second) : green, 0);
            }
        );
        m.Group(0.02f).Ball(On(0.01f, 0.03f, 0, 0, 0, -32), 0.155f, 0.265f, 0.05f, tint);
        m.Limb(At(-0.12f, -0.16f), At(-0.20f, -0.28f), 0.022f, 0.016f, Paints.Of(c.Dark));
        return m;
    }

    private static Model Sun(Palette c)
    {
        var m = new Model();
        m.Group(0.01f);
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            m.Limb(At(sin * 0.16f, cos * 0.16f), At(sin * 0.28f, cos * 0.28f), 0.050f, 0.008f, s_gold);
        }

        m.Group().Ball(On(0, 0, 0.02f), 0.165f, 0.165f, 0.10f, Paints.Of(c.Glow, Surface.Gem));
        return m;
    }

    private static Model Moon(Palette c)
    {
        var m = new Model();
        m.Group()
            .Shell(On(-0.02f, 0, 0, 0, 0, 20), 0.26f, 0.26f, 0.10f, new Vector3(0.15f, 0.03f, 0), 0.215f, Paints.Of(c.Glow, Surface.Gem));
        m.Group(0.02f);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            m.Limb(At(0.14f, 0.05f), At(0.14f + sin * 0.10f, 0.05f + cos * 0.10f), 0.026f, 0.005f, s_white);
        }

        return m;
    }

    private static Model Snow()
    {
        var m = new Model();
        var ice = Paints.Of(0xBDEBFF, Surface.Gem);
        m.Group(0.015f);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            m.Limb(s_middle, At(sin * 0.27f, cos * 0.27f), 0.034f, 0.026f, ice);
            foreach (var side in (ReadOnlySpan<float>)[-0.7f, 0.7f])
            {
                var (s, k) = MathF.SinCos(i * MathF.Tau / 6 + side);
                m.Limb(At(sin * 0.15f, cos * 0.15f), At(sin * 0.15f + s * 0.10f, cos * 0.15f + k * 0.10f), 0.024f, 0.018f, ice);
            }
        }

        m.Group().Ball(At(0, 0, 0.02f), 0.062f, s_white);
        return m;
    }

    private static Model Tornado(Palette c)
    {
        var m = new Model();
        Tint wind = Paints.Of(c.Second),
            pale = Paints.Of(0xF2FBFF);
        for (var i = 0; i < 6; i++)
        {
            var r = 0.06f + i * 0.038f;
            m.Group()
                .Cone(
                    On(MathF.Sin(i * 1.3f) * 0.030f, -0.25f + i * 0.095f, 0, 0, 12, MathF.Sin(i * 2f) * 7),
                    r * 0.85f,
                    r,
                    0.020f,
                    0.024f,
                    i % 2 == 0 ? wind : pale
                );
        }

        return m;
    }

    private static Model Wave(Palette c)
    {
        var m = new Model();
        Tint water = Paints.Of(c.Main, Surface.Gem),
            foam = Paints.Of(0xF2FDFF);
        m.Group(0.05f).Arc(On(0.03f, -0.03f, 0, 0, 0, 25), 0.17f, 0.075f, 118, water);
        m.Limb(At(-0.27f, -0.21f), At(0.25f, -0.21f), 0.075f, 0.06f, water);
        m.Limb(At(-0.12f, -0.17f), At(-0.13f, 0.02f), 0.10f, 0.08f, water);
        m.Group(0.02f);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(-0.6f + i * 0.55f);
            m.Ball(At(0.03f + sin * 0.235f, -0.03f + cos * 0.235f, 0.03f), 0.042f, foam);
        }

        return m;
    }
}
