using Brightoak.Content.Art;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

// Letters of the ground stand at the corners of tiles; the picture of a tile says which of its corners are covered.
public sealed partial class MapCompiler
{
    private const char Water = 'w';
    private static readonly string[] s_decorations =
    [
        "tuft", "tuft", "tuft_light", "tuft_light", "flower_1", "flower_2", "flower_3", "flower_4", "patch_light", "patch_dark", "pebbles",
    ];

    private static readonly (char Letter, string Picture)[] s_grounds = [('s', "stone"), ('p', "path"), (Water, "water")];

    private void AddGround()
    {
        AddTiles("grass", static (x, y) => (x + y) % 2 == 0 ? "grass_a" : "grass_b");
        foreach (var (letter, picture) in s_grounds)
        {
            AddTiles(picture, (x, y) =>
            {
                var variant = (x * 7 + y * 3) % 2 == 0 ? "" : "_b";
                return MaskAt(letter, x, y) is var mask and not 0 ? $"{picture}_{mask}{variant}" : null;
            });
        }
        BlockWater();
    }

    private void AddTiles(string name, Func<int, int, string?> pictureAt)
    {
        var layer = new TileLayer();
        for (var y = 0; y < _source.Height; y++)
        {
            for (var x = 0; x < _source.Width; x++) layer.Tiles.Add(pictureAt(x, y) is { } picture ? GidOf(picture) : 0);
        }
        AddLayer(new LayerOrObjectGroup { Name = name, TileLayer = layer });
    }

    private int MaskAt(char letter, int x, int y) =>
        (_source.Ground[y][x] == letter ? 1 : 0) |
        (_source.Ground[y][x + 1] == letter ? 2 : 0) |
        (_source.Ground[y + 1][x + 1] == letter ? 4 : 0) |
        (_source.Ground[y + 1][x] == letter ? 8 : 0);

    /// <summary>A cell is under water when, weighed by distance, half of the corners around it are.</summary>
    private void BlockWater()
    {
        for (var y = 0; y < _source.Height * CellsPerTile; y++)
        {
            for (var x = 0; x < _source.Width * CellsPerTile; x++)
            {
                var mask = MaskAt(Water, x / CellsPerTile, y / CellsPerTile);
                float right = (x % CellsPerTile + 0.5f) / CellsPerTile, down = (y % CellsPerTile + 0.5f) / CellsPerTile;
                var upper = (mask & 1) * (1 - right) + (mask >> 1 & 1) * right;
                var lower = (mask >> 3 & 1) * (1 - right) + (mask >> 2 & 1) * right;
                _blocked[x, y] = upper * (1 - down) + lower * down > 0.49f;
            }
        }
    }

    /// <summary>Flowers and blades on open grass, always the same for a map.</summary>
    private void Decorate(ObjectGroup decoration, int x, int y)
    {
        if (s_grounds.Any(ground => MaskAt(ground.Letter, x, y) != 0)) return;
        var hash = StableHash.Of($"{_name} {x} {y}");
        if (!hash.Chance("grows", 55)) return;
        var (right, down) = (hash.Pick("x", TileSize), hash.Pick("y", TileSize));
        Put(decoration, hash.Pick<string>("what", s_decorations), x * TileSize + right, y * TileSize + down);
    }
}
