/*
 * Holds the drawing steps that scenes are made of, along with a few story pages. Story picks a
 * page by name and paints it on a canvas of Width by Height. A page sets its models down with
 * Stand, which has Render turn the model into a bitmap, lays a soft shadow and passes the bitmap
 * on to Put for tinting. Backdrop goes through Put as well, and must come first because it would
 * cover what is already there.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Illustrations put together from the game's own models: story pages, banners, maps and dungeon gates.</summary>
internal static partial class Scenes
{
    /// <summary>
    /// The pages write 384 for the middle and place things by plain numbers, so a change here would
    /// not move them along.
    /// </summary>
    private const int Width = 768;
    private const int Height = 1365;

    /// <summary>
    /// The order matters: pages zip these names with their lists of places, so moving a name
    /// changes who stands where.
    /// </summary>
    private static readonly string[] s_friends = ["Raol", "Adaline", "Raebert", "Dagmyr", "Otho"];

    /// <summary>A page of a story. Its lowest quarter lies behind the text.</summary>
    public static Bitmap Story(string name) =>
        Bitmap.Paint(
            Width,
            Height,
            canvas =>
            {
                // A name without a case, null included, gets the oak.
                switch (name)
                {
                    case "falling_leaves":
                        FallingLeaves(canvas);
                        break;
                    case "dark_woods":
                        DarkWoods(canvas);
                        break;
                    case "friends":
                        Friends(canvas);
                        break;
                    default:
                        GreatOak(canvas);
                        break;
                }
            }
        );

    private static void GreatOak(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow");
        Pen.Glow(canvas, 384, 430, 520, Pen.Hex(0xFFF2A0, 230));
        Pen.Put(canvas, Parts.Draw("rays")!, 384, 430, 1150);
        Stand(canvas, Props.BrightOak(), 384, 900, 680);
        Stand(canvas, Props.Bush(2, 0xF0483A), 650, 960, 190);
        Scatter(canvas, Sparks.Draw("star")!, 22, 60, 700, 14, 36);
    }

    private static void FallingLeaves(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow", 0xC89AB4);
        Pen.Glow(canvas, 384, 430, 380, Pen.Hex(0xFFB060, 130));
        Stand(canvas, Props.Oak(0x8A5A3A, 0xA8683A, 0xC07E3C), 384, 900, 680);
        // These lie on the ground; the story's player lets others fall.
        Scatter(canvas, Symbol.Draw("leaf", new Palette(0xF0A02E, 0xFFD868, 0x8A5A2A, 0, 0), 96), 18, 880, 1060, 34, 60);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void DarkWoods(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow", 0x5A54A8);
        Pen.Glow(canvas, 560, 200, 260, Pen.Hex(0xD9D0FF, 170));
        Pen.Fill(canvas, Pen.Box(500, 140, 120, 120), 60, Pen.Hex(0xFFFBE0));
        for (var i = 0; i < 7; i++)
            Stand(canvas, Props.Pine(i), i * 128, 700 + i % 2 * 50, 380 + i % 3 * 50, tint: 0x50508C);
        Pen.Glow(canvas, 384, 800, 380, Pen.Hex(0xB45AE8, 150));
        Stand(canvas, Standing("TrollBrute"), 400, 810, 240, 10, 0xA8A0D0);
        Stand(canvas, Standing("GoblinShaman"), 170, 900, 270, 25, 0xD0C8F0);
        Stand(canvas, Standing("GoblinArcher"), 610, 910, 270, -25, 0xD0C8F0);
        Stand(canvas, Standing("Goblin"), 384, 1000, 330, 0, 0xE8E0FF);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void Friends(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_valley");
        (float X, float Y, float Size)[] places = [(262, 810, 190), (512, 810, 190), (140, 980, 240), (628, 980, 240), (388, 1010, 270)];
        foreach (var (name, (x, y, size)) in s_friends.Zip(places))
            Stand(canvas, Standing(name), x, y, size, (384 - x) / 12);
    }

    private static Model Standing(string name) => Posed(name, Motion.Stand, 0);

    /// <summary>
    /// Put does not scale, so the background must itself be large enough to fill the page.
    /// </summary>
    private static void Backdrop(SKCanvas canvas, string name, uint tint = 0xFFFFFF) => Put(canvas, Backgrounds.Draw(name)!, 0, 0, tint);

    /// <summary>Draws a model with its feet and shadow at a point; the size is that of a hero.</summary>
    private static void Stand(SKCanvas canvas, Model model, float x, float y, float size, float yaw = 0, uint tint = 0xFFFFFF) =>
        Stand(canvas, Render(model, size, yaw), x, y, tint);

    /// <summary>
    /// The shadow is centred on the feet and goes first so that the model covers its middle; a
    /// bitmap 200 wide gets an oval of 144 by 36. Subtracting the pivot brings that point of the
    /// bitmap to x, y.
    /// </summary>
    private static void Stand(SKCanvas canvas, Bitmap bitmap, float x, float y, uint tint = 0xFFFFFF)
    {
        using var shadow = new SKPaint { Color = Pen.Ink.WithAlpha(60), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
        canvas.DrawOval(x, y, bitmap.Width * 0.36f, bitmap.Width * 0.09f, shadow);
        Put(canvas, bitmap, x - bitmap.Pivot.X, y - bitmap.Pivot.Y, tint);
    }

    /// <summary>
    /// Line widths grow with the size but are held within bounds, so that small figures keep
    /// visible lines and large ones don't get heavy: size 130 gives an outline of 2, 300 gives 3.75
    /// and 680 gives 5.
    /// </summary>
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

    /// <summary>
    /// Modulate multiplies each channel by the tint, so white changes nothing and 0x808080 halves
    /// the brightness. Alpha is multiplied too.
    /// </summary>
    private static void Put(SKCanvas canvas, Bitmap bitmap, float left, float top, uint tint)
    {
        using var skBitmap = bitmap.ToBitmap();
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(Pen.Hex(tint), SKBlendMode.Modulate) };
        canvas.DrawBitmap(skBitmap, left, top, new SKSamplingOptions(), paint);
    }

    /// <summary>
    /// The count is also the seed, so a page looks the same each time, but a change of count moves
    /// all the pieces instead of adding one. The upper bounds are excluded, and top must not exceed
    /// bottom or Next throws.
    /// </summary>
    private static void Scatter(SKCanvas canvas, Bitmap bitmap, int count, int top, int bottom, int smallest, int largest)
    {
        var random = new Random(count);
        for (var i = 0; i < count; i++)
        {
            canvas.Save();
            canvas.Translate(random.Next(Width), random.Next(top, bottom));
            // Turning after the move spins the piece about its own spot; the other way round it
            // would swing about the page's corner.
            canvas.RotateDegrees(random.Next(360));
            Pen.Put(canvas, bitmap, 0, 0, random.Next(smallest, largest));
            canvas.Restore();
        }
    }
}
