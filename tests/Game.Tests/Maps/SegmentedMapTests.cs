/*
 * Builds maps by stacking bands of template rows according to JSON rules, and checks which bands
 * were chosen, whether they fit and where their objects went. AddBand appends numbered rows to the
 * template and notes their band in _bands; Build packs the template and runs the generator;
 * SegmentsOf reads the numbers in the result to recover the bands from the bottom up. Two tests go
 * through the template's own Load instead, and one exercises EdgeGraph alone. Bands have to be
 * added before Build or Load, and extra layers after the bands.
 */
using Google.Protobuf;
using LevelData.Tiled;
using Proto;
using Proto.Tiled;
using static LevelData.Tiled.BuildMapFromSegments;
using MapObject = Proto.Tiled.Object;

/// <summary>On templates whose tiles carry the number of their own row, from 1.</summary>
public class SegmentedMapTests : GameTest
{
    private const int Columns = 2;
    private const int RowHeight = 10;

    private readonly MapBuilder _template = new(Columns, 0);
    private readonly List<string> _warnings = [];
    private readonly Dictionary<int, string> _bands = [];

    public SegmentedMapTests()
    {
        _template.Document.TileWidth = RowHeight;
        _template.Document.TileHeight = RowHeight;
        // This layer ends up at index 1, behind the object layer at 0; AddBand and SegmentsOf rely
        // on that index.
        AddLayer();
    }

    [Fact]
    public void One_seed_builds_one_map_whose_segments_fit_each_other()
    {
        AddBand("end", 3, """{"DebugName": "end", "Top": [], "Bottom": ["road"]}""");
        AddBand("bridge", 4, """{"DebugName": "bridge", "Top": ["road"], "Bottom": ["river"], "BreakAt": [50]}""");
        AddBand("road", 5, """{"DebugName": "road", "Top": ["road"], "Bottom": ["road"], "Weight": 30}""");
        AddBand("forest", 6, """{"DebugName": "forest", "Top": ["road", "river"], "Bottom": ["road", "river"]}""");
        AddBand("shore", 7, """{"DebugName": "shore", "Top": ["river"], "Bottom": ["road"]}""");
        AddBand("secret", 7, """{"DebugName": "secret", "Top": ["road"], "Bottom": ["road"], "Tags": ["winter"]}""");
        AddBand("start", 3, """{"DebugName": "start", "Top": ["road"], "Bottom": []}""");
        // These layers come after the bands because AddLayer sizes its tiles by the present
        // height, and AddBand later extends only layer 1.
        foreach (var (name, difficulty) in new[] { ("easy", 0.5f), ("hard", 2f), ("", 0f), ("", 0f) })
        {
            AddLayer().Properties =
                name == "" ? _template.Set(("weight", 50f), ("group", "decor")) : _template.Set(("difficulty", difficulty));
        }
        // The edges of each, below and above: r(oad), (ri)v(er).
        var edges = new Dictionary<string, (string Bottom, string Top)>
        {
            ["start"] = ("", "r"),
            ["road"] = ("r", "r"),
            ["forest"] = ("rv", "rv"),
            ["shore"] = ("r", "v"),
            ["bridge"] = ("v", "r"),
            ["end"] = ("r", ""),
        };
        var maps = new HashSet<ByteString>();

        for (var seed = 0; seed < 200; seed++)
        {
            var config = new MapLoaderConfig { Seed = seed, Height = 100 };
            var map = Build(config);
            // Building again from the same template must give the same bytes, so the first build
            // may not leave traces in the template that change the second.
            Assert.Equal(map.ToByteString(), Build(config).ToByteString());
            maps.Add(map.ToByteString());

            var segments = SegmentsOf(map);
            Assert.Equal(("start", "end", 1), (segments[0].Name, segments[^1].Name, segments.Count(segment => segment.Name == "bridge")));
            // The bridge is the only band that leads from river back to road and has a BreakAt of
            // 50; it has to begin with 50 to 80 rows below it.
            Assert.InRange(segments.Find(segment => segment.Name == "bridge").Row, 50, 80);
            // The requested height is a lower bound here, overshot because bands are used whole.
            Assert.InRange((int)map.Height, 100, 140);
            // Neighbours must share a connector: the upper one's bottom has to contain a letter of
            // the lower one's top. "secret" has no entry in edges, so a map that used it would
            // fail at the lookup.
            for (var i = 1; i < segments.Count; i++)
                Assert.Contains(edges[segments[i].Name].Bottom, edges[segments[i - 1].Name].Top.Contains);
        }
        Assert.InRange(maps.Count, 190, 200);
        Assert.Empty(_warnings);
    }

