/*
 * Paints small ground decals and offers them by name. The table maps a name to a function that,
 * when called, has Bitmap.Paint run one of the private painters on a canvas of the stated size.
 * Painters draw in pixel coordinates made for that size, mostly from path strings in SVG notation
 * handed to Pen. Later strokes cover earlier ones, so shadows and dark rims come first and
 * highlights last. The painters keep no state between calls.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Small things that lie or grow flat on the ground.</summary>
internal static class Undergrowth
{
    /// <summary>
    /// The keys are the contract with callers: lookup is case-sensitive, an unknown name throws
    /// through the indexer, and repeating a name in this list would quietly replace the earlier
    /// entry. The table stores functions, not bitmaps, so nothing is painted until one is invoked.
    /// A size changed here needs new coordinates in its painter, since those do not scale.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Func<Bitmap>> All = new Dictionary<string, Func<Bitmap>>
    {
        ["patch_light"] = () => Bitmap.Paint(224, 160, static c => Patch(c, 0xB4DA68, 130)),
        ["patch_dark"] = () => Bitmap.Paint(224, 160, static c => Patch(c, 0x7FB54A, 110)),
        ["sand_light"] = () => Bitmap.Paint(224, 160, static c => Patch(c, 0xF8E6C2, 210)),
        ["sand_dark"] = () => Bitmap.Paint(224, 160, static c => Patch(c, 0xD3A76C, 165)),
        ["tuft"] = () => Bitmap.Paint(24, 24, static c => Blades(c, 0x74AC45)),
        ["tuft_light"] = () => Bitmap.Paint(24, 24, static c => Blades(c, 0xBBDF72)),
        ["tuft_thick"] = () => Bitmap.Paint(44, 34, ThickTuft),
        ["clover"] = () => Bitmap.Paint(48, 36, Clover),
        ["fern"] = () => Bitmap.Paint(64, 48, Fern),
        ["mushrooms"] = () => Bitmap.Paint(48, 42, Mushrooms),
        ["pebbles"] = () => Bitmap.Paint(48, 32, Pebbles),
        ["web"] = () => Bitmap.Paint(96, 72, Web),
        ["bones"] = () => Bitmap.Paint(56, 36, Bones),
        ["crack"] = () =>
            Bitmap.Paint(
                72,
                40,
                static c => Pen.Line(c, "M4 24l16 -8l12 10l14 -12l22 4M32 26l2 10M46 14l-2 -10", Pen.Hex(0x2B1D3D, 90), 3)
            ),
        ["reeds"] = () => Bitmap.Paint(56, 64, Reeds),
        ["lily"] = () => Bitmap.Paint(56, 44, Lily),
        ["ripple"] = () =>
            Bitmap.Paint(64, 20, static c => Pen.Line(c, "M6 8Q16 18 26 8Q36 18 46 8Q52 14 58 8", SKColors.White.WithAlpha(150), 3.4f)),
        ["petals"] = () => Bitmap.Paint(88, 56, Petals),
        ["puddle"] = () => Bitmap.Paint(120, 64, Puddle),
        ["shells"] = () => Bitmap.Paint(56, 40, Shells),
        ["starfish"] = () => Bitmap.Paint(40, 38, Starfish),
        ["flower_1"] = () => Bitmap.Paint(28, 32, static c => Flower(c, 0xFFFFFF)),
        ["flower_2"] = () => Bitmap.Paint(28, 32, static c => Flower(c, 0xFFE15A)),
        ["flower_3"] = () => Bitmap.Paint(28, 32, static c => Flower(c, 0xFF9EBB)),
        ["flower_4"] = () => Bitmap.Paint(28, 32, static c => Flower(c, 0xC8B2FF)),
    };

    private static void Patch(SKCanvas canvas, uint color, byte alpha)
    {
        // The oval leaves 50 pixels free at the sides and 46 above and below, a little over twice
        // this blur's sigma of 22. A stronger blur or a larger oval would be cut off visibly at
        // the bitmap's edge.
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 22);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = blur,
            Color = Pen.Hex(color, alpha),
        };
        // The centre (112, 80) is the middle of the 224 by 160 bitmap that the four patch entries
        // ask for.
        canvas.DrawOval(112, 80, 62, 34, paint);
    }

    /// <summary>
    /// Small letters move relative to the last point: the blades start at x = 12, 14 and 16 on y =
    /// 20, and m jumps from one tip to the next foot.
    /// </summary>
    private static void Blades(SKCanvas canvas, uint color) => Pen.Line(canvas, "M12 20l-5 -9m7 9v-13m2 13l5 -9", Pen.Hex(color), 3.5f);

    private static void ThickTuft(SKCanvas canvas)
    {
        Pen.Line(canvas, "M12 30Q9 18 4 14M18 30Q16 14 12 6M23 30V4M28 30Q30 14 34 7M33 30Q36 20 41 15", Pen.Hex(0x5E9A3C), 5);
        // The lighter, thinner blades go on top of the dark ones, which then read as the back of
        // the tuft.
        Pen.Line(canvas, "M15 30Q13 20 9 14M25 30Q26 16 29 10", Pen.Hex(0x8CC152), 3.5f);
    }

    private static void Clover(SKCanvas canvas)
    {
        foreach (
            var (x, y, color) in (ReadOnlySpan<(float, float, uint)>)
                [(12, 14, 0x6FAE45), (31, 10, 0x7CBB4C), (23, 25, 0x66A33E), (39, 24, 0x6FAE45)]
        )
        {
            // A stroke only 0.1 long shows as a dot as large as the pen is wide, a trick used
            // throughout these painters. Three such dots around (x, y), two below and one above,
            // make a leaf.
            Pen.Line(canvas, $"M{x - 3.6f} {y + 1}h0.1M{x + 3.6f} {y + 1}h0.1M{x} {y - 3.4f}h0.1", Pen.Hex(color), 7.4f);
        }
    }

    private static void Fern(SKCanvas canvas)
    {
        foreach (
            var (path, color) in (ReadOnlySpan<(string, uint)>)
                [
                    ("M32 44Q18 30 5 29M32 44Q46 30 59 29", 0x4C8F3C),
                    ("M32 44Q22 22 14 13M32 44Q42 22 50 13", 0x5FA645),
                    ("M32 44V6", 0x76BA50),
                ]
        )
        {
            Pen.Line(canvas, path, Pen.Hex(color), 8);
            Pen.Line(canvas, path, Pen.Hex(0xA6D867), 1.6f);
        }
    }

    private static void Mushrooms(SKCanvas canvas)
    {
        // The small mushroom comes first so that the large one can overlap it. Cap, spots and stem
        // length follow from r, but the stem's widths are fixed.
        foreach (var (x, y, r) in (ReadOnlySpan<(float, float, float)>)[(33, 21, 8), (16, 18, 11)])
        {
            Pen.Line(canvas, $"M{x} {y + 2}V{y + r * 1.5f}", Pen.Hex(0x6B4A4E), 9.5f);
            // Retracing the stem at width 6 over 9.5 leaves a dark rim of 1.75 on both sides. The
            // cap is drawn afterwards and hides the stem's upper end.
            Pen.Line(canvas, $"M{x} {y + 2}V{y + r * 1.5f}", Pen.Hex(0xF6E8D0), 6);
            Pen.Shape(
                canvas,
                $"M{x - r} {y + 3}Q{x - r} {y - r} {x} {y - r}Q{x + r} {y - r} {x + r} {y + 3}Q{x} {y + 7} {x - r} {y + 3}Z",
                Pen.Hex(0xE8503E),
                3.4f
            );
            Pen.Line(
                canvas,
                $"M{x - r * 0.4f} {y - r * 0.25f}h0.1M{x + r * 0.4f} {y - r * 0.4f}h0.1M{x + r * 0.1f} {y + 1}h0.1",
                Pen.Hex(0xFFF3DC),
                r * 0.34f
            );
        }
    }

    private static void Pebbles(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (x, y, r) in (ReadOnlySpan<(float, float, float)>)[(14, 18, 6), (30, 12, 4.5f), (35, 22, 3.5f)])
        {
            // One paint serves both ovals, so the colour must be set before either is drawn. The
            // shadow is slightly larger and moved by (1, 2), and so shows below the stone.
            paint.Color = Pen.Hex(0x8E8AA4, 190);
            canvas.DrawOval(x + 1, y + 2, r * 1.25f, r * 0.85f, paint);
            paint.Color = Pen.Hex(0xD8D5E2);
            canvas.DrawOval(x, y, r * 1.15f, r * 0.75f, paint);
        }
    }

    private static void Web(SKCanvas canvas)
    {
        var silk = SKColors.White.WithAlpha(130);
        Pen.Line(canvas, "M48 36L4 30M48 36L22 6M48 36L66 4M48 36L92 28M48 36L76 66M48 36L26 68", silk, 2);
        // The corners of both rings lie on the six spokes, and the control points between them are
        // pulled towards the hub at (48, 36), which makes the threads sag inwards. Moving a spoke
        // means moving its corner in both rings.
        Pen.Line(canvas, "M14 31Q28 26 28 13Q46 20 62 11Q66 26 82 30Q68 42 70 59Q50 52 31 61Q30 42 14 31", silk, 1.6f);
        Pen.Line(canvas, "M31 34Q38 31 38 24Q47 28 55 24Q57 31 65 33Q58 39 59 48Q49 44 39 49Q39 39 31 34", silk, 1.6f);
    }

    private static void Bones(SKCanvas canvas)
    {
        const string Shafts = "M10 26L34 12M24 28L48 24";
        const string Knobs = "M7 24h0.1M10 29h0.1M33 8h0.1M37 13h0.1M49 21h0.1M49 27h0.1";
        // Shafts and knobs are both drawn dark and 3 wider before either is drawn pale. Finishing
        // one bone part at a time would leave a dark line across the joints.
        foreach (var (color, outline) in (ReadOnlySpan<(uint, float)>)[(0x4A3A52, 3), (0xF0E8D8, 0)])
        {
            Pen.Line(canvas, Shafts, Pen.Hex(color), 4 + outline);
            Pen.Line(canvas, Knobs, Pen.Hex(color), 6 + outline);
        }
    }

    private static void Reeds(SKCanvas canvas)
    {
        Pen.Line(canvas, "M14 60Q12 34 5 22M22 61V18M30 60Q31 30 33 10M38 61Q40 36 50 26", Pen.Hex(0x3F7F45), 5.5f);
        Pen.Line(canvas, "M18 60Q18 40 13 32M34 60Q35 42 42 35", Pen.Hex(0x7DBB4E), 4);
        // The seed heads sit on the tips of the stalks at x = 22 and x = 33, and are drawn last to
        // cover them.
        foreach (var path in (ReadOnlySpan<string>)["M22 22V11", "M33 15V5"])
        {
            Pen.Line(canvas, path, Pen.Hex(0x5A3A32), 9.5f);
            Pen.Line(canvas, path, Pen.Hex(0xA86A3C), 5.5f);
        }
    }

    private static void Lily(SKCanvas canvas)
    {
        Pen.Shape(canvas, "M28 24L50 12A24 16 0 1 1 40 8Z", Pen.Hex(0x3E8A4A));
        // The same leaf as above, 3 pixels higher, so the darker one shows beneath as its
        // thickness. The arc takes the long way round and the closing line returns to the middle,
        // which leaves the notch at the upper right. Both paths must change together.
        Pen.Shape(canvas, "M28 21L50 9A24 16 0 1 1 40 5Z", Pen.Hex(0x6CC24F));
        Pen.Line(canvas, "M22 18h0.1", Pen.Hex(0xFF9EBB), 11);
        Pen.Line(canvas, "M22 17h0.1", Pen.Hex(0xFFE9F2), 5);
    }

    private static void Flower(SKCanvas canvas, uint petals)
    {
        Pen.Line(canvas, "M13 29V14M13 26Q7 24 6 19M13 27Q19 25 20 20", Pen.Hex(0x5E9A3C), 3);
        for (var i = 0; i < 5; i++)
        {
            // Petal 0 points straight up, at (14, 4.6), because cos is subtracted on a canvas
            // where y grows downwards. Neighbours are about 6.3 apart and 7.6 wide, so they
            // overlap. The top one ends 0.8 below the bitmap's edge, which leaves almost no room
            // for larger petals.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            Pen.Line(canvas, $"M{14 + sin * 5.4f} {10 - cos * 5.4f}h0.1", Pen.Hex(petals), 7.6f);
        }

        // Comes last to cover the small gap that the petals leave in the middle.
        Pen.Line(canvas, "M14 10h0.1", Pen.Hex(0xFFB52E), 6);
    }

    /// <summary>Fallen from the trees.</summary>
    private static void Petals(SKCanvas canvas)
    {
        // Holds all eight petals, while the two calls below split them into four pale and four
        // pink ones, 2 pixels higher. A petal added or moved there needs its shadow changed here.
        const string Shadows = "M14 13l4 1M50 9l3 -2M74 22l4 2M30 27l3 3M58 33l5 -1M12 41l4 -2M43 48l4 1M78 45l3 -3";
        Pen.Line(canvas, Shadows, Pen.Hex(0xB8607E, 80), 7.5f);
        Pen.Line(canvas, "M14 11l4 1M74 20l4 2M58 31l5 -1M43 46l4 1", Pen.Hex(0xFFE2EC), 5.5f);
        Pen.Line(canvas, "M50 7l3 -2M30 25l3 3M12 39l4 -2M78 43l3 -3", Pen.Hex(0xF9A8C6), 5.5f);
    }

    private static void Puddle(SKCanvas canvas)
    {
        const string Edge = "M12 34Q10 16 40 14Q60 6 86 14Q114 18 108 36Q104 52 74 50Q50 60 30 50Q14 48 12 34Z";
        Pen.Line(canvas, Edge, Pen.Hex(0x4A3C40, 70), 6);
        Pen.Line(canvas, Edge, Pen.Hex(0x8FA9C8), 1);
        // The fill covers the inner half of the wide dark stroke, so only its outer part remains
        // as a damp rim. The thin blue line before it takes half a pixel off that rim.
        Pen.Shape(canvas, Edge, Pen.Hex(0x8FA9C8), 0);
        Pen.Line(canvas, "M30 26Q46 18 62 20M74 40Q86 40 94 34", Pen.Hex(0xE4F0FF, 150), 3.4f);
    }

    private static void Shells(SKCanvas canvas)
    {
        foreach (var (x, y, size, color) in (ReadOnlySpan<(float, float, float, uint)>)[(17, 24, 1, 0xFFD0C0), (40, 16, 0.7f, 0xFFF3DC)])
        {
            // A fan from the hinge at the bottom: for size 1 at (17, 24) the hinge is (17, 33),
            // the corners are (5, 21) and (29, 21), and the curve peaks at y = 14.5. The ribs stop
            // at y = 17, inside it. Line widths do not scale with size.
            var fan = $"M{x} {y + 9 * size}L{x - 12 * size} {y - 3 * size}Q{x} {y - 16 * size} {x + 12 * size} {y - 3 * size}Z";
            Pen.Shape(canvas, fan, Pen.Hex(color), 3);
            Pen.Line(
                canvas,
                $"M{x} {y + 7 * size}V{y - 7 * size}M{x} {y + 7 * size}L{x - 6 * size} {y - 5 * size}M{x} {y + 7 * size}L{x + 6 * size} {y - 5 * size}",
                Pen.Hex(0xC87A6A, 150),
                1.6f
            );
        }
    }

    private static void Starfish(SKCanvas canvas)
    {
        // All five arms are drawn dark before any is drawn light, so the dark rim of 2 stays on
        // the outside and does not cut across the middle.
        foreach (var (color, width) in (ReadOnlySpan<(uint, float)>)[(0x8A3A34, 12), (0xF0724E, 8)])
        {
            for (var i = 0; i < 5; i++)
            {
                // The extra 0.3 radians turns the star by about 17 degrees, so no arm points
                // straight up.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + 0.3f);
                Pen.Line(canvas, $"M20 19L{20 + sin * 12} {19 - cos * 11}", Pen.Hex(color), width);
            }
        }
        Pen.Line(canvas, "M20 19h0.1M23 13h0.1M15 17h0.1M24 23h0.1", Pen.Hex(0xFFD0A0), 2.6f);
    }
}
