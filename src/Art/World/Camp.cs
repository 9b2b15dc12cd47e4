/*
 * Builds models of camp gear, wood and ruins from simple solids. Each public method fills a new
 * Model and returns it; Barrel and Crate instead add to the model their caller passes in, so that
 * one prop can hold several of them. Planks and the tent's cloth are tints with a function that
 * picks the colour from a point's position, which gives boards and stripes without extra solids.
 * Positions are written out by hand, so parts that touch depend on each other's numbers.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>What people brought to the meadow and left there. One unit is a hero's height, a tile 0.6.</summary>
internal static class Camp
{
    private static readonly Tint s_bark = Paints.Of(0x8C5A3A),
        CutWood = Paints.Of(0xF0CF98),
        Iron = Paints.Of(0x7C7894, Surface.Metal),
        Gold = Paints.Of(0xFFC22E, Surface.Metal),
        Night = Paints.Of(0x3A2C4E);

    public static Model Barrels()
    {
        var m = new Model();
        Barrel(m, -0.13f, -0.07f);
        Barrel(m, 0.15f, 0.02f);
        // The last angle, 90, tips the barrel onto its side, and 24 turns it on the ground.
        m.Group().Cone(Frame.World.Child(-0.08f, 0.10f, 0.20f, 24, 0, 90), 0.10f, 0.10f, 0.13f, 0.02f, Planks(0xC98344, 0.05f, false));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The hoops have to sit on the turned barrel's axis: 0.035 / 0.08 is about the tangent
            // of 24 degrees. If the barrel's turn changes, these offsets must change with it.
            m.Cone(Frame.World.Child(-0.08f + side * 0.08f, 0.10f, 0.20f - side * 0.035f, 24, 0, 90), 0.116f, 0.116f, 0.012f, 0.006f, Iron);
        }

        return m;
    }

    /// <summary>
    /// Two cones with their wide ends together make the belly: the lower widens from 0.105 to 0.13,
    /// the upper narrows back, and they meet near height 0.18. The hoops are wider than the wood at
    /// their height so that they stand out from it.
    /// </summary>
    private static void Barrel(Model m, float x, float z)
    {
        var wood = Planks(0xB87339, 0.45f, true);
        m.Group().Cone(Frame.World.Child(x, 0.09f, z), 0.105f, 0.13f, 0.09f, 0.008f, wood);
        m.Cone(Frame.World.Child(x, 0.265f, z), 0.13f, 0.105f, 0.09f, 0.008f, wood);
        m.Cone(Frame.World.Child(x, 0.09f, z), 0.128f, 0.130f, 0.016f, 0.005f, Iron);
        m.Cone(Frame.World.Child(x, 0.27f, z), 0.130f, 0.128f, 0.016f, 0.005f, Iron);
        m.Cone(Frame.World.Child(x, 0.357f, z), 0.088f, 0.088f, 0.006f, 0.003f, CutWood);
    }

    public static Model Crates()
    {
        var m = new Model();
        Crate(m, Frame.World.Child(-0.13f, 0.14f, -0.02f, 8), 0.14f);
        Crate(m, Frame.World.Child(0.17f, 0.11f, 0.05f, -14), 0.11f);
        // This crate rests on the first one, whose top is at 0.14 + 0.14 = 0.28: its own centre is
        // 0.09 above that, at 0.37. Resizing either means moving this one.
        Crate(m, Frame.World.Child(-0.10f, 0.37f, -0.03f, -20), 0.09f);
        return m;
    }

    /// <summary>
    /// Takes the centre of the crate and half its edge. All but the rounding scales with that half,
    /// so crates of different sizes keep the same look, with boards about a third of the crate
    /// wide.
    /// </summary>
    private static void Crate(Model m, Frame at, float half)
    {
        m.Group().Box(at, half, half, half, 0.008f, Planks(0xC98F56, half * 0.66f, false));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // A strap's centre at 0.86 and half thickness of 0.15 reach 1.01 times the crate's
            // half, so it stands just proud of the top and bottom. The uprights below are on the
            // front face only.
            m.Box(at.Child(0, side * half * 0.86f, 0), half * 1.05f, half * 0.15f, half * 1.05f, 0.006f, s_bark);
            m.Box(at.Child(side * half * 0.86f, 0, half * 0.92f), half * 0.15f, half, half * 0.13f, 0.006f, s_bark);
        }
    }

    /// <summary>Boards side by side, around the upright axis or along the first one.</summary>
    private static Tint Planks(uint color, float wide, bool round) =>
        new(
            Tones.Rgb(color),
            Surface.Cloth,
            q =>
            {
                var c = Tones.Rgb(color);
                // Round boards are measured as an angle, flat ones as a length. At a width of 0.45
                // a full turn holds 6.28 / 0.45, nearly 14 boards, and that even number lets light
                // and plain boards alternate across the join. Adding 100 moves the count above
                // zero and, being even, doesn't swap the shades.
                var at = (round ? MathF.Atan2(q.X, q.Z) : q.X) / wide + 100;
                var board = MathF.Floor(at);
                return new Vector4(
                    at - board < 0.12f ? Tones.Ink(c, 0.38f)
                        : (int)board % 2 == 0 ? Tones.Lift(c, 0.10f)
                        : c,
                    0
                );
            }
        );

    public static Model Tent(uint color)
    {
        var m = new Model();
        // 0.5236 is a twelfth of a turn, so there are twelve stripes. With 10 added, the angle
        // gives 13.1 to 25.1: stripe 25 at the end and 13 at the start are both odd and form one
        // pale stripe, which hides the join.
        Tint cloth = new(
            Tones.Rgb(color),
            Surface.Cloth,
            q => new Vector4(Tones.Rgb((int)MathF.Floor((MathF.Atan2(q.X, q.Z) + 10) / 0.5236f) % 2 == 0 ? color : 0xF6E8C8u), 0)
        );
        m.Group().Cone(Frame.World.Child(0, 0.14f, 0), 0.34f, 0.36f, 0.14f, 0.02f, cloth);
        // The roof's lower edge is wider than the top of the wall, 0.41 against 0.36, and so makes
        // the eaves.
        m.Group().Cone(Frame.World.Child(0, 0.45f, 0), 0.41f, 0.03f, 0.19f, 0.02f, cloth);
        m.Group().Ball(new Frame(new Vector3(0, 0.13f, 0.33f), Quaternion.Identity), 0.09f, 0.14f, 0.05f, Night);
        m.Group().Limb(new Vector3(0, 0.60f, 0), new Vector3(0, 0.76f, 0), 0.014f, 0.012f, s_bark);
        m.Box(Frame.World.Child(0.075f, 0.72f, 0, -12, 0, -4), 0.07f, 0.036f, 0.008f, 0.008f, Paints.Of(color));
        m.Ball(new Vector3(0, 0.77f, 0), 0.024f, Gold);
        return m;
    }

    /// <summary>A ring of stones with wood in it; the fire is an effect.</summary>
    public static Model Fireplace()
    {
        var m = new Model();
        uint[] greys = [0xA7A6B8, 0xB8B7C8, 0x9897AC];
        // Nine stones are 40 degrees apart, hence the turn of i * 40 that keeps each at the same
        // angle to the ring. Three greys go evenly into nine, so no two neighbours match, not even
        // the last and the first.
        m.Around(
            9,
            MathF.Tau / 9,
            0.2f,
            (sin, cos, i) =>
                m.Group()
                    .Box(
                        Frame.World.Child(sin * 0.19f, 0.035f, cos * 0.19f, i * 40, 8),
                        0.055f,
                        0.042f,
                        0.05f,
                        0.03f,
                        Paints.Of(greys[i % 3])
                    )
        );
        // Called once ahead of the loop, so the four logs share it, while each stone above has its
        // own.
        m.Group();
        m.Around(
            4,
            MathF.Tau / 4,
            0.5f,
            (sin, cos, _) =>
                m.Limb(new Vector3(sin * 0.13f, 0.03f, cos * 0.13f), new Vector3(-sin * 0.02f, 0.15f, -cos * 0.02f), 0.028f, 0.022f, s_bark)
        );
        return m;
    }

    public static Model Banner(uint color)
    {
        var m = new Model();
        m.Group().Limb(Vector3.Zero, new Vector3(0, 0.86f, 0), 0.022f, 0.018f, s_bark);
        m.Limb(new Vector3(-0.15f, 0.80f, 0.02f), new Vector3(0.15f, 0.80f, 0.02f), 0.014f, 0.014f, s_bark);
        m.Group().Box(Frame.World.Child(0, 0.62f, 0.035f), 0.125f, 0.17f, 0.010f, 0.01f, Paints.Of(color), -0.1f, 1.2f);
        // The emblem is built in layers towards the viewer: the cloth's front is at 0.045, the
        // pale face reaches 0.062 and the eyes 0.07. A layer moved back would vanish into the one
        // behind it.
        m.Ball(new Frame(new Vector3(0, 0.65f, 0.05f), Quaternion.Identity), 0.052f, 0.048f, 0.012f, Paints.Of(0xF6E8C8));
        m.Box(Frame.World.Child(0, 0.60f, 0.05f), 0.028f, 0.026f, 0.012f, 0.008f, Paints.Of(0xF6E8C8));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Ball(new Frame(new Vector3(side * 0.021f, 0.645f, 0.064f), Quaternion.Identity), 0.013f, 0.015f, 0.006f, Night);
        }

        m.Group().Limb(new Vector3(0, 0.86f, 0), new Vector3(0, 0.95f, 0), 0.026f, 0.004f, Iron);
        return m;
    }

    public static Model Signpost()
    {
        var m = new Model();
        Tint board = Paints.Of(0xD29B62),
            other = Paints.Of(0xC98F56);
        m.Group().Limb(Vector3.Zero, new Vector3(0.01f, 0.50f, 0), 0.030f, 0.026f, s_bark);
        m.Group().Box(Frame.World.Child(0.05f, 0.42f, 0.035f, -8, 0, 3), 0.16f, 0.055f, 0.014f, 0.012f, board);
        m.Group().Box(Frame.World.Child(-0.05f, 0.27f, 0.035f, 10, 0, -4), 0.14f, 0.048f, 0.014f, 0.012f, other);
        return m;
    }

    public static Model Stump()
    {
        var m = new Model();
        m.Group(0.04f).Cone(Frame.World.Child(0, 0.08f, 0), 0.15f, 0.125f, 0.08f, 0.02f, s_bark);
        m.Around(
            5,
            MathF.Tau / 5,
            0.4f,
            (sin, cos, _) =>
                m.Limb(new Vector3(sin * 0.08f, 0.05f, cos * 0.08f), new Vector3(sin * 0.21f, 0.005f, cos * 0.21f), 0.05f, 0.02f, s_bark)
        );
        // The cut face has to clear the trunk's top: centre, half height and rounding add up to
        // 0.08 + 0.08 + 0.02 = 0.18, and the disc is centred at 0.186.
        m.Group().Cone(Frame.World.Child(0, 0.186f, 0), 0.112f, 0.112f, 0.006f, 0.005f, CutWood);
        m.Group().Ring(Frame.World.Child(0, 0.194f, 0), 0.058f, 0.007f, Paints.Of(0xC98F56));
        m.Group(0.02f).Ball(new Frame(new Vector3(0.13f, 0.10f, 0.06f), Quaternion.Identity), 0.045f, 0.02f, 0.04f, Paints.Of(0xE8604A));
        return m;
    }

    public static Model Log()
    {
        var m = new Model();
        // In this frame the trunk's length is the second axis, laid flat by the 90 degrees. The
        // branch and cut ends are placed in it and follow the log if it is turned; the green patch
        // is placed in world space and doesn't.
        var lying = Frame.World.Child(0, 0.09f, 0, 14, 0, 90);
        m.Group(0.03f).Cone(lying, 0.095f, 0.085f, 0.27f, 0.015f, s_bark);
        m.Limb(lying.Point(0.05f, 0.08f, 0.03f), lying.Point(0.17f, 0.13f, 0.05f), 0.035f, 0.026f, s_bark);
        m.Group().Cone(lying.Child(0, -0.292f, 0), 0.080f, 0.080f, 0.006f, 0.004f, CutWood);
        m.Group().Cone(lying.Child(0, 0.292f, 0), 0.070f, 0.070f, 0.006f, 0.004f, CutWood);
        m.Group(0.02f).Ball(new Frame(new Vector3(-0.09f, 0.19f, 0.02f), Quaternion.Identity), 0.10f, 0.028f, 0.055f, Paints.Of(0x7DBB4E));
        return m;
    }

    /// <summary>What is left of a column, and a piece of it in the grass.</summary>
    public static Model Pillar()
    {
        var m = new Model();
        var stone = Buildings.Bricks(0xB9B4C4, 0.13f, 0.13f);
        m.Group().Box(Frame.World.Child(0, 0.04f, 0), 0.19f, 0.04f, 0.17f, 0.015f, Paints.Of(0xC9C4D2));
        m.Group().Cone(Frame.World.Child(0, 0.27f, 0), 0.135f, 0.125f, 0.20f, 0.012f, stone);
        m.Group().Cone(Frame.World.Child(0.012f, 0.50f, 0, 0, 0, -14), 0.122f, 0.112f, 0.05f, 0.02f, stone);
        // The fallen piece has a radius of 0.115 but its centre is only 0.10 up, so it lies partly
        // sunk in the ground.
        m.Group().Cone(Frame.World.Child(0.24f, 0.10f, 0.14f, 35, 0, 90), 0.115f, 0.115f, 0.08f, 0.015f, stone);
        m.Group(0.02f).Ball(new Frame(new Vector3(-0.08f, 0.07f, 0.15f), Quaternion.Identity), 0.10f, 0.035f, 0.05f, Paints.Of(0x7DBB4E));
        return m;
    }

    /// <summary>As long as a tile, so that any number may stand side by side.</summary>
    public static Model Fence()
    {
        var m = new Model();
        Tint rail = Paints.Of(0xC98F56),
            post = Paints.Of(0xA5693C);
        foreach (var y in (ReadOnlySpan<float>)[0.13f, 0.25f])
        {
            // Rails reach 0.31, past the tile's half of 0.30, so neighbours overlap. The tilt of
            // 1.5 degrees puts the two ends at a seam about 0.016 apart in height, less than the
            // rail's 0.048, so they still join.
            m.Group().Box(Frame.World.Child(0, y, -0.01f, 0, 0, y > 0.2f ? 1.5f : -1.5f), 0.31f, 0.024f, 0.014f, 0.010f, rail);
        }

        foreach (var x in (ReadOnlySpan<float>)[-0.16f, 0.15f])
        {
            // The lean comes from the position: about -2.2 degrees for the left post and 2.1 for
            // the right.
            m.Group().Box(Frame.World.Child(x, 0.17f, 0.015f, 0, 0, x * 14), 0.036f, 0.17f, 0.022f, 0.016f, post, 0.25f);
        }

        return m;
    }
}
