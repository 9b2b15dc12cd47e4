/// <summary>Marks where a profiler would end a frame. It does nothing in this build.</summary>
public sealed class FrameTrackerEndHook : Component;
