/*
 * Checks how FlightData moves along a path of points with time. To makes a point and Fly a flight
 * that starts at (10, 20), with coordinates scaled by 100; at speed 100 a step of one unit
 * therefore takes one second. The tests call Advance with a time step, and partly with a target,
 * and then read position, progress and events.
 */
using SegmentTypes = PathPointDef.SegmentTypes;

public sealed class FlightDataTests
{
    /// <summary>
    /// The coordinate is a step from the point before, turned with the facing: (0, 1) followed by
    /// (0, -1) leads back to the start.
    /// </summary>
    private static PathPointDef To(float x, float y, SegmentTypes type = SegmentTypes.Linear, float wait = 0) =>
        new()
        {
            Coordinate = [x, y],
            SegmentType = type,
            Speed = 100,
            CanScale = [true, true],
            WaitTime = wait,
        };

    private static FlightData Fly(Vec2 facing, params PathPointDef[] points) =>
        new(
            new PathDef
            {
                PathPoints = points,
                Power = new PowerDef(),
                PowerDefTriggerAtPoint = 1,
            },
            new Vec2(10, 20),
            100,
            facing,
            null
        );

    [Theory]
    [InlineData(SegmentTypes.Linear, 0, 50)]
    [InlineData(SegmentTypes.Curve, -50, 50)]
    [InlineData(SegmentTypes.HalfCircle, -50, 50)]
    public void A_segment_bows_to_the_left_of_its_direction(SegmentTypes type, float x, float y)
    {
        var flight = Fly(Vec2.Up, To(0, 1, type));
        // The first call only starts the flight, so the position does not change yet.
        flight.Advance(0.5f);
        Assert.True(flight.Position == new Vec2(10, 20));
        flight.Advance(0.5f);
        Assert.True(Vec2.Distance(flight.Position, new Vec2(10 + x, 20 + y)) < 0.01f);
        flight.Advance(0.5f);
        Assert.True(Vec2.Distance(flight.Position, new Vec2(10, 120)) < 0.01f);
        // Having arrived is not being done: progress is 1, but it takes a further call to end the
        // flight.
        Assert.Equal((1f, false), (flight.Progress, flight.IsDone()));
    }

    [Fact]
    public void Points_turn_with_the_facing_and_events_come_once()
    {
        var flight = Fly(Vec2.Right, To(0, 1, wait: 0.7f), To(0, -1));
        var log = new List<string>();
        flight.PathPointStarted = () => log.Add("start");
        flight.PathPointEnded = () => log.Add("end");
        flight.PathDone = () => log.Add("done");
        // Step 0 starts the flight, steps 1 and 2 fly the first segment and steps 3 and 4 wait.
        // Hence the power comes at step 4, at the first point, which facing right puts at (110,
        // 20).
        for (var step = 0; !flight.IsDone(); step++)
        {
            flight.Advance(0.5f);
            if (flight.ShouldTriggerPowerDef)
                log.Add($"power {step} at {flight.Position}");
        }
        // One more call after the end must not repeat an event.
        flight.Advance(0.5f);

        // The wait of 0.7 s at the first point takes two steps of half a second.
        Assert.Equal(["start", "end", "start", "power 4 at (110.00, 20.00)", "end", "done"], log);
        Assert.Equal((true, 200f, 0.7f), (flight.LastPointIsStart, flight.PathLength, flight.PathWaitTime));
    }

    [Theory]
    [InlineData(SegmentTypes.Curve)]
    [InlineData(SegmentTypes.HalfCircle)]
    public void A_bowed_way_back_reaches_its_target(SegmentTypes type)
    {
        var flight = Fly(Vec2.Up, To(0, 1), To(0, -1, type));
        // 100 steps are about 2.9 s, ample for two segments of one second each. The target given
        // is where the path ends anyway.
        for (var step = 0; step < 100; step++)
            flight.Advance(new Vec2(10, 20), 1 / 35f);
        Assert.True(flight.IsDone());
    }

    [Fact]
    public void The_last_segment_follows_a_moving_target()
    {
        var flight = Fly(Vec2.Up, To(0, 1));
        // The target climbs 10 per step from 200, while the path by itself would end at 120.
        // Getting past 200 shows that the end moved along.
        for (var y = 200; !flight.IsDone(); y += 10)
            flight.Advance(new Vec2(10, y), 0.5f);
        Assert.True(flight.Position.y > 200);

        // A path without points ends with the first call and stays where it began.
        var nowhere = Fly(Vec2.Up);
        nowhere.Advance(0.5f);
        Assert.True(nowhere.IsDone() && nowhere.Position == new Vec2(10, 20));
    }
}
