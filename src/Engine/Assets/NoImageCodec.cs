namespace Brightoak.Engine;

/// <summary>The headless codec: images have a size but no pixels.</summary>
public sealed class NoImageCodec : IImageCodec
{
    public byte[]? Decode(ReadOnlySpan<byte> encoded, out int width, out int height) =>
        ImageHeader.TryReadSize(encoded, out width, out height) ? new byte[width * height * 4] : null;

    public byte[] EncodePng(ReadOnlySpan<byte> pixels, int width, int height) => [];

    public byte[] EncodeJpeg(ReadOnlySpan<byte> pixels, int width, int height, int quality) => [];
}
