/// <summary>A polyline with a width, along which squads and characters walk. Segment i runs from node i to node i + 1.</summary>
public sealed partial class PathSequence
{
    /// <summary>
    /// There is one node per point, so the last node starts no segment. Its Length is 0, and a
    /// trolley may still stand on it.
    /// </summary>
    public struct Node
    {
        public Vec2 Position;

        /// <summary>Of the segment that starts here; the last node repeats the previous one.</summary>
        public Vec2 Direction;
        public Vec2 Normal;

        // Averaged over the two segments that meet here. The direction is not normalised.
        public Vec2 SharedNormal;
        /// <summary>
        /// Zero on the last node, so IsPastNode is asked only about nodes up to LastSegmentIdx.
        /// </summary>
        public Vec2 SharedDirection;
        public float Length;
        /// <summary>
        /// Sum of the lengths before this node. Points (0,0), (3,0), (3,4) give 0, 3 and 7, so the
        /// last node holds the length of the whole path.
        /// </summary>
        public float DistanceFromStart;
        public float Width;
    }

    private readonly Node[] _pathNodes;
    private readonly float _width;

    public PathSequence(List<Vec2> points, float width)
    {
        // With two points or more, the last node has a predecessor to copy its direction from, and
        // LastSegmentIdx is at least 0.
        ArgumentOutOfRangeException.ThrowIfLessThan(points.Count, 2);
        _width = width;
        _pathNodes = new Node[points.Count];
        float distance = 0;
        for (var i = 0; i < points.Count; i++)
        {
            var isLast = i == points.Count - 1;
            var length = isLast ? 0 : Vec2.Distance(points[i], points[i + 1]);
            var direction =
                isLast ? _pathNodes[i - 1].Direction
                : length > 0 ? (points[i + 1] - points[i]) / length
                : Vec2.One;
            // Directions (1,0) and (0,1) give (0.5,0.5): the sharper the corner, the shorter the
            // vector. IsPastNode needs only its sign.
            var shared = i == 0 ? direction : (_pathNodes[i - 1].Direction + direction) * 0.5f;
            _pathNodes[i] = new Node
            {
                Position = points[i],
                Direction = direction,
                Normal = MathTools.PerpCcw(direction),
                SharedNormal = MathTools.PerpCcw(shared).Normalized,
                SharedDirection = isLast ? Vec2.Zero : shared,
                Length = length,
                DistanceFromStart = distance,
                Width = width,
            };
            distance += length;
        }
    }

    public Vec2 Start => FirstPoint.Position;
    public Vec2 End => LastPoint.Position;
    public Node FirstPoint => _pathNodes[0];
    public Node LastPoint => _pathNodes[^1];
    public Node FirstSegment => _pathNodes[0];
    /// <summary>
    /// Unlike LastPoint, this node has the length of the final stretch.
    /// </summary>
    public Node LastSegment => _pathNodes[LastSegmentIdx];
    public int NumPoints => _pathNodes.Length;
    public int NumSegments => NumPoints - 1;
    public int LastSegmentIdx => NumPoints - 2;

    public Trolley CreateStartTrolley() => new(0, 0, 0);

    /// <summary>
    /// On the last node the length is 0, so any progress from 0 up counts as the end.
    /// </summary>
    public bool IsAtEnd(Trolley t) => t.Segment >= LastSegmentIdx && t.Progress >= _pathNodes[Math.Min(t.Segment, NumPoints - 1)].Length;

    /// <summary>
    /// Progress is added as it stands, so a trolley that ran past an end yields less than 0 or more
    /// than the path's length.
    /// </summary>
    public float DistanceFromStart(Trolley t) => _pathNodes[Math.Clamp(t.Segment, 0, NumPoints - 1)].DistanceFromStart + t.Progress;

