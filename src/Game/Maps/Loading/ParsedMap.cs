using Morrowen.Utils.Runtime;

namespace LevelData.Tiled;

/// <summary>
/// The document of a map, from which each builder makes its part of the level. Finds tiles by their gid, and turns the document's pixels,
/// counted down from the top, into level units, counted up from the lower edge.
/// </summary>
internal sealed class ParsedMap
{
    public const uint MirroredHorizontally = 1u << 31;
    public const uint MirroredVertically = 1u << 30;
    public const uint MirroredDiagonally = 1u << 29;
    private const uint MirrorFlags = MirroredHorizontally | MirroredVertically | MirroredDiagonally;

    private readonly Tile?[] _gidTiles;
    private readonly Action<string> _addWarning;

    public ParsedMap(Proto.Tiled.Map document, LoadBudget budget, Action<string> addWarning)
    {
        Document = document;
        Budget = budget;
        _addWarning = addWarning;
        _gidTiles = BuildGidTiles();
        PayForObjects();
    }

    public Proto.Tiled.Map Document { get; }

    public LoadBudget Budget { get; }

    /// <summary>The tiles that have an image, by the name of its atlas.</summary>
    public Dictionary<string, List<Tile>> TilesByAtlas { get; } = [];

    public float UnitsPerPixel => Map.RenderTileSize / Document.TileWidth;

    public static uint WithoutFlags(uint gid) => gid & ~MirrorFlags;

    /// <summary>Reports an error in the map that does not prevent playing it.</summary>
    public void AddWarning(string message) => _addWarning(message);

    public void AddWarning(string message, Exception cause)
    {
        var text = cause.ToString();
        AddWarning($"{message}: {text[..Math.Min(text.Length, 200)]}");
    }

    /// <summary>Returns the tile for a gid, ignoring its flip flags.</summary>
    public Tile? FindTile(uint gid)
    {
        var at = WithoutFlags(gid);
        return at < _gidTiles.Length ? _gidTiles[at] : null;
    }

    /// <summary>The tile's set holds characters and the places where players enter.</summary>
    public bool HoldsSpawns(Tile tile) => Document.GetBool(tile.ProtoTileSet.Properties, "spawns", false);

    /// <summary>How messages name an object.</summary>
    public static string DisplayName(Proto.Tiled.Object obj) => obj.Name == "" ? $"id {obj.Id}" : obj.Name;

    public string GetObjDesc(Proto.Tiled.Object obj, Proto.Tiled.LayerOrObjectGroup? layer)
    {
        var sprite = obj.Gid == 0 ? "none" : FindTile(obj.Gid)?.ProtoTile.Source?.Sprite;
        var text = $"\"{(obj.Name == "" ? "NO_NAME" : obj.Name)}\" (id: {obj.Id}) {sprite} at {obj.X},{obj.Y}";
        return layer is null ? text : $"{text} in layer {layer.Name}";
    }

    public T GetEnum<T>(Proto.Tiled.Object obj, string name, T def)
        where T : struct, Enum => EnumTools.Parse(Document.GetString(obj.Properties, name, ""), def);

    public bool IsParallax(Proto.Tiled.LayerOrObjectGroup layer) =>
        Document.GetFloat(layer.Properties, "scaley", 1) != 1 || Document.GetFloat(layer.Properties, "scrolly", 1) != 1;

    /// <summary>Layers above 0 lie over the characters.</summary>
    public int DepthOf(int layerIndex) => Document.GetInt(Document.Layers[layerIndex].Properties, "layer", 0);

    // Tiles first: their whole and half numbers stay exact, whatever a tile measures.
    public Vec2 Scale(float x, float y) => new(x / Document.TileWidth * Map.RenderTileSize, y / Document.TileHeight * Map.RenderTileSize);

    public Vec2 ToLevel(float x, float y) => Scale(x, Document.Height * Document.TileHeight - y);

    public Vec2 PlaceOf(Proto.Tiled.Object obj) => ToLevel(obj.X, obj.Y);

    public Vec2 SizeOf(Proto.Tiled.Object obj) => Scale(obj.Width, obj.Height);

    /// <summary>A tile stands on its lower left corner, a rectangle hangs from its upper left one. Both turn clockwise about it.</summary>
    public RectangleTrs TrsFromTiledObject(Proto.Tiled.Object obj, bool isTile)
    {
        var size = SizeOf(obj);
        var toCenter = Matrix4.Translate(new Vec3(size.x / 2, isTile ? size.y / 2 : -size.y / 2, 0));
        var matrix = Matrix4.Trs(PlaceOf(obj), Rotation.FromDegrees(-obj.Rotation), Vec3.One) * toCenter;
        return new RectangleTrs
        {
            matrix = matrix,
            inverse = matrix.Inverse,
            size = size,
            valid = true,
        };
    }

    /// <summary>The points of a line; null when the object is no line.</summary>
    public List<Vec2>? LineOf(Proto.Tiled.Object obj)
    {
        if (obj.Polyline is not { X.Count: > 1 } line)
            return null;
        return [.. line.X.Zip(line.Y, (x, y) => ToLevel(x + obj.X, y + obj.Y))];
    }

    /// <summary>Maps gids to tiles. A tile set ends where the gids of the next one begin.</summary>
    private Tile?[] BuildGidTiles()
    {
        var limit = Document.TileSets[^1].FirstGid + Document.TileSets[^1].MaxTileId + 1;
        var gidTiles = new Tile?[limit];
        for (var i = Document.TileSets.Count - 1; i >= 0; i--)
        {
            var set = Document.TileSets[i];
            foreach (var tile in set.Tiles)
            {
                if ((ulong)set.FirstGid + tile.Id >= limit)
                    break;
                var made = gidTiles[set.FirstGid + tile.Id] = new Tile(tile, set);
                if (tile.Source is not { } image)
                    continue;
                if (!TilesByAtlas.TryGetValue(image.Atlas, out var tiles))
                    TilesByAtlas[image.Atlas] = tiles = new List<Tile>(64);
                tiles.Add(made);
            }
            limit = set.FirstGid;
        }
        return gidTiles;
    }

    /// <summary>Counts against the budget what later stages read for every placed object, although the document stores it only once.</summary>
    private void PayForObjects()
    {
        foreach (var layer in Document.Layers)
        {
            foreach (var obj in layer.ObjectGroup?.Objects ?? [])
            {
                Budget.SpendOnProperties(Document, obj.Properties);
                Budget.SpendOnText(layer.Name.Length);
                if (FindTile(obj.Gid)?.ProtoTile is { } tile)
                    PayForTile(tile);
            }
        }
    }

    private void PayForTile(Proto.Tiled.Tile tile)
    {
        Budget.SpendOnProperties(Document, tile.Properties);
        Budget.SpendOnText(tile.Type.Length + (tile.Source?.CalculateSize() ?? 0));
        foreach (var shape in tile.Objects)
            ObjectShapes.Pay(Budget, shape);
    }
}
