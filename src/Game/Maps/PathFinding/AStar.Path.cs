public sealed partial class AStar
{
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
