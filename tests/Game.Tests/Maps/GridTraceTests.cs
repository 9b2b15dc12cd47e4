/// <summary>
/// Checks the grid queries of AStar on small maps: tracing a line, the distance to the nearest
/// wall, a circle touching a wall and the way out of a wall. The test framework makes a new
/// instance for each case, so a stamp put on the shared grid in one test is gone in the next.
/// Results come back through ref arguments, which the tests set first and compare together with the
/// returned state.
/// </summary>
public class GridTraceTests : GameTest
{
    /// <summary>
    /// Ten columns by five rows; the wall covers x = 4 and 5 in rows 1 to 3, and rows 0 and 4 are
    /// open.
    /// </summary>
    private readonly AStar _grid = Grids.Draw("..........", "....##....", "....##....", "....##....", "..........");

    /// <summary>
    /// A stop gives the last cell inside the grid before a wall or the edge, (3, 2) or (9, 3), when
    /// open ground is expected. When wall is expected it gives the first open cell behind it, (6,
    /// 2). A start on the wrong ground gives the start itself.
    /// </summary>
    [Theory]
    [InlineData(0, 2, 9, 2, true, "StoppedEarly (3, 2)")]
    [InlineData(0, 0, 9, 0, true, "ReachedEndPos (9, 0)")]
    // Exactly through corners, past the wall's.
    [InlineData(1, 0, 5, 4, true, "StoppedEarly (3, 2)")]
    [InlineData(5, 2, 9, 2, false, "StoppedEarly (6, 2)")]
    [InlineData(4, 1, 5, 3, false, "ReachedEndPos (5, 3)")]
    // Starts in a wall; leaves the grid.
    [InlineData(4, 2, 0, 2, true, "StoppedEarly (4, 2)")]
    [InlineData(8, 3, 15, 3, true, "StoppedEarly (9, 3)")]
    public void Lines_stop_where_the_ground_changes(int x0, int y0, int x1, int y1, bool expectOpen, string expected)
    {
        var at = Vec2i.Zero;
        var result = _grid.TraceLine(new Vec2i(x0, y0), new Vec2i(x1, y1), expectOpen, ref at, false);
        Assert.Equal(expected, $"{result} {at}");
    }

    [Fact]
    public void Stamped_cells_can_count_as_open()
    {
        // The stamp blocks only the cell (2, 0), so the trace ends at (1, 0) unless its last
        // argument lets stamped cells pass.
        var stamp = new DistanceFieldStamp(2, 0, 1, 1);
        stamp.Block(0, 0);
        _grid.StampTiles(stamp, true, AStar.DfStampOwner.Character((SyncedObjectId)7));

        var at = Vec2i.Zero;
        Assert.Equal(AStar.TraceLineResult.StoppedEarly, _grid.TraceLine(Vec2i.Zero, new Vec2i(9, 0), true, ref at, false));
        Assert.Equal(new Vec2i(1, 0), at);
        Assert.Equal(AStar.TraceLineResult.ReachedEndPos, _grid.TraceLine(Vec2i.Zero, new Vec2i(9, 0), true, ref at, true));
    }

    [Fact]
    public void The_nearest_wall_along_a_line_is_found_for_cells_and_for_points()
    {
        var room = new AStar(21, 21);
        // Nothing is blocked here, so the edge itself counts as wall: from x = 2 to the column x =
        // -1 is 3.
        Assert.Equal(3, room.NearestDistanceToLine(new Vec2i(2, 10), new Vec2i(18, 10)));
        Assert.Equal(3, room.NearestDistanceToLine(new Vec2(2.5f, 10.5f), new Vec2(18.2f, 9.1f)));
        // x = 22 lies outside the columns 0 to 20, which gives -1000 and no distance.
        Assert.Equal(-1000, room.NearestDistanceToLine(new Vec2i(2, 10), new Vec2i(22, 10)));

        // The line climbs 1.1 over 3 columns and crosses y = 2 at about x = 2.86, hence (2, 2)
        // comes before (3, 2).
        Assert.Equal(
            [new(1, 1), new(2, 1), new(2, 2), new(3, 2), new(4, 2)],
            room.RaycastEnumerator(new Vec2(1.5f, 1.5f), new Vec2(4.5f, 2.6f))
        );
        // An end outside the grid gives no cells at all, not those up to the edge.
        Assert.Empty(room.RaycastEnumerator(new Vec2(1.5f, 1.5f), new Vec2(4.5f, -2)));
    }

    [Theory]
    [InlineData(2, 2.5f, 0.5f, "Outside")]
    [InlineData(3.7f, 2.5f, 0.5f, "OutsideOverlap (4.00, 2.50) (-1.00, 0.00)")]
    [InlineData(4.2f, 2.5f, 0.5f, "InsideOverlap (4.00, 2.50) (1.00, 0.00)")]
    // A corner pushes along its diagonal.
    [InlineData(3.8f, 0.8f, 0.5f, "OutsideOverlap (4.00, 1.00) (-0.71, -0.71)")]
    [InlineData(0.2f, 2.5f, 0.5f, "OutsideOverlap (0.00, 2.50) (1.00, 0.00)")]
    [InlineData(-5, 2.5f, 0.5f, "Inside")]
    public void Circles_know_where_they_touch_a_wall(float x, float y, float radius, string expected)
    {
        Vec2 at = default,
            normal = default;
        var result = _grid.TestCircleIntersection(new Vec2(x, y), radius, ref at, ref normal);
        // The point and the normal are compared only for overlaps. The normal runs from the
        // touched point towards the circle's middle, even when that lies in the wall.
        var overlaps = result is AStar.Intersection.OutsideOverlap or AStar.Intersection.InsideOverlap;
        Assert.Equal(expected, overlaps ? $"{result} {at} {normal}" : $"{result}");
    }

    [Theory]
    [InlineData(4, 2, 5, true, 3, 3)]
    [InlineData(5, 2, 5, true, 6, 2)]
    [InlineData(1, 1, 5, true, 1, 1)]
    [InlineData(4, 2, 0, false, 4, 2)]
    public void Who_stands_in_a_wall_walks_out(int x, int y, int maxDist, bool found, int toX, int toY)
    {
        // A failed search must still write the start: (4, 2) with a distance of 0 is expected
        // back, not these zeros.
        int atX = 0,
            atY = 0;
        Assert.Equal(found, _grid.WalkOut(x, y, maxDist, ref atX, ref atY));
        Assert.Equal((toX, toY), (atX, atY));
    }
}
