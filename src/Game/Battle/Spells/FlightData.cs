using Effects;

/// <summary>
/// A point that travels along an authored flight path. The owner advances it once a step; it waits at the path's points, reports when the
/// path's power is due, and may carry an effect along.
/// </summary>
public sealed partial class FlightData
{
    public delegate void PathEventCallback();

    private const float MinSweepHeight = 80;

    private readonly PathDef _def;
    private readonly List<Vec2> _flightPoints = [];
    private int _nextPointIndex;
    private float _curveAmplitude,
        _circleStartAngle,
        _waitTime,
        _flightDistance,
        _remainingFlightDistance,
        _lastDelta;
    private Vec2 _curveCenter;
    private RootVfx? _runningVfx;
    private bool _shouldTriggerPowerDef,
        _hasInvokedPathPointEnded = true;

    /// <summary>The path's forward axis turns to <paramref name="heroDirection"/>, and the parts that scale grow with <paramref name="length"/>.</summary>
    public FlightData(PathDef def, Vec2 startPosition, float length, Vec2 heroDirection, RootVfx? runningVfx)
    {
        _def = def;
        _runningVfx = runningVfx;
        if (_runningVfx is not null)
        {
            _runningVfx.Play(startPosition);
            if (def.ShouldVfxRotateWithParent)
                _runningVfx.Transform.LocalRotation = Rotation.FromDegrees(Vec2.SignedAngle(Vec2.Up, heroDirection));
        }
        LayOut(startPosition, length, heroDirection);
    }

    public PathEventCallback? PathPointStarted { get; set; }
    public PathEventCallback? PathPointEnded { get; set; }
    public PathEventCallback? PathDone { get; set; }

    public Vec2 Position { get; set; }

    /// <summary>The whole segment from its start to its end.</summary>
    public Vec2 MoveDirection { get; set; }

    /// <summary>From 0 to 1 along the segment.</summary>
    public float Progress { get; set; } = 1;
    public bool LastPointIsStart { get; set; }
    public float PathLength { get; set; }
    public float PathWaitTime { get; set; }

    public Vec2 PrevPoint => _flightPoints[_nextPointIndex - 1];
    public Vec2 NextPoint => _flightPoints[_nextPointIndex];
    public PathPointDef.SegmentTypes SegmentType => Segment.SegmentType;
    public float AmplitudeMultiplier => Segment.AmplitudeMultiplier;
    public Vec2 InitialMoveDirection => _flightPoints.Count < 2 ? Vec2.Zero : _flightPoints[1] - _flightPoints[0];

    /// <summary>True for the one step in which the point with the power was reached.</summary>
    public bool ShouldTriggerPowerDef => _shouldTriggerPowerDef;
    public PowerDef? PathPowerDef => _def.Power;
    public CatchArea CatchArea => _def.PowerCatchArea?.Convert() ?? global::CatchArea.None;

    private PathPointDef Segment => _def.PathPoints[_nextPointIndex - 1];

    public bool IsDone() => _nextPointIndex >= _flightPoints.Count;

    /// <summary>How high the stretch flown in the last step counts when it is tested for hits.</summary>
    public float GetSweep() => MathF.Max(MinSweepHeight, _lastDelta);

    public int GetNumFlightPoints() => _flightPoints.Count;

    public void ReplaceFlightPoint(int idx, Vec2 point) => _flightPoints[idx] = point;

    /// <summary>Lets the effect that travels along run out.</summary>
    public void End()
    {
        _runningVfx?.RunToEnd();
        _runningVfx = null;
    }

    public void Advance(float dt) => Advance(Vec2.Zero, dt);

    /// <summary>Advances by a step. A non-zero last position replaces the path's last point, and may move meanwhile.</summary>
    public void Advance(Vec2 overriddenLastPosition, float dt)
    {
        _shouldTriggerPowerDef = false;
        if (IsDone())
            return;

        Vec2? target = _nextPointIndex == _def.PathPoints.Length && overriddenLastPosition != Vec2.Zero ? overriddenLastPosition : null;
        if (Progress < 1)
            Fly(target, dt);
        else
            WaitAtPoint(target, dt);

        if (_runningVfx is null)
            return;
        _runningVfx.SetPos(Position);
        _runningVfx.Transform.LocalRotation *= Rotation.FromDegrees(Segment.RotationSpeed);
    }

