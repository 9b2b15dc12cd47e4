/*
 * Draws one glyph at a time into a scratch bitmap, moves the pixels to the caller's bitmap and
 * widens them there if an outline is wanted. The scratch bitmap is reused and must be transparent
 * before each glyph: CreateBitmap delivers it so, and MovePixels restores it. Font, builder and
 * canvas are shared between calls, so calls must not overlap.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Brightoak.Engine.Desktop;

/// <summary>Draws single glyphs in white.</summary>
internal sealed class GlyphRasterizer
{
    private const float Slant = -0.2f;

    private readonly SKPaint _paint = new() { Color = SKColors.White, IsAntialias = true };
    private readonly SKTextBlobBuilder _blobs = new();
    private readonly SKFont _font = new()
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.None,
    };
    private readonly GlyphOutliner _outliner = new();
    private SKBitmap _bitmap = CreateBitmap(256, 256);
    private SKCanvas _canvas;

    public GlyphRasterizer() => _canvas = new SKCanvas(_bitmap);

    /// <summary>Leaves <paramref name="into"/> as it is if the glyph shows nothing.</summary>
    public void Draw(SKTypeface face, bool isSlanted, ushort glyph, float size, float outline, float shift, GlyphBitmap into)
    {
        // Typeface, size and slant must be set before the measuring, since the bounds depend on
        // them.
        _font.Typeface = face;
        _font.Size = size;
        _font.SkewX = isSlanted ? Slant : 0;
        Span<SKRect> bounds = stackalloc SKRect[1];
        _font.GetGlyphWidths([glyph], [], bounds);
        if (bounds[0].IsEmpty)
            return;

        // The extra pixel keeps the glyph off the outermost ring, which GlyphOutliner doesn't
        // examine for edges.
        var margin = (int)MathF.Ceiling(outline) + 1;
        int left = (int)MathF.Floor(bounds[0].Left) - margin,
            top = (int)MathF.Floor(bounds[0].Top) - margin;
        // The additional column leaves room for the shift, which the bounds don't include. Bounds
        // from 0.6 to 9.3 with an outline of 1.5 give margin 3, left -3 and width 17.
        int width = (int)MathF.Ceiling(bounds[0].Right) + margin + 1 - left,
            height = (int)MathF.Ceiling(bounds[0].Bottom) + margin - top;
        Reserve(width, height);
        // Moves the bitmap's corner to 0, 0: with left -3 and top -12 the glyph's origin lies at x
        // = 3 plus the shift, on row 12.
        _blobs.AddPositionedRun([glyph], _font, [new SKPoint(shift - left, -top)]);
        using (var blob = _blobs.Build()!)
            _canvas.DrawText(blob, 0, 0, _paint);

        var pixels = into.Resize(width, height, left, -top);
        MovePixels(pixels, width, height);
        // Widen expects rows without padding, which the copy has and the scratch bitmap may not.
        if (outline > 0)
            _outliner.Widen(MemoryMarshal.Cast<byte, uint>(pixels), width, height, outline);
    }

    private static SKBitmap CreateBitmap(int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        return bitmap;
    }

    private void Reserve(int width, int height)
    {
        if (width <= _bitmap.Width && height <= _bitmap.Height)
            return;
        // Neither side shrinks: 200 x 300 on 256 x 256 gives 256 x 300. Nothing is copied over, as
        // the old bitmap is clear at this point.
        var larger = CreateBitmap(Math.Max(width, _bitmap.Width), Math.Max(height, _bitmap.Height));
        // The canvas draws into the bitmap, so it goes first.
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
            // Source rows are RowBytes apart, target rows exactly width * 4. Clearing this part is
            // enough only while the glyph stays within the measured size.
            var row = drawn.Slice(y * stride, width * 4);
            row.CopyTo(to[(y * width * 4)..]);
            row.Clear();
        }
    }
}
