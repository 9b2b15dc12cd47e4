/*
 * Makes the moving figures of the menus, and the hub's castle, out of the game's character models.
 * CreateFrames fills a table from frame name to a drawing function once; Names lists its keys, and
 * Draw runs one function, so no frame is painted before it is asked for. Heroes go through
 * DrawHero and the castle through DrawCastle, and both end in Stand, which renders a model and
 * sets its ground point on the canvas. Castle and flag are cut from the same picture, so they must
 * share the same window.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Frames of what moves in the scenery of menus. All frames of one puppet have the same size and the same ground point.</summary>
internal static class Puppets
{
    /// <summary>
    /// Character and motion make up the name, as in puppet_raol_cheer, and the table takes a name
    /// only once. A pair of the two may therefore appear just once in the list.
    /// </summary>
    private sealed record Puppet(string Character, Motion Motion, int Size, float Yaw)
    {
        public string Name => $"puppet_{Character.ToLowerInvariant()}_{(Motion == Motion.Victory ? "cheer" : "stand")}";
    }

    private const int FrameCount = 8;

    /// <summary>The window in which the flag of the hub's castle waves, and its height above the castle's ground point.</summary>
    private const int FlagWidth = 130,
        FlagHeight = 60,
        FlagBottom = 276;

    private const float HubCastleSize = 182;

    private static readonly Puppet[] s_puppets =
    [
        new("Raebert", Motion.Stand, 150, 14),
        new("Adaline", Motion.Stand, 150, 14),
        new("Raol", Motion.Stand, 160, 14),
        new("Dagmyr", Motion.Stand, 160, 14),
        new("Otho", Motion.Stand, 165, 14),
        new("Raol", Motion.Victory, 180, 22),
        new("Adaline", Motion.Victory, 180, -22),
        new("Raebert", Motion.Victory, 200, 13),
        new("Dagmyr", Motion.Victory, 200, -13),
        new("Otho", Motion.Victory, 220, 0),
    ];

    /// <summary>
    /// Must stay below the puppet list, which CreateFrames reads while static fields are still
    /// being set from top to bottom.
    /// </summary>
    private static readonly Dictionary<string, Func<Bitmap>> s_frames = CreateFrames();

    public static IEnumerable<string> Names => s_frames.Keys;

    /// <summary>
    /// Null for an unknown name. Nothing is kept, so each call paints the frame anew.
    /// </summary>
    public static Bitmap? Draw(string name) => s_frames.GetValueOrDefault(name)?.Invoke();

    /// <summary>The hub's castle without its flag, which is a puppet.</summary>
    public static void DrawCastle(SKCanvas canvas, float x, float y)
    {
        canvas.Save();
        // Difference keeps drawing out of the window. It is one row lower in height than the
        // flag's frame, so castle and flag both paint that last row and no gap opens between them.
        canvas.ClipRect(
            SKRect.Create(x - FlagWidth / 2f, y - FlagBottom - FlagHeight, FlagWidth, FlagHeight - 1),
            SKClipOperation.Difference
        );
        DrawCastle(canvas, x, y, 0);
        canvas.Restore();
    }

    private static void DrawCastle(SKCanvas canvas, float x, float y, float time) =>
        Stand(
            canvas,
            "castle",
            Motion.Stand,
            time,
            x,
            y,
            new View(HubCastleSize * 1.08f, -16)
            {
                Elevation = 21,
                Outline = 2.4f,
                InnerLine = 1.3f,
            }
        );

    private static Dictionary<string, Func<Bitmap>> CreateFrames()
    {
        var frames = new Dictionary<string, Func<Bitmap>>();
        for (var i = 0; i < FrameCount; i++)
        {
            // Declared inside the loop so that each function keeps its own time, from 0 to 7/8.
            // Standing figures get 8 frames and cheering ones 5, up to time 0.5.
            var time = (float)i / FrameCount;
            // A hop comes down through the frames of its way up.
            foreach (var puppet in s_puppets.Where(puppet => puppet.Motion == Motion.Stand || i <= FrameCount / 2))
                frames.Add($"{puppet.Name}_{i}", () => DrawHero(puppet, time));
            // With the ground point at (65, 336), far below a canvas of 130 by 60, just the flag's
            // window of the castle falls inside the picture.
            frames.Add(
                $"puppet_flag_{i}",
                () => Bitmap.Paint(FlagWidth, FlagHeight, canvas => DrawCastle(canvas, FlagWidth / 2f, FlagHeight + FlagBottom, time))
            );
        }
        return frames;
    }

    private static Bitmap DrawHero(Puppet puppet, float time)
    {
        // Canvas and ground point depend on this alone: 150 gives 225 by 240 with the ground at
        // (112.5, 207). The design's own size scales only the figure, so tall and short characters
        // stand on the same spot.
        var size = puppet.Size;
        return Bitmap.Paint(
            size * 3 / 2,
            size * 8 / 5,
            canvas =>
            {
                // Kit.Puppet knows how high the ground point lies. A long robe reaches below it.
                var (x, y) = (size * 0.75f, size * 1.38f);
                using var shadow = new SKPaint
                {
                    Color = Pen.Hex(0x2B1D3D, 70),
                    MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6),
                };
                // The shadow is painted before the figure, so that the feet cover it.
                canvas.DrawOval(x, y, size * 0.27f, size * 0.08f, shadow);
                var view = new View(size * 1.08f * CharacterDesigns.For(puppet.Character).Size, puppet.Yaw)
                {
                    Elevation = 20,
                    Outline = size / 90f,
                    InnerLine = size / 170f,
                };
                Stand(canvas, puppet.Character, puppet.Motion, time, x, y, view);
            }
        );
    }

    private static void Stand(SKCanvas canvas, string character, Motion motion, float time, float x, float y, View view)
    {
        var body = Rasterizer.Draw(
            CharacterModels.Build(CharacterDesigns.For(character), new Beat(motion, time)),
            view with
            {
                Samples = 2,
            }
        );
        using var bitmap = body.ToBitmap();
        // Taking off the pivot, the ground point within the rendered body, brings that point to
        // (x, y) whatever the size of the bitmap.
        canvas.DrawBitmap(bitmap, x - body.Pivot.X, y - body.Pivot.Y, new SKSamplingOptions(), null);
    }
}
