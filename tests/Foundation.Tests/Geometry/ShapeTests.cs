/// <summary>
/// Pins the geometry of circles, ellipses and turned rectangles to values worked out by hand, and
/// compares an ellipse of equal radii with a circle on random input. A shape holds only its size
/// here and gets its position with each call, so the two static shapes can serve several tests. Rim
/// distances are signed: positive outside, negative inside. Rectangles carry their own centre, up
/// direction and size.
/// </summary>
public sealed class ShapeTests : EngineTest
{
    private static readonly Vec2 s_at = new(10, 20);
    private static readonly ShapeBase s_ellipse = new ShapeEllipse(new Vec2(2, 1)),
        s_circle = new ShapeCircle(1);

    [Fact]
    public void Points_against_an_ellipse()
    {
        // The radii are 2 along x and 1 along y, so 1.9 to the right is inside while 1.1 upwards
        // is already outside.
        Assert.True(s_ellipse.ContainsPoint(s_at, s_at + new Vec2(1.9f, 0)));
        Assert.False(s_ellipse.ContainsPoint(s_at, s_at + new Vec2(0, 1.1f)));
        Assert.True(s_ellipse.GetClosestPointOnRim(s_at, s_at + new Vec2(10, 0), 0) == s_at + new Vec2(2, 0));
        // The last argument moves the rim outwards: 2 + 0.5 = 2.5 on the near side, and the same
        // length on the far side for the furthest point.
        Assert.True(s_ellipse.GetClosestPointOnRim(s_at, s_at + new Vec2(10, 0), 0.5f) == s_at + new Vec2(2.5f, 0));
        Assert.True(s_ellipse.GetFurthestPointOnRim(s_at, s_at + new Vec2(10, 0), 0.5f) == s_at - new Vec2(2.5f, 0));
        // From the centre there is no direction to follow, so the ellipse answers with the end of
        // its short axis, and the padding of 3 is not added.
        Assert.True(s_ellipse.GetClosestPointOnRim(s_at, s_at, 3) == s_at + new Vec2(0, 1));
        // Distances run along the line from the centre: 10 - 2 = 8 outside, and 1 - 2 = -1 for a
        // point 1 to the left. At the centre itself the short radius counts, which gives -1 again.
        Assert.Equal(
            [8, -1, -1],
            [
                s_ellipse.GetDistanceToRim(s_at, s_at + new Vec2(10, 0)),
                s_ellipse.GetDistanceToRim(s_at, s_at - new Vec2(1, 0)),
                s_ellipse.GetDistanceToRim(s_at, s_at),
            ],
            (a, b) => MathF.Abs(a - b) < 1e-4f
        );
    }

    /// <summary>
    /// Unlike the ellipse, a circle asked from its own centre returns that centre, again without
    /// the padding.
    /// </summary>
    [Fact]
    public void A_circle_without_a_direction_gives_its_centre() => Assert.Equal(s_at, s_circle.GetClosestPointOnRim(s_at, s_at, 3));

    /// <summary>An ellipse with equal radii must answer like the circle, wherever no exact touch is asked for.</summary>
    [Fact]
    public void Round_ellipses_answer_like_circles()
    {
        // A fixed seed repeats the same 500 cases in each run, so the bounds on hits below cannot
        // fail by chance.
        Rng.Seed(3);
        ShapeBase round = new ShapeEllipse(new Vec2(3, 3)),
            circle = new ShapeCircle(3);
        var hits = 0;
        for (var i = 0; i < 500; i++)
        {
            Vec2 at = Rng.PointInCircle() * 5,
                p = Rng.PointInCircle() * 12,
                dir = GeomTools.RandomOnUnitCircle();
            Assert.Equal(circle.IntersectsCircle(at, p, 1), round.IntersectsCircle(at, p, 1));
            Assert.Equal(circle.IntersectsLine(at, p, dir), round.IntersectsLine(at, p, dir));
            Assert.Equal(circle.IntersectsLineSegment(at, p, dir, 0, 4), round.IntersectsLineSegment(at, p, dir, 0, 4));
            Assert.Equal(circle.IntersectsLineSegment(at, p, dir, 2, 4), round.IntersectsLineSegment(at, p, dir, 2, 4));
            Assert.Equal(circle.IntersectsCone(at, p, dir, 40, 1, 5), round.IntersectsCone(at, p, dir, 40, 1, 5));
            // Yes-or-no answers must match exactly, but distances and points come from different
            // float arithmetic and may differ by up to 0.001.
            Assert.Equal(circle.GetDistanceToRim(at, p), round.GetDistanceToRim(at, p), 1e-3f);
            Assert.True((circle.GetClosestPointOnRim(at, p, 1) - round.GetClosestPointOnRim(at, p, 1)).Length < 1e-3f);
            if (circle.IntersectsCone(at, p, dir, 40, 1, 5))
                hits++;
        }
        // If the cone hit nearly always or hardly at all, equal answers would prove little, so
        // both outcomes must occur at least 50 times.
        Assert.InRange(hits, 50, 450);
    }

