/*
 * Moves trolleys along one bent path, 60 wide, and checks the world position or distance they end
 * at. Segment 0 is 100 long, segment 1 has no length because its points coincide, and segment 2 is
 * 200 long. PositionOf turns a trolley back into a point for the comparisons.
 */
using Trolley = PathSequence.Trolley;

public sealed class PathSequenceTests
{
    // Up, a repeated point, then to the right.
    private readonly PathSequence _path = new([new(0, 0), new(0, 100), new(0, 100), new(200, 100)], 60);

    [Theory]
    [InlineData(0, 40, 30, false, 0, 70)]
    [InlineData(0, 40, 90, false, 30, 100)]
    [InlineData(2, 30, -50, false, 0, 80)]
    [InlineData(0, 40, 400, false, 340, 100)]
    [InlineData(0, 40, 400, true, 200, 100)]
    [InlineData(2, 30, -200, false, 0, -70)]
    [InlineData(2, 30, -200, true, 0, 0)]
    public void ATrolleyRunsAroundCornersAndBeyondTheEndsUnlessClamped(
        int segment,
        float progress,
        float distance,
        bool clamp,
        float x,
        float y
    )
    {
        var trolley = new Trolley(segment, progress, 0);
        // From 40 on segment 0, a distance of 90 uses up the remaining 60, skips the empty segment
        // and leaves 30 on segment 2, which is 30,100.
        _path.AdvanceTrolleyOnSegment(trolley, distance, clamp, ref trolley);
        Assert.Equal(new Vec2(x, y), PositionOf(trolley));
    }

    [Fact]
    public void AFollowingTrolleyNeverGoesBackASegment()
    {
        var trolley = _path.CreateStartTrolley();
        _path.UpdateTrolleyProgress(new Vec2(80, 110), 0, trolley, ref trolley);
        Assert.Equal(180, _path.DistanceFromStart(trolley));
        // The point is nearer to segment 0, but the trolley stops at the start of segment 2.
        _path.UpdateTrolleyProgress(new Vec2(0, 10), 0, trolley, ref trolley);
        Assert.Equal(new Trolley(2, 0, 0), trolley);
    }

    [Fact]
    public void TheClosestPointKeepsItsSideWithinThePathsWidth()
    {
        var trolley = Trolley.None;
        _path.FindClosestPoint(new Vec2(-50, 20), 100, 1000, ref trolley);
        Assert.Equal(new Vec2(-30, 20), PositionOf(trolley));
        // The point is 50 from the middle line and only 20 from the path's edge, so a limit of 40
        // failing shows that the middle line counts. The earlier result is overwritten.
        _path.FindClosestPoint(new Vec2(-50, 20), 40, 1000, ref trolley);
        Assert.False(trolley.Valid);
    }

    private Vec2 PositionOf(Trolley trolley)
    {
        Vec2 position = default,
            direction = default;
        _path.CalcWorldPosFromTrolley(trolley, ref position, ref direction);
        return position;
    }
}
