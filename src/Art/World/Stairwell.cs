/*
 * Paints the three pictures of the tower's inside: wall, window and step. Draw picks one by name
 * and hands the matching private method to Bitmap.Paint with the picture's size, so each method
 * works in the pixels of its own canvas. No state is kept between calls. Later fills cover earlier
 * ones, so the order of the drawing calls is part of the result.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>The inside of the Magic Tower, which its stairs lead past.</summary>
internal static class Stairwell
{
    /// <summary>The wall repeats after this many pixels both ways.</summary>
    private const int Repeat = 96;

    /// <summary>
    /// Three courses of 32 pixels make one repeat, so colours and shifts in Wall go by row % 3.
    /// </summary>
    private const int Course = Repeat / 3;

    private const int StepWidth = 78,
        StepHeight = 1100;

    public static IEnumerable<string> Names => ["tower_wall", "tower_window", "tower_step"];

    public static Bitmap? Draw(string name) =>
        name switch
        {
            "tower_wall" => Bitmap.Paint(Repeat * 5, Repeat * 10, Wall),
            "tower_step" => Bitmap.Paint(StepWidth, StepHeight, Step),
            "tower_window" => Bitmap.Paint(190, 300, Window),
            _ => null,
        };

    private static void Wall(SKCanvas canvas)
    {
        canvas.Clear(Pen.Hex(0x2C2750));
        var seed = StableHash.Of("stairwell");
        for (var row = 0; row < Repeat * 10 / Course; row++)
        {
            for (var column = -1; column < 10; column++)
            {
                // The key holds only the row within three and the column's parity, so colours
                // recur every 96 pixels both ways. For column -1, & 1 gives 1 as for column 9,
                // where % 2 would give -1 and another key.
                var color = seed.Pick($"{row % 3} {column & 1}", 0x3E3970u, 0x454078u, 0x39346Au);
                // Rows shift by 0, 16 or 32 pixels. Column -1 fills the gap this leaves on the
                // left, while column 9 runs off the right edge by as much, so the wall joins
                // itself sideways.
                var brick = Pen.Box(column * Repeat / 2f + row % 3 * 16, row * Course, Repeat / 2f, Course);
                Pen.Fill(canvas, Pen.Inset(brick, 1.5f), 5, Pen.Hex(0x4F4A88));
                // Only the top edge moves down, which leaves a lighter strip of the first fill as
                // a highlight.
                brick.Top += 2;
                Pen.Fill(canvas, Pen.Inset(brick, 1.5f), 5, Pen.Hex(color));
            }
        }
    }

    /// <summary>One step with the masonry that carries it, down into the dark.</summary>
    private static void Step(SKCanvas canvas)
    {
        const int Height = 46;
        canvas.Clear(Pen.Hex(0x4A4272));
        for (var row = 0; row < 12; row++)
        {
            var brick = Pen.Box(0, 34 + row * Height, StepWidth, Height);
            Pen.Fill(canvas, Pen.Inset(brick, 1.5f), 7, Pen.Hex(0x8880B4));
            brick.Top += 3;
            Pen.Fill(canvas, Pen.Inset(brick, 1.5f), 7, Pen.Hex(row % 2 == 0 ? 0x6E669Au : 0x665E92u));
        }
        // The fade starts clear at 60 and is full at 60 + 380 = 440, where the solid fill goes on
        // in the same colour without a seam.
        Pen.Fill(canvas, Pen.Box(0, 60, StepWidth, 380), 0, Pen.Hex(0x1E1A3C, 0), Pen.Hex(0x1E1A3C));
        Pen.Fill(canvas, Pen.Box(0, 440, StepWidth, StepHeight - 440), 0, Pen.Hex(0x1E1A3C));
        Pen.Fill(canvas, Pen.Box(0, 0, StepWidth, 34), 0, Pen.Hex(0xA69ECC));
        Pen.Fill(canvas, Pen.Box(0, 0, StepWidth, 18), 0, Pen.Hex(0xE4DEF6), Pen.Hex(0xCFC8EA));
    }

    /// <summary>A starry night behind an arch, with a candle on the sill.</summary>
    private static void Window(SKCanvas canvas)
    {
        const string Opening = "M45 250V110A50 50 0 0 1 145 110V250Z";
        // The strokes are centred on the outline and go from wide to narrow, so each leaves 5
        // pixels of the last one showing outside. The sky then covers their inner halves.
        Pen.Line(canvas, Opening, Pen.Hex(0x1E1A3C), 40);
        Pen.Line(canvas, Opening, Pen.Hex(0x8E86C0), 30);
        Pen.Line(canvas, Opening, Pen.Hex(0x6A629E), 20);
        using (
            var sky = SKShader.CreateLinearGradient(
                new SKPoint(0, 60),
                new SKPoint(0, 250),
                [Pen.Hex(0x1B2A6E), Pen.Hex(0x6C7FD8)],
                SKShaderTileMode.Clamp
            )
        )
        {
            Pen.Shape(canvas, Opening, SKColors.White, 0, sky);
        }

        Pen.Glow(canvas, 112, 112, 46, Pen.Hex(0xFFF6C8, 150));
        Pen.Shape(canvas, "M112 90A22 22 0 1 0 134 118A18 18 0 0 1 112 90Z", Pen.Hex(0xFFF3B8));
        foreach (var (x, y, size) in (ReadOnlySpan<(int, int, int)>)[(66, 104, 3), (80, 146, 2), (124, 172, 3), (62, 186, 2), (98, 206, 2)])
            Pen.Fill(canvas, Pen.Box(x - size, y - size, size * 2, size * 2), size, SKColors.White);
        // Drawn after the moon and stars so that the bars cross in front of them.
        Pen.Line(canvas, "M95 62V250M45 160H145", Pen.Hex(0x3A3466), 6);
        Pen.Fill(canvas, Pen.Box(18, 248, 154, 26), 8, Pen.Hex(0xA8A0D4), Pen.Hex(0x7A72AE));
        Pen.Glow(canvas, 62, 214, 60, Pen.Hex(0xFFB648, 150));
        Pen.Fill(canvas, Pen.Box(54, 226, 16, 24), 4, Pen.Hex(0xFFF4DC), Pen.Hex(0xE2CFA8));
        Pen.Shape(canvas, "M62 200C72 214 70 226 62 226C54 226 52 214 62 200Z", Pen.Hex(0xFFC93C));
    }
}
