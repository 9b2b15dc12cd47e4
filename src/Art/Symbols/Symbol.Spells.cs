/*
 * Builds symbols that show something altered or damaged. Thorns and Fangs take the finished model
 * from Shield or Heart and add to it, so a change to those base shapes moves what the additions
 * must sit on; the others start from an empty model. Each opens a group before adding shapes.
 */
namespace Brightoak.Art;

internal static partial class Symbol
{
    /// <summary>A shield that hurts whoever strikes it.</summary>
    private static Model Thorns(Palette c)
    {
        var m = Shield(c);
        m.Group(0.01f);
        for (var i = 0; i < 9; i++)
        {
            // Counting from i - 4 puts the fifth spike straight up and four on each side, 33
            // degrees apart. Nine of eleven places are used, so they stop at 131 degrees and leave
            // the shield's point bare.
            var (sin, cos) = MathF.SinCos((i - 4) * MathF.Tau / 11);
            m.Limb(At(sin * 0.16f, 0.02f + cos * 0.16f, 0.02f), At(sin * 0.31f, 0.02f + cos * 0.29f, 0.05f), 0.05f, 0.005f, s_steel);
        }
        return m;
    }

    /// <summary>A heart that bites.</summary>
    private static Model Fangs()
    {
        var m = Heart();
        m.Group(0.01f).Limb(At(-0.13f, 0.01f, 0.13f), At(0.13f, 0.01f, 0.13f), 0.03f, 0.03f, Paints.Of(0x5A1026));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            m.Limb(At(side * 0.075f, 0, 0.15f), At(side * 0.06f, -0.14f, 0.16f), 0.036f, 0.004f, s_white);
        return m;
    }

    /// <summary>Somebody who is only half there.</summary>
    private static Model Ghost(Palette c)
    {
        var m = new Model();
        var cloth = Paints.Of(c.Glow, Surface.Glow);
        m.Group(0.04f).Limb(At(0, 0.1f), At(0, -0.1f), 0.15f, 0.17f, cloth);
        // Hem tatters spread from the body's foot and alternate between -0.27 and -0.22, giving a
        // ragged edge.
        for (var i = 0; i < 4; i++)
            m.Limb(At(-0.13f + i * 0.087f, -0.1f), At(-0.15f + i * 0.1f, i % 2 == 0 ? -0.27f : -0.22f), 0.05f, 0.02f, cloth);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(At(side * 0.13f, 0), At(side * 0.25f, 0.07f, 0.05f), 0.05f, 0.035f, cloth);
            m.Group().Ball(On(side * 0.058f, 0.1f, 0.145f), 0.03f, 0.045f, 0.02f, Paints.Of(c.Dark));
            // Reopens a cloth group after the eye. Without it, the second arm would be added to
            // the first eye's group.
            m.Group(0.04f);
        }
        return m;
    }

    /// <summary>A blade that has lost its point.</summary>
    private static Model BrokenSword()
    {
        var m = new Model();
        var blade = Paints.Of(0xE6F0FA, Surface.Metal);
        var at = On(-0.08f, -0.07f, 0, 0, 0, -42);
        m.Group().Box(at.Child(0, 0.07f, 0), 0.062f, 0.11f, 0.024f, 0.012f, blade);
        // Two splinters of unequal length, ending at 0.24 and 0.21, start just inside the blade's
        // top edge at 0.18 and make the break look jagged.
        m.Limb(at.Point(-0.035f, 0.17f, 0), at.Point(-0.05f, 0.24f, 0), 0.028f, 0.004f, blade);
        m.Limb(at.Point(0.03f, 0.17f, 0), at.Point(0.02f, 0.21f, 0), 0.03f, 0.004f, blade);
        m.Limb(at.Point(-0.13f, -0.06f, 0), at.Point(0.13f, -0.06f, 0), 0.036f, 0.036f, s_gold);
        m.Limb(at.Point(0, -0.08f, 0), at.Point(0, -0.2f, 0), 0.034f, 0.034f, Paints.Of(0x9A3B3B));
        m.Ball(at.Point(0, -0.23f, 0), 0.046f, s_gold);
        // The snapped tip has its own frame, so it lies at a different angle from the hilt and can
        // be moved without touching the rest.
        var tip = On(0.22f, 0.1f, 0, 0, 0, 15);
        m.Group().Box(tip.Child(0, -0.02f, 0), 0.06f, 0.05f, 0.024f, 0.012f, blade);
        m.Box(tip.Child(0, 0.065f, 0), 0.058f, 0.06f, 0.022f, 0.01f, blade, 0.92f);
        return m;
    }
}
