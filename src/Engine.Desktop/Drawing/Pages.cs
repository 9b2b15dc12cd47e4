using System.Runtime.InteropServices;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// The shared atlas pages. Sprites are packed with their border texels extruded, so that a stretched sprite doesn't fade at its
/// edges, and have two mipmap levels. Pages are added up to a limit; then all are cleared.
/// </summary>
internal sealed class Pages : IDisposable
{
    /// <summary>Two sprites of 1024 texels fit beside each other.</summary>
    public const int Size = 2080;

    /// <summary>The extruded texels on each side.</summary>
    private const int Frame = 2;

    /// <summary>Enough for most scenes: adding layers later copies all pages, which takes longer than a frame.</summary>
    private const int FirstLayers = 5;

    private const int AddedLayers = 2;

    /// <summary>Sprites are padded, downsampled and uploaded in bands of this many rows, which keeps the buffers small.</summary>
    private const int BandRows = 64;

    private const int Levels = 3;

    private readonly int _most;
    private ArrayTexture _texture;
    private int _reserved;
    private readonly PagePacker _packer = new(Size);
    private byte[] _framed = new byte[Size * BandRows * 4],
        _halved = new byte[Size * BandRows * 4];
    private bool _isFull;

    public Pages(int most = 16)
    {
        _most = most;
        _texture = new ArrayTexture(Size, Size, Math.Min(most, FirstLayers), true, Levels);
    }

    public int Version { get; private set; } = 1;
    public int Count => _packer.PageCount;

    public void Bind() => _texture.Bind();

    /// <summary>Clears the pages at the next frame if more than one is in use.</summary>
    public void Trim() => _isFull |= Count > 1;

    /// <summary>Reallocates and clears the pages at the next frame if there is room for fewer than this.</summary>
    public void Reserve(int count)
    {
        _reserved = Math.Min(count, _most);
        _isFull |= _reserved > _texture.Layers;
    }

    /// <summary>Clears all pages if an upload did not fit.</summary>
    public void BeginFrame()
    {
        if (!_isFull)
            return;
        _isFull = false;
        Version++;
        _packer.Clear();
        if (_reserved <= _texture.Layers)
            return;
        _texture.Dispose();
        _texture = new ArrayTexture(Size, Size, _reserved, true, Levels);
    }

    public Region Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        int fullWidth = Outer(width),
            fullHeight = Outer(height);
        if (_isFull || width <= 0 || height <= 0 || fullWidth > Size || fullHeight > Size)
            return default;
        if (!_packer.TryTake(fullWidth, fullHeight, out var place) && !(TryAddPage() && _packer.TryTake(fullWidth, fullHeight, out place)))
        {
            _isFull = true;
            return default;
        }

        for (var top = 0; top < fullHeight; top += BandRows)
        {
            var rows = Math.Min(BandRows, fullHeight - top);
            Surround(pixels, width, height, top, rows);
            for (var level = 0; level < Levels; level++)
            {
                if (level > 0)
                    Halve(fullWidth >> level, rows >> level);
                _texture.Write(_framed, place.X >> level, (place.Y + top) >> level, place.Page, fullWidth >> level, rows >> level, level);
            }
        }
        return new Region(place.Page, place.X + Frame, place.Y + Frame, width, height);
    }

    public void Free(in Region region) =>
        _packer.Return(new Region(region.Page, region.X - Frame, region.Y - Frame, Outer(region.Width), Outer(region.Height)));

    public void Dispose() => _texture.Dispose();

    private bool TryAddPage()
    {
        if (Count == _most)
            return false;
        if (Count == _texture.Layers)
            _texture.Grow(Math.Min(Count + AddedLayers, _most));
        _packer.AddPage();
        return true;
    }

    /// <summary>A side's length with its padding, rounded up to a multiple of four for the mipmaps.</summary>
    private static int Outer(int side) => (side + 2 * Frame + 3) & ~3;

    /// <summary>Copies a band of rows with the extruded border.</summary>
    private void Surround(ReadOnlySpan<byte> pixels, int width, int height, int top, int rows)
    {
        var fullWidth = Outer(width);
        var from = MemoryMarshal.Cast<byte, uint>(pixels);
        var to = MemoryMarshal.Cast<byte, uint>(_framed.AsSpan());
        for (var y = 0; y < rows; y++)
        {
            var source = from.Slice(Math.Clamp(top + y - Frame, 0, height - 1) * width, width);
            var row = to.Slice(y * fullWidth, fullWidth);
            row[..Frame].Fill(source[0]);
            source.CopyTo(row[Frame..]);
            row[(Frame + width)..].Fill(source[^1]);
        }
    }

    /// <summary>Computes the next mipmap level in place, at the given size; each texel is the mean of four.</summary>
    private void Halve(int width, int height)
    {
        var from = MemoryMarshal.Cast<byte, uint>(_framed.AsSpan());
        var to = MemoryMarshal.Cast<byte, uint>(_halved.AsSpan());
        for (var y = 0; y < height; y++)
        {
            ReadOnlySpan<uint> upper = from.Slice(y * 4 * width, width * 2),
                lower = from.Slice((y * 4 + 2) * width, width * 2);
            var row = to.Slice(y * width, width);
            for (var x = 0; x < row.Length; x++)
            {
                uint a = upper[x * 2],
                    b = upper[x * 2 + 1],
                    c = lower[x * 2],
                    d = lower[x * 2 + 1];
                // Four channels at once: the first two means are rounded up, the last one down.
                uint above = (a | b) - ((a ^ b) >> 1 & 0x7F7F7F7F),
                    below = (c | d) - ((c ^ d) >> 1 & 0x7F7F7F7F);
                row[x] = (above & below) + ((above ^ below) >> 1 & 0x7F7F7F7F);
            }
        }
        (_framed, _halved) = (_halved, _framed);
    }
}
