using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>Feeds the window's mouse, finger, key and text events into an <see cref="InputQueue"/>.</summary>
internal sealed unsafe class WindowInput : IInputSource, IDisposable
{
    /// <summary>The window manager passes the click on right after the focus, in nanoseconds.</summary>
    private const ulong ClickDelay = 20_000_000;

    private readonly GameWindow _window;
    private readonly SoundDevice _sound;
    private readonly LiveResize _resize;
    private readonly InputQueue _queue = new();
    private bool _hasLostFocus;
    private ulong _returnedAt;
    private bool _ignoresClick;
    private bool _isPolling;

    public WindowInput(GameWindow window, SoundDevice sound)
    {
        _window = window;
        _sound = sound;
        _resize = new LiveResize(() =>
        {
            window.Measure();
            EngineHost.Step();
        });
    }

    public void Sample(InputState state)
    {
        // A frame of a live resize runs within the outer frame's poll, which delivers the events afterwards.
        if (!_isPolling)
            Poll(state);
        _queue.Sample(state);

        state.HasFocus = !_hasLostFocus;
        state.IsMinimised = (_window.Flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
    }

    public void Dispose() => _resize.Dispose();

    private void Poll(InputState state)
    {
        _isPolling = true;
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Handle(e, state);
        _isPolling = false;
        _sound.KeepOpen();
    }

    private void Handle(in SDL_Event e, InputState state)
    {
        switch (e.Type)
        {
            case SDL_EVENT_QUIT:
                state.WantsToClose = true;
                break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                _window.Measure();
                break;
            case SDL_EVENT_WINDOW_FOCUS_LOST:
                // Without a window manager nobody gives the focus back, and a run on a virtual display would wait forever.
                _hasLostFocus = _window.HasManager;
                break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED:
                if (_hasLostFocus)
                    _returnedAt = e.common.timestamp;
                _hasLostFocus = false;
                break;
            case SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                _sound.Reopen();
                break;
            case SDL_EVENT_MOUSE_MOTION:
                _queue.MoveMouse(_window.PointToScreen(e.motion.x, e.motion.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP when ToButton(e.button.Button) is { } button:
                if (e.button.down && (_window.Flags & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0)
                    _window.RequestFocus();
                if (BringsToFront(e))
                    break;
                _queue.ChangeButton(button, e.button.down, _window.PointToScreen(e.button.x, e.button.y));
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                _queue.TurnWheel(new Vec2(e.wheel.x, e.wheel.y));
                break;
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP when !e.key.repeat && KeyMap.ToKey(e.key.key) is not Key.None and var key:
                _queue.ChangeKey(key, e.key.down);
                break;
            case SDL_EVENT_TEXT_INPUT:
                _queue.Type(e.text.GetText());
                break;
            case SDL_EVENT_FINGER_DOWN:
                _queue.BeginTouch((int)e.tfinger.fingerID, _window.FractionToScreen(e.tfinger.x, e.tfinger.y));
                break;
            case SDL_EVENT_FINGER_MOTION:
                _queue.MoveTouch((int)e.tfinger.fingerID, _window.FractionToScreen(e.tfinger.x, e.tfinger.y));
                break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED:
                _queue.EndTouch((int)e.tfinger.fingerID, _window.FractionToScreen(e.tfinger.x, e.tfinger.y));
                break;
        }
    }

    /// <summary>Whether a click only brings the window back to the front. In a battle it would send the heroes away.</summary>
    private bool BringsToFront(in SDL_Event e)
    {
        // The release of an ignored press is ignored too.
        if (e.button.down)
            _ignoresClick = _hasLostFocus || e.common.timestamp < _returnedAt + ClickDelay;
        return _ignoresClick;
    }

    private static PointerButton? ToButton(SDLButton button) =>
        button switch
        {
            SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
            SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
            SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
            _ => null,
        };
}
