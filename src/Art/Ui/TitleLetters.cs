using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Round, heavy capitals drawn with a pen stroke; lower case becomes small capitals.</summary>
public static class TitleLetters
{
    /// <summary>Space between the strokes of two letters, and the width of a blank, on a grid 100 units high.</summary>
    internal const float Gap = 15;
    private const float Blank = 46;
    private const float SmallCapital = 0.80f;

    public static bool Has(char sign) => sign == ' ' || Glyphs.Find(sign) != null;

    /// <summary>
    /// Returns a glyph's advance and its filled outline as SVG path data, for capitals <paramref name="size"/> high, y down from the
    /// baseline. Unknown characters have no outline.
    /// </summary>
    public static (float Advance, string Outline) Glyph(char sign, float size)
    {
        using var line = Layout(sign.ToString(), size, out var width);
        using var pen = new SKPaint
        {
            Style = SKPaintStyle.Stroke,
            StrokeWidth = Glyphs.Pen * size / 100,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var filled = pen.GetFillPath(line);
        using var joined = filled?.Simplify();
        using var outline = joined?.ToWinding();
        return (width + Gap * size / 100, outline?.ToSvgPathData() ?? "");
    }

    public static float Measure(string text, float size)
    {
        using var path = Layout(text, size, out var width);
        return width;
    }

    /// <summary>A line of text in the style of titles: a vertical gradient with a dark edge.</summary>
    public static Bitmap Write(string text, float size, uint top, uint bottom)
    {
        var edge = size * 0.12f;
        var width = (int)MathF.Ceiling(Measure(text, size) + edge * 2 + 4);
        var height = (int)MathF.Ceiling(size * 1.75f + edge * 3);
        return Bitmap.Paint(width, height, c => Draw(c, text, width / 2f, size * 1.5f, size, Pen.Hex(top), Pen.Hex(bottom), Pen.Ink, edge));
    }

    /// <summary>Draws text on a baseline; align 0 = left, 0.5 = centre, 1 = right. An edge of zero gives plain text.</summary>
    internal static void Draw(
        SKCanvas canvas,
        string text,
        float x,
        float y,
        float size,
        SKColor top,
        SKColor bottom,
        SKColor edge,
        float edgeWidth,
        float align = 0.5f
    )
    {
        using var path = Layout(text, size, out var width);
        canvas.Save();
        canvas.Translate(x - width * align, y);
        using var pen = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        if (edgeWidth > 0)
        {
            pen.Color = edge;
            pen.StrokeWidth = Glyphs.Pen * size / 100 + edgeWidth * 2;
            canvas.Save();
            canvas.Translate(0, edgeWidth * 0.8f);
            canvas.DrawPath(path, pen);
            canvas.Restore();
            canvas.DrawPath(path, pen);
        }

        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, -size * 0.75f),
            new SKPoint(0, size * 0.05f),
            [top, bottom],
            SKShaderTileMode.Clamp
        );
        pen.Color = SKColors.White;
        pen.Shader = shader;
        pen.StrokeWidth = Glyphs.Pen * size / 100;
        canvas.DrawPath(path, pen);
        canvas.Restore();
    }

    /// <summary>White with a dark edge: the standard for numbers and buttons.</summary>
    internal static void Bold(SKCanvas canvas, string text, float x, float y, float size, float align = 0.5f) =>
        Draw(canvas, text, x, y, size, SKColors.White, Pen.Hex(0xFFEFC8), Pen.Ink, size * 0.12f, align);

    private static SKPath Layout(string text, float size, out float width)
    {
        using var line = new SKPathBuilder();
        var scale = size / 100;
        var start = Glyphs.Pen * 0.5f * scale;
        var x = start;
        foreach (var letter in text)
        {
            if (letter == ' ')
            {
                x += Blank * scale;
            }

            if (Glyphs.Find(letter) is not { } glyph)
            {
                continue;
            }

            var s = char.IsLower(letter) ? scale * SmallCapital : scale;
            using var path = SKPath.ParseSvgPathData(glyph.Path);
            line.AddPath(path, new SKMatrix(s, 0, x, 0, s, -100 * s, 0, 0, 1));
            x += glyph.Width * s + (Glyphs.Pen + Gap) * scale;
        }

        width = MathF.Max(0, x - start - Gap * scale);
        return line.Detach();
    }
}
