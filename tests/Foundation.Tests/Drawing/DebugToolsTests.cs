/// <summary>
/// Draws debug shapes through a running engine and checks the line segments that reach the screen.
/// The constructor starts the host with a recording screen and sets up a main camera, and each test
/// then passes its draw calls to that screen's Capture, which steps one frame. Simple lines are
/// compared by their end points, more complex shapes by their number of segments.
/// </summary>
public sealed class DebugToolsTests : EngineTest
{
    private static readonly Vec2 s_right = Vec2.Right,
        s_up = Vec2.Up;
    private static readonly Color s_color = DebugTools.neonGreen;
    private readonly LineScreen _screen = new();

    public DebugToolsTests()
    {
        EngineHost.Start(new SteppedClock(), new NoInput(), _screen, new FixedTextShaper(), new NoImageCodec(), new SilentOutput());
        var camera = New("camera").Add<Camera>();
        camera.IsMain = true;
        // The view reaches 1000 units from its centre, so one unit is one pixel on the 2000 pixel
        // screen and captured lines can be compared with world coordinates.
        camera.OrthoSize = 1000;
    }

    [Fact]
    public void Lines_are_shortened_and_shifted()
    {
        var to = new Vec2(10, 0);
        var lines = _screen.Capture(() =>
        {
            // A positive length is the length drawn, zero draws the whole vector, and a negative
            // one is taken off the end: 10 - 2 = 8. The offset of 5 moves a line to the right of
            // its direction, here to y = -5.
            DebugTools.DrawDir(default, to, 3, s_color);
            DebugTools.DrawDir(default, to, 0, s_color);
            DebugTools.DrawDir(default, to, -2, s_color);
            DebugTools.DrawDirOffset(default, to, 3, 5, s_color);
            DebugTools.DrawDirOffset(default, to, -2, 5, s_color);
            DebugTools.DrawLineOffset(default, to, 5, s_color);
            DebugTools.DrawAngle(to, 90, 7, s_color);
        });
        Assert.Equal(
            [
                (default, new Vec2(3, 0)),
                (default, to),
                (default, new Vec2(8, 0)),
                (new Vec2(0, -5), new Vec2(3, -5)),
                (new Vec2(0, -5), new Vec2(8, -5)),
                (new Vec2(0, -5), new Vec2(10, -5)),
                (to, new Vec2(10, 7)),
            ],
            lines
        );
    }

    [Fact]
    public void Outlines_close()
    {
        var box = _screen.Capture(() => DebugTools.Draw2DRect(default, new Vec2(4, 2), s_color));
        // The rectangle is centred on its position, so 4 x 2 reaches from -2 to 2 and from -1 to
        // 1. Its sides run clockwise from the top left.
        Assert.Equal([new Vec2(-2, 1), new Vec2(2, 1), new Vec2(2, -1), new Vec2(-2, -1)], box.Select(line => line.From));
        Assert.Equal(box, _screen.Capture(() => DebugTools.DrawRect(default, new Vec2(4, 2), s_up, s_color)));

        List<Vec2> points = [default, s_right, s_up];
        // The third line leads from the last point back to the first. Two points give a single
        // line, since closing would only draw it again.
        Assert.Equal((s_up, default), _screen.Capture(() => DebugTools.DrawPolygon(s_color, points))[2]);
        Assert.Single(_screen.Capture(() => DebugTools.DrawPolygon(s_color, points[..2])));
    }

    /// <summary>
    /// The counts for round shapes fit one segment per 50 units of circumference, held between 16
    /// and 60: radius 300 gives 1885 / 50, cut to 37. The ellipse goes by its larger radius, 2513 /
    /// 50, cut to 50. The actions draw nothing until Capture runs them.
    /// </summary>
    public static TheoryData<string, int, Action> Shapes =>
        new()
        {
            { "circle without segments", 0, () => DebugTools.DrawCircle(default, 100, s_color, 0) },
            { "small circle", 16, () => DebugTools.DrawCircle(default, 100, s_color) },
            { "circle", 37, () => DebugTools.DrawCircle(default, 300, s_color) },
            { "large circle", 60, () => DebugTools.DrawCircle(default, 1000, s_color) },
            { "ellipse", 50, () => DebugTools.DrawEllipse(default, 100, 400, s_color) },
            { "defined shape", 50, () => DebugTools.DrawShape(new ShapeDef { RadiusX = 100, RadiusY = 400 }, default, s_color) },
            { "shape of a character", 16, () => new ShapeCircle(9).DebugDraw(default, s_color) },
            { "pie", 7, () => DebugTools.DrawPie(default, 10, 0, 100, s_color) },
            { "pie that ends before it starts", 3, () => DebugTools.DrawPie(default, 10, 100, 0, s_color) },
            { "cross", 2, () => DebugTools.Draw2DCross(default, 10, s_color) },
            { "cone", 4, () => DebugTools.DrawCone(default, s_right, 60, 2, 10, s_color) },
            { "arrow", 5, () => DebugTools.DrawArrow(default, s_right * 10, 2, s_color) },
            { "turned rectangle", 9, () => DebugTools.DrawTrs(RectangleTrs.FromRaw(default, s_up, new Vec2(50, 50)), s_color) },
            { "what should stay for a while", 0, () => DebugTools.AddCircle(5, default, 10, s_color) },
        };

    /// <summary>
    /// Delegates cannot be serialized, so the rows are enumerated when the test runs and not at
    /// discovery. Assert.True is used because it takes a message, which names the shape that
    /// failed.
    /// </summary>
    [Theory]
    [MemberData(nameof(Shapes), DisableDiscoveryEnumeration = true)]
    public void Shapes_consist_of_segments(string shape, int segments, Action draw) =>
        Assert.True(segments == _screen.Capture(draw).Length, shape);

    [Fact]
    public void Circles_cannot_be_drawn_from_their_definition() =>
        Assert.Throws<ArgumentOutOfRangeException>(() =>
            DebugTools.DrawShape(new ShapeDef { Type = ShapeDef.ShapeType.Circle }, default, s_color)
        );
}
