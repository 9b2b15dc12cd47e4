/// <summary>
/// Checks the plane geometry helpers: signed area and winding, points in shapes, circles against
/// lines, segments and cones, clipping and triangulation. Most outlines are listed clockwise, which
/// gives a positive area, and the unit square is shared by several tests, which must leave it
/// unchanged. Area also serves as a check on other results, since clipped pieces and triangles have
/// to add up to a known size.
/// </summary>
public sealed class GeomToolsTests : EngineTest
{
    private static readonly Vec2[] s_square = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    [Fact]
    public void Outlines_run_clockwise()
    {
        Vec2[] turned = [.. s_square.Reverse()];
        // The sign tells the winding: 1 for clockwise, -1 for the same corners reversed. MakeCW
        // returns true only when it had to turn the outline, hence false the second time.
        Assert.Equal((1, -1), (GeomTools.Area(s_square), GeomTools.Area(turned)));
        Assert.True(GeomTools.MakeCW(ref turned));
        Assert.Equal(s_square, turned);
        Assert.False(GeomTools.MakeCW(ref turned));
    }

    [Theory]
    [InlineData(0.5, 0.5, true)]
    [InlineData(1, 0.5, true)]
    [InlineData(0, 0, true)]
    [InlineData(1.01, 0.5, false)]
    [InlineData(0.5, -0.01, false)]
    public void Edges_belong_to_their_outline(float x, float y, bool inside)
    {
        var p = new Vec2(x, y);
        Assert.Equal(inside, GeomTools.PointInPolygon(p, s_square));
        Assert.Equal(inside, GeomTools.PointInRect(p, new Rect(0, 0, 1, 1)));
        // The square is split along its diagonal, so a point belongs to it when either half takes
        // it.
        Assert.Equal(
            inside,
            GeomTools.PointInTriangle(p, s_square[0], s_square[1], s_square[2])
                || GeomTools.PointInTriangle(p, s_square[0], s_square[2], s_square[3])
        );
    }

    [Fact]
    public void Only_one_of_the_line_tests_takes_a_line_that_touches()
    {
        Vec2 p1 = default,
            p2 = default;
        float d1 = 0,
            d2 = 0;
        // The circle around (5, 1) with radius 1 only touches the line. This overload calls that a
        // miss, while the one that returns points reports a hit with both points at (5, 0).
        Assert.False(GeomTools.CircleLineIntersection(new Vec2(5, 1), 1, default, Vec2.Right));
        Assert.True(GeomTools.CircleLineIntersection(new Vec2(5, 1), 1, default, Vec2.Right, ref p1, ref d1, ref p2, ref d2));
        Assert.Equal((new Vec2(5, 0), new Vec2(5, 0), 5, 5), (p1, p2, d1, d2));

        // Half the chord is the root of 25 - 9, which is 4, so the line is cut at 5 - 4 = 1 and 5
        // + 4 = 9.
        Assert.True(GeomTools.CircleLineIntersection(new Vec2(5, 3), 5, default, Vec2.Right, ref p1, ref d1, ref p2, ref d2));
        Assert.Equal((new Vec2(1, 0), new Vec2(9, 0), 1, 9), (p1, p2, d1, d2));

        Assert.False(GeomTools.CircleLineIntersection(new Vec2(5, 6), 5, default, Vec2.Right, ref p1, ref d1, ref p2, ref d2));
        // A miss resets the second point and distance, which still held (9, 0) and 9 from the call
        // before.
        Assert.Equal((default, 0), (p2, d2));
    }

    /// <summary>
    /// The ends are not squared off: (10.8, 0.8) is about 1.13 away from the end and misses. A
    /// width of 4 adds 2 to each side, so 2.5 is within 1 + 2, but it does not lengthen the
    /// segment, and 11.1 still misses.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 0, true)]
    [InlineData(10.9, 0, 0, true)]
    [InlineData(10.8, 0.8, 0, false)]
    [InlineData(-0.8, 0.8, 0, false)]
    [InlineData(5, 2.5, 0, false)]
    [InlineData(5, 2.5, 4, true)]
    [InlineData(11.1, 0, 4, false)]
    public void A_circle_of_radius_1_against_a_segment_of_length_10(float x, float y, float width, bool hit) =>
        Assert.Equal(hit, GeomTools.CircleLineSegmentIntersection(new Vec2(x, y), 1, default, Vec2.Right, width, 10));

