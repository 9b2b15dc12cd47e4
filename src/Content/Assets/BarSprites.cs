using Brightoak.Art;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>The sprites of the bars over characters, drawn four times as large as the world shows them.</summary>
internal static class BarSprites
{
    public const string Prefix = "Bars/";

    private const int Fineness = 4;

    private static readonly (string Name, uint Light, uint Body)[] s_tones =
    [
        ("friend", 0xA5E84B, 0x5FC02E),
        ("enemy", 0xFF8A6E, 0xE8483E),
        ("armored", 0xC9BFE8, 0x8478B8),
        ("armor", 0xF2F6FF, 0xA9BCD8),
        ("charge", 0xFFE27A, 0xFBAE24),
        ("flash", 0xFFFFFF, 0xFFFFFF),
    ];

    public static void Register()
    {
        foreach (var (name, light, body) in s_tones)
        {
            Add("front_" + name, 61, 6, (canvas, r) => Fill(canvas, r, light, body));
            Add("thin_" + name, 61, 3, (canvas, r) => Pen.Fill(canvas, r, 5, Pen.Hex(light), Pen.Hex(body)));
            Add("level_" + name, 20, 20, (canvas, r) => LevelBox(canvas, r, light, body));
        }
        Add("back", 65, 10, (canvas, r) => Trough(canvas, r, 18));
        Add("team", 72, 17, (canvas, r) => Outline(canvas, r, 30));
        Add("thin_back", 65, 7, (canvas, r) => Trough(canvas, r, 13));
        Add("divider", 1.5f, 6, (canvas, r) => Pen.Fill(canvas, r, 0, Pen.Ink.WithAlpha(150)));
        Add("glow", 78, 20, (canvas, r) => Pen.Line(canvas, $"M40 {r.MidY}H{r.Right - 40}", Pen.Hex(0xFFE98A), 40, 8));
    }

    private static void Add(string name, float width, float height, Action<SKCanvas, SKRect> paint) =>
        Catalogue.Add(
            Prefix + name,
            () =>
            {
                int w = (int)(width * Fineness),
                    h = (int)(height * Fineness);
                return ArtCatalogue.ToSprite(Bitmap.Paint(w, h, canvas => paint(canvas, new SKRect(0, 0, w, h))), name, Fineness);
            }
        );

    private static void Trough(SKCanvas canvas, SKRect r, float radius)
    {
        Pen.Fill(canvas, r, radius, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, 8), radius - 8, Pen.Hex(0x4A3A66), Pen.Hex(0x65548A));
    }

    /// <summary>White, to take a team's colour.</summary>
    private static void Outline(SKCanvas canvas, SKRect r, float radius)
    {
        Pen.Fill(canvas, r, radius, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, 3), radius - 3, SKColors.White);
    }

    private static void Fill(SKCanvas canvas, SKRect r, uint light, uint body)
    {
        Pen.Fill(canvas, r, 10, Pen.Hex(light), Pen.Hex(body));
        Pen.Fill(canvas, new SKRect(r.Left + 8, r.Top + 4, r.Right - 8, r.Top + 9), 2.5f, SKColors.White.WithAlpha(130));
    }

    private static void LevelBox(SKCanvas canvas, SKRect r, uint light, uint body)
    {
        Pen.Fill(canvas, r, 24, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, 8), 17, Pen.Hex(light), Pen.Hex(body));
    }
}
