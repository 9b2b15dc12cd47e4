/*
 * Builds the sample's landscape from tiles and scenery when it wakes, and keeps the figures so
 * that the menu can make them perform. OnWake lays the ground tile by tile, then the bridge, the
 * scenery with its shadows, and the figures. Everything but the figures goes through Put, which
 * turns a place counted from the upper left into the world's coordinates with PlaceOf. Sorting
 * orders stack the layers: grass -5, paths, water and flowers -4, the bridge -3, shadows -2 and
 * scenery 0.
 */
namespace Brightoak.Desktop.Sample;

/// <summary>Grass, a brook and a path with trees, and the figures that walk about.</summary>
public sealed class Meadow : Component
{
    /// <summary>
    /// 12 columns of 64 give 768, the width the sample is laid out for. The corner rows below need
    /// one more of each, 13 letters in 23 rows, because a tile reads the corners on all its sides.
    /// </summary>
    private const int Tile = 64,
        Columns = 12,
        Rows = 22;

    /// <summary>Ground and scenery are drawn finer than figures.</summary>
    private const float Shrink = 64f / 96;

    /// <summary>Corners of tiles: 'p' path, 'w' water.</summary>
    private static readonly string[] s_corners =
    [
        ".....ppp.....",
        ".....ppp.....",
        ".....ppp.....",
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
        "....ppp......",
        "....ppp......",
        "....ppp......",
        "....ppp......",
        "....ppp......",
    ];

    private static readonly (string Name, float X, float Y)[] s_things =
    [
        ("oak_1", 60, 180),
        ("pine_1", 150, 300),
        ("pine_2", 700, 190),
        ("oak_2", 640, 300),
        ("rock_1", 60, 322),
        ("bush_berries", 716, 620),
        ("pine_3", 40, 560),
        ("oak_3", 112, 630),
        ("oak_4", 696, 850),
        ("rock_2", 652, 735),
        ("bush_1", 726, 960),
        ("bush_flowers", 52, 760),
        ("torch", 480, 318),
        ("torch", 296, 318),
        ("oak_1", 40, 960),
        ("pine_4", 722, 1120),
    ];

    /// <summary>
    /// The order matters: OnWake makes the first five friends, and the menu picks figures by their
    /// index.
    /// </summary>
    private static readonly string[] s_figures =
    [
        "Otho",
        "Raol",
        "Adaline",
        "Dagmyr",
        "Raebert",
        "GoblinAxeMan",
        "Troll",
        "SpiderMedium",
        "GoblinWarg",
        "Sceletor",
    ];

    private readonly List<Wanderer> _figures = [];

    public IReadOnlyList<Wanderer> Figures => _figures;

    /// <summary>Lets everybody show what they can.</summary>
    public void Cheer()
    {
        foreach (var figure in _figures)
            figure.Perform(figure.IsFriend ? "Victory" : "Special");
    }

    protected override void OnWake()
    {
        for (var y = 0; y < Rows; y++)
        {
            for (var x = 0; x < Columns; x++)
                Ground(x, y);
        }
        Put("bridge_2", 6 * Tile, 6 * Tile, -3);
        foreach (var (name, x, y) in s_things)
        {
            Put("fx_shadow", x + 6, y, -2).LocalScale = new Vec3(0.7f, 0.7f, 1);
            Put(name, x, y, 0);
        }
        for (var i = 0; i < s_figures.Length; i++)
            _figures.Add(Wanderer.Make(s_figures[i], Transform, i < 5));
    }

    private void Ground(int x, int y)
    {
        Put((x + y) % 2 == 0 ? "grass_a" : "grass_b", (x + 0.5f) * Tile, (y + 0.5f) * Tile, -5);
        foreach (var (letter, kind) in (ReadOnlySpan<(char, string)>)[('p', "path"), ('w', "water")])
        {
            // One bit for each corner, clockwise from the upper left: 1, 2, 4, 8. The tile at x 4,
            // y 0 has path only at its two right corners, 2 + 4, so it shows "path_6". A tile can
            // get both kinds, as at x 5, y 4, with path above (3) and water below (12).
            var corners =
                (s_corners[y][x] == letter ? 1 : 0)
                | (s_corners[y][x + 1] == letter ? 2 : 0)
                | (s_corners[y + 1][x + 1] == letter ? 4 : 0)
                | (s_corners[y + 1][x] == letter ? 8 : 0);
            if (corners > 0)
                Put($"{kind}_{corners}{((x * 7 + y * 3) % 2 == 0 ? "" : "_b")}", (x + 0.5f) * Tile, (y + 0.5f) * Tile, -4);
        }
        // A fixed pattern that looks scattered but is the same on each run. Tile 1, 2 gives 31 +
        // 34 = 65, which 5 divides, and 3 % 4 picks "tuft_light" at 86, 169.
        if ((x * 31 + y * 17) % 5 == 0)
            Put(
                ((x + y) % 4) switch
                {
                    0 => "flower_1",
                    1 => "tuft",
                    2 => "flower_3",
                    _ => "tuft_light",
                },
                x * Tile + 22,
                y * Tile + 41,
                -4
            );
    }

    /// <summary>Places are counted from the upper left, as one reads the rows above.</summary>
    private Transform Put(string picture, float x, float y, int order)
    {
        // The transform is returned so that a caller can change it afterwards, as the shadows do
        // with their scale.
        var drawer = New(picture, Transform).Add<SpriteDrawer>();
        drawer.SortingOrder = order;
        drawer.Transform.LocalScale = new Vec3(Shrink, Shrink, 1);
        drawer.Transform.LocalPosition = PlaceOf(x, y);
        SampleSprites.Show(picture, drawer);
        return drawer.Transform;
    }

    /// <summary>What stands lower on the screen is nearer.</summary>
    internal static Vec3 PlaceOf(float x, float y)
    {
        // The meadow is 1408 high, so y 0 becomes 704 and y 1408 becomes -704. The depth follows
        // with a tiny factor, from 0.0704 to -0.0704, and the camera looks from -100, so lower
        // things are nearer.
        var up = Rows * Tile / 2f - y;
        return new Vec3(x - SampleScene.Width / 2, up, up * 0.0001f);
    }
}
