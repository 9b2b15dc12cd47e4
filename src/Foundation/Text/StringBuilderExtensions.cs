/*
 * Formats each number into the buffer StringTools shares and copies the characters into the
 * builder at once, before another formatting call can overwrite them.
 */
using System.Text;

namespace Morrowen.Utils.Runtime.Extensions;

/// <summary>Appends numbers that are rewritten each frame, without allocating.</summary>
public static class StringBuilderExtensions
{
    public static StringBuilder AppendNoAlloc(this StringBuilder sb, long n)
    {
        var (buffer, length) = StringTools.IntegerToSharedCharArray(n);
        return sb.Append(buffer, 0, length);
    }

    /// <summary>
    /// decimalAt counts from the start of the appended characters: 1.5 with decimalAt 4 adds three
    /// spaces first.
    /// </summary>
    public static StringBuilder AppendNoAlloc(this StringBuilder sb, float n, int decimalPlaces, int decimalAt)
    {
        var (buffer, length) = StringTools.FloatToSharedCharArray(n, decimalPlaces, decimalAt);
        return sb.Append(buffer, 0, length);
    }
}
