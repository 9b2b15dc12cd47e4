/// <summary>Lines of cells, circles against walls, and walking out of a wall.</summary>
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

    private static readonly Vec2i[] s_wayOutProbes = [new(1, 0), new(0, 1), new(1, -1), new(-1, 1)];

    /// <summary>The smallest distance to a wall on the line between two cells.</summary>
    public int NearestDistanceToLine(Vec2i p0, Vec2i p1)
    {
        RefreshIfDirty();
        if (!IsInFrame(p0) || !IsInFrame(p1))
            return HardBlocked;
        var nearest = int.MaxValue;
        var walk = new CellWalk(p0, p1);
        while (walk.MoveNext())
            nearest = Math.Min(nearest, _map[IndexOf(walk.X, walk.Y)]);
        return nearest;
    }

    /// <summary>The same between two points within cells, for every cell that the line touches.</summary>
    public int NearestDistanceToLine(Vec2 p0, Vec2 p1)
    {
        RefreshIfDirty();
        if (!IsInFrame(p0) || !IsInFrame(p1))
            return HardBlocked;
        var nearest = int.MaxValue;
        var walk = new SegmentWalk(p0, p1, true);
        while (walk.MoveNext())
            nearest = Math.Min(nearest, _map[IndexOf(walk.X, walk.Y)]);
        return nearest;
    }

    /// <summary>
    /// Walks from cell to cell while they are open (or, on request, while they are blocked). The result is the last open cell
    /// before a wall, or the first open cell behind it. Cells under a stamp can be made to count as open.
    /// </summary>
    public TraceLineResult TraceLine(Vec2i p0, Vec2i p1, bool expectingUnblockedCells, ref Vec2i result, bool ignoreStampedCollision)
    {
        p0 = ClampCoordinate(p0);
        p1 = ClampCoordinate(p1);
        RefreshIfDirty();
        result = p0;
        var walk = new CellWalk(p0, p1);
        while (walk.MoveNext())
        {
            var open = _map[IndexOf(walk.X, walk.Y)] >= 0 || ignoreStampedCollision && IsCellStamped(walk.X, walk.Y);
            if (open || !expectingUnblockedCells)
                result = new Vec2i(walk.X, walk.Y);
            if (open != expectingUnblockedCells)
                return TraceLineResult.StoppedEarly;
        }
        result = p1;
        return TraceLineResult.ReachedEndPos;
    }

    /// <summary>
    /// Where a circle, in cells, meets the edge of the walls. The intersection and the normal, which points out of the cell that
    /// was met, are set only for an overlap.
    /// </summary>
    public Intersection TestCircleIntersection(Vec2 center, float radius, ref Vec2 intersection, ref Vec2 normal)
    {
        RefreshIfDirty();
        var padded = center + Vec2.One;
        int cellX = (int)MathF.Floor(padded.x),
            cellY = (int)MathF.Floor(padded.y);
        var inWall = true;
        if ((uint)cellX < (uint)(Width + 2) && (uint)cellY < (uint)(Height + 2))
        {
            var wallDist = _map[cellX + cellY * _stride];
            var reach = (int)MathF.Ceiling(radius);
            if (wallDist > reach)
                return Intersection.Outside;
            if (-wallDist > reach)
                return Intersection.Inside;
            inWall = wallDist < 0;
        }

        int left = Math.Max((int)MathF.Floor(padded.x - radius), 0),
            right = Math.Min((int)MathF.Ceiling(padded.x + radius), Width + 2);
        int bottom = Math.Max((int)MathF.Floor(padded.y - radius), 0),
            top = Math.Min((int)MathF.Ceiling(padded.y + radius), Height + 2);
        var nearestSq = float.MaxValue;
        Vec2 met = default,
            metCell = default;
        for (var y = bottom; y < top; y++)
        {
            for (var x = left; x < right; x++)
            {
                if (_map[x + y * _stride] >= 0 != inWall)
                    continue;
                var closest = new Vec2(Math.Clamp(padded.x, x, x + 1), Math.Clamp(padded.y, y, y + 1));
                var sqDist = (closest - padded).SqrLength;
                if (sqDist < nearestSq)
                {
                    nearestSq = sqDist;
                    met = closest;
                    metCell = new Vec2(x, y);
                }
            }
        }
        if (radius * radius <= nearestSq)
            return inWall ? Intersection.Inside : Intersection.Outside;

        intersection = met - Vec2.One;
        normal = ToMainAxis(met - metCell - MathTools.Half).Normalized;
        return inWall ? Intersection.InsideOverlap : Intersection.OutsideOverlap;
    }

    /// <summary>Climbs from a wall to open ground nearby; without success the result is where it began.</summary>
    public bool WalkOut(int fromX, int fromY, int maxDist, ref int toX, ref int toY)
    {
        RefreshIfDirty();
        toX = fromX;
        toY = fromY;
        if (_map[IndexOf(fromX, fromY)] >= 0)
            return true;

        var current = new Vec2i(fromX, fromY);
        for (var left = maxDist; left > 0; left--)
        {
            var shallower = current;
            foreach (var probe in s_wayOutProbes)
            {
                var next = current + probe;
                if (!IsValidCoordinate(next))
                    continue;
                if (!IsBlocked(next))
                {
                    toX = next.x;
                    toY = next.y;
                    return true;
                }
                if (shallower == current && WallDist(next.x, next.y) > WallDist(current.x, current.y))
                    shallower = next;
            }
            if (shallower == current)
                break;
            current = shallower;
        }
        Log.Pathfinder.Log("WalkOut failed");
        return false;
    }

    /// <summary>The cells that a line between two points crosses.</summary>
    public IEnumerable<Vec2i> RaycastEnumerator(Vec2 p0, Vec2 p1)
    {
        RefreshIfDirty();
        if (!IsInFrame(p0) || !IsInFrame(p1))
            yield break;
        var walk = new SegmentWalk(p0, p1, false);
        while (walk.MoveNext())
            yield return new Vec2i(walk.X, walk.Y);
    }

    private bool IsInFrame(Vec2 p) => p.x >= 0 && p.y >= 0 && p.x <= Width && p.y <= Height;

    /// <summary>Along the longer component; a corner keeps both.</summary>
    private static Vec2 ToMainAxis(Vec2 v) =>
        (MathF.Abs(v.x) - MathF.Abs(v.y)) switch
        {
            > 0.000001f => new Vec2(v.x, 0),
            < -0.000001f => new Vec2(0, v.y),
            _ => v,
        };

    /// <summary>The cells from one to another, with a diagonal step where the line runs exactly through a corner.</summary>
    private struct CellWalk(Vec2i from, Vec2i to)
    {
        private readonly int _nx = Math.Abs(to.x - from.x);
        private readonly int _ny = Math.Abs(to.y - from.y);
        private readonly int _stepX = Math.Sign(to.x - from.x);
        private readonly int _stepY = Math.Sign(to.y - from.y);
        private int _error = Math.Abs(to.x - from.x) - Math.Abs(to.y - from.y);
        private int _left = Math.Abs(to.x - from.x) + Math.Abs(to.y - from.y) + 1;
        private bool _started;

        public int X { get; private set; } = from.x;
        public int Y { get; private set; } = from.y;

        public bool MoveNext()
        {
            if (!_started)
                return _started = true;
            var error = _error;
            if (error >= 0)
            {
                X += _stepX;
                _error -= 2 * _ny;
                _left--;
            }
            if (error <= 0)
            {
                Y += _stepY;
                _error += 2 * _nx;
                _left--;
            }
            return _left > 0;
        }
    }

    /// <summary>The cells that a line between two points crosses, on request with one diagonal step where it all but meets a corner.</summary>
    private struct SegmentWalk
    {
        private const float SameCorner = 0.01f;

        private readonly bool _cutsCorners;
        private readonly float _cellX;
        private readonly float _cellY;
        private readonly int _stepX;
        private readonly int _stepY;
        private float _toBorderX;
        private float _toBorderY;
        private int _left;
        private bool _started;

        public SegmentWalk(Vec2 p0, Vec2 p1, bool cutsCorners)
        {
            _cutsCorners = cutsCorners;
            var span = p1 - p0;
            var length = span.Length;
            X = (int)p0.x;
            Y = (int)p0.y;
            _stepX = Math.Sign(span.x);
            _stepY = Math.Sign(span.y);
            // How far the line runs from one border to the next.
            _cellX = length / MathF.Abs(span.x);
            _cellY = length / MathF.Abs(span.y);
            _toBorderX = span.x == 0 ? float.PositiveInfinity : (span.x > 0 ? X + 1 - p0.x : p0.x - X) * _cellX;
            _toBorderY = span.y == 0 ? float.PositiveInfinity : (span.y > 0 ? Y + 1 - p0.y : p0.y - Y) * _cellY;
            _left = Math.Abs((int)p1.x - X) + Math.Abs((int)p1.y - Y) + 1;
        }

        public int X { get; private set; }
        public int Y { get; private set; }

        public bool MoveNext()
        {
            if (!_started)
                return _started = true;
            if (_left <= 1)
                return false;
            var difference = _toBorderX - _toBorderY;
            var throughCorner = _cutsCorners && MathF.Abs(difference) <= SameCorner;
            if (throughCorner || difference < 0)
            {
                X += _stepX;
                _toBorderX += _cellX;
                _left--;
            }
            if (throughCorner || difference >= 0)
            {
                Y += _stepY;
                _toBorderY += _cellY;
                _left--;
            }
            return _left > 0;
        }
    }
}
