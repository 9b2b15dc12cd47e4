/// <summary>Tracks progress along a path and keeps a point ahead of it to chase, at the sideways offset that the walk began with.</summary>
public sealed class PathFollower(PathSequence path)
{
    private const float StartSearchRadius = 500;

    private PathSequence.Trolley _follower;
    private float _lookAheadDist;
    private float _strayDist;

    /// <summary>
    /// Lies straight ahead along the path's direction at the follower, so it can leave the path at
    /// a bend: from point (100, 0) with direction (1, 0) and a look-ahead of 50 it is (150, 0).
    /// </summary>
    public Vec2 RabbitPos { get; set; }

    public bool IsAtEnd() => path.IsAtEnd(_follower);

    public void Start(Vec2 startPosition, float lookAheadDist)
    {
        // Drops the progress of an earlier walk, so that the search starts afresh.
        _follower = default;
        _lookAheadDist = lookAheadDist;
        path.FindClosestPoint(startPosition, 0, 999999, StartSearchRadius, float.MaxValue, ref _follower);
        // Read before Advance, which overwrites the follower; each later Advance passes on this
        // same distance.
        _strayDist = _follower.Distance;
        Advance(startPosition);
    }

    public void Advance(Vec2 newPos)
    {
        Vec2 point = default,
            direction = default;
        path.UpdateTrolleyProgress(newPos, _strayDist, _follower, ref _follower);
        path.CalcWorldPosFromTrolley(_follower, ref point, ref direction);
        RabbitPos = point + direction * _lookAheadDist;
    }

    public void DebugDraw(Vec2 offset)
    {
        path.DebugDrawPath(offset, true);
        DebugTools.DrawCircle(RabbitPos + offset, 12, DebugTools.neonGreen);
        path.DebugDrawTrolley(_follower, DebugTools.brightBlue);
    }
}
