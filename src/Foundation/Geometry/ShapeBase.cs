/// <summary>
/// The outline of something in a battle. It holds only its size: each query passes the position (<c>selfPos</c>). Directions are unit
/// vectors; cones are given by their full opening angle in degrees.
/// </summary>
public abstract class ShapeBase
{
    /// <summary>Updates a direction-dependent shape to its owner's facing.</summary>
    public virtual void Cache(Vec2 direction) { }

    public abstract void DebugDraw(Vec2 selfPos, Color color);
    public abstract bool IntersectsCircle(Vec2 selfPos, Vec2 pos, float radius);
    public abstract bool IntersectsLine(Vec2 selfPos, Vec2 pos, Vec2 dir);
    public abstract bool IntersectsLineSegment(Vec2 selfPos, Vec2 pos, Vec2 dir, float width, float length);
    public abstract bool IntersectsCone(Vec2 selfPos, Vec2 conePos, Vec2 coneDir, float angle, float minWidth, float length);

    public virtual bool ContainsPoint(Vec2 selfPos, Vec2 p) => GetDistanceToRim(selfPos, p) <= 0;

    /// <summary>The point of the rim towards p; a positive offset moves it outwards.</summary>
    public abstract Vec2 GetClosestPointOnRim(Vec2 selfPos, Vec2 p, float offsetResultFromRim);
    public abstract Vec2 GetFurthestPointOnRim(Vec2 selfPos, Vec2 p, float offsetResultFromRim);

    /// <summary>Negative inside.</summary>
    public abstract float GetDistanceToRim(Vec2 selfPos, Vec2 p);
    public abstract float EnclosingCircleRadius();
    public abstract float InscribedCircleRadius();
    public abstract void GetAABB(Vec2 selfPos, ref Vec2 topLeft, ref Vec2 bottomRight);

    public virtual bool IntersectsShape(Vec2 selfPos, ShapeBase otherShape, Vec2 otherPos)
    {
        var (own, other) = FacingRims(selfPos, otherShape, otherPos);
        return ContainsPoint(selfPos, other) || otherShape.ContainsPoint(otherPos, own);
    }

    /// <summary>The gap between two shapes, or as a negative number how deep they overlap.</summary>
    public virtual float GetDistanceToShape(Vec2 selfPos, ShapeBase otherShape, Vec2 otherPos)
    {
        var (own, other) = FacingRims(selfPos, otherShape, otherPos);
        var distance = (other - own).Length;
        return ContainsPoint(selfPos, other) || otherShape.ContainsPoint(otherPos, own) ? -distance : distance;
    }

    /// <summary>The whole vector from the rim to the point, not only its direction.</summary>
    public virtual Vec2 GetDirectionFromRimToPoint(Vec2 selfPos, Vec2 point) => point - GetClosestPointOnRim(selfPos, point, 0);

    /// <summary>The whole vector from rim to rim, not only its direction.</summary>
    public virtual Vec2 GetDirectionFromRimToRim(Vec2 selfPos, ShapeBase otherShape, Vec2 otherPos)
    {
        var (own, other) = FacingRims(selfPos, otherShape, otherPos);
        return other - own;
    }

    public abstract ShapeBase Clone();

    private (Vec2 Own, Vec2 Other) FacingRims(Vec2 selfPos, ShapeBase otherShape, Vec2 otherPos) =>
        (GetClosestPointOnRim(selfPos, otherPos, 0), otherShape.GetClosestPointOnRim(otherPos, selfPos, 0));
}
