/*
 * Builds everyday objects, from hearts and potions to books, flags and a group of people, each as
 * a fresh Model filled with simple shapes and returned. Left and right halves come from loops over
 * -1 and 1, and tilted objects derive their parts from one shared frame. Heart and Shield also
 * serve as the base of other symbols, which add shapes on top of what is returned here. Details
 * meant to be seen are pushed forward along z, just past the surface they sit on.
 */
using System.Numerics;

namespace Brightoak.Art;

internal static partial class Symbol
{
    private static Model Heart()
    {
        var m = new Model();
        m.Group(0.05f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Each half is a limb that tapers from a wide lobe of 0.135 to 0.030 near the centre
            // line. The two share one group, so they read as a single heart.
            m.Limb(At(side * 0.105f, 0.09f), At(side * 0.012f, -0.20f), 0.135f, 0.030f, s_red);
        }

        // The highlight opens a new group so that it stays a distinct white spot and is not merged
        // into the red.
        m.Group().Ball(On(-0.12f, 0.13f, 0.115f, 0, 0, 30), 0.034f, 0.020f, 0.015f, s_white);
        return m;
    }

    private static Model Cross()
    {
        var m = new Model();
        // The two bars are one box with its width and height swapped. Both must keep equal depth
        // and rounding for the arms to match.
        m.Group(0.01f).Box(On(0, 0), 0.088f, 0.255f, 0.075f, 0.035f, s_red);
        m.Box(On(0, 0), 0.255f, 0.088f, 0.075f, 0.035f, s_red);
        return m;
    }

    private static Model Plus(Palette c)
    {
        var m = new Model();
        var tint = Paints.Of(c.Main, Surface.Gem);
        m.Group(0.01f).Box(On(0, 0), 0.075f, 0.235f, 0.065f, 0.03f, tint);
        m.Box(On(0, 0), 0.235f, 0.075f, 0.065f, 0.03f, tint);
        return m;
    }

    private static Model Shield(Palette c)
    {
        var m = new Model();
        // Calls the model's own Shield shape, not this method. The coloured plate is 0.047 smaller
        // than the gold one and 0.032 further forward, so gold shows as a rim around it.
        m.Group().Shield(On(0, 0.03f), 0.245f, 0.245f, 0.022f, s_gold);
        m.Shield(On(0, 0.033f, 0.032f), 0.198f, 0.198f, 0.016f, Paints.Of(c.Main, Surface.Skin));
        m.Ball(On(0, 0.05f, 0.05f), 0.068f, 0.078f, 0.035f, s_gold);
        return m;
    }

    private static Model Boot(Palette c)
    {
        var m = new Model();
        Tint leather = Paints.Of(c.Main, Surface.Skin);
        m.Group(0.04f).Limb(At(-0.05f, 0.13f), At(-0.05f, -0.11f), 0.105f, 0.10f, leather);
        m.Limb(At(-0.05f, -0.14f), At(0.16f, -0.16f), 0.105f, 0.085f, leather);
        // Starting a new group keeps the sole and cuff crisp, while the leg and foot above share
        // one and join as a single piece of leather.
        m.Group().Box(On(0.045f, -0.245f), 0.20f, 0.028f, 0.095f, 0.02f, s_wood);
        m.Ring(On(-0.05f, 0.17f), 0.105f, 0.036f, Paints.Of(c.Second));
        m.Group(0.015f);
        for (var i = 0; i < 3; i++)
        {
            // Three wing feathers fan out behind the ankle. Each is lower and shorter than the
            // last: the tips go from (-0.29, 0.15) to (-0.22, -0.02).
            m.Limb(At(-0.12f, 0.02f - i * 0.05f, 0.09f), At(-0.29f + i * 0.035f, 0.15f - i * 0.085f, 0.08f), 0.032f, 0.018f, s_white);
        }

        return m;
    }

    private static Model Potion(Palette c)
    {
        var m = new Model();
        m.Group(0.03f).Ball(At(0, -0.08f), 0.185f, Paints.Of(c.Main, Surface.Gem));
        m.Limb(At(0, 0.02f), At(0, 0.16f), 0.062f, 0.058f, Paints.Of(0xCFE8F2, Surface.Gem));
        m.Group().Ring(On(0, 0.17f), 0.062f, 0.020f, s_gold);
        m.Cone(On(0, 0.225f), 0.046f, 0.054f, 0.038f, 0.010f, s_wood);
        foreach (
            var (x, y, r) in (ReadOnlySpan<(float, float, float)>)
                [(-0.06f, -0.05f, 0.026f), (0.05f, -0.12f, 0.020f), (0.07f, -0.02f, 0.014f)]
        )
        {
            // A depth of 0.16 puts each bubble's centre just within the flask's radius of 0.185,
            // so that part of it breaks the surface. The first lies about 0.174 from the flask's
            // centre and reaches 0.20.
            m.Ball(At(x, y, 0.16f), r, s_white);
        }

        return m;
    }

