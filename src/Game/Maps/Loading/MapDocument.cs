/*
 * Parses the bytes of a map and throws if a size, count, index or coordinate is out of bounds, so
 * that stages such as ParsedMap can index and allocate by them. Decode parses and then calls
 * Check, which can also run alone on a map already in memory. Inflate is a separate step, for
 * callers whose data is compressed. The checks stop at the first failure and change nothing in the
 * map.
 */
using Proto.Tiled;
using PropertyType = Proto.Tiled.Properties.Types.Type;

namespace LevelData.Tiled;

/// <summary>
/// Unpacks the document of a map. Some come from the client that started the match, so everything that the loader relies on is checked
/// here, once: sizes, the indices by which the parts refer to each other, and lists that belong together.
/// </summary>
public static class MapDocument
{
    /// <summary>Also for a map that is put together from segments, as is the number of objects.</summary>
    internal const int MaxBytes = 1 << 24;
    internal const int MaxObjects = 1 << 15;
    private const int MaxTiles = 1 << 18;

    // Path finding sees 16383 cells far, of which three make a tile.
    private const int MaxSide = 5000;
    private const int MaxShapesOfTile = 1 << 6;
    private const int MaxPointsOfShape = 1 << 10;
    private const int MaxTileSize = 1 << 12;
    /// <summary>
    /// ParsedMap allocates an array up to the last set's FirstGid + MaxTileId, so these bounds cap
    /// it at 2 * 1048576 + 1 entries. They also keep first gids clear of the mirror flags in the
    /// top bits.
    /// </summary>
    private const uint MaxGid = 1 << 20;
    private const float MaxPixel = 1e7f;

    /// <summary>Damaged or contradictory data is an <see cref="InvalidDataException"/> or an <see cref="IOException"/>.</summary>
    public static Proto.Tiled.Map Decode(byte[] data)
    {
        var map = Proto.Tiled.Map.Parser.ParseFrom(data);
        Check(map);
        return map;
    }

    public static byte[] Inflate(byte[] stored) => CompressionTools.Inflate(stored, MaxBytes);

    public static void Check(Proto.Tiled.Map map)
    {
        // Comes first because the tile count of each layer is compared with Width * Height below,
        // a product that can't wrap once it is known to be at most 262144.
        Require(IsPlayable(map.Width, map.Height), $"its size is {map.Width} x {map.Height}");
        Require(
            map.TileWidth is > 0 and <= MaxTileSize && map.TileHeight is > 0 and <= MaxTileSize,
            $"its tiles measure {map.TileWidth} x {map.TileHeight}"
        );
        CheckPools(map);
        CheckProperties(map, map.Properties);
        CheckTileSets(map);
        // Summed over all layers, so splitting objects among layers doesn't raise the limit.
        // Shapes drawn on tiles have their own limit in CheckTileSets.
        var objects = map.Layers.Sum(static layer => layer.ObjectGroup?.Objects.Count ?? 0);
        Require(objects <= MaxObjects, $"it has {objects} objects");
        foreach (var layer in map.Layers)
        {
            CheckProperties(map, layer.Properties);
            if (layer.TileLayer is { } grid)
                Require(grid.Tiles.Count == map.Width * map.Height, $"layer {layer.Name} has {grid.Tiles.Count} tiles");
            CheckObjects(map, layer.ObjectGroup?.Objects);
        }
    }

    /// <summary>
    /// The sides are tested before the product: 512 x 512 = 262144 just passes, while 5000 x 53 =
    /// 265000 fails although both sides are allowed.
    /// </summary>
    public static bool IsPlayable(long width, long height) =>
        width is > 0 and <= MaxSide && height is > 0 and <= MaxSide && width * height <= MaxTiles;

    private static void CheckPools(Proto.Tiled.Map map)
    {
        // Checks the contents of each set once, so CheckProperties only has to compare an index
        // with the pool's size.
        foreach (var index in map.PropertyNamePoolIndex)
            Require(index < map.PropertyNamePool.Count, $"it has no property name {index}");
        foreach (var set in map.PropertyPool)
        {
            Require(set.Names.Count == set.Types_.Count && set.Names.Count == set.Values.Count, "a set of properties is incomplete");
            for (var i = 0; i < set.Names.Count; i++)
            {
                Require(set.Names[i] < map.PropertyNamePool.Count, $"it has no property name {set.Names[i]}");
                // Only a string's value is an index into the value pool; values of other types
                // pass.
                var isKnown = set.Types_[i] != PropertyType.String || (uint)set.Values[i] < map.PropertyValuePool.Count;
                Require(isKnown, $"it has no property value {set.Values[i]}");
            }
        }
    }

    private static void CheckTileSets(Proto.Tiled.Map map)
    {
        // ParsedMap takes the last tile set without asking whether there is one.
        Require(map.TileSets.Count > 0, "it has no tile set");
        uint least = 1;
        foreach (var set in map.TileSets)
        {
            // First gids must rise strictly from 1: 1 and 101 pass, a second 101 fails because
            // least is then 102. ParsedMap depends on the order, as it ends each set where the
            // next begins, and gid 0 stays free for objects without a tile.
            Require(
                set.FirstGid >= least && set.FirstGid <= MaxGid && set.MaxTileId <= MaxGid,
                $"tile set {set.Source} begins at {set.FirstGid}"
            );
            least = set.FirstGid + 1;
            CheckProperties(map, set.Properties);
            foreach (var tile in set.Tiles)
            {
                CheckProperties(map, tile.Properties);
                Require(tile.Objects.Count <= MaxShapesOfTile, $"tile {tile.Id} has {tile.Objects.Count} shapes");
                CheckObjects(map, tile.Objects);
            }
        }
    }

    private static void CheckObjects(Proto.Tiled.Map map, IEnumerable<Proto.Tiled.Object>? objects)
    {
        foreach (var obj in objects ?? [])
        {
            CheckProperties(map, obj.Properties);
            var sound = IsPixel(obj.X) && IsPixel(obj.Y) && IsPixel(obj.Width) && IsPixel(obj.Height) && float.IsFinite(obj.Rotation);
            Require(sound && AreSound(obj.Polygon) && AreSound(obj.Polyline), $"object {obj.Id} has no sound shape");
        }
    }

    /// <summary>
    /// Index 0 means no properties, so it passes even when the pool is empty.
    /// </summary>
    private static void CheckProperties(Proto.Tiled.Map map, uint properties) =>
        Require(properties == 0 || properties < map.PropertyPool.Count, $"it has no set of properties {properties}");

    /// <summary>
    /// An absent shape is fine. X and Y must match in number because they are zipped into points
    /// later, which would silently drop the surplus.
    /// </summary>
    private static bool AreSound(Points? points) =>
        points is null
        || points.X.Count <= MaxPointsOfShape && points.X.Count == points.Y.Count && points.X.All(IsPixel) && points.Y.All(IsPixel);

    // Also false for NaN.
    private static bool IsPixel(float value) => MathF.Abs(value) <= MaxPixel;

    /// <summary>
    /// The message is built before the call even when the condition holds, so it must not evaluate
    /// anything that could throw on valid data.
    /// </summary>
    private static void Require(bool condition, string error)
    {
        if (!condition)
            throw new InvalidDataException($"The map is damaged: {error}");
    }
}
