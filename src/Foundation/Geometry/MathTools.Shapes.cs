public static partial class MathTools
{
    /// <summary>The defined shape, without its offset. An ellipse is nowhere narrower than the plain radius.</summary>
    public static ShapeBase CreateShapeFromShapeDef(ShapeDef shape) =>
        shape.Type switch
        {
            ShapeDef.ShapeType.Circle => new ShapeCircle(shape.Radius),
            ShapeDef.ShapeType.Ellipse => new ShapeEllipse(
                Vec2.Max(new Vec2(shape.Radius, shape.Radius), new Vec2(shape.RadiusX, shape.RadiusY))
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(shape), shape.Type, "No shape of this type exists"),
        };
}
