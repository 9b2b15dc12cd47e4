/*
 * Tests shapes or points against a segment with a width; a point is tested as a circle of radius
 * zero.
 */
namespace GameplayQuery;

/// <summary>A band along a line segment.</summary>
public sealed class LineFilter(Vec2 startPos, Vec2 dir, float length, float width) : SpatialFilterBase
{
    /// <summary>
    /// From (0, 0) to (3, 4) the direction is (0.6, 0.8) and the length 5.
    /// </summary>
    public LineFilter(Vec2 startPos, Vec2 endPos, float width)
        : this(startPos, (endPos - startPos).Normalized, Vec2.Distance(startPos, endPos), width) { }

    public override bool Accept(ShapeBase shape, Vec2 p) => shape.IntersectsLineSegment(p, startPos, dir, width, length);

    public override bool Accept(Vec2 p) => GeomTools.CircleLineSegmentIntersection(p, 0, startPos, dir, width, length);
}
