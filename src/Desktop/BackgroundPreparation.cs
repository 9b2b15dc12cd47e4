using System.ComponentModel;
using System.Diagnostics;
using Brightoak.Content;

namespace Brightoak.Desktop;

/// <summary>
/// Fills the art and sound caches while the game runs. A process of its own does it: it can have the lowest priority, its garbage never
/// pauses a frame, and its memory is returned when it ends.
/// </summary>
internal static class BackgroundPreparation
{
    // Holds the pipe open for as long as the game lives.
    private static Process? s_worker;

    public static void StartIfNeeded()
    {
        if (Preparation.HasEverything || s_worker is not null)
            return;
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, CreateNoWindow = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(Program).Assembly.Location);
        start.ArgumentList.Add(Options.Prepare.Name);
        try
        {
            s_worker = Process.Start(start);
        }
        catch (Win32Exception exception)
        {
            EngineLog.Write(LogLevel.Warning, $"Art and sound will be generated on demand only: {exception.Message}");
        }
    }

    /// <summary>The worker's side. It ends early when its standard input closes, which happens however the game ends.</summary>
    public static int RunWorker()
    {
        // On Linux this lowers the main thread only; the threads started from now on inherit it.
        using var self = Process.GetCurrentProcess();
        self.PriorityClass = ProcessPriorityClass.Idle;
        new Thread(ExitWithGame) { IsBackground = true }.Start();
        Log.InitLogger();
        Preparation.PrepareEverything();
        return 0;
    }

    private static void ExitWithGame()
    {
        Console.In.ReadToEnd();
        Environment.Exit(0);
    }
}
