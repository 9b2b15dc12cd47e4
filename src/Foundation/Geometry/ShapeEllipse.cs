/// <summary>
/// An axis-aligned ellipse. Most queries are answered in a space whose x is stretched until the ellipse is a circle with its y radius, so
/// a point of the rim towards another one is not exactly the closest.
/// </summary>
public sealed class ShapeEllipse(Vec2 radius) : ShapeBase
{
    private readonly Vec2 _radius = radius;
    /// <summary>
    /// Both radii must be above zero, as the queries divide by x and by this factor. Radii (4, 2)
    /// give 0.5, which turns the x radius of 4 into 2.
    /// </summary>
    private readonly float _scaledToCircleXAxisScale = radius.y / radius.x;

    public override void DebugDraw(Vec2 selfPos, Color color) => DebugTools.DrawEllipse(selfPos, _radius.x, _radius.y, color, -1);

    /// <summary>
    /// Grows both radii by the circle's and tests its centre against that larger ellipse, which is
    /// an approximation. Radii (4, 2) and radius 1 give (5, 3); a centre (3, 2) away yields about
    /// 0.8, a hit.
    /// </summary>
    public override bool IntersectsCircle(Vec2 selfPos, Vec2 pos, float radius)
    {
        var d = pos - selfPos;
        return d.x * d.x / MathTools.Sq(_radius.x + radius) + d.y * d.y / MathTools.Sq(_radius.y + radius) <= 1;
    }

    public override bool IntersectsLine(Vec2 selfPos, Vec2 pos, Vec2 dir)
    {
        Vec2 start = Scaled(pos),
            center = Scaled(selfPos);
        // Stretching changes the length of dir, and the distance below needs a unit vector.
        // Touching counts here, unlike in ShapeCircle.
        var direction = (Scaled(pos + dir) - start).Normalized;
        return _radius.y >= MathF.Abs((center.x - start.x) * direction.y - (center.y - start.y) * direction.x);
    }

    public override bool IntersectsLineSegment(Vec2 selfPos, Vec2 pos, Vec2 dir, float width, float length)
    {
        if (width > 0)
        {
            Span<Vec2> outline = stackalloc Vec2[4];
            GeomTools.OutlineSegment(outline, pos, dir, width, length);
            return IntersectsOutline(selfPos, outline);
        }

        var start = Scaled(pos);
        var direction = Scaled(pos + dir * length) - start;
        var scaledLength = direction.Length;
        // Without length there is no direction to divide out, and the answer is no hit.
        return scaledLength > 0
            && GeomTools.CircleLineSegmentIntersection(Scaled(selfPos), _radius.y, start, direction / scaledLength, scaledLength);
    }

    public override bool IntersectsCone(Vec2 selfPos, Vec2 conePos, Vec2 coneDir, float angle, float minWidth, float length)
    {
        Span<Vec2> outline = stackalloc Vec2[4];
        // The corners are built before stretching, because the cone's angle would not survive it.
        GeomTools.OutlineCone(outline, conePos, coneDir, angle, minWidth, length);
        return IntersectsOutline(selfPos, outline);
    }

    public override Vec2 GetClosestPointOnRim(Vec2 selfPos, Vec2 p, float offsetResultFromRim) =>
        RimPoint(selfPos, p, 1, offsetResultFromRim);

    public override Vec2 GetFurthestPointOnRim(Vec2 selfPos, Vec2 p, float offsetResultFromRim) =>
        RimPoint(selfPos, p, -1, offsetResultFromRim);

    public override float GetDistanceToRim(Vec2 selfPos, Vec2 p)
    {
        var direction = Scaled(p) - Scaled(selfPos);
        var length = direction.Length;
        // The centre has no direction; the value fits the rim point that RimPoint picks for it,
        // _radius.y above.
        if (length <= 0)
            return -_radius.y;
        var beyond = length - _radius.y;
        // Brings the surplus back to world units, which changes only x: with radii (4, 2), a point
        // 10 to the right stretches to 5, lies 3 beyond the rim and gives 6.
        var distance = new Vec2(beyond * direction.x / (length * _scaledToCircleXAxisScale), beyond * direction.y / length).Length;
        return beyond < 0 ? -distance : distance;
    }

    public override float EnclosingCircleRadius() => MathF.Max(_radius.x, _radius.y);

    public override float InscribedCircleRadius() => MathF.Min(_radius.x, _radius.y);

    public override void GetAABB(Vec2 selfPos, ref Vec2 topLeft, ref Vec2 bottomRight)
    {
        topLeft = new Vec2(selfPos.x - _radius.x, selfPos.y + _radius.y);
        bottomRight = new Vec2(selfPos.x + _radius.x, selfPos.y - _radius.y);
    }

    public override ShapeBase Clone() => new ShapeEllipse(_radius);

    /// <summary>
    /// Stretches about the world's origin, not the ellipse's centre, so both sides of a comparison
    /// must be scaled.
    /// </summary>
    private Vec2 Scaled(Vec2 p) => new(p.x * _scaledToCircleXAxisScale, p.y);

    /// <summary>
    /// Overwrites the caller's corners. A positive factor on x keeps the outline convex and
    /// clockwise, as CirclePolygonIntersection needs.
    /// </summary>
    private bool IntersectsOutline(Vec2 selfPos, Span<Vec2> outline)
    {
        foreach (ref var corner in outline)
            corner = Scaled(corner);
        return GeomTools.CirclePolygonIntersection(Scaled(selfPos), _radius.y, outline);
    }

    private Vec2 RimPoint(Vec2 selfPos, Vec2 p, int side, float offset)
    {
        var center = Scaled(selfPos);
        var direction = Scaled(p) - center;
        var length = direction.Length;
        if (length <= 0)
            return selfPos + new Vec2(0, _radius.y);

        var rim = center + direction / length * (_radius.y * side);
        rim.x /= _scaledToCircleXAxisScale;
        // The offset is added once x is back in world units; earlier, an offset of 1 along x would
        // come out as 2 for radii (4, 2). It points outwards for either side.
        return rim + (rim - selfPos).Normalized * offset;
    }
}
