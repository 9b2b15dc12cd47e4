/*
 * Draws a thing in flight from its name. Find takes the first known word within the name, picks an
 * element from other words in it, and lets the matching maker build a model in the colours of that
 * element. The models built here lie along the x axis with their point at positive x, so the level
 * view shows them flying to the right; the others come from Symbol.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>Things that fly, pointing to the right.</summary>
internal static class Projectiles
{
    /// <summary>
    /// The order matters, because the first word found in the name wins. "ballista" must stand
    /// before "ball", which it contains, or it would become a comet. Likewise "icebolt" gives a
    /// shaft, as "bolt" comes before "ice", while "iceball" gives a shard.
    /// </summary>
    private static readonly (string Part, Func<Palette, Model> Make)[] s_makers =
    [
        ("ballista", c => Shaft(c, 1.15f, 0.030f)),
        ("arrow", c => Shaft(c, 0.80f, 0.017f)),
        ("bolt", c => Shaft(c, 0.62f, 0.020f)),
        ("spear", c => Shaft(c, 1.20f, 0.024f)),
        ("dagger", Dagger),
        ("rapier", Dagger),
        ("knife", Dagger),
        ("axe", c => Symbol.Model("axe", c)),
        ("hammer", c => Symbol.Model("hammer", c)),
        ("boomerang", c => Symbol.Model("boomerang", c)),
        ("bomb", c => Symbol.Model("bomb", c)),
        ("bottle", c => Symbol.Model("potion", c)),
        ("potion", c => Symbol.Model("potion", c)),
        ("rock", c => Symbol.Model("stone", c)),
        ("stone", c => Symbol.Model("stone", c)),
        ("bone", c => Symbol.Model("bone", c)),
        ("skull", c => Symbol.Model("skull", c)),
        ("star", c => Symbol.Model("star", c)),
        ("shard", Shard),
        ("ice", Shard),
        ("ball", Comet),
        ("orb", Comet),
        ("missile", Comet),
        ("magic", Comet),
        ("acid", Comet),
        ("spit", Comet),
        ("heart", c => Symbol.Model("heart", c)),
        ("fan", c => Symbol.Model("leaf", c)),
        ("web", c => Symbol.Model("web", c)),
    ];

    public static IEnumerable<string> Names => s_makers.Select(m => "projectile_" + m.Part);

    public static Bitmap? Find(string flat)
    {
        // Without a match the default tuple comes back, whose Make is null, so an unknown name is
        // no error. The search minds upper and lower case.
        var make = s_makers.FirstOrDefault(m => flat.Contains(m.Part)).Make;
        if (make == null)
        {
            return null;
        }

        // These tests also go from top to bottom: "dark_ice" is Water, as ice is asked for first.
        // "lightning" counts as Light because it contains "light", and a name with none of these
        // words is Fire.
        var element =
            flat.Contains("ice") || flat.Contains("frost") || flat.Contains("water") ? Element.Water
            : flat.Contains("poison") || flat.Contains("acid") || flat.Contains("nature") ? Element.Nature
            : flat.Contains("dark") || flat.Contains("shadow") || flat.Contains("magic") || flat.Contains("shade") ? Element.Shadow
            : flat.Contains("light") || flat.Contains("holy") ? Element.Light
            : Element.Fire;
        var bitmap = Rasterizer.Draw(
            make(Palette.Of(element)),
            new View(110)
            {
                Elevation = 0,
                Outline = 1.8f,
                InnerLine = 0.9f,
            }
        );
        return new Bitmap(bitmap.Width, bitmap.Height, bitmap.Pixels);
    }

    /// <summary>
    /// The middle of the length sits at x = 0. For the arrow, 0.80 long, the wood runs from -0.40
    /// to 0.30 and the head from 0.265 to 0.435, so the two overlap and no gap shows.
    /// </summary>
    private static Model Shaft(Palette c, float length, float thick)
    {
        var m = new Model();
        float tail = -length / 2,
            tip = length / 2;
        m.Group().Limb(new Vector3(tail, 0, 0), new Vector3(tip - 0.1f, 0, 0), thick, thick, Paints.Of(0xC99A62));
        // The turn of -90 degrees lays the box's own height along x, so 0.085 is half the length
        // of the head.
        m.Box(
            new Frame(new Vector3(tip - 0.05f, 0, 0), Frame.Angles(0, 0, -90)),
            thick * 3.4f,
            0.085f,
            0.022f,
            0.008f,
            Paints.Of(0xDCE8F6, Surface.Metal),
            0.94f
        );
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(
                new Vector3(tail + 0.14f, side * thick, 0),
                new Vector3(tail, side * thick * 3.6f, 0),
                thick * 1.5f,
                thick * 0.8f,
                Paints.Of(c.Main)
            );
        }

        return m;
    }

    /// <summary>
    /// The grip ends at -0.10, the guard stands across at -0.08 and the blade runs from -0.06 to
    /// 0.28. Only the grip takes its colour from the palette.
    /// </summary>
    private static Model Dagger(Palette c)
    {
        var m = new Model();
        m.Group().Limb(new Vector3(-0.26f, 0, 0), new Vector3(-0.10f, 0, 0), 0.026f, 0.026f, Paints.Of(c.Dark));
        m.Limb(new Vector3(-0.08f, -0.075f, 0), new Vector3(-0.08f, 0.075f, 0), 0.026f, 0.026f, Paints.Of(0xFFC22E, Surface.Metal));
        m.Box(
            new Frame(new Vector3(0.11f, 0, 0), Frame.Angles(0, 0, -90)),
            0.052f,
            0.17f,
            0.02f,
            0.010f,
            Paints.Of(0xDCE8F6, Surface.Metal),
            0.9f
        );
        return m;
    }

    private static Model Shard(Palette c)
    {
        var m = new Model();
        var ice = Paints.Of(c.Second, Surface.Gem);
        m.Group(0.01f).Limb(new Vector3(-0.05f, 0, 0), new Vector3(0.26f, 0, 0), 0.085f, 0.006f, ice);
        m.Limb(new Vector3(-0.05f, 0, 0), new Vector3(-0.30f, 0, 0), 0.085f, 0.010f, ice);
        m.Limb(new Vector3(-0.08f, 0.03f, 0), new Vector3(-0.24f, 0.12f, 0), 0.045f, 0.006f, ice);
        m.Limb(new Vector3(-0.08f, -0.03f, 0), new Vector3(-0.24f, -0.12f, 0), 0.045f, 0.006f, ice);
        return m;
    }

    /// <summary>A shining ball with a tail.</summary>
    private static Model Comet(Palette c)
    {
        var m = new Model();
        Tint outer = Paints.Of(c.Main, Surface.Gem),
            inner = Paints.Of(c.Glow, Surface.Glow);
        m.Group(0.05f).Ball(new Vector3(0.14f, 0, 0), 0.15f, outer);
        m.Limb(new Vector3(0.10f, 0, 0), new Vector3(-0.40f, 0, 0), 0.135f, 0.008f, outer);
        m.Limb(new Vector3(0.06f, 0.06f, 0), new Vector3(-0.24f, 0.12f, 0), 0.075f, 0.008f, outer);
        m.Limb(new Vector3(0.06f, -0.06f, 0), new Vector3(-0.24f, -0.12f, 0), 0.075f, 0.008f, outer);
        // The core sits nearer to the viewer: it reaches z = 0.185, the outer ball only 0.15, so
        // it breaks through the front and isn't hidden inside.
        m.Group(0.03f).Ball(new Vector3(0.15f, 0, 0.09f), 0.095f, inner);
        m.Limb(new Vector3(0.13f, 0, 0.09f), new Vector3(-0.12f, 0, 0.06f), 0.085f, 0.010f, inner);
        return m;
    }
}
