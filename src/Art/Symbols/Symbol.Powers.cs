/*
 * Holds the placement helpers that the symbols are built on, then the models for attacks, body
 * parts, traps and effects. At and On turn offsets from a common centre into points and frames;
 * each builder passes those to a new Model, often round a circle by sine and cosine, and returns
 * it. A tilted symbol makes one frame first and derives its parts from it, so they turn together.
 * Angles given to On are in degrees, while those given to SinCos are in radians.
 */
using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    /// <summary>
    /// The same point as At(0, 0). Web mixes the two, so this height and the one in At must stay
    /// equal.
    /// </summary>
    private static readonly Vector3 s_middle = new(0, 0.30f, 0);

    /// <summary>
    /// Raises y by 0.30, so callers work with offsets around zero: At(0, -0.1f) is a point at
    /// height 0.20.
    /// </summary>
    private static Vector3 At(float x, float y, float z = 0) => new(x, 0.30f + y, z);

    /// <summary>
    /// Makes a frame at the same raised offset. A positive roll turns anticlockwise as seen from
    /// the front, so a shape that should point along (sin, cos) needs the negated angle.
    /// </summary>
    private static Frame On(float x, float y, float z = 0, float yaw = 0, float pitch = 0, float roll = 0) =>
        new(At(x, y, z), Frame.Angles(yaw, pitch, roll));

    private static Model Burst(Palette c)
    {
        var m = new Model();
        Tint outer = Paints.Of(c.Main, Surface.Gem),
            inner = Paints.Of(c.Glow, Surface.Glow);
        m.Group(0.02f);
        for (var i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11 + 0.1f);
            // Even rays reach 0.29 and odd ones 0.22, which gives the burst its ragged edge.
            var reach = i % 2 == 0 ? 0.29f : 0.22f;
            m.Limb(At(sin * 0.10f, cos * 0.10f), At(sin * reach, cos * reach), 0.075f, 0.006f, outer);
        }

        m.Group(0.02f);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            // The inner star lies 0.08 in front of the outer one and in a separate group, so it
            // shows on top of it instead of merging.
            m.Limb(At(0, 0, 0.08f), At(sin * 0.15f, cos * 0.15f, 0.08f), 0.065f, 0.008f, inner);
        }

        return m;
    }

    private static Model Meteor(Palette c)
    {
        var m = new Model();
        // The roll of -45 makes this frame's own up direction point to the upper right. The rock
        // sits at the low left end, and the tails run up the frame's y axis behind it.
        var fall = On(-0.085f, -0.085f, 0, 0, 0, -45);
        Tail(1, -0.08f, Paints.Of(c.Second, Surface.Skin));
        Tail(0.72f, 0.05f, Paints.Of(c.Glow, Surface.Glow));
        m.Group(0.02f).Ball(fall.Point(0, 0, 0.16f), 0.135f, Paints.Of(0x7A5A62));
        // These lumps share the rock's group. Each is centred inside the rock but pokes out: this
        // one lies about 0.10 from the rock's centre, and with its radius of 0.06 it reaches 0.16
        // against the rock's 0.135.
        m.Ball(fall.Point(-0.06f, 0.04f, 0.23f), 0.06f, Paints.Of(0x94727A));
        m.Ball(fall.Point(0.06f, 0.03f, 0.23f), 0.055f, Paints.Of(0x5E4450));
        m.Ball(fall.Point(0, -0.065f, 0.23f), 0.05f, Paints.Of(0x94727A));
        return m;

        // Adds one flame, a long middle streak with a shorter one on each side, in its own group.
        // Scale shrinks length, width and spread alike: at 0.72 the middle streak is about 0.34
        // long instead of 0.47. It draws on the enclosing model and frame, so both must exist
        // before the first call.
        void Tail(float scale, float z, Tint tint)
        {
            m.Group(0.03f).Limb(fall.Point(0, 0, z), fall.Point(0, 0.47f * scale, z), 0.18f * scale, 0.006f, tint);
            foreach (var side in (ReadOnlySpan<float>)[-scale, scale])
                m.Limb(fall.Point(side * 0.1f, 0.03f, z), fall.Point(side * 0.15f, 0.34f * scale, z), 0.08f * scale, 0.006f, tint);
        }
    }

    private static Model Arrows(Palette c, int count)
    {
        var m = new Model();
        for (var i = 0; i < count; i++)
        {
            // A single arrow is centred and leans up to the right at -42 degrees. Otherwise arrows
            // stand 0.155 apart and point down at 166 degrees, the odd ones raised and brought
            // forward. Subtracting 1 from i centres a row of three at -0.155, 0 and 0.155; other
            // counts are not centred by it. A count of zero gives an empty model.
            var at = On(
                count == 1 ? 0 : (i - 1) * 0.155f,
                count == 1 ? 0 : (i % 2) * 0.05f,
                i % 2 * 0.06f,
                0,
                0,
                count == 1 ? -42 : 180 - 14
            );
            m.Group().Limb(at.Point(0, -0.23f, 0), at.Point(0, 0.17f, 0), 0.017f, 0.017f, s_wood);
            m.Box(at.Child(0, 0.215f, 0), 0.062f, 0.065f, 0.022f, 0.010f, s_steel, 0.93f);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                m.Limb(at.Point(side * 0.014f, -0.15f, 0), at.Point(side * 0.062f, -0.24f, 0), 0.026f, 0.016f, Paints.Of(c.Main));
            }
        }

        return m;
    }

    private static Model Aura(Palette c)
    {
        var m = new Model();
        // The rings shrink by 0.06 as they rise, from 0.25 to 0.13, and share a pitch of 24
        // degrees, so they read as one cone of light round the arrow.
        m.Group().Ring(On(0, -0.14f, 0, 0, 24), 0.25f, 0.026f, Paints.Of(c.Main, Surface.Gem));
        m.Ring(On(0, -0.03f, 0, 0, 24), 0.19f, 0.022f, Paints.Of(c.Second, Surface.Gem));
        m.Ring(On(0, 0.07f, 0, 0, 24), 0.13f, 0.018f, Paints.Of(c.Glow, Surface.Glow));
        m.Group(0.01f).Limb(At(0, -0.02f), At(0, 0.17f), 0.055f, 0.04f, Paints.Of(c.Glow, Surface.Glow));
        // Both barbs end at the same point, (0, 0.28), to close the arrow's tip above the shaft.
        m.Limb(At(-0.09f, 0.13f), At(0, 0.28f), 0.034f, 0.03f, Paints.Of(c.Glow, Surface.Glow));
        m.Limb(At(0.09f, 0.13f), At(0, 0.28f), 0.034f, 0.03f, Paints.Of(c.Glow, Surface.Glow));
        return m;
    }

    private static Model Fist(Palette c)
    {
        var m = new Model();
        var skin = Paints.Of(0xFFC595, Surface.Skin);
        var hand = On(0.01f, 0.02f, 0, 0, 0, -16);
        m.Group(0.04f).Box(hand, 0.16f, 0.13f, 0.07f, 0.07f, skin);
        m.Limb(hand.Point(0, -0.08f, 0), hand.Point(0, -0.16f, 0), 0.1f, 0.08f, skin);
        for (var i = 0; i < 4; i++)
        {
            // The fingers fall at -0.15, -0.05, 0.05 and 0.15, with the middle two knuckles
            // higher. Multiplying x by 0.94 draws the fingertips slightly together as they curl
            // forward.
            var x = -0.15f + i * 0.1f;
            var knuckle = i is 1 or 2 ? 0.18f : 0.15f;
            m.Group().Limb(hand.Point(x, knuckle, 0.08f), hand.Point(x * 0.94f, 0.04f, 0.13f), 0.054f, 0.048f, skin);
        }
        // The thumb bends at (-0.18, -0.01, 0.18), where both limbs share position and thickness;
        // move that joint in both calls.
        m.Group(0.02f).Limb(hand.Point(-0.13f, -0.09f, 0.1f), hand.Point(-0.18f, -0.01f, 0.18f), 0.06f, 0.055f, skin);
        m.Limb(hand.Point(-0.18f, -0.01f, 0.18f), hand.Point(-0.01f, -0.01f, 0.24f), 0.055f, 0.046f, skin);
        m.Group().Cone(hand.Child(0, -0.23f, 0), 0.125f, 0.115f, 0.05f, 0.02f, Paints.Of(c.Main));
        return m;
    }

    private static Model Eye(Palette c)
    {
        var m = new Model();
        var iris = Tones.Rgb(c.Main);
        var ball = new Tint(
            Vector3.One,
            Surface.Gem,
            q =>
            {
                // Colours the eye by distance from its forward axis, ignoring depth: pupil below
                // 0.042, iris below 0.098, warm white beyond. A point at (0.03, 0.04) is 0.05 away
                // and so is iris, while (0.06, 0.08) is 0.10 away and is white.
                var d = MathF.Sqrt(q.X * q.X + q.Y * q.Y);
                return d < 0.042f ? new Vector4(Tones.Rgb(0x2A1830), 0.9f)
                    : d < 0.098f ? new Vector4(iris, 0.7f)
                    : new Vector4(1, 0.98f, 0.95f, 0.3f);
            }
        );
        m.Group().Ball(On(0, 0), 0.255f, 0.165f, 0.14f, ball);
        // This lid's circle is centred below the eye, so its top reaches -0.19 + 0.34 = 0.15 and
        // its ends fall near x = 0.25, close to the eyeball's corners at 0.255. The next arc
        // mirrors it from above.
        m.Group(0.01f).Arc(On(0, -0.19f), 0.34f, 0.034f, 47, Paints.Of(c.Dark));
        m.Arc(On(0, 0.19f, 0, 0, 0, 180), 0.34f, 0.030f, 47, Paints.Of(c.Dark));
        return m;
    }

    private static Model Skull(Palette c)
    {
        var m = new Model();
        const float R = 0.21f;
        // R sizes both the ball and the face painted on it, so the features stay in proportion if
        // the skull is resized.
        m.Group(0.03f).Ball(On(0, 0.05f), R, R * 0.95f, R * 0.9f, new Face(Palette.Bone, c.Glow, Mood.Calm) { Skull = true }.On(R));
        m.Ball(On(0, -0.12f, 0.05f), 0.125f, 0.085f, 0.12f, Paints.Of(Palette.Bone, Surface.Skin));
        // A new group keeps the teeth apart from the bone. Their centres run from -0.066 to 0.066
        // in steps of 0.044, even about the middle.
        m.Group();
        for (var i = 0; i < 4; i++)
        {
            m.Box(On(-0.066f + i * 0.044f, -0.175f, 0.145f), 0.017f, 0.032f, 0.02f, 0.010f, s_white);
        }

        return m;
    }

    private static Model Web()
    {
        var m = new Model();
        m.Group(0.006f);
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            // The direction of the next spoke. At i = 7 the angle is a full turn, which is spoke 0
            // again, so the last threads close the web without a special case.
            var (s, k) = MathF.SinCos((i + 1) * MathF.Tau / 8);
            m.Limb(s_middle, At(sin * 0.28f, cos * 0.28f), 0.015f, 0.015f, s_white);
            foreach (var r in (ReadOnlySpan<float>)[0.10f, 0.18f, 0.25f])
            {
                m.Limb(At(sin * r, cos * r), At(s * r, k * r), 0.012f, 0.012f, s_white);
            }
        }

        return m;
    }

    private static Model Trap()
    {
        var m = new Model();
        m.Group().Ring(On(0, -0.12f, 0, 0, 18), 0.22f, 0.036f, s_iron);
        m.Cone(On(0, -0.13f, 0, 0, 18), 0.10f, 0.10f, 0.018f, 0.010f, s_gold);
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            // Each tooth rises 0.20 while its sideways spread narrows from 0.22 to 0.19, so the
            // jaws lean inwards.
            m.Limb(
                At(sin * 0.22f, -0.10f + cos * 0.07f, cos * 0.21f),
                At(sin * 0.19f, 0.10f + cos * 0.07f, cos * 0.18f),
                0.042f,
                0.006f,
                s_steel
            );
        }

        return m;
    }

    private static Model Chain()
    {
        var m = new Model();
        m.Group();
        for (var i = 0; i < 4; i++)
        {
            // Links climb the diagonal from -0.17 to 0.175. Their centres are about 0.16 apart,
            // less than the 0.20 a link measures across, so neighbours overlap; the alternating
            // yaw of 0 and 60 degrees makes them look threaded.
            m.Ring(
                On(-0.17f + i * 0.115f, -0.17f + i * 0.115f, 0, i % 2 == 0 ? 0 : 60, 90, 0),
                0.075f,
                0.026f,
                i % 2 == 0 ? s_steel : s_gold
            );
        }

        return m;
    }

    private static Model Stars()
    {
        var m = new Model();
        foreach (
            var (x, y, size) in (ReadOnlySpan<(float, float, float)>)[(-0.14f, 0.05f, 0.13f), (0.13f, 0.10f, 0.10f), (0.06f, -0.14f, 0.12f)]
        )
        {
            // Each star opens its own group so that the three don't run together. Limb thickness
            // scales with size, which keeps small and large stars alike in shape.
            m.Group(0.02f);
            for (var i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                m.Limb(At(x, y), At(x + sin * size, y + cos * size), size * 0.5f, size * 0.13f, s_gold);
            }
        }

        return m;
    }
}
