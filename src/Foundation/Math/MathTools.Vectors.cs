/// <summary>
/// Distances, angles and curves in the plane. Angle 0 points along +x and positive angles turn counter-clockwise;
/// only <see cref="FromAngle"/> and <see cref="ModAngle"/> count in degrees.
/// </summary>
public static partial class MathTools
{
    public static readonly Vec2 NegNeg = new(-1, -1);
    public static readonly Vec2 PosNeg = new(1, -1);
    public static readonly Vec2 NegPos = new(-1, 1);
    public static readonly Vec2 PosPos = new(1, 1);
    public static readonly Vec2 Half = new(0.5f, 0.5f);

    public static float Distance(Vec2 a, Vec2 b) => MathF.Sqrt(DistanceSq(a, b));

    public static float DistanceSq(Vec2 a, Vec2 b) => Sq(b.x - a.x) + Sq(b.y - a.y);

    public static float DistanceSq(Vec3 a, Vec3 b) => Sq(b.x - a.x) + Sq(b.y - a.y) + Sq(b.z - a.z);

    public static int ManhattanDistance(Vec2i a, Vec2i b) => Math.Abs(b.x - a.x) + Math.Abs(b.y - a.y);

    /// <summary>The length of the shortest path over a grid that allows steps along its diagonals.</summary>
    public static float OctileDistance(int aX, int aY, int bX, int bY)
    {
        int dx = Math.Abs(aX - bX),
            dy = Math.Abs(aY - bY);
        int shorter = Min(dx, dy),
            longer = Max(dx, dy);
        return shorter * Sqrt2 + (longer - shorter);
    }

    public static float OctileDistance(Vec2i a, Vec2i b) => OctileDistance(a.x, a.y, b.x, b.y);

    public static Vec2 FromAngle(float angleInDeg, float mag)
    {
        var r = angleInDeg * DegToRad;
        return new Vec2(MathF.Cos(r) * mag, MathF.Sin(r) * mag);
    }

    /// <summary>The same direction, in degrees from 0 up to 360.</summary>
    public static float ModAngle(float angle)
    {
        var rest = angle % 360;
        return rest < 0 ? rest + 360 : rest;
    }

    /// <summary>The direction of a vector, from 0 up to two pi.</summary>
    public static float AngleTowardsX(Vec2 v)
    {
        var length = v.Length;
        if (length == 0)
            return 0;
        var angle = MathF.Acos(Clamp(v.x / length, -1, 1));
        return v.y >= 0 ? angle : TwoPi - angle;
    }

    public static float AngleTowards(Vec2 from, Vec2 to) => AngleTowardsX(to - from);

    /// <summary>The angle between two directions. The greater y alone decides whether it is measured the long way round.</summary>
    public static float AngleBetween(Vec2 v0, Vec2 v1)
    {
        var angle = MathF.Acos(Clamp(Vec2.Dot(v0.Normalized, v1.Normalized), -1, 1));
        return v1.y > v0.y ? TwoPi - angle : angle;
    }

    public static Vec2 Rotate2D(Vec2 v, float radians)
    {
        float cos = MathF.Cos(radians),
            sin = MathF.Sin(radians);
        return new Vec2(v.x * cos - v.y * sin, v.y * cos + v.x * sin);
    }

    public static Vec2 PerpCw(Vec2 a) => new(a.y, -a.x);

    public static void PerpCw(ref Vec2 a) => a = PerpCw(a);

    public static Vec2 PerpCcw(Vec2 a) => new(-a.y, a.x);

    public static void PerpCcw(ref Vec2 a) => a = PerpCcw(a);

    public static Vec2 Multiply(Vec2 a, Vec2 b) => new(a.x * b.x, a.y * b.y);

    public static Vec3 ToVector3(Vec2 vec2, float z) => new(vec2.x, vec2.y, z);

    public static Vec2 ToVector2(Vec3 vec3) => new(vec3.x, vec3.y);

    /// <summary>Interpolates the angle and the length between two vectors, both linearly.</summary>
    public static Vec2 Slerp(Vec2 from, Vec2 to, float t)
    {
        t = Clamp(t, 0, 1);
        var turn = Vec2.SignedAngle(from, to) * DegToRad;
        var length = from.Length + (to.Length - from.Length) * t;
        return Rotate2D((from.Length > Vec2.MinLength ? from : to).Normalized, turn * t) * length;
    }

    /// <summary>Returns the target, clamped to a maximum distance from the source.</summary>
    public static Vec2 CapAtDistFromSource(Vec2 source, Vec2 target, float maxDist)
    {
        var offset = target - source;
        return offset.SqrLength > maxDist * maxDist ? source + offset / offset.Length * maxDist : target;
    }

    /// <summary>Like the overload without a minimum; a target too close is pushed away along its own direction.</summary>
    public static Vec2 CapAtDistFromSource(Vec2 source, Vec2 target, float maxDist, float minDist)
    {
        var offset = target - source;
        if (offset.SqrLength >= minDist * minDist)
            return CapAtDistFromSource(source, target, maxDist);
        var length = offset.Length;
        return length == 0 ? target : source + offset / length * minDist;
    }

    public static Vec2 CalculateQuadraticBezierPoint(float t, Vec2 sp, Vec2 cp, Vec2 ep)
    {
        var rest = 1 - t;
        return rest * rest * sp + 2 * rest * t * cp + t * t * ep;
    }

    /// <summary>The knot that follows t on a centripetal curve.</summary>
    public static float GetT(float t, Vec2 p0, Vec2 p1) => t + MathF.Sqrt(Distance(p0, p1));

    /// <summary>About <paramref name="amountOfPoints"/> points of a Catmull-Rom spline from p1 (inclusive) to p2 (exclusive).</summary>
    public static List<Vec2> CatmulRom(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float amountOfPoints)
    {
        const float t0 = 0;
        var t1 = GetT(t0, p0, p1);
        var t2 = GetT(t1, p1, p2);
        var t3 = GetT(t2, p2, p3);

        var points = new List<Vec2>();
        for (var t = t1; t < t2; t += (t2 - t1) / amountOfPoints)
        {
            var a1 = (t1 - t) / (t1 - t0) * p0 + (t - t0) / (t1 - t0) * p1;
            var a2 = (t2 - t) / (t2 - t1) * p1 + (t - t1) / (t2 - t1) * p2;
            var a3 = (t3 - t) / (t3 - t2) * p2 + (t - t2) / (t3 - t2) * p3;
            var b1 = (t2 - t) / (t2 - t0) * a1 + (t - t0) / (t2 - t0) * a2;
            var b2 = (t3 - t) / (t3 - t1) * a2 + (t - t1) / (t3 - t1) * a3;
            points.Add((t2 - t) / (t2 - t1) * b1 + (t - t1) / (t2 - t1) * b2);
        }
        return points;
    }

    /// <summary>How far a list must be scrolled down to show a point of its content; it never shows space above the content.</summary>
    public static Vec2 GetScrollPosition(float contentHeight, float viewHeight, Vec2 centerTo, float yOffset)
    {
        var y = -centerTo.y - yOffset;
        if (contentHeight - y < viewHeight)
            y -= viewHeight - (contentHeight - y);
        return new Vec2(centerTo.x, MathF.Max(0, y));
    }

    /// <summary>Returns the content position that centres a point of it in the view.</summary>
    public static Vec2 GetHorizontalScrollPosition(float contentWidth, float viewWidth, Vec2 centerTo) =>
        new(Clamp(viewWidth * 0.5f - centerTo.x, MathF.Min(viewWidth - contentWidth, 0), 0), centerTo.y);
}
