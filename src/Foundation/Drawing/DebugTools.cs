using System.Runtime.InteropServices;

/// <summary>Draws shapes for developers into the world, for one frame. Angles are in degrees.</summary>
public static partial class DebugTools
{
    public static Color32 orange = new(255, 140, 35);
    public static Color32 darkOrange = new(219, 147, 30);
    public static Color32 brightOrange = new(255, 186, 4);
    public static Color32 purple = new(255, 0, 140);
    public static Color32 grey30 = new(76, 76, 76);
    public static Color32 grey70 = new(179, 179, 179);
    public static Color32 darkGreen = new(7, 67, 15);
    public static Color32 green = new(18, 129, 34);
    public static Color32 brightGreen = new(27, 211, 53);
    public static Color32 neonGreen = new(25, 255, 57);
    public static Color32 red255 = new(255, 0, 0);
    public static Color32 darkRed = new(166, 5, 5);
    public static Color32 desaturatedBrightRed = new(255, 100, 100);
    public static Color32 brightRed = new(255, 45, 45);
    public static Color32 neonYellow = new(255, 251, 45);
    public static Color32 yellow = new(217, 214, 20);
    public static Color32 brightBlue = new(76, 177, 236);
    public static Color32 blue = new(18, 121, 182);
    public static Color32 darkBlue = new(10, 66, 100);
    public static Color32 white = new(255, 255, 255);

    public static void DrawLine(Vec2 from, Vec2 to, Color color) => DebugLines.Draw(from, to, color);

    public static void DrawAngle(Vec2 from, float angleInDeg, float length, Color color) =>
        DrawLine(from, from + MathTools.FromAngle(angleInDeg, length), color);

    /// <summary>A line beside the given one; a positive offset lies to the right of its direction.</summary>
    public static void DrawLineOffset(Vec2 from, Vec2 to, float offset, Color color)
    {
        var aside = MathTools.PerpCw((to - from).Normalized) * offset;
        DrawLine(from + aside, to + aside, color);
    }

    public static void Draw2DCross(Vec2 center, float radius, Color color)
    {
        DrawLine(new Vec2(center.x - radius, center.y), new Vec2(center.x + radius, center.y), color);
        DrawLine(new Vec2(center.x, center.y + radius), new Vec2(center.x, center.y - radius), color);
    }

    public static void Draw2DRect(Vec2 center, Vec2 size, Color color) => DrawRect(center, size, Vec2.Up, color);

    /// <summary>A rectangle whose height lies along a unit direction.</summary>
    public static void DrawRect(Vec2 center, Vec2 size, Vec2 dir, Color color)
    {
        var up = dir * (size.y / 2);
        var right = MathTools.PerpCw(dir) * (size.x / 2);
        ReadOnlySpan<Vec2> corners = [center - right + up, center + right + up, center + right - up, center - right - up];
        DrawPolygon(color, corners);
    }

    public static void DrawPolygon(Color color, List<Vec2> points) => DrawPolygon(color, CollectionsMarshal.AsSpan(points));

    /// <summary>A closed outline; two points give a single line.</summary>
    public static void DrawPolygon(Color color, ReadOnlySpan<Vec2> points)
    {
        for (var i = 1; i < points.Length; i++)
            DrawLine(points[i - 1], points[i], color);
        if (points.Length > 2)
            DrawLine(points[^1], points[0], color);
    }

    /// <summary>A stroke of the given length towards the end; a length of 0 or less shortens the whole line by as much.</summary>
    public static void DrawDir(Vec2 start, Vec2 end, float dist, Color color) =>
        DrawLine(start, dist > 0 ? start + (end - start).Normalized * dist : Shortened(start, end, -dist), color);

    /// <summary>Like <see cref="DrawDir"/> to the right of the line, but a length of 0 draws nothing visible.</summary>
    public static void DrawDirOffset(Vec2 start, Vec2 end, float dist, float offset, Color color)
    {
        var dir = (end - start).Normalized;
        var aside = MathTools.PerpCw(dir) * offset;
        DrawLine(start + aside, (dist < 0 ? Shortened(start, end, -dist) : start + dir * dist) + aside, color);
    }

    /// <summary>A negative number of segments lets the size decide.</summary>
    public static void DrawCircle(Vec2 center, float radius, Color color, int segments = -1) =>
        DrawEllipse(center, radius, radius, color, segments);