    [Fact]
    public void Objects_move_with_their_segment()
    {
        AddBand("end", 2, """{"Top": []}""");
        // The band has two variants. Variant b has weight 0 and is not picked, so the box filtered
        // to b is missing from the result.
        AddBand("twice", 4, """{"DebugName": "a"}""", """{"DebugName": "b", "Weight": 0}""");
        AddBand("start", 3, """{"Bottom": []}""");
        var inA = _template.Place(5, 3, 45, ("tags", "spawn_{seg}"));
        inA.Width = 10;
        inA.Height = 10;
        _template.Area("box", 0, 60, 10, 10, ("segmentfilter", "b"));
        // Far below the template's 12 rows, yet it is kept and moves along with the last band.
        var late = _template.Area("box", 0, 500, 10, 10);

        // Start, one middle and end make only 9 rows, so a second middle is added for 13. From the
        // top, end takes y 0 to 20 and the middles begin at 20 and 60. The object lay 15 below its
        // band's top at 30, hence 35 and 75. The start band moves from 80 to 100, which takes 500
        // to 520.
        var map = Build(new MapLoaderConfig { Height = 10 });

        Assert.Equal(["start", "twice", "twice", "end"], SegmentsOf(map).Select(segment => segment.Name));
        var objects = map.Layers[0].ObjectGroup.Objects;
        Assert.Equal([(1, 35), (2, 75), (3, 520)], objects.Select(obj => ((int)obj.Id, obj.Y)));
        Assert.Equal(["spawn_2", "spawn_6", ""], objects.Select(obj => map.GetString(obj.Properties, "tags", "")));
        // The placeholder is filled in and positions are shifted on copies; the template's own
        // objects stay as they were.
        Assert.Equal("spawn_{seg}", _template.Document.GetString(inA.Properties, "tags", ""));
        Assert.Equal(500, late.Y);
    }

    [Theory]
    // The two fit directly, without a chain that leads from the connector back to itself.
    [InlineData(
        """{"Top": ["a"], "Bottom": []}""",
        """{"Top": ["b"], "Bottom": ["a"]}""",
        """{"Top": [], "Bottom": ["b"]}""",
        "start,middle,end"
    )]
    [InlineData("""{"Bottom": []}""", """{"Top": ["b"], "Bottom": ["b"], "Tags": ["winter"]}""", """{"Top": []}""", "start,end")]
    public void The_shortest_templates_work(string start, string middle, string end, string expected)
    {
        AddBand("end", 2, end);
        AddBand("middle", 2, middle);
        AddBand("start", 2, start);
        // With the middle, three bands of 2 rows reach the height of 5. In the second case its tag
        // rules it out, and the map of 4 rows is accepted although it is shorter than asked.
        Assert.Equal(expected, string.Join(",", SegmentsOf(Build(new MapLoaderConfig { Height = 5 })).Select(segment => segment.Name)));
    }

    [Fact]
    public void A_template_that_cannot_be_built_is_played_as_it_is()
    {
        AddBand("a", 2, "no rule");
        // This band has no rule text at all, while the one before has text that is not JSON.
        AddBand("b", 2);
        _template.Document.Properties = _template.Set(("segmented", true));

        var loader = _template.Load();

        Assert.False(loader.IsSegmented);
        // Six rows are the template itself: two bands of 2 rows, each followed by an empty one.
        Assert.Equal(new Vec2i(Columns, 6), loader.Map!.tileSize);
        Assert.StartsWith("failed to parse rules for segment at 0-2: ", loader.Warnings[0]);
        Assert.Equal(
            [
                "no start segments found, defaulting to any",
                "no end segments found, defaulting to any",
                "no start segments found, should not happen",
            ],
            loader.Warnings.Skip(1)
        );
    }

    [Fact]
    public void A_built_map_loads_and_an_endless_one_does_not()
    {
        ExpectError("is too large");
        ExpectError("hold too much");
        AddBand("end", 2, """{"Top": []}""");
        AddBand("middle", 2);
        AddBand("start", 2, """{"Bottom": []}""");
        _template.Document.Properties = _template.Set(("segmented", true), ("generatedheight", 20));

        var loader = _template.Load();
        Assert.True(loader.IsSegmented);
        // Eleven bands of 2 rows: the start, nine repeats of the middle and the end.
        Assert.Equal(new Vec2i(Columns, 22), loader.Map!.tileSize);

        _template.Document.Properties = _template.Set(("segmented", true), ("generatedheight", int.MaxValue));
        Assert.Null(_template.Load().Map);

        // Every repetition brings all of its objects along.
        for (var i = 0; i < 100; i++)
            _template.Area("box", 0, 4 * RowHeight, RowHeight, RowHeight);
        _template.Document.Properties = _template.Set(("segmented", true), ("generatedheight", 1000));
        Assert.Null(_template.Load().Map);
    }

