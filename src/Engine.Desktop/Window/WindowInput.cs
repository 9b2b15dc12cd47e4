using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>Feeds the window's mouse, finger, key and text events into an <see cref="InputQueue"/>.</summary>
internal sealed unsafe class WindowInput(GameWindow window) : IInputSource
{
    private readonly InputQueue _queue = new();
    private bool _hadFocus;
    private bool _wasClicked;

    public void Sample(InputState state)
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Handle(e, state);
        _queue.Sample(state);

        // A window that never had the focus counts as focused, or a run on a virtual display would wait forever. So does one that was
        // clicked since it lost the focus: without a window manager, nobody gives it back.
        var isFocused = (window.Flags & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        _hadFocus |= isFocused;
        state.HasFocus = isFocused || !_hadFocus || _wasClicked;
        state.IsMinimised = (window.Flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;
    }

    private void Handle(in SDL_Event e, InputState state)
    {
        switch (e.Type)
        {
            case SDL_EVENT_QUIT:
                state.WantsToClose = true;
                break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                window.Measure();
                break;
            case SDL_EVENT_WINDOW_FOCUS_LOST:
                _wasClicked = false;
                break;
            case SDL_EVENT_MOUSE_MOTION:
                _queue.MoveMouse(window.PointToScreen(e.motion.x, e.motion.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP when ToButton(e.button.Button) is { } button:
                if (e.button.down && (window.Flags & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) == 0)
                {
                    _wasClicked = true;
                    window.RequestFocus();
                }
                _queue.ChangeButton(button, e.button.down, window.PointToScreen(e.button.x, e.button.y));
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
                _queue.BeginTouch((int)e.tfinger.fingerID, window.FractionToScreen(e.tfinger.x, e.tfinger.y));
                break;
            case SDL_EVENT_FINGER_MOTION:
                _queue.MoveTouch((int)e.tfinger.fingerID, window.FractionToScreen(e.tfinger.x, e.tfinger.y));
                break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED:
                _queue.EndTouch((int)e.tfinger.fingerID, window.FractionToScreen(e.tfinger.x, e.tfinger.y));
                break;
        }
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
