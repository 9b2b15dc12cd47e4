using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>A cached bitmap, whose pixels stay compressed.</summary>
internal sealed class PackedBitmap(int width, int height, PackedPixels packed) : Bitmap(width, height, packed.Unpack)
{
    public PackedPixels Packed { get; } = packed;
}
