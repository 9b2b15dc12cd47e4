/*
 * Measures and rasterizes single characters with a font that TitleFont builds in memory. The
 * constructor loads it at 1000 units per em; metrics and advances are divided by that to become
 * fractions of the em, and Draw scales the outlines to the wanted size.
 */
using Brightoak.Content.Art;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>Gives labels the game's own lettering.</summary>
public sealed class TitleLettering : IGlyphDrawing
{
    private const int UnitsPerEm = 1000;

    private readonly SKFont _font;

    public TitleLettering()
    {
        var face = SKTypeface.FromData(SKData.CreateCopy(TitleFont.Build()));
        _font = new SKFont(face, UnitsPerEm) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        var metrics = _font.Metrics;
        // Skia's ascent is negative above the baseline, hence the minus.
        Metrics = new FontMetrics(-metrics.Ascent / UnitsPerEm, metrics.Descent / UnitsPerEm, metrics.CapHeight / UnitsPerEm);
    }

    public FontMetrics Metrics { get; }

    public bool Has(char c) => _font.ContainsGlyph(c);

    public float Advance(char c) => _font.MeasureText([_font.GetGlyph(c)]) / UnitsPerEm;

    public void Draw(char c, float size, float outline, GlyphBitmap into)
    {
        using var path = _font.GetGlyphPath(_font.GetGlyph(c));
        // A character without an outline, such as a space, gets an empty bitmap.
        if (path is null || path.IsEmpty)
        {
            into.Resize(0, 0, 0, 0);
            return;
        }

        var scale = size / UnitsPerEm;
        var bounds = path.Bounds;
        // Rounding outward plus one pixel per side keeps antialiased edges inside.
        int left = (int)MathF.Floor(bounds.Left * scale - outline) - 1, top = (int)MathF.Floor(bounds.Top * scale - outline) - 1;
        int width = (int)MathF.Ceiling(bounds.Right * scale + outline) + 1 - left, height = (int)MathF.Ceiling(bounds.Bottom * scale + outline) + 1 - top;
        var pixels = into.Resize(width, height, left, -top);

        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        // Half the stroke lies outside the path, and the canvas scales it: at size 50 and outline
        // 2, a width of 80 becomes 4 pixels, 2 of them outside.
        if (outline > 0) (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, outline * 2 / scale, SKStrokeJoin.Round);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(-left, -top);
            canvas.Scale(scale);
            canvas.DrawPath(path, paint);
        }
        bitmap.GetPixelSpan().CopyTo(pixels);
    }
}
