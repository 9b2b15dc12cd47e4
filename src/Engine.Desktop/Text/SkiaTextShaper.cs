using System.Runtime.InteropServices;
using SkiaSharp;
using Topten.RichTextKit;
using KitLine = Topten.RichTextKit.TextLine;

namespace Brightoak.Engine.Desktop;

/// <summary>Lays out text with RichTextKit and draws its glyphs with Skia.</summary>
public sealed class SkiaTextShaper : ITextShaper
{
    /// <summary>Reserves space for an inline sprite: no line breaks beside it, and it belongs to no script.</summary>
    private const char Room = '\u00A0';

    private const float Slant = -0.2f;

    private readonly FontLibrary _fonts = new();
    private readonly TextBlock _block;
    private readonly List<RunStyle> _styles = [];
    private readonly List<FontRun> _inLine = [];
    private readonly SKPaint _paint = new()
    {
        Color = SKColors.White,
        IsAntialias = true,
        StrokeJoin = SKStrokeJoin.Round,
    };
    private SKBitmap _bitmap = new(new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Premul));
    private SKCanvas _canvas;

    public SkiaTextShaper()
    {
        _block = new TextBlock { FontMapper = _fonts, Alignment = TextAlignment.Left };
        _canvas = new SKCanvas(_bitmap);
    }

    public FontMetrics Metrics(Font font, TextStyle style)
    {
        var metrics = _fonts.Measure(_fonts.TextFace(font, style)).Metrics;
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
        using var font = new SKFont(typeface, size)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            SkewX = isSlanted ? Slant : 0,
        };
        _paint.Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        _paint.StrokeWidth = outline * 2;
        Span<float> widths = stackalloc float[1];
        Span<SKRect> bounds = stackalloc SKRect[1];
        font.GetGlyphWidths([glyph], widths, bounds);
        if (bounds[0].IsEmpty)
            return;

        bounds[0].Inflate(outline, outline);
        int left = (int)MathF.Floor(bounds[0].Left) - 1,
            top = (int)MathF.Floor(bounds[0].Top) - 1;
        int width = (int)MathF.Ceiling(bounds[0].Right) + 2 - left,
            height = (int)MathF.Ceiling(bounds[0].Bottom) + 1 - top;
        Reserve(width, height);
        _canvas.Clear(SKColors.Transparent);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun([glyph], font, [new SKPoint(shift - left, -top)]);
        using (var blob = builder.Build()!)
            _canvas.DrawText(blob, 0, 0, _paint);

        var pixels = into.Resize(width, height, left, -top);
        var drawn = MemoryMarshal.AsBytes(_bitmap.GetPixelSpan());
        for (var row = 0; row < height; row++)
            drawn.Slice(row * _bitmap.RowBytes, width * 4).CopyTo(pixels[(row * width * 4)..]);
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
            var index = ((RunStyle)run.Style).Run;
            first = Math.Min(first, index);
            last = Math.Max(last, index);
            if (run.RunKind != FontRunKind.TrailingWhitespace || into.CountsEndSpaces)
                _inLine.Add(run);
        }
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
            var next = i + 1 < run.Glyphs.Length ? run.GlyphPositions[i + 1].X : run.XCoord + run.Width;
            into.Add(new PlacedGlyph(face, run.Glyphs[i], x - left, next - x, index, run.RunKind == FontRunKind.TrailingWhitespace));
        }
    }

    private void Reserve(int width, int height)
    {
        if (width <= _bitmap.Width && height <= _bitmap.Height)
            return;
        var size = new SKImageInfo(
            Math.Max(width, _bitmap.Width),
            Math.Max(height, _bitmap.Height),
            SKColorType.Rgba8888,
            SKAlphaType.Premul
        );
        _canvas.Dispose();
        _bitmap.Dispose();
        _bitmap = new SKBitmap(size);
        _canvas = new SKCanvas(_bitmap);
    }
}
