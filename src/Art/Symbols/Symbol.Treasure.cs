/*
 * Builds the treasure and combat symbols, such as coins, a gem, a star and crossed swords, out of
 * cones, boxes, limbs and balls. A method here starts a new Model, adds its shapes in world units
 * and returns it, so nothing is kept between calls. Only the gem takes a colour from its caller;
 * the others are painted with fixed tints. The methods are reached through the table of makers in
 * the same class.
 */
using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    private static Model Coin()
    {
        var m = new Model();
        m.Group();
        var face = Frame.World.Child(0, 0.30f, 0, 0, 90);
        m.Cone(face, 0.28f, 0.28f, 0.050f, 0.014f, s_gold);
        m.Cone(face.Child(0, 0.032f, 0), 0.215f, 0.215f, 0.040f, 0.008f, Paints.Of(0xF09A1C, Surface.Metal));
        // A crown in relief.
        var crown = Frame.World.Child(0, 0.29f, 0.085f);
        m.Group(0.02f).Box(crown.Child(0, -0.08f, 0), 0.120f, 0.030f, 0.022f, 0.012f, s_gold);
        // The outer prongs lean outwards, from x 0.085 at the foot to 0.115 at the tip, and the
        // middle one ends 0.035 higher.
        for (var i = -1; i <= 1; i++)
            m.Limb(crown.Point(i * 0.085f, -0.06f, 0), crown.Point(i * 0.115f, i == 0 ? 0.105f : 0.07f, 0), 0.040f, 0.018f, s_gold);
        return m;
    }

    private static Model Gem(uint color)
    {
        var m = new Model();
        var c = Tones.Rgb(color);
        var cut = new Tint(
            c,
            Surface.Gem,
            q =>
            {
                // Splits the turn about the Y axis into sectors of an eighth each. The angle runs
                // from -3.14 to 3.14, so k runs from -4 to 4; both ends are even and no seam shows
                // where they meet. Odd negative sectors give a remainder of -1, which counts as
                // odd here too.
                var k = MathF.Floor((MathF.Atan2(q.X, q.Z) + 0.39f) / 0.785f);
                return new Vector4((int)k % 2 == 0 ? Tones.Lift(c, q.Y > 0 ? 0.30f : 0.10f) : c, 0.25f);
            }
        );
        m.Group().Cone(Frame.World.Child(0, 0.21f, 0, 0, 12), 0.02f, 0.27f, 0.17f, 0.012f, cut);
        m.Cone(Frame.World.Child(0, 0.425f, 0, 0, 12).Child(0, 0, -0.045f), 0.27f, 0.15f, 0.055f, 0.012f, cut);
        return m;
    }

    /// <summary>The coin of an event, which must not be taken for gold.</summary>
    private static Model Token()
    {
        var m = new Model();
        var face = On(0, 0, 0, 0, 90);
        m.Group().Cone(face, 0.28f, 0.28f, 0.050f, 0.014f, Paints.Of(0x7FF0E4, Surface.Metal));
        m.Cone(face.Child(0, 0.032f, 0), 0.215f, 0.215f, 0.040f, 0.008f, Paints.Of(0x14A3B4, Surface.Metal));
        m.Group(0.015f)
            .Around(
                5,
                MathF.Tau / 5,
                0,
                (sin, cos, _) => m.Limb(At(0, 0, 0.055f), At(sin * 0.155f, cos * 0.155f, 0.08f), 0.072f, 0.018f, s_white)
            );
        return m;
    }

    private static Model Bolt()
    {
        var m = new Model();
        var yellow = Paints.Of(0xFFD52E, Surface.Gem);
        m.Group(0.012f).Box(On(-0.005f, 0.135f, 0, 0, 0, -24), 0.125f, 0.19f, 0.055f, 0.016f, yellow, 0.92f);
        // The offsets are negated and 156 is -24 plus 180, so this is the first box turned half
        // round about the middle.
        m.Box(On(0.005f, -0.135f, 0, 0, 0, 156), 0.125f, 0.19f, 0.055f, 0.016f, yellow, 0.92f);
        return m;
    }

    private static Model Star()
    {
        var m = new Model();
        m.Group(0.035f);
        m.Around(
            5,
            MathF.Tau / 5,
            0,
            (sin, cos, i) => m.Limb(new Vector3(0, 0.30f, 0), new Vector3(sin * 0.26f, 0.30f + cos * 0.26f, 0), 0.135f, 0.035f, s_gold)
        );
        return m;
    }

    private static Model Swords()
    {
        var m = new Model();
        var blade = Paints.Of(0xE6F0FA, Surface.Metal);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The swords lie 0.06 apart in depth, so that one passes before the other where they
            // cross.
            var at = Frame.World.Child(0, 0.32f, side * 0.03f, 0, 0, side * 42);
            m.Group().Box(at.Child(0, 0.08f, 0), 0.045f, 0.21f, 0.02f, 0.012f, blade);
            m.Box(at.Child(0, 0.315f, 0), 0.043f, 0.045f, 0.02f, 0.01f, blade, 0.92f);
            m.Limb(at.Point(-0.09f, -0.14f, 0), at.Point(0.09f, -0.14f, 0), 0.030f, 0.030f, s_gold);
            m.Limb(at.Point(0, -0.16f, 0), at.Point(0, -0.27f, 0), 0.026f, 0.026f, Paints.Of(0x9A3B3B));
            m.Ball(at.Point(0, -0.29f, 0), 0.036f, s_gold);
        }
        return m;
    }
}
