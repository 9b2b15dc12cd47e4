/*
 * Builds props for fields, streets and halls by adding boxes, cones, balls and limbs at fixed
 * places to a fresh Model, which the public method then returns. A method opens a group with Group
 * and chains a shape onto it, while shapes added straight to the model carry on in the group
 * opened last, so moving a Group call changes what belongs together. Heights count up from the
 * ground at y = 0, and fronts such as doors face +z. Nothing is shared but the read-only tints, so
 * the methods can be called in any order. Wheat draws random numbers, but from a fixed seed.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>The furniture of fields, streets and halls. One unit is a hero's height, a tile 0.6.</summary>
internal static class Townscape
{
    private static readonly Tint s_timber = Paints.Of(0x7A4A30);
    private static readonly Tint s_plank = Paints.Of(0xC98F56);
    private static readonly Tint s_plaster = Paints.Of(0xF6E8C8);
    private static readonly Tint s_iron = Paints.Of(0x55506C, Surface.Metal);
    private static readonly Tint s_light = Paints.Of(0xFFD76A, Surface.Glow);
    private static readonly Tint s_marble = Paints.Of(0xDAD6E6);

    /// <summary>Two storeys, with the eaves towards the street.</summary>
    public static Model Townhouse(uint roof, uint wall)
    {
        var m = new Model();
        // Box sizes are half extents: a centre at 0.17 with half height 0.17 puts the foot at 0
        // and the top at 0.34. The upper storey spans 0.34 to 0.66 and is 0.02 wider on all four
        // sides, so it juts out over this one.
        m.Group().Box(Frame.World.Child(0, 0.17f, 0), 0.31f, 0.17f, 0.25f, 0.01f, Buildings.Bricks(0xB9B4C4, 99, 0.10f, false));
        m.Group().Box(Frame.World.Child(0, 0.5f, 0), 0.33f, 0.16f, 0.27f, 0.01f, Paints.Of(wall));
        m.Group().Box(Frame.World.Child(0, 0.35f, 0.27f), 0.335f, 0.018f, 0.014f, 0.006f, s_timber);
        m.Group().Box(Frame.World.Child(0.1f, 0.13f, 0.25f), 0.07f, 0.13f, 0.02f, 0.03f, s_timber);
        m.Group().Box(Frame.World.Child(-0.14f, 0.19f, 0.25f), 0.05f, 0.05f, 0.014f, 0.012f, s_light);
        // Here side does two jobs: left and right for the windows and corner posts on the front
        // wall, then front and back for the two slopes of the roof.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group().Box(Frame.World.Child(side * 0.15f, 0.48f, 0.27f), 0.055f, 0.06f, 0.014f, 0.012f, s_light);
            m.Group().Box(Frame.World.Child(side * 0.315f, 0.5f, 0.27f), 0.018f, 0.16f, 0.014f, 0.006f, s_timber);
            for (var row = 0; row < 4; row++)
            {
                // Each row of tiles overhangs the next, and every second one is shifted by half a tile.
                var at = Frame.World.Child(0, 0.685f + row * 0.078f, side * (0.275f - row * 0.08f), 0, side * 36);
                m.Group(0.03f);
                for (var i = 0; i < 6; i++)
                {
                    // Even rows move 0.015 to the left and odd rows 0.015 to the right, so the
                    // joints of neighbouring rows lie 0.03 apart. Tiles are 0.112 wide at a
                    // spacing of 0.118, which leaves a thin gap between them.
                    var tile = at.Child((i - 2.5f) * 0.118f + (row % 2 - 0.5f) * 0.03f, 0, 0);
                    // Scatters dark tiles without random numbers. For i from 0 to 5, i * 5 % 3
                    // gives 0, 2, 1, 0, 2, 1, so even rows darken tiles 2 and 5 and odd rows tiles
                    // 0 and 3.
                    m.Box(tile, 0.056f, 0.022f, 0.066f, 0.02f, Paints.Of(i * 5 % 3 + row % 2 == 1 ? Darker(roof) : roof));
                }
            }
            m.Group().Limb(new Vector3(-0.36f, 0.985f, 0), new Vector3(0.36f, 0.985f, 0), 0.03f, 0.03f, Paints.Of(Darker(roof)));
        }
        // The chimney tops out at 1.04, just above the ridge, whose upper edge is at 1.015.
        // Raising the roof means raising this too.
        m.Group().Box(Frame.World.Child(-0.2f, 0.95f, -0.04f), 0.045f, 0.09f, 0.045f, 0.01f, Paints.Of(0xB9B4C4));
        return m;
    }

    /// <summary>
    /// Takes seven eighths of red, green and blue apart from one another, rounding down, so no
    /// channel can spill into its neighbour. Shifts bind more loosely than * and /, so the scaling
    /// is done before a channel moves back to its place. 0xD8573A becomes 0xBD4C32. Bits above the
    /// lowest 24 are dropped.
    /// </summary>
    private static uint Darker(uint color) => (color >> 16 & 255) * 7 / 8 << 16 | (color >> 8 & 255) * 7 / 8 << 8 | (color & 255) * 7 / 8;

    public static Model Windmill()
    {
        var m = new Model();
        m.Group().Cone(Frame.World.Child(0, 0.4f, 0), 0.3f, 0.2f, 0.4f, 0.01f, Buildings.Bricks(0xE8DCC0, 0.25f, 0.12f));
        m.Group().Cone(Frame.World.Child(0, 0.93f, 0), 0.26f, 0.02f, 0.13f, 0.015f, Paints.Of(0xD8573A));
        m.Group().Box(Frame.World.Child(0, 0.12f, 0.28f), 0.065f, 0.12f, 0.025f, 0.03f, s_timber);
        // The arms stand at 35, 125, 215 and 305 degrees around the hub at height 0.82. With a
        // length of 0.52 they could not touch the ground at any angle, and z = 0.33 keeps them
        // clear of the tower, whose foot reaches 0.3.
        for (var i = 0; i < 4; i++)
        {
            var arm = Frame.World.Child(0, 0.82f, 0.33f, 0, 0, 35 + i * 90);
            m.Group().Limb(arm.Origin, arm.Point(0, 0.52f, 0), 0.016f, 0.012f, s_timber);
            // The sail is placed in the arm's own frame, so it turns with the arm and lies on the
            // same side of the spar on all four. It runs from 0.15 to 0.51 along the arm, ending
            // just short of the tip.
            m.Group().Box(arm.Child(0.065f, 0.33f, 0), 0.06f, 0.18f, 0.006f, 0.005f, s_plaster);
        }
        m.Group().Ball(new Vector3(0, 0.82f, 0.34f), 0.04f, s_timber);
        return m;
    }

    public static Model Stall(uint awning, uint goods)
    {
        var m = new Model();
        m.Group().Box(Frame.World.Child(0, 0.1f, 0.08f), 0.26f, 0.1f, 0.12f, 0.01f, s_plank);
        for (var i = 0; i < 5; i++)
        {
            // Strips 0.12 wide at steps of 0.12 close up into an awning from -0.3 to 0.3. The
            // goods use 0.8 of the same step, which keeps the outermost at 0.237, inside the
            // counter's 0.26.
            var x = (i - 2) * 0.12f;
            m.Group().Ball(new Vector3(x * 0.8f, 0.235f, 0.14f), 0.045f, Paints.Of(goods));
            m.Group()
                .Box(Frame.World.Child(x, 0.6f, -0.04f, 0, 16), 0.06f, 0.014f, 0.17f, 0.012f, i % 2 == 0 ? Paints.Of(awning) : s_plaster);
        }
        m.Group().Pair(Frame.World, new Vector3(0.26f, 0, 0.08f), new Vector3(0.26f, 0.54f, 0.08f), 0.016f, 0.016f, s_timber);
        return m;
    }

    /// <summary>A wagon with a heap on it: sacks on a road, ore in a mine.</summary>
    public static Model Cart(uint body, uint load)
    {
        var m = new Model();
        // Load and wheels hang from this turned frame instead of the world, so a new angle or
        // height carries the whole cart along.
        var bed = Frame.World.Child(0, 0.2f, 0, 18);
        m.Group().Box(bed, 0.24f, 0.075f, 0.14f, 0.012f, Paints.Of(body), -0.15f);
        m.Around(
            3,
            2.1f,
            0.5f,
            (sin, cos, i) => m.Group().Ball(bed.Child(sin * 0.12f, 0.1f + i * 0.015f, cos * 0.05f), 0.1f, 0.07f, 0.08f, Paints.Of(load))
        );
        foreach (var x in (ReadOnlySpan<float>)[-0.14f, 0.14f])
        {
            // The quarter turn points the wheel's axle along z, and 0.165 sets it just outside the
            // bed's side at 0.14.
            var wheel = bed.Child(x, -0.11f, 0.165f, 0, 90);
            m.Group().Ring(wheel, 0.075f, 0.02f, s_timber);
            m.Cone(wheel, 0.06f, 0.06f, 0.008f, 0.004f, s_iron);
        }
        return m;
    }

    public static Model Lamp()
    {
        var m = new Model();
        m.Group().Cone(Frame.World.Child(0, 0.04f, 0), 0.07f, 0.035f, 0.04f, 0.01f, s_iron);
        m.Limb(Vector3.Zero, new Vector3(0, 0.58f, 0), 0.02f, 0.016f, s_iron);
        // The parts are stacked by height: the pole ends at 0.58 where the light begins, and the
        // light ends at 0.72, just under the cap. Change one and the others must follow.
        m.Group().Box(Frame.World.Child(0, 0.65f, 0), 0.05f, 0.07f, 0.05f, 0.012f, s_light, -0.25f);
        m.Group().Cone(Frame.World.Child(0, 0.76f, 0), 0.085f, 0.01f, 0.035f, 0.006f, s_iron);
        return m;
    }

    /// <summary>A knight in stone, leaning on his sword.</summary>
    public static Model Statue()
    {
        var m = new Model();
        m.Group().Box(Frame.World.Child(0, 0.1f, 0), 0.19f, 0.1f, 0.17f, 0.015f, Buildings.Bricks(0xACA7BD, 99, 0.10f, false));
        m.Group().Cone(Frame.World.Child(0, 0.38f, 0), 0.14f, 0.1f, 0.18f, 0.02f, s_marble);
        // The hands meet at height 0.45 and z = 0.14, near the top of the blade added last, which
        // runs from the plinth's top at 0.2 up to 0.46.
        m.Group().Pair(Frame.World, new Vector3(0.13f, 0.54f, 0), new Vector3(0.03f, 0.45f, 0.14f), 0.055f, 0.035f, s_marble);
        m.Group().Ball(new Vector3(0, 0.7f, 0), 0.125f, s_marble);
        m.Box(Frame.World.Child(0, 0.72f, 0.115f), 0.075f, 0.014f, 0.014f, 0.006f, Paints.Of(0x5E5A74));
        m.Group().Box(Frame.World.Child(0, 0.85f, -0.01f), 0.02f, 0.05f, 0.08f, 0.018f, Paints.Of(0xFFC22E, Surface.Metal));
        m.Group().Box(Frame.World.Child(0, 0.33f, 0.17f), 0.025f, 0.13f, 0.008f, 0.006f, Paints.Of(0xFFC22E, Surface.Metal));
        return m;
    }

    /// <summary>As long as a tile, so that any number may stand side by side.</summary>
    public static Model Hedge()
    {
        var m = new Model();
        m.Group(0.04f).Box(Frame.World.Child(0, 0.12f, 0), 0.29f, 0.12f, 0.13f, 0.06f, Paints.Of(0x4FA648));
        // The end balls reach x = 0.32, past the tile's edge at 0.3, so they run into the next
        // hedge and hide the seam that the 0.58 long box would leave.
        for (var i = 0; i < 4; i++)
            m.Ball(new Vector3((i - 1.5f) * 0.15f, 0.2f, i % 2 * 0.04f - 0.02f), 0.095f, Paints.Of(0x5DB44C));
        return m;
    }

    public static Model Cabbages()
    {
        var m = new Model();
        foreach (var z in (ReadOnlySpan<float>)[-0.24f, 0.24f])
        {
            m.Group().Box(Frame.World.Child(0, 0.01f, z), 0.29f, 0.025f, 0.13f, 0.025f, Paints.Of(0x8C5A3A));
            for (var i = -1; i <= 1; i++)
            {
                m.Group().Ball(Frame.World.Child(i * 0.18f, 0.05f, z), 0.085f, 0.035f, 0.085f, Paints.Of(0x4FA648));
                m.Group().Ball(new Vector3(i * 0.18f, 0.09f, z), 0.055f, Paints.Of(0xB4E07A));
            }
        }
        return m;
    }

    public static Model Wheat()
    {
        var m = new Model();
        // The fixed seed gives the same field on each call. Two numbers are drawn per stalk, lean
        // before height, so an extra draw or another order reshapes the stalks after it.
        var random = new Random(3);
        for (var row = -1; row <= 1; row++)
        {
            m.Group();
            for (var i = 0; i < 6; i++)
            {
                var foot = new Vector3((i - 2.5f) * 0.1f, 0, row * 0.32f);
                // The lean runs from -0.018 to 0.042, so more stalks bend towards +x than away
                // from it, and the height from 0.16 to 0.22.
                var tip = foot + new Vector3((random.NextSingle() - 0.3f) * 0.06f, 0.16f + random.NextSingle() * 0.06f, 0);
                m.Limb(foot, tip, 0.02f, 0.016f, Paints.Of(0xD9A93C));
                m.Limb(tip, tip + new Vector3(0.015f, 0.09f, 0), 0.04f, 0.022f, Paints.Of(0xF8D868));
            }
        }
        return m;
    }

    public static Model ArcheryTarget()
    {
        var m = new Model();
        m.Group().Pair(Frame.World, new Vector3(0.15f, 0, 0), new Vector3(0.04f, 0.5f, -0.06f), 0.02f, 0.018f, s_timber);
        uint[] rings = [0xE8B845, 0xD8433A, 0xF6E8C8, 0xD8433A];
        m.Group();
        for (var i = 0; i < rings.Length; i++)
        {
            // Radii shrink from 0.19 to 0.046 while the discs grow thicker by 0.005 a side, so
            // inner rings stand out of the outer ones instead of being buried. A fifth colour
            // would make the radius negative (0.19 - 0.192).
            var radius = 0.19f - i * 0.048f;
            m.Cone(Frame.World.Child(0, 0.33f, 0.03f, 0, 70), radius, radius, 0.02f + i * 0.005f, 0.004f, Paints.Of(rings[i]));
        }
        return m;
    }

    public static Model Bookshelf()
    {
        var m = new Model();
        uint[] covers = [0xD8433A, 0x4B7FD8, 0xE8B845, 0x3FB890, 0xA860D0];
        m.Group().Box(Frame.World.Child(0, 0.36f, -0.03f), 0.29f, 0.36f, 0.08f, 0.01f, s_timber);
        for (var shelf = 0; shelf < 3; shelf++)
        {
            var y = 0.04f + shelf * 0.225f;
            m.Group().Box(Frame.World.Child(0, y, 0.05f), 0.29f, 0.014f, 0.05f, 0.006f, s_plank);
            for (var i = 0; i < 6; i++)
            {
                // Half heights cycle through 0.06, 0.07 and 0.08, starting one step later on the
                // next shelf. The tallest book is 0.16, and 0.197 is free between two boards.
                var half = 0.06f + (i * 7 + shelf) % 3 * 0.01f;
                // Stepping by two through five covers keeps neighbours different: the first shelf
                // takes 0, 2, 4, 1, 3, 0. A list of two covers would give a whole shelf one
                // colour.
                var cover = Paints.Of(covers[(i * 2 + shelf) % covers.Length]);
                m.Group().Box(Frame.World.Child((i - 2.5f) * 0.085f, y + 0.014f + half, 0.05f), 0.034f, half, 0.03f, 0.008f, cover);
            }
        }
        return m;
    }
}
