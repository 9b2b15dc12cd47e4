/*
 * Builds buildings, plants and rocks as models made of simple solids. Each public method fills a
 * new Model and returns it, and some take a colour so that one shape can serve in several
 * variants. DeadTree and Crag take a seed and draw their irregularities from a Random made with
 * it, so a seed gives the same shape again; the order of the draws is therefore part of the
 * result. The other shapes are fixed, with parts placed by hand to overlap.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>What sets the town, the woods, the trail and the dungeon apart from the meadow. One unit is a hero's height, a tile 0.6.</summary>
internal static class Landmarks
{
    private static readonly Tint s_timber = Paints.Of(0x7A4A30);
    private static readonly Tint s_plaster = Paints.Of(0xF6E8C8);
    private static readonly Tint s_window = Paints.Of(0xFFD76A, Surface.Glow);
    private static readonly Tint s_deadWood = Paints.Of(0x6E5868);

    public static Model House(uint roof)
    {
        var m = new Model();
        m.Group().Box(Frame.World.Child(0, 0.05f, 0), 0.37f, 0.05f, 0.27f, 0.01f, Buildings.Bricks(0xACA7BD, 99, 0.10f, false));
        m.Group().Box(Frame.World.Child(0, 0.28f, 0), 0.35f, 0.19f, 0.25f, 0.01f, s_plaster);
        // A box turned by 45 degrees forms the gable. Half its diagonal is 0.34, so it peaks at
        // 0.80 and is almost as wide as the wall at 0.46, while its lower half is hidden in the
        // house. Its depth of 0.248 stays just behind the wall's 0.25, so the two faces don't
        // coincide.
        m.Box(Frame.World.Child(0, 0.46f, 0, 0, 0, 45), 0.24f, 0.24f, 0.248f, 0.01f, s_plaster);
        m.Group().Box(Frame.World.Child(0, 0.46f, 0.25f), 0.35f, 0.018f, 0.014f, 0.006f, s_timber);
        m.Box(Frame.World.Child(-0.13f, 0.20f, 0.265f), 0.075f, 0.14f, 0.02f, 0.03f, s_timber);
        m.Group().Box(Frame.World.Child(0.15f, 0.29f, 0.25f), 0.062f, 0.062f, 0.014f, 0.012f, s_window);
        m.Group().Ball(new Frame(new Vector3(0, 0.59f, 0.25f), Quaternion.Identity), 0.05f, 0.05f, 0.016f, s_window);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group().Box(Frame.World.Child(side * 0.335f, 0.28f, 0.25f), 0.02f, 0.19f, 0.014f, 0.006f, s_timber);
            for (var row = 0; row < 3; row++)
            {
                // Each row is 0.135 further in and 0.135 higher, a slope of 45 degrees, but the
                // slabs tilt by only 39. Their lower edges therefore stand off the row beneath,
                // like shingles. Rows are 0.19 apart and slabs 0.24 long, so they overlap.
                var at = Frame.World.Child(side * (0.35f - row * 0.135f), 0.50f + row * 0.135f, 0, 0, 0, -side * 39);
                m.Group().Box(at, 0.12f, 0.022f, 0.30f, 0.016f, Paints.Of(roof));
            }
        }
        m.Group().Box(Frame.World.Child(0.2f, 0.78f, -0.1f), 0.045f, 0.11f, 0.045f, 0.01f, Paints.Of(0xB9B4C4));
        return m;
    }

    public static Model Well()
    {
        var m = new Model();
        m.Group().Cone(Frame.World.Child(0, 0.09f, 0), 0.21f, 0.21f, 0.09f, 0.01f, Buildings.Bricks(0xB9B4C4, 0.2f, 0.09f));
        m.Group().Ring(Frame.World.Child(0, 0.19f, 0), 0.185f, 0.04f, Paints.Of(0xD3CEDC));
        m.Group().Cone(Frame.World.Child(0, 0.19f, 0), 0.15f, 0.15f, 0.008f, 0.004f, Paints.Of(0x3C78C0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group().Limb(new Vector3(side * 0.19f, 0.2f, 0), new Vector3(side * 0.19f, 0.56f, 0), 0.022f, 0.022f, s_timber);
            // The roof halves reach just past the middle, 0.12 - 0.15 * cos 30 = -0.01, and close
            // the ridge. Above the posts their underside is at about 0.56, where the posts end.
            m.Group().Box(Frame.World.Child(side * 0.12f, 0.62f, 0, 0, 0, -side * 30), 0.15f, 0.018f, 0.13f, 0.012f, Paints.Of(0xD8573A));
        }
        m.Group().Limb(new Vector3(-0.19f, 0.42f, 0), new Vector3(0.19f, 0.42f, 0), 0.02f, 0.02f, s_timber);
        return m;
    }

    public static Model Haystack()
    {
        var m = new Model();
        m.Group(0.05f).Cone(Frame.World.Child(0, 0.1f, 0), 0.24f, 0.23f, 0.08f, 0.04f, Paints.Of(0xE8B845));
        // The upper part is wider at its foot than the lower part at its top, so the straw hangs
        // over.
        m.Group(0.05f).Cone(Frame.World.Child(0, 0.3f, 0), 0.25f, 0.05f, 0.11f, 0.04f, Paints.Of(0xF6D060));
        m.Group().Limb(new Vector3(0, 0.4f, 0), new Vector3(0.01f, 0.54f, 0), 0.018f, 0.014f, s_timber);
        return m;
    }

    public static Model DeadTree(int seed)
    {
        var m = new Model();
        var random = new Random(seed);
        m.Group(0.04f);
        // The seed goes in where other rings pass a fixed number, so the roots vary with the tree
        // without using up a draw. The step of 1.6 is slightly more than a quarter turn, which
        // spaces them a little unevenly.
        m.Around(
            4,
            1.6f,
            seed,
            (sin, cos, _) => m.Limb(new Vector3(0, 0.08f, 0), new Vector3(sin * 0.2f, 0.01f, cos * 0.2f), 0.055f, 0.018f, s_deadWood)
        );
        // Three levels of forks make 1 + 2 + 4 + 8 = 15 limbs.
        Branch(Vector3.Zero, 0, 0.38f, 0.1f, 3);
        return m;

        // Adds one limb and then, while forks remain, two thinner and shorter ones from its end.
        // An angle of zero points straight up. The limb's random bend, up to 0.25 either way, is
        // added before the children get their angles, so they inherit it. Each call takes two
        // draws, and the whole left side is finished before the right one starts: another draw
        // here would reshape the rest of the tree.
        void Branch(Vector3 from, float angle, float length, float thickness, int forks)
        {
            angle += (random.NextSingle() - 0.5f) * 0.5f;
            var to = from + new Vector3(MathF.Sin(angle), MathF.Cos(angle), (random.NextSingle() - 0.5f) * 0.4f) * length;
            // A limb narrows to 0.62 of its thickness and its children start at 0.6 and 0.56, so
            // they fit inside its end.
            m.Limb(from, to, thickness, thickness * 0.62f, s_deadWood);
            if (forks == 0)
                return;
            Branch(to, angle - 0.6f, length * 0.7f, thickness * 0.6f, forks - 1);
            Branch(to, angle + 0.6f, length * 0.66f, thickness * 0.56f, forks - 1);
        }
    }

    public static Model Toadstools(uint cap)
    {
        var m = new Model();
        // The size scales a toadstool's shape but not its place; the second is 0.55 times the
        // first.
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-0.05f, -0.03f, 1), (0.19f, 0.1f, 0.55f)])
        {
            m.Group().Limb(new Vector3(x, 0.04f, z), new Vector3(x, 0.38f * size, z), 0.08f * size, 0.055f * size, s_plaster);
            m.Group()
                .Ball(
                    new Frame(new Vector3(x, 0.44f * size, z), Quaternion.Identity),
                    0.25f * size,
                    0.13f * size,
                    0.23f * size,
                    Paints.Of(cap)
                );
            // The spots are centred a little below the surface of the cap, so only their upper
            // parts show. Their ring is narrower in depth, 0.13 against 0.14, because the cap is
            // too.
            m.Around(
                5,
                1.3f,
                0.4f,
                (sin, cos, _) =>
                    m.Ball(
                        new Vector3(x + sin * 0.14f * size, 0.525f * size, z + cos * 0.13f * size),
                        0.036f * size,
                        Paints.Of(0xFFF3DC, Surface.Glow)
                    )
            );
        }
        return m;
    }

    public static Model Crystals(uint color)
    {
        var m = new Model();
        m.Group(0.02f).Ball(new Frame(new Vector3(0, 0.02f, 0), Quaternion.Identity), 0.25f, 0.07f, 0.17f, Paints.Of(0x6E6884));
        foreach (
            var (x, z, lean, size) in (ReadOnlySpan<(float, float, float, float)>)
                [(0, -0.03f, 4, 1), (-0.12f, 0.04f, 26, 0.66f), (0.13f, 0.05f, -28, 0.56f)]
        )
        {
            // Shaft and tip are both placed in this leaning frame, so they stay in line whatever
            // the angle. The side crystals lean outwards, away from the middle one.
            var foot = Frame.World.Child(x, 0.03f, z, 0, 0, lean);
            m.Group()
                .Box(foot.Child(0, 0.19f * size, 0, 45), 0.065f * size, 0.19f * size, 0.065f * size, 0.004f, Paints.Of(color, Surface.Gem));
            // The tip starts at 0.45 - 0.075 = 0.375 times the size, just inside the shaft that
            // ends at 0.38.
            m.Cone(foot.Child(0, 0.45f * size, 0), 0.085f * size, 0.004f, 0.075f * size, 0.004f, Paints.Of(color, Surface.Gem));
        }
        return m;
    }

    /// <summary>A stack of weathered slabs that fills its tile.</summary>
    public static Model Crag(int seed, uint color)
    {
        var m = new Model();
        var random = new Random(seed);
        // Seeds from zero up give two to four slabs: 7 % 3 is 1, so seed 7 gives three.
        var slabs = 2 + seed % 3;
        for (var i = 0; i < slabs; i++)
        {
            // The lowest slab is a full tile wide and each higher one is 0.09 narrower. They are
            // 0.18 apart but 0.2 high, so they sink into each other a little.
            var half = 0.3f - i * 0.045f;
            var at = Frame.World.Child(
                (random.NextSingle() - 0.5f) * 0.09f,
                0.1f + i * 0.18f,
                0,
                random.Next(-25, 25),
                random.Next(-4, 4),
                random.Next(-5, 5)
            );
            // Odd slabs are lighter. The sum is made on the whole number, so the colour's channels
            // must leave room, up to 0xEB, 0xED and 0xEF, or one would carry into the next.
            m.Group().Box(at, half, 0.1f, half * 0.9f, 0.05f, Paints.Of(i % 2 == 0 ? color : color + 0x141210), 0.12f);
        }
        return m;
    }

    public static Model Gravestone()
    {
        var m = new Model();
        var stone = Paints.Of(0xA7A6B8);
        m.Group().Box(Frame.World.Child(0, 0.025f, 0.02f), 0.17f, 0.025f, 0.1f, 0.015f, Paints.Of(0x8E8AA4));
        m.Group().Box(Frame.World.Child(0, 0.2f, 0, 0, 0, 5), 0.125f, 0.18f, 0.04f, 0.04f, stone);
        // The lines share the stone's tilt of 5 degrees to stay parallel to its edges, and are
        // centred on its front face at 0.04, so half their depth stands out.
        foreach (var y in (ReadOnlySpan<float>)[0.28f, 0.21f, 0.14f])
            m.Box(Frame.World.Child(0, y, 0.04f, 0, 0, 5), 0.065f, 0.009f, 0.006f, 0.004f, Paints.Of(0x5E5A74));
        return m;
    }
}
