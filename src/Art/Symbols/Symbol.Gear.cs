/*
 * Builds wearable gear, instruments and trinkets as small 3D models out of rings, cones, boxes,
 * balls and limbs. Each method starts a fresh Model, adds shapes at offsets from the shared centre
 * that At and On supply, and returns it; a palette argument recolours just some parts. Order
 * matters around Group: shapes added directly on the model afterwards belong with the group opened
 * last. Touching parts are matched by hand-worked numbers, so moving or resizing one shape usually
 * means adjusting its neighbours.
 */
using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    private static Model JewelRing(Palette c)
    {
        var m = new Model();
        // The hoop's centre at -0.06 plus its radius of 0.17 puts its top near 0.11, just under
        // the ball at 0.12 that carries the gem, so a new radius needs both of those moved.
        m.Group().Ring(On(0, -0.06f, 0, -20, 70), 0.17f, 0.045f, s_gold);
        m.Group().Ball(At(0, 0.12f, 0.02f), 0.09f, s_gold);
        m.Group().Box(On(0, 0.19f, 0.06f, 30, 20, 45), 0.075f, 0.075f, 0.07f, 0.02f, Paints.Of(c.Main, Surface.Gem));
        return m;
    }

    private static Model Amulet(Palette c)
    {
        var m = new Model();
        m.Group().Ring(On(0, 0.11f, -0.03f, 0, 90), 0.16f, 0.02f, s_wood);
        m.Group().Cone(On(0, -0.11f, 0.02f, 0, 90), 0.16f, 0.16f, 0.025f, 0.015f, s_gold);
        m.Group().Ball(On(0, -0.11f, 0.05f), 0.105f, 0.105f, 0.05f, Paints.Of(c.Main, Surface.Gem));
        return m;
    }

    private static Model Medal(Palette c)
    {
        var m = new Model();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            m.Group().Box(On(side * 0.075f, 0.14f, -0.03f, 0, 0, side * -20), 0.06f, 0.14f, 0.01f, 0.005f, Paints.Of(c.Main));
        m.Group().Cone(On(0, -0.10f, 0.02f, 0, 90), 0.17f, 0.17f, 0.025f, 0.015f, s_gold);
        // Five limbs leave the disc's centre a fifth of a turn apart and taper from 0.045 to
        // 0.012, which makes a star. The group is opened once, before the loop, so the five points
        // form one shape. The star's centre repeats the disc's height of -0.10.
        m.Group(0.012f)
            .Around(
                5,
                MathF.Tau / 5,
                0,
                (sin, cos, _) => m.Limb(At(0, -0.10f, 0.06f), At(sin * 0.10f, cos * 0.10f - 0.10f, 0.06f), 0.045f, 0.012f, s_white)
            );
        return m;
    }

    private static Model Helmet(Palette c)
    {
        var m = new Model();
        m.Group(0.03f).Ball(At(0, -0.02f), 0.185f, s_steel);
        m.Cone(On(0, -0.15f), 0.165f, 0.18f, 0.10f, 0.03f, s_steel);
        m.Group().Ring(On(0, -0.245f), 0.17f, 0.028f, s_gold);

        // The visor: a dark slit between a golden brow and a jutting grille.
        m.Group().Cone(On(0, -0.035f, 0.028f), 0.172f, 0.172f, 0.045f, 0.01f, Paints.Of(0x38285E));
        m.Group().Ring(On(0, 0.03f, 0.012f, 0, -6), 0.185f, 0.026f, s_gold);
        m.Group().Cone(On(0, -0.135f, 0.035f), 0.165f, 0.195f, 0.07f, 0.015f, s_steel);
        // Squaring i sets both outer bars back by the same 0.012, so the grille follows the round
        // helmet: the upper ends lie at depth 0.228 in the middle and 0.216 at either side.
        for (var i = -1; i <= 1; i++)
            m.Group()
                .Limb(
                    At(i * 0.065f, -0.105f, 0.228f - i * i * 0.012f),
                    At(i * 0.06f, -0.17f, 0.214f - i * i * 0.012f),
                    0.012f,
                    0.012f,
                    Paints.Of(0x38285E)
                );

        var plume = Paints.Of(c.Main);
        // The plume is a chain of three limbs. Each one starts at the point and thickness where
        // the last one ended (0.07, then 0.065), so a joint has to be edited in two places or the
        // feather shows a step.
        m.Group(0.04f).Limb(At(0, 0.17f, 0.04f), At(0.03f, 0.25f, -0.03f), 0.04f, 0.07f, plume);
        m.Limb(At(0.03f, 0.25f, -0.03f), At(0.12f, 0.2f, -0.16f), 0.07f, 0.065f, plume);
        m.Limb(At(0.12f, 0.2f, -0.16f), At(0.17f, 0.04f, -0.22f), 0.065f, 0.025f, plume);
        return m;
    }

    private static Model Vest(Palette c)
    {
        var m = new Model();
        m.Group(0.03f).Box(On(0, -0.03f), 0.16f, 0.21f, 0.08f, 0.06f, Paints.Of(c.Main));
        m.Group().Pair(On(0, 0), new(0.13f, 0.16f, 0), new(0.22f, 0.09f, 0), 0.08f, 0.07f, s_steel);
        m.Group().Box(On(0, -0.13f), 0.17f, 0.032f, 0.092f, 0.02f, s_wood);
        m.Group().Box(On(0, -0.13f, 0.09f), 0.045f, 0.045f, 0.02f, 0.012f, s_gold);
        m.Group().Ball(On(0, 0.18f, 0.04f), 0.07f, 0.05f, 0.06f, Paints.Of(c.Dark));
        return m;
    }

    private static Model Cloak(Palette c)
    {
        var m = new Model();
        m.Group(0.04f).Cone(On(0, -0.09f), 0.23f, 0.08f, 0.16f, 0.03f, Paints.Of(c.Main));
        m.Group().Ball(At(0, 0.15f), 0.125f, Paints.Of(c.Main));
        m.Group().Ball(On(0, 0.14f, 0.08f), 0.075f, 0.085f, 0.06f, Paints.Of(c.Dark));
        m.Group().Ball(At(0, 0.01f, 0.13f), 0.042f, s_gold);
        return m;
    }

    private static Model Belt(Palette c)
    {
        var m = new Model();
        // Strap and buckle share the roll of 14 degrees and must keep sharing it; the gem is round
        // in the plane of the roll, so it needs none.
        m.Group().Box(On(0, 0, 0, 0, 0, 14), 0.29f, 0.07f, 0.025f, 0.02f, s_wood, 0, 1.4f);
        m.Group().Box(On(0, 0, 0.04f, 0, 0, 14), 0.115f, 0.115f, 0.025f, 0.024f, s_gold);
        m.Group().Ball(On(0, 0, 0.07f), 0.07f, 0.07f, 0.035f, Paints.Of(c.Main, Surface.Gem));
        return m;
    }

    private static Model Horn(Palette c)
    {
        const int Steps = 8;
        var m = new Model();
        var bone = Paints.Of(Palette.Bone, Surface.Skin);
        m.Group(0.01f);
        // Eight limbs join nine spine points. Both ends are computed from the step number, so
        // neighbouring limbs agree on position and thickness where they meet.
        for (var i = 0; i < Steps; i++)
            m.Limb(Spine(i), Spine(i + 1), Radius(i), Radius(i + 1), bone);
        m.Group().Cone(On(-0.17f, 0.11f, 0, 0, 22), 0.10f, 0.135f, 0.05f, 0.012f, Paints.Of(c.Main, Surface.Metal));
        // The dark mouth sits 0.047 up and 0.019 forward of the metal rim's centre. That is 0.05
        // along an axis pitched 22 degrees, the rim's own height, so it must be recomputed if the
        // pitch or the height changes.
        m.Group().Cone(On(-0.17f, 0.157f, 0.019f, 0, 22), 0.105f, 0.105f, 0.006f, 0.004f, Paints.Of(0x38285E));
        return m;

        // Thins the horn evenly from 0.09 at step 0 through 0.051 at step 4 to 0.012 at step 8.
        // The cast to float is needed, as integer division would give 0 for each step before the
        // last.
        static float Radius(int step) => float.Lerp(0.09f, 0.012f, (float)step / Steps);

        // Follows a half circle that dips below its ends, with a small rise per step so the tip
        // finishes higher than the mouth: step 0 is (-0.17, 0.04), step 4 is (0.04, -0.136) and
        // step 8 is (0.25, 0.088).
        static Vector3 Spine(int step)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * step / Steps);
            return At(0.04f - cos * 0.21f, 0.04f - sin * 0.2f + step * 0.006f);
        }
    }

    private static Model Claw()
    {
        var m = new Model();
        var fur = Paints.Of(0x8A5632);
        var pad = Paints.Of(0xE8B088, Surface.Skin);
        m.Group(0.03f).Ball(On(0, -0.1f), 0.185f, 0.155f, 0.08f, fur);
        m.Group().Ball(On(0, -0.12f, 0.06f), 0.11f, 0.08f, 0.04f, pad);
        // The start of -0.93 and step of 0.62 give angles of -0.93, -0.31, 0.31 and 0.93, a fan
        // that is even about the vertical. With another count, the start must become minus half of
        // (count - 1) steps to stay centred.
        m.Around(
            4,
            0.62f,
            -0.93f,
            (sin, cos, _) =>
            {
                // Claw, toe and pad each open a group of their own, so they stay separate shapes.
                // The claw tips use 0.37 upwards but 0.31 sideways, which makes the two middle
                // claws reach higher.
                m.Group().Limb(At(sin * 0.21f, cos * 0.21f - 0.08f), At(sin * 0.31f, cos * 0.37f - 0.08f), 0.04f, 0.006f, s_white);
                m.Group().Ball(At(sin * 0.18f, cos * 0.18f - 0.09f, 0.03f), 0.062f, fur);
                m.Group().Ball(At(sin * 0.175f, cos * 0.175f - 0.09f, 0.07f), 0.036f, pad);
            }
        );
        return m;
    }

    private static Model Armband(Palette c)
    {
        var m = new Model();
        // One tilted frame carries the whole armband. Everything below is placed through its Child
        // or Point, so changing these angles turns the band, rims and spikes together.
        var band = On(0, 0, 0, 0, 32, 14);
        m.Group().Cone(band, 0.19f, 0.19f, 0.09f, 0.01f, Paints.Of(c.Main));
        m.Group().Cone(band.Child(0, 0.102f, 0), 0.17f, 0.17f, 0.006f, 0.004f, Paints.Of(0x38285E));
        // The rims sit at plus and minus 0.09, the half height given to the band, and share its
        // radius of 0.19, so they cap its edges exactly.
        foreach (var rim in (ReadOnlySpan<float>)[-0.09f, 0.09f])
            m.Group().Ring(band.Child(0, rim, 0), 0.19f, 0.024f, s_gold);
        // Spikes run from -1.5 to 1.5 radians in steps of 0.75. Cosine feeds depth and stays
        // positive over that range, so they stand on the front half only, rooted at the band's
        // radius of 0.19.
        m.Around(
            5,
            0.75f,
            -1.5f,
            (sin, cos, _) =>
                m.Group().Limb(band.Point(sin * 0.19f, 0, cos * 0.19f), band.Point(sin * 0.28f, 0, cos * 0.28f), 0.042f, 0.006f, s_steel)
        );
        return m;
    }

    private static Model Harp(Palette c)
    {
        var m = new Model();
        // The arc spans 125 degrees to either side of its lowest point, since the roll of 180
        // turns it upside down. Its ends land near (0.156, 0.089), which is where the Pair on the
        // next line starts, with the same thickness of 0.042. A new radius or sweep needs a new
        // start there.
        m.Group(0.02f).Arc(On(0, -0.02f, 0, 0, 0, 180), 0.19f, 0.042f, 125, s_gold);
        m.Pair(On(0, 0), new(0.155f, 0.09f, 0), new(0.2f, 0.24f, 0), 0.042f, 0.045f, s_gold);
        m.Group().Limb(At(-0.17f, 0.18f), At(0.17f, 0.18f), 0.028f, 0.028f, Paints.Of(c.Main));
        for (var i = -1; i <= 1; i++)
            m.Group().Limb(At(i * 0.07f, 0.18f), At(i * 0.07f, -0.19f), 0.009f, 0.009f, s_white);
        return m;
    }

    private static Model Orb(Palette c)
    {
        var m = new Model();
        m.Group().Ball(At(0, 0.05f), 0.205f, Paints.Of(c.Main, Surface.Gem));
        m.Group().Ball(On(-0.08f, 0.14f, 0.16f, 0, 0, 35), 0.045f, 0.026f, 0.02f, s_white);
        m.Group().Cone(On(0, -0.19f), 0.17f, 0.10f, 0.05f, 0.02f, s_gold);
        return m;
    }

    private static Model Crystal(Palette c)
    {
        var m = new Model();
        foreach (var (x, lean, height) in (ReadOnlySpan<(float, float, float)>)[(-0.06f, 32, 0.11f), (0.06f, -30, 0.13f), (0, 0, 0.19f)])
        {
            // Lifting the frame by the half height after leaning it keeps the foot of the crystal
            // on the pivot at -0.24, whatever its lean. The exact test against 0 picks out the
            // middle crystal, which stands further forward and takes the main colour.
            var at = On(x, -0.24f, x == 0 ? 0.05f : 0, 0, 0, lean).Child(0, height, 0, 35);
            var tint = Paints.Of(x == 0 ? c.Main : c.Second, Surface.Gem);
            m.Group().Box(at, 0.065f, height, 0.065f, 0.008f, tint);
            m.Box(at.Child(0, height + 0.055f, 0), 0.065f, 0.062f, 0.065f, 0.006f, tint, 0.95f);
        }
        return m;
    }

    private static Model Gift(Palette c)
    {
        var m = new Model();
        m.Group().Box(On(0, -0.08f, 0, -25, 12), 0.17f, 0.15f, 0.17f, 0.015f, Paints.Of(c.Main));
        m.Group().Box(On(0, 0.06f, 0.02f, -25, 12), 0.19f, 0.04f, 0.19f, 0.015f, Paints.Of(c.Main));
        // Two crossed slabs form the ribbon. At 0.205 they stick out 0.015 beyond the lid's 0.19,
        // and they repeat the box's yaw and pitch; without either, the ribbon would sink into the
        // box or cut across it.
        m.Group().Box(On(0, -0.06f, 0, -25, 12), 0.035f, 0.172f, 0.205f, 0.008f, s_gold);
        m.Box(On(0, -0.06f, 0, -25, 12), 0.205f, 0.172f, 0.035f, 0.008f, s_gold);
        m.Group().Pair(On(0, 0), new(0.01f, 0.13f, 0), new(0.1f, 0.21f, 0), 0.025f, 0.06f, s_gold);
        return m;
    }

    private static Model PlayingCards(Palette c)
    {
        var m = new Model();
        foreach (
            var (x, z, lean, color) in (ReadOnlySpan<(float, float, float, uint)>)[(-0.08f, -0.05f, 16, c.Second), (0.06f, 0, -10, c.Main)]
        )
        {
            // The coloured panel lies 0.01 ahead of a white card of equal thickness and is smaller
            // by 0.03 each way, which leaves a white border around it.
            m.Group().Box(On(x, 0, z, 0, 0, lean), 0.16f, 0.22f, 0.012f, 0.012f, s_white);
            m.Group().Box(On(x, 0, z + 0.01f, 0, 0, lean), 0.13f, 0.19f, 0.012f, 0.01f, Paints.Of(color));
        }
        // The star belongs to the second, front card and repeats its x of 0.06. Its start angle of
        // 0.17 radians is about 10 degrees, matching that card's lean of -10, so change the two
        // together.
        m.Group(0.012f)
            .Around(
                5,
                MathF.Tau / 5,
                0.17f,
                (sin, cos, _) => m.Limb(At(0.06f, 0, 0.04f), At(0.06f + sin * 0.09f, cos * 0.09f, 0.04f), 0.042f, 0.012f, s_gold)
            );
        return m;
    }
}
