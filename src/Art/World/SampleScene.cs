/*
 * Paints a still picture of 768 by 1280 pixels to check by eye whether the images fit together.
 * Ground lays the meadow, the paths, the water and the walls; then Draw puts down the shadows, and
 * last the things and fighters in the order of their Y. Put places each picture by its pivot, so
 * the positions in the tables are the canvas pixels where the pivots land.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>A fight on a meadow, put together from finished images as the game does it, to judge how they go together.</summary>
internal static class SampleScene
{
    /// <summary>
    /// Corners holds one more row and column than there are tiles, 21 rows of 13 letters, as each
    /// tile also reads the letters at x + 1 and y + 1. These sizes and the table must change
    /// together.
    /// </summary>
    private const int Columns = 12;
    private const int Rows = 20;

    /// <summary>Everything is drawn at the size that characters have; ground and scenery are finer and shrink.</summary>
    private const float Shrink = 64f / Tiles.Size;

    /// <summary>Corners of tiles: 'p' path, 's' stone, 'w' water.</summary>
    private static readonly string[] Corners =
    [
        "....sssss....",
        "....sssss....",
        "....sssss....",
        ".....ppp.....",
        ".....ppp.....",
        "wwwwwwwwwwwww",
        "wwwwwwwwwwwww",
        ".....ppp.wwww",
        "....ppp......",
        "...ppppp.....",
        "..ppppppp....",
        "..ppppppp....",
        "..pppppppp...",
        "...pppppp....",
        "....ppppp....",
        "....pppp.....",
        ".....ppp.....",
        "....ppp......",
        "....pp.......",
        "....pp.......",
        "....pp.......",
    ];

    private static readonly (string Name, float X, float Y)[] Things =
    [
        ("oak_1", 50, 160),
        ("pine_1", 140, 318),
        ("pine_2", 716, 150),
        ("oak_2", 652, 312),
        ("rock_1", 60, 322),
        ("bush_berries", 716, 620),
        ("pine_3", 40, 560),
        ("oak_3", 116, 610),
        ("oak_4", 700, 820),
        ("pine_4", 722, 1150),
        ("oak_1", 36, 960),
        ("pine_1", 60, 1130),
        ("rock_2", 652, 735),
        ("rock_3", 640, 1160),
        ("bush_1", 726, 960),
        ("bush_flowers", 52, 760),
        ("torch", 470, 318),
        ("torch", 300, 318),
        ("prop_tower", 232, 236),
        ("prop_tower", 536, 236),
    ];

    private static readonly (string Name, string Pose, int Direction, int Frame, float X, float Y)[] Fighters =
    [
        ("Otho", "Attack", 6, 4, 330, 820),
        ("Adaline", "Special", 5, 4, 176, 772),
        ("Raol", "Attack", 6, 4, 150, 930),
        ("Dagmyr", "Attack", 6, 4, 262, 1040),
        ("Raebert", "Attack", 6, 3, 420, 968),
        ("Troll", "Attack", 3, 2, 486, 800),
        ("GoblinAxeMan", "Death", 3, 1, 524, 950),
        ("Sceletor", "Attack", 3, 3, 590, 1040),
        ("GoblinSpearThrower", "Walk", 3, 2, 634, 852),
        ("GoblinWarg", "Walk", 4, 1, 380, 640),
        ("GoblinKnight", "Walk", 4, 5, 420, 500),
        ("FrostGoblinShaman", "Walk", 4, 2, 352, 420),
        ("SpiderMedium", "Walk", 3, 3, 560, 668),
        ("OldeBeastSlimeMedium", "Walk", 4, 3, 250, 620),
        ("ExplodingBarrel", "Stand", 4, 0, 600, 560),
    ];

    public static Picture Draw() =>
        Picture.Paint(
            Columns * 64,
            Rows * 64,
            canvas =>
            {
                Ground(canvas);
                // Figures wait in this list while the loops below already paint their shadows, so
                // no shadow falls on a figure.
                var items = new List<(float Y, Action Draw)>();
                foreach (var (name, x, y) in Things)
                {
                    var picture = Pictures.Draw(name);
                    Shadow(canvas, x, y, picture.Width * Shrink * 0.42f);
                    items.Add((y, () => Put(canvas, picture, x, y, Shrink, false)));
                }

                foreach (var (name, pose, direction, frame, x, y) in Fighters)
                {
                    var view = Characters.Draw(name)[pose].Directions[direction];
                    Shadow(canvas, x, y, name == "Troll" ? 44 : 28);
                    items.Add((y, () => Put(canvas, view.Frames[frame].Picture, x, y, 1, view.Mirrored)));
                }

                // A smaller Y is further away and is painted first, so nearer figures cover it.
                // Equal values keep their place in the list, as OrderBy is stable: things before
                // fighters.
                foreach (var (_, draw) in items.OrderBy(i => i.Y))
                {
                    draw();
                }
            }
        );

    private static void Ground(SKCanvas canvas)
    {
        for (var y = 0; y < Rows; y++)
        {
            for (var x = 0; x < Columns; x++)
            {
                Put(canvas, Pictures.Draw((x + y) % 2 == 0 ? "grass_a" : "grass_b"), x * 64 + 32, y * 64 + 32, Shrink, false);
            }
        }

        // The first 26 are patches, so that tufts and flowers lie on top of them. Picture and
        // place come from a hash of the index, not from a running generator, so one more at the
        // end leaves the others where they are.
        for (var i = 0; i < 90; i++)
        {
            var hash = StableHash.Of("meadow" + i);
            var name =
                i < 26
                    ? hash.Pick<string>("patch", "patch_light", "patch_dark")
                    : hash.Pick<string>(
                        "decal",
                        "tuft",
                        "tuft_light",
                        "tuft",
                        "tuft_light",
                        "flower_1",
                        "flower_2",
                        "flower_3",
                        "flower_4"
                    );
            Put(canvas, Pictures.Draw(name), hash.Pick("x", Columns * 64), hash.Pick("y", Rows * 64), Shrink, false);
        }

        foreach (var (letter, kind) in (ReadOnlySpan<(char, string)>)[('p', "path"), ('s', "stone"), ('w', "water")])
        {
            for (var y = 0; y < Rows; y++)
            {
                for (var x = 0; x < Columns; x++)
                {
                    // One bit per corner, clockwise from the upper left. Tile x = 4, y = 2 has
                    // stone at both upper corners and path at the lower right, so it gets path_4
                    // and then stone_3 on top. With mask 0 the kind doesn't touch the tile.
                    var mask =
                        (Corners[y][x] == letter ? 1 : 0)
                        | (Corners[y][x + 1] == letter ? 2 : 0)
                        | (Corners[y + 1][x + 1] == letter ? 4 : 0)
                        | (Corners[y + 1][x] == letter ? 8 : 0);
                    if (mask > 0)
                    {
                        // 7x + 3y is even just when x + y is, so the two variants alternate like
                        // the fields of a chessboard.
                        Put(
                            canvas,
                            Pictures.Draw($"{kind}_{mask}{((x * 7 + y * 3) % 2 == 0 ? "" : "_b")}"),
                            x * 64 + 32,
                            y * 64 + 32,
                            Shrink,
                            false
                        );
                    }
                }
            }
        }

        Put(canvas, Pictures.Draw("bridge_2"), 6 * 64, 6 * 64, Shrink, false);
        for (var x = 0; x < Columns; x++)
        {
            // Leaves columns 3 to 8 open between the walls. Piece 10 is 2 + 8, a wall that goes on
            // to the right and the left.
            if (x is < 3 or > 8)
            {
                Put(canvas, Pictures.Draw("wall_10"), x * 64 + 32, 232, Shrink, false);
            }
        }
    }

    /// <summary>
    /// The shadow lies a little to the right and down: a radius of 28 moves it by 5 and 1.4 pixels
    /// and scales its picture to 0.58.
    /// </summary>
    private static void Shadow(SKCanvas canvas, float x, float y, float radius)
    {
        var shadow = Pictures.Draw("fx_shadow");
        Put(canvas, shadow, x + radius * 0.18f, y + radius * 0.05f, radius / 48, false);
    }

    private static void Put(SKCanvas canvas, Picture picture, float x, float y, float scale, bool mirrored)
    {
        using var bitmap = picture.ToBitmap();
        using var image = SKImage.FromBitmap(bitmap);
        canvas.Save();
        canvas.Translate(x, y);
        // A negative x scale mirrors the picture about its pivot, because the image is drawn from
        // minus the pivot; the feet stay at x either way. Moving comes before scaling, so x and y
        // remain canvas pixels.
        canvas.Scale(mirrored ? -scale : scale, scale);
        canvas.DrawImage(image, -picture.Pivot.X, -picture.Pivot.Y, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), null);
        canvas.Restore();
    }
}
