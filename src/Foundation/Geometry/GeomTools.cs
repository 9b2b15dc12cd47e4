/// <summary>
/// Areas, outlines and points in the plane. An outline closes from its last point to its first; where it matters it runs clockwise.
/// Directions are unit vectors; cones are given by their full opening angle in degrees.
/// </summary>
public static partial class GeomTools
{
    /// <summary>Positive for clockwise outlines.</summary>
    public static float Area(ReadOnlySpan<Vec2> points) => Area(points, points.Length);

    public static float Area(ReadOnlySpan<Vec2> points, int length)
    {
        var sum = 0f;
        for (var i = 0; i < length; i++)
        {
            Vec2 a = points[i],
                b = points[i + 1 < length ? i + 1 : 0];
            sum += a.y * b.x - a.x * b.y;
        }
        return sum * 0.5f;
    }

    public static float Area(Vec2 v1, Vec2 v2, Vec2 v3) =>
        0.5f * (v1.y * v2.x - v1.x * v2.y + (v2.y * v3.x - v2.x * v3.y) + (v1.x * v3.y - v1.y * v3.x));

    /// <summary>Reverses a counter-clockwise outline and returns whether it had to.</summary>
    public static bool MakeCW(ref Vec2[] points)
    {
        if (Area(points) >= 0)
            return false;
        Array.Reverse(points);
        return true;
    }

    /// <summary>For clockwise triangles; the edges count as inside.</summary>
    public static bool PointInTriangle(Vec2 p, Vec2 v1, Vec2 v2, Vec2 v3)
    {
        return IsInside(v1, v2) && IsInside(v2, v3) && IsInside(v3, v1);

        bool IsInside(Vec2 a, Vec2 b) => (p.x - a.x) * (b.y - a.y) + (p.y - a.y) * (a.x - b.x) >= 0;
    }

    /// <summary>For convex clockwise outlines; the edges count as inside.</summary>
    public static bool PointInPolygon(Vec2 point, ReadOnlySpan<Vec2> polygon)
    {
        for (var i = 0; i < polygon.Length; i++)
        {
            Vec2 a = polygon[i],
                b = polygon[i + 1 < polygon.Length ? i + 1 : 0];
            if ((point.y - a.y) * (b.x - a.x) - (point.x - a.x) * (b.y - a.y) > 0)
                return false;
        }
        return true;
    }

    /// <summary>All four edges count as inside.</summary>
    public static bool PointInRect(Vec2 p, Rect r) => r.x <= p.x && p.x <= r.x + r.width && r.y <= p.y && p.y <= r.y + r.height;

    public static bool PointInCone(Vec2 pos, Vec2 coneOrigin, Vec2 coneDir, float coneAngle, float coneBaseWidth, float coneLength)
    {
        Span<Vec2> outline = stackalloc Vec2[4];
        OutlineCone(outline, coneOrigin, coneDir, coneAngle, coneBaseWidth, coneLength);
        return PointInTriangle(pos, outline[0], outline[1], outline[3]) || PointInTriangle(pos, outline[1], outline[2], outline[3]);
    }

    /// <summary>The point of an infinite line that is closest to the given one, and how far along the line it lies.</summary>
    public static void ResolveLinePoint(Vec2 point, Vec2 linePos, Vec2 lineDir, ref Vec2 closestPoint, ref float distClosestPointToLinePos)
    {
        distClosestPointToLinePos = Vec2.Dot(lineDir, point - linePos);
        closestPoint = linePos + lineDir * distClosestPointToLinePos;
    }

    public static void ResolveLinePoint(
        Vec2 point,
        Vec2 linePos,
        Vec2 lineDir,
        ref Vec2 closestPoint,
        ref float distClosestPointToLinePos,
        ref float distPointToLine
    )
    {
        ResolveLinePoint(point, linePos, lineDir, ref closestPoint, ref distClosestPointToLinePos);
        var rest = (point - linePos).SqrLength - distClosestPointToLinePos * distClosestPointToLinePos;
        distPointToLine = rest > 0 ? MathF.Sqrt(rest) : 0;
    }

    public static Vec2 RandomOnUnitCircle()
    {
        var angle = Rng.Range(0f, MathTools.TwoPi);
        return new Vec2(MathF.Cos(angle), MathF.Sin(angle));
    }

    public static Vec3[] ToVector3(Vec2[] vec2, float z) => Array.ConvertAll(vec2, v => new Vec3(v.x, v.y, z));

    /// <summary>Stretches the points in place.</summary>
    public static void Scale(Vec2[] vec2, Vec2 scaler)
    {
        for (var i = 0; i < vec2.Length; i++)
            vec2[i] *= scaler;
    }

    /// <summary>Cuts a simple clockwise outline into triangles and gives three indices of its points for each.</summary>
    public static int[] Triangulate(Vec2[] vertices) => new EarClipper(vertices).Triangles;

    /// <summary>The four corners of a cone that starts with a width: near right, near left, far left, far right.</summary>
    internal static void OutlineCone(Span<Vec2> four, Vec2 origin, Vec2 dir, float angle, float baseWidth, float length)
    {
        var right = new Vec2(dir.y, -dir.x);
        var near = baseWidth / 2;
        var far = near + MathF.Tan(angle / 2 * MathTools.DegToRad) * length;
        var end = origin + dir * length;
        four[0] = origin + right * near;
        four[1] = origin - right * near;
        four[2] = end - right * far;
        four[3] = end + right * far;
    }

    /// <summary>The corners of a segment with a width, in the order of <see cref="OutlineCone"/>.</summary>
    internal static void OutlineSegment(Span<Vec2> four, Vec2 pos, Vec2 dir, float width, float length)
    {
        var side = new Vec2(dir.y, -dir.x) * (width / 2);
        var end = pos + dir * length;
        four[0] = pos + side;
        four[1] = pos - side;
        four[2] = end - side;
        four[3] = end + side;
    }
}
