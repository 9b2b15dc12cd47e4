using SkiaSharp;

namespace Brightoak.Engine.Desktop;

/// <summary>Draws single glyphs in white.</summary>
internal sealed class GlyphRasterizer
{
    private const float Slant = -0.2f;

    /// <summary>The font size at which outlines are traced. Their widths are rounded to whole units of it.</summary>
    private const float TracedSize = 128;

    // Stroking a glyph costs many times as much as filling the result, and the result serves for all sizes.
    private readonly Dictionary<(SKTypeface, bool, ushort, int), SKPath> _outlines = [];
    private readonly SKPaint _fill = new() { Color = SKColors.White, IsAntialias = true };
    private readonly SKPaint _stroke = new() { Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round };
    private readonly SKTextBlobBuilder _blobs = new();
    private readonly SKFont _font = new()
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.None,
    };
    private SKBitmap _bitmap = CreateBitmap(256, 256);
    private SKCanvas _canvas;

    public GlyphRasterizer() => _canvas = new SKCanvas(_bitmap);

    /// <summary>Leaves <paramref name="into"/> as it is if the glyph shows nothing.</summary>
    public void Draw(SKTypeface face, bool isSlanted, ushort glyph, float size, float outline, float shift, GlyphBitmap into)
    {
        _font.Typeface = face;
        _font.SkewX = isSlanted ? Slant : 0;
        var scale = size / TracedSize;
        var path = outline > 0 ? Outline(face, isSlanted, glyph, (int)MathF.Round(outline / scale)) : null;
        var bounds = path is null ? LetterBounds(glyph, size) : SKMatrix.CreateScale(scale, scale).MapRect(path.TightBounds);
        if (bounds.IsEmpty)
            return;

        int left = (int)MathF.Floor(bounds.Left) - 1,
            top = (int)MathF.Floor(bounds.Top) - 1;
        int width = (int)MathF.Ceiling(bounds.Right) + 2 - left,
            height = (int)MathF.Ceiling(bounds.Bottom) + 1 - top;
        Reserve(width, height);
        _canvas.ResetMatrix();
        _canvas.Translate(shift - left, -top);
        if (path is null)
        {
            _blobs.AddPositionedRun([glyph], _font, [SKPoint.Empty]);
            using var blob = _blobs.Build()!;
            _canvas.DrawText(blob, 0, 0, _fill);
        }
        else
        {
            _canvas.Scale(scale);
            _canvas.DrawPath(path, _fill);
        }
        MovePixels(into.Resize(width, height, left, -top), width, height);
    }

    private static SKBitmap CreateBitmap(int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        return bitmap;
    }

    private SKRect LetterBounds(ushort glyph, float size)
    {
        _font.Size = size;
        Span<SKRect> bounds = stackalloc SKRect[1];
        _font.GetGlyphWidths([glyph], [], bounds);
        return bounds[0];
    }

    /// <summary>The glyph's shape, widened on all sides. It is empty for a glyph that is a bitmap.</summary>
    private SKPath Outline(SKTypeface face, bool isSlanted, ushort glyph, int width)
    {
        if (_outlines.TryGetValue((face, isSlanted, glyph, width), out var outline))
            return outline;
        _font.Size = TracedSize;
        _stroke.StrokeWidth = width * 2;
        using var letter = _font.GetGlyphPath(glyph);
        return _outlines[(face, isSlanted, glyph, width)] = (letter is null ? null : _stroke.GetFillPath(letter)) ?? new SKPath();
    }

    private void Reserve(int width, int height)
    {
        if (width <= _bitmap.Width && height <= _bitmap.Height)
            return;
        var larger = CreateBitmap(Math.Max(width, _bitmap.Width), Math.Max(height, _bitmap.Height));
        _canvas.Dispose();
        _bitmap.Dispose();
        _bitmap = larger;
        _canvas = new SKCanvas(_bitmap);
    }

    /// <summary>Leaves the bitmap clear for the next glyph, at far less cost than clearing all of it.</summary>
    private void MovePixels(Span<byte> to, int width, int height)
    {
        var drawn = _bitmap.GetPixelSpan();
        var stride = _bitmap.RowBytes;
        for (var y = 0; y < height; y++)
        {
            var row = drawn.Slice(y * stride, width * 4);
            row.CopyTo(to[(y * width * 4)..]);
            row.Clear();
        }
    }
}
