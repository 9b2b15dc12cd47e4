using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using Brightoak.Engine.Desktop;
using Brightoak.Server;

namespace Brightoak.Bench;

/// <summary>The whole game on the veteran's account, starting in the main menu. It tells what each frame costs apart from the graphics driver.</summary>
internal sealed class MeteredGame : IDisposable, IClockSource
{
    public const int FrameRate = 60;

    private readonly DesktopHost? _host;
    private readonly SampleServer _server;
    private readonly MeteredDevice _device;

    /// <param name="withDriver">Without it no window opens, but all sprites and texts are still prepared.</param>
    public MeteredGame(bool withDriver = true)
    {
        GameContent.WarmUp();
        _host = withDriver ? DesktopHost.Open("Brightoak") : null;
        _device = new MeteredDevice(withDriver ? EngineHost.Device : new NoRenderDevice());
        EngineHost.Start(
            this,
            new NoInput(),
            _device,
            withDriver ? EngineHost.Shaper : new SkiaTextShaper(),
            new DesktopImageCodec(),
            EngineHost.Sound
        );
        GameBootstrap.Register();
        EngineLog.Received += PrintError;
        _server = SampleServer.Start(GameWorld.Authored, SampleAccount.Veteran);
        AppSamples.PrepareAccount = _ => SampleLogin.Use(_server);
        Session.SessionClient.Transport = new BlockingTransport();
        DevScenes.TryOpen("menu");
        RunUntil(static () => AppSamples.IsOpen && !Init.Instance.LoadingScreen.IsVisible);
        Session.SessionClient.Transport = new Session.HttpTransport();
    }

    public static long ResidentMegabytes => Environment.WorkingSet >> 20;
    public static long PeakMegabytes => System.Diagnostics.Process.GetCurrentProcess().PeakWorkingSet64 >> 20;

    /// <inheritdoc cref="MeteredDevice.Hurries"/>
    public bool Hurries
    {
        set => _device.Hurries = value;
    }

    public double RealTime { get; private set; }

    /// <summary>Every frame counts the same, so that a slow driver adds no battle steps to it. Assets still load beside the frames.</summary>
    public float NextFrame()
    {
        RealTime += 1.0 / FrameRate;
        return 1f / FrameRate;
    }

    public Cost Step()
    {
        var driver = _device.Spent;
        return Cost.Of(EngineHost.Step) - (_device.Spent - driver);
    }

    public List<Cost> Run(float seconds) => [.. Enumerable.Range(0, (int)(seconds * FrameRate)).Select(_ => Step())];

    public void RunUntil(Func<bool> condition)
    {
        var end = DateTime.UtcNow.AddMinutes(2);
        while (!condition())
        {
            if (DateTime.UtcNow > end)
                throw new TimeoutException($"The game is stuck in {Init.GetCurrentScenes()}");
            Step();
            // Leaves the processor to the threads that are being waited for.
            Thread.Sleep(1);
        }
    }

    public void Dispose()
    {
        EngineHost.Reset();
        _host?.Dispose();
        _server.Dispose();
    }

    private static void PrintError(string text, string stack, LogLevel level)
    {
        if (level is not (LogLevel.Log or LogLevel.Warning))
            Console.Error.WriteLine($"{text}\n{stack}");
    }
}
