/*
 * Drives the compilation of one map: Compile makes an instance, which is used once and fills _map
 * step by step. The constructor reserves a range of gids for each tile set, because objects store
 * gids as soon as they are placed. Compile then checks names, builds the layers, lets the scenery
 * and the water shape _blocked, and adds the remaining blocked cells as rectangles. Objects,
 * layers and tiles refer to their properties by number, so _properties is written to the map last.
 * Put and GidOf place sprites and register each one at its first use.
 */
using System.Collections.Concurrent;
using Brightoak.Art;
using Brightoak.Content.Configuration;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

/// <summary>Compiles an authored map into the document that the game loads.</summary>
public sealed partial class MapCompiler
{
    /// <summary>Lies under everything that stands.</summary>
    public const string Shadow = "fx_shadow";

    /// <summary>Images of the ground are drawn at this size, so nothing has to be scaled.</summary>
    private const int TileSize = Tiles.Size;
    /// <summary>
    /// An odd number gives each tile a middle cell, on which walls and small things stand.
    /// </summary>
    private const int CellsPerTile = 3;
    private const int CellSize = TileSize / CellsPerTile;

    /// <summary>In cells. Nobody gets into gaps that are narrower, where bodies would stand on the scenery. Bridges are that wide.</summary>
    private const int LeastGap = 2 * CellsPerTile;
    /// <summary>
    /// How many cells below a water are blocked by BlockLowerBanks.
    /// </summary>
    private const int BankCells = 2;

    /// <summary>The share of an image's width.</summary>
    private const float ShadowRadius = 0.42f;

    /// <summary>Only their sizes and pivots are read, which never change.</summary>
    private static readonly ConcurrentDictionary<string, Bitmap> s_bitmaps = [];

    /// <summary>
    /// The character types that CheckNames accepts, gathered once and shared by all maps.
    /// </summary>
    private static readonly HashSet<string> s_characters =
    [
        .. AuthoredJson.IdsIn<Proto.CharacterTypeId>("Characters/").Select(static id => id.ToString()),
    ];

    private readonly MapSource _source;
    private readonly string _name;
    private readonly PropertySets _properties;
    private readonly BlockedCells _blocked;
    private readonly TileSet _characters;
    private readonly TileSet _effects;
    private readonly TileSet _sounds;
    private readonly TileSet _sprites;
    /// <summary>
    /// From sprite name to gid, so that a sprite used many times has a single tile.
    /// </summary>
    private readonly Dictionary<string, uint> _gids = [];
    private readonly Proto.Tiled.Map _map = new() { TileWidth = TileSize, TileHeight = TileSize };
    private ObjectGroup _decoration = null!,
        _shadows = null!,
        _scenery = null!;
    /// <summary>
    /// Counts across all layers and is raised before use, so the first object has id 1.
    /// </summary>
    private uint _lastObjectId;

    /// <summary>
    /// The ranges of gids lie end to end, each starting after the highest id reserved before it.
    /// With three characters MaxTileId is 4, which covers gids 1 to 5, and the effects start at 1 +
    /// 4 + 1 = 6. Adding more tiles than reserved would run into the next set.
    /// </summary>
    private MapCompiler(MapSource source, string name)
    {
        _source = source;
        _name = name;
        _properties = new PropertySets(name);
        _blocked = new BlockedCells(source.Width * CellsPerTile, source.Height * CellsPerTile);
        // Besides the characters there are tiles for spawn and victory areas.
        _characters = new TileSet
        {
            Source = "characters",
            FirstGid = 1,
            MaxTileId = (uint)source.Characters.Count + 1,
            Properties = _properties.Add("spawns", true),
        };
        _effects = new TileSet
        {
            Source = "effects",
            FirstGid = _characters.FirstGid + _characters.MaxTileId + 1,
            MaxTileId = (uint)LevelEffects.Names.Count - 1,
            Properties = _properties.Add("effects", true),
        };
        // The full length leaves one id to spare, and stays at 0 when there are no sounds, where
        // one less would wrap around.
        _sounds = new TileSet
        {
            Source = "sounds",
            FirstGid = _effects.FirstGid + _effects.MaxTileId + 1,
            MaxTileId = (uint)source.Ambience.Length,
            Properties = _properties.Add("envaudio", true),
        };
        // Comes last because the number of sprites is known only after everything is placed.
        // Compile sets its MaxTileId at the end.
        _sprites = new TileSet { Source = Atlas, FirstGid = _sounds.FirstGid + _sounds.MaxTileId + 1 };
    }

    /// <summary>The atlas that holds the ground and all that stands on it.</summary>
    private string Atlas => _source.Landscape.ToString();

    public static Proto.Tiled.Map Compile(MapSource source, string name) => new MapCompiler(source, name).Compile();

