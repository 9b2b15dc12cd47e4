public sealed partial class Init
{
    /// <summary>The overlay that performance statistics draw on. The game leaves it null, and then they draw nothing.</summary>
    public Morrowen.DebugDraw.Drawer? DebugScreen { get; set; }
}
