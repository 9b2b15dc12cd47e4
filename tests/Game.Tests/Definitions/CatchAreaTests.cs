/*
 * Checks the geometry of catch areas and their binary form, using one line and one circle
 * converted from definitions.
 */
using Network;

public class CatchAreaTests
{
    private static readonly CatchArea s_line = new CatchAreaDef { LineWidth = 20, LineLength = 100 }.Convert();
    private static readonly CatchArea s_circle = new CatchAreaDef { CircleRadius = 50, LineWidth = 20 }.Convert();

    /// <summary>
    /// The outline measures 20 + 100 + 20 + 100 = 240 and begins in the middle of the start edge. A
    /// quarter is 60: 10 to the corner and 50 along the side, which gives (-10, 50). The direction
    /// (0, 3) is not of unit length and must not stretch the result.
    /// </summary>
    [Theory]
    [InlineData(0f, 0f, 0f)]
    [InlineData(5 / 240f, -5f, 0f)]
    [InlineData(0.25f, -10f, 50f)]
    [InlineData(0.5f, 0f, 100f)]
    [InlineData(180 / 240f, 10f, 50f)]
    [InlineData(1f, 0f, 0f)]
    public void The_outline_of_a_line_runs_from_its_start_counter_to_the_clock(float fraction, float x, float y)
    {
        var point = s_line.GetFractionalPositionOnPerimeter(fraction, new Vec2(5, 5), new Vec2(0, 3));
        Assert.True((point - new Vec2(5 + x, 5 + y)).Length < 0.001f, point.ToString());
    }

    [Fact]
    public void Circles_reach_as_far_as_their_radius_on_both_sides()
    {
        Assert.Equal((50, 100), (s_circle.GetMaxSize(), s_circle.GetDiameter()));
        // Fractions of -1 and 2 give the two ends of the diameter and nothing further out.
        Assert.Equal(new Vec2(-50, 0), s_circle.GetFractionalPositionOnCenterLine(-1, Vec2.Zero, Vec2.Right));
        Assert.Equal(new Vec2(50, 0), s_circle.GetFractionalPositionOnCenterLine(2, Vec2.Zero, Vec2.Right));
        Assert.True(s_circle.GetFractionalPositionOnPerimeter(0.25f, Vec2.Zero, Vec2.Right) == new Vec2(0, 50));
    }

    [Fact]
    public void Areas_survive_the_wire_without_the_points_of_their_paths()
    {
        CatchArea[] areas =
        [
            CatchArea.None,
            CatchArea.AimTarget,
            s_circle,
            s_line,
            new CatchAreaDef
            {
                ConeAngle = 45,
                ConeMinWidth = 50,
                ConeLength = 300,
            }.Convert(),
            new()
            {
                AreaShape = CatchArea.Shape.Path,
                PathScale = 7,
                PathWidth = 8,
            },
        ];
        var writer = new TypedBinaryWriter(0);
        foreach (var area in areas)
            area.Serialize(writer);
        // Kept out of the array because it does not come back equal: MaxDistance returns as
        // PathScale, but the list of paths is lost.
        new PathMagicDef { Paths = [new PathDef()], MaxDistance = 9 }
            .GetCatchArea()
            .Serialize(writer);

        var reader = new TypedBinaryReader(writer.ArraySegment, 0);
        foreach (var area in areas)
            Assert.Equal(area, CatchArea.Deserialize(reader));
        var paths = CatchArea.Deserialize(reader);
        Assert.Equal((CatchArea.Shape.MultiplePaths, 9f, null), (paths.AreaShape, paths.PathScale, paths.SourcePathList));
        // Nothing may be left over, or writing and reading would disagree about the length of an
        // area.
        Assert.Equal(0, reader.BytesLeft);
    }
}
