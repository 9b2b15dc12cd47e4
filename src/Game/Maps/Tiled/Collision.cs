using System.Runtime.InteropServices;

namespace LevelData.Tiled;

/// <summary>Finds the cells of a grid that a polygon covers.</summary>
public static partial class Collision
{
    public enum Mode : byte
    {
        Outside = 0,
        Edge = 1,
        Inside = 2,
    }

    /// <summary>A part of the grid, by row and column, and where its first cell lies.</summary>
    public sealed record TraceResult(Mode[,] Map, Vec2i Offset)
    {
        public int Width => Map.GetLength(1);
        public int Height => Map.GetLength(0);
    }

    /// <summary>
    /// Cells that the outline touches are edge; inside are those whose four sides all run inside. Lines count as closed. A side on
    /// the polygon's own left or lower edge runs outside.
    /// </summary>
    public static TraceResult TracePoly(ReadOnlySpan<Vec2> vertices, float cellSize, int width, int height)
    {
        var polygon = new Polygon(vertices);
        Vec2 min = polygon.AabbMin / cellSize,
            max = polygon.AabbMax / cellSize;
        int left = Math.Max((int)MathF.Floor(min.x), 0),
            right = Math.Min((int)MathF.Ceiling(max.x), width);
        int bottom = Math.Max((int)MathF.Floor(min.y), 0),
            top = Math.Min((int)MathF.Ceiling(max.y), height);
        if (left > width || bottom > height || right < 0 || top < 0)
            return new TraceResult(new Mode[1, 1], Vec2i.Zero);
        if (right - left == 1 && top - bottom == 1)
            return new TraceResult(
                new[,]
                {
                    { Mode.Edge },
                },
                new Vec2i(left, bottom)
            );

        var upright = new Mode[right - left + 1, top - bottom];
        for (var i = left; i <= right; i++)
            Classify(SlicePolyX(polygon, cellSize * i), cellSize, bottom, Row(upright, i - left));
        var level = new Mode[top - bottom + 1, right - left];
        for (var j = bottom; j <= top; j++)
            Classify(SlicePolyY(polygon, cellSize * j), cellSize, left, Row(level, j - bottom));

        var map = new Mode[top - bottom, right - left];
        for (var y = 0; y < top - bottom; y++)
        {
            for (var x = 0; x < right - left; x++)
            {
                var side = upright[x, y];
                var alike = side == upright[x + 1, y] && side == level[y, x] && side == level[y + 1, x];
                map[y, x] = alike ? side : Mode.Edge;
            }
        }
        return new TraceResult(map, new Vec2i(left, bottom));
    }

    /// <summary>Where the outline crosses the vertical line at x, in the order of its edges.</summary>
    public static List<float> SlicePolyX(Polygon polygon, float x) => Slice(polygon, x, 0);

    /// <summary>Where the outline crosses the horizontal line at y, in the order of its edges.</summary>
    public static List<float> SlicePolyY(Polygon polygon, float y) => Slice(polygon, y, 1);

    /// <summary>
    /// A corner on the line counts once where the outline passes through, twice at a peak and not at all in a trough, so that an odd
    /// number of crossings always leads inside.
    /// </summary>
    private static List<float> Slice(Polygon polygon, float line, int axis)
    {
        var crossings = new List<float>();
        var vertices = polygon.Vertices;
        for (var i = 0; i < vertices.Length; i++)
        {
            Vec2 from = vertices[i].Pos,
                to = vertices[i + 1 < vertices.Length ? i + 1 : 0].Pos;
            var slope = vertices[i].InvDelta[axis];
            if (line == from[axis])
            {
                if (slope < 0)
                    crossings.Add(from[1 - axis]);
            }
            else if (line == to[axis])
            {
                if (slope > 0)
                    crossings.Add(to[1 - axis]);
            }
            else
            {
                var t = (line - from[axis]) * slope;
                if (t > 0 && t < 1)
                    crossings.Add(from[1 - axis] + t * (to[1 - axis] - from[1 - axis]));
            }
        }
        return crossings;
    }

    /// <summary>Cuts a line into the sides of cells, beginning with the given cell.</summary>
    private static void Classify(List<float> crossings, float cellSize, int firstCell, Span<Mode> sides)
    {
        crossings.Sort();
        var passed = 0;
        for (var i = 0; i < sides.Length; i++)
        {
            var cell = firstCell + i;
            while (passed < crossings.Count && crossings[passed] < cellSize * cell)
                passed++;
            var crossed = passed < crossings.Count && crossings[passed] < cellSize * (cell + 1);
            sides[i] =
                crossed ? Mode.Edge
                : passed % 2 == 1 ? Mode.Inside
                : Mode.Outside;
        }
    }

    private static Span<Mode> Row(Mode[,] modes, int row)
    {
        var length = modes.GetLength(1);
        return length == 0 ? default : MemoryMarshal.CreateSpan(ref modes[row, 0], length);
    }
}
