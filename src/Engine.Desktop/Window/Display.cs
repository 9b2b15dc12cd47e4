namespace Brightoak.Engine.Desktop;

/// <summary>Tells whether a window can be opened: without a display the window library ends the process, which nothing can catch.</summary>
public static class Display
{
    public static bool IsAvailable => Problem is null;

    /// <summary>What is missing and what to do about it; none when a window can be opened.</summary>
    public static string? Problem =>
        OperatingSystem.IsLinux() && !IsSet("DISPLAY") && !IsSet("WAYLAND_DISPLAY")
            ? "there is no display: start this in a desktop session, or with xvfb-run -a in front"
            : null;

    private static bool IsSet(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));
}
