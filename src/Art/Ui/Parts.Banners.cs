using SkiaSharp;

namespace Brightoak.Art;

// The pieces of the banners over a battle. Skeletons draw plain quads, so the ribbons come whole instead of in slices.
internal static partial class Parts
{
    private static void AddBanners(Dictionary<string, Func<Bitmap>> all)
    {
        foreach (var tone in s_colors)
            all[$"signpost_{tone.Name}"] = () => Bitmap.Paint(820, 200, c => Ribbon(c, 410, 12, 570, 126, tone.Body));
        for (var number = 1; number <= 20; number++)
        {
            var text = $"{number}";
            all[$"signpost_number_{text}"] = () => TitleLetters.Write(text, 240, 0xFFF3A0, 0xFFB52E);
        }
        all["signpost_burst"] = () => Bitmap.Paint(512, 512, Burst);
        all["signpost_glow"] = () => Bitmap.Paint(256, 256, c => Pen.Glow(c, 128, 128, 128, SKColors.White));
        all["signal"] = () => Bitmap.Paint(128, 128, Signal);
    }

    /// <summary>Twelve rays, so a turn by 30 degrees loops.</summary>
    private static void Burst(SKCanvas canvas)
    {
        using var fade = SKShader.CreateRadialGradient(
            new SKPoint(256, 256),
            254,
            [SKColors.White, SKColors.White.WithAlpha(150), SKColors.White.WithAlpha(0)],
            SKShaderTileMode.Clamp
        );
        for (var ray = 0; ray < 12; ray++)
        {
            Pen.Shape(canvas, "M256 256L222 0H290Z", SKColors.White, 0, fade);
            canvas.RotateDegrees(30, 256, 256);
        }
    }

    private static void Signal(SKCanvas canvas)
    {
        const string Arcs = "M16 52Q64 8 112 52M36 74Q64 48 92 74M63 100H65";
        Pen.Line(canvas, Arcs, Pen.Ink, 24);
        Pen.Line(canvas, Arcs, SKColors.White, 14);
    }
}
