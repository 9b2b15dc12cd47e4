/*
 * Builds documents that are modest in themselves but multiply when loaded, and checks that the
 * loader refuses them before it spends much memory. The kind picks the builder and is also the
 * word expected in the error.
 */
using Proto.Tiled;

public class LoadBudgetTests : GameTest
{
    [Theory]
    [InlineData("shapes")]
    [InlineData("texts")]
    [InlineData("segments")]
    public void A_small_map_whose_sizes_multiply_is_refused_cheaply(string kind)
    {
        var packed = (
            kind switch
            {
                "shapes" => ManyShapes(),
                "texts" => LongTags(),
                _ => ManySegmentsAndLayers(),
            }
        ).Pack();
        ExpectError($"its {kind} need too much");
        // Read after packing, so that building the document does not count. The total only grows,
        // whatever the collector frees; the limit is 256 MiB.
        var before = GC.GetTotalAllocatedBytes();

        var loader = MapBuilder.Load(packed);

        Assert.Null(loader.Map);
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 256 << 20);
    }

    private static MapBuilder ManyShapes()
    {
        var map = new MapBuilder();
        var gid = map.Tile("goblin");
        var shape = new Proto.Tiled.Object
        {
            Type = "skipped",
            Polygon = new Points { X = { new float[1024] }, Y = { new float[1024] } },
        };
        // One shape listed 64 times gives the tile 65,536 points; 30,000 placed objects would make
        // that nearly two billion.
        map.Document.TileSets[0].Tiles[0].Objects.Add(Enumerable.Repeat(shape, 64));
        for (var i = 0; i < 30_000; i++)
            map.Place(gid, 0, 0);
        return map;
    }

    private static MapBuilder LongTags()
    {
        var map = new MapBuilder();
        // The text is stored once, but a copy for each of 2000 objects would be 400 million
        // characters.
        var gid = map.Tile("goblin", ("tags", new string('A', 200_000)));
        for (var i = 0; i < 2000; i++)
            map.Place(gid, 0, 0);
        return map;
    }

    private static MapBuilder ManySegmentsAndLayers()
    {
        var map = new MapBuilder(1, 5000);
        map.Document.Properties = map.Set(("segmented", true));
        // Neighbouring rows always differ, and 5000 rows times 80,000 layers makes 400 million
        // pairs.
        var bands = Enumerable.Range(0, 5000).Select(row => (uint)(row % 2));
        map.Document.Layers.Add(new LayerOrObjectGroup { TileLayer = new() { Tiles = { bands } } });
        map.Document.Layers.Add(Enumerable.Repeat(new LayerOrObjectGroup(), 80_000));
        return map;
    }
}
