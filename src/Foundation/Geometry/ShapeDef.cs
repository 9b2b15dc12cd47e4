/// <summary>How a definition describes the outline of something.</summary>
public sealed class ShapeDef
{
    public enum ShapeType
    {
        Ellipse = 0,
        Circle = 1,
    }

    public ShapeType Type;
    public float RadiusX;
    public float RadiusY;
    public float Radius;

    /// <summary>Where the shape lies relative to its owner; no part of the shape itself.</summary>
    public float OffsetX;
    public float OffsetY;
}
