/*
 * Turns a sprite drawn for the meadow into its version for another landscape. Apply is the way in:
 * it finds the landscape's scheme, sorts the sprite by the start of its name, and passes each
 * visible pixel through Recolor before multiplying it by the masonry dye and the light. Recolor
 * weighs by hue how far a pixel counts as green, sand or water, and moves it towards the matching
 * grades. The tables are only read, and the source bitmap isn't written to.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Recolours the meadow's sprites for another landscape: greens, sand and water each move to a colour of their own.</summary>
public static class LandscapeColors
{
    /// <summary>
    /// These are the hues from which a grade measures variety: a pixel of exactly this hue gets the
    /// grade's own hue. In Town, grass of hue 96 becomes 100 + (96 - 86) * 0.5 = 105.
    /// </summary>
    private const float GrassHue = 86;
    private const float FoliageHue = 112;
    private const float SandHue = 37;
    private const float WaterHue = 202;

    /// <summary>A new hue, and factors on saturation and value. <paramref name="Spread"/> is how much of the hues' variety remains.</summary>
    private readonly record struct Grade(float Hue, float Saturation, float Value, float Spread = 0.5f);

    /// <summary>
    /// Grass and Foliage both recolour greens: the first on ground sprites, the second on the
    /// others. Sand and Water apply to ground sprites only.
    /// </summary>
    private sealed record Scheme(Grade Grass, Grade Foliage, Grade Sand, Grade Water);

    /// <summary>
    /// Meadow has no entry, which is how it keeps its colours. A landscape needs one here for its
    /// light and masonry colours to have any effect, since Apply returns early without it.
    /// </summary>
    private static readonly Dictionary<Landscape, Scheme> s_schemes = new()
    {
        [Landscape.Town] = new(new(100, 0.86f, 0.95f), new(118, 0.95f, 0.97f, 1), new(32, 0.5f, 0.92f), new(196, 0.95f, 0.95f, 1)),
        [Landscape.Woods] = new(new(168, 0.68f, 0.6f), new(262, 0.72f, 0.86f, 0.7f), new(18, 0.62f, 0.66f), new(100, 0.62f, 0.58f, 1)),
        [Landscape.Trail] = new(
            new(48, 0.95f, 1.03f, 0.35f),
            new(22, 1.35f, 1.28f, -0.45f),
            new(24, 1.15f, 0.93f),
            new(188, 0.95f, 0.88f, 1)
        ),
        [Landscape.Dungeon] = new(
            new(250, 0.56f, 0.44f, 0.2f),
            new(186, 0.8f, 0.8f),
            new(262, 0.5f, 0.58f, 0.2f),
            new(16, 1.25f, 1.1f, -2.5f)
        ),
        [Landscape.Marsh] = new(new(72, 0.9f, 0.72f), new(84, 1, 0.8f), new(28, 1.15f, 0.68f), new(165, 0.7f, 0.66f, 1)),
        [Landscape.Snow] = new(new(208, 0.17f, 1.24f), new(178, 0.5f, 1.08f), new(222, 0.5f, 0.88f), new(198, 0.72f, 1.04f, 1)),
        [Landscape.Ashes] = new(new(345, 0.3f, 0.46f, 0.2f), new(12, 1.1f, 0.9f), new(16, 0.7f, 0.62f), new(16, 1.25f, 1.1f, -2.5f)),
        [Landscape.Tower] = new(new(226, 0.95f, 0.56f, 0.2f), new(290, 0.7f, 1.05f), new(348, 1.9f, 0.74f, 0.2f), new(268, 0.9f, 0.95f, 2)),
        [Landscape.Keep] = new(new(214, 0.26f, 1.16f, 0.3f), new(172, 0.72f, 0.86f), new(230, 0.62f, 0.68f), new(196, 0.66f, 0.96f, 1)),
        [Landscape.Spire] = new(
            new(266, 0.55f, 0.46f, 0.2f),
            new(152, 0.8f, 0.7f),
            new(252, 0.48f, 0.66f, 0.2f),
            new(154, 1, 0.8f, 4)
        ),
        [Landscape.Grotto] = new(new(216, 0.82f, 0.5f, 0.2f), new(172, 0.85f, 0.9f), new(204, 0.5f, 0.8f, 0.2f), new(184, 1.05f, 1.02f, 1)),
        [Landscape.Storm] = new(new(112, 0.7f, 0.86f), new(136, 0.85f, 0.86f), new(26, 0.9f, 0.76f), new(206, 0.7f, 0.86f, 1)),
        [Landscape.Blossom] = new(new(92, 0.62f, 1.08f), new(124, 0.75f, 1.04f), new(26, 0.42f, 1.02f), new(192, 0.7f, 1.06f, 1)),
        [Landscape.Night] = new(new(104, 0.8f, 0.98f), new(122, 0.95f, 1), new(30, 0.7f, 0.98f), new(200, 1, 1.1f, 1)),
        [Landscape.Beach] = new(new(45, 0.56f, 1.26f, 0.3f), new(104, 1, 1.04f), new(34, 0.92f, 0.94f), new(182, 0.86f, 1.06f, 1)),
    };

    /// <summary>The time of day: everything on the map is multiplied by it.</summary>
    private static readonly Dictionary<Landscape, SKColor> s_light = new()
    {
        [Landscape.Storm] = new(0xBC, 0xC6, 0xD8),
        [Landscape.Night] = new(0x88, 0x8C, 0xC0),
    };

    /// <summary>Paving and walls are grey, and are multiplied by these colours.</summary>
    private static readonly Dictionary<Landscape, SKColor> s_masonry = new()
    {
        [Landscape.Woods] = new(0xA8, 0xC4, 0xB0),
        [Landscape.Trail] = new(0xFF, 0xE6, 0xAC),
        [Landscape.Dungeon] = new(0xA8, 0xA8, 0xC4),
        [Landscape.Marsh] = new(0xC8, 0xCC, 0x98),
        [Landscape.Ashes] = new(0xB8, 0x94, 0x84),
        [Landscape.Tower] = new(0xB4, 0xDC, 0xFF),
        [Landscape.Keep] = new(0xC4, 0xC8, 0xDC),
        [Landscape.Spire] = new(0xA4, 0x98, 0xC8),
        [Landscape.Grotto] = new(0xA0, 0xC4, 0xDC),
        [Landscape.Blossom] = new(0xFF, 0xF2, 0xF4),
        [Landscape.Beach] = new(0xFF, 0xF0, 0xD4),
    };

    /// <summary>Things whose greens or yellows are paint rather than plants.</summary>
    private static readonly string[] s_unchanged =
    [
        "house_",
        "crystal_",
        "toadstool_",
        "tent_",
        "banner_",
        "prop_",
        "haystack",
        "torch",
        "flower_",
    ];

    /// <summary>
    /// On these sprites sand and water are recoloured as well as greens. On others, such as walls
    /// and trees, yellows and blues stay as they are.
    /// </summary>
    private static readonly string[] s_ground = ["grass_", "path_", "stone_", "water_", "patch_", "sand_", "tuft", "clover", "ford_"];

    /// <summary>Whether lava flows there in place of water.</summary>
    public static bool IsFiery(Landscape landscape) => landscape is Landscape.Dungeon or Landscape.Ashes;

    /// <summary>
    /// Returns the same bitmap, not a copy, when there is nothing to change; otherwise a new one of
    /// the same size, with the pivot and border carried over.
    /// </summary>
    public static Bitmap Apply(Bitmap bitmap, string name, Landscape landscape)
    {
        if (!s_schemes.TryGetValue(landscape, out var scheme) || name.StartsWith("fx_"))
            return bitmap;
        var isUnchanged = s_unchanged.Any(name.StartsWith);
        var light = s_light.GetValueOrDefault(landscape, SKColors.White);
        // Without a tinted light nothing would alter these sprites: they skip Recolor, and none of
        // their names count as masonry.
        if (isUnchanged && light == SKColors.White)
            return bitmap;
        var isGround = s_ground.Any(name.StartsWith);
        var isMasonry = name.StartsWith("stone_") || name.StartsWith("wall_") || name == "pillar";
        // White multiplies by one, so landscapes without a masonry colour leave the grey alone.
        var dye = isMasonry ? s_masonry.GetValueOrDefault(landscape, SKColors.White) : SKColors.White;
        var pixels = new byte[bitmap.Width * bitmap.Height * 4];
        bitmap.CopyTo(pixels);
        for (var i = 0; i < pixels.Length; i += 4)
        {
            // Hue and saturation don't depend on the alpha by which the channels are premultiplied, and the value only scales.
            var alpha = pixels[i + 3];
            // Skipped pixels keep the bytes that were copied into the array.
            if (alpha == 0)
                continue;
            var color = new SKColor(pixels[i], pixels[i + 1], pixels[i + 2]);
            // The colour is still premultiplied here, and a value above 97 needs a channel of at
            // least 248. So only pixels that are nearly or fully opaque can pass as shining;
            // softer edges of a flame are dimmed by the light.
            if (isUnchanged && Shines(color))
                continue;
            color = isUnchanged ? color : Recolor(color, scheme, isGround);
            // A grade may brighten, as Snow's 1.24 does, and could lift a channel above the alpha,
            // which premultiplied colours don't allow; hence the minimum. The two factors are then
            // divided out together: 200 under Storm's red of 0xBC becomes 147. Alpha itself isn't
            // touched.
            pixels[i] = (byte)(Math.Min(color.Red, alpha) * dye.Red * light.Red / (255 * 255));
            pixels[i + 1] = (byte)(Math.Min(color.Green, alpha) * dye.Green * light.Green / (255 * 255));
            pixels[i + 2] = (byte)(Math.Min(color.Blue, alpha) * dye.Blue * light.Blue / (255 * 255));
        }
        return new Bitmap(bitmap.Width, bitmap.Height, pixels) { Pivot = bitmap.Pivot, Border = bitmap.Border };
    }

    /// <summary>Lit windows, lamps and flames are as bright as by day.</summary>
    private static bool Shines(SKColor color)
    {
        color.ToHsv(out var hue, out var saturation, out var value);
        return value > 97 && saturation > 35 && hue is > 28 and < 56;
    }

    private static SKColor Recolor(SKColor color, Scheme scheme, bool isGround)
    {
        color.ToHsv(out var hue, out var saturation, out var value);
        // The share of green rises between hues 48 and 68 and falls between 165 and 185. Sand
        // falls and water rises over the same ranges, so on the ground two neighbouring shares add
        // up to one and no seam appears between the colours. Those edges must be changed together.
        // Greys without any saturation have hue 0 and get no share, which is why masonry has its
        // own dye.
        var green = Tones.Step(48, 68, hue) * (1 - Tones.Step(165, 185, hue));
        var result = Mix(color, isGround ? Graded(scheme.Grass, GrassHue) : Graded(scheme.Foliage, FoliageHue), green);
        if (!isGround)
            return result;

        var sand = Tones.Step(5, 20, hue) * (1 - Tones.Step(48, 68, hue));
        var water = Tones.Step(165, 185, hue) * (1 - Tones.Step(220, 235, hue));
        // Each step adds its share of the change from the original colour, not from the result so
        // far. A pixel between green and sand thus ends as a weighted mean of both graded colours.
        result = Add(result, color, Graded(scheme.Sand, SandHue), sand);
        return Add(result, color, Graded(scheme.Water, WaterHue), water);

        SKColor Graded(Grade grade, float middle) =>
            SKColor.FromHsv(
                (grade.Hue + (hue - middle) * grade.Spread + 720) % 360,
                Math.Min(saturation * grade.Saturation, 100),
                Math.Min(value * grade.Value, 100)
            );
    }

    /// <summary>
    /// With the colour itself as the starting point, Add becomes a plain blend: share 0 keeps from,
    /// share 1 gives to.
    /// </summary>
    private static SKColor Mix(SKColor from, SKColor to, float share) => Add(from, from, to, share);

    /// <summary>Moves a colour by a share of the difference between two others.</summary>
    private static SKColor Add(SKColor color, SKColor from, SKColor to, float share)
    {
        // With c = 100, a = 80, b = 120 and a share of 0.5 this gives 120. Sums of several changes
        // can pass either end of the range, so they are clamped before the cast, which could
        // otherwise wrap.
        byte Channel(byte c, byte a, byte b) => (byte)Math.Clamp(c + (b - a) * share, 0, 255);
        return new SKColor(
            Channel(color.Red, from.Red, to.Red),
            Channel(color.Green, from.Green, to.Green),
            Channel(color.Blue, from.Blue, to.Blue)
        );
    }
}
