public static partial class MathTools
{
    /// <summary>The defined shape, without its offset. An ellipse is nowhere narrower than the plain radius.</summary>
    public static ShapeBase CreateShapeFromShapeDef(ShapeDef shape) => shape.Type switch
    {
        ShapeDef.ShapeType.Circle => new ShapeCircle(shape.Radius),
        ShapeDef.ShapeType.Ellipse => new ShapeEllipse(new Vec2(MathF.Max(shape.Radius, shape.RadiusX), MathF.Max(shape.Radius, shape.RadiusY))),
        _ => throw new ArgumentOutOfRangeException(nameof(shape), shape.Type, "No shape of this type exists"),
    };
}
