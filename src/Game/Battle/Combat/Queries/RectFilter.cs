namespace GameplayQuery;

/// <summary>Tests positions only: it cannot be made precise.</summary>
public sealed class RectFilter(Rect rect) : SpatialFilterBase
{
    public override bool Accept(ShapeBase shape, Vec2 p) => throw new NotImplementedException("A rectangle filter cannot test shapes");

    public override bool Accept(Vec2 p) => GeomTools.PointInRect(p, rect);
}
