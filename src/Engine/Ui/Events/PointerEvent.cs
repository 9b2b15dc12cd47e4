namespace Brightoak.Engine;

/// <summary>What one pointer does: a finger or the mouse. The same object goes through all events of a press.</summary>
public sealed class PointerEvent : ControlEvent
{
    /// <summary>-1 for the mouse; fingers count from 0.</summary>
    public int Id { get; init; }

    /// <summary>In screen pixels.</summary>
    public Vec2 Position { get; set; }
    public Vec2 Delta { get; set; }
    public Vec2 PressPosition { get; set; }

    /// <summary>In units of the user interface; positive y asks for what lies further up.</summary>
    public Vec2 Scroll { get; set; }

    /// <summary>The object under the pointer, or null.</summary>
    public SceneObject? Current { get; set; }

    /// <summary>The camera of the canvas that was hit. It stays that of the pressed canvas until the pointer lets go.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The innermost object that the pointer has entered.</summary>
    public SceneObject? Entered { get; set; }

    /// <summary>The object that handled the press, and gets the click.</summary>
    public SceneObject? PressTarget { get; set; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? DragTarget { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>Whether the pointer must travel a little before a press becomes a drag.</summary>
    public bool UsesDragThreshold { get; set; } = true;

    /// <summary>Whether letting go can still be a click.</summary>
    public bool MayClick { get; set; }

    /// <summary>Quick clicks in a row on one object.</summary>
    public int ClickCount { get; set; }
    public float ClickTime { get; set; }

    internal SceneObject? LastPressTarget { get; set; }
    internal bool HoldsSomething => PressTarget is not null || DragTarget is not null;

    /// <summary>All objects that the pointer is in, innermost first.</summary>
    internal List<SceneObject> Inside { get; } = [];
}
