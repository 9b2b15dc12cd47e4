using Brightoak.Art;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>Rows of colours, from dark to light, that recolour a whole character.</summary>
internal static class ColorRows
{
    private const int Length = 256;

    private static readonly (string Name, uint[] Colors)[] s_rows =
    [
        ("gold", [0x4A2420, 0xC0701C, 0xFFBE34, 0xFFE98A, 0xFFFFF0]),
        ("ice", [0x1E2A52, 0x3A6EA8, 0x7CC4EE, 0xC8F2FF, 0xFFFFFF]),
        ("night", [0x14101E, 0x33284E, 0x5C4A8C, 0xA284D8, 0xF0DCFF]),
        ("stone", [0x221E2C, 0x5A566A, 0x95929F, 0xC8C6CE, 0xFAFAF6]),
    ];

    public static void Register()
    {
        foreach (var (name, colors) in s_rows)
            Catalogue.Add("ColorRows/" + name, () => ArtCatalogue.ToSprite(Draw(colors), name));
    }

    private static Bitmap Draw(uint[] colors) =>
        Bitmap.Paint(
            Length,
            1,
            canvas =>
            {
                var colorsOfRow = colors.Select(static c => Pen.Hex(c)).ToArray();
                using var shader = SKShader.CreateLinearGradient(
                    new SKPoint(0, 0),
                    new SKPoint(Length, 0),
                    colorsOfRow,
                    SKShaderTileMode.Clamp
                );
                using var paint = new SKPaint { Shader = shader };
                canvas.DrawRect(0, 0, Length, 1, paint);
            }
        );
}
