/// <summary>
/// Checks the grid path finder AStar: which way FindPath takes around walls, how far it keeps from
/// them, what it returns and logs when it finds no way, and how the two optimizers thin out a path.
/// The constructor gathers FindPath warnings in _warnings for the tests to compare. Hand-drawn
/// grids are held against exact cell lists, random ones against PlainSearch, a slower search under
/// the same movement rules.
/// </summary>
public class PathSearchTests : GameTest
{
    private readonly List<string> _warnings = [];

    public PathSearchTests()
    {
        EngineLog.Received += (text, _, level) =>
        {
            // Cutting from "AStar" onwards drops whatever the log puts in front, so whole messages
            // can be compared.
            if (level == LogLevel.Warning && text.Contains("FindPath"))
                _warnings.Add(text[text.IndexOf("AStar", StringComparison.Ordinal)..]);
        };
    }

    [Theory]
    // No diagonal step past the corner of a wall.
    [InlineData(2, 0, 3, 1, "2,0 3,0 3,1")]
    // Out of the wall by the nearest open cell.
    [InlineData(2, 2, 0, 2, "2,2 1,2 0,2")]
    [InlineData(0, 2, 2, 2, "0,2 1,2")]
    // Out of the grid counts as its last cell.
    [InlineData(-5, 9, 1, 4, "0,4 1,4")]
    [InlineData(5, 1, 5, 1, "5,1")]
    // The room behind the wall cannot be reached: as near to it as the wall allows.
    [InlineData(5, 2, 8, 2, "5,2 6,2")]
    public void Ways_lead_around_walls(int fromX, int fromY, int toX, int toY, string way)
    {
        // One wall stands at x 2 from y 1 to 3, the other fills column 7 and cuts off column 8.
        // From 2,0 to 3,1 the diagonal would pass the wall cell 2,1, hence the step over 3,0.
        var grid = Grids.Draw(".......#.", "..#....#.", "..#....#.", "..#....#.", ".......#.");

        var path = grid.FindPath(new Vec2i(fromX, fromY), new Vec2i(toX, toY), 1, false, "");

        Assert.Equal(way, path.Cells());
        // A way that stops short of a blocked or unreachable target is still valid and logs
        // nothing.
        Assert.True(path.Valid);
        Assert.Empty(_warnings);
    }

    [Fact]
    public void A_preferred_distance_keeps_away_from_walls_where_there_is_room()
    {
        var grid = new AStar(15, 9);
        // Blocks x 5 to 9 in rows 0 and 1. Radius 1 lets the way run straight along row 2; radius
        // 3 makes it dip to row 4, three rows from the wall.
        grid.SetRectBlocked(5, 0, 5, 2, true);

        Assert.Equal(2, grid.FindPath(new Vec2i(1, 2), new Vec2i(13, 2), 1, false, "").points.Max(p => p.pos.y));
        var path = grid.FindPath(new Vec2i(1, 2), new Vec2i(13, 2), 3, false, "");
        Assert.Equal(4, path.points.Max(p => p.pos.y));
        Assert.Equal(new CellRect(1, 2, 13, 3), path.bounds);
    }

    [Theory]
    [InlineData(0, 0, 11, 6, "0,0 1,0 2,0 3,0 4,0 5,1 6,2 6,3 7,4 8,5 9,5 10,5 10,6 11,6")]
    [InlineData(11, 6, 0, 0, "11,6 10,5 9,5 8,5 7,5 7,4 6,3 5,3 4,3 3,3 2,3 1,3 1,2 1,1 0,0")]
    public void Of_equally_good_ways_it_is_always_the_same(int fromX, int fromY, int toX, int toY, string way)
    {
        // The way back is not the way there reversed, so the exact lists pin how ties are broken
        // in either direction.
        var grid = Grids.Draw(
            "............",
            "..##........",
            "..##....#...",
            "........#...",
            "....##......",
            "....##......",
            "............"
        );
        Assert.Equal(way, grid.FindPath(new Vec2i(fromX, fromY), new Vec2i(toX, toY), 3, false, "").Cells());
    }

    [Fact]
    public void A_search_without_a_way_stays_at_its_start_and_says_so()
    {
        var grid = new AStar(9, 3);
        // The true makes the radius binding, which the warning shows as "(enforced)". A failed
        // search returns the start cell twice, not an unassigned path.
        var path = grid.FindPath(new Vec2i(4, 1), new Vec2i(8, 1), 2, true, "a wide one");

        Assert.Equal("4,1 4,1", path.Cells());
        Assert.Equal(new CellRect(4, 1, 1, 1), path.bounds);
        Assert.False(path.IsUnassigned);

        grid.SetRectBlocked(0, 0, 9, 3, true);
        Assert.Equal("4,1 4,1", grid.FindPath(new Vec2i(4, 1), new Vec2i(8, 1), 1, false, "").Cells());
        // The messages print coordinates one higher than those passed in: 4,1 appears as (5, 2).
        Assert.Equal(
            [
                "AStar.FindPath failed. from=(5, 2) to=(9, 2) radius=2(enforced) - Debug Reason 'a wide one'",
                "AStar.FindPath failed. from=(5, 2) to=(9, 2) radius=1 - Debug Reason ''",
            ],
            _warnings
        );
    }