    /// <summary>Moves a trolley along the path, backwards for a negative distance. Unclamped, it runs on beyond both ends.</summary>
    public void AdvanceTrolleyOnSegment(Trolley t, float dist, bool clampAtEnds, ref Trolley endPoint)
    {
        // A trolley on the last node is first restated on the last segment. With lengths 3 and 4,
        // segment 2 with progress 0 moved by -1 becomes segment 1 with progress 3.
        var segment = Math.Min(t.Segment, LastSegmentIdx);
        var progress = t.Progress + dist + (t.Segment > LastSegmentIdx ? LastSegment.Length : 0);
        // With lengths 3 and 4, progress 2 on segment 0 moved by 2 becomes progress 1 on segment
        // 1. Landing exactly on a node stays on the earlier segment. The last segment is never
        // left, so any surplus remains in its progress, and a trolley still before the start stays
        // on segment 0.
        while (
            dist >= 0
            && segment < LastSegmentIdx
            && progress >= 0
            && (_pathNodes[segment].Length == 0 || progress > _pathNodes[segment].Length)
        )
            progress -= _pathNodes[segment++].Length;
        while (dist < 0 && segment > 0 && (progress <= 0 || _pathNodes[segment].Length == 0))
        {
            // Progress 1 on segment 1 moved by -2 is -1, and adding the length 3 of segment 0
            // gives 2. The break keeps a trolley that lands exactly on the start of a segment
            // there; the loop condition would otherwise take it back one more.
            progress += _pathNodes[--segment].Length;
            if (progress >= 0 && _pathNodes[segment].Length > 0)
                break;
        }

        // A path of one segment is both first and last, so both limits apply to it.
        if (clampAtEnds && segment == LastSegmentIdx)
            progress = MathF.Min(progress, LastSegment.Length);
        if (clampAtEnds && segment == 0)
            progress = MathF.Max(progress, 0);
        // The sideways offset passes through unlimited; CalcWorldPosFromTrolley limits it to the
        // width.
        endPoint = new Trolley(segment, progress, t.Distance);
    }

    public void CalcWorldPosFromTrolley(Trolley t, ref Vec2 pos, ref Vec2 direction)
    {
        // The segment is not clamped here and must lie between 0 and NumPoints - 1. Where the
        // length is 0, progress is ignored and the node's own position is the base.
        var node = _pathNodes[t.Segment];
        pos = node.Position + node.Direction * (node.Length > 0 ? t.Progress : 0) + node.Normal * ClampToWidth(t.Distance);
        direction = node.Direction;
    }

    public void CalcWorldPosFromTrolley(Trolley t, float distOffset, ref Vec2 pos, ref Vec2 direction)
    {
        // Only the local copy moves, so the caller's trolley keeps its place.
        AdvanceTrolleyOnSegment(t, distOffset, false, ref t);
        CalcWorldPosFromTrolley(t, ref pos, ref direction);
    }

    /// <summary>Lets a trolley follow a moving position. It never goes back a segment, and its sideways offset is the one asked for.</summary>
    public void UpdateTrolleyProgress(Vec2 pos, float idealDistToSegment, Trolley t, ref Trolley newPoint)
    {
        var segment = Math.Min(t.Segment, LastSegmentIdx);
        // Both tests are needed at a corner. Going from (0,0) over (10,0) to (10,10), position
        // (9,2) on the inside has crossed the bisector while its projection is only 9; (11,-2) on
        // the outside has not crossed it, but projects to 11.
        while (
            segment < LastSegmentIdx
            && (_pathNodes[segment].Length == 0 || IsPastNode(pos, segment + 1) || Project(pos, segment) > _pathNodes[segment].Length)
        )
            segment++;
        // Progress is not clamped: (11,-2) above gets -2 on segment 1. On the last segment it can
        // exceed the length, which IsAtEnd accepts.
        newPoint = new Trolley(segment, Project(pos, segment), ClampToWidth(idealDistToSegment));
    }

    public void FindClosestPoint(Vec2 pos, float searchRadius, float maxStrayDist, ref Trolley point) =>
        FindClosestPoint(pos, 0, LastSegmentIdx, searchRadius, maxStrayDist, ref point);

