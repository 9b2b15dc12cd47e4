/*
 * Builds models of grave furniture from boxes, balls, cones and limbs. Each public method starts
 * an empty Model, adds its parts at fixed places around the origin, with the second coordinate as
 * height, and returns the result. The methods don't call one another and share only the tints. Box
 * sizes are half extents, so a box stands on the ground when its centre is as high as its half
 * height.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>What stands in the halls and graveyards of the restless dead. One unit is a hero's height, a tile 0.6.</summary>
internal static class Burials
{
    private static readonly Tint s_stone = Paints.Of(0xB8B4C8);
    private static readonly Tint s_paleStone = Paints.Of(0xD6D2E2);
    private static readonly Tint s_iron = Paints.Of(0x5A5872, Surface.Metal);
    private static readonly Tint s_wax = Paints.Of(0xF4EAD0);
    private static readonly Tint s_bone = Paints.Of(0xEFE4CC);

    /// <summary>A stone coffin with a knight on its lid.</summary>
    public static Model Sarcophagus()
    {
        var m = new Model();
        m.Group().Box(Frame.World.Child(0, 0.1f, 0), 0.26f, 0.1f, 0.15f, 0.012f, Buildings.Bricks(0xACA7BD, 99, 0.1f, false));
        // The lid starts at 0.225 - 0.03 = 0.195, just inside the base that ends at 0.2, so no gap
        // shows between them.
        m.Box(Frame.World.Child(0, 0.225f, 0), 0.285f, 0.03f, 0.175f, 0.014f, s_paleStone);
        m.Group(0.02f).Box(Frame.World.Child(0.03f, 0.29f, 0), 0.15f, 0.04f, 0.075f, 0.035f, s_stone);
        m.Ball(new Vector3(-0.18f, 0.3f, 0), 0.062f, s_stone);
        m.Group().Box(Frame.World.Child(0.05f, 0.335f, 0), 0.13f, 0.01f, 0.012f, 0.005f, s_iron);
        m.Box(Frame.World.Child(-0.02f, 0.335f, 0), 0.012f, 0.01f, 0.045f, 0.005f, s_iron);
        return m;
    }

    /// <summary>An iron bowl on three legs; its fire is an effect.</summary>
    public static Model Brazier()
    {
        var m = new Model();
        // The legs lean inwards, from 0.13 off the middle at the floor to 0.06 at height 0.3. That
        // is just inside the bowl, whose lower edge is at 0.34 - 0.05 = 0.29.
        m.Around(
            3,
            MathF.Tau / 3,
            0.5f,
            (sin, cos, _) =>
                m.Group().Limb(new Vector3(sin * 0.13f, 0, cos * 0.13f), new Vector3(sin * 0.06f, 0.3f, cos * 0.06f), 0.02f, 0.018f, s_iron)
        );
        m.Group().Cone(Frame.World.Child(0, 0.34f, 0), 0.07f, 0.15f, 0.05f, 0.012f, s_iron);
        m.Group(0.04f).Ball(new Vector3(0, 0.42f, 0), 0.09f, Paints.Of(0x58E8D8, Surface.Glow));
        m.Limb(new Vector3(0, 0.46f, 0), new Vector3(0.02f, 0.64f, 0), 0.06f, 0.01f, Paints.Of(0xA8FFF0, Surface.Glow));
        return m;
    }

    /// <summary>Spiked rails around a graveyard, one tile long.</summary>
    public static Model Railing()
    {
        var m = new Model();
        foreach (var y in (ReadOnlySpan<float>)[0.09f, 0.27f])
            m.Group().Box(Frame.World.Child(0, y, 0), 0.3f, 0.014f, 0.012f, 0.006f, s_iron);
        for (var i = -2; i <= 2; i++)
        {
            // Posts stand from -0.24 to 0.24. The next tile's first post is 0.6 - 0.48 = 0.12
            // further on, so the spacing runs unbroken across the seam.
            var x = i * 0.12f;
            m.Group().Limb(new Vector3(x, 0, 0), new Vector3(x, 0.34f, 0), 0.015f, 0.013f, s_iron);
            m.Cone(Frame.World.Child(x, 0.38f, 0), 0.028f, 0.004f, 0.04f, 0.004f, s_iron);
        }
        return m;
    }

    /// <summary>Candles burning around a skull.</summary>
    public static Model Vigil()
    {
        var m = new Model();
        foreach (
            var (x, z, height) in (ReadOnlySpan<(float, float, float)>)
                [(-0.17f, 0.02f, 0.2f), (-0.09f, -0.1f, 0.27f), (0.1f, -0.09f, 0.16f), (0.18f, 0.03f, 0.24f)]
        )
        {
            // Half the height serves as both centre and half height, which keeps candles of any
            // height on the ground.
            m.Group().Cone(Frame.World.Child(x, height / 2, z), 0.042f, 0.036f, height / 2, 0.012f, s_wax);
            m.Group()
                .Limb(
                    new Vector3(x, height + 0.02f, z),
                    new Vector3(x, height + 0.09f, z),
                    0.024f,
                    0.005f,
                    Paints.Of(0xFFC04A, Surface.Glow)
                );
        }
        m.Group(0.02f).Ball(new Vector3(0, 0.1f, 0.08f), 0.09f, s_bone);
        m.Box(Frame.World.Child(0, 0.03f, 0.12f), 0.05f, 0.03f, 0.04f, 0.02f, s_bone);
        // Each eye is centred about on the skull's surface, so roughly half of it stands out.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            m.Group().Ball(new Vector3(side * 0.036f, 0.105f, 0.16f), 0.024f, Paints.Of(0x3A2C4E));
        return m;
    }
}