    /// <summary>
    /// The cone is 2 wide at its start, 1 to each side, and at 45 degrees per side gains one unit
    /// for each unit forward: the limit is 6 at x = 5 and 11 at x = 10. Length is measured along
    /// the axis, so (10, 10.9) is inside although it is farther than 10 from the origin.
    /// </summary>
    [Theory]
    [InlineData(0, 0.9, true)]
    [InlineData(0, 1.1, false)]
    [InlineData(10, 10.9, true)]
    [InlineData(10, 11.1, false)]
    [InlineData(10, -10.9, true)]
    [InlineData(5, 6.1, false)]
    [InlineData(10.1, 0, false)]
    [InlineData(-0.1, 0, false)]
    public void A_cone_of_90_degrees_starts_with_its_width(float x, float y, bool inside)
    {
        var p = new Vec2(x, y);
        Assert.Equal(inside, GeomTools.PointInCone(p, default, Vec2.Right, 90, 2, 10));
        Assert.Equal(inside, GeomTools.CircleConeIntersection(p, 0.01f, default, Vec2.Right, 90, 2, 10));
        // No row lies more than 0.1 outside, so a radius of 0.5 reaches the cone from all of them.
        Assert.True(GeomTools.CircleConeIntersection(p, 0.5f, default, Vec2.Right, 90, 2, 10));
    }

    [Fact]
    public void Clipping_cuts_to_the_rectangle()
    {
        var result = new Vec2[8];
        Assert.Equal(4, GeomTools.Clip(new Rect(0.5f, -1, 5, 5), s_square, 4, ref result));
        // The buffer has room for eight points but only the first four are valid, so the count
        // must be passed along.
        Assert.Equal(0.5f, GeomTools.Area(result, 4));
        Assert.All(result[..4], p => Assert.InRange(p.x, 0.5f, 1));

        Assert.Equal(4, GeomTools.Clip(new Rect(-1, -1, 5, 5), s_square, 4, ref result));
        Assert.Equal(s_square, result[..4]);

        // A corner cut off by each side of a smaller rectangle turned against the outline.
        Vec2[] diamond = [new(0, 2), new(2, 0), new(0, -2), new(-2, 0)];
        Assert.Equal(8, GeomTools.Clip(new Rect(-1.5f, -1.5f, 3, 3), diamond, 4, ref result));
        // The diamond has an area of 8, and each side cuts off a corner 1 wide and 0.5 high, so 8
        // - 4 x 0.25 = 7. All eight slots are in use here.
        Assert.Equal(7, GeomTools.Area(result), 5);

        Assert.Equal(0, GeomTools.Clip(new Rect(2, 2, 5, 5), s_square, 4, ref result));
        // Without overlap the count is 0 and the buffer keeps the points of the previous call, so
        // only the count tells that nothing is left.
        Assert.Equal(7, GeomTools.Area(result), 5);
    }

    public static TheoryData<Vec2[]> Outlines =>
        [
            new Vec2[] { new(0, 0), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 0) },
            new Vec2[] { new(0, 0), new(-2, 3), new(0, 5), new(3, 5), new(4, 2), new(2, 0) },
            new Vec2[] { new(0, 0), new(0, 5), new(1, 5), new(1, 1), new(2, 1), new(2, 5), new(3, 5), new(3, 0) },
        ];

    [Theory]
    [MemberData(nameof(Outlines))]
    public void Triangles_cover_the_outline(Vec2[] outline)
    {
        var triangles = GeomTools.Triangulate(outline);
        // An outline of n corners always splits into n - 2 triangles: six corners give 4
        // triangles, or 12 indices.
        Assert.Equal(3 * (outline.Length - 2), triangles.Length);
        var areas = triangles.Chunk(3).Select(t => GeomTools.Area(outline[t[0]], outline[t[1]], outline[t[2]])).ToArray();
        Assert.All(areas, a => Assert.True(a >= 0));
        // With no triangle turned the wrong way, an equal sum rules out plain overlaps and gaps;
        // for the first outline it is 4 - 1 = 3.
        Assert.Equal(GeomTools.Area(outline), areas.Sum(), 4);
    }

    [Fact]
    public void Triangles_start_at_the_end_of_a_convex_outline_and_bad_outlines_are_refused()
    {
        Assert.Equal([2, 3, 0, 0, 1, 2], GeomTools.Triangulate(s_square));
        // A counterclockwise outline is refused, not turned round, so callers have to fix the
        // winding first. Fewer than three points are refused too.
        Assert.Throws<ArgumentOutOfRangeException>(() => GeomTools.Triangulate([.. s_square.Reverse()]));
        Assert.Throws<ArgumentOutOfRangeException>(() => GeomTools.Triangulate(s_square[..2]));
    }
}
