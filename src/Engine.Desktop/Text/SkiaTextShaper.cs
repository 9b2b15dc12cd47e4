/*
 * Turns styled text into placed glyphs grouped in lines, and rasterizes single glyphs. Shape fills
 * one shared text block with a style for each run, then AddLine and AddRun copy the block's lines
 * into the caller's TextShape, with x counted from each line's left edge. Metrics, Find and
 * Kerning give values for a font size of 1, to be multiplied by the real size. Draw takes the face
 * numbers that Find and Shape hand out. Kerning and Shape both refill the block and the styles, so
 * calls on one shaper must not overlap.
 */
using Topten.RichTextKit;
using KitLine = Topten.RichTextKit.TextLine;

namespace Brightoak.Engine.Desktop;

/// <summary>Lays out text with RichTextKit and draws its glyphs with Skia.</summary>
public sealed class SkiaTextShaper : ITextShaper
{
    /// <summary>Reserves space for an inline sprite: no line breaks beside it, and it belongs to no script.</summary>
    private const char Room = '\u00A0';

    private readonly FontLibrary _fonts = new();
    private readonly TextBlock _block;
    /// <summary>
    /// Slot i serves run i of the current layout and is overwritten by the next one; its Run number
    /// leads from a laid-out piece back to its ShapeRun.
    /// </summary>
    private readonly List<RunStyle> _styles = [];
    private readonly List<FontRun> _inLine = [];
    private readonly GlyphRasterizer _rasterizer = new();

    public SkiaTextShaper() => _block = new TextBlock { FontMapper = _fonts, Alignment = TextAlignment.Left };

    /// <summary>Shapes and draws a word, so that the first real text doesn't wait for the code and the fonts.</summary>
    public static SkiaTextShaper CreateWarm()
    {
        var shaper = new SkiaTextShaper();
        var shape = new TextShape();
        shaper.Shape("Brightoak", [new ShapeRun(0, 9, Font.Text, TextStyle.Normal, 20)], float.PositiveInfinity, false, shape);
        var glyph = shape.Glyphs[0];
        shaper.Draw(glyph.Face, glyph.Id, 20, 2, 0, new GlyphBitmap());
        return shaper;
    }

    public FontMetrics Metrics(Font font, TextStyle style)
    {
        var metrics = _fonts.Measure(_fonts.TextFace(font, style)).Metrics;
        // Skia's y axis points down, so the ascent comes as a negative number.
        return new FontMetrics(-metrics.Ascent / 1000, metrics.Descent / 1000, metrics.CapHeight / 1000);
    }

    public CharGlyph Find(Font font, TextStyle style, char c)
    {
        var face = _fonts.FaceFor(_fonts.TextFace(font, style), c);
        var measure = _fonts.Measure(face);
        var id = measure.GetGlyph(c);
        Span<float> width = stackalloc float[1];
        measure.GetGlyphWidths([id], width, []);
        return new CharGlyph(_fonts.NumberOf(face, (style & TextStyle.Italic) != 0), id, width[0] / 1000);
    }

    public float Kerning(Font font, TextStyle style, char left, char right)
    {
        Begin(null, false);
        _block.AddText([left, right], StyleOf(0, new ShapeRun(0, 2, font, style, 100)));
        var glyphs = _block.FontRuns[0];
        // With the second glyph at 57 and a left advance of 0.6, the result is 57 / 100 - 0.6 =
        // -0.03. A ligature, or a second letter set in another font, leaves fewer than two glyphs
        // in the first run and gives 0.
        return glyphs.GlyphPositions.Length < 2
            ? 0
            : (glyphs.GlyphPositions[1].X - glyphs.GlyphPositions[0].X) / 100 - Find(font, style, left).Advance;
    }