    /// <summary>The path extends beyond both its ends. With nothing inside the search radius the trolley is not valid.</summary>
    public void FindClosestPoint(Vec2 pos, int firstSegment, int lastSegment, float searchRadius, float maxStrayDist, ref Trolley point)
    {
        point = new Trolley(false, firstSegment, 0, 0);
        var maxOffset = MathF.Min(maxStrayDist, _width / 2);
        // The comparison is strict, so a point exactly at the search radius is not found, and of
        // two equally near segments the earlier wins.
        var best = searchRadius;
        for (var i = firstSegment; i <= Math.Min(lastSegment, LastSegmentIdx); i++)
        {
            var node = _pathNodes[i];
            // Each segment answers only for positions between the bisectors at its two ends. One
            // exactly on a bisector belongs to the later segment.
            if (node.Length <= 0 || (i > 0 && !IsPastNode(pos, i)) || (i < LastSegmentIdx && IsPastNode(pos, i + 1)))
                continue;
            // Only the path's real ends are open; the bounds of a narrower search range are not.
            var progress = MathTools.Clamp(Project(pos, i), i > 0 ? 0 : float.MinValue, i < LastSegmentIdx ? node.Length : float.MaxValue);
            var distance = Vec2.Distance(node.Position + node.Direction * progress, pos);
            if (distance >= best)
                continue;
            best = distance;
            // The offset is signed, positive towards Normal. With a width of 10 and a stray limit
            // of 3, a position 4 to the side gets 3.
            point = new Trolley(i, progress, MathTools.Clamp(Vec2.Dot(pos - node.Position, node.Normal), -maxOffset, maxOffset));
        }
    }

    /// <summary>The middle and the direction of a chord ahead of the trolley, which cuts the path's corners.</summary>
    public void CalcSmoothedPoint(Trolley t, float distance, float breadth, ref Vec2 position, ref Vec2 direction)
    {
        Vec2 near = default,
            far = default;
        // The chord is centred on the distance asked for. On the path (0,0), (10,0), (10,10), from
        // the start with distance 10 and breadth 4, its ends are (8,0) and (10,2), so the result
        // is (9,1) instead of the corner.
        AdvanceTrolleyOnSegment(t, distance - breadth / 2, false, ref t);
        CalcWorldPosFromTrolley(t, ref near, ref direction);
        CalcWorldPosFromTrolley(t, breadth, ref far, ref direction);
        position = (near + far) / 2;
        direction = (far - near).Normalized;
    }

    public void DebugDrawPath(Vec2 offset, bool drawWidth)
    {
        var halfBar = drawWidth ? _width / 2 : 20;
        for (var i = 0; i < NumPoints; i++)
        {
            var node = _pathNodes[i];
            var color =
                i == NumPoints - 1 ? DebugTools.purple
                : i % 2 == 0 ? DebugTools.brightBlue
                : DebugTools.blue;
            var at = node.Position + offset;
            DebugTools.DrawLine(at - node.SharedNormal * halfBar, at + node.SharedNormal * halfBar, color);
            // The last node gets only its crossbar, as there is no next node to draw to.
            if (i == NumPoints - 1)
                return;

            var next = _pathNodes[i + 1];
            DebugTools.DrawLine(at, next.Position + offset, color);
            if (i > 0)
                DebugTools.DrawLine(at - node.SharedDirection * 20, at + node.SharedDirection * 20, color);
            // Side takes the values -1 and 1, one for each edge of the path.
            for (var side = -1; side <= 1 && drawWidth; side += 2)
                DebugTools.DrawLine(
                    at + node.SharedNormal * (side * halfBar),
                    next.Position + offset + next.SharedNormal * (side * halfBar),
                    color
                );
        }
    }

    public void DebugDrawTrolley(Trolley t, Color col)
    {
        Vec2 center = default,
            position = default,
            direction = default;
        // Offset 0 gives the point on the centre line, so the line drawn shows the sideways
        // offset.
        CalcWorldPosFromTrolley(t.CopyWithDistance(0), ref center, ref direction);
        CalcWorldPosFromTrolley(t, ref position, ref direction);
        DebugTools.DrawLine(center, position, col);
        DebugTools.DrawCircle(position, 10, col);
    }

    /// <summary>Whether the position lies beyond the line that bisects the corner at the node.</summary>
    private bool IsPastNode(Vec2 pos, int node) => Vec2.Dot(pos - _pathNodes[node].Position, _pathNodes[node].SharedDirection) >= 0;

    /// <summary>
    /// Signed distance along the segment's direction: negative before its node, above Length beyond
    /// the next one.
    /// </summary>
    private float Project(Vec2 pos, int segment) => Vec2.Dot(pos - _pathNodes[segment].Position, _pathNodes[segment].Direction);

    private float ClampToWidth(float offset) => MathTools.Clamp(offset, -_width / 2, _width / 2);
}
