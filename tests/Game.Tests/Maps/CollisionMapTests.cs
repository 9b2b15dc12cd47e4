/*
 * Checks how shapes drawn in a map document become blocked cells. MapBuilder assembles the
 * document, loading turns it into a Map, and Blocked lists the blocked cells as "x,y" with rows
 * counted from the bottom. Shapes that can change or move, such as gates and characters, end up in
 * stamps instead of the fixed collision map. The last test calls the polygon tracing in Collision
 * directly.
 */
using LevelData.Tiled;
using Proto.Tiled;
using MapObject = Proto.Tiled.Object;
using ProtoTile = Proto.Tiled.Tile;

/// <summary>On maps whose cells measure 16 x 16 pixels.</summary>
public class CollisionMapTests : GameTest
{
    private const string Blocking = "";

    private readonly MapBuilder _map = new(10, 20);

    public CollisionMapTests()
    {
        // 10 x 20 tiles of 48 pixels make 30 x 60 cells. Blocked divides by that 30, so the two
        // must change together.
        _map.Document.TileWidth = 48;
        _map.Document.TileHeight = 48;
    }

    [Fact]
    public void A_shape_blocks_what_it_touches_and_opens_only_what_it_covers()
    {
        AddCells(Blocking, 3, 7, 3, 2);
        Assert.Equal("3,7 4,7 5,7 3,8 4,8 5,8", Blocked());

        // The same rectangle now frees 5,8 alone: the outline counts as touching the other five
        // cells, and a walkable shape leaves touched cells blocked.
        AddCells("walkable", 3, 7, 3, 2);
        Assert.Equal("3,7 4,7 5,7 3,8", Blocked());

        // The last word counts.
        AddCells(Blocking, 5, 8, 1, 1);
        AddCells("decoration", 10, 10, 5, 5);
        Assert.Equal("3,7 4,7 5,7 3,8 5,8", Blocked());
    }

    [Fact]
    public void Gates_become_stamps_of_their_own()
    {
        AddCells("switchable", 6, 0, 2, 2).Name = "gate";

        var map = _map.Load().Map!;

        Assert.DoesNotContain(true, map.collisionMap);
        var stamp = map.mapCollisionStamps["gate"].Stamp!;
        Assert.Equal((6, 0, 2, 2), (stamp.x, stamp.y, stamp.width, stamp.height));
        // Covers takes cells of the map, not of the stamp: 7,1 is the far corner of the 2 x 2 gate
        // at 6,0.
        Assert.True(stamp.Covers(7, 1));
    }

    [Fact]
    public void A_world_seen_from_both_ends_has_the_same_walls_at_both()
    {
        _map.Place(_map.Tile("spawn"), 0, 640, ("mirrorworld", true));
        AddCells(Blocking, 3, 7, 2, 1);
        // With 60 rows, row 7 is reflected to 59 - 7 = 52, while the columns stay.
        Assert.Equal("3,7 4,7 3,52 4,52", Blocked());
    }

    [Theory]
    [InlineData(0u, 0, "3,0 3,1 3,2")]
    [InlineData(0x80000000u, 0, "5,0 5,1 5,2")]
    // A quarter turn clockwise about the lower left corner: the left side now lies on top.
    [InlineData(0u, 90, "3,-1 4,-1 5,-1")]
    public void Buildings_block_with_the_shape_of_their_sprite(uint mirrored, float rotation, string cells)
    {
        var building = new ProtoTile
        {
            Width = 48,
            Height = 48,
            Objects =
            {
                new MapObject { Width = 16, Height = 48 },
            },
        };
        _map.Document.TileSets.Add(new TileSet { FirstGid = 30, Tiles = { building } });
        // The top bit of a tile number mirrors it from left to right, which moves the 16 pixel
        // wall from column 3 to column 5. The rows expected above count from row 10, where the
        // building stands.
        var placed = _map.Place(30 | mirrored, 48, FootOfRow(10));
        placed.Width = 48;
        placed.Height = 48;
        placed.Rotation = rotation;
        // A building blocks nothing until its layer asks for it with includecollision.
        Assert.Equal("", Blocked());

        _map.Document.Layers[0].Properties = _map.Set(("includecollision", true));
        Assert.Equal(cells, Blocked(10));

        // A layer that scrolls at its own speed does not block, even with includecollision set.
        _map.Document.Layers[0].Properties = _map.Set(("includecollision", true), ("scrolly", 0.5f));
        Assert.Equal("", Blocked());
    }

    [Fact]
    public void What_a_character_blocks_goes_with_it()
    {
        var tower = _map.Tile("Tower");
        _map.Document.TileSets[0]
            .Tiles[0]
            .Objects.Add(
                new MapObject
                {
                    Type = "collision",
                    X = 16,
                    Y = 32,
                    Width = 16,
                    Height = 32,
                }
            );
        _map.Place(tower, 48, FootOfRow(0));

        var map = _map.Load().Map!;

        Assert.DoesNotContain(true, map.collisionMap);
        var stamp = map.entities[0].collisionStamp!;
        // The shape starts 16 pixels into a tile placed at 48, so its column is 64 / 16 = 4.
        Assert.Equal((4, 0, 1, 2), (stamp.x, stamp.y, stamp.width, stamp.height));
    }

    [Fact]
    public void Lines_cut_a_polygon_an_odd_number_of_times_on_the_way_in()
    {
        // An edge owns its upper end but not its lower one. Cuts at y = 0 are therefore left out
        // and those at y = 10 count, so a corner shared by two edges is not counted twice.
        var square = new Collision.Polygon([new(0, 10), new(10, 10), new(10, 0), new(0, 0)]);
        Assert.Empty(Collision.SlicePolyY(square, 0));
        Assert.Equal([10, 0], Collision.SlicePolyY(square, 5));
        Assert.Equal([10, 0], Collision.SlicePolyY(square, 10));

        var tiny = Collision.TracePoly([new(21, 31), new(24, 31), new(22, 36)], 10, 30, 30);
        Assert.Equal((new Vec2i(2, 3), Collision.Mode.Edge), (tiny.Offset, tiny.Map[0, 0]));

        var diamond = Collision.TracePoly([new(25, 0), new(50, 25), new(25, 50), new(0, 25)], 10, 30, 30);
        // Read as five rows of five: 0 is outside, 1 is crossed by the outline and 2 lies wholly
        // within.
        Assert.Equal("0111011211122211121101110", string.Concat(diamond.Map.Cast<Collision.Mode>().Select(mode => (int)mode)));

        // A shape left of the grid must not mark cells at its border.
        var besides = Collision.TracePoly([new(-9, 5), new(-5, 5), new(-5, 9)], 10, 30, 30);
        Assert.DoesNotContain(besides.Map.Cast<Collision.Mode>(), mode => mode != Collision.Mode.Outside);
    }

    private MapObject AddCells(string type, int x, int y, int width, int height) =>
        _map.Area(type, x * 16, FootOfRow(y + height), (uint)width * 16, (uint)height * 16);

    /// <summary>The document's y of a row's lower edge.</summary>
    private static int FootOfRow(int row) => 20 * 48 - 1 - row * 16;

    /// <summary>
    /// The document is loaded anew on each call, so changes made between two calls show up.
    /// </summary>
    private string Blocked(int fromRow = 0)
    {
        var cells = _map.Load().Map!.collisionMap;
        return string.Join(" ", Enumerable.Range(0, cells.Length).Where(i => cells[i]).Select(i => $"{i % 30},{i / 30 - fromRow}"));
    }
}