    [Fact]
    public void Costs_are_those_of_a_plain_search()
    {
        // The fixed seed repeats the same grid. Corners up to 34 and sizes up to 4 reach cell 37
        // at most, inside the 40.
        var random = new Random(11);
        var grid = new AStar(40, 40);
        for (var i = 0; i < 30; i++)
            grid.SetRectBlocked(random.Next(35), random.Next(35), 1 + random.Next(4), 1 + random.Next(4), true);
        for (var i = 0; i < 100; i++)
        {
            Vec2i from = new(random.Next(40), random.Next(40)),
                to = new(random.Next(40), random.Next(40));
            // Both ends must lie on island 0, because PlainSearch throws at its final lookup when
            // the target was never reached.
            if (grid.IslandId(from) != 0 || grid.IslandId(to) != 0)
                continue;
            var points = grid.FindPath(from, to, 1, false, "").points;
            var cost = 0f;
            for (var p = 1; p < points.Length; p++)
                cost += Vec2.Distance(points[p - 1].pos, points[p].pos);
            Assert.Equal(PlainSearch(grid, from, to), cost, 0.01f);
        }
    }

    [Fact]
    public void Shortened_paths_keep_their_turns()
    {
        var grid = new AStar(20, 20);
        grid.SetRectBlocked(8, 0, 4, 10, true);
        var path = grid.FindPath(new Vec2i(4, 2), new Vec2i(15, 2), 3, false, "");

        var points = grid.OptimizePath(path.points, 2, 0);

        // Four is the least: the start, a turn at either lower corner of the wall, and the target.
        Assert.InRange(points.Length, 4, path.points.Length / 2);
        Assert.Equal((new Vec2i(4, 2), new Vec2i(15, 2)), (points[0].pos, points[^1].pos));
        for (var i = 1; i < points.Length; i++)
            Assert.True(grid.NearestDistanceToLine(points[i - 1].pos, points[i].pos) > 0);

        AStar.Point[] row = [.. Enumerable.Range(2, 5).Select(y => AStar.AsPoint(new Vec2i(3, y), 3))];
        // Of five points in a straight line the first, fourth and last remain; the last is kept
        // although it directly follows the fourth.
        Assert.Equal([row[0].pos, row[3].pos, row[4].pos], grid.OptimizePath(row, 2, 0).Select(p => p.pos));
        Assert.Same(row, grid.OptimizePath(row, 2, 9));

        // Past the wall's corner the path is no longer a staircase, but still clear.
        var smooth = grid.OptimizePathExperimental(path.points, 1, 0, 0);
        for (var i = 1; i < smooth.Length; i++)
            Assert.True(grid.NearestDistanceToLine(smooth[i - 1], smooth[i]) > 0);
    }

    /// <summary>The length of the shortest path, by relaxing all cells until nothing changes.</summary>
    private static float PlainSearch(AStar grid, Vec2i from, Vec2i to)
    {
        var lengths = new Dictionary<Vec2i, float> { [from] = 0 };
        for (var changed = true; changed; )
        {
            changed = false;
            // The snapshot is needed because adding keys to a Dictionary while enumerating it
            // throws.
            foreach (var (cell, length) in lengths.ToArray())
            {
                for (var dx = -1; dx <= 1; dx++)
                {
                    for (var dy = -1; dy <= 1; dy++)
                    {
                        var next = cell + new Vec2i(dx, dy);
                        // A diagonal step needs both cells beside it open as well. The loop relies
                        // on IsBlocked being true outside the grid; otherwise it would spread
                        // without end.
                        if (grid.IsBlocked(next) || grid.IsBlocked(cell.x + dx, cell.y) || grid.IsBlocked(cell.x, cell.y + dy))
                            continue;
                        var own = length + MathF.Sqrt(dx * dx + dy * dy);
                        // The margin keeps gains that are mere rounding from setting changed again
                        // and again.
                        if (lengths.TryGetValue(next, out var known) && known <= own + 0.0001f)
                            continue;
                        lengths[next] = own;
                        changed = true;
                    }
                }
            }
        }
        return lengths[to];
    }
}
