using System.Runtime.Intrinsics;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// Widens a rasterized glyph by stamping a disc on each pixel of its edge. Stroking the glyph's path instead takes ten times as long,
/// which stalls a screen full of new text.
/// </summary>
internal sealed class GlyphOutliner
{
    private const int Opaque = 255;

    private const int Lanes = 8;

    // Holds how far each pixel is inside the disc, in 255ths of a pixel. Adding an edge pixel's coverage gives the outline's coverage.
    private short[] _disc = [];
    private short[] _coverage = [];
    private float _radius;
    private int _reach,
        _discWidth;

    /// <summary>Replaces premultiplied pixels by the white outline and its filling. They must leave room for it on all sides.</summary>
    public void Widen(Span<uint> pixels, int width, int height, float radius)
    {
        PrepareDisc(radius);
        // With a margin, so that no stamp needs clipping.
        var stride = width + _discWidth;
        var length = stride * (height + 2 * _reach);
        if (_coverage.Length < length)
            _coverage = new short[length];
        Array.Clear(_coverage, 0, length);

        for (var y = 1; y < height - 1; y++)
        {
            for (var x = 1; x < width - 1; x++)
            {
                var at = y * width + x;
                var alpha = pixels[at] >> 24;
                if (alpha > 0 && (pixels[at] & pixels[at - 1] & pixels[at + 1] & pixels[at - width] & pixels[at + width]) >> 24 < Opaque)
                    Stamp(y * stride + x, stride, (short)alpha);
            }
        }

        for (var y = 0; y < height; y++)
        {
            var coverage = _coverage.AsSpan((y + _reach) * stride + _reach, width);
            var row = pixels.Slice(y * width, width);
            for (var x = 0; x < row.Length; x++)
                row[x] = Math.Clamp((uint)coverage[x], row[x] >> 24, Opaque) * 0x01010101;
        }
    }

    private void PrepareDisc(float radius)
    {
        if (radius == _radius)
            return;
        _radius = radius;
        _reach = (int)MathF.Ceiling(radius);
        var side = 2 * _reach + 1;
        _discWidth = (side + Lanes - 1) / Lanes * Lanes;
        if (_disc.Length < side * _discWidth)
            _disc = new short[side * _discWidth];
        for (var y = 0; y < side; y++)
        {
            for (var x = 0; x < _discWidth; x++)
                _disc[y * _discWidth + x] = (short)(Math.Clamp(radius - new Vec2(x - _reach, y - _reach).Length, -1, 1) * Opaque);
        }
    }

    private void Stamp(int corner, int stride, short alpha)
    {
        var added = Vector128.Create(alpha);
        for (var y = 0; y <= 2 * _reach; y++)
        {
            for (var x = 0; x < _discWidth; x += Lanes)
            {
                var at = corner + y * stride + x;
                Vector128.Max(Vector128.Create(_coverage, at), Vector128.Create(_disc, y * _discWidth + x) + added).CopyTo(_coverage, at);
            }
        }
    }
}
