namespace Proto;

/// <summary>Times are Unix seconds. Fractions of a bound don't count.</summary>
public sealed partial class TimeRange
{
    /// <summary>The end no longer belongs to the range.</summary>
    public bool IsInRange(long value) => Start <= value && value < End;

    /// <summary>Seconds until the range begins, 0 while it lasts (its end included), and below 0 since it ended.</summary>
    public long TimeTillRange(long now) =>
        End < now ? End - now
        : Start > now ? Start - now
        : 0;

    private long Start => From?.Seconds ?? throw new InvalidOperationException("time range without a start");
    private long End => To?.Seconds ?? throw new InvalidOperationException("time range without an end");
}