    public void Shape(ReadOnlySpan<char> text, ReadOnlySpan<ShapeRun> runs, float width, bool rightToLeft, TextShape into)
    {
        into.Clear();
        Begin(float.IsFinite(width) ? width : null, rightToLeft);
        for (var i = 0; i < runs.Length; i++)
        {
            // An empty text run adds nothing but still uses up its i, so style numbers stay equal
            // to run indices.
            if (runs[i].IsSprite)
                _block.AddText([Room], StyleOf(i, runs[i]));
            else if (runs[i].End > runs[i].Start)
                _block.AddText(text[runs[i].Start..runs[i].End], StyleOf(i, runs[i]));
        }
        var lines = _block.Lines;
        for (var i = 0; i < lines.Count; i++)
            AddLine(lines[i], runs, into);
    }

    public void Draw(int face, ushort glyph, float size, float outline, float shift, GlyphBitmap into)
    {
        var (typeface, isSlanted) = _fonts.Face(face);
        _rasterizer.Draw(typeface, isSlanted, glyph, size, outline, shift, into);
    }

    public bool Has(Font font, int codePoint, bool fallbacks) => _fonts.Has(_fonts.TextFace(font, TextStyle.Normal), codePoint, fallbacks);

    private void Begin(float? width, bool rightToLeft)
    {
        _block.Clear();
        _block.MaxWidth = width;
        _block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.LTR;
    }

    private RunStyle StyleOf(int index, in ShapeRun run)
    {
        while (_styles.Count <= index)
            _styles.Add(new RunStyle { Run = _styles.Count });
        var style = _styles[index];
        style.FontSize = run.Size;
        style.Face = _fonts.TextFace(run.Font, run.Style);
        style.FontWeight = style.Face.FontWeight;
        style.FontItalic = (run.Style & TextStyle.Italic) != 0;
        // Spacing stretches the one reserved character to the sprite's width: 30 wide at size 20
        // with an advance of 0.25 gives 30 - 0.25 * 20 = 25.
        style.LetterSpacing = run.IsSprite ? run.SpriteWidth - Find(run.Font, run.Style, Room).Advance * run.Size : 0;
        return style;
    }

    private void AddLine(KitLine line, ReadOnlySpan<ShapeRun> runs, TextShape into)
    {
        int first = runs.Length - 1,
            last = 0;
        _inLine.Clear();
        foreach (var run in line.Runs)
        {
            // Trailing spaces count towards the line's range of runs even when their glyphs are
            // left out.
            var index = ((RunStyle)run.Style).Run;
            first = Math.Min(first, index);
            last = Math.Max(last, index);
            if (run.RunKind != FontRunKind.TrailingWhitespace || into.CountsEndSpaces)
                _inLine.Add(run);
        }
        // The leftmost piece must come first, as its x becomes the line's zero; pieces of
        // mixed-direction text need not arrive in that order.
        _inLine.Sort(static (a, b) => a.XCoord.CompareTo(b.XCoord));
        foreach (var run in _inLine)
            AddRun(run, _inLine[0].XCoord, runs, into);
        into.EndLine(first, last, line.BaseLine, line.Height - line.BaseLine);
    }

    private void AddRun(FontRun run, float left, ReadOnlySpan<ShapeRun> runs, TextShape into)
    {
        var index = ((RunStyle)run.Style).Run;
        if (runs[index].IsSprite)
        {
            into.Add(new PlacedGlyph(0, 0, run.XCoord - left, runs[index].SpriteWidth, index, false));
            return;
        }
        var face = _fonts.NumberOf(run.Typeface, run.Style.FontItalic);
        for (var i = 0; i < run.Glyphs.Length; i++)
        {
            var x = run.GlyphPositions[i].X;
            // The advance reaches to the next glyph, or to the run's end for the last one, and so
            // includes kerning: glyphs at 10 and 17 in a run ending at 25 get 7 and 8.
            var next = i + 1 < run.Glyphs.Length ? run.GlyphPositions[i + 1].X : run.XCoord + run.Width;
            into.Add(new PlacedGlyph(face, run.Glyphs[i], x - left, next - x, index, run.RunKind == FontRunKind.TrailingWhitespace));
        }
    }
}
