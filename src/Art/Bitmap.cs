using System.Numerics;
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>A drawn image: rows from the top, four bytes (red, green, blue, alpha) a pixel, colours premultiplied by alpha.</summary>
public class Bitmap(int width, int height, Func<byte[]> pixels)
{
    public static readonly Bitmap Empty = new(1, 1, new byte[4]);

    private readonly Action<Span<byte>>? _unpack;

    public Bitmap(int width, int height, byte[] pixels)
        : this(width, height, () => pixels) { }

    /// <param name="unpack">Writes the pixels, each time that they are needed.</param>
    public Bitmap(int width, int height, Action<Span<byte>> unpack)
        : this(
            width,
            height,
            () =>
            {
                var pixels = new byte[width * height * 4];
                unpack(pixels);
                return pixels;
            }
        ) => _unpack = unpack;

    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>A packed bitmap decompresses its pixels on every access.</summary>
    public byte[] Pixels => pixels();

    /// <summary>The point that is placed on the object's position, in pixels from the upper left corner.</summary>
    public Vector2 Pivot { get; init; } = new(width / 2f, height / 2f);

    /// <summary>All zero when the image is stretched as a whole.</summary>
    public SliceBorder Border { get; init; }

    /// <summary>Spares a packed image the array that <see cref="Pixels"/> would allocate.</summary>
    public void CopyTo(Span<byte> target)
    {
        if (_unpack is null)
            Pixels.CopyTo(target);
        else
            _unpack(target);
    }

    internal Bitmap Faded(float alpha) => new(Width, Height, [.. Pixels.Select(p => (byte)(p * alpha))]) { Pivot = Pivot, Border = Border };

    internal Bitmap Cut(int left, int top, int right, int bottom)
    {
        var own = Pixels;
        var cut = new byte[(right - left) * (bottom - top) * 4];
        for (var y = top; y < bottom; y++)
        {
            own.AsSpan((y * Width + left) * 4, (right - left) * 4).CopyTo(cut.AsSpan((y - top) * (right - left) * 4));
        }

        return new Bitmap(right - left, bottom - top, cut) { Pivot = Pivot - new Vector2(left, top) };
    }

    /// <summary>White wherever this image is opaque.</summary>
    public Bitmap AlphaMask() => new(Width, Height, [.. Pixels.Chunk(4).SelectMany(static pixel => Enumerable.Repeat(pixel[3], 4))]);

    public byte[] ToPng()
    {
        using var bitmap = ToBitmap();
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    internal SKBitmap ToBitmap()
    {
        var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        CopyTo(bitmap.GetPixelSpan());
        return bitmap;
    }

    internal static Bitmap Paint(int width, int height, Action<SKCanvas> paint)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            paint(canvas);
        }

        return new Bitmap(width, height, bitmap.GetPixelSpan().ToArray());
    }
}
