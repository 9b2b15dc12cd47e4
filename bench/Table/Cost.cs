using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Brightoak.Bench;

/// <summary>What a thread has used. Its CPU time hardly depends on what else the machine does; the time that passed also shows waits.</summary>
internal readonly record struct Cost(double CpuMs, double WallMs, long Bytes)
{
    private const int ThreadCpuClock = 3;

    /// <summary>The calling thread's totals so far.</summary>
    public static Cost Now
    {
        get
        {
            GetTime(ThreadCpuClock, out var time);
            return new Cost(
                time.Seconds * 1e3 + time.Nanoseconds / 1e6,
                Stopwatch.GetElapsedTime(0).TotalMilliseconds,
                GC.GetAllocatedBytesForCurrentThread()
            );
        }
    }

    public static Cost operator +(Cost a, Cost b) => new(a.CpuMs + b.CpuMs, a.WallMs + b.WallMs, a.Bytes + b.Bytes);

    public static Cost operator -(Cost a, Cost b) => new(a.CpuMs - b.CpuMs, a.WallMs - b.WallMs, a.Bytes - b.Bytes);

    public static Cost Of(Action work)
    {
        var start = Now;
        work();
        return Now - start;
    }

    /// <summary>The mean and the 99th percentile of the CPU time, and the mean allocation.</summary>
    public static string Describe(IReadOnlyList<Cost> costs)
    {
        var slow = costs.Select(static cost => cost.CpuMs).Order().ElementAt(costs.Count * 99 / 100);
        return $"{costs.Average(static cost => cost.CpuMs):0.00} ms (99 %: {slow:0.00} ms), {costs.Average(static cost => cost.Bytes):0} bytes allocated";
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int GetTime(int clock, out TimeSpec time);

    private readonly record struct TimeSpec(long Seconds, long Nanoseconds);
}
