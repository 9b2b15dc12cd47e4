using System.Runtime.InteropServices;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// The shared atlas pages. Sprites are shelf-packed with their border texels extruded, so that a stretched sprite doesn't fade at its
/// edges, and have two mipmap levels. Pages are added up to a limit; then all are cleared.
/// </summary>
internal sealed class Pages : IDisposable
{
    /// <summary>Two sprites of 1024 texels fit beside each other.</summary>
    public const int Size = 2080;

    /// <summary>The extruded texels on each side.</summary>
    private const int Frame = 2;

    /// <summary>Enough for most scenes: adding layers later copies all pages, which takes longer than a frame.</summary>
    private const int FirstLayers = 4;

    private readonly int _most;
    private readonly ArrayTexture _texture;
    private readonly List<Page> _pages = [new Page()];
    private byte[] _framed = [],
        _halved = [];
    private bool _isFull;

    public Pages(int most = 16)
    {
        _most = most;
        _texture = new ArrayTexture(Size, Size, Math.Min(most, FirstLayers), true, 3);
    }

    private sealed class Page
    {
        public readonly List<(int Y, int Height, int Used)> Shelves = [];
        public int Sprites;
    }

    public int Version { get; private set; } = 1;
    public int Count => _pages.Count;

    public void Bind() => _texture.Bind();

    /// <summary>Clears the pages at the next frame if more than one is in use.</summary>
    public void Trim() => _isFull |= Count > 1;

    /// <summary>Clears all pages if an upload did not fit.</summary>
    public void BeginFrame()
    {
        if (!_isFull)
            return;
        _isFull = false;
        Version++;
        _pages.Clear();
        _pages.Add(new Page());
    }

    public Region Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        int fullWidth = Outer(width),
            fullHeight = Outer(height);
        if (_isFull || width <= 0 || height <= 0 || fullWidth > Size || fullHeight > Size)
            return default;
        if (!FindPlace(fullWidth, fullHeight, out var number, out var x, out var y))
        {
            _isFull = true;
            return default;
        }
        _pages[number].Sprites++;
        Surround(pixels, width, height, fullWidth, fullHeight);
        _texture.Write(_framed, x, y, number, fullWidth, fullHeight);
        for (var level = 1; level < 3; level++)
        {
            Halve(fullWidth >> level, fullHeight >> level);
            _texture.Write(_framed, x >> level, y >> level, number, fullWidth >> level, fullHeight >> level, level);
        }
        return new Region(number, x + Frame, y + Frame, width, height);
    }

    /// <summary>A page can be filled again once nothing on it is used any more.</summary>
    public void Free(in Region region)
    {
        var page = _pages[region.Page];
        if (page.Sprites > 0 && --page.Sprites == 0)
            page.Shelves.Clear();
    }

    public void Dispose() => _texture.Dispose();

    private bool FindPlace(int width, int height, out int number, out int x, out int y)
    {
        for (number = 0; ; number++)
        {
            if (number == _pages.Count)
            {
                if (number == _most)
                    break;
                _pages.Add(new Page());
                if (number == _texture.Layers)
                    _texture.Grow(Math.Min(_texture.Layers * 2, _most));
            }
            if (FindPlace(_pages[number].Shelves, width, height, out x, out y))
                return true;
        }
        x = 0;
        y = 0;
        return false;
    }

    /// <summary>The lowest shelf that the sprite fits on without wasting much of it, else a new shelf.</summary>
    private static bool FindPlace(List<(int Y, int Height, int Used)> shelves, int width, int height, out int x, out int y)
    {
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
        {
            var (_, room, used) = shelves[i];
            if (height <= room && room <= height * 4 / 3 + 4 && used + width <= Size && (best < 0 || room < shelves[best].Height))
                best = i;
        }
        if (best < 0)
        {
            var top = shelves.Count == 0 ? 0 : shelves[^1].Y + shelves[^1].Height;
            if (top + height > Size)
            {
                x = 0;
                y = 0;
                return false;
            }
            best = shelves.Count;
            shelves.Add((top, height, 0));
        }
        x = shelves[best].Used;
        y = shelves[best].Y;
        shelves[best] = shelves[best] with { Used = x + width };
        return true;
    }

    /// <summary>A side's length with its padding, rounded up to a multiple of four for the mipmaps.</summary>
    private static int Outer(int side) => (side + 2 * Frame + 3) & ~3;

    private void Surround(ReadOnlySpan<byte> pixels, int width, int height, int fullWidth, int fullHeight)
    {
        var length = fullWidth * fullHeight * 4;
        if (_framed.Length < length)
        {
            _framed = new byte[length];
            _halved = new byte[length / 4];
        }
        var from = MemoryMarshal.Cast<byte, uint>(pixels);
        var to = MemoryMarshal.Cast<byte, uint>(_framed.AsSpan());
        for (var y = 0; y < fullHeight; y++)
        {
            var source = from.Slice(Math.Clamp(y - Frame, 0, height - 1) * width, width);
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
