namespace Brightoak.Engine;

/// <summary>A step from one control to the next by keys.</summary>
public sealed class MoveEvent : ControlEvent
{
    public Vec2 Move { get; internal set; }
    public MoveDirection Direction { get; internal set; }
}
