/*
 * Converts between encoded images and RGBA buffers of 4 bytes a pixel, with colours premultiplied
 * by alpha. Decode compares the header's size with the codec's before it allocates the pixels.
 * Both encoders go through Encode, and Info sets the same pixel layout for both directions.
 */
using SkiaSharp;

namespace Brightoak.Engine.Desktop;

/// <summary>Reads and writes PNG and JPEG.</summary>
public sealed class DesktopImageCodec : IImageCodec
{
    public byte[]? Decode(ReadOnlySpan<byte> encoded, out int width, out int height)
    {
        // The size is checked first: a small file may claim a huge image.
        if (!ImageHeader.TryReadSize(encoded, out width, out height))
            return null;
        using var data = SKData.CreateCopy(encoded);
        using var codec = SKCodec.Create(data);
        if (codec is null || codec.Info.Width != width || codec.Info.Height != height)
            return null;
        var pixels = new byte[width * height * 4];
        unsafe
        {
            // Any result but Success gives null, so a truncated file yields no partial picture;
            // width and height still hold the header's size then.
            fixed (byte* p = pixels)
                return codec.GetPixels(Info(width, height), (nint)p) == SKCodecResult.Success ? pixels : null;
        }
    }

    public byte[] EncodePng(ReadOnlySpan<byte> pixels, int width, int height) =>
        Encode(pixels, width, height, SKEncodedImageFormat.Png, 100);

    public byte[] EncodeJpeg(ReadOnlySpan<byte> pixels, int width, int height, int quality) =>
        Encode(pixels, width, height, SKEncodedImageFormat.Jpeg, quality);

    private static unsafe byte[] Encode(ReadOnlySpan<byte> pixels, int width, int height, SKEncodedImageFormat format, int quality)
    {
        // The pixmap points at the caller's pixels without copying them, so they stay pinned until
        // the encoding is done. A 2 x 3 image needs 24 bytes.
        fixed (byte* p = pixels)
        {
            using var map = new SKPixmap(Info(width, height), (nint)p);
            using var data =
                map.Encode(format, quality) ?? throw new InvalidOperationException($"an image of {width} x {height} could not be encoded");
            return data.ToArray();
        }
    }

    private static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
}
