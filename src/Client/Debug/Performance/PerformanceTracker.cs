/// <summary>Marks the object that holds performance statistics. It measures nothing by itself.</summary>
public sealed class PerformanceTracker : Component;
