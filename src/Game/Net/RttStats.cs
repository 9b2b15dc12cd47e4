/// <summary>Round-trip times, in whole milliseconds.</summary>
public sealed class RttStats
{
    private const int BucketCount = 10_000;

    public RttStats() => LatestReport = this;

    /// <summary>The latest statistics of this process.</summary>
    public static RttStats? LatestReport { get; private set; }

    static RttStats() => EngineHost.OnReset(static () => LatestReport = null);

    /// <summary>How often the client reconnected.</summary>
    public int Reconnects { get; set; }
    public int LatestRtt { get; private set; }
    public int MinRtt { get; private set; }
    public int MaxRtt { get; private set; }
    public int RttSampleCount { get; private set; }
    public long RttSampleSum { get; private set; }
    public long RttSampleSumSq { get; private set; }

    /// <summary>A histogram by milliseconds; the last bucket also counts all slower samples.</summary>
    public int[] RttBuckets { get; } = new int[BucketCount];

    /// <summary>Returns <see cref="LatestReport"/> and forgets it, so that it is reported once.</summary>
    public static RttStats? TakeLatestReport()
    {
        var report = LatestReport;
        LatestReport = null;
        return report;
    }

    /// <summary>Adds a sample. A reply with a time in the future is ignored.</summary>
    public void Add(int rtt)
    {
        if (rtt < 0)
            return;
        MinRtt = RttSampleCount == 0 ? rtt : Math.Min(MinRtt, rtt);
        MaxRtt = Math.Max(MaxRtt, rtt);
        RttSampleCount++;
        LatestRtt = rtt;
        RttSampleSum += rtt;
        RttSampleSumSq += (long)rtt * rtt;
        RttBuckets[Math.Min(rtt, BucketCount - 1)]++;
    }

    public int GetMean() => RttSampleCount == 0 ? 0 : (int)((RttSampleSum + RttSampleCount / 2) / RttSampleCount);

    public int GetStdDev()
    {
        if (RttSampleCount == 0)
            return 0;
        var mean = (double)RttSampleSum / RttSampleCount;
        return (int)(Math.Sqrt((double)RttSampleSumSq / RttSampleCount - mean * mean) + 0.5);
    }

    /// <summary>The 90th, 95th and 99th percentiles.</summary>
    public (int P90, int P95, int P99) GetPercentiles()
    {
        var (bucket, left) = (BucketCount, RttSampleCount);
        var p99 = WalkDown(0.99f);
        var p95 = WalkDown(0.95f);
        return (WalkDown(0.90f), p95, p99);

        int WalkDown(float part)
        {
            var target = (int)(RttSampleCount * part);
            while (left > target)
                left -= RttBuckets[--bucket];
            return bucket;
        }
    }
}
