using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Brightoak.Engine;

/// <summary>The running program.</summary>
public static class App
{
    private static string? s_dataFolder;
    private static string? s_cacheFolder;
    private static int s_collections;
    private static int s_hurriedFrames;

    /// <summary>
    /// False while the player is at another window or has minimised this one. Always true without a window manager, so that a run on a
    /// virtual display does not wait forever.
    /// </summary>
    public static bool HasFocus { get; internal set; } = true;
    public static int TargetFrameRate { get; set; } = 60;
    public static bool FullScreen { get; set; }
    public static string Version { get; set; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "0.0.0";

    /// <summary>Where the game keeps its files between runs.</summary>
    public static string DataFolder
    {
        get => s_dataFolder ??= DefaultFolder();
        set => s_dataFolder = value;
    }

    /// <summary>Where generated art and sound are cached. All data folders of a user share it.</summary>
    public static string CacheFolder
    {
        get => s_cacheFolder ??= DefaultFolder();
        set => s_cacheFolder = value;
    }

    /// <summary>The system clipboard's text.</summary>
    public static string Clipboard
    {
        get => EngineHost.Device.Clipboard;
        set => EngineHost.Device.Clipboard = value;
    }

    public static IPlatform Platform { get; set; } = new HeadlessPlatform();

    /// <inheritdoc cref="IPlatform.PreferredLocale"/>
    public static string PreferredLocale => Platform.PreferredLocale;

    /// <summary>Raised when memory runs short.</summary>
    public static event Action? LowMemory;

    /// <summary>Raised once, after the last frame and before the objects are destroyed.</summary>
    public static event Action? Quitting;

    internal static bool IsQuitting { get; private set; }

    /// <summary>Opens an absolute http or https address in the browser. Anything else is refused with a warning.</summary>
    public static bool OpenUrl(string? url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https")
            return Platform.OpenUrl(uri);
        EngineLog.Write(LogLevel.Warning, "Only http and https addresses can be opened");
        return false;
    }

    /// <summary>
    /// The next frames neither wait for the frame rate nor are drawn, because they would show nothing new. The exceptions are the program's
    /// first, which clears the window, and those after whose drawing a routine goes on.
    /// </summary>
    public static void Hurry(int frames) => s_hurriedFrames = frames;

    /// <summary>Ends the game after this frame.</summary>
    public static void Quit() => IsQuitting = true;

    /// <summary>Ends the process at once, without running any hooks.</summary>
    [DoesNotReturn]
    public static void HardExit() => Environment.Exit(0);

    /// <summary>Checks after each full garbage collection whether the machine is low on memory.</summary>
    internal static void WatchMemory()
    {
        var count = GC.CollectionCount(GC.MaxGeneration);
        if (count == s_collections)
            return;
        s_collections = count;
        var memory = GC.GetGCMemoryInfo();
        if (memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes)
            Safe.Run(LowMemory);
    }

    /// <summary>Returns whether this frame hurries, and counts it.</summary>
    internal static bool TakeHurriedFrame()
    {
        if (s_hurriedFrames == 0)
            return false;
        s_hurriedFrames--;
        return true;
    }

    internal static void RaiseQuitting() => Safe.Run(Quitting);

    internal static void Reset()
    {
        HasFocus = true;
        TargetFrameRate = 60;
        s_hurriedFrames = 0;
        FullScreen = false;
        IsQuitting = false;
        Platform = new HeadlessPlatform();
        LowMemory = null;
        Quitting = null;
    }

    private static string DefaultFolder()
    {
        var root = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var folder = Path.Combine(root, "Brightoak");
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Whoever needs the folder fails there, and can say so.
        }
        return folder;
    }
}
