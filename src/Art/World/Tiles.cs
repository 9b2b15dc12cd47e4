using SkiaSharp;

namespace Brightoak.Art;

/// <summary>
/// Square pieces of ground. Path, stone and water lie on the grass: their tiles say which of their four corners are covered
/// (1 upper left, 2 upper right, 4 lower right, 8 lower left), so any two neighbours that share corners fit together. Where one corner
/// differs from the others, the border turns; "h" and "v" in the name let it cross the tile's upper or lower edge and its left or right
/// one aslant, to go on to a turn the other way. Both neighbours must do so.
/// </summary>
internal static class Tiles
{
    public const int Size = 96;

    /// <summary>Everything is drawn on a grid of 64 and enlarged.</summary>
    private const int Grid = 64;

    /// <summary>Borders bend by this much; less than half a tile, so that they cross the edges of tiles straight.</summary>
    private const float Bend = 31;

    /// <summary>Makes a quarter of a circle out of a curve between two edges.</summary>
    private const float Roundness = 0.5523f * Grid / 2;

    /// <summary>Both parts of a vector of length 1 that goes aslant.</summary>
    private const float Slant = 0.7071f;

    public static IEnumerable<string> Names =>
        from kind in new[] { "path", "stone", "water" }
        from mask in Enumerable.Range(1, 15)
        from variant in VariantsOf(mask)
        select $"{kind}_{mask}{variant}";

    /// <summary>The name suffixes of a tile's variants.</summary>
    public static string[] VariantsOf(int mask) =>
        mask == 15 ? ["", "_b", "_c", "_d", "_e", "_f"]
        : OddCorner(mask) > 0 ? ["", "_b", "_h", "_v", "_hv"]
        : ["", "_b"];

    /// <summary>The corner that differs from the other three; 0 when there is none.</summary>
    public static int OddCorner(int mask) =>
        int.PopCount(mask) switch
        {
            1 => mask,
            3 => 15 - mask,
            _ => 0,
        };

    /// <summary>A tile such as "path_6" or "water_15_b", or one of "grass_a" to "grass_d".</summary>
    public static Bitmap? Draw(string name)
    {
        var parts = name.Split('_');
        if (parts is ["grass", var shade])
        {
            return Paint(c => Grass(c, shade[0] - 'a'));
        }

        if (parts.Length < 2 || !int.TryParse(parts[1], out var mask) || mask is < 1 or > 15)
        {
            return null;
        }

        var seed = StableHash.Of(name);
        using var smooth = OddCorner(mask) > 0 ? Turn(mask, parts[^1].Contains('h'), parts[^1].Contains('v')) : Area(mask);
        using var area = Uneven(smooth, seed);
        return parts[0] switch
        {
            "path" => Paint(c => Path(c, area, mask, seed)),
            "stone" => Paint(c => Stone(c, area, seed)),
            "water" => Paint(c => Water(c, area, mask, seed)),
            "lava" => Paint(c => Lava(c, area, mask, seed)),
            _ => null,
        };
    }

    /// <summary>What fills the place of a tile of water in fiery lands; null for other tiles.</summary>
    public static Bitmap? DrawLava(string name) => name.StartsWith("water_") ? Draw("lava" + name["water".Length..]) : null;

