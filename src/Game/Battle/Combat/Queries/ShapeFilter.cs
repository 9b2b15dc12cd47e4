/*
 * Tests shapes or points against a shape at a fixed position.
 */
namespace GameplayQuery;

public sealed class ShapeFilter(ShapeBase shape, Vec2 position, bool cloneShape = true) : SpatialFilterBase
{
    /// <summary>
    /// Without cloning, the filter holds the caller's own shape.
    /// </summary>
    private readonly ShapeBase _shape = cloneShape ? shape.Clone() : shape;

    public override bool Accept(ShapeBase shape, Vec2 p) => _shape.IntersectsShape(position, shape, p);

    public override bool Accept(Vec2 p) => _shape.ContainsPoint(position, p);
}
