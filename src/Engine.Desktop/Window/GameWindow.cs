using Raylib_cs;

namespace Brightoak.Engine.Desktop;

/// <summary>The window, or for pictures without one a surface of any size behind a window that stays hidden.</summary>
internal sealed class GameWindow : IDisposable
{
    public const int StartWidth = 540,
        StartHeight = 960;

    private ArrayTexture? _surface;
    private int _width = StartWidth,
        _height = StartHeight,
        _frameRate = -1,
        _untilRate;
    private bool _isFull;

    public GameWindow(string title, bool hidden)
    {
        if (Display.Problem is { } problem)
            throw new InvalidOperationException(problem);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        var flags = hidden ? ConfigFlags.HiddenWindow : ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow;
        if (OperatingSystem.IsMacOS())
            flags |= ConfigFlags.HighDpiWindow; // elsewhere windows are measured in pixels anyway
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(StartWidth, StartHeight, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("the window could not be opened; OpenGL 3.3 is needed");
        Gl.Load();
        Raylib.SetExitKey(KeyboardKey.Null); // Escape is the game's back key
        IsHidden = hidden;
        if (hidden)
            Resize(StartWidth, StartHeight);
        else
        {
            Raylib.SetWindowMinSize(180, 320);
            Measure();
        }
    }

    public bool IsHidden { get; }

    /// <summary>Pixels of the window for each unit in which the mouse is measured.</summary>
    public Vec2 PixelsPerPoint =>
        new((float)_width / Math.Max(Raylib.GetScreenWidth(), 1), (float)_height / Math.Max(Raylib.GetScreenHeight(), 1));

    /// <summary>The screen: the largest centred area that is not too wide, in pixels from the window's lower left.</summary>
    public (int Left, int Bottom, int Width, int Height) Area
    {
        get
        {
            var width = Screen.MaxAspect > 0 ? Math.Clamp((int)MathF.Round(_height * Screen.MaxAspect), 1, _width) : _width;
            return ((_width - width) / 2, 0, width, _height);
        }
    }

    public int Height => _height;

    public string Clipboard
    {
        get => IsHidden ? field : Raylib.GetClipboardText_() ?? "";
        set
        {
            if (IsHidden)
                field = value;
            else
                Raylib.SetClipboardText(value);
        }
    } = "";

    /// <summary>Gives a hidden window's surface another size.</summary>
    public void Resize(int width, int height)
    {
        if (!IsHidden)
            throw new InvalidOperationException("the player decides about the window's size");
        _surface?.Dispose();
        (_surface, _width, _height) = (new ArrayTexture(width, height, 1, false), width, height);
    }

    public void BindSurface()
    {
        if (_surface is not null)
            _surface.BindAsTarget();
        else
            unsafe
            {
                Gl.BindFramebuffer(Gl.Framebuffer, 0);
            }
    }

    public void BeginFrame()
    {
        if (!IsHidden)
            Raylib.BeginDrawing();
    }

    /// <summary>Shows the picture, waits for the frame rate and takes in what happened to the window.</summary>
    public void Present(int targetFrameRate)
    {
        if (IsHidden)
            return;
        if (_frameRate != targetFrameRate)
            Raylib.SetTargetFPS(_frameRate = targetFrameRate);
        Raylib.EndDrawing();
        App.WatchMemory();
        if (_isFull != App.FullScreen)
        {
            _isFull = App.FullScreen;
            Raylib.ToggleBorderlessWindowed();
        }
        Measure();
    }

    public void Dispose()
    {
        _surface?.Dispose();
        Raylib.CloseWindow();
    }

    private void Measure()
    {
        // A minimised window may report no size at all.
        if (Raylib.IsWindowMinimized() || Raylib.GetRenderWidth() <= 0 || Raylib.GetRenderHeight() <= 0)
            return;
        (_width, _height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        // Asking the system for its monitors takes longer than the rest of a frame.
        if (--_untilRate > 0)
            return;
        _untilRate = 60;
        Screen.RefreshRate = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and var rate ? rate : 60;
    }
}
