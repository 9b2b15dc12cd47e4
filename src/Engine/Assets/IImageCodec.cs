namespace Brightoak.Engine;

/// <summary>Reads and writes encoded images. Pixels are premultiplied RGBA, top row first.</summary>
public interface IImageCodec
{
    /// <summary>The pixels of a PNG or JPEG; null when the data is neither.</summary>
    byte[]? Decode(ReadOnlySpan<byte> encoded, out int width, out int height);
    byte[] EncodePng(ReadOnlySpan<byte> pixels, int width, int height);
    byte[] EncodeJpeg(ReadOnlySpan<byte> pixels, int width, int height, int quality);
}
