using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A colour of four bytes with straight alpha.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Color32(byte r, byte g, byte b, byte a = 255)
{
    public byte r = r;
    public byte g = g;
    public byte b = b;
    public byte a = a;

    /// <summary>Channels are clamped to 0..1 and rounded to the nearest step.</summary>
    public static implicit operator Color32(Color c) => new(Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a));

    private static byte Byte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0f, 1f) * 255f);
}
