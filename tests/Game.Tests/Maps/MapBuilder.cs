/*
 * Collects tiles, objects and properties in a protobuf document, packs it as the loader expects it
 * and can run the loader on the result. Tile, Place, Area and Line all store their properties
 * through Set, which puts them in pools of the document and hands back an index. Property names
 * are kept aside and reach the document only in Pack, so a document used without packing lacks the
 * newer ones.
 */
using Google.Protobuf;
using LevelData.Tiled;
using Proto.Tiled;
using MapObject = Proto.Tiled.Object;
using PropertyType = Proto.Tiled.Properties.Types.Type;
using ProtoMap = Proto.Tiled.Map;
using ProtoTile = Proto.Tiled.Tile;

/// <summary>Writes the document of a small map with one layer of objects and one set of tiles, which holds characters.</summary>
internal sealed class MapBuilder
{
    /// <summary>
    /// A name's place in this list is the number stored in the property sets, so entries must never
    /// move.
    /// </summary>
    private readonly List<string> _names = [];
    /// <summary>
    /// The first object gets 1; warnings of the loader name objects by this number.
    /// </summary>
    private uint _lastId;

    public MapBuilder(uint width = 10, uint height = 10)
    {
        // The empty set takes index 0, which thereby means "no properties". The document must
        // exist before Set is called below.
        Document = new ProtoMap
        {
            Width = width,
            Height = height,
            TileWidth = 64,
            TileHeight = 64,
            PropertyPool = { new Properties() },
        };
        Document.TileSets.Add(
            new TileSet
            {
                FirstGid = 1,
                MaxTileId = 20,
                Properties = Set(("spawns", true)),
            }
        );
        Document.Layers.Add(new LayerOrObjectGroup { ObjectGroup = new ObjectGroup() });
    }

    public ProtoMap Document { get; }

    /// <summary>Adds a set of properties. Names have to come in the order in which they were first used.</summary>
    public uint Set(params (string Name, object Value)[] properties)
    {
        var set = new Properties();
        foreach (var (name, value) in properties)
        {
            if (!_names.Contains(name))
                _names.Add(name);
            set.Names.Add((uint)_names.IndexOf(name));
            // Each value has to fit an int: a bool as 0 or 1, a float as its bits (300f is
            // 0x43960000), a text as its index in the value pool. Other types fail in the cast to
            // string.
            var (type, stored) = value switch
            {
                bool b => (PropertyType.Bool, b ? 1 : 0),
                int i => (PropertyType.Int, i),
                float f => (PropertyType.Float, BitConverter.SingleToInt32Bits(f)),
                _ => (PropertyType.String, Text((string)value)),
            };
            set.Types_.Add(type);
            set.Values.Add(stored);
        }
        Document.PropertyPool.Add(set);
        return (uint)Document.PropertyPool.Count - 1;
    }

    /// <summary>Adds a tile of 64 x 64 pixels and gives its number.</summary>
    public uint Tile(string type, params (string, object)[] properties)
    {
        var tiles = Document.TileSets[0].Tiles;
        var set = properties.Length > 0 ? Set(properties) : 0;
        tiles.Add(
            new ProtoTile
            {
                Id = (uint)tiles.Count,
                Type = type,
                Width = 64,
                Height = 64,
                Properties = set,
            }
        );
        // The count after adding equals FirstGid + Id only because the set starts at 1: the first
        // tile has Id 0 and number 1.
        return (uint)tiles.Count;
    }

    /// <summary>
    /// Here y is the lower edge of the image, in pixels counted downwards; for Area it is the upper
    /// edge.
    /// </summary>
    public MapObject Place(uint gid, int x, int y, params (string, object)[] properties) =>
        Add(
            new MapObject
            {
                Gid = gid,
                X = x,
                Y = y,
                Width = 64,
                Height = 64,
            },
            properties
        );

    public MapObject Area(string type, int x, int y, uint width, uint height, params (string, object)[] properties) =>
        Add(
            new MapObject
            {
                Type = type,
                X = x,
                Y = y,
                Width = width,
                Height = height,
            },
            properties
        );

    /// <summary>
    /// The points are offsets from x and y.
    /// </summary>
    public MapObject Line(string type, int x, int y, float[] xs, float[] ys) =>
        Add(
            new MapObject
            {
                Type = type,
                X = x,
                Y = y,
                Polyline = new Points { X = { xs }, Y = { ys } },
            }
        );

    public byte[] Pack()
    {
        // Both pools are filled anew, so packing twice does not double the names.
        Document.PropertyNamePool.Clear();
        Document.PropertyNamePool.Add(_names);
        Document.PropertyNamePoolIndex.Clear();
        // Lists the numbers of the names in ordinal order of their text: "spawns", "level" gives
        // 1, 0.
        var sorted = Enumerable.Range(0, _names.Count).OrderBy(i => _names[i], StringComparer.Ordinal);
        Document.PropertyNamePoolIndex.Add(sorted.Select(i => (uint)i));
        return CompressionTools.Deflate(Document.ToByteArray());
    }

    public TiledMapLoader Load() => Load(Pack());

    public static TiledMapLoader Load(byte[] data, Func<Proto.Tiled.Map, Proto.Tiled.Map>? morph = null)
    {
        var loader = new TiledMapLoader(data, null, false) { TiledMapMorphFunc = morph };
        // CreateMap runs in steps on a component, so frames must pass before the result can be
        // read.
        New("loader").Add<Host>().Run(loader.CreateMap(null, 0.01f));
        EngineHost.RunFrames(2);
        return loader;
    }

    private MapObject Add(MapObject made, params (string, object)[] properties)
    {
        made.Id = ++_lastId;
        if (properties.Length > 0)
            made.Properties = Set(properties);
        // Relies on layer 0 staying the object layer made in the constructor.
        Document.Layers[0].ObjectGroup.Objects.Add(made);
        return made;
    }

    private int Text(string value)
    {
        Document.PropertyValuePool.Add(value);
        return Document.PropertyValuePool.Count - 1;
    }

    private sealed class Host : Component;
}
