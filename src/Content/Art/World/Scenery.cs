using System.Numerics;
using SkiaSharp;

namespace Brightoak.Content.Art;

/// <summary>What stands and lies on the ground. Standing things have their pivot where they touch it.</summary>
internal static class Scenery
{
    /// <summary>A tile of ground is 0.6 units wide.</summary>
    private const float Scale = Tiles.Size / 0.6f;

    private static readonly Dictionary<string, Func<Picture>> Makers = Collect();

    public static IEnumerable<string> Names => Makers.Keys;

    public static Picture? Draw(string name) => Makers.TryGetValue(name, out var draw) ? draw() : null;

    private static Dictionary<string, Func<Picture>> Collect()
    {
        var all = new Dictionary<string, Func<Picture>>
        {
            ["torch"] = () => Stand(Props.Torch()),
            ["prop_chest"] = () => Stand(Props.Chest()),
            ["prop_chest_open"] = () => Stand(Props.Chest(true)),
            ["prop_tower"] = () => Stand(Figures.Build(FigureRules.For("tower"), new Beat(Motion.Stand, 0))),
            ["bush_berries"] = () => Stand(Props.Bush(4, 0xF0483A)),
            ["bush_flowers"] = () => Stand(Props.Bush(6, 0xFFF0B0)),
            ["patch_light"] = () => Flat(224, 160, c => Patch(c, 0xB4DA68, 130)),
            ["patch_dark"] = () => Flat(224, 160, c => Patch(c, 0x7FB54A, 110)),
            ["tuft"] = () => Flat(24, 24, c => Pen.Line(c, "M12 20l-5 -9m7 9v-13m2 13l5 -9", Pen.Hex(0x74AC45), 3.5f)),
            ["tuft_light"] = () => Flat(24, 24, c => Pen.Line(c, "M12 20l-5 -9m7 9v-13m2 13l5 -9", Pen.Hex(0xBBDF72), 3.5f)),
            ["pebbles"] = () => Flat(48, 32, Pebbles),
            ["lily"] = () => Flat(56, 44, Lily),
            ["ripple"] = () => Flat(64, 20, c => Pen.Line(c, "M6 8Q16 18 26 8Q36 18 46 8Q52 14 58 8", SKColors.White.WithAlpha(150), 3.4f)),
        };
        for (var i = 1; i <= 4; i++)
        {
            var seed = i;
            all[$"oak_{i}"] = () => Stand(Props.Oak(seed * 3));
            all[$"pine_{i}"] = () => Stand(Props.Pine(seed * 5));
            all[$"bush_{i}"] = () => Stand(Props.Bush(seed * 2));
            all[$"rock_{i}"] = () => Stand(Props.Rock(seed * 7));
            all[$"flower_{i}"] = () => Flat(28, 32, c => Flower(c, seed));
        }

        for (var mask = 0; mask < 16; mask++)
        {
            var sides = mask;
            all[$"wall_{mask}"] = () => Wall(sides);
        }

        all["wall_gate"] = () => Stand(Props.Gate());
        for (var length = 1; length <= 4; length++)
        {
            var tiles = length;
            all[$"bridge_{length}"] = () => Flat(Tiles.Size * 2, (int)(Tiles.Size * (tiles + 0.5f)), c => Bridge(c, tiles));
            all[$"ford_{length}"] = () => Flat(Tiles.Size * 2, (int)(Tiles.Size * (tiles + 0.5f)), c => Ford(c, tiles));
        }

        return all;
    }

    private static Picture Stand(Model model) =>
        Painter.Draw(
            model,
            new View(Scale)
            {
                Elevation = 36,
                Outline = 2.3f,
                InnerLine = 1.2f,
            }
        );

    /// <summary>Cuts a wall at the edges of its tile where it goes on, so that no outline runs between two pieces.</summary>
    private static Picture Wall(int mask)
    {
        const float Half = Tiles.Size / 2f;
        // The top of a wall is seen this much higher than its foot.
        const float Rise = 0.42f * 0.809f * Scale;
        var picture = Stand(Props.Wall(mask));
        var left = (mask & 8) != 0 ? picture.Pivot.X - Half : 0;
        var right = (mask & 2) != 0 ? picture.Pivot.X + Half : picture.Width;
        var top = (mask & 1) != 0 ? picture.Pivot.Y - Half - Rise : 0;
        // The next piece towards the viewer covers a row more than it must, so that no gap shows.
        var bottom = (mask & 4) != 0 ? picture.Pivot.Y + Half - Rise + 1 : picture.Height;
        if ((mask & 4) != 0 && (mask & 10) != 0)
        {
            // The front of a wall to the side reaches further down than the cut.
            ClearBelow(picture, (int)MathF.Round(bottom));
            bottom = picture.Height;
        }

        return picture.Cut((int)MathF.Round(left), (int)MathF.Round(top), (int)MathF.Round(right), (int)MathF.Round(bottom));
    }

    /// <summary>Clears the part of a wall that comes towards the viewer.</summary>
    private static void ClearBelow(Picture picture, int top)
    {
        const float HalfThick = 0.2f * Scale;
        int left = (int)(picture.Pivot.X - HalfThick),
            right = (int)(picture.Pivot.X + HalfThick);
        for (var y = top; y < picture.Height; y++)
        {
            picture.Pixels.AsSpan((y * picture.Width + left) * 4, (right - left) * 4).Clear();
        }
    }

    private static Picture Flat(int width, int height, Action<SKCanvas> paint) => Picture.Paint(width, height, paint);