    /// <inheritdoc cref="DrawCircle"/>
    public static void DrawEllipse(Vec2 center, float radiusX, float radiusY, Color color, int segments = -1)
    {
        if (segments < 0)
            segments = (int)MathTools.Clamp(2 * MathF.Max(radiusX, radiusY) * MathTools.Pi / 50, 16, 60);
        var from = new Vec2(center.x + radiusX, center.y);
        for (var i = 1; i <= segments; i++)
        {
            var to = OnEllipse(center, radiusX, radiusY, MathTools.TwoPi * i / segments);
            DrawLine(from, to, color);
            from = to;
        }
    }

    public static void DrawPie(Vec2 center, float radius, float startAngle, float endAngle, Color color) =>
        DrawPie(center, radius, radius, startAngle, endAngle, color);

    public static void DrawPie(Vec2 center, float radiusX, float radiusY, float startAngle, float endAngle, Color color)
    {
        float start = startAngle * MathTools.DegToRad,
            end = endAngle * MathTools.DegToRad;
        Vec2 first = OnEllipse(center, radiusX, radiusY, start),
            last = OnEllipse(center, radiusX, radiusY, end);
        var from = first;
        for (var k = 1; k <= 16; k++)
        {
            var angle = start + k * MathTools.TwoPi / 16;
            if (angle > end)
                break;
            var to = OnEllipse(center, radiusX, radiusY, angle);
            DrawLine(from, to, color);
            from = to;
        }
        DrawLine(from, last, color);
        DrawLine(last, center, color);
        DrawLine(first, center, color);
    }

    /// <summary>The outline, a line from the centre to the upper edge, and a mark at a random point inside.</summary>
    public static void DrawTrs(RectangleTrs trs, Color color)
    {
        List<Vec2>? corners = null;
        trs.CalcWorldCorners(ref corners);
        DrawPolygon(color, corners);
        var center = trs.CalcCenter();
        DrawLine(center, center + trs.CalcUp() * (trs.size.y / 2), color);
        DrawCircle(trs.CalcRandomPoint(), 8, color, 4);
    }

    /// <summary>Only ellipses can be drawn.</summary>
    public static void DrawShape(ShapeDef shape, Vec2 center, Color color)
    {
        if (shape.Type != ShapeDef.ShapeType.Ellipse)
            throw new ArgumentOutOfRangeException(nameof(shape), shape.Type, "Only ellipses can be drawn");
        DrawEllipse(center + new Vec2(shape.OffsetX, shape.OffsetY), shape.RadiusX, shape.RadiusY, color);
    }

    /// <summary>A cone that starts with a width, given by its full opening angle.</summary>
    public static void DrawCone(Vec2 origin, Vec2 direction, float angle, float minWidth, float length, Color color)
    {
        Span<Vec2> outline = stackalloc Vec2[4];
        GeomTools.OutlineCone(outline, origin, direction, angle, minWidth, length);
        DrawPolygon(color, outline);
    }

    public static void DrawArrow(Vec2 from, Vec2 to, float arrowSize, Color color)
    {
        DrawLine(from, to, color);
        var back = (from - to).Normalized;
        var neck = to + back * arrowSize;
        Vec2 left = neck + MathTools.PerpCcw(back) * arrowSize,
            right = neck + MathTools.PerpCw(back) * arrowSize;
        DrawLine(neck, left, color);
        DrawLine(neck, right, color);
        DrawLine(left, to, color);
        DrawLine(right, to, color);
    }

    /// <summary>The overloads with a duration are accepted, but draw nothing.</summary>
    public static void AddCircle(float timeout, Vec2 center, float radius, Color color, int segments = -1) { }

    /// <inheritdoc cref="AddCircle"/>
    public static void AddLine(float timeout, Vec2 a, Vec2 b, Color color, float offset = 0) { }

    /// <inheritdoc cref="AddCircle"/>
    public static void AddRect(float timeout, Vec2 center, Vec2 size, Vec2 dir, Color color, float offset = 0) { }

    /// <inheritdoc cref="AddCircle"/>
    public static void AddArrow(float timeout, Vec2 from, Vec2 to, float arrowSize, Color color) { }

    private static Vec2 OnEllipse(Vec2 center, float radiusX, float radiusY, float angle) =>
        new(center.x + radiusX * MathF.Cos(angle), center.y + radiusY * MathF.Sin(angle));

    private static Vec2 Shortened(Vec2 start, Vec2 end, float by)
    {
        var length = (end - start).Length;
        return length == 0 ? start : start + (end - start) / length * (length - by);
    }
}