    private Proto.Tiled.Map Compile()
    {
        CheckNames();
        _map.Width = (uint)_source.Width;
        _map.Height = (uint)_source.Height;
        _map.Properties = _properties.Add(_source.Properties);
        _map.LevelConfig = LevelConfig();

        AddGround();
        // Layers keep the order in which they are added, so the shadows come before the scenery
        // that casts them.
        _decoration = AddObjects("decoration");
        _shadows = AddObjects("shadows");
        _scenery = AddObjects("scenery", ("sceneobjects", true));
        var logic = AddObjects("logic");
        AddThings(logic);
        // Has to follow AddThings, which blocks the cells, and precede BlockRailings: railings on
        // both sides leave 6 - 2 = 4 open cells on a bridge, less than LeastGap.
        _blocked.CloseGaps(LeastGap);
        BlockLowerBanks();
        // Runs after the banks, which only add blocked cells, so that the railings have the last
        // word on the outer columns of a crossing.
        BlockRailings();
        AddTeams(logic);
        foreach (var shape in _source.Shapes)
            AddShape(logic, shape);
        AddAmbience();
        // Only now is _blocked final; a cell changed later would not reach the map.
        foreach (var rectangle in _blocked.TakeRectangles(CellSize))
            Add(logic, rectangle);

        // Without sprites the count less one would be negative and wrap around as an unsigned
        // number.
        _sprites.MaxTileId = (uint)Math.Max(0, _sprites.Tiles.Count - 1);
        _map.TileSets.Add([_characters, _effects, _sounds, _sprites]);
        _properties.WriteTo(_map);
        return _map;
    }

    /// <summary>Refuses what the battle would only miss when it is needed.</summary>
    private void CheckNames()
    {
        // AddThings asks for scenery before characters, so a character sharing a letter with
        // scenery would never be placed.
        foreach (var (letter, character) in _source.Characters)
        {
            if (!s_characters.Contains(character.Type))
                throw new FormatException($"{_name}: there is no character {character.Type}");
            if (Scenery.ByLetter.ContainsKey(letter))
                throw new FormatException($"{_name}: the letter {letter} of {character.Type} stands for scenery");
        }
        // Interpolation yields the bare text of a JSON string, without its quotes. A map without
        // music passes.
        if (_source.Properties.TryGetValue("music", out var music) && !SoundCatalogue.IsMusic($"{music}"))
            throw new FormatException($"{_name}: there is no music {music}");
    }

    private ObjectGroup AddObjects(string name, params (string Name, object Value)[] properties)
    {
        var group = new ObjectGroup();
        AddLayer(name, properties).ObjectGroup = group;
        return group;
    }

    private LayerOrObjectGroup AddLayer(string name, params (string Name, object Value)[] properties)
    {
        var layer = new LayerOrObjectGroup
        {
            Name = name,
            Visible = true,
            Properties = _properties.Add(properties),
        };
        _map.Layers.Add(layer);
        // Taken after the layer is added, so ids start at 1.
        layer.Id = (uint)_map.Layers.Count;
        return layer;
    }

    private void Add(ObjectGroup group, Proto.Tiled.Object made)
    {
        made.Id = ++_lastObjectId;
        group.Objects.Add(made);
    }

    /// <summary>Places a sprite's foot point at a position in pixels.</summary>
    private void Put(ObjectGroup group, string spriteName, float x, float y, float scale = 1)
    {
        // X is the left edge and Y the lower one. With an image 100 high, a pivot at 90 and no
        // scaling, Y lies 10 below the given position, which puts the pivot exactly there.
        var drawn = BitmapOf(spriteName);
        Add(
            group,
            new Proto.Tiled.Object
            {
                Gid = GidOf(spriteName),
                X = (int)(x - drawn.Pivot.X * scale),
                Y = (int)(y + (drawn.Height - drawn.Pivot.Y) * scale),
                Width = (uint)(drawn.Width * scale),
                Height = (uint)(drawn.Height * scale),
            }
        );
    }

    /// <summary>The light comes from the upper left.</summary>
    private void PutWithShadow(string spriteName, float x, float y, float scale)
    {
        // The shadow is scaled until its radius fits that of the sprite. A sprite 200 wide has a
        // radius of 84; a shadow image 100 wide has 42 and is drawn at twice its size. The small
        // offsets push it to the right and down, away from the light.
        var radius = BitmapOf(spriteName).Width * ShadowRadius * scale;
        Put(_shadows, Shadow, x + radius * 0.18f, y + radius * 0.05f, radius / (BitmapOf(Shadow).Width * ShadowRadius));
        Put(_scenery, spriteName, x, y, scale);
    }

    private uint GidOf(string spriteName)
    {
        if (_gids.TryGetValue(spriteName, out var known))
            return known;
        var drawn = BitmapOf(spriteName);
        // Sprites that don't fill a whole tile have no properties, for which 0 stands.
        var tile = new Tile
        {
            Id = (uint)_sprites.Tiles.Count,
            Width = (uint)drawn.Width,
            Height = (uint)drawn.Height,
            Source = new TileSource { Atlas = Atlas, Sprite = spriteName },
            Properties = IsWholeTile(spriteName) ? _properties.Add("opaque", true) : 0,
        };
        tile.Objects.Add(
            new Proto.Tiled.Object
            {
                Type = "pivot",
                X = (int)drawn.Pivot.X,
                Y = (int)drawn.Pivot.Y,
            }
        );
        _sprites.Tiles.Add(tile);
        // Remembers the gid and returns it in one step.
        return _gids[spriteName] = _sprites.FirstGid + tile.Id;
    }

    /// <summary>
    /// The cache outlives a single map and may be used by several compilations at once. Two of them
    /// may draw the same sprite at the same time, but only one result is kept.
    /// </summary>
    private static Bitmap BitmapOf(string name) =>
        s_bitmaps.GetOrAdd(name, static name => ArtCatalogue.Store.PackedBitmap(name, () => SpriteArt.Draw(name)));
}
