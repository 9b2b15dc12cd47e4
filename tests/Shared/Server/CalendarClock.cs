namespace Brightoak.Server.Tests;

/// <summary>Also measures elapsed time by the calendar, so that nothing depends on how busy the machine is.</summary>
internal sealed class CalendarClock(TimeProvider calendar) : TimeProvider
{
    private long _reads;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override TimeZoneInfo LocalTimeZone => calendar.LocalTimeZone;

    public override DateTimeOffset GetUtcNow() => calendar.GetUtcNow();

    /// <summary>Each is a little later than the last, by which the server tells who came first.</summary>
    public override long GetTimestamp() => GetUtcNow().UtcTicks + Interlocked.Increment(ref _reads);
}