    private static Bitmap Paint(Action<SKCanvas> paint) =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                canvas.Scale(Size / (float)Grid);
                paint(canvas);
            }
        );

    /// <summary>The covered part of a tile whose border turns, and of its surroundings.</summary>
    private static SKPath Turn(int mask, bool slantsUpright, bool slantsSideways)
    {
        const float Half = Grid / 2f;
        const float Far = Grid * 2.5f;
        var odd = OddCorner(mask);
        // From the centre towards the odd corner.
        float x = odd is 2 or 4 ? 1 : -1,
            y = odd is 4 or 8 ? 1 : -1;
        // The border comes in through the upper or lower edge and leaves through the left or right one.
        SKPoint from = new(Half, Half + y * Half),
            to = new(Half + x * Half, Half),
            inwards = slantsUpright ? new(x * Slant, -y * Slant) : new(0, -y),
            backwards = slantsSideways ? new(-x * Slant, y * Slant) : new(-x, 0);

        using var builder = new SKPathBuilder();
        builder.MoveTo(from.X - inwards.X * Far, from.Y - inwards.Y * Far);
        builder.LineTo(from);
        builder.CubicTo(Along(from, inwards, Roundness), Along(to, backwards, Roundness), to);
        builder.LineTo(to.X - backwards.X * Far, to.Y - backwards.Y * Far);
        builder.LineTo(Half + x * Far * 2, Half + y * Far * 2);
        builder.Close();
        var corner = builder.Detach();
        if (odd == mask)
        {
            return corner;
        }

        using (corner)
        {
            using var all = new SKPathBuilder();
            all.AddRect(new SKRect(-Far, -Far, Grid + Far, Grid + Far));
            using var whole = all.Detach();
            return whole.Op(corner, SKPathOp.Difference);
        }
    }

    private static SKPoint Along(SKPoint from, SKPoint direction, float length) =>
        new(from.X + direction.X * length, from.Y + direction.Y * length);

    /// <summary>The covered part of a tile and of its surroundings, with round borders.</summary>
    private static SKPath Area(int mask)
    {
        using var region = new SKRegion();
        for (var y = -1; y <= 2; y++)
        {
            for (var x = -1; x <= 2; x++)
            {
                var corner = (x > 0 ? 1 : 0, y > 0 ? 1 : 0) switch
                {
                    (0, 0) => 1,
                    (1, 0) => 2,
                    (1, 1) => 4,
                    _ => 8,
                };
                if ((mask & corner) != 0)
                {
                    region.Op(SKRectI.Create(x * Grid - Grid / 2, y * Grid - Grid / 2, Grid, Grid), SKRegionOperation.Union);
                }
            }
        }

        using var boundary = region.GetBoundaryPath();
        using var round = SKPathEffect.CreateCorner(Bend);
        using var paint = new SKPaint { PathEffect = round };
        return paint.GetFillPath(boundary)!;
    }

    /// <summary>Moves the border in and out between the edges of the tile, where it must stay in its place.</summary>
    private static SKPath Uneven(SKPath smooth, StableHash seed)
    {
        var phase = seed.Pick("phase", 628) / 100f;
        using var builder = new SKPathBuilder();
        using var measure = new SKPathMeasure(smooth);
        do
        {
            var steps = (int)(measure.Length / 3);
            for (var i = 0; i < steps; i++)
            {
                measure.GetPositionAndTangent(i * measure.Length / steps, out var at, out var along);
                var inner = MathF.Min(MathF.Min(at.X, Grid - at.X), MathF.Min(at.Y, Grid - at.Y));
                var amount =
                    Tones.Step(2, 18, inner)
                    * (MathF.Sin(at.X * 0.16f + at.Y * 0.11f + phase) + 0.6f * MathF.Sin(at.X * 0.31f - at.Y * 0.27f + phase * 2))
                    * 2.6f;
                var point = new SKPoint(at.X - along.Y * amount, at.Y + along.X * amount);
                if (i == 0)
                {
                    builder.MoveTo(point);
                }
                else
                {
                    builder.LineTo(point);
                }
            }

            builder.Close();
        } while (measure.NextContour());

        return builder.Detach();
    }

    /// <summary>Fills an area that may be grown, moved down and blurred.</summary>
    private static void Layer(SKCanvas canvas, SKPath area, uint color, float grow = 0, float down = 0, float blur = 0, byte alpha = 255)
    {
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Pen.Hex(color, alpha),
            MaskFilter = soft,
            StrokeWidth = grow * 2,
            StrokeJoin = SKStrokeJoin.Round,
        };
        paint.Style = grow > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        canvas.Save();
        canvas.Translate(0, down);
        canvas.DrawPath(area, paint);
        canvas.Restore();
    }

    /// <summary>
    /// Fills an area again and again, each time further below its far border. The fills meet at the edges that the border crosses
    /// upright, because the tile beyond shows nothing of them.
    /// </summary>
    private static void Lowered(SKCanvas canvas, SKPath area, int mask, params ReadOnlySpan<(int Color, int Down)> fills)
    {
        const float Middle = Grid / 2f;
        var fromBelow = mask is 4 or 5 or 8 or 10 or 12;
        if (!fromBelow && mask is not (13 or 14))
        {
            canvas.Clear(Pen.Hex((uint)fills[^1].Color));
            return;
        }

        foreach (var (color, down) in fills)
        {
            canvas.Save();
            canvas.Scale(1, fromBelow ? (Middle - down) / Middle : (Middle + down) / Middle, 0, fromBelow ? Grid : 0);
            Layer(canvas, area, (uint)color);
            canvas.Restore();
        }
    }

    private static void Grass(SKCanvas canvas, int shade) => canvas.Clear(Pen.Hex(shade % 2 == 0 ? 0x9CCB5Cu : 0x95C556u));

    private static void Path(SKCanvas canvas, SKPath area, int mask, StableHash seed)
    {
        Layer(canvas, area, 0x6FA544, 6, -1);
        Layer(canvas, area, 0xB98D5A, 2.5f);
        canvas.Save();
        canvas.ClipPath(area, antialias: true);
        canvas.Clear(Pen.Hex(0xB98D5A));
        Lowered(canvas, area, mask, (0xE2C08A, 4), (0xEBCD9B, 9));

        for (var i = 0; i < 3; i++)
        {
            if (seed.Chance("pebble" + i, 55))
            {
                Pebble(canvas, 10 + seed.Pick("x" + i, 44), 12 + seed.Pick("y" + i, 42), 2.5f + seed.Pick("size" + i, 4));
            }
        }

        canvas.Restore();
    }

    private static void Pebble(SKCanvas canvas, float x, float y, float r)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Pen.Hex(0xB98D5A, 170) };
        canvas.DrawOval(x + 1, y + 1.5f, r * 1.25f, r * 0.85f, paint);
        paint.Color = Pen.Hex(0xF6DFB6);
        canvas.DrawOval(x, y, r * 1.15f, r * 0.75f, paint);
    }

    private static void Stone(SKCanvas canvas, SKPath area, StableHash seed)
    {
        // A shadow, because stone lies on grass and on sand.
        Layer(canvas, area, 0x3A5428, 7, 1, alpha: 120);
        Layer(canvas, area, 0x756E8C, 4, 3);
        Layer(canvas, area, 0x8E879F, 2);
        canvas.Save();
        canvas.ClipPath(area, antialias: true);
        // Slabs end at the edges of the tile, which are joints everywhere.
        var half = Grid * (0.42f + seed.Pick("half", 16) / 100f);
        switch (seed.Pick("split", 4))
        {
            case 0:
                Slab(canvas, 0, 0, Grid, Grid, seed);
                break;
            case 1:
                Slab(canvas, 0, 0, half, Grid, seed);
                Slab(canvas, half, 0, Grid - half, Grid, seed);
                break;
            case 2:
                Slab(canvas, 0, 0, Grid, half, seed);
                Slab(canvas, 0, half, half, Grid - half, seed);
                Slab(canvas, half, half, Grid - half, Grid - half, seed);
                break;
            default:
                Slab(canvas, 0, 0, half, half, seed);
                Slab(canvas, half, 0, Grid - half, half, seed);
                Slab(canvas, 0, half, Grid, Grid - half, seed);
                break;
        }

        canvas.Restore();
    }

    private static void Slab(SKCanvas canvas, float x, float y, float w, float h, StableHash seed)
    {
        var topic = $"{x}/{y}";
        var color = seed.Pick(topic, 0xC3BED0u, 0xBBB5C9u, 0xCAC6D6u, 0xB5AFC4u);
        Pen.Fill(canvas, Pen.Box(x + 1.5f, y + 1.5f, w - 3, h - 2.5f), 7, Pen.Hex(0x9891AC));
        Pen.Fill(canvas, Pen.Box(x + 1.5f, y + 1.5f, w - 3, h - 5.5f), 7, Pen.Hex(0xDEDAE6));
        Pen.Fill(canvas, Pen.Box(x + 3.5f, y + 3.5f, w - 5.5f, h - 7.5f), 6, Pen.Hex(color));
        if (!seed.Chance("crack" + topic, 18))
            return;

        // From an edge of the slab inwards, in a bend of its own.
        float from = 0.25f + seed.Pick("from" + topic, 50) / 100f,
            bend = from + (seed.Pick("bend" + topic, 40) - 20) / 100f,
            end = bend + (seed.Pick("end" + topic, 30) - 15) / 100f;
        var (start, direction) = seed.Chance("upwards" + topic, 50) ? (y + h - 6, -1) : (y + 4, 1);
        var line = $"M{x + w * from} {start}L{x + w * bend} {start + direction * h * 0.28f}L{x + w * end} {start + direction * h * 0.48f}";
        Pen.Line(canvas, line, Pen.Hex(0x8A83A0), 1.8f);
    }

    /// <summary>The bank: a light turf edge, an earth wall on the far side, then water that lies lower than the land.</summary>
    private static void Water(SKCanvas canvas, SKPath area, int mask, StableHash seed)
    {
        Layer(canvas, area, 0xC3E27A, 4.5f);
        Layer(canvas, area, 0x7A5138, 1);
        canvas.Save();
        canvas.ClipPath(area, antialias: true);
        canvas.Clear(Pen.Hex(0x7A5138));
        Lowered(canvas, area, mask, (0xA8734A, 3), (0xE9FBFF, 12), (0x6FD0F2, 16), (0x55B8EA, 21), (0x3C9FE0, 26));

        Shoals(canvas, mask, seed);
        for (var i = 0; i < 2; i++)
        {
            if (mask == 15 && seed.Chance("wave" + i, 55))
            {
                float w = 6 + seed.Pick("w" + i, 8),
                    x = 16 + seed.Pick("wx" + i, 32),
                    y = 8 + i * 26 + seed.Pick("wy" + i, 22);
                Pen.Line(
                    canvas,
                    $"M{x - w} {y}Q{x - w / 2} {y + 6} {x} {y}Q{x + w / 2} {y + 6} {x + w} {y}",
                    SKColors.White.WithAlpha(150),
                    2.2f
                );
            }
        }

        canvas.Restore();
    }

    /// <summary>It lies as deep as water, lights its banks, and carries plates of crust.</summary>
    private static void Lava(SKCanvas canvas, SKPath area, int mask, StableHash seed)
    {
        Layer(canvas, area, 0xFF6A1E, 9, blur: 5, alpha: 110);
        Layer(canvas, area, 0x6E4A52, 4);
        Layer(canvas, area, 0x2A1A26, 1);
        canvas.Save();
        canvas.ClipPath(area, antialias: true);
        canvas.Clear(Pen.Hex(0x2A1A26));
        Lowered(canvas, area, mask, (0x5A2A2C, 3), (0xFFF0A0, 12), (0xFFB93C, 16), (0xFA8222, 21), (0xE85A16, 26));
        Crust(canvas, mask, seed);
        canvas.Restore();
    }

    /// <summary>Cooled plates with glowing seams. They keep off the tile's edges, and near a bank there is room for one.</summary>
    private static void Crust(SKCanvas canvas, int mask, StableHash seed)
    {
        (float X, float Y, float Size)[] plates = mask switch
        {
            15 => seed.Pick("plates", 4) switch
            {
                0 => [(20, 19, 14), (46, 42, 13), (49, 13, 7), (14, 49, 8)],
                1 => [(33, 30, 22), (10, 55, 6), (56, 55, 5)],
                2 => [(44, 20, 15), (18, 41, 14), (12, 12, 6), (49, 52, 8)],
                _ => [(30, 16, 12), (16, 46, 10), (46, 46, 14)],
            },
            3 => [(20 + seed.Pick("x", 24), 12, 8)],
            6 => [(50, 20 + seed.Pick("y", 24), 8)],
            9 => [(14, 20 + seed.Pick("y", 24), 8)],
            _ => [],
        };
        if (mask == 15)
        {
            // Hotter and cooler currents between the plates.
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
            using var current = new SKPaint { IsAntialias = true, MaskFilter = soft };
            for (var i = 0; i < 4; i++)
            {
                current.Color = Pen.Hex(i % 2 == 0 ? 0xB83410u : 0xFFA032u, 190);
                canvas.DrawOval(18 + seed.Pick("cx" + i, 28), 10 + i * 14, 10 + seed.Pick("cw" + i, 6), 4.5f, current);
            }
        }

        foreach (var (x, y, size) in plates)
        {
            const int Corners = 7;
            var outline = string.Concat(
                Enumerable
                    .Range(0, Corners)
                    .Select(i =>
                    {
                        var (sin, cos) = MathF.SinCos((i + seed.Pick($"turn {x} {i}", 50) / 100f) * MathF.Tau / Corners);
                        var reach = size * (0.78f + seed.Pick($"reach {x} {i}", 24) / 100f);
                        return FormattableString.Invariant($"{(i == 0 ? 'M' : 'L')}{x + cos * reach} {y + sin * reach * 0.72f}");
                    })
            );
            Pen.Line(canvas, outline + "Z", Pen.Hex(0xFFD45A, 230), 5, 1.6f);
            Pen.Shape(canvas, outline + "Z", Pen.Hex(0x9A3420));
            canvas.Save();
            canvas.Translate(0, -1.6f);
            canvas.Scale(0.9f, 0.86f, x, y);
            Pen.Shape(canvas, outline + "Z", Pen.Hex(0x4E2230));
            canvas.Scale(0.6f, 0.5f, x - size * 0.3f, y - size * 0.3f);
            Pen.Shape(canvas, outline + "Z", Pen.Hex(0x6C3340));
            canvas.Restore();
        }
    }

    /// <summary>Deeper and shallower places, without which wide water looks like paint.</summary>
    private static void Shoals(SKCanvas canvas, int mask, StableHash seed)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2.6f);
        using var paint = new SKPaint { IsAntialias = true, MaskFilter = soft };
        for (var i = 0; i < 3; i++)
        {
            float w = 9 + seed.Pick("sw" + i, 8),
                h = w * 0.42f,
                x = w + 6 + seed.Pick("sx" + i, (int)(Grid - 2 * w - 12)),
                y = 12 + i * 19 + seed.Pick("sy" + i, 5);
            // Near a bank there is room for one.
            (x, y, w) = mask switch
            {
                15 => (x, y, w),
                3 => (x, 13, w * 0.8f),
                6 => (49, y, 8),
                9 => (15, y, 8),
                _ => (x, y, 0),
            };
            if (w == 0 || mask != 15 && i > 0)
                return;
            var isDeep = seed.Chance("deep" + i, 60);
            paint.Color = Pen.Hex(isDeep ? 0x1F68B0u : 0x8ADBF6u, 120);
            canvas.DrawOval(x, y, w, h, paint);
        }
    }
}
