namespace AudioWrappers.Core;

/// <summary>What happens to an event that was posted before.</summary>
public enum EventAction
{
    /// <summary>Resumes after a pause.</summary>
    Play = 0,
    Pause = 1,
    Stop = 2,
}
