// The results of searches and traces.
public sealed partial class AStar
{
    public enum TraceLineResult
    {
        ReachedEndPos = 0,
        StoppedEarly = 1,
    }

    public enum Intersection
    {
        Outside = 0,
        OutsideOverlap = 1,
        InsideOverlap = 2,
        Inside = 3,
    }

    /// <summary>A cell of a path and how far from the walls it lay when the path was computed.</summary>
    public struct Point(Vec2i pos, int minDist)
    {
        public Vec2i pos = pos;
        public int minDist = minDist;
    }

    /// <summary>A path from cell to cell.</summary>
    public struct Path
    {
        private readonly AStar? _parent;

        /// <summary>Encloses all points.</summary>
        public CellRect bounds;
        public Point[] points;
        public bool IsUnassigned;

        public Path(AStar parent)
        {
            _parent = parent;
            points = [];
            Generation = parent.DistanceMapGeneration;
        }

        internal Path(AStar parent, Point[] points)
            : this(parent)
        {
            this.points = points;
            Vec2i min = points[0].pos,
                max = min;
            foreach (var point in points)
            {
                min = new Vec2i(Math.Min(min.x, point.pos.x), Math.Min(min.y, point.pos.y));
                max = new Vec2i(Math.Max(max.x, point.pos.x), Math.Max(max.y, point.pos.y));
            }
            bounds = new CellRect(min.x, min.y, max.x - min.x + 1, max.y - min.y + 1);
        }

        private Path(bool isUnassigned)
        {
            points = [];
            IsUnassigned = isUnassigned;
        }

        /// <summary>The version of the obstacles that the path was computed for.</summary>
        public int Generation { get; }

        /// <summary>Whether the obstacles are unchanged since the path was computed.</summary>
        public readonly bool Valid => _parent is null || _parent.DistanceMapGeneration == Generation;

        public static Path CreateUnassignedPath() => new(true);
    }

    public static Point AsPoint(Vec2i point, int minDist) => new(point, minDist);
}