    [Fact]
    public void Shapes_against_shapes()
    {
        // Centres 4 apart, less the radii 1 and 2, leave a gap of 1. At 2.5 apart the result is
        // -0.5, and a negative distance goes with an intersection.
        Assert.Equal(1, s_circle.GetDistanceToShape(default, s_ellipse, new Vec2(4, 0)), 5);
        Assert.False(s_circle.IntersectsShape(default, s_ellipse, new Vec2(4, 0)));
        Assert.Equal(-0.5f, s_circle.GetDistanceToShape(default, s_ellipse, new Vec2(2.5f, 0)), 5);
        Assert.True(s_circle.IntersectsShape(default, s_ellipse, new Vec2(2.5f, 0)));
        Assert.True(s_circle.GetDirectionFromRimToRim(default, s_ellipse, new Vec2(4, 0)) == new Vec2(1, 0));
    }

    [Fact]
    public void Defined_shapes()
    {
        var def = new ShapeDef
        {
            Radius = 2,
            RadiusX = 5,
            RadiusY = 1,
        };
        var wide = MathTools.CreateShapeFromShapeDef(def);
        // With Type left at its default the shape reaches out to RadiusX, while the inner circle
        // is 2, the value of Radius and not that of RadiusY.
        Assert.Equal((5, 2), (wide.EnclosingCircleRadius(), wide.InscribedCircleRadius()));
        def.Type = ShapeDef.ShapeType.Circle;
        Assert.Equal(2, MathTools.CreateShapeFromShapeDef(def).EnclosingCircleRadius());
        // C# lets any number be cast to an enum, so the factory itself has to refuse a value it
        // has no shape for.
        def.Type = (ShapeDef.ShapeType)7;
        Assert.Throws<ArgumentOutOfRangeException>(() => MathTools.CreateShapeFromShapeDef(def));
    }

    /// <summary>
    /// Each direction has length 1 (0.36 + 0.64 for the slanted one), as the test multiplies it by
    /// distances.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(0, -1)]
    [InlineData(-0.6, 0.8)]
    public void A_turned_rectangle_faces_where_it_was_told(float x, float y)
    {
        var up = new Vec2(x, y);
        var rectangle = RectangleTrs.FromRaw(s_at, up, new Vec2(2, 6));
        Assert.True((rectangle.CalcUp() - up).Length < 1e-5f);
        Assert.True(rectangle.CalcCenter() == s_at);
        // A size of 2 by 6 means half extents of 1 and 3: 2.9 along the up direction is inside,
        // 1.1 sideways is outside.
        Assert.True(rectangle.Contains(s_at + up * 2.9f));
        Assert.False(rectangle.Contains(s_at + MathTools.PerpCw(up) * 1.1f));
        for (var i = 0; i < 20; i++)
            Assert.True(rectangle.Contains(rectangle.CalcRandomPoint()));

        // A null list is allowed, since the method creates it through the ref. Corner 2 is the one
        // at the upper right as seen along the rectangle's own up direction.
        List<Vec2>? corners = null;
        rectangle.CalcWorldCorners(ref corners);
        Assert.True((corners[2] - (s_at + up * 3 + MathTools.PerpCw(up))).Length < 1e-5f);
    }

    [Fact]
    public void Rectangles_that_touch_do_not_overlap()
    {
        var a = RectangleTrs.FromRaw(default, Vec2.Up, new Vec2(2, 2));
        var b = RectangleTrs.FromRaw(new Vec2(2, 0), Vec2.Up, new Vec2(2, 2));
        // The squares share only the edge at x = 1. Overlaps leaves the edge out while Contains
        // counts it in, so a point there belongs to both; moved to 1.9 they overlap by 0.1.
        Assert.False(a.Overlaps(b));
        Assert.True(a.Contains(new Vec2(1, 0)) && b.Contains(new Vec2(1, 0)));
        Assert.True(a.Overlaps(RectangleTrs.FromRaw(new Vec2(1.9f, 0), Vec2.Up, new Vec2(2, 2))));
    }
}
