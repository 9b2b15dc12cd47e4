using Brightoak.Content.Art;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

/// <summary>Turns a written map into the document that the game loads.</summary>
public sealed partial class MapCompiler
{
    /// <summary>The atlas in which all pictures of the ground and of what stands on it are found.</summary>
    public const string Atlas = "World";

    /// <summary>Pictures of the ground are drawn at this size, so nothing has to be scaled.</summary>
    private const int TileSize = Tiles.Size;
    private const int CellsPerTile = 3;
    private const int CellSize = TileSize / CellsPerTile;

    private readonly MapSource _source;
    private readonly string _name;
    private readonly PropertySets _properties = new();
    private readonly BlockedCells _blocked;
    private readonly TileSet _characters;
    private readonly TileSet _pictures;
    private readonly Dictionary<string, uint> _gids = [];
    private readonly Dictionary<string, Picture> _drawn = [];
    private readonly Proto.Tiled.Map _map = new() { TileWidth = TileSize, TileHeight = TileSize };
    private uint _lastObjectId;

    private MapCompiler(MapSource source, string name)
    {
        (_source, _name) = (source, name);
        _blocked = new BlockedCells(source.Width * CellsPerTile, source.Height * CellsPerTile);
        // Besides the characters there are tiles for spawn and victory areas.
        _characters = new TileSet
        {
            Source = "characters",
            FirstGid = 1,
            MaxTileId = (uint)source.Characters.Count + 1,
            Properties = _properties.Add("spawns", true),
        };
        _pictures = new TileSet { Source = Atlas, FirstGid = _characters.FirstGid + _characters.MaxTileId + 1 };
    }

    public static Proto.Tiled.Map Compile(MapSource source, string name) => new MapCompiler(source, name).Compile();

    private Proto.Tiled.Map Compile()
    {
        (_map.Width, _map.Height) = ((uint)_source.Width, (uint)_source.Height);
        _map.Properties = _properties.Add(_source.Properties);
        if (_source.Rules.ValueKind == System.Text.Json.JsonValueKind.Object) _map.LevelConfig = _source.Rules.GetRawText();

        AddGround();
        var (decoration, scenery) = (AddObjects("decoration"), AddObjects("scenery", "sceneobjects"));
        var logic = AddObjects("logic");
        AddThings(decoration, scenery, logic);
        AddTeams(logic);
        AddShapes(logic);
        foreach (var rectangle in _blocked.TakeRectangles(CellSize)) Add(logic, rectangle);

        _pictures.MaxTileId = (uint)Math.Max(0, _pictures.Tiles.Count - 1);
        _map.TileSets.Add([_characters, _pictures]);
        _properties.WriteTo(_map);
        return _map;
    }

    private ObjectGroup AddObjects(string name, string? mark = null)
    {
        var group = new ObjectGroup();
        var properties = mark is null ? 0 : _properties.Add(mark, true);
        AddLayer(new LayerOrObjectGroup { Name = name, ObjectGroup = group, Properties = properties });
        return group;
    }

    private void AddLayer(LayerOrObjectGroup layer)
    {
        _map.Layers.Add(layer);
        (layer.Id, layer.Visible) = ((uint)_map.Layers.Count, true);
    }

    private void Add(ObjectGroup group, Proto.Tiled.Object made)
    {
        made.Id = ++_lastObjectId;
        group.Objects.Add(made);
    }

    /// <summary>Puts the foot of a picture on a place in pixels.</summary>
    private void Put(ObjectGroup group, string picture, float x, float y)
    {
        var drawn = DrawnPicture(picture);
        Add(group, new Proto.Tiled.Object
        {
            Gid = GidOf(picture),
            X = (int)(x - drawn.Pivot.X),
            Y = (int)(y + drawn.Height - drawn.Pivot.Y),
            Width = (uint)drawn.Width,
            Height = (uint)drawn.Height,
        });
    }

    private uint GidOf(string picture)
    {
        if (_gids.TryGetValue(picture, out var known)) return known;
        var drawn = DrawnPicture(picture);
        var tile = new Tile
        {
            Id = (uint)_pictures.Tiles.Count,
            Width = (uint)drawn.Width,
            Height = (uint)drawn.Height,
            Source = new TileSource { Atlas = Atlas, Sprite = picture },
        };
        tile.Objects.Add(new Proto.Tiled.Object { Type = "pivot", X = (int)drawn.Pivot.X, Y = (int)drawn.Pivot.Y });
        _pictures.Tiles.Add(tile);
        return _gids[picture] = _pictures.FirstGid + tile.Id;
    }

    private Picture DrawnPicture(string name)
    {
        if (!_drawn.TryGetValue(name, out var drawn)) _drawn[name] = drawn = ArtCatalogue.Store.Picture(name, () => Pictures.Draw(name));
        return drawn;
    }
}
