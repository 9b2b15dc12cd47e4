namespace Brightoak.Engine.Desktop;

/// <summary>
/// The shared pages: pictures stand on shelves, each with its border texels repeated once around it, so that a stretched
/// picture doesn't fade at its edges. Pages are added while there is room for them; then they start afresh.
/// </summary>
internal sealed class Pages : IDisposable
{
    /// <summary>Two pictures of 1024 texels fit beside each other.</summary>
    public const int Size = 2080;

    private readonly int _most;
    private readonly ArrayTexture _texture = new(Size, Size, 1, true);
    private readonly List<Page> _pages = [new Page()];
    private byte[] _framed = [];
    private bool _isFull;

    public Pages(int most = 16) => _most = most;

    private sealed class Page
    {
        public readonly List<(int Y, int Height, int Used)> Shelves = [];
        public int Pictures;
    }

    public int Version { get; private set; } = 1;
    public int Count => _pages.Count;

    public void Bind() => _texture.Bind();

    /// <summary>Throws everything out if there was no room for something.</summary>
    public void BeginFrame()
    {
        if (!_isFull) return;
        _isFull = false;
        Version++;
        foreach (var page in _pages) (page.Pictures, _) = (0, page.Shelves.RemoveAll(_ => true));
    }

    public Region Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        if (_isFull || width <= 0 || height <= 0 || width + 2 > Size || height + 2 > Size) return default;
        if (!FindPlace(width + 2, height + 2, out var number, out var x, out var y))
        {
            _isFull = true;
            return default;
        }
        _pages[number].Pictures++;
        _texture.Write(Frame(pixels, width, height), x, y, number, width + 2, height + 2);
        return new Region(number, x + 1, y + 1, width, height);
    }

    /// <summary>A page can be filled anew once nothing on it is used any more.</summary>
    public void Free(in Region region)
    {
        var page = _pages[region.Page];
        if (page.Pictures > 0 && --page.Pictures == 0) page.Shelves.Clear();
    }

    public void Dispose() => _texture.Dispose();

    private bool FindPlace(int width, int height, out int number, out int x, out int y)
    {
        for (number = 0; ; number++)
        {
            if (number == _pages.Count)
            {
                if (number == _most) break;
                _pages.Add(new Page());
                if (number == _texture.Layers) _texture.Grow(Math.Min(_texture.Layers * 2, _most));
            }
            if (FindPlace(_pages[number].Shelves, width, height, out x, out y)) return true;
        }
        (x, y) = (0, 0);
        return false;
    }

    /// <summary>The lowest shelf that the picture fits on without wasting much of it, else a new shelf.</summary>
    private static bool FindPlace(List<(int Y, int Height, int Used)> shelves, int width, int height, out int x, out int y)
    {
        var best = -1;
        for (var i = 0; i < shelves.Count; i++)
        {
            var (_, room, used) = shelves[i];
            if (height <= room && room <= height * 4 / 3 + 4 && used + width <= Size && (best < 0 || room < shelves[best].Height)) best = i;
        }
        if (best < 0)
        {
            var top = shelves.Count == 0 ? 0 : shelves[^1].Y + shelves[^1].Height;
            if (top + height > Size)
            {
                (x, y) = (0, 0);
                return false;
            }
            best = shelves.Count;
            shelves.Add((top, height, 0));
        }
        (x, y) = (shelves[best].Used, shelves[best].Y);
        shelves[best] = shelves[best] with { Used = x + width };
        return true;
    }

    private ReadOnlySpan<byte> Frame(ReadOnlySpan<byte> pixels, int width, int height)
    {
        int row = width * 4, framedRow = row + 8, length = framedRow * (height + 2);
        if (_framed.Length < length) _framed = new byte[Math.Max(length, _framed.Length * 2)];
        for (var y = -1; y <= height; y++)
        {
            var from = pixels.Slice(Math.Clamp(y, 0, height - 1) * row, row);
            var to = _framed.AsSpan((y + 1) * framedRow, framedRow);
            from[..4].CopyTo(to);
            from.CopyTo(to[4..]);
            from[^4..].CopyTo(to[^4..]);
        }
        return _framed.AsSpan(0, length);
    }
}
