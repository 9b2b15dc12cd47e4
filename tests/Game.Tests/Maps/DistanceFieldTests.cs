/// <summary>
/// Checks what AStar derives from its blocked cells: the distance to the nearest cell of the other
/// kind, the islands of connected open cells, and paths. Tests change cells or apply stamps and
/// then read the results. Distances are refreshed by UpdateDistanceField, while reading Islands
/// brings the regions up to date after a stamp. Searched recomputes distances by brute force as a
/// reference.
/// </summary>
public class DistanceFieldTests : GameTest
{
    [Fact]
    public void Every_cell_knows_how_far_the_nearest_wall_or_open_cell_is()
    {
        var grid = new AStar(10, 10);
        grid.UpdateDistanceField();
        // The surroundings count as wall, so the corners are 1 away and 5,5 is 5 away. Outside the
        // grid the answer is -1000.
        Assert.Equal([1, 5, 1, -1000], [grid.WallDist(0, 0), grid.WallDist(5, 5), grid.WallDist(9, 9), grid.WallDist(10, 10)]);

        grid.SetRectBlocked(2, 2, 5, 5, true);
        grid.UpdateDistanceField();
        // Blocked cells count negatively. From 8,8 the block's corner at 6,6 is the root of 8
        // away, which is cut down to 2.
        Assert.Equal([-1, -3, 1, 2], [grid.WallDist(2, 4), grid.WallDist(4, 4), grid.WallDist(7, 7), grid.WallDist(8, 8)]);
    }

    [Fact]
    public void Distances_match_a_search_of_the_whole_grid()
    {
        var random = new Random(5);
        var grid = new AStar(45, 30);
        // The fixed seed repeats the same layout in each run, and the ranges keep every rectangle
        // within the 45 x 30 cells.
        for (var i = 0; i < 25; i++)
            grid.SetRectBlocked(random.Next(40), random.Next(25), 1 + random.Next(5), 1 + random.Next(5), true);
        grid.UpdateDistanceField();

        for (var y = 0; y < grid.Height; y++)
        {
            for (var x = 0; x < grid.Width; x++)
                Assert.Equal(Searched(grid, x, y), grid.WallDist(x, y));
        }
    }

    [Fact]
    public void A_winding_region_is_one_island_and_paths_reach_its_far_end()
    {
        var grid = Grids.Draw("########.", ".#...###.", "...#.....");

        // In row order the region first shows up in separate runs, such as 8,0 and 0,1, which join
        // only further on; they must still end up with one number.
        Assert.Equal("########0 0#000###0 000#00000", Islands(grid));
        Assert.EndsWith("8,0", grid.FindPath(new Vec2i(0, 1), new Vec2i(8, 0), 1, false, "").Cells());
    }

    [Fact]
    public void Stamps_outdate_paths_and_open_what_they_cover_when_they_go()
    {
        var grid = Grids.Draw(".....", "..#..", ".....");
        var path = grid.FindPath(new Vec2i(0, 0), new Vec2i(4, 2), 1, false, "");
        // The stamp reaches from row -1 to row 2, so its first row falls outside the grid and has
        // to be skipped.
        var stamp = new DistanceFieldStamp(2, -1, 1, 4);
        for (var row = 0; row < 4; row++)
            stamp.Block(0, row);
        var gate = AStar.DfStampOwner.SwitchableMapCollision("gate");

        grid.StampTiles(stamp, true, gate);
        // Stamping alone does not outdate the path; that happens when the islands are next worked
        // out.
        Assert.True(path.Valid);
        Assert.Equal(2, grid.Islands);
        Assert.False(path.Valid);
        Assert.True(grid.IsCellStamped(2, 2));
        Assert.False(grid.IsCellStamped(3, 2));

        grid.StampTiles(stamp, false, gate);
        Assert.Equal(1, grid.Islands);
        Assert.False(grid.IsCellStamped(2, 2));
        // Cell 2,1 was a wall before the stamp came, yet removing the stamp leaves it open.
        Assert.False(grid.IsBlocked(2, 1));
    }

    [Fact]
    public void Cells_outside_the_grid_stay_as_they_are()
    {
        var grid = new AStar(6, 4);
        grid.SetBlocked(6, 0, true);
        grid.SetBlocked(-1, 2, false);
        // This rectangle reaches column 6 of a grid that ends at 5. It is ignored as a whole, not
        // clipped, so 4,1 stays open.
        grid.SetRectBlocked(4, 1, 3, 1, true);

        Assert.Equal(1, grid.Islands);
        Assert.False(grid.IsBlocked(4, 1));
        Assert.True(grid.IsBlocked(-1, 2));
        Assert.Equal(-1, grid.IslandId_Safe(6, 0));
    }

    private static int Searched(AStar grid, int x, int y)
    {
        var blocked = grid.IsBlocked(x, y);
        var nearest = int.MaxValue;
        for (var oy = -1; oy <= grid.Height; oy++)
        {
            for (var ox = -1; ox <= grid.Width; ox++)
            {
                // The frame is a wall for open cells, but no cell at all for blocked ones.
                if (grid.IsBlocked(ox, oy) != blocked)
                    nearest = Math.Min(nearest, (ox - x) * (ox - x) + (oy - y) * (oy - y));
            }
        }
        // Rounding is toward zero, as in the grid: an offset of 2,2 gives 2, or -2 for a blocked
        // cell.
        return (int)Math.Sqrt(nearest) * (blocked ? -1 : 1);
    }

    private static string Islands(AStar grid) =>
        string.Join(
            " ",
            Enumerable
                .Range(0, grid.Height)
                .Select(y =>
                    string.Concat(Enumerable.Range(0, grid.Width).Select(x => grid.IsBlocked(x, y) ? "#" : $"{grid.IslandId(x, y)}"))
                )
        );
}
