/// <summary>
/// Answers hit, distance and rim queries for a circle whose centre the caller passes with each
/// call. The hit tests hand the radius to GeomTools, while the point and rim queries work from the
/// vector between centre and point. The radius is fixed at construction and is the only state, so
/// the facing passed to Cache changes nothing.
/// </summary>
public sealed class ShapeCircle(float radius) : ShapeBase
{
    private readonly float _radius = radius;

    public override void DebugDraw(Vec2 selfPos, Color color) => DebugTools.DrawCircle(selfPos, _radius, color, -1);

    /// <summary>
    /// The parameter is the other circle's radius and hides the constructor's one of the same name.
    /// </summary>
    public override bool IntersectsCircle(Vec2 selfPos, Vec2 pos, float radius) =>
        GeomTools.CircleCircleIntersection(selfPos, _radius, pos, radius);

    /// <summary>A line that only touches the circle does not count.</summary>
    public override bool IntersectsLine(Vec2 selfPos, Vec2 pos, Vec2 dir) => GeomTools.CircleLineIntersection(selfPos, _radius, pos, dir);

    public override bool IntersectsLineSegment(Vec2 selfPos, Vec2 pos, Vec2 dir, float width, float length) =>
        GeomTools.CircleLineSegmentIntersection(selfPos, _radius, pos, dir, width, length);

    public override bool IntersectsCone(Vec2 selfPos, Vec2 conePos, Vec2 coneDir, float angle, float minWidth, float length) =>
        GeomTools.CircleConeIntersection(selfPos, _radius, conePos, coneDir, angle, minWidth, length);

    public override bool ContainsPoint(Vec2 selfPos, Vec2 p) => (p - selfPos).Length <= _radius;

    /// <summary>
    /// The offset lengthens the radius whether p is inside or outside: radius 2 and offset 1 give a
    /// point 3 from the centre.
    /// </summary>
    public override Vec2 GetClosestPointOnRim(Vec2 selfPos, Vec2 p, float offsetResultFromRim) =>
        selfPos + (p - selfPos).Normalized * (_radius + offsetResultFromRim);

    public override Vec2 GetFurthestPointOnRim(Vec2 selfPos, Vec2 p, float offsetResultFromRim) =>
        selfPos - (p - selfPos).Normalized * (_radius + offsetResultFromRim);

    public override float GetDistanceToRim(Vec2 selfPos, Vec2 p) => (p - selfPos).Length - _radius;

    public override float EnclosingCircleRadius() => _radius;

    public override float InscribedCircleRadius() => _radius;

    public override void GetAABB(Vec2 selfPos, ref Vec2 topLeft, ref Vec2 bottomRight)
    {
        // The top has the larger y.
        topLeft = new Vec2(selfPos.x - _radius, selfPos.y + _radius);
        bottomRight = new Vec2(selfPos.x + _radius, selfPos.y - _radius);
    }

    public override ShapeBase Clone() => new ShapeCircle(_radius);
}
