namespace LevelData;

/// <summary>An area of the level in which something happens once all its conditions hold.</summary>
public sealed class Trigger
{
    /// <summary>For the log.</summary>
    public string Id = "";

    /// <summary>The number of the object in the map.</summary>
    public string CleanId = "";
    public string Name = "";

    /// <summary>From the area's own frame, which runs right and down from its upper left corner, to the level.</summary>
    public Matrix4 matrix;
    public Matrix4 inverse;
    public Vec2 size;

    /// <summary>The upper left corner.</summary>
    public Vec2 position;

    /// <summary>For the log.</summary>
    public Rect rectanglePosition;

    /// <summary>All must hold.</summary>
    public TriggerCondition[] conditions = [];
    public TriggerEffect[] effects = [];
}
