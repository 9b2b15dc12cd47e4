/*
 * Reads width and height from the header of a PNG or JPEG. TryReadSize picks the parser by
 * signature and then checks the range; the parsers return false if the data ends too early.
 */
using System.Buffers.Binary;

namespace Brightoak.Engine;

/// <summary>Finds out how large an encoded image is without decoding it.</summary>
public static class ImageHeader
{
    public static bool TryReadSize(ReadOnlySpan<byte> encoded, out int width, out int height)
    {
        width = 0;
        height = 0;
        var found = encoded.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P', (byte)'N', (byte)'G'])
            ? ReadPng(encoded, ref width, ref height)
            : encoded.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]) && ReadJpeg(encoded, ref width, ref height);
        // Sizes from 1 to 16384 pass. The upper limit also keeps width * height * 4 within an int:
        // 16384 * 16384 * 4 is 1,073,741,824.
        return found && width is > 0 and <= 16384 && height is > 0 and <= 16384;
    }

    private static bool ReadPng(ReadOnlySpan<byte> data, ref int width, ref int height)
    {
        if (data.Length < 24)
            return false;
        width = BinaryPrimitives.ReadInt32BigEndian(data[16..]);
        height = BinaryPrimitives.ReadInt32BigEndian(data[20..]);
        return true;
    }

    /// <summary>Skips segments up to the start-of-frame marker.</summary>
    private static bool ReadJpeg(ReadOnlySpan<byte> data, ref int width, ref int height)
    {
        for (var at = 2; at + 9 <= data.Length && data[at] == 0xFF; )
        {
            var kind = data[at + 1];
            if (kind is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
            {
                height = BinaryPrimitives.ReadUInt16BigEndian(data[(at + 5)..]);
                width = BinaryPrimitives.ReadUInt16BigEndian(data[(at + 7)..]);
                return true;
            }
            // The length counts its own two bytes but not the marker, hence the 2: a segment at 2
            // with length 16 leads to 20. A second 0xFF is padding and is skipped alone.
            at += kind == 0xFF ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(data[(at + 2)..]);
        }
        return false;
    }
}
