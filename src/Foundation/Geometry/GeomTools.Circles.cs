/// <summary>Circles against lines, segments, outlines and cones.</summary>
public static partial class GeomTools
{
    /// <summary>Whether an infinite line runs through the circle; one that only touches it does not.</summary>
    public static bool CircleLineIntersection(Vec2 circlePos, float circleRadius, Vec2 linePos, Vec2 lineDir) =>
        MathF.Abs((circlePos.x - linePos.x) * lineDir.y - lineDir.x * (circlePos.y - linePos.y)) < circleRadius;

    /// <summary>Where an infinite line meets the circle, in the order of the line. One that touches it gives one point twice.</summary>
    public static bool CircleLineIntersection(
        Vec2 circlePos,
        float circleRadius,
        Vec2 linePos,
        Vec2 lineDir,
        ref Vec2 intersectionPoint1,
        ref float distLinePosToIntersection1,
        ref Vec2 intersectionPoint2,
        ref float distLinePosToIntersection2
    )
    {
        Vec2 closest = default;
        float along = 0,
            away = 0;
        ResolveLinePoint(circlePos, linePos, lineDir, ref closest, ref along, ref away);
        // Touching is no miss. A miss clears both points and distances, so the caller's old values
        // do not survive.
        if (circleRadius < away)
        {
            intersectionPoint1 = intersectionPoint2 = default;
            distLinePosToIntersection1 = distLinePosToIntersection2 = 0;
            return false;
        }

        // Half the chord by Pythagoras: radius 5 with the centre 3 from the line gives halfSq 16
        // and half 4, so a closest point 10 along the line gives meetings at 6 and 14. Distances
        // are negative for points behind linePos.
        var halfSq = circleRadius * circleRadius - away * away;
        if (halfSq <= 0)
        {
            intersectionPoint1 = intersectionPoint2 = closest;
            distLinePosToIntersection1 = distLinePosToIntersection2 = along;
            return true;
        }

        var half = MathF.Sqrt(halfSq);
        distLinePosToIntersection1 = along - half;
        distLinePosToIntersection2 = along + half;
        intersectionPoint1 = linePos + lineDir * distLinePosToIntersection1;
        intersectionPoint2 = linePos + lineDir * distLinePosToIntersection2;
        return true;
    }

    /// <summary>Circles that touch intersect.</summary>
    public static bool CircleCircleIntersection(Vec2 circleAPos, float circleARadius, Vec2 circleBPos, float circleBRadius) =>
        (circleBPos - circleAPos).SqrLength <= MathTools.Sq(circleARadius + circleBRadius);

    /// <summary>
    /// Rules out the endless line first, then the two ends. For a segment from (0, 0) to (10, 0)
    /// and a circle at (13, 4), radius 5 hits because the end is exactly 5 away; radius 4.5 reaches
    /// the line but not the end.
    /// </summary>
    public static bool CircleLineSegmentIntersection(Vec2 circlePos, float circleRadius, Vec2 linePos, Vec2 lineDir, float lineLength)
    {
        var fromStart = circlePos - linePos;
        // The cross product is the distance from the centre to the line only while lineDir has
        // length 1.
        if (circleRadius < MathF.Abs(fromStart.x * lineDir.y - fromStart.y * lineDir.x))
            return false;

        var radiusSq = circleRadius * circleRadius;
        // A centre that lies before the start can only reach the segment at the start point.
        if (Vec2.Dot(fromStart, lineDir) < 0 && fromStart.SqrLength > radiusSq)
            return false;

        var fromEnd = circlePos - (linePos + lineDir * lineLength);
        return Vec2.Dot(fromEnd, lineDir) <= 0 || fromEnd.SqrLength <= radiusSq;
    }

    public static bool CircleLineSegmentIntersection(
        Vec2 circlePos,
        float circleRadius,
        Vec2 linePos,
        Vec2 lineDir,
        float lineWidth,
        float lineLength
    )
    {
        // Without width all corners would lie on one line, and PointInPolygon would accept any
        // centre on that line, even far past the ends.
        if (lineWidth <= 0)
            return CircleLineSegmentIntersection(circlePos, circleRadius, linePos, lineDir, lineLength);
        Span<Vec2> outline = stackalloc Vec2[4];
        OutlineSegment(outline, linePos, lineDir, lineWidth, lineLength);
        return CirclePolygonIntersection(circlePos, circleRadius, outline);
    }

    /// <summary>For convex clockwise outlines.</summary>
    public static bool CirclePolygonIntersection(Vec2 circlePos, float circleRadius, ReadOnlySpan<Vec2> polygon)
    {
        // A circle wholly inside the outline touches no edge, so its centre is tested first.
        if (PointInPolygon(circlePos, polygon))
            return true;
        for (var i = 0; i < polygon.Length; i++)
        {
            var edge = polygon[i + 1 < polygon.Length ? i + 1 : 0] - polygon[i];
            var length = edge.Length;
            // An edge without length, such as the near side of a cone with no base width, has no
            // direction to divide out; its neighbours still cover the corner.
            if (length > 0 && CircleLineSegmentIntersection(circlePos, circleRadius, polygon[i], edge / length, length))
                return true;
        }
        return false;
    }

    /// <summary>
    /// The far side is straight, not an arc: 90 degrees, base width 2 and length 10 make it 22
    /// wide.
    /// </summary>
    public static bool CircleConeIntersection(
        Vec2 circlePos,
        float circleRadius,
        Vec2 coneOrigin,
        Vec2 coneDir,
        float coneAngle,
        float coneBaseWidth,
        float coneLength
    )
    {
        Span<Vec2> outline = stackalloc Vec2[4];
        OutlineCone(outline, coneOrigin, coneDir, coneAngle, coneBaseWidth, coneLength);
        return CirclePolygonIntersection(circlePos, circleRadius, outline);
    }
}