    /// <summary>Each coordinate counts from the point before it.</summary>
    private void LayOut(Vec2 at, float length, Vec2 heroDirection)
    {
        _flightPoints.Add(at);
        var forward = AngleOf(heroDirection) - MathF.PI / 2;
        var sum = Vec2.Zero;
        foreach (var point in _def.PathPoints)
        {
            var scaled = new Vec2(
                point.Coordinate[0] * (point.CanScale[0] ? length : _def.MinSegmentLength),
                point.Coordinate[1] * (point.CanScale[1] ? length : _def.MinSegmentLength)
            );
            var (sin, cos) = MathF.SinCos(forward + AngleOf(scaled));
            var next = at + new Vec2(cos, sin) * scaled.Length;
            PathLength += Vec2.Distance(at, next);
            PathWaitTime += point.WaitTime;
            sum += scaled;
            _flightPoints.Add(at = next);
        }
        LastPointIsStart = sum == Vec2.Zero;
    }

    private void Fly(Vec2? target, float dt)
    {
        if (target is { } last)
        {
            // Measured on the straight line: from out on a curve the distance can stop shrinking, and the flight would never end.
            var onLine = PrevPoint + MoveDirection * Progress;
            MoveDirection = last - PrevPoint;
            _flightDistance = MoveDirection.Length;
            _remainingFlightDistance = Vec2.Distance(last, onLine);
        }
        _lastDelta = Segment.Speed * dt;
        _remainingFlightDistance = MathF.Max(0, _remainingFlightDistance - _lastDelta);
        Progress = _flightDistance > 0 ? 1 - Math.Clamp(_remainingFlightDistance / _flightDistance, 0, 1) : 1;
        Position = SegmentType switch
        {
            PathPointDef.SegmentTypes.Linear => PrevPoint + MoveDirection * Progress,
            PathPointDef.SegmentTypes.Curve => OnCurve(PrevPoint, MoveDirection, _curveAmplitude, Progress),
            _ => OnHalfCircle(_curveCenter, _circleStartAngle, _curveAmplitude, Progress),
        };
    }

    private void WaitAtPoint(Vec2? target, float dt)
    {
        if (!_hasInvokedPathPointEnded)
        {
            _hasInvokedPathPointEnded = true;
            PathPointEnded?.Invoke();
        }
        _waitTime -= dt;
        if (_waitTime > 0)
            return;

        Position = target ?? NextPoint;
        _shouldTriggerPowerDef = _def.Power is not null && _def.PowerDefTriggerAtPoint == _nextPointIndex;
        Progress = 0;
        _hasInvokedPathPointEnded = false;
        _nextPointIndex++;
        if (IsDone())
        {
            PathDone?.Invoke();
            End();
            return;
        }
        EnterSegment();
        PathPointStarted?.Invoke();
    }

    private void EnterSegment()
    {
        MoveDirection = NextPoint - PrevPoint;
        _curveCenter = PrevPoint + MoveDirection / 2;
        _waitTime = Segment.WaitTime;
        _flightDistance = _remainingFlightDistance = MoveDirection.Length;
        if (SegmentType == PathPointDef.SegmentTypes.Linear)
            return;
        if (SegmentType is not (PathPointDef.SegmentTypes.Curve or PathPointDef.SegmentTypes.HalfCircle))
            throw new ArgumentOutOfRangeException(nameof(SegmentType), SegmentType, "Unknown segment of a flight path");
        _curveAmplitude = AmplitudeMultiplier * _flightDistance / 2;
        _circleStartAngle = AngleOf(MoveDirection);
    }

    /// <summary>Counter-clockwise from the x axis, in radians.</summary>
    private static float AngleOf(Vec2 way) => MathF.Atan2(way.y, way.x);

    private static Vec2 OnCurve(Vec2 from, Vec2 segment, float amplitude, float progress) =>
        from + segment * progress + MathTools.PerpCcw(segment.Normalized) * (MathF.Sin(progress * MathF.PI) * amplitude);

    private static Vec2 OnHalfCircle(Vec2 center, float startAngle, float amplitude, float progress)
    {
        var turned = (amplitude > 1 ? 1 - progress : progress) * MathF.PI;
        var (sin, cos) = MathF.SinCos(startAngle + turned);
        return center + new Vec2(cos, sin) * amplitude;
    }
}
