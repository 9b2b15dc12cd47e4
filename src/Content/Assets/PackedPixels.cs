/*
 * Keeps an image as separately compressed tiles, and unpacks them into one buffer or into a
 * texture each. Write and the constructor both derive the tiles from Cut, so the data holds only a
 * length and the bytes for each, in that order. A change to Cut, Step or the constants therefore
 * makes stored images unreadable. An image of up to LargestWhole pixels is a single tile, which
 * Unpack and CreateTiles treat apart.
 */
using System.IO.Compression;
using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>An image's compressed pixels. A large image is compressed in overlapping tiles, which can be unpacked one by one.</summary>
internal sealed class PackedPixels
{
    private const int LargestWhole = 512 * 512;
    private const int TileSize = 256;
    /// <summary>
    /// Covered reaches this many pixels beyond Shown on each side, except at the borders of the
    /// image.
    /// </summary>
    private const int Overlap = 4;

    private readonly int _width,
        _height;
    private readonly (Area Shown, Area Covered, PackedBytes Packed)[] _tiles;

    /// <summary>In pixels from the upper left corner.</summary>
    private readonly record struct Area(int Left, int Top, int Width, int Height);

    public PackedPixels(ArtReader from, int width, int height)
    {
        _width = width;
        _height = height;
        // The tiles are read right here, one after another, so the reader must stand at the length
        // of the first.
        _tiles = [.. Cut(width, height).Select(tile => (tile.Shown, tile.Covered, ReadTile(from, tile.Covered)))];
    }

    public static void Write(BinaryWriter to, Bitmap bitmap)
    {
        var pixels = bitmap.Pixels;
        foreach (var (_, area) in Cut(bitmap.Width, bitmap.Height))
        {
            var packed = new MemoryStream();
            // The inner block ends before the length is taken, because closing the packer writes
            // out the last compressed bytes. The memory stream is left open for that.
            using (var packer = new BufferedStream(new DeflateStream(packed, CompressionLevel.Fastest, true), 1 << 16))
            {
                for (var y = area.Top; y < area.Top + area.Height; y++)
                    packer.Write(pixels, (y * bitmap.Width + area.Left) * 4, area.Width * 4);
            }
            to.Write((int)packed.Length);
            // The buffer may be longer than its content, so only the counted bytes are written.
            to.Write(packed.GetBuffer(), 0, (int)packed.Length);
        }
    }

    public void Unpack(Span<byte> pixels)
    {
        if (_tiles is [var whole])
        {
            whole.Packed.Inflate(pixels);
            return;
        }
        // Rows are placed at the stride of the whole image. Overlaps are written twice, with the
        // same pixels.
        foreach (var (_, area, packed) in _tiles)
            packed.Inflate(pixels[((area.Top * _width + area.Left) * 4)..], area.Width * 4, _width * 4, area.Height);
    }

    /// <summary>A texture for each tile; none for a small image.</summary>
    public TextureTile[] CreateTiles() =>
        _tiles.Length == 1
            ? []
            :
            [
                .. _tiles.Select(tile => new TextureTile(
                    new Texture(tile.Covered.Width, tile.Covered.Height, pixels => tile.Packed.Inflate(pixels)),
                    ToFractions(tile.Covered),
                    ToFractions(tile.Shown)
                )),
            ];

    private static IEnumerable<(Area Shown, Area Covered)> Cut(int width, int height)
    {
        // An image of 1000 by 600 exceeds the limit of 262144 pixels and gets steps of 252 and
        // 200, so four columns and three rows. The second column shows 252 to 504 and covers 248
        // to 508.
        var (stepX, stepY) = width * height > LargestWhole ? (Step(width), Step(height)) : (width, height);
        for (var y = 0; y < height; y += stepY)
        {
            for (var x = 0; x < width; x += stepX)
                yield return (
                    Clamped(x, y, x + stepX, y + stepY),
                    Clamped(x - Overlap, y - Overlap, x + stepX + Overlap, y + stepY + Overlap)
                );
        }

        Area Clamped(int left, int top, int right, int bottom)
        {
            left = Math.Max(left, 0);
            top = Math.Max(top, 0);
            return new Area(left, top, Math.Min(right, width) - left, Math.Min(bottom, height) - top);
        }
    }

    /// <summary>Divides a side evenly, in multiples of four, so that the mipmaps of neighbours agree.</summary>
    private static int Step(int side)
    {
        var count = (side + TileSize - 1) / TileSize;
        // Rounds the share up to a multiple of four: a side of 1000 needs 4 tiles of 250, which
        // become 252, and the last is left with 244.
        return ((side + count - 1) / count + 3) & ~3;
    }

    private static PackedBytes ReadTile(ArtReader from, Area area)
    {
        var length = from.ReadInt32();
        // Allows somewhat more than the four bytes of a raw pixel, and refuses a damaged length
        // before anything is read by it. DiskStore.TryRead counts this exception as a missing
        // item.
        if (length < 0 || length > area.Width * area.Height * 5 + 64)
            throw new InvalidDataException("an image of no possible length");
        return from.ReadPacked(length);
    }

    /// <summary>
    /// Areas count from the top, fractions from the bottom: in an image 600 high, a tile of 204 at
    /// the top begins at 396 / 600 = 0.66.
    /// </summary>
    private Rect ToFractions(Area area) =>
        new(
            (float)area.Left / _width,
            (float)(_height - area.Top - area.Height) / _height,
            (float)area.Width / _width,
            (float)area.Height / _height
        );
}
