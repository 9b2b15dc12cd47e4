/// <summary>Following the squad along a rail drawn in the map.</summary>
public sealed partial class CameraController
{
    /// <summary>
    /// Only segments near the last closest one are searched, so the camera doesn't leap to another
    /// stretch of the rail that happens to pass close by.
    /// </summary>
    private const int SegmentsSearched = 2;

    /// <summary>
    /// Without smoothing this is the caller's own list, so later changes to that list would move
    /// the rail.
    /// </summary>
    private List<Vec2> _smoothPath = [];
    /// <summary>
    /// Index of the first point of the closest segment. It stays below the last index, so the point
    /// after it exists.
    /// </summary>
    private int _currentLineSeqA;

    /// <summary>A path of fewer than two points is refused.</summary>
    public void SetFollowPath(List<Vec2> path, HeroSquad squad, Vec2 start, int cameraSmoothing)
    {
        if (path.Count < 2)
        {
            Log.Level.Error("Tried to set camera path with not enough points!");
            return;
        }
        _smoothPath = path.Count == 2 || cameraSmoothing < 1 ? path : Smooth(path, cameraSmoothing);
        _currentLineSeqA = 0;
        CurrentMode = Mode.FollowPath;
        _targetSquad = squad;
        _targetPos = start;
        _snap = true;
    }

    /// <summary>
    /// Projects the squad onto the line. From (0, 0) to (0, 100) with the squad at (30, 40), the
    /// fraction is 4000 / 10000 = 0.4. The length check avoids dividing by nearly zero.
    /// </summary>
    public Vec2 GetClosestPointFromSquadToLineSeqment(Vec2 p1, Vec2 p2)
    {
        var segment = p2 - p1;
        return segment.SqrLength < 1e-10f
            ? p1
            : Vec2.Lerp(p1, p2, Vec2.Dot(_targetSquad!.SquadCenterPosition - p1, segment) / segment.SqrLength);
    }

    private static List<Vec2> Smooth(List<Vec2> path, int pointsPerSegment)
    {
        // The spline needs a neighbour on both sides, so the ends are extended in a straight line.
        Vec2[] padded = [path[0] - (path[1] - path[0]), .. path, path[^1] + (path[^1] - path[^2])];
        var points = new List<Vec2>();
        for (var i = 0; i < padded.Length - 3; i++)
            points.AddRange(MathTools.CatmulRom(padded[i], padded[i + 1], padded[i + 2], padded[i + 3], pointsPerSegment));
        points.Add(path[^1]);
        return points;
    }

    private Vec2 FindPathTarget()
    {
        // This also updates _currentLineSeqA, so it must run before next is read.
        var from = FindClosestPathPoint();
        var next = _currentLineSeqA + 1;
        var lead = LeadingDist;
        var toNext = Vec2.Distance(_smoothPath[next], from);
        if (next + 1 < _smoothPath.Count && toNext < lead)
        {
            // The look-ahead reaches around the corner.
            from = _smoothPath[next++];
            // A short remainder is averaged with half the lead: with a lead of 375 and the corner
            // 300 away, 75 becomes (75 + 187.5) / 2 = 131.25.
            var half = lead / 2;
            lead -= toNext;
            if (lead <= half)
                lead = (lead + half) / 2;
        }
        return from + (_smoothPath[next] - from).Normalized * lead;
    }

    private Vec2 FindClosestPathPoint()
    {
        var closest = _smoothPath[0];
        var best = float.MaxValue;
        var end = Math.Min(_currentLineSeqA + SegmentsSearched, _smoothPath.Count - 1);
        for (var i = Math.Max(_currentLineSeqA - SegmentsSearched, 0); i < end; i++)
        {
            var point = GetClosestPointFromSquadToLineSeqment(_smoothPath[i], _smoothPath[i + 1]);
            var distance = Vec2.Distance(point, _targetSquad!.SquadCenterPosition);
            if (distance >= best)
                continue;
            best = distance;
            closest = point;
            _currentLineSeqA = i;
        }
        return closest;
    }
}
