/*
 * Translates a key code from an SDL event into a Key by its value alone, without state;
 * WindowInput calls it for presses and releases and drops those that come back as Key.None.
 */
using SDL;
using static SDL.SDL_Keycode;

namespace Brightoak.Engine.Desktop;

/// <summary>Maps SDL's key codes, which follow the keyboard's layout, to the engine's keys.</summary>
internal static class KeyMap
{
    /// <summary>
    /// The four ranges map by offset, so Key must keep A to Z, the digits, F1 to F12 and Pad1 to
    /// Pad9 each in unbroken ascending order, as SDL does: SDLK_C lies 2 after SDLK_A and becomes
    /// Key.A + 2. Keypad 0 has an arm of its own because SDL places it after keypad 9, not before
    /// keypad 1. Keypad keys stay distinct from their main counterparts, so a game can tell
    /// PadEnter from Enter.
    /// </summary>
    public static Key ToKey(SDL_Keycode code) =>
        code switch
        {
            >= SDLK_A and <= SDLK_Z => Key.A + (int)(code - SDLK_A),
            >= SDLK_0 and <= SDLK_9 => Key.Digit0 + (int)(code - SDLK_0),
            >= SDLK_F1 and <= SDLK_F12 => Key.F1 + (int)(code - SDLK_F1),
            >= SDLK_KP_1 and <= SDLK_KP_9 => Key.Pad1 + (int)(code - SDLK_KP_1),
            SDLK_KP_0 => Key.Pad0,
            SDLK_SPACE => Key.Space,
            SDLK_RETURN => Key.Enter,
            SDLK_ESCAPE => Key.Escape,
            SDLK_TAB => Key.Tab,
            SDLK_BACKSPACE => Key.Backspace,
            SDLK_DELETE => Key.Delete,
            SDLK_INSERT => Key.Insert,
            SDLK_HOME => Key.Home,
            SDLK_END => Key.End,
            SDLK_PAGEUP => Key.PageUp,
            SDLK_PAGEDOWN => Key.PageDown,
            SDLK_LEFT => Key.Left,
            SDLK_RIGHT => Key.Right,
            SDLK_UP => Key.Up,
            SDLK_DOWN => Key.Down,
            SDLK_LSHIFT => Key.LeftShift,
            SDLK_RSHIFT => Key.RightShift,
            SDLK_LCTRL => Key.LeftControl,
            SDLK_RCTRL => Key.RightControl,
            SDLK_LALT => Key.LeftAlt,
            SDLK_RALT => Key.RightAlt,
            SDLK_LGUI => Key.LeftSuper,
            SDLK_RGUI => Key.RightSuper,
            SDLK_MINUS => Key.Minus,
            SDLK_EQUALS => Key.Equal,
            SDLK_COMMA => Key.Comma,
            SDLK_PERIOD => Key.Period,
            SDLK_SLASH => Key.Slash,
            SDLK_BACKSLASH => Key.Backslash,
            SDLK_SEMICOLON => Key.Semicolon,
            SDLK_APOSTROPHE => Key.Apostrophe,
            SDLK_LEFTBRACKET => Key.BracketLeft,
            SDLK_RIGHTBRACKET => Key.BracketRight,
            SDLK_GRAVE => Key.Grave,
            SDLK_KP_PLUS => Key.PadPlus,
            SDLK_KP_MINUS => Key.PadMinus,
            SDLK_KP_MULTIPLY => Key.PadMultiply,
            SDLK_KP_DIVIDE => Key.PadDivide,
            SDLK_KP_ENTER => Key.PadEnter,
            SDLK_KP_PERIOD => Key.PadPeriod,
            _ => Key.None,
        };
}
