/*
 * Tests shapes or points against a circle; a point exactly on the rim is outside.
 */
namespace GameplayQuery;

public sealed class CircleFilter(Vec2 position, float radius) : SpatialFilterBase
{
    public override bool Accept(ShapeBase shape, Vec2 p) => shape.IntersectsCircle(p, position, radius);

    public override bool Accept(Vec2 p) => MathTools.DistanceSq(p, position) < radius * radius;
}
