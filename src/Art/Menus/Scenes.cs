using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Illustrations put together from the game's own models: story pages, banners, maps and dungeon gates.</summary>
internal static partial class Scenes
{
    private const int Width = 768;
    private const int Height = 1365;

    private static readonly string[] s_friends = ["Raol", "Adaline", "Raebert", "Dagmyr", "Otho"];

    private static Model Standing(string name) => Posed(name, Motion.Stand, 0);

    private static void Backdrop(SKCanvas canvas, string name, uint tint = 0xFFFFFF) => Put(canvas, Backgrounds.Draw(name)!, 0, 0, tint);

    /// <summary>Draws a model with its feet and shadow at a point; the size is that of a hero.</summary>
    private static void Stand(SKCanvas canvas, Model model, float x, float y, float size, float yaw = 0, uint tint = 0xFFFFFF) =>
        Stand(canvas, Render(model, size, yaw), x, y, tint);

    private static void Stand(SKCanvas canvas, Bitmap bitmap, float x, float y, uint tint = 0xFFFFFF)
    {
        using var shadow = new SKPaint { Color = Pen.Ink.WithAlpha(60), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
        canvas.DrawOval(x, y, bitmap.Width * 0.36f, bitmap.Width * 0.09f, shadow);
        Put(canvas, bitmap, x - bitmap.Pivot.X, y - bitmap.Pivot.Y, tint);
    }

    private static Bitmap Render(Model model, float size, float yaw = 0) =>
        Rasterizer.Draw(
            model,
            new View(size * 1.08f, yaw)
            {
                Elevation = 18,
                Outline = Math.Clamp(size / 80, 2, 5),
                InnerLine = Math.Clamp(size / 160, 1, 2.5f),
                Samples = 2,
            }
        );

    private static void Put(SKCanvas canvas, Bitmap bitmap, float left, float top, uint tint)
    {
        using var skBitmap = bitmap.ToBitmap();
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Pen.Hex(tint), SKBlendMode.Modulate) };
        canvas.DrawBitmap(skBitmap, left, top, new SKSamplingOptions(), paint);
    }

    private static void Scatter(SKCanvas canvas, Bitmap bitmap, int count, int top, int bottom, int smallest, int largest)
    {
        var random = new Random(count);
        for (var i = 0; i < count; i++)
        {
            canvas.Save();
            canvas.Translate(random.Next(Width), random.Next(top, bottom));
            canvas.RotateDegrees(random.Next(360));
            Pen.Put(canvas, bitmap, 0, 0, random.Next(smallest, largest));
            canvas.Restore();
        }
    }
}
