using Google.Protobuf.WellKnownTypes;

namespace Brightoak.Rules;

/// <summary>The days, weeks and months by which content takes turns. All are UTC, and times are Unix seconds.</summary>
public static class GameCalendar
{
    public const int Minute = 60;
    public const int Hour = 60 * Minute;
    public const int Day = 24 * Hour;
    public const int Week = 7 * Day;

    // Unix time began on a Thursday, and weeks begin on Monday.
    private const int WeekShift = 3 * Day;

    public static long DayNumber(long time) => time / Day;

    public static long WeekNumber(long time) => (time + WeekShift) / Week;

    public static TimeRange DayOf(long time) => Range(DayNumber(time) * Day, Day);

    public static TimeRange WeekOf(long time) => Range(WeekNumber(time) * Week - WeekShift, Week);

    public static TimeRange MonthOf(long time)
    {
        var date = DateTimeOffset.FromUnixTimeSeconds(time);
        var first = new DateTimeOffset(date.Year, date.Month, 1, 0, 0, 0, TimeSpan.Zero);
        return Range(first.ToUnixTimeSeconds(), (long)DateTime.DaysInMonth(date.Year, date.Month) * Day);
    }

    public static TimeRange Range(long start, long seconds) => new() { From = At(start), To = At(start + seconds) };

    public static Timestamp At(long time) => new() { Seconds = time };
}
