namespace Brightoak.Engine;

/// <summary>A glyph's premultiplied pixels, top row first, in a buffer that is reused for the next glyph.</summary>
public sealed class GlyphBitmap
{
    private byte[] _bytes = new byte[64 * 64 * 4];

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The first column, in pixels right of the letter's start.</summary>
    public int Left { get; private set; }

    /// <summary>The uppermost row, in pixels above the baseline.</summary>
    public int Top { get; private set; }

    public Span<byte> Pixels => _bytes.AsSpan(0, Width * Height * 4);

    /// <summary>Sets the bitmap's bounds and returns its cleared pixels.</summary>
    public Span<byte> Resize(int width, int height, int left, int top)
    {
        Width = width;
        Height = height;
        Left = left;
        Top = top;
        if (_bytes.Length < width * height * 4)
            _bytes = new byte[width * height * 4];
        Pixels.Clear();
        return Pixels;
    }
}
