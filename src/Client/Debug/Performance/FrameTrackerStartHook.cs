/// <summary>Marks where a profiler would begin a frame. It does nothing in this build.</summary>
public sealed class FrameTrackerStartHook : Component;
