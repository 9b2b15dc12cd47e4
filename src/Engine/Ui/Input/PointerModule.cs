namespace Brightoak.Engine;

/// <summary>
/// Turns fingers, the mouse and keys into events for the objects of the user interface, once a frame. Only one module is active at a time.
/// Subclasses decide what may be touched. Of the mouse's buttons, only the left one does anything.
/// </summary>
public partial class PointerModule : Component
{
    private readonly PointerEvent _mouse = new() { Id = -1 };
    private readonly List<PointerEvent> _fingers = [];
    private readonly StrayPresses _strayPresses = new();
    private Vec2 _position,
        _positionBefore;

    /// <summary>The units that a notch of the mouse wheel scrolls.</summary>
    public float UnitsPerNotch { get; set; } = 60;

    /// <summary>
    /// Whether the pointer is held by a press that was meant for something that has just closed, or that belongs to a double click whose
    /// first press has changed what lies there. Objects don't get such a press.
    /// </summary>
    public static bool IgnoredPress { get; private set; }

    internal static PointerModule? Current { get; private set; }

    /// <summary>Says that what the last press asked for has been done. The second press of a double click doesn't ask for more.</summary>
    public static void AnswerPress() => Current?._strayPresses.Answer();

    /// <summary>Whether an object may be touched. One that may not counts as empty space.</summary>
    protected virtual bool IsAllowed(SceneObject hit) => true;

    /// <summary>Whether an object only covers the screen until an answer comes.</summary>
    protected virtual bool IsBusyCover(SceneObject hit) => false;

    /// <summary>Whether presses may become drags.</summary>
    protected virtual bool DragsAllowed => true;

    /// <summary>Called when the mouse is over an object that may not be touched.</summary>
    protected virtual void OnBlocked(SceneObject hit, int clickCount) { }

    /// <summary>Overrides of this and of <see cref="OnDisabled"/> must call the base.</summary>
    protected internal override void OnEnabled()
    {
        Current = this;
        _position = _positionBefore = Pointer.MousePosition;
        if (App.HasFocus)
            Ui.Select(Exists(Ui.Selected) ? Ui.Selected : Ui.FirstSelected);
    }

    protected internal override void OnDisabled()
    {
        if (Current == this)
            Current = null;
        Ui.Select(null);
    }

    internal static void Reset()
    {
        Current = null;
        IgnoredPress = false;
    }

    internal void Step()
    {
        if (!App.HasFocus)
        {
            LoseFocus();
            return;
        }
        _positionBefore = _position;
        _position = Pointer.MousePosition;
        IgnoredPress &= Pointer.Held;
        _strayPresses.Watch();
        try
        {
            Navigate();
            if (!HandleTouches())
                HandleMouse();
        }
        catch (Exception exception)
        {
            EngineLog.Write(exception, this);
        }
    }

    private void LoseFocus()
    {
        Cancel(_mouse);
        foreach (var finger in _fingers)
            Cancel(finger);
    }

    private void HandleMouse()
    {
        _mouse.Reuse();
        _mouse.Position = _position;
        _mouse.Delta = _position - _positionBefore;
        _mouse.Scroll = Pointer.Wheel * UnitsPerNotch;
        var isPressed = Pointer.IsPressed(PointerButton.Left);
        FindCurrent(_mouse, isPressed, Pointer.OnlyHovers);
        if (_mouse.Current is { } hit && !IsAllowed(hit))
        {
            OnBlocked(hit, _mouse.ClickCount);
            _mouse.Current = null;
        }

        if (isPressed)
            Press(_mouse, false);
        if (Pointer.IsReleased(PointerButton.Left))
            Release(_mouse, false);
        Hover(_mouse, _mouse.Current);
        Drag(_mouse);
        if (_mouse.Scroll.SqrLength > 1e-10f)
            EventRouter.SendUp(_mouse.Current, EventKind.Scroll, _mouse);
    }

    private bool HandleTouches()
    {
        for (var i = 0; i < Pointer.TouchCount; i++)
        {
            var touch = Pointer.Touch(i);
            var finger = FingerOf(touch);
            finger.Reuse();
            finger.Delta = touch.Pressed ? Vec2.Zero : touch.Position - finger.Position;
            finger.Position = touch.Position;
            FindCurrent(finger, touch.Pressed, false);
            if (finger.Current is { } hit && !IsAllowed(hit))
                finger.Current = null;

            if (touch.Pressed)
                Press(finger, true);
            if (touch.Released)
            {
                Release(finger, true);
                finger.ClickTime = float.NegativeInfinity;
            }
            else
            {
                Hover(finger, finger.Current);
                Drag(finger);
            }
        }
        return Pointer.TouchCount > 0;
    }

    private PointerEvent FingerOf(Touch touch)
    {
        foreach (var known in _fingers)
        {
            if (known.Id == touch.Id)
                return known;
        }
        var finger = new PointerEvent { Id = touch.Id };
        _fingers.Add(finger);
        return finger;
    }

    private void FindCurrent(PointerEvent e, bool isPressed, bool onlyHovers)
    {
        var hit = Ui.Hit(e.Position, asPainted: onlyHovers);
        if (isPressed && _strayPresses.Take(e.Position, hit, hit is { } found && IsBusyCover(found.Object)))
        {
            IgnoredPress = true;
            hit = null;
        }
        e.Current = hit?.Object;
        if (!e.HoldsSomething)
            e.Camera = hit?.Canvas.Camera;
    }
}
