public static class ColorTools
{
    public static readonly Color32 Black = new(0, 0, 0);
    public static readonly Color32 White = new(255, 255, 255);

    /// <summary>Reads a number written as 0xAARRGGBB.</summary>
    public static Color32 FromHex(uint col) => new((byte)(col >> 16), (byte)(col >> 8), (byte)col, (byte)(col >> 24));

    public static Color32 FromRgba(byte r, byte g, byte b, byte a) => new(r, g, b, a);

    /// <summary>Channels from 0 to 1 are truncated, not rounded, to whole steps.</summary>
    public static Color32 FromRgba(float r, float g, float b, float a) => new(Step(r), Step(g), Step(b), Step(a));

    public static Color ColorFromString(string? txt) => ColorFromString(txt, Color.Black);

    /// <summary>Reads a colour as texts write it: "#" and digits, or a name; anything else gives the fallback.</summary>
    public static Color ColorFromString(string? txt, Color fallback) => TextColors.TryParse(txt, out var color) ? color : fallback;

    private static byte Step(float channel) => unchecked((byte)(int)(channel * 255));
}
