/// <summary>A shape that moves with a character.</summary>
public sealed class CharacterShape(CharacterGo character, ShapeBase shape, Vec2 offset) : CharacterComponentBase(character)
{
    public ShapeBase Shape { get; } = shape;
    public Vec2 Offset { get; } = offset;
    public Vec2 Position => _character.Position + Offset;

    public bool IntersectsCircle(Vec2 pos, float radius) => Shape.IntersectsCircle(Position, pos, radius);

    public bool IntersectsLine(Vec2 pos, Vec2 dir) => Shape.IntersectsLine(Position, pos, dir);

    public bool IntersectsLineSegment(Vec2 pos, Vec2 dir, float width, float length) =>
        Shape.IntersectsLineSegment(Position, pos, dir, width, length);

    public bool IntersectsCone(Vec2 pos, Vec2 dir, float angle, float minWidth, float length) =>
        Shape.IntersectsCone(Position, pos, dir, angle, minWidth, length);

    public bool IntersectsShape(CharacterShape other) => IntersectsShape(other.Shape, other.Position);

    public bool IntersectsShape(ShapeBase other, Vec2 otherPos) => Shape.IntersectsShape(Position, other, otherPos);

    public bool ContainsPoint(Vec2 point) => Shape.ContainsPoint(Position, point);

    public Vec2 GetClosestPointOnRim(Vec2 point, float distanceFromRim) => Shape.GetClosestPointOnRim(Position, point, distanceFromRim);

    public Vec2 GetFurthestPointOnRim(Vec2 point, float distanceFromRim) => Shape.GetFurthestPointOnRim(Position, point, distanceFromRim);

    public Vec2 GetDirectionFromRimToPoint(Vec2 point) => Shape.GetDirectionFromRimToPoint(Position, point);

    public Vec2 GetDirectionFromRimToRim(CharacterShape other) => Shape.GetDirectionFromRimToRim(Position, other.Shape, other.Position);

    public float GetDistanceToRim(Vec2 point) => Shape.GetDistanceToRim(Position, point);

    public float GetDistanceToShape(CharacterShape other) => Shape.GetDistanceToShape(Position, other.Shape, other.Position);

    public void GetAABB(out Vec2 topLeft, out Vec2 bottomRight)
    {
        topLeft = default;
        bottomRight = default;
        Shape.GetAABB(Position, ref topLeft, ref bottomRight);
    }

    public float EnclosingCircleRadius() => Shape.EnclosingCircleRadius();

    public float InscribedCircleRadius() => Shape.InscribedCircleRadius();

    public override void DebugDraw() => DebugDraw(DebugTools.white);

    public void DebugDraw(Color color) => Shape.DebugDraw(Position, color);
}
