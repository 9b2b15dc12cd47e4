/*
 * Lays the ground of a map and scatters small things over it. AddGround adds grass, patches,
 * paths, stone and water in that order and marks the cells that water blocks. MaskAt turns the
 * letters at a tile's corners into four bits; tile layers choose images by this mask, while
 * CoverAt blends it into a share that decides blocking and decoration. Decorate puts up to two
 * things on a tile. Choices are drawn from hashes of the map's name with a position or index, so
 * they repeat at every compilation.
 */
using Brightoak.Art;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

// Letters of the ground stand at the corners of tiles; the image of a tile says which of its corners are covered.
public sealed partial class MapCompiler
{
    private const char Path = 'p',
        Stone = 's',
        Water = 'w';

    /// <summary>Depths of layers. Things lie at 0, and effects on the ground are seen between it and them.</summary>
    private const int Bottom = -2,
        OnGround = -1,
        InAir = 1;

    /// <summary>
    /// Used for landscapes that s_barren does not list. Repeated names raise the odds: tuft holds
    /// three of the eleven places.
    /// </summary>
    private static readonly string[] s_meadow =
    [
        "tuft",
        "tuft",
        "tuft",
        "tuft_light",
        "tuft_light",
        "tuft_light",
        "tuft_thick",
        "clover",
        "clover",
        "fern",
        "mushrooms",
    ];

    /// <summary>What lies on the open ground of the landscapes without flowers.</summary>
    private static readonly Dictionary<Landscape, string[]> s_barren = new()
    {
        [Landscape.Woods] = ["tuft", "tuft", "tuft_light", "tuft_light", "tuft_thick", "clover", "fern", "fern", "mushrooms", "web"],
        [Landscape.Trail] = ["tuft", "tuft", "tuft", "tuft_light", "tuft_light", "tuft_thick", "tuft_thick", "pebbles", "crack"],
        [Landscape.Dungeon] = ["crack", "crack", "crack", "patch_light", "patch_dark", "patch_dark", "pebbles", "bones"],
        [Landscape.Marsh] = ["tuft", "tuft", "tuft_light", "tuft_thick", "tuft_thick", "reeds", "fern", "mushrooms", "bones"],
        [Landscape.Snow] = ["tuft", "tuft_light", "patch_light", "patch_light", "patch_dark", "pebbles"],
        [Landscape.Ashes] = ["crack", "crack", "crack", "patch_dark", "pebbles", "pebbles", "bones"],
        [Landscape.Tower] = ["patch_light", "patch_dark"],
        [Landscape.Keep] = ["tuft", "tuft_light", "tuft_thick", "patch_light", "patch_light", "patch_dark", "pebbles", "bones"],
        [Landscape.Spire] = ["crack", "crack", "tuft_thick", "patch_dark", "pebbles", "bones", "bones", "mushrooms", "web"],
        [Landscape.Grotto] = ["crack", "tuft_thick", "fern", "patch_light", "patch_light", "patch_dark", "pebbles", "pebbles"],
        [Landscape.Storm] = ["tuft", "tuft", "tuft_light", "tuft_thick", "clover", "fern", "mushrooms", "puddle"],
        [Landscape.Blossom] = ["petals", "petals", "petals", "tuft", "tuft_light", "clover", "flower_1", "flower_3"],
        [Landscape.Beach] = ["patch_light", "patch_light", "tuft_thick", "pebbles", "pebbles", "shells", "starfish"],
    };

    /// <summary>What lies on wide paths.</summary>
    private static readonly Dictionary<Landscape, string[]> s_litter = new()
    {
        [Landscape.Storm] = ["puddle", "puddle", "sand_dark", "sand_dark", "pebbles", "tuft_thick"],
        [Landscape.Blossom] = ["petals", "petals", "petals", "sand_light", "sand_dark", "pebbles"],
        [Landscape.Beach] =
        [
            "sand_light",
            "sand_light",
            "sand_light",
            "sand_dark",
            "sand_dark",
            "pebbles",
            "pebbles",
            "pebbles",
            "shells",
            "starfish",
        ],
    };

    private static readonly string[] s_flowers = ["flower_1", "flower_2", "flower_3", "flower_4"];
    /// <summary>
    /// The fallback for wide paths in landscapes that have no entry in s_litter.
    /// </summary>
    private static readonly string[] s_trodden =
    [
        "sand_light",
        "sand_light",
        "sand_dark",
        "sand_dark",
        "pebbles",
        "tuft_light",
        "tuft_thick",
    ];

    /// <summary>
    /// AddGround adds the layers in this order. Path has to come before stone, since DrawnMaskAt
    /// extends it beneath the stone.
    /// </summary>
    private static readonly (char Letter, string Sprite)[] s_grounds = [(Path, "path"), (Stone, "stone"), (Water, "water")];

