using LevelData.Tiled;
using Proto.Tiled;
using MapObject = Proto.Tiled.Object;
using ProtoTile = Proto.Tiled.Tile;

/// <summary>A small map with images from atlases of its own, loaded as players see it.</summary>
internal sealed class DrawnMap
{
    private readonly Dictionary<string, LevelAtlasSprites> _atlases = [];
    private readonly MapBuilder _map;
    private readonly TileSet _sprites;

    public DrawnMap(uint width = 10, uint height = 10)
    {
        _map = new MapBuilder(width, height);
        _map.Document.Layers.Clear();
        _sprites = new TileSet { FirstGid = 100, MaxTileId = 50 };
        _map.Document.TileSets.Add(_sprites);
    }

    public MapBuilder Builder => _map;

    /// <summary>An image of 64 x 64 pixels with its foot in the middle of its lower edge; gives the tile's number.</summary>
    public uint Sprite(string name, string atlas = "art", params (string, object)[] properties)
    {
        if (!_atlases.TryGetValue(atlas, out var sprites))
        {
            _atlases[atlas] = sprites = new LevelAtlasSprites { Name = atlas };
            Catalogue.AddReady($"Levels/High/{atlas}.asset", sprites);
        }
        var texture = sprites.Sprites is [var first, ..] ? first.Sprite!.Texture : new Texture(256, 64) { Name = atlas };
        sprites.Sprites = [.. sprites.Sprites, Entry(name, texture, sprites.Sprites.Length * 64)];
        return Tile(
            new ProtoTile
            {
                Source = new TileSource { Atlas = atlas, Sprite = name },
            },
            properties
        );
    }

    public static LevelAtlasSprites.Entry Entry(string name, Texture texture, int left) =>
        new()
        {
            Name = name,
            Sprite = new Sprite
            {
                Name = name,
                Texture = texture,
                Rect = new Rect(left, 0, 64, 64),
                Pivot = Vec2.Zero,
            },
        };

    /// <summary>How the atlases put some of their images on a new texture.</summary>
    public void Pack(Func<IEnumerable<string>, LevelAtlasSprites.Entry[]> pack)
    {
        foreach (var atlas in _atlases.Values)
            atlas.Pack = pack;
    }

    public uint Tile(ProtoTile tile, params (string, object)[] properties)
    {
        tile.Id = (uint)_sprites.Tiles.Count;
        tile.Width = 64;
        tile.Height = 64;
        tile.Objects.Add(
            new MapObject
            {
                Type = "pivot",
                X = 32,
                Y = 64,
            }
        );
        if (properties.Length > 0)
            tile.Properties = _map.Set(properties);
        _sprites.Tiles.Add(tile);
        return _sprites.FirstGid + tile.Id;
    }

    public void MarkTiles(string property) => _sprites.Properties = _map.Set((property, true));

    /// <summary>Tiles row by row from the upper left corner; the rest of the map stays empty.</summary>
    public Properties Tiles(uint[] gids, params (string, object)[] properties)
    {
        var layer = new TileLayer { Tiles = { gids } };
        var map = _map.Document;
        while (layer.Tiles.Count < map.Width * map.Height)
            layer.Tiles.Add(0);
        map.Layers.Add(new LayerOrObjectGroup { TileLayer = layer, Properties = _map.Set(properties) });
        return map.PropertyPool[^1];
    }

    /// <summary>Later objects go into this layer.</summary>
    public void Images(params (string, object)[] properties) =>
        _map.Document.Layers.Insert(0, new LayerOrObjectGroup { ObjectGroup = new ObjectGroup(), Properties = _map.Set(properties) });

    public TiledMapLoader Load()
    {
        TiledAssetBundle.StartPreloadLevelSprites();
        return LoadSection();
    }

    /// <summary>Loads it into the level that is already there.</summary>
    public TiledMapLoader LoadSection()
    {
        var loader = new TiledMapLoader(_map.Pack(), null, true);
        New("loader").Add<Host>().Run(loader.CreateMap(null, 0.01f));
        EngineHost.RunFrames(10);
        return loader;
    }

    private sealed class Host : Component;
}
