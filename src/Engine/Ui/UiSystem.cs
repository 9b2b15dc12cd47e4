namespace Brightoak.Engine;

/// <summary>The user interface's part in each frame.</summary>
internal static class UiSystem
{
    /// <summary>Sends pointer and navigation events.</summary>
    public static void DispatchEvents()
    {
    }

    /// <summary>Runs layout groups and then tells rectangles that changed, at most four rounds.</summary>
    public static void Layout()
    {
    }

    /// <summary>Remembers a rectangle whose size must be compared in the next layout.</summary>
    public static void MayHaveResized(UiRect rect)
    {
    }

    public static void Reset()
    {
    }
}
