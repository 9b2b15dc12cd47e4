using System.Runtime.InteropServices;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// The shared atlas pages. Sprites are packed with their border texels extruded, so that a stretched sprite doesn't fade at its
/// edges, and have two mipmap levels. Pages are added up to a limit; then all are cleared.
/// </summary>
internal sealed class Pages(int most = 16) : IDisposable
{
    public const int Size = 2048;

    /// <summary>The extruded texels on each side.</summary>
    private const int Frame = 2;

    /// <summary>
    /// The first pages are the layers of one texture and share draw calls. Each further page is a texture of its own, because adding a
    /// layer would copy all the others.
    /// </summary>
    private const int Layers = 4;

    /// <summary>Sprites are padded, downsampled and uploaded in bands of this many rows, which keeps the buffers small.</summary>
    private const int BandRows = 64;

    private const int Levels = 3;

    /// <summary>What the first pages take with their mipmaps, and some room for what the driver allocates before them.</summary>
    public const int StartBytes = Size * Size * 4 / 3 * 4 * Layers + (2 << 20);

    private readonly ArrayTexture _layers = new(Size, Size, Layers, true, Levels);
    private readonly List<ArrayTexture> _further = [];
    private readonly PagePacker _packer = new(Size);
    private byte[] _framed = new byte[Size * BandRows * 4],
        _halved = new byte[Size * BandRows * 4];
    private bool _isFull;

    public int Version { get; private set; } = 1;
    public int Count => _packer.PageCount;

    /// <param name="texture">A region's <see cref="Region.Texture"/>.</param>
    public void Bind(int texture) => TextureOf(texture).Bind();

    /// <summary>Clears the pages at the next frame if more than one is in use.</summary>
    public void Trim() => _isFull |= Count > 1;

    /// <summary>Clears all pages if an upload did not fit.</summary>
    public void BeginFrame()
    {
        if (!_isFull)
            return;
        _isFull = false;
        Version++;
        _packer.Clear();
        DisposeFurther();
    }

    public bool HasRoom(int width, int height) => Count < Math.Min(Layers, most) || _packer.HasRoom(Outer(width), Outer(height));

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

        var (texture, layer) = place.Page < Layers ? (0, place.Page) : (Layers - 1 - place.Page, 0);
        for (var top = 0; top < fullHeight; top += BandRows)
        {
            var rows = Math.Min(BandRows, fullHeight - top);
            Surround(pixels, width, height, top, rows);
            for (var level = 0; level < Levels; level++)
            {
                if (level > 0)
                    Halve(fullWidth >> level, rows >> level);
                TextureOf(texture)
                    .Write(_framed, place.X >> level, (place.Y + top) >> level, layer, fullWidth >> level, rows >> level, level);
            }
        }
        return new Region(place.Page, place.X + Frame, place.Y + Frame, width, height) { Texture = texture };
    }

    public void Free(in Region region) =>
        _packer.Return(new Region(region.Page, region.X - Frame, region.Y - Frame, Outer(region.Width), Outer(region.Height)));

    public void Dispose()
    {
        _layers.Dispose();
        DisposeFurther();
    }

    private ArrayTexture TextureOf(int texture) => texture == 0 ? _layers : _further[-texture - 1];

    private void DisposeFurther()
    {
        _further.ForEach(static page => page.Dispose());
        _further.Clear();
    }

    private bool TryAddPage()
    {
        if (Count == most)
            return false;
        if (Count >= Layers)
            _further.Add(new ArrayTexture(Size, Size, 1, true, Levels));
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
