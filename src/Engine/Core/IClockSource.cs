namespace Brightoak.Engine;

/// <summary>The source of frame times.</summary>
public interface IClockSource
{
    /// <summary>Seconds since the start.</summary>
    double RealTime { get; }

    /// <summary>Begins a frame and returns its length in seconds.</summary>
    float NextFrame();
}
