/*
 * Builds models for the open country from simple solids, at fixed sizes except for the cactus,
 * which depends on its seed. The public methods start a new Model, add groups of shapes and return
 * it, with the ground at y = 0. Totem and Carcass pass their model and a frame to Skull, which
 * adds to it in place. The tints are shared and only read.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>What goblins, spiders and the drought leave in the open country. One unit is a hero's height, a tile 0.6.</summary>
internal static class Wilds
{
    private static readonly Tint s_bark = Paints.Of(0x8C5A3A);
    private static readonly Tint s_bone = Paints.Of(0xF2EAD8);
    private static readonly Tint s_hollow = Paints.Of(0x3A2C4E);

    /// <summary>As long as a tile, so that any number may stand side by side.</summary>
    public static Model Palisade()
    {
        var m = new Model();
        for (var i = 0; i < 5; i++)
        {
            // The remainder mixes the heights without random numbers: for i from 0 to 4 the half
            // height is 0.19, 0.232, 0.218, 0.204 and 0.19.
            var half = 0.19f + i * 3 % 4 * 0.014f;
            // The frame sits on the ground, so a stake leans about its foot, by -2, 2, 0, -2 and 2
            // degrees. Five stakes 0.12 wide fill the tile from -0.3 to 0.3.
            var foot = Frame.World.Child((i - 2) * 0.12f, 0, 0, 0, 0, i * 5 % 3 * 2 - 2);
            m.Group().Cone(foot.Child(0, half, 0), 0.06f, 0.056f, half, 0.006f, i % 2 == 0 ? s_bark : Paints.Of(0xA5693C));
            // The point's base lies at 2 * half, the top of the stake, and shares its frame, so
            // the two stay joined at any lean.
            m.Cone(foot.Child(0, 2 * half + 0.055f, 0), 0.056f, 0.004f, 0.055f, 0.004f, Paints.Of(0xF0CF98));
        }
        m.Group().Box(Frame.World.Child(0, 0.2f, 0.06f), 0.3f, 0.018f, 0.012f, 0.008f, Paints.Of(0x5E3C28));
        return m;
    }

    /// <summary>A horned skull on a painted pole.</summary>
    public static Model Totem()
    {
        var m = new Model();
        uint[] bands = [0x8C5A3A, 0xC8382F, 0x8C5A3A, 0xE8B845];
        // Bands 0.12 high at steps of 0.12 leave no gaps and end at 0.48. A fifth one would run
        // into the skull at 0.6.
        for (var i = 0; i < bands.Length; i++)
            m.Group().Cone(Frame.World.Child(0, 0.06f + i * 0.12f, 0), 0.085f, 0.075f, 0.06f, 0.012f, Paints.Of(bands[i]));
        var head = Frame.World.Child(0, 0.6f, 0.02f);
        Skull(m, head);
        m.Group().Pair(head, new Vector3(0.1f, 0.04f, 0), new Vector3(0.24f, 0.2f, 0), 0.04f, 0.01f, Paints.Of(0xE0C08A));
        return m;
    }

    /// <summary>The ribs and the skull of a large beast.</summary>
    public static Model Carcass()
    {
        var m = new Model();
        // The ribs grow by 0.025 towards the skull, and the spine below rises from 0.1 to 0.21 to
        // keep up with them.
        for (var i = 0; i < 4; i++)
            m.Group().Arc(Frame.World.Child(-0.26f + i * 0.11f, 0, 0, 60), 0.13f + i * 0.025f, 0.018f, 88, s_bone);
        m.Group().Limb(new Vector3(-0.33f, 0.1f, 0), new Vector3(0.1f, 0.21f, 0), 0.016f, 0.026f, s_bone);
        Skull(m, Frame.World.Child(0.22f, 0.12f, 0.1f, 0, 0, -18));
        return m;
    }

    /// <summary>
    /// The seed sets the shape directly: it adds 0.09 of height per step, and its parity decides
    /// which arm is higher.
    /// </summary>
    public static Model Cactus(int seed)
    {
        var m = new Model();
        var green = Paints.Of(0x5FA860);
        var height = 0.42f + seed * 0.09f;
        m.Group(0.02f).Limb(new Vector3(0, 0.05f, 0), new Vector3(0, height, 0), 0.08f, 0.085f, green);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // An even seed puts the right elbow at 0.6 of the height and the left at 0.4, an odd
            // one the reverse. Seed 1 gives a height of 0.51 with elbows at 0.306 on the left and
            // 0.204 on the right.
            var elbow = new Vector3(side * 0.18f, height * (0.5f + (seed % 2 == 0 ? side : -side) * 0.1f), 0);
            m.Limb(elbow with { X = 0 }, elbow, 0.045f, 0.048f, green);
            m.Limb(elbow, elbow + new Vector3(0, 0.15f, 0), 0.048f, 0.052f, green);
        }
        m.Group().Ball(new Vector3(0.02f, height + 0.085f, 0.02f), 0.035f, Paints.Of(0xF078A8));
        return m;
    }

    /// <summary>A clutch of spiders' eggs in silk.</summary>
    public static Model Cocoons()
    {
        var m = new Model();
        foreach (
            var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-0.02f, -0.06f, 1), (-0.17f, 0.08f, 0.62f), (0.16f, 0.07f, 0.74f)]
        )
        {
            // Tilt grows with the distance from the middle, so the outer eggs lean opposite ways,
            // by about 12 and -11 degrees. Their centre lies slightly lower than half their
            // height, which sinks them a little into the ground.
            var egg = Frame.World.Child(x, 0.19f * size, z, 0, 0, x * -70);
            m.Group().Ball(egg, 0.14f * size, 0.2f * size, 0.14f * size, Paints.Of(0xE8E4F4));
            m.Ring(egg.Child(0, 0.05f * size, 0, 0, 0, 18), 0.132f * size, 0.012f, Paints.Of(0xB8B0D8));
            m.Ring(egg.Child(0, -0.05f * size, 0, 0, 0, -14), 0.132f * size, 0.012f, Paints.Of(0xB8B0D8));
        }
        return m;
    }

    /// <summary>
    /// Adds a skull facing the +z side of the given frame. Positions go through that frame, so jaw
    /// and eyes follow its tilt, such as the -18 degrees in Carcass. The eyes' group is still open
    /// on return, so a caller adding more should open its own first, as Totem does for the horns.
    /// </summary>
    private static void Skull(Model m, Frame at)
    {
        m.Group(0.02f).Ball(at, 0.125f, 0.11f, 0.11f, s_bone);
        m.Box(at.Child(0, -0.09f, 0.05f), 0.065f, 0.045f, 0.05f, 0.02f, s_bone);
        m.Group();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            m.Ball(at.Point(side * 0.05f, 0.015f, 0.085f), 0.032f, s_hollow);
    }
}
