namespace Brightoak.Engine;

/// <summary>The area that the game is drawn in: the largest centred part of the window that is not too wide.</summary>
public static class Screen
{
    public static int Width => EngineHost.Device.ScreenSize.x;
    public static int Height => EngineHost.Device.ScreenSize.y;

    /// <summary>The part without notches and rounded corners.</summary>
    public static Rect SafeArea => SafeAreaOverride ?? new Rect(0, 0, Width, Height);
    public static Rect? SafeAreaOverride { get; set; }
    public static int RefreshRate { get; internal set; } = 60;

    /// <summary>The maximum aspect ratio, width over height; 0 for no limit.</summary>
    public static float MaxAspect { get; set; } = 9f / 16;

    internal static void Reset()
    {
        SafeAreaOverride = null;
        RefreshRate = 60;
        MaxAspect = 9f / 16;
    }
}
