/*
 * Builds models of trees, rocks, walls and other things from simple bodies and returns them
 * undrawn. The ground lies at y = 0, y points up and z towards the viewer. LeafTree shapes the
 * seeded oaks, the birches and the cherries, and Leaves paints their foliage and that of the pine,
 * the bush and the bright oak. Chance comes from seeded generators or from the seed itself, so the
 * same arguments give the same model. Wall builds arms longer than a tile, which its caller must
 * cut.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>Plants, stones and things on the map. One unit is a hero's height.</summary>
internal static class Props
{
    private static readonly Tint s_gold = Paints.Of(0xFFC22E, Surface.Metal),
        Bark = Paints.Of(0x8C5A3A);

    /// <summary>
    /// The colour is worked out for each point q from its cell, a field 0.105 wide and 0.085 high
    /// as seen from above at a slant: height counts upwards, nearness to the viewer downwards. The
    /// seed shifts and mixes the pattern, so that neighbouring balls of leaves differ.
    /// </summary>
    private static Tint Leaves(uint color, uint seed) =>
        new(
            Tones.Rgb(color),
            Surface.Cloth,
            q =>
            {
                var c = Tones.Rgb(color);
                // Small leaf-shaped strokes, laid out as the camera sees them.
                float u = q.X / 0.105f + seed * 0.37f,
                    v = (q.Y * 0.84f - q.Z * 0.54f) / 0.085f;
                var row = MathF.Floor(v);
                // Shifts each row by half a cell against the one below, as in a brick wall. This
                // must happen before the cell is hashed, or one leaf would get two different
                // picks.
                u += row * 0.5f;
                // A steady substitute for chance: the fraction of a large sine lies between 0 and
                // 1 and is the same for all points of one cell.
                var pick = MathF.Sin(MathF.Floor(u) * 12.9f + row * 78.2f + seed) * 43758.5f;
                pick -= MathF.Floor(pick);
                float x = u - MathF.Floor(u) - 0.5f,
                    y = v - row - 0.5f + (pick - 0.5f) * 0.3f;
                // A crescent: inside an ellipse, but outside the same ellipse moved down by 0.22.
                // At x = 0, y = 0.2 belongs to the leaf (0.44 and 1.96) and y = 0 does not (0 and
                // 0.54). The ellipse reaches 0.3 up and down and is shifted by at most 0.15, so it
                // stays within its row.
                var leaf = x * x / 0.13f + y * y / 0.09f < 1 && x * x / 0.13f + (y + 0.22f) * (y + 0.22f) / 0.09f > 1;
                return new Vector4(
                    !leaf || pick < 0.35f ? c
                        : q.Y > -0.02f ? Tones.Lift(c, 0.24f)
                        : Tones.Drop(c, 0.22f),
                    0
                );
            }
        );

    public static Model Oak(int seed) => LeafTree(seed, 0.115f, Bark, 0x4FA648, 0x5DB44C, 0x6CC24F);

    /// <summary>The golden tree of the story and the emblem.</summary>
    public static Model BrightOak() => Oak(0xF0B62E, 0xFFCB3E, 0xFFE066);

    /// <summary>An ancient oak for close-ups, with leaf colours from its lowest boughs to its highest.</summary>
    public static Model Oak(uint low, uint middle, uint high)
    {
        const int Clumps = 90;
        const float GoldenAngle = 2.39996f;
        var m = new Model();
        // The fixed seed gives the same tree each time. Each clump takes two numbers, first for
        // its shade and then for its size, so another call in between would change all later
        // clumps.
        var random = new Random(7);
        m.Group(0.05f).Limb(new Vector3(0, 0.05f, 0), new Vector3(0.01f, 0.40f, 0), 0.095f, 0.07f, Bark);
        m.Around(
            6,
            MathF.Tau / 6,
            0.4f,
            (sin, cos, _) => m.Limb(new Vector3(0, 0.09f, 0), new Vector3(sin * 0.21f, 0, cos * 0.17f), 0.05f, 0.014f, Bark)
        );
        m.Around(
            5,
            MathF.Tau / 5,
            1.2f,
            (sin, cos, _) => m.Limb(new Vector3(0, 0.33f, 0), new Vector3(sin * 0.29f, 0.58f, cos * 0.2f), 0.05f, 0.022f, Bark)
        );
        m.Group().Ball(Frame.World.Child(0, 0.72f, 0), 0.36f, 0.22f, 0.26f, Paints.Of(low));
        for (var i = 0; i < Clumps; i++)
        {
            // Climbs in equal steps from -0.193 for the first clump to 0.993 for the last. The
            // half step keeps it below 1, so the root that follows never gets a negative number.
            var rise = (i + 0.5f) / Clumps * 1.2f - 0.2f;
            var reach = MathF.Sqrt(1 - rise * rise);
            var (sin, cos) = MathF.SinCos(i * GoldenAngle);
            // The random part frays the borders between the colours: a clump at rise 0.2 gets 0.2
            // to 0.5 and may be low or middle.
            var shade = rise + random.NextSingle() * 0.3f;
            m.Group()
                .Ball(
                    new Vector3(sin * reach * 0.41f, 0.67f + rise * 0.33f, cos * reach * 0.3f),
                    0.068f + random.NextSingle() * 0.03f,
                    Leaves(
                        shade < 0.3f ? low
                            : shade < 0.75f ? middle
                            : high,
                        (uint)i
                    )
                );
        }
        return m;
    }

    /// <summary>Lighter than an oak, with dark marks on its pale brown trunk.</summary>
    public static Model Birch(int seed)
    {
        // Dark marks come where the sine passes 0.93, in thin bands about 0.21 apart in height.
        // The angle around the trunk falls into six sectors, -3 to 2, each shifted by 2.3, so the
        // marks don't close into rings.
        Tint trunk = new(
            Tones.Rgb(0xBE9A74),
            Surface.Cloth,
            q => new Vector4(
                Tones.Rgb(MathF.Sin(q.Y * 30 + MathF.Floor(MathF.Atan2(q.X, q.Z) * 0.8f) * 2.3f) > 0.93f ? 0x7A5840u : 0xBE9A74u),
                0
            )
        );
        return LeafTree(seed, 0.085f, trunk, 0x8DB83E, 0xA3C94A, 0xBBDA5C);
    }

    public static Model Cherry(int seed) => LeafTree(seed, 0.1f, Paints.Of(0x6A4248), 0xF08CB4, 0xF8AECB, 0xFFD0E0);

    /// <summary>
    /// Needs at least three colours: six crowns take them in pairs by i / 2, so fewer would run
    /// past the end of the array. The last pair, at 0.82 and 0.86, is the top of the tree.
    /// </summary>
    private static Model LeafTree(int seed, float thick, Tint trunk, params uint[] greens)
    {
        var m = new Model();
        var random = new Random(seed);
        m.Group(0.05f).Limb(new Vector3(0, 0.03f, 0), new Vector3(0.02f, 0.42f, 0), thick, thick * 0.7f, trunk);
        m.Around(
            4,
            1.6f,
            0.5f,
            (sin, cos, i) => m.Limb(new Vector3(0, 0.07f, 0), new Vector3(sin * 0.17f, 0.01f, cos * 0.17f), thick * 0.52f, 0.02f, trunk)
        );
        (float X, float Y, float Z, float R)[] crowns =
        [
            (-0.25f, 0.58f, 0.02f, 0.23f),
            (0.26f, 0.60f, 0.0f, 0.24f),
            (0.0f, 0.56f, 0.20f, 0.24f),
            (0.02f, 0.66f, -0.18f, 0.25f),
            (-0.10f, 0.82f, 0.02f, 0.24f),
            (0.13f, 0.86f, -0.02f, 0.20f),
        ];
        for (var i = 0; i < crowns.Length; i++)
        {
            var (x, y, z, r) = crowns[i];
            m.Group()
                .Ball(
                    new Vector3(x + random.NextSingle() * 0.06f, y + random.NextSingle() * 0.05f, z),
                    r,
                    Leaves(greens[i / 2], (uint)(seed + i))
                );
        }
        return m;
    }

    public static Model Pine(int seed, bool snowy = false)
    {
        var m = new Model();
        m.Group().Limb(Vector3.Zero, new Vector3(0, 0.3f, 0), 0.075f, 0.06f, Bark);
        uint[] greens = snowy ? [0x4F9A8A, 0x9CC8C8, 0xD4E8F4, 0xF4FAFF] : [0x2F8A5B, 0x3A9C62, 0x49AE69, 0x5CC074];
        for (var level = 0; level < 4; level++)
        {
            // From the lowest level to the top, y goes from 0.30 to 0.90 and r from 0.36 to 0.135.
            // Four levels need four colours in each list.
            float y = 0.30f + level * 0.20f,
                r = 0.36f - level * 0.075f;
            m.Group(0.03f);
            var tint = Leaves(greens[level], (uint)(seed + level));
            m.Cone(Frame.World.Child(0, y + 0.08f, 0), r * 0.86f, 0.05f, 0.13f, 0.03f, tint);
            // Nine tips hang outwards and down. The turn of 0.35 per level is half the step of
            // 0.70 between tips, so they fall into the gaps of the level below.
            m.Around(
                9,
                MathF.Tau / 9,
                level * 0.35f,
                (sin, cos, i) =>
                    m.Limb(
                        new Vector3(sin * r * 0.55f, y + 0.06f, cos * r * 0.55f),
                        new Vector3(sin * r, y - 0.07f, cos * r),
                        0.075f,
                        0.025f,
                        tint
                    )
            );
        }
        return m;
    }

    /// <summary>
    /// A berry colour of 0 means no berries, so 0 can't be used as a colour.
    /// </summary>
    public static Model Bush(int seed, uint berry = 0)
    {
        var m = new Model();
        (float X, float Y, float Z, float R)[] parts =
        [
            (-0.17f, 0.12f, 0, 0.15f),
            (0.17f, 0.12f, 0, 0.155f),
            (0, 0.13f, 0.10f, 0.16f),
            (0, 0.22f, -0.05f, 0.17f),
        ];
        for (var i = 0; i < parts.Length; i++)
            m.Group()
                .Ball(
                    new Vector3(parts[i].X, parts[i].Y, parts[i].Z),
                    parts[i].R,
                    Leaves(i == 3 ? 0x76C856u : 0x5BB04Cu, (uint)(seed + i))
                );
        if (berry == 0)
            return m;
        // This ring stands upright in front of the bush, not flat around it: the cosine moves the
        // berries between heights 0.12 and 0.28, and z stays from 0.06 to 0.20, on the viewer's
        // side. The seed is the starting angle.
        m.Around(
            7,
            2.4f,
            seed,
            (sin, cos, i) =>
                m.Ball(
                    new Vector3(sin * 0.22f, 0.20f + cos * 0.08f, 0.13f + MathF.Cos(i * 1.3f) * 0.07f),
                    0.030f,
                    Paints.Of(berry, Surface.Gem)
                )
        );
        return m;
    }

    public static Model Rock(int seed)
    {
        var m = new Model();
        var random = new Random(seed);
        uint[] greys = [0xA7A6B8, 0xB8B7C8, 0x9897AC];
        for (var i = 0; i < 3; i++)
        {
            m.Group(0.01f);
            var size = 0.17f - i * 0.04f;
            // The middle lies 0.6 of the size above the ground, but half the height is 0.86 of it,
            // so each stone sinks in a little.
            m.Box(
                Frame.World.Child(
                    i == 0 ? 0
                        : i == 1 ? 0.19f
                        : -0.17f,
                    size * 0.6f,
                    i * 0.05f,
                    random.Next(90),
                    random.Next(-16, 16),
                    random.Next(-14, 14)
                ),
                size,
                size * 0.86f,
                size * 0.9f,
                size * 0.38f,
                Paints.Of(greys[i]),
                0.35f
            );
        }
        m.Group(0.02f).Ball(new Frame(new Vector3(-0.05f, 0.25f, 0.02f), Quaternion.Identity), 0.10f, 0.035f, 0.09f, Paints.Of(0x7DBB4E));
        return m;
    }

    public static Model Chest(bool open = false, uint body = 0xB4622F, uint metal = 0xFFC22E)
    {
        var m = new Model();
        var fittings = Paints.Of(metal, Surface.Metal);
        m.Group().Box(Frame.World.Child(0, 0.13f, 0), 0.25f, 0.13f, 0.17f, 0.02f, Paints.Of(body));
        m.Box(Frame.World.Child(0, 0.245f, 0), 0.262f, 0.022f, 0.182f, 0.012f, fittings);
        // The hinge: the upper back edge of the body, at y = 0.26 and z = -0.17. The parts of the
        // lid are children of this frame, moved forward by 0.17, so opening turns them together
        // around that edge.
        var lid = Frame.World.Child(0, 0.26f, -0.17f, 0, open ? -62 : 0);
        m.Box(lid.Child(0, 0.07f, 0.17f), 0.25f, 0.10f, 0.17f, 0.09f, new Tint(Tones.Lift(Tones.Rgb(body), 0.1f), Surface.Cloth));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Box(Frame.World.Child(side * 0.17f, 0.13f, 0), 0.030f, 0.135f, 0.182f, 0.012f, fittings);
            m.Box(lid.Child(side * 0.17f, 0.07f, 0.17f), 0.030f, 0.112f, 0.182f, 0.09f, fittings);
        }
        m.Box(Frame.World.Child(0, 0.235f, 0.185f), 0.045f, 0.055f, 0.02f, 0.02f, fittings);
        m.Ball(new Frame(new Vector3(0, 0.235f, 0.205f), Quaternion.Identity), 0.020f, 0.024f, 0.012f, Paints.Of(0x5A2E3C));
        // Coins in rows of five, five and four, at three heights in turn. Number 7 has column 2,
        // row 1 and height 1, which puts it at x = 0, y = 0.29 and z = -0.005, above the rim at
        // 0.26.
        if (open)
            for (var i = 0; i < 14; i++)
                m.Ball(
                    new Frame(
                        new Vector3(-0.17f + i % 5 * 0.085f, 0.27f + i % 3 * 0.02f, -0.08f + i / 5 * 0.075f),
                        Frame.Angles(i * 40, 20, i * 30)
                    ),
                    0.055f,
                    0.055f,
                    0.022f,
                    s_gold
                );
        return m;
    }

    public static Model Torch()
    {
        var m = new Model();
        m.Group().Limb(Vector3.Zero, new Vector3(0, 0.46f, 0), 0.030f, 0.036f, Bark);
        m.Ring(Frame.World.Child(0, 0.44f, 0), 0.046f, 0.020f, Paints.Of(Palette.Steel, Surface.Metal));
        m.Group(0.05f).Ball(new Vector3(0, 0.53f, 0), 0.070f, Paints.Of(0xFF9A2E, Surface.Glow));
        m.Limb(new Vector3(0, 0.56f, 0), new Vector3(0.02f, 0.70f, 0), 0.050f, 0.010f, Paints.Of(0xFFB52E, Surface.Glow));
        return m;
    }

    /// <summary>
    /// A piece of wall, one tile large and longer where it goes on, to be cut there. The mask says on which sides it goes on: 1 up, 2 right, 4 down, 8 left. Down the
    /// image a tile is longer than across, because the camera looks from above.
    /// </summary>
    public static Model Wall(int mask)
    {
        const float Across = 0.60f;
        const float Down = 0.90f;
        const float Half = 0.17f;
        const float Height = 0.42f;
        var m = new Model();
        var bricks = Buildings.Bricks(0xACA7BD, 99, 0.10f, false);
        var cap = Paints.Of(0xD3CEDC);
        // Body first, then the cap. The body fills 0 to 0.42 and the cap 0.402 to 0.462, so no gap
        // opens between them.
        foreach (
            var (y, high, wide, tint) in (ReadOnlySpan<(float, float, float, Tint)>)
                [(Height / 2, Height / 2, 0, bricks), (Height + 0.012f, 0.030f, 0.022f, cap)]
        )
        {
            m.Group();
            Block(0, 0, Half, Half);
            foreach (var (bit, x, z) in (ReadOnlySpan<(int, float, float)>)[(1, 0, -1), (2, 1, 0), (4, 0, 1), (8, -1, 0)])
            {
                if ((mask & bit) != 0)
                {
                    // The arm runs from the middle to 0.60 across, twice as far as the tile's edge
                    // at 0.30, or to 0.90 down, so that there is wall left beyond the cut.
                    Block(x * Across / 2, z * Down / 2, x != 0 ? Across / 2 : Half, z != 0 ? Down / 2 : Half);
                }
            }

            // Only a side that measures Half lies across the wall and gets the overhang. An arm to
            // the right has hx = 0.30 and hz = 0.17, so its cap grows to 0.192 in depth but not in
            // length. Across / 2 and Down / 2 must therefore differ from Half.
            void Block(float x, float z, float hx, float hz) =>
                m.Box(
                    Frame.World.Child(x, y, z),
                    hx + (hx == Half ? wide : 0),
                    high,
                    hz + (hz == Half ? wide : 0),
                    wide > 0 ? 0.012f : 0.004f,
                    tint
                );
        }

        Battlements(m, mask, Half, Height + 0.075f);
        return m;
    }

    private static void Battlements(Model m, int mask, float half, float y)
    {
        var pale = Paints.Of(0xD8D3E0);
        m.Group();
        // Mask 10 gets two blocks along the front edge, and so does a lone post with mask 0. Arms
        // that go up or down carry theirs on both flanks instead.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Where the wall also comes towards the viewer, its own battlements go on.
            if ((mask & 4) == 0 && ((mask & (side < 0 ? 8 : 2)) != 0 || mask == 0))
            {
                m.Box(Frame.World.Child(side * 0.15f, y, half - 0.02f), 0.080f, 0.055f, 0.045f, 0.018f, pale);
            }

            if ((mask & 5) != 0)
            {
                foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                {
                    if ((mask & (end < 0 ? 1 : 4)) != 0)
                    {
                        // Somewhat towards the viewer: their tops must not reach over the edge where the image is cut.
                        m.Box(Frame.World.Child(side * (half - 0.02f), y, end * 0.255f + 0.06f), 0.045f, 0.055f, 0.105f, 0.018f, pale);
                    }
                }
            }
        }
    }

    /// <summary>A gate two tiles wide between two posts.</summary>
    public static Model Gate()
    {
        var m = new Model();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group()
                .Box(Frame.World.Child(side * 0.50f, 0.33f, 0), 0.12f, 0.33f, 0.19f, 0.01f, Buildings.Bricks(0xACA7BD, 99, 0.10f, false));
            m.Box(Frame.World.Child(side * 0.50f, 0.68f, 0), 0.145f, 0.035f, 0.215f, 0.014f, Paints.Of(0xD3CEDC));
            m.Ball(new Vector3(side * 0.50f, 0.76f, 0), 0.06f, s_gold);
        }

        // Planks are 0.116 wide and 0.125 apart, which leaves a thin gap. The outer ones end at
        // 0.37, just short of the posts, which begin at 0.38.
        for (var i = 0; i < 6; i++)
        {
            m.Group()
                .Box(
                    Frame.World.Child((i - 2.5f) * 0.125f, 0.26f, 0),
                    0.058f,
                    0.26f,
                    0.035f,
                    0.012f,
                    Paints.Of(i % 2 == 0 ? 0xB4703Au : 0xA5632Fu)
                );
        }

        foreach (var y in (ReadOnlySpan<float>)[0.12f, 0.40f])
        {
            m.Group().Box(Frame.World.Child(0, y, 0.045f), 0.37f, 0.028f, 0.014f, 0.010f, Paints.Of(0x6E6A84, Surface.Metal));
        }

        return m;
    }
}