    [Fact]
    public void Ways_over_several_segments_add_up()
    {
        var graph = new EdgeGraph();
        int a = graph.AddNode("a"),
            b = graph.AddNode("b"),
            c = graph.AddNode("c");
        graph.AddEdge(a, b, 5, false);
        graph.AddEdge(b, c, 7, true);
        graph.Fill();

        // Nodes are passed as bit masks, with the id as the bit's position. There is no direct
        // edge from a to c, so the figures are sums over both edges: 5 + 7 tiles, and one break
        // from the second.
        var way = graph.GetEdge(1ul << a, 1ul << c);
        Assert.Equal((2, 2, 12, 12, 1, 1), (way.minNodes, way.maxNodes, way.minTiles, way.maxTiles, way.minBreaks, way.maxBreaks));
        Assert.False(graph.CanConnectWithoutBreaks(1ul << a, 1ul << c));
        Assert.True(graph.CanConnectWithoutBreaks(1ul << a, 1ul << b));
        // Edges have a direction; the way back does not exist.
        Assert.False(graph.GetEdge(1ul << c, 1ul << a).Exists);
        Assert.Equal("a,c", graph.EdgeMaskToNames(1ul << a | 1ul << c));
    }

    private Map Build(MapLoaderConfig config)
    {
        // Names can be looked up only once they are sorted.
        _template.Pack();
        // A new random stream from the seed on each call is what makes repeated builds comparable.
        return Test1(_template.Document, config, new RandomStream(config.Seed), _warnings.Add, null);
    }

    private LayerOrObjectGroup AddLayer()
    {
        // Filled with zeros, meaning empty tiles, for the rows that exist so far.
        var layer = new LayerOrObjectGroup { TileLayer = new TileLayer { Tiles = { new uint[Columns * _template.Document.Height] } } };
        _template.Document.Layers.Add(layer);
        return layer;
    }

    /// <summary>Adds rows below what is there, and an empty one to keep them apart.</summary>
    private void AddBand(string name, int rows, params string[] rules)
    {
        var start = _template.Document.Height;
        // Each rule becomes a text area on the band's first row, so several rules give one band
        // several variants.
        foreach (var rule in rules)
            _template.Area("", 0, (int)start * RowHeight, 1, 1).Text = rule;
        for (var row = start + 1; row <= start + rows; row++)
        {
            _bands[(int)row] = name;
            // Both columns carry the row's number counted from 1. A band of 4 rows added at height
            // 3 gets 4 to 7.
            _template.Document.Layers[1].TileLayer.Tiles.Add([row, row]);
        }
        // The empty row's number is left out of _bands. That gap is how SegmentsOf tells where a
        // band ends.
        _template.Document.Layers[1].TileLayer.Tiles.Add([0, 0]);
        _template.Document.Height = start + (uint)rows + 1;
    }

    /// <summary>From the bottom up, each with the number of rows below it; all of them have to be whole.</summary>
    private List<(string Name, int Row)> SegmentsOf(Map map)
    {
        var segments = new List<(string, int)>();
        var tiles = map.Layers[1].TileLayer.Tiles;
        Assert.Equal((int)map.Height * Columns, tiles.Count);
        for (var row = (int)map.Height - 1; row >= 0; )
        {
            var (name, first) = (_bands[(int)tiles[row * Columns]], (int)map.Height - 1 - row);
            // Read from below, a segment must begin with its band's last row, whose next number is
            // not in _bands. Otherwise its lower part was cut off.
            Assert.False(_bands.ContainsKey((int)tiles[row * Columns] + 1));
            segments.Add((name, first));
            var templateRow = tiles[row * Columns];
            // Walks up map and template together until the number leaves the band: 7, 6, 5, 4,
            // then 3 is unknown. The name came from the first column, so checking the second
            // covers both.
            while (_bands.ContainsKey((int)templateRow))
                Assert.Equal(templateRow--, tiles[row-- * Columns + 1]);
        }
        return segments;
    }
}
