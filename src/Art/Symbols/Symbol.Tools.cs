using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    private static Model Hammer()
    {
        var m = new Model();
        var at = On(0, 0, 0, 0, 0, -35);
        m.Group().Limb(at.Point(0, -0.27f, 0), at.Point(0, 0.12f, 0), 0.030f, 0.030f, Wood);
        m.Box(at.Child(0, 0.15f, 0), 0.185f, 0.092f, 0.092f, 0.02f, Steel);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Box(at.Child(side * 0.155f, 0.15f, 0), 0.028f, 0.105f, 0.105f, 0.014f, Gold);
        }

        return m;
    }

    private static Model Axe()
    {
        var m = new Model();
        var at = On(-0.02f, 0, 0, 0, 0, -35);
        m.Group().Limb(at.Point(0, -0.27f, 0), at.Point(0, 0.27f, 0), 0.028f, 0.028f, Wood);
        m.Group(0.012f).Box(at.Child(0.06f, 0.14f, 0), 0.05f, 0.05f, 0.03f, 0.012f, Steel);
        m.Box(at.Child(0.135f, 0.14f, 0, 0, 0, 90), 0.14f, 0.052f, 0.024f, 0.010f, Steel, -0.35f);
        m.Group().Ring(at.Child(0, 0.05f, 0), 0.034f, 0.018f, Gold);
        return m;
    }

    private static Model Boomerang(Palette c)
    {
        var m = new Model();
        var tint = Paints.Of(c.Main, Surface.Skin);
        m.Group(0.04f).Limb(At(-0.24f, -0.17f), At(0.06f, 0.20f), 0.052f, 0.072f, tint);
        m.Limb(At(0.06f, 0.20f), At(0.25f, -0.21f), 0.072f, 0.048f, tint);
        m.Group().Ring(Frame.Along(At(-0.12f, -0.02f), At(0.06f, 0.2f) - At(-0.24f, -0.17f), Vector3.UnitZ), 0.064f, 0.016f, Gold);
        m.Ring(Frame.Along(At(0.16f, -0.02f), At(0.25f, -0.21f) - At(0.06f, 0.2f), Vector3.UnitZ), 0.064f, 0.016f, Gold);
        return m;
    }

    private static Model Key()
    {
        var m = new Model();
        var at = On(0, 0, 0, 0, 0, -42);
        m.Group().Ring(at.Child(0, 0.16f, 0, 0, 90), 0.092f, 0.036f, Gold);
        m.Limb(at.Point(0, 0.06f, 0), at.Point(0, -0.27f, 0), 0.034f, 0.034f, Gold);
        m.Box(at.Child(0.062f, -0.235f, 0), 0.062f, 0.026f, 0.026f, 0.010f, Gold);
        m.Box(at.Child(0.050f, -0.155f, 0), 0.050f, 0.024f, 0.026f, 0.010f, Gold);
        return m;
    }

    private static Model Lock()
    {
        var m = new Model();
        m.Group().Arc(On(0, 0.06f), 0.115f, 0.034f, 92, Steel);
        m.Limb(At(-0.115f, 0.06f), At(-0.115f, -0.05f), 0.034f, 0.034f, Steel);
        m.Limb(At(0.115f, 0.06f), At(0.115f, -0.05f), 0.034f, 0.034f, Steel);
        m.Box(On(0, -0.115f), 0.195f, 0.145f, 0.075f, 0.035f, Gold);
        m.Ball(On(0, -0.09f, 0.075f), 0.038f, 0.038f, 0.016f, Paints.Of(0x4A2A3A));
        m.Box(On(0, -0.145f, 0.076f), 0.016f, 0.046f, 0.012f, 0.008f, Paints.Of(0x4A2A3A));
        return m;
    }

    private static Model Clock()
    {
        var m = new Model();
        m.Group().Cone(On(0, 0, 0, 0, 90), 0.255f, 0.255f, 0.045f, 0.014f, Gold);
        m.Cone(On(0, 0, 0.035f, 0, 90), 0.205f, 0.205f, 0.030f, 0.008f, White);
        m.Limb(At(0, 0, 0.085f), At(0, 0.135f, 0.085f), 0.019f, 0.016f, Paints.Of(0x3B2C6E));
        m.Limb(At(0, 0, 0.085f), At(0.095f, -0.035f, 0.085f), 0.019f, 0.016f, Paints.Of(0x3B2C6E));
        m.Ball(At(0, 0, 0.09f), 0.028f, Red);
        return m;
    }

    private static Model Gear()
    {
        var m = new Model();
        m.Group(0.01f);
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            m.Box(On(sin * 0.215f, cos * 0.215f, 0, 0, 0, -i * 45), 0.052f, 0.065f, 0.055f, 0.018f, Steel);
        }

        m.Ring(On(0, 0, 0, 0, 90), 0.145f, 0.072f, Steel);
        return m;
    }

    private static Model Target()
    {
        var m = new Model();
        foreach (
            var (r, z, tint) in (ReadOnlySpan<(float, float, Tint)>)
                [(0.265f, 0f, Red), (0.19f, 0.02f, White), (0.115f, 0.04f, Red), (0.05f, 0.06f, Gold)]
        )
        {
            m.Group().Cone(On(0, 0, z, 0, 90), r, r, 0.022f, 0.008f, tint);
        }

        return m;
    }
}
