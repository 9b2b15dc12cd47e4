/*
 * Builds hand tools, locks, dials and a target as models of simple shapes. Each method creates a
 * Model, adds its parts and returns it, with leaning tools laid out upright in a tilted frame so
 * that their offsets stay easy to read. Flat round parts are pitched 90 degrees to face the viewer
 * and stacked by depth.
 */
using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    private static Model Hammer()
    {
        var m = new Model();
        var at = On(0, 0, 0, 0, 0, -35);
        m.Group().Limb(at.Point(0, -0.27f, 0), at.Point(0, 0.12f, 0), 0.030f, 0.030f, s_wood);
        m.Box(at.Child(0, 0.15f, 0), 0.185f, 0.092f, 0.092f, 0.02f, s_steel);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The gold bands end at 0.183, just inside the head's 0.185, and are 0.013 thicker, so
            // they wrap the steel and leave its end faces showing.
            m.Box(at.Child(side * 0.155f, 0.15f, 0), 0.028f, 0.105f, 0.105f, 0.014f, s_gold);
        }

        return m;
    }

    private static Model Axe()
    {
        var m = new Model();
        var at = On(-0.02f, 0, 0, 0, 0, -35);
        m.Group().Limb(at.Point(0, -0.27f, 0), at.Point(0, 0.27f, 0), 0.028f, 0.028f, s_wood);
        m.Group(0.012f).Box(at.Child(0.06f, 0.14f, 0), 0.05f, 0.05f, 0.03f, 0.012f, s_steel);
        // The roll of 90 degrees swaps the box's axes: 0.14 now runs along the handle as the
        // cutting edge, and 0.052 points away from it.
        m.Box(at.Child(0.135f, 0.14f, 0, 0, 0, 90), 0.14f, 0.052f, 0.024f, 0.010f, s_steel, -0.35f);
        m.Group().Ring(at.Child(0, 0.05f, 0), 0.034f, 0.018f, s_gold);
        return m;
    }

    private static Model Boomerang(Palette c)
    {
        var m = new Model();
        var tint = Paints.Of(c.Main, Surface.Skin);
        m.Group(0.04f).Limb(At(-0.24f, -0.17f), At(0.06f, 0.20f), 0.052f, 0.072f, tint);
        m.Limb(At(0.06f, 0.20f), At(0.25f, -0.21f), 0.072f, 0.048f, tint);
        // Each band circles one arm, so its direction is that arm's end minus its start, and its
        // centre is a point on the same line. Moving an arm means repeating its new end points
        // here.
        m.Group().Ring(Frame.Along(At(-0.12f, -0.02f), At(0.06f, 0.2f) - At(-0.24f, -0.17f), Vector3.UnitZ), 0.064f, 0.016f, s_gold);
        m.Ring(Frame.Along(At(0.16f, -0.02f), At(0.25f, -0.21f) - At(0.06f, 0.2f), Vector3.UnitZ), 0.064f, 0.016f, s_gold);
        return m;
    }

    private static Model Key()
    {
        var m = new Model();
        var at = On(0, 0, 0, 0, 0, -42);
        m.Group().Ring(at.Child(0, 0.16f, 0, 0, 90), 0.092f, 0.036f, s_gold);
        m.Limb(at.Point(0, 0.06f, 0), at.Point(0, -0.27f, 0), 0.034f, 0.034f, s_gold);
        // A tooth's offset equals its half width, so it starts on the shaft's axis and sticks out
        // to twice that, 0.124 here and 0.10 for the next.
        m.Box(at.Child(0.062f, -0.235f, 0), 0.062f, 0.026f, 0.026f, 0.010f, s_gold);
        m.Box(at.Child(0.050f, -0.155f, 0), 0.050f, 0.024f, 0.026f, 0.010f, s_gold);
        return m;
    }

    private static Model Lock()
    {
        var m = new Model();
        // The arc covers 92 degrees to each side of its top, slightly more than a half circle, so
        // its ends overlap the straight legs at x = -0.115 and 0.115. The legs run down into the
        // body, whose top is at 0.03.
        m.Group().Arc(On(0, 0.06f), 0.115f, 0.034f, 92, s_steel);
        m.Limb(At(-0.115f, 0.06f), At(-0.115f, -0.05f), 0.034f, 0.034f, s_steel);
        m.Limb(At(0.115f, 0.06f), At(0.115f, -0.05f), 0.034f, 0.034f, s_steel);
        m.Box(On(0, -0.115f), 0.195f, 0.145f, 0.075f, 0.035f, s_gold);
        m.Ball(On(0, -0.09f, 0.075f), 0.038f, 0.038f, 0.016f, Paints.Of(0x4A2A3A));
        m.Box(On(0, -0.145f, 0.076f), 0.016f, 0.046f, 0.012f, 0.008f, Paints.Of(0x4A2A3A));
        return m;
    }

    private static Model Clock()
    {
        var m = new Model();
        m.Group().Cone(On(0, 0, 0, 0, 90), 0.255f, 0.255f, 0.045f, 0.014f, s_gold);
        m.Cone(On(0, 0, 0.035f, 0, 90), 0.205f, 0.205f, 0.030f, 0.008f, s_white);
        // The dial's face is at 0.035 + 0.030 = 0.065, so hands centred at 0.085 with a radius of
        // 0.019 just clear it.
        m.Limb(At(0, 0, 0.085f), At(0, 0.135f, 0.085f), 0.019f, 0.016f, Paints.Of(0x3B2C6E));
        m.Limb(At(0, 0, 0.085f), At(0.095f, -0.035f, 0.085f), 0.019f, 0.016f, Paints.Of(0x3B2C6E));
        m.Ball(At(0, 0, 0.09f), 0.028f, s_red);
        return m;
    }

    private static Model Gear()
    {
        var m = new Model();
        m.Group(0.01f);
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            // The roll follows the tooth's place on the circle: i = 2 lies at the right and is
            // turned -90 degrees. The 45 is a full turn divided by the 8 teeth, so the two numbers
            // change together.
            m.Box(On(sin * 0.215f, cos * 0.215f, 0, 0, 0, -i * 45), 0.052f, 0.065f, 0.055f, 0.018f, s_steel);
        }

        m.Ring(On(0, 0, 0, 0, 90), 0.145f, 0.072f, s_steel);
        return m;
    }

    private static Model Target()
    {
        var m = new Model();
        foreach (
            var (r, z, tint) in (ReadOnlySpan<(float, float, Tint)>)
                [(0.265f, 0f, s_red), (0.19f, 0.02f, s_white), (0.115f, 0.04f, s_red), (0.05f, 0.06f, s_gold)]
        )
        {
            // Each smaller disc lies 0.02 further forward at equal thickness, so its face stands
            // clear of the larger one behind and the rings show.
            m.Group().Cone(On(0, 0, z, 0, 90), r, r, 0.022f, 0.008f, tint);
        }

        return m;
    }
}