    private void AddGround()
    {
        AddTiles("grass", static (x, y) => (x + y) % 2 == 0 ? "grass_a" : "grass_b");
        AddPatches();
        foreach (var (letter, spriteName) in s_grounds)
        {
            // A tile without a covered corner gets no image. Otherwise the name is made of ground,
            // mask and variant, such as path_9 followed by what VariantAt returns.
            AddTiles(
                spriteName,
                (x, y) => DrawnMaskAt(letter, x, y) is var mask and not 0 ? $"{spriteName}_{mask}{VariantAt(letter, x, y, mask)}" : null
            );
        }
        BlockWater();
        AddEffects();
    }

    /// <summary>Images that leave nothing to be seen of the ground beneath.</summary>
    private static bool IsWholeTile(string spriteName) =>
        spriteName.StartsWith("grass_")
        || spriteName.Split('_') is [_, "15", ..] && s_grounds.Any(ground => spriteName.StartsWith(ground.Sprite));

    /// <summary>
    /// Adds one entry for each tile, row by row, because a tile's place follows from its index
    /// alone. Empty tiles therefore need an entry too: 0, which means no tile in Tiled. Gaps in the
    /// scenery stay empty whatever spriteAt would give.
    /// </summary>
    private void AddTiles(string name, Func<int, int, string?> spriteAt)
    {
        var layer = new TileLayer();
        for (var y = 0; y < _source.Height; y++)
        {
            for (var x = 0; x < _source.Width; x++)
                layer.Tiles.Add(_source.Things[y][x] != Scenery.Gap && spriteAt(x, y) is { } spriteName ? GidOf(spriteName) : 0);
        }
        AddLayer(name, ("layer", Bottom)).TileLayer = layer;
    }

    /// <summary>Where a border turns one way and right after it the other way, it runs aslant: so paths have no stairs at their sides.</summary>
    private string VariantAt(char letter, int x, int y, int mask)
    {
        // Yields the bit of the one corner that differs from the others, or 0, in which case the
        // border has no single turn here and the hash picks among the mask's variants.
        var odd = Tiles.OddCorner(mask);
        if (odd == 0)
            return StableHash.Of($"{_name} {x} {y}").Pick<string>(letter.ToString(), Tiles.VariantsOf(mask));
        bool isLeft = odd is 1 or 8,
            isUpper = odd is 1 or 2;
        // Looks at the neighbour on the side of the odd corner and asks whether its own odd corner
        // lies on the opposite side. With odd corner 1, upper left, the tile above must have 2 or
        // 4 for upright, and the tile to the left 4 or 8 for sideways. Upright alone gives _h,
        // sideways alone _v.
        var upright = Tiles.OddCorner(DrawnMaskAt(letter, x, isUpper ? y - 1 : y + 1)) is var above and not 0 && above is 1 or 8 != isLeft;
        var sideways =
            Tiles.OddCorner(DrawnMaskAt(letter, isLeft ? x - 1 : x + 1, y)) is var beside and not 0 && beside is 1 or 2 != isUpper;
        return (upright, sideways) switch
        {
            (true, true) => "_hv",
            (true, false) => "_h",
            (false, true) => "_v",
            _ => "",
        };
    }

    /// <summary>Paths go on beneath stone, so that no grass shows where they meet.</summary>
    private int DrawnMaskAt(char letter, int x, int y)
    {
        var mask = MaskAt(letter, x, y);
        // Only tiles that have some path are extended: path 9 and stone 6 give 15, a whole tile,
        // but path 0 stays 0.
        return letter == Path && mask != 0 ? mask | MaskAt(Stone, x, y) : mask;
    }

    /// <summary>
    /// Bits run clockwise from the upper left: 1, 2, 4, 8. Covered left corners thus give 9.
    /// Letters stand at corners, so Ground needs one row and one column more than there are tiles.
    /// Outside the map nothing is covered.
    /// </summary>
    private int MaskAt(char letter, int x, int y) =>
        x < 0 || y < 0 || x >= _source.Width || y >= _source.Height
            ? 0
            : (_source.Ground[y][x] == letter ? 1 : 0)
                | (_source.Ground[y][x + 1] == letter ? 2 : 0)
                | (_source.Ground[y + 1][x + 1] == letter ? 4 : 0)
                | (_source.Ground[y + 1][x] == letter ? 8 : 0);

    /// <summary>How much a place, in tiles, belongs to a kind of ground: the corners around it count by their distance.</summary>
    private float CoverAt(char letter, float x, float y)
    {
        var mask = MaskAt(letter, (int)x, (int)y);
        float right = x - (int)x,
            down = y - (int)y;
        // Blends along the upper and lower edge first, then between the two. With mask 9, a place
        // a quarter across the tile gets 0.75.
        var upper = (mask & 1) * (1 - right) + (mask >> 1 & 1) * right;
        var lower = (mask >> 3 & 1) * (1 - right) + (mask >> 2 & 1) * right;
        return upper * (1 - down) + lower * down;
    }

