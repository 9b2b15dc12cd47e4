using SDL;
using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>The window and its OpenGL context. A hidden window renders into an off-screen surface of any size.</summary>
internal sealed unsafe class GameWindow : IDisposable
{
    public const int StartWidth = 540;
    public const int StartHeight = 960;

    private const int MinWidth = 180;
    private const int MinHeight = 320;
    private const int TitleBarAllowance = 48;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly FrameLimiter _limiter = new();
    private ArrayTexture? _surface;
    private int _width = StartWidth;
    private int _height = StartHeight;
    private bool _isFullScreen;

    public GameWindow(string title, bool hidden)
    {
        if (Display.Problem is { } problem)
            throw new DisplayException(problem);
        IsHidden = hidden;
        _window = Create(title, hidden);
        _context = _window is null ? null : SDL_GL_CreateContext(_window);
        if (_context is null)
            throw new DisplayException(
                $"The game needs OpenGL 3.3, which this machine doesn't offer.\nA newer driver of the graphics card may help.\n({SDL_GetError()})"
            );
        Gl.Load(static name => SDL_GL_GetProcAddress(name));
        if (hidden)
        {
            Resize(StartWidth, StartHeight);
            return;
        }

        SDL_GL_SetSwapInterval(1);
        SDL_SetWindowMinimumSize(_window, MinWidth, MinHeight);
        SDL_StartTextInput(_window);
        Measure();
    }

    public bool IsHidden { get; }
    public SDL_WindowFlags Flags => SDL_GetWindowFlags(_window);

    /// <summary>The whole window, of which the screen may be only a part.</summary>
    public int Width => _width;

    /// <summary>The screen: the largest centred area that is not too wide, in pixels from the window's lower left.</summary>
    public (int Left, int Bottom, int Width, int Height) Area
    {
        get
        {
            var width = Screen.MaxAspect > 0 ? Math.Clamp((int)MathF.Round(_height * Screen.MaxAspect), 1, _width) : _width;
            return ((_width - width) / 2, 0, width, _height);
        }
    }

    public string Clipboard
    {
        get => IsHidden ? field : SDL_GetClipboardText() ?? "";
        set
        {
            if (IsHidden)
                field = value;
            else
                SDL_SetClipboardText(value);
        }
    } = "";

    /// <inheritdoc cref="WindowManager.IsThereFor"/>
    public bool HasManager => WindowManager.IsThereFor(_window);

    public void RequestFocus() => SDL_RaiseWindow(_window);

    /// <summary>Converts a mouse position in window points to screen pixels from the lower left.</summary>
    public Vec2 PointToScreen(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        return PixelToScreen(x * density, y * density);
    }

    /// <summary>Converts a finger's position, given as fractions of the window, to screen pixels from the lower left.</summary>
    public Vec2 FractionToScreen(float x, float y) => PixelToScreen(x * _width, y * _height);

    /// <summary>Sets the icon from RGBA pixels, top row first.</summary>
    public void SetIcon(byte[] pixels, int width, int height)
    {
        fixed (byte* data = pixels)
        {
            var icon = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)data, width * 4);
            SDL_SetWindowIcon(_window, icon);
            SDL_DestroySurface(icon);
        }
    }

    /// <summary>Gives a hidden window's surface another size.</summary>
    public void Resize(int width, int height)
    {
        if (!IsHidden)
            throw new InvalidOperationException("the player decides about the window's size");
        _surface?.Dispose();
        _surface = new ArrayTexture(width, height, 1, false);
        _width = width;
        _height = height;
    }

    public void BindSurface()
    {
        if (_surface is not null)
            _surface.BindAsTarget();
        else
            Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }

    /// <summary>Shows the frame and waits as long as the frame rate asks.</summary>
    public void Present(int targetFrameRate)
    {
        if (IsHidden)
            return;
        SDL_GL_SwapWindow(_window);
        _limiter.Wait(targetFrameRate);
        App.WatchMemory();
        if (_isFullScreen == App.FullScreen)
            return;
        _isFullScreen = App.FullScreen;
        SDL_SetWindowFullscreen(_window, _isFullScreen);
    }

    /// <summary>Reads the size and the refresh rate again after the window was resized or moved to another display.</summary>
    public void Measure()
    {
        int width;
        int height;
        // A minimised window may report no size at all.
        if (SDL_GetWindowSizeInPixels(_window, &width, &height) && width > 0 && height > 0)
        {
            _width = width;
            _height = height;
        }
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        Screen.RefreshRate = mode is not null && mode->refresh_rate >= 1 ? (int)MathF.Round(mode->refresh_rate) : 60;
    }

    public void Dispose()
    {
        _surface?.Dispose();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
    }

    private static SDL_Window* Create(string title, bool hidden)
    {
        // Don't synthesise mouse events from touches or the reverse, and deliver the click that focuses the window.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);

        var display = SDL_GetPrimaryDisplay();
        var scale = SDL_GetDisplayContentScale(display);
        SDL_Rect usable;
        var height = FitHeight(scale > 0 ? scale : 1, SDL_GetDisplayUsableBounds(display, &usable) ? usable.h : int.MaxValue);
        var flags = hidden
            ? SDL_WindowFlags.SDL_WINDOW_HIDDEN
            : SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        return SDL_CreateWindow(title, height * StartWidth / StartHeight, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
    }

    /// <summary>As large as the player's scale for text and windows asks, but within the screen.</summary>
    internal static int FitHeight(float scale, int usableHeight) =>
        (int)Math.Clamp(usableHeight - TitleBarAllowance * scale, MinHeight, StartHeight * scale);

    private Vec2 PixelToScreen(float x, float y) => new(x - Area.Left, _height - y - Area.Bottom);
}
