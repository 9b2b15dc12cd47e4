/*
 * Draws characters and named images onto large sheets and saves each as a PNG. Write chooses the
 * kind of sheet by name: Movements lays out one character with a row for each pose and direction,
 * and Kit puts all named images in a grid with their names below. Both work in cells of 128 pixels
 * on the same green background.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Writes contact sheets of characters and images, for people who want to look at them.</summary>
public static class ArtSheets
{
    private const int Cell = 128;
    private const int Columns = 12;
    private static readonly SKColor Meadow = Pen.Hex(0x98C859);

    /// <summary>
    /// One sheet for each name. "kit" shows every named image, "scene" a fight on a meadow, any other name a character with all its movements. Returns
    /// the files.
    /// </summary>
    public static IReadOnlyList<string> Write(string folder, IEnumerable<string> names)
    {
        Directory.CreateDirectory(folder);
        var files = new List<string>();
        foreach (var name in names)
        {
            var sheet = name switch
            {
                "kit" => Kit(),
                "scene" => SampleScene.Draw(),
                _ => Movements(name),
            };
            files.Add(Path.Combine(folder, name + ".png"));
            // Replaces a file of the same name from an earlier run.
            File.WriteAllBytes(files[^1], sheet.ToPng());
        }

        return files;
    }

    private static Picture Movements(string name)
    {
        var set = Characters.Draw(name);
        string[] ids = ["Stand", "Walk", "Attack", "Special", "Death", "Victory"];
        // Directions 5 to 7 are mirrored and share their images with others, so they are left out.
        // Six poses in five directions make 30 rows, a sheet 3840 pixels high.
        var rows = ids.SelectMany(id => new[] { 4, 3, 2, 1, 0 }.Select(d => (Id: id, Direction: d))).ToArray();
        return Picture.Paint(
            9 * Cell,
            rows.Length * Cell,
            canvas =>
            {
                canvas.Clear(Meadow);
                for (var y = 0; y < rows.Length; y++)
                {
                    var frames = set[rows[y].Id].Directions[rows[y].Direction].Frames;
                    TitleLetters.Bold(canvas, rows[y].Id, 8, (y + 0.5f) * Cell, 15, 0);
                    for (var x = 0; x < frames.Count; x++)
                    {
                        // The first cell and a half leave room for the title, so frame 0 stands at
                        // x = 192 and frame 7 at 1088 of 1152. The foot point is at four fifths of
                        // the row's height.
                        Place(canvas, frames[x].Picture, (x + 1.5f) * Cell, (y + 0.8f) * Cell);
                    }
                }
            }
        );
    }

    private static Picture Kit()
    {
        var names = Pictures.Names.ToArray();
        var pictures = new Picture[names.Length];
        // Each task writes only its own index, so no lock is needed and the pictures stay in the
        // order of the names.
        Parallel.For(0, names.Length, i => pictures[i] = Pictures.Draw(names[i]));
        return Picture.Paint(
            Columns * Cell,
            (names.Length + Columns - 1) / Columns * (Cell + 18),
            canvas =>
            {
                canvas.Clear(Meadow);
                for (var i = 0; i < names.Length; i++)
                {
                    // The row comes from a whole-number division. Image 13 is in column 1 of row
                    // 1, with its centre at x = 192 and y = 146 + 64 = 210.
                    float x = (i % Columns + 0.5f) * Cell,
                        y = i / Columns * (Cell + 18) + Cell * 0.5f;
                    var longest = Math.Max(pictures[i].Width, pictures[i].Height);
                    // The size is the longer side, capped at 120 pixels to leave a margin in the
                    // cell.
                    Pen.Put(canvas, pictures[i], x, y, MathF.Min(longest, Cell - 8));
                    TitleLetters.Bold(
                        canvas,
                        names[i],
                        x,
                        y + Cell * 0.5f + 10,
                        MathF.Min(10, 10 * Cell * 0.9f / TitleLetters.Measure(names[i], 10))
                    );
                }
            }
        );
    }

    private static void Place(SKCanvas canvas, Picture picture, float x, float y)
    {
        using var bitmap = picture.ToBitmap();
        // Moves the image by its pivot, so that the pivot and not the corner lands on x and y.
        canvas.DrawBitmap(bitmap, x - picture.Pivot.X, y - picture.Pivot.Y, new SKSamplingOptions(), null);
    }
}