    /// <summary>
    /// Assigns every cell, open ones included, so it wipes whatever was blocked before and must run
    /// ahead of anything else that blocks cells.
    /// </summary>
    private void BlockWater()
    {
        for (var y = 0; y < _source.Height * CellsPerTile; y++)
        {
            for (var x = 0; x < _source.Width * CellsPerTile; x++)
                _blocked[x, y] = IsWater(x, y);
        }
    }

    /// <summary>
    /// Measured at the middle of the cell. With three cells to a tile and water at the left
    /// corners, they get 0.83, 0.5 and 0.17; the limit just below a half makes the middle one water
    /// too.
    /// </summary>
    private bool IsWater(int cellX, int cellY) => CoverAt(Water, (cellX + 0.5f) / CellsPerTile, (cellY + 0.5f) / CellsPerTile) > 0.49f;

    /// <summary>Large light and dark spots in the grass, under all paths and waters.</summary>
    private void AddPatches()
    {
        var patches = AddObjects("patches", ("layer", Bottom));
        // One spot for every nine tiles, rounded down: 20 by 15 tiles get 33.
        for (var i = 0; i < _source.Width * _source.Height / 9; i++)
        {
            var hash = StableHash.Of($"{_name} patch {i}");
            var (x, y) = (hash.Pick("x", _source.Width * TileSize), hash.Pick("y", _source.Height * TileSize));
            Put(patches, hash.Pick<string>("what", "patch_light", "patch_dark"), x, y);
        }
    }

    /// <summary>What grows and lies where nothing stands; always the same for a map.</summary>
    private void Decorate(int x, int y)
    {
        for (var i = 0; i < 2; i++)
        {
            var hash = StableHash.Of($"{_name} {x} {y} {i}");
            if (!hash.Chance("grows", 55))
                continue;
            // Kept in tiles because CoverAt expects them; Put gets pixels. The cast to float
            // prevents an integer division that would drop the fraction.
            var place = new Vec2(x + hash.Pick("x", TileSize) / (float)TileSize, y + hash.Pick("y", TileSize) / (float)TileSize);
            if (DecorationAt(place, hash) is { } spriteName)
                Put(_decoration, spriteName, place.x * TileSize, place.y * TileSize);
        }
    }

    private string? DecorationAt(Vec2 place, StableHash hash)
    {
        // Open ground may still have a little path, stone or water nearby, as long as each covers
        // less than a quarter.
        if (s_grounds.All(ground => CoverAt(ground.Letter, place.x, place.y) < 0.25f))
        {
            if (s_barren.TryGetValue(_source.Landscape, out var litter))
                return hash.Pick<string>("what", litter);
            // Flowers of one kind grow together.
            var bed = StableHash.Of($"{_name} bed {(int)place.x / 3} {(int)place.y / 3}");
            // The place's own hash decides whether a flower grows, but the bed's hash decides
            // which. Beds are three tiles wide and high: 7.4 is cut to 7 and divided to 2, the
            // same as for tiles 6 and 8.
            return hash.Chance("flower", 40) ? bed.Pick<string>("kind", s_flowers) : hash.Pick<string>("what", s_meadow);
        }
        // Nothing grows on lava, ice or carpets.
        if (
            _source.Landscape
            is Landscape.Dungeon
                or Landscape.Ashes
                or Landscape.Snow
                or Landscape.Tower
                or Landscape.Keep
                or Landscape.Spire
        )
            return _source.Landscape != Landscape.Tower && IsWide(Path, place) && hash.Chance("worn", 50)
                ? hash.Pick<string>("what", "crack", "pebbles")
                : null;

        // Counting the sea as 0 keeps lilies and reeds off beaches.
        var water = _source.Landscape == Landscape.Beach ? 0 : CoverAt(Water, place.x, place.y);
        if (water == 1)
            return hash.Chance("lily", 30) ? "lily" : null;
        // A band along the shore. Where water covers the left corners, it runs from 0.2 to 0.45 of
        // the tile.
        if (water is > 0.55f and < 0.8f)
            return hash.Chance("reeds", 60) ? "reeds" : null;
        return IsWide(Path, place) && hash.Chance("trodden", 70)
            ? hash.Pick<string>("what", s_litter.GetValueOrDefault(_source.Landscape, s_trodden))
            : null;
    }

    /// <summary>Whether large spots find room on this ground.</summary>
    private bool IsWide(char letter, Vec2 place)
    {
        // In tiles, and just over a half: from the middle of a tile, the four probes land in its
        // neighbours, so those must be wholly covered as well.
        const float Room = 0.55f;
        return CoverAt(letter, place.x - Room, place.y) == 1
            && CoverAt(letter, place.x + Room, place.y) == 1
            && CoverAt(letter, place.x, place.y - Room) == 1
            && CoverAt(letter, place.x, place.y + Room) == 1;
    }
}
