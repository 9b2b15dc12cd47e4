using System.Diagnostics;

namespace Brightoak.Engine;

/// <summary>The machine's own time. A frame counts as at most a third of a second, so that a dragged window does not time out a battle.</summary>
public sealed class WallClock : IClockSource
{
    private const float MaxFrame = 1f / 3;
    private readonly long _start = Stopwatch.GetTimestamp();
    private double _last;

    public double RealTime => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public float NextFrame()
    {
        var now = RealTime;
        var length = (float)Math.Min(now - _last, MaxFrame);
        _last = now;
        return length;
    }
}
