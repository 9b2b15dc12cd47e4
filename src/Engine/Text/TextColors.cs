/*
 * Turns a written colour into a Color32. TryParse decodes hexadecimal digits itself and hands text
 * without a leading "#" to TryFind, which searches a fixed table. Bad input gives false and a
 * default colour instead of an exception.
 */
using System.Globalization;

namespace Brightoak.Engine;

/// <summary>Colours as they are written in texts.</summary>
public static class TextColors
{
    private static readonly (string Name, Color32 Color)[] s_names =
    [
        ("white", new(255, 255, 255)),
        ("black", new(0, 0, 0)),
        ("red", new(255, 0, 0)),
        ("green", new(0, 128, 0)),
        ("blue", new(0, 0, 255)),
        ("yellow", new(255, 235, 4)),
        ("orange", new(255, 128, 0)),
        ("purple", new(160, 32, 240)),
        ("grey", new(128, 128, 128)),
        ("gray", new(128, 128, 128)),
        ("lightblue", new(173, 216, 230)),
        ("cyan", new(0, 255, 255)),
        ("magenta", new(255, 0, 255)),
        ("lime", new(0, 255, 0)),
        ("brown", new(165, 42, 42)),
        ("silver", new(192, 192, 192)),
        ("maroon", new(128, 0, 0)),
        ("navy", new(0, 0, 128)),
        ("olive", new(128, 128, 0)),
        ("teal", new(0, 128, 128)),
    ];

    /// <summary>Reads "#" and three, four, six or eight digits, or a name.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color32 color)
    {
        color = default;
        if (!text.StartsWith("#"))
            return TryFind(text, out color);
        var digits = text[1..];
        // The length check comes first, so at most eight digits are parsed and the value fits a
        // uint. Signs and spaces are refused.
        if (
            digits.Length is not (3 or 4 or 6 or 8)
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)
        )
            return false;
        if (digits.Length <= 4)
        {
            // Appends an opaque alpha digit, so "#f80" becomes 0xF80F and shares the four-digit
            // path.
            if (digits.Length == 3)
                value = value << 4 | 15;
            color = new Color32(Double(value >> 12), Double(value >> 8), Double(value >> 4), Double(value));
            return true;
        }
        // Likewise a full alpha byte: "#ff8000" becomes 0xFF8000FF.
        if (digits.Length == 6)
            value = value << 8 | 255;
        color = new Color32((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    /// <summary>
    /// Multiplying by 17 repeats the digit, so 8 gives 0x88 and 15 gives 255. The mask drops higher
    /// digits left by the caller's shift.
    /// </summary>
    private static byte Double(uint digit) => (byte)((digit & 15) * 17);

    private static bool TryFind(ReadOnlySpan<char> name, out Color32 color)
    {
        foreach (var (known, value) in s_names)
        {
            // Case is ignored but spaces are not trimmed, so " red" fails.
            if (!name.Equals(known, StringComparison.OrdinalIgnoreCase))
                continue;
            color = value;
            return true;
        }
        color = default;
        return false;
    }
}
