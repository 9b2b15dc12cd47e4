namespace Brightoak.Engine.Desktop;

/// <summary>Opens the window and gives the engine the devices of a desktop machine.</summary>
public sealed class DesktopHost : IDisposable
{
    private readonly GameWindow _window;
    private readonly Renderer _renderer;
    private readonly SoundDevice? _sound;
    private readonly SkiaTextShaper _shaper;
    private readonly WindowInput? _input;

    private DesktopHost(string title, bool hidden)
    {
        NativeHeap.Configure();
        using var memory = new HeapReserve(Pages.StartBytes);
        var shaper = Task.Run(SkiaTextShaper.CreateWarm);
        _window = new GameWindow(title, hidden);
        _renderer = new Renderer(_window, memory);
        _shaper = shaper.GetAwaiter().GetResult();
        if (hidden)
            return;
        _sound = new SoundDevice();
        _input = new WindowInput(_window, _sound);
    }

    /// <summary>The number of draw calls in the last frame.</summary>
    public int DrawCalls => _renderer.DrawCalls;

    /// <summary>Opens the game's window. Where there is no display the exception says what to do.</summary>
    public static DesktopHost Open(string title)
    {
        var host = new DesktopHost(title, false);
        host.Start();
        return host;
    }

    /// <summary>Draws without showing anything: for screenshots of any size.</summary>
    public static DesktopHost OpenHidden(int width = GameWindow.StartWidth, int height = GameWindow.StartHeight)
    {
        var host = new DesktopHost("", true);
        host.Resize(width, height);
        host.Start();
        return host;
    }

    /// <summary>
    /// Gives the engine the devices, also again after <see cref="EngineHost.Reset"/>. The calling thread must be the
    /// one that opened the window.
    /// </summary>
    public void Start(IClockSource? clock = null, IInputSource? input = null)
    {
        // A reset drops its sprites without freeing their regions.
        _renderer.TrimPages();
        EngineHost.Start(
            clock ?? (_window.IsHidden ? new SteppedClock() : new WallClock()),
            input ?? _input as IInputSource ?? new NoInput(),
            _renderer,
            _shaper,
            new DesktopImageCodec(),
            _sound as ISoundOutput ?? new SilentOutput()
        );
        if (!_window.IsHidden)
            App.Platform = new DesktopPlatform();
    }

    /// <inheritdoc cref="GameWindow.SetIcon"/>
    public void SetIcon(byte[] pixels, int width, int height) => _window.SetIcon(pixels, width, height);

    /// <summary>Changes the size of a hidden window.</summary>
    public void Resize(int width, int height) => _window.Resize(width, height);

    public void Dispose()
    {
        EngineHost.StartHeadless();
        _input?.Dispose();
        _sound?.Dispose();
        _renderer.Dispose();
        _window.Dispose();
    }
}
