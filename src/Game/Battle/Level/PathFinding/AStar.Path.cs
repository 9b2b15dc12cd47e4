public sealed partial class AStar
{
    /// <summary>A cell of a path and how far from the walls it lay when the path was made.</summary>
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

        /// <summary>The state of the walls that the path was made for.</summary>
        public int Generation { get; }

        /// <summary>Whether the walls are still those of the time when the path was made.</summary>
        public readonly bool Valid => _parent is null || _parent.DistanceMapGeneration == Generation;

        public static Path CreateUnassignedPath() => new(true);
    }

    public static Point AsPoint(Vec2i point, int minDist) => new(point, minDist);
}
