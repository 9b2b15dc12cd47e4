/*
 * Checks a time range that includes its start and excludes its end, counted in whole seconds.
 */
using Google.Protobuf.WellKnownTypes;
using Proto;

public class TimeRangeTests
{
    /// <summary>
    /// Before the range the distance is From - now, 100 - 99 = 1; after it To - now, 200 - 201 =
    /// -1. At 200 it is outside, yet the distance is 0.
    /// </summary>
    [Theory]
    [InlineData(99, false, 1)]
    [InlineData(100, true, 0)]
    [InlineData(199, true, 0)]
    [InlineData(200, false, 0)]
    [InlineData(201, false, -1)]
    public void Its_end_is_outside_but_not_yet_over(long now, bool inside, long distance)
    {
        var range = new TimeRange { From = At(100), To = At(200) };

        Assert.Equal(inside, range.IsInRange(now));
        Assert.Equal(distance, range.TimeTillRange(now));
    }

    [Fact]
    public void A_missing_bound_matters_only_when_it_decides()
    {
        var open = new TimeRange { From = At(100) };
        var ended = new TimeRange { To = At(200) };

        Assert.False(open.IsInRange(99));
        // 99 is refused by From alone, but 100 needs the missing To.
        Assert.Throws<InvalidOperationException>(() => open.IsInRange(100));
        Assert.Equal(-1, ended.TimeTillRange(201));
        // 201 is settled by To alone, but 200 needs the missing From.
        Assert.Throws<InvalidOperationException>(() => ended.TimeTillRange(200));
    }

    /// <summary>
    /// The nanoseconds nearly add a second, which would shift the results if they weren't ignored.
    /// </summary>
    private static Timestamp At(long seconds) => new() { Seconds = seconds, Nanos = 999_999_999 };
}