    private static Model Bones()
    {
        var m = new Model();
        var bone = Paints.Of(Palette.Bone, Surface.Skin);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The bones lean opposite ways and lie 0.10 apart in depth. Their shafts are 0.084
            // thick, so they cross without touching.
            var at = On(0, 0, side * 0.05f, 0, 0, side * 45);
            m.Group(0.02f).Limb(at.Point(0, -0.19f, 0), at.Point(0, 0.19f, 0), 0.042f, 0.042f, bone);
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (-1, 1), (1, 1)])
            {
                // Two knobs sit side by side past each shaft end, at 0.225 against 0.19, and share
                // the shaft's group so that they join it.
                m.Ball(at.Point(x * 0.045f, y * 0.225f, 0), 0.058f, bone);
            }
        }

        return m;
    }

    private static Model Book(Palette c)
    {
        var m = new Model();
        var at = On(0, 0, 0, -22, 0, -8);
        m.Group().Box(at.Child(0.012f, 0, 0), 0.175f, 0.220f, 0.055f, 0.012f, s_white);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The covers lie at depths of plus and minus 0.065, overlapping the page block's half
            // depth of 0.055, so no gap opens between paper and cover.
            m.Box(at.Child(0, 0, side * 0.065f), 0.195f, 0.245f, 0.016f, 0.014f, Paints.Of(c.Main));
        }

        // The spine closes the left edge only. The pages are shifted 0.012 the other way, so they
        // sit clear of it and show at the open side.
        m.Box(at.Child(-0.19f, 0, 0), 0.026f, 0.245f, 0.072f, 0.022f, Paints.Of(c.Dark));
        m.Ball(at.Child(0.01f, 0.02f, 0.082f), 0.078f, 0.078f, 0.018f, s_gold);
        m.Ball(at.Child(0.01f, 0.02f, 0.098f), 0.045f, 0.045f, 0.016f, Paints.Of(c.Glow, Surface.Gem));
        return m;
    }

    private static Model Scroll()
    {
        var m = new Model();
        var paper = new Tint(
            Tones.Rgb(0xFBEBC8),
            Surface.Cloth,
            q => new Vector4(
                Tones.Rgb(q.Z > 0 && MathF.Abs(q.X) < 0.12f && MathF.Abs((q.Y + 1) % 0.07f - 0.035f) < 0.008f ? 0xB08A5Au : 0xFBEBC8u),
                0
            )
        );
        // The sheet ends at 0.205 and the rollers are centred at 0.215 with a radius of 0.044, so
        // they hide its top and bottom edges.
        m.Group().Box(On(0, 0), 0.175f, 0.205f, 0.014f, 0.008f, paper);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(At(-0.20f, side * 0.215f, 0.02f), At(0.20f, side * 0.215f, 0.02f), 0.044f, 0.044f, Paints.Of(0xF0D8A4));
            m.Ball(At(-0.225f, side * 0.215f, 0.02f), 0.036f, s_red);
            m.Ball(At(0.225f, side * 0.215f, 0.02f), 0.036f, s_red);
        }

        return m;
    }

    private static Model Cup()
    {
        var m = new Model();
        m.Group(0.02f).Shell(On(0, 0.10f), 0.175f, 0.195f, 0.175f, new Vector3(0, 0.24f, 0), 0.20f, s_gold);
        m.Limb(At(0, -0.08f), At(0, -0.17f), 0.040f, 0.046f, s_gold);
        m.Group().Cone(On(0, -0.235f), 0.125f, 0.105f, 0.036f, 0.014f, s_wood);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The roll of -90 or 90 degrees turns each arc's middle outwards, so the handles bulge
            // away from the bowl on both sides.
            m.Arc(On(side * 0.175f, 0.08f, 0, 0, 0, -side * 90), 0.078f, 0.022f, 110, s_gold);
        }

        m.Ring(On(0, 0.17f), 0.172f, 0.022f, s_gold);
        m.Ball(On(0, 0.06f, 0.165f), 0.046f, 0.052f, 0.022f, s_red);
        return m;
    }

    private static Model Crown()
    {
        var m = new Model();
        m.Group().Ball(On(0, -0.04f, -0.08f), 0.21f, 0.16f, 0.06f, Paints.Of(0xC8344A));
        (float X, float Lean, float Height)[] points = [(-0.15f, 20, 0.135f), (0, 0, 0.165f), (0.15f, -20, 0.135f)];
        m.Group(0.02f);
        foreach (var (x, lean, height) in points)
            m.Box(On(x, -0.14f, 0, 0, 0, lean).Child(0, height, 0), 0.1f, height, 0.04f, 0.014f, s_gold, 0.88f);
        foreach (var (x, lean, height) in points)
            m.Group().Ball(On(x, -0.14f, 0, 0, 0, lean).Point(0, 2 * height + 0.01f, 0), 0.045f, s_gold);

        m.Group().Box(On(0, -0.17f, 0.01f), 0.235f, 0.055f, 0.06f, 0.035f, s_gold);
        for (var i = -1; i <= 1; i++)
            m.Group().Ball(At(i * 0.14f, -0.17f, 0.06f), i == 0 ? 0.048f : 0.034f, i == 0 ? s_red : Paints.Of(0x3FA7F5, Surface.Gem));
        return m;
    }

    private static Model Letter()
    {
        var m = new Model();
        m.Group().Box(On(0, 0), 0.265f, 0.180f, 0.035f, 0.018f, s_white);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(At(side * 0.235f, 0.15f, 0.036f), At(0, -0.03f, 0.042f), 0.016f, 0.016f, Paints.Of(0xD8B98A));
        }

        // The seal covers the spot where both flap lines meet, at (0, -0.03).
        m.Ball(On(0, -0.035f, 0.048f), 0.056f, 0.056f, 0.024f, s_red);
        return m;
    }

    private static Model People(Palette c)
    {
        var m = new Model();
        // The two people at the back stand higher and use fixed colours; the one in front, nearer
        // by 0.24, wears the palette's main colour.
        Person(-0.17f, 0.09f, -0.14f, 0xE8483E, 0xF2C14E, 0xFFD2A8);
        Person(0.17f, 0.09f, -0.14f, 0x62B83E, 0x38285E, 0xC98A5A);
        Person(0, 0.02f, 0.1f, c.Main, 0x8A5632, 0xFFD2A8);
        return m;

        // Places a whole figure relative to the head's centre. The hair is a larger ball moved up
        // and slightly back, which leaves the face open, and the eyes lie about 0.103 from the
        // centre, so their radius of 0.016 carries them just past the head's 0.11.
        void Person(float x, float y, float z, uint shirt, uint hair, uint skin)
        {
            m.Group().Box(On(x, y - 0.19f, z), 0.135f, 0.095f, 0.08f, 0.07f, Paints.Of(shirt), 0.3f);
            m.Group().Ball(At(x, y, z), 0.11f, Paints.Of(skin, Surface.Skin));
            m.Group().Ball(On(x, y + 0.05f, z - 0.012f), 0.122f, 0.09f, 0.115f, Paints.Of(hair));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                m.Group().Ball(At(x + side * 0.042f, y - 0.02f, z + 0.092f), 0.016f, Paints.Of(0x38285E));
        }
    }

    private static Model Flag(Palette c)
    {
        var m = new Model();
        m.Group().Limb(At(-0.15f, -0.28f), At(-0.15f, 0.27f), 0.026f, 0.022f, s_wood);
        m.Ball(At(-0.15f, 0.285f), 0.042f, s_gold);
        // The cloth's centre at 0.055 less its half width of 0.20 reaches -0.145, inside the pole
        // at -0.15, so it stays attached in spite of the yaw.
        m.Box(On(0.055f, 0.12f, 0, -14, 0, -3), 0.20f, 0.125f, 0.016f, 0.012f, Paints.Of(c.Main), 0, 1.6f);
        return m;
    }

    private static Model Bag()
    {
        var m = new Model();
        Tint cloth = Paints.Of(0xC98A4A);
        m.Group(0.05f).Ball(On(0, -0.09f), 0.215f, 0.185f, 0.165f, cloth);
        m.Limb(At(0, 0.02f), At(0, 0.16f), 0.115f, 0.060f, cloth);
        m.Group(0.02f).Cone(On(0, 0.205f), 0.062f, 0.125f, 0.040f, 0.018f, cloth);
        // The red tie at 0.150 hides the seam between the neck, which ends at 0.16, and the flared
        // top, which begins at 0.165.
        m.Group().Ring(On(0, 0.150f), 0.068f, 0.024f, s_red);
        m.Cone(On(0, -0.08f, 0.155f, 0, 80), 0.085f, 0.085f, 0.020f, 0.010f, s_gold);
        return m;
    }

    private static Model Ticket(Palette c)
    {
        var m = new Model();
        var at = On(0, 0, 0, -10, 0, 18);
        m.Group().Box(at, 0.265f, 0.145f, 0.018f, 0.012f, Paints.Of(c.Main));
        m.Box(at.Child(0, 0, 0.012f), 0.215f, 0.100f, 0.014f, 0.010f, Paints.Of(c.Second));
        m.Group(0.012f);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            // The star is plotted in the ticket's own frame, so it tilts with it. Its depth of
            // 0.03 clears the inner panel's face at 0.026.
            m.Limb(at.Point(0, 0, 0.03f), at.Point(sin * 0.075f, cos * 0.075f, 0.03f), 0.034f, 0.010f, s_gold);
        }

        return m;
    }

    private static Model Stone()
    {
        var m = new Model();
        m.Group(0.01f).Box(On(0, 0.02f, 0, 25, 10, 12), 0.20f, 0.18f, 0.17f, 0.06f, Paints.Of(0xA7A6B8), 0.25f);
        m.Box(On(0.13f, -0.16f, 0.08f, 50, 0, 20), 0.11f, 0.09f, 0.10f, 0.04f, Paints.Of(0x8F8DA6), 0.25f);
        m.Box(On(-0.14f, -0.17f, 0.06f, 10, 20, 0), 0.10f, 0.08f, 0.10f, 0.04f, Paints.Of(0xB8B7C8), 0.25f);
        return m;
    }
}