    private static void Patch(SKCanvas canvas, uint color, byte alpha)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 22);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = blur,
            Color = Pen.Hex(color, alpha),
        };
        canvas.DrawOval(112, 80, 62, 34, paint);
    }

    private static void Flower(SKCanvas canvas, int kind)
    {
        uint[] petals = [0xFFFFFF, 0xFFE15A, 0xFF9EBB, 0xC8B2FF];
        Pen.Line(canvas, "M13 29V14M13 26Q7 24 6 19M13 27Q19 25 20 20", Pen.Hex(0x5E9A3C), 3);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            Pen.Line(canvas, $"M{14 + sin * 5.4f} {10 - cos * 5.4f}h0.1", Pen.Hex(petals[kind - 1]), 7.6f);
        }

        Pen.Line(canvas, "M14 10h0.1", Pen.Hex(0xFFB52E), 6);
    }

    private static void Pebbles(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (x, y, r) in (ReadOnlySpan<(float, float, float)>)[(14, 18, 6), (30, 12, 4.5f), (35, 22, 3.5f)])
        {
            paint.Color = Pen.Hex(0x8E8AA4, 190);
            canvas.DrawOval(x + 1, y + 2, r * 1.25f, r * 0.85f, paint);
            paint.Color = Pen.Hex(0xD8D5E2);
            canvas.DrawOval(x, y, r * 1.15f, r * 0.75f, paint);
        }
    }

    private static void Lily(SKCanvas canvas)
    {
        Pen.Shape(canvas, "M28 24L50 12A24 16 0 1 1 40 8Z", Pen.Hex(0x3E8A4A));
        Pen.Shape(canvas, "M28 21L50 9A24 16 0 1 1 40 5Z", Pen.Hex(0x6CC24F));
        Pen.Line(canvas, "M22 18h0.1", Pen.Hex(0xFF9EBB), 11);
        Pen.Line(canvas, "M22 17h0.1", Pen.Hex(0xFFE9F2), 5);
    }

    /// <summary>Flat stones in shallow water, two tiles wide.</summary>
    private static void Ford(SKCanvas canvas, int tiles)
    {
        const float Step = Tiles.Size * 0.46f;
        const float Bank = Tiles.Size * 0.62f;
        var height = Tiles.Size * (tiles + 0.5f);
        using (var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9))
        using (var paint = new SKPaint { IsAntialias = true, MaskFilter = blur, Color = Pen.Hex(0xA8E8F4, 150) })
        {
            canvas.DrawRoundRect(new SKRect(20, Bank, Tiles.Size * 2 - 20, height - Tiles.Size * 0.36f), 26, 26, paint);
        }

        var seed = StableHash.Of("ford");
        var rows = (int)((height - Bank - 10) / Step) + 1;
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var topic = $"{row}/{column}";
                var x = 38 + column * 56 + (row % 2 == 0 ? -8 : 10) + seed.Pick("x" + topic, 9) - 4;
                var y = Bank + 4 + row * Step + seed.Pick("y" + topic, 9) - 4;
                SteppingStone(canvas, x, y, 23 + seed.Pick("r" + topic, 6), seed.Pick(topic, 0xC3BED0u, 0xBBB5C9u, 0xCAC6D6u));
            }
        }
    }

    private static void SteppingStone(SKCanvas canvas, float x, float y, float r, uint color)
    {
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (tint, alpha, down, grow) in (ReadOnlySpan<(uint, byte, float, float)>)
            [(0xFFFFFF, 190, 5, 4), (0x2B6FB0, 150, 6, 1), (0x756E8C, 255, 4, 0), (0xE6E2EE, 255, 0, 0), (color, 255, 1.5f, -2)])
        {
            paint.Color = Pen.Hex(tint, alpha);
            canvas.DrawOval(x, y + down, r + grow, (r + grow) * 0.68f, paint);
        }
    }

    /// <summary>Planks across water, two tiles wide, with posts that stand on both banks.</summary>
    private static void Bridge(SKCanvas canvas, int tiles)
    {
        const float Width = Tiles.Size * 2;
        var r = new SKRect(20, 18, Width - 20, Tiles.Size * (tiles + 0.5f) - 14);
        Pen.Fill(canvas, new SKRect(r.Left + 8, r.Top + 24, r.Right + 14, r.Bottom + 8), 10, Pen.Hex(0x1F4F8C, 110));
        Pen.Fill(canvas, new SKRect(r.Left - 3, r.Top, r.Right + 3, r.Bottom + 8), 8, Pen.Hex(0x4E2F2C));
        uint[] planks = [0xC98F56, 0xBF844C, 0xD29B62];
        var i = 0;
        for (var y = r.Top + 3; y < r.Bottom - 6; y += 24, i++)
        {
            var shift = i * 7 % 5 - 2;
            Pen.Fill(canvas, new SKRect(r.Left + shift, y, r.Right + shift, y + 22), 6, Pen.Hex(0x8A5733));
            Pen.Fill(canvas, new SKRect(r.Left + shift, y, r.Right + shift, y + 18), 6, Pen.Hex(0xE4B277));
            Pen.Fill(canvas, new SKRect(r.Left + shift, y + 3, r.Right + shift, y + 18), 6, Pen.Hex(planks[i * 5 % 3]));
        }

        foreach (var x in (ReadOnlySpan<float>)[r.Left - 10, r.Right - 8])
        {
            Pen.Fill(canvas, new SKRect(x - 1, r.Top - 18, x + 20, r.Bottom + 12), 9, Pen.Ink);
            Pen.Fill(canvas, new SKRect(x + 3, r.Top - 14, x + 16, r.Bottom + 8), 6, Pen.Hex(0xB07645), Pen.Hex(0x8A5733));
            Pen.Fill(canvas, new SKRect(x + 3, r.Top - 14, x + 8, r.Bottom + 8), 3, Pen.Hex(0xD9A168));
        }
    }
}
