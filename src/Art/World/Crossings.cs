/*
 * Paints the two kinds of crossing, stepping stones and a plank bridge, seen from above. Draw
 * makes the bitmap and calls the painter it is given; Ford and Bridge have the signature for that,
 * and work out the same height again from the number of tiles. Both paint from back to front, so
 * the order of the calls decides what covers what. Irregularities are picked from a hash of a
 * fixed word and a key for each stone or plank.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Bridges, two tiles wide and half a tile longer than their number says.</summary>
internal static class Crossings
{
    private const float Width = Tiles.Size * 2;

    /// <summary>
    /// The painter gets the number of tiles rather than the size in pixels, so the height formula
    /// here must stay the same as in Ford and Bridge.
    /// </summary>
    public static Bitmap Draw(Action<SKCanvas, int> paint, int tiles) =>
        Bitmap.Paint((int)Width, (int)(Tiles.Size * (tiles + 0.5f)), canvas => paint(canvas, tiles));

    /// <summary>Flat stones in shallow water.</summary>
    public static void Ford(SKCanvas canvas, int tiles)
    {
        const float Step = Tiles.Size * 0.46f;
        const float Bank = Tiles.Size * 0.62f;
        var height = Tiles.Size * (tiles + 0.5f);
        using (var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9))
        using (
            var paint = new SKPaint
            {
                IsAntialias = true,
                MaskFilter = blur,
                Color = Pen.Hex(0xA8E8F4, 150),
            }
        )
        {
            canvas.DrawRoundRect(new SKRect(20, Bank, Width - 20, height - Tiles.Size * 0.36f), 26, 26, paint);
        }

        var seed = StableHash.Of("ford");
        // The last row begins at most height - Bank - 10 below the first, so its centre, 4 below
        // Bank, stays 6 or more above the lower edge before the random shift.
        var rows = (int)((height - Bank - 10) / Step) + 1;
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var topic = $"{row}/{column}";
                // Odd rows stand 18 to the right of even ones, which staggers the stones. The keys
                // begin with a different letter for each use, so that a stone's shifts and radius
                // are picked separately.
                var x = 38 + column * 56 + (row % 2 == 0 ? -8 : 10) + seed.Pick("x" + topic, 9) - 4;
                var y = Bank + 4 + row * Step + seed.Pick("y" + topic, 9) - 4;
                SteppingStone(canvas, x, y, 23 + seed.Pick("r" + topic, 6), seed.Pick(topic, 0xC3BED0u, 0xBBB5C9u, 0xCAC6D6u));
            }
        }
    }

    private static void SteppingStone(SKCanvas canvas, float x, float y, float r, uint color)
    {
        using var paint = new SKPaint { IsAntialias = true };
        // Ovals from back to front. With r = 23 the pale one reaches 15.6 above and below y, while
        // the coloured top, smaller and 1.5 lower, reaches 12.8 above and 15.8 below. So the pale
        // edge shows at the back of the stone and is covered at the front.
        foreach (
            var (tint, alpha, down, grow) in (ReadOnlySpan<(uint, byte, float, float)>)
                [(0xFFFFFF, 190, 5, 4), (0x2B6FB0, 150, 6, 1), (0x756E8C, 255, 4, 0), (0xE6E2EE, 255, 0, 0), (color, 255, 1.5f, -2)]
        )
        {
            paint.Color = Pen.Hex(tint, alpha);
            canvas.DrawOval(x, y + down, r + grow, (r + grow) * 0.68f, paint);
        }
    }

    /// <summary>Planks between railings whose posts stand on both banks.</summary>
    public static void Bridge(SKCanvas canvas, int tiles)
    {
        var r = new SKRect(22, 26, Width - 22, Tiles.Size * (tiles + 0.5f) - 12);
        Pen.Fill(canvas, new SKRect(r.Left + 10, r.Top + 24, r.Right + 16, r.Bottom + 8), 10, Pen.Hex(0x1F4F8C, 110));
        // The ink is 3 larger than the brown on each side, which leaves an outline of that width.
        Pen.Fill(canvas, new SKRect(r.Left - 5, r.Top - 2, r.Right + 5, r.Bottom + 9), 9, Pen.Ink);
        Pen.Fill(canvas, new SKRect(r.Left - 2, r.Top + 1, r.Right + 2, r.Bottom + 6), 7, Pen.Hex(0x6B422C));
        Planks(canvas, r);
        // The left railing shades the planks, the right one only their ends.
        Pen.Fill(canvas, new SKRect(r.Left + 6, r.Top, r.Left + 20, r.Bottom), 4, Pen.Hex(0x5A2E1C, 70));
        // Railings come last because they cover the uneven ends of the planks.
        Railing(canvas, r.Left - 1, r.Top, r.Bottom);
        Railing(canvas, r.Right + 1, r.Top, r.Bottom);
    }

    private static void Planks(SKCanvas canvas, SKRect r)
    {
        uint[] colors = [0xC98F56, 0xBF844C, 0xD29B62, 0xC58A52];
        var seed = StableHash.Of("planks");
        // Planks are about 23 high, then stretched to fill the length. For a height of 144, 138 /
        // 23 gives 6 planks of 140 / 6 = 23.3 each. With the gap of 2 after the last one, 3 are
        // left free at both ends.
        var count = (int)MathF.Round((r.Height - 6) / 23);
        var high = (r.Height - 4) / count;
        for (var i = 0; i < count; i++)
        {
            var topic = i.ToString();
            float y = r.Top + 3 + i * high,
                shift = seed.Pick("shift" + topic, 5) - 2;
            // Three fills make one plank: the light one leaves 4 of the dark showing below as its
            // front edge, and the coloured one leaves 3 of the light showing above.
            Pen.Fill(canvas, new SKRect(r.Left + shift, y, r.Right + shift, y + high - 2), 5, Pen.Hex(0x8A5733));
            Pen.Fill(canvas, new SKRect(r.Left + shift, y, r.Right + shift, y + high - 6), 5, Pen.Hex(0xE9BC83));
            Pen.Fill(
                canvas,
                new SKRect(r.Left + shift, y + 3, r.Right + shift, y + high - 6),
                5,
                Pen.Hex(seed.Pick<uint>("color" + topic, colors))
            );
            var crack = r.Left + 34 + seed.Pick("crack" + topic, 70);
            Pen.Line(canvas, $"M{crack} {y + high * 0.45f}h{10 + seed.Pick("long" + topic, 16)}", Pen.Hex(0x9A6238, 190), 2.2f);
            Pen.Line(
                canvas,
                $"M{r.Left + 16 + shift} {y + high * 0.4f}h0.1M{r.Right - 16 + shift} {y + high * 0.4f}h0.1",
                Pen.Hex(0x6B422C),
                4
            );
        }
    }

    /// <summary>Seen from above and in front: the rail hides its posts but for their heads and the foot of the nearest.</summary>
    private static void Railing(SKCanvas canvas, float x, float top, float bottom)
    {
        // The rail is drawn this much higher than the ground it follows, which is what makes it
        // look raised. The foot painted first, from the rail's end down to the ground, belongs to
        // the nearest post.
        const float Height = 24;
        float first = top + 12 - Height,
            last = bottom - 2 - Height;
        Pen.Line(canvas, $"M{x} {last}V{bottom + 2}", Pen.Ink, 19);
        Pen.Line(canvas, $"M{x} {last}V{bottom + 2}", Pen.Hex(0x8A5733), 13);
        Pen.Line(canvas, $"M{x - 3} {last}V{bottom + 1}", Pen.Hex(0xB07645), 5);
        Pen.Line(canvas, $"M{x} {first}V{last}", Pen.Ink, 15);
        Pen.Line(canvas, $"M{x} {first}V{last}", Pen.Hex(0xB07645), 9);
        Pen.Line(canvas, $"M{x - 2.2f} {first}V{last}", Pen.Hex(0xDDA76F), 3.4f);

        // Posts are about 62 apart with one at each end of the rail: a length of 200 gives 3 + 1 =
        // 4 posts, 66.7 apart. The minimum of two also keeps posts - 1 from being zero in the
        // division below.
        var posts = Math.Max(2, (int)MathF.Round((last - first) / 62) + 1);
        for (var i = 0; i < posts; i++)
        {
            var y = first + (last - first) * i / (posts - 1);
            Pen.Line(canvas, $"M{x} {y}v5", Pen.Ink, 25);
            Pen.Line(canvas, $"M{x} {y + 1}v4", Pen.Hex(0x8A5733), 18.5f);
            Pen.Line(canvas, $"M{x} {y}h0.1", Pen.Hex(0xC98F56), 18.5f);
            Pen.Line(canvas, $"M{x - 2.5f} {y - 2}h0.1", Pen.Hex(0xF0C890), 8);
        }
    }
}
