using System.Text;
using Raylib_cs;

namespace Brightoak.Engine.Desktop;

/// <summary>Mouse and keyboard. Touch screens speak as a mouse here: the window library passes no fingers on.</summary>
internal sealed class WindowInput(GameWindow window) : IInputSource
{
    private static readonly (KeyboardKey Code, Key Key)[] s_keys = MapKeys();
    private bool _hadFocus;

    public void Sample(InputState state)
    {
        state.Typed.Clear();
        state.Keys.Clear();
        SampleMouse(state);

        // A key that went down and up between two frames is only in the queue.
        for (var pressed = Raylib.GetKeyPressed(); pressed != 0; pressed = Raylib.GetKeyPressed())
        {
            foreach (var (code, key) in s_keys)
            {
                if ((int)code == (int)pressed)
                    state.Keys.Add(key);
            }
        }
        foreach (var (code, key) in s_keys)
        {
            if (Raylib.IsKeyDown(code))
                state.Keys.Add(key);
        }

        Span<char> units = stackalloc char[2];
        for (var typed = Raylib.GetCharPressed(); typed != 0; typed = Raylib.GetCharPressed())
        {
            if (!Rune.TryCreate(typed, out var rune))
                continue;
            foreach (var unit in units[..rune.EncodeToUtf16(units)])
                state.Typed.Add(unit);
        }

        // A window that never had the focus counts as focused, or a run on a virtual display would wait for ever.
        bool isFocused = Raylib.IsWindowFocused();
        _hadFocus |= isFocused;
        state.HasFocus = isFocused || !_hadFocus;
        state.IsMinimised = Raylib.IsWindowMinimized();
        state.WantsToClose = Raylib.WindowShouldClose();
    }

    private void SampleMouse(InputState state)
    {
        var (at, scale, area) = (Raylib.GetMousePosition(), window.PixelsPerPoint, window.Area);
        state.MousePosition = new Vec2(at.X * scale.x - area.Left, window.Height - at.Y * scale.y - area.Bottom);
        state.Buttons = 0;
        for (var button = MouseButton.Left; button <= MouseButton.Middle; button++)
        {
            if (Raylib.IsMouseButtonDown(button))
                state.Buttons |= 1 << (int)button;
        }
        var wheel = Raylib.GetMouseWheelMoveV();
        state.Wheel = new Vec2(wheel.X, wheel.Y);
    }

    private static (KeyboardKey, Key)[] MapKeys()
    {
        List<(KeyboardKey, Key)> map = [];
        void Row(int code, Key first, Key last)
        {
            for (var key = first; key <= last; key++)
                map.Add(((KeyboardKey)(code + (key - first)), key));
        }
        Row('A', Key.A, Key.Z);
        Row('0', Key.Digit0, Key.Digit9);
        Row((int)KeyboardKey.F1, Key.F1, Key.F12);
        Row((int)KeyboardKey.Kp0, Key.Pad0, Key.Pad9);
        map.AddRange([
            (KeyboardKey.Space, Key.Space),
            (KeyboardKey.Enter, Key.Enter),
            (KeyboardKey.Escape, Key.Escape),
            (KeyboardKey.Tab, Key.Tab),
            (KeyboardKey.Backspace, Key.Backspace),
            (KeyboardKey.Delete, Key.Delete),
            (KeyboardKey.Insert, Key.Insert),
            (KeyboardKey.Home, Key.Home),
            (KeyboardKey.End, Key.End),
            (KeyboardKey.PageUp, Key.PageUp),
            (KeyboardKey.PageDown, Key.PageDown),
            (KeyboardKey.Left, Key.Left),
            (KeyboardKey.Right, Key.Right),
            (KeyboardKey.Up, Key.Up),
            (KeyboardKey.Down, Key.Down),
            (KeyboardKey.LeftShift, Key.LeftShift),
            (KeyboardKey.RightShift, Key.RightShift),
            (KeyboardKey.LeftControl, Key.LeftControl),
            (KeyboardKey.RightControl, Key.RightControl),
            (KeyboardKey.LeftAlt, Key.LeftAlt),
            (KeyboardKey.RightAlt, Key.RightAlt),
            (KeyboardKey.LeftSuper, Key.LeftSuper),
            (KeyboardKey.RightSuper, Key.RightSuper),
            (KeyboardKey.Minus, Key.Minus),
            (KeyboardKey.Equal, Key.Equal),
            (KeyboardKey.Comma, Key.Comma),
            (KeyboardKey.Period, Key.Period),
            (KeyboardKey.Slash, Key.Slash),
            (KeyboardKey.Backslash, Key.Backslash),
            (KeyboardKey.Semicolon, Key.Semicolon),
            (KeyboardKey.Apostrophe, Key.Apostrophe),
            (KeyboardKey.LeftBracket, Key.BracketLeft),
            (KeyboardKey.RightBracket, Key.BracketRight),
            (KeyboardKey.Grave, Key.Grave),
            (KeyboardKey.KpAdd, Key.PadPlus),
            (KeyboardKey.KpSubtract, Key.PadMinus),
            (KeyboardKey.KpMultiply, Key.PadMultiply),
            (KeyboardKey.KpDivide, Key.PadDivide),
            (KeyboardKey.KpEnter, Key.PadEnter),
            (KeyboardKey.KpDecimal, Key.PadPeriod),
        ]);
        return [.. map];
    }
}
