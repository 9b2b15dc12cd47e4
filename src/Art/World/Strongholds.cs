/*
 * Builds the two landmarks from boxes, cones, rings, limbs and balls. Each public method fills a
 * new Model and returns it, with the static tints shared between calls. Parts are placed by frames
 * that stand on the ground at y = 0, with the front towards positive z. Parts overlap on purpose:
 * a piece meant to be seen must reach further out than the one behind it, so positions and sizes
 * have to change together.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>The restless dead's two seats, as landmarks of the world map.</summary>
internal static class Strongholds
{
    private static readonly Tint s_snow = Paints.Of(0xE4EEF8);
    private static readonly Tint s_night = Paints.Of(0x2A2440);
    private static readonly Tint s_coldLight = Paints.Of(0x8CF0FF, Surface.Glow);
    private static readonly Tint s_witchLight = Paints.Of(0x8CFF7A, Surface.Glow);
    private static readonly Tint s_bone = Paints.Of(0xE8DCC0);

    /// <summary>A castle whose roofs have fallen in, under snow, with a cold light in its windows.</summary>
    public static Model HauntedKeep()
    {
        const uint Stone = 0x8C92AC;
        var m = new Model();
        var wall = Buildings.Bricks(Stone, 0.5f, 0.075f, false);
        // Sizes count from the centre: a box at height 0.26 with a half height of 0.26 stands on
        // the ground and ends at 0.52. The snow above it spans 0.50 to 0.56 and so sinks into the
        // wall, leaving no gap.
        m.Group().Box(Frame.World.Child(0, 0.26f, 0), 0.48f, 0.26f, 0.34f, 0.02f, wall);
        m.Box(Frame.World.Child(0, 0.53f, 0), 0.5f, 0.03f, 0.36f, 0.02f, s_snow);
        for (var i = -2; i <= 2; i++)
        {
            // One battlement is missing.
            if (i != 1)
                m.Box(Frame.World.Child(i * 0.17f, 0.585f, 0.33f), 0.052f, 0.05f, 0.035f, 0.014f, wall);
        }

        m.Group()
            .Box(Frame.World.Child(-0.04f, 0.74f, -0.08f), 0.23f, 0.27f, 0.19f, 0.02f, Buildings.Bricks(0x9CA2BA, 0.25f, 0.075f, false));
        // The keep's gable stands alone.
        m.Box(
            Frame.World.Child(-0.04f, 1.02f, 0.09f, 0, 0, 45),
            0.155f,
            0.155f,
            0.03f,
            0.01f,
            Buildings.Bricks(0x9CA2BA, 0.25f, 0.075f, false)
        );
        m.Box(Frame.World.Child(0.06f, 1.03f, -0.12f), 0.1f, 0.03f, 0.13f, 0.02f, s_snow);
        m.Group().Box(Frame.World.Child(-0.04f, 0.83f, 0.115f), 0.05f, 0.085f, 0.02f, 0.045f, s_coldLight);

        Tower(m, Frame.World.Child(-0.52f, 0, -0.3f), 0.15f, 0.95f, true);
        Tower(m, Frame.World.Child(0.52f, 0, -0.3f), 0.15f, 0.62f, false);
        Tower(m, Frame.World.Child(-0.52f, 0, 0.33f), 0.17f, 0.5f, false);
        Tower(m, Frame.World.Child(0.52f, 0, 0.33f), 0.17f, 0.72f, true);

        // The gate is layered by depth: its surround reaches z = 0.375, the dark opening 0.39 and
        // the bars 0.402. Moving one layer alone can bury it in another.
        m.Group().Box(Frame.World.Child(0, 0.19f, 0.345f), 0.165f, 0.215f, 0.03f, 0.12f, Paints.Of(0xB4BAD0));
        m.Box(Frame.World.Child(0, 0.165f, 0.365f), 0.125f, 0.19f, 0.025f, 0.1f, s_night);
        for (var i = -1; i <= 1; i++)
            m.Box(Frame.World.Child(i * 0.075f, 0.2f, 0.39f), 0.012f, 0.15f, 0.012f, 0.004f, Paints.Of(0x6A6E88));
        return m;

        static void Tower(Model m, Frame at, float radius, float height, bool hasRoof)
        {
            m.Group().Cone(at.Child(0, height / 2, 0), radius * 1.06f, radius * 0.96f, height / 2, 0.012f, Buildings.Bricks(Stone, radius));
            if (hasRoof)
            {
                m.Cone(at.Child(0, height + 0.03f, 0), radius * 1.22f, radius * 1.16f, 0.04f, 0.014f, Paints.Of(0xB4BAD0));
                m.Cone(at.Child(0, height + 0.25f, 0), radius * 1.15f, 0.015f, 0.2f, 0.02f, Paints.Of(0x4E5C8C));
                // The snow starts at height + 0.195, where the roof of a tower of radius 0.15 is
                // about 0.115 wide from its axis. The snow's 0.78 * 0.15 = 0.117 lies just outside
                // it.
                m.Cone(at.Child(0, height + 0.33f, 0), radius * 0.78f, 0.012f, 0.135f, 0.02f, s_snow);
            }
            else
            {
                // Broken off aslant.
                m.Cone(at.Child(0, height, 0, 0, 0, 14), radius * 1.05f, radius * 0.98f, 0.03f, 0.02f, s_snow);
                // A positive turn raises the cap's side towards positive x, and this last piece of
                // wall stands there.
                m.Box(
                    at.Child(radius * 0.7f, height + 0.07f, 0),
                    radius * 0.22f,
                    0.09f,
                    radius * 0.4f,
                    0.02f,
                    Buildings.Bricks(Stone, radius)
                );
            }
            // The wall narrows from 1.06 to 0.96 of the radius, so at 0.62 of the height it is
            // about 0.998 of it. A centre at z = radius therefore leaves the window half sunk in
            // the wall.
            m.Group().Box(at.Child(0, height * 0.62f, radius), 0.03f, 0.06f, 0.025f, 0.026f, s_coldLight);
        }
    }

    /// <summary>A crooked spire with a crown of horns, and the lich's lamp burning between them.</summary>
    public static Model LichsTower()
    {
        const uint Stone = 0x5C5478;
        var m = new Model();
        (float X, float Y, float Radius)[] rings = [(0, 0, 0.34f), (0.03f, 0.42f, 0.25f), (-0.02f, 0.84f, 0.2f), (0.01f, 1.22f, 0.17f)];
        // Pairing each ring with the next makes three sections out of four rings.
        foreach (var (low, high) in rings.Zip(rings.Skip(1)))
        {
            // The factor 130 turns the sideways step into a tilt in degrees, close to the true
            // angle for sections about 0.4 high. From x = 0 to 0.03 it gives -3.9, against a slope
            // of about 4.1 degrees. Sections of quite another height would need another factor.
            var middle = Frame.World.Child((low.X + high.X) / 2, (low.Y + high.Y) / 2, 0, 0, 0, (low.X - high.X) * 130);
            // The extra 0.01 of half height makes neighbouring sections overlap, since their tilts
            // differ at the joint.
            m.Group()
                .Cone(middle, low.Radius, high.Radius * 1.04f, (high.Y - low.Y) / 2 + 0.01f, 0.012f, Buildings.Bricks(Stone, low.Radius));
            m.Ring(Frame.World.Child(high.X, high.Y, 0), high.Radius * 1.04f, 0.035f, Paints.Of(0x7C749C));
        }

        var top = rings[^1];
        m.Group().Cone(Frame.World.Child(top.X, top.Y + 0.06f, 0), 0.2f, 0.27f, 0.05f, 0.014f, Paints.Of(0x6C648C));
        m.Around(
            6,
            MathF.Tau / 6,
            0.26f,
            (sin, cos, _) =>
            {
                // Each horn starts inside the cap, bows out to 0.33 at the knee and comes back to
                // 0.2 at the tip. The knees are level with the lamp's centre, so the horns curve
                // around it.
                var foot = new Vector3(top.X + sin * 0.24f, top.Y + 0.09f, cos * 0.24f);
                var knee = new Vector3(top.X + sin * 0.33f, top.Y + 0.27f, cos * 0.33f);
                m.Group(0.02f).Limb(foot, knee, 0.045f, 0.035f, s_bone);
                m.Limb(knee, new Vector3(top.X + sin * 0.2f, top.Y + 0.46f, cos * 0.2f), 0.035f, 0.008f, s_bone);
            }
        );
        m.Group().Ball(new Vector3(top.X, top.Y + 0.27f, 0), 0.125f, s_witchLight);

        m.Group().Box(Frame.World.Child(0, 0.16f, 0.3f), 0.12f, 0.17f, 0.05f, 0.09f, s_bone);
        m.Box(Frame.World.Child(0, 0.14f, 0.33f), 0.085f, 0.15f, 0.04f, 0.07f, s_night);
        // The depths shrink from 0.245 to 0.185 as the spire narrows, which keeps the windows at
        // its surface.
        foreach (
            var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(0.06f, 0.58f, 0.245f), (-0.07f, 0.8f, 0.205f), (0.04f, 1.02f, 0.185f)]
        )
            m.Group().Box(Frame.World.Child(x, y, z), 0.028f, 0.06f, 0.02f, 0.024f, s_witchLight);

        // The tilt grows with the distance from the middle and leans each spike outwards: x =
        // -0.42 gives about 10 degrees, x = 0.44 about -10.6.
        foreach (
            var (x, z, height) in (ReadOnlySpan<(float, float, float)>)[(-0.42f, 0.12f, 0.36f), (0.44f, 0.04f, 0.46f), (0.32f, 0.3f, 0.24f)]
        )
            m.Group().Cone(Frame.World.Child(x, height / 2, z, 0, 0, -x * 24), 0.1f, 0.012f, height / 2, 0.02f, Paints.Of(0x4C4468));
        return m;
    }
}
