namespace Brightoak.Engine;

/// <summary>Keyboard navigation from one control to the next.</summary>
public sealed class MoveEvent : ControlEvent
{
    public Vec2 Move { get; internal set; }
    public MoveDirection Direction { get; internal set; }
}
