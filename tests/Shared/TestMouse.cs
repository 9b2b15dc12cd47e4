/// <summary>A scripted mouse and keyboard. Everything goes through the engine's real hit testing.</summary>
public sealed class TestMouse : IInputSource
{
    private const int DragSteps = 8;

    private Vec2 _position;
    private Vec2 _wheel;
    private bool _isDown;
    private Key? _key;
    private string _typed = "";

    public bool WindowHasFocus { get; set; } = true;

    /// <summary>The centre of a widget in screen pixels.</summary>
    public static Vec2 CenterOf(Component widget)
    {
        var center = widget.Object.Rect.WorldBounds.Center;
        var world = new Vec3(center.x, center.y, widget.Transform.Position.z);
        var screen = widget.Object.GetInParents<UiCanvas>()?.Root.Camera?.WorldToScreen(world) ?? world;
        return new Vec2(screen.x, screen.y);
    }

    /// <summary>Whether a click on the centre of a widget would reach it.</summary>
    public static bool CanReach(Component widget)
    {
        for (var hit = Ui.Hit(CenterOf(widget))?.Object.Transform; hit is not null; hit = hit.Parent)
        {
            if (hit == widget.Transform)
                return true;
        }
        return false;
    }

    public void Sample(InputState state)
    {
        state.HasFocus = WindowHasFocus;
        state.MousePosition = _position;
        state.Buttons = _isDown ? 1 : 0;
        state.Wheel = _wheel;
        state.Keys.Clear();
        if (_key is { } key)
            state.Keys.Add(key);
        state.Typed.Clear();
        state.Typed.AddRange(_typed.AsSpan());
        _wheel = default;
        _typed = "";
    }

    /// <summary>Clicks the centre of a widget, and fails if it is hidden or something covers it.</summary>
    public void Click(Component widget)
    {
        var center = CenterOf(widget);
        Assert.True(CanReach(widget), $"A click on {widget.Object.Name} hits {Ui.Hit(center)?.Object.Name ?? "nothing"}.");
        Click(center);
    }

    public void Click(Vec2 position)
    {
        Press(position);
        Release();
    }

    public void Drag(Vec2 from, Vec2 to)
    {
        Press(from);
        MoveTo(to);
        Release();
    }

    /// <summary>Clicks twice, with so many frames from press to press, whatever the game makes of it.</summary>
    public void ClickTwice(Vec2 position, int frames)
    {
        PressOnce(position);
        Release();
        for (var frame = 2; frame < frames; frame++)
            EngineHost.Step();
        PressOnce(position);
        Release();
    }

    /// <summary>Presses again after a pause if the press was ignored, as after something has just opened or closed.</summary>
    public void Press(Vec2 position)
    {
        PressOnce(position);
        if (!PointerModule.IgnoredPress)
            return;
        Release();
        for (var start = Clock.UnscaledTime; Clock.UnscaledTime - start < 0.7f; )
            EngineHost.Step();
        PressOnce(position);
    }

    public void MoveTo(Vec2 position)
    {
        var from = _position;
        for (var step = 1; step <= DragSteps; step++)
        {
            _position = from + (position - from) * ((float)step / DragSteps);
            EngineHost.Step();
        }
    }

    public void Release()
    {
        _isDown = false;
        EngineHost.Step();
    }

    public void Scroll(Component widget, float notches)
    {
        _position = CenterOf(widget);
        _wheel = new Vec2(0, notches);
        EngineHost.Step();
    }

    public void Tap(Key key)
    {
        _key = key;
        EngineHost.Step();
        _key = null;
        EngineHost.Step();
    }

    private void PressOnce(Vec2 position)
    {
        _position = position;
        _isDown = true;
        EngineHost.Step();
    }

    public void Type(string text)
    {
        _typed = text;
        EngineHost.Step();
    }
}
