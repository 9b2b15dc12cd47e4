using System.Diagnostics;

namespace Brightoak.Desktop;

/// <summary>Runs the game in a hidden window until its sample state is open, and writes what it shows.</summary>
internal static class Screenshots
{
    private const double SampleTimeoutSeconds = 60;

    public static void Write(string file, float after, int count = 1, float every = 0)
    {
        Session.SessionClient.Transport = new BlockingTransport();
        EngineHost.SkipsDrawing = true;
        var watch = Stopwatch.StartNew();
        while (AppSamples.IsActive && !AppSamples.IsOpen && watch.Elapsed.TotalSeconds < SampleTimeoutSeconds)
            EngineHost.Step();
        if (AppSamples.IsActive && !AppSamples.IsOpen)
            EngineLog.Write(LogLevel.Error, "The sample state never opened.");

        while (AppSamples.IsOpen && Init.Instance.IsLoadingScene() && watch.Elapsed.TotalSeconds < SampleTimeoutSeconds)
            EngineHost.Step();
        for (var i = 0; i < count; i++)
            WriteOne(count == 1 ? file : Path.ChangeExtension(file, $"{i:00}{Path.GetExtension(file)}"), i == 0 ? after : every);
    }

    private static void WriteOne(string file, float after)
    {
        EngineHost.SkipsDrawing = true;
        // Counted in real time, because a paused battle stops the scaled clock.
        var end = Clock.RealTime + after;
        while (Clock.RealTime < end)
            EngineHost.Step();
        EngineHost.SkipsDrawing = false;
        EngineHost.Step();
        var screenshot = Texture.FromScreen();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, file.EndsWith(".jpg") ? screenshot.EncodeJpeg() : screenshot.EncodePng());
    }
}
