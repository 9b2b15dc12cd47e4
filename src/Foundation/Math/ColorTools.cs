using System.Globalization;

public static class ColorTools
{
    public static readonly Color32 Black = new(0, 0, 0);
    public static readonly Color32 White = new(255, 255, 255);

    /// <summary>Reads a number written as 0xAARRGGBB.</summary>
    public static Color32 FromHex(uint col) => new((byte)(col >> 16), (byte)(col >> 8), (byte)col, (byte)(col >> 24));

    public static Color32 FromRgba(byte r, byte g, byte b, byte a) => new(r, g, b, a);

    /// <summary>Channels from 0 to 1 are cut, not rounded, to whole steps.</summary>
    public static Color32 FromRgba(float r, float g, float b, float a) => new(Step(r), Step(g), Step(b), Step(a));

    public static Color ColorFromString(string? txt) => ColorFromString(txt, Color.Black);

    /// <summary>Reads "#" and three, four, six or eight hexadecimal digits; anything else gives the fallback.</summary>
    public static Color ColorFromString(string? txt, Color fallback)
    {
        if (txt is not ['#', .. var digits]) return fallback;
        if (!uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return fallback;
        return digits.Length switch
        {
            3 => FromDigits(value << 4 | 15),
            4 => FromDigits(value),
            6 => FromBytes(value << 8 | 255),
            8 => FromBytes(value),
            _ => fallback,
        };
    }

    private static byte Step(float channel) => unchecked((byte)(int)(channel * 255));
    private static Color FromBytes(uint rgba) => new Color32((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);
    private static Color FromDigits(uint rgba) => new Color32(Twice(rgba >> 12), Twice(rgba >> 8), Twice(rgba >> 4), Twice(rgba));
    private static byte Twice(uint digit) => (byte)((digit & 15) * 17);
}
