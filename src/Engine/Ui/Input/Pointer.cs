namespace Brightoak.Engine;

/// <summary>The first finger, or the mouse with its left button, in this frame.</summary>
public static class Pointer
{
    private static readonly List<Touch> s_touches = [];
    private static Vec2 s_mouse;
    private static int s_buttons,
        s_buttonsBefore;

    /// <summary>In screen pixels from the lower left.</summary>
    public static Vec2 Position => s_touches.Count > 0 ? s_touches[0].Position : s_mouse;

    /// <summary>True in the frame in which the pointer goes down; <see cref="Held"/> is true then too.</summary>
    public static bool Pressed => s_touches.Count > 0 ? s_touches[0].Pressed : IsPressed(PointerButton.Left);
    public static bool Held => s_touches.Count > 0 ? !s_touches[0].Released : IsHeld(PointerButton.Left);
    public static bool Released => s_touches.Count > 0 ? s_touches[0].Released : IsReleased(PointerButton.Left);

    /// <summary>Fingers on the screen, with those that were lifted in this frame.</summary>
    public static int TouchCount => s_touches.Count;
    public static Vec2 MousePosition => s_mouse;

    /// <summary>Turns of the mouse wheel in notches.</summary>
    public static Vec2 Wheel { get; private set; }

    public static Touch Touch(int index) => s_touches[index];

    public static bool IsPressed(PointerButton button) => Has(s_buttons & ~s_buttonsBefore, button);

    public static bool IsHeld(PointerButton button) => Has(s_buttons, button);

    public static bool IsReleased(PointerButton button) => Has(s_buttonsBefore & ~s_buttons, button);

    /// <inheritdoc cref="InputState.Delay"/>
    internal static float Delay { get; private set; }

    /// <summary>Whether no button is involved in this frame.</summary>
    internal static bool OnlyHovers => (s_buttons | s_buttonsBefore) == 0;

    internal static void Take(InputState input)
    {
        s_buttonsBefore = s_buttons;
        s_buttons = input.Buttons;
        s_mouse = input.MousePosition;
        Wheel = input.Wheel;
        Delay = input.Delay;
        s_touches.Clear();
        foreach (var touch in input.Touches)
            s_touches.Add(new Touch(touch.Id, touch.Position, touch.Pressed, touch.Released));
    }

    internal static void Reset()
    {
        s_mouse = default;
        Wheel = default;
        Delay = 0;
        s_buttons = 0;
        s_buttonsBefore = 0;
        s_touches.Clear();
    }

    private static bool Has(int buttons, PointerButton button) => (buttons >> (int)button & 1) != 0;
}
