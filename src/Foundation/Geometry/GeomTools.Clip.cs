using System.Runtime.InteropServices;

/// <summary>Clipping polygons to a rectangle.</summary>
public static partial class GeomTools
{
    private static readonly List<Vec2> ClipTemp1 = new(32),
        ClipTemp2 = new(32);

    /// <summary>The point at x on the line from one point to another.</summary>
    public static Vec2 ClipX(Vec2 left, Vec2 right, float x) => new(x, left.y + (right.y - left.y) * ((left.x - x) / (left.x - right.x)));

    /// <summary>The point at y on the line from one point to another.</summary>
    public static Vec2 ClipY(Vec2 below, Vec2 above, float y) =>
        new(below.x + (above.x - below.x) * ((below.y - y) / (below.y - above.y)), y);

    /// <summary>
    /// Writes the part of an outline that lies in the rectangle to the start of <paramref name="clippedPoly"/> and returns its number of
    /// points, or 0 and leaves the array alone. Not re-entrant.
    /// </summary>
    public static int Clip(Rect clipper, Vec2[] poly, int polyVertices, ref Vec2[] clippedPoly)
    {
        if (polyVertices <= 1)
            return 0;
        ReadOnlySpan<Vec2> whole = poly.AsSpan(0, polyVertices);
        if (!Cut(whole, ClipTemp1, 0, 1, clipper.x))
            return 0;
        if (!Cut(CollectionsMarshal.AsSpan(ClipTemp1), ClipTemp2, 0, -1, clipper.x + clipper.width))
            return 0;
        if (!Cut(CollectionsMarshal.AsSpan(ClipTemp2), ClipTemp1, 1, 1, clipper.y))
            return 0;
        if (!Cut(CollectionsMarshal.AsSpan(ClipTemp1), ClipTemp2, 1, -1, clipper.y + clipper.height))
            return 0;
        ClipTemp2.CopyTo(clippedPoly);
        return ClipTemp2.Count;
    }

    /// <summary>Keeps what lies on one side of a border (side 1: above it, -1: below it) and says whether anything is left.</summary>
    private static bool Cut(ReadOnlySpan<Vec2> from, List<Vec2> into, int axis, int side, float border)
    {
        into.Clear();
        var prev = from[^1];
        foreach (var cur in from)
        {
            float before = (prev[axis] - border) * side,
                now = (cur[axis] - border) * side;
            if (before < 0 && now >= 0 || before > 0 && now < 0)
                into.Add(axis == 0 ? ClipX(prev, cur, border) : ClipY(prev, cur, border));
            if (now >= 0)
                into.Add(cur);
            prev = cur;
        }
        return into.Count > 0;
    }
}
