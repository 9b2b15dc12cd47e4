/*
 * Walks the server's character along the straight pieces, or rails, of its path. TickServer first
 * lets Retarget replace the path, then measures progress along the current rail, limits the
 * sideways offset to a corridor and steers to a point ahead. After the move it either goes on to
 * the next rail or checks whether the character is stuck. The outcome is left in the _client
 * fields, which PackUpdate sends and the replica's own tick walks by.
 */
using Network;
using Ticker;
using static Blackboard;

public sealed partial class MovementAct
{
    /// <summary>
    /// World units for one cell of the distance map; the widest corridor of 3 cells is 100 units to
    /// each side.
    /// </summary>
    private const float CellSize = 33.333332f;

    /// <summary>A target character that has moved further than this (80 units) gets a new path.</summary>
    private const float TargetMovementThresholdSq = 6400;
    /// <summary>
    /// Seconds between looks at the formation slot while the hero is far from it.
    /// </summary>
    private const float FormationRefreshTime = 5;

    /// <summary>Closer than this to its slot, a hero follows the slot every step.</summary>
    private const float FormationCloseDistance = 120;

    // The corridor's half-width in cells, and the cells per second by which it may change.
    private const float MaxCorridor = 3;
    private const float CorridorChangeRate = 1.8f;
    /// <summary>
    /// Peak speed in units per second. As the sidestep swells and fades, a whole one covers about
    /// half of this, 25 units.
    /// </summary>
    private const float SidestepSpeed = 50;
    /// <summary>
    /// Share of the remaining difference taken over in each step: 25% after one step, about 44%
    /// after two.
    /// </summary>
    private const float RailSmoothing = 0.25f;

    // Seconds of travel: how far ahead the character steers, and how early it leaves a rail.
    private const float LookAheadTime = 0.5f;
    private const float RailEndTime = 0.15f;
    private const float StuckTime = 0.15f;
    private const int StuckCountForNewPath = 5;
    private const float ClientSeekDistance = 200;

    public override void PackUpdate(TypedBinaryWriter w)
    {
        // The order must match UnpackUpdate: seek point, speed, path end, sidestep.
        w.WriteVector2(_clientSeekTarget);
        w.WriteFloat(_clientSpeed);
        w.WriteVector2(_clientPathTargetPos);
        w.WriteVector2(_clientTranslation);
        // Each sidestep is sent exactly once.
        _clientTranslation = Vec2.Zero;
    }

    private void TickServer()
    {
        Retarget();
        // Wipes the motion of the last step, so a character that stands or halts does not report
        // it again; Steer sets it anew when walking.
        SetCollisionMotion(Vec2.Zero, 0);
        var start = _character.Position;
        // A rail needs two points. Without one, clients receive speed 0, on which they halt, and
        // their own position as the goal.
        if (_done || _path?.optimized is not { Length: > 1 } points)
        {
            _clientSpeed = 0;
            _clientSeekTarget = start;
            _clientPathTargetPos = start;
            _clientTranslation = Vec2.Zero;
            return;
        }

        var speed = CalculateSpeed();
        var railStart = points[_currentPathIndex];
        var (along, railLength) = SmoothRail(points[_currentPathIndex + 1] - railStart);
        var left = MathTools.PerpCcw(along);
        // Distance covered along the rail, negative when the character is still before its start.
        var progress = Vec2.Dot(start - railStart, along);
        var halfWidth = UpdateCorridor(start, speed);
        // For a rail from (0, 0) along (1, 0) and a character at (30, 20), progress is 30 and the
        // offset 20, or 10 if the corridor is only 10 wide on each side.
        var offset = Math.Clamp(Vec2.Dot(start - railStart, left), -halfWidth, halfWidth);

        var sidestep = UpdateSidestep(along);
        _character.Position += sidestep;
        // In that example a speed of 100 puts the seek point at (80, 10): 30 + 0.5 * 100 ahead,
        // and drawn back into the corridor.
        var appliedSpeed = Steer(railStart + along * (MathF.Max(0, progress) + LookAheadTime * speed) + left * offset, speed, sidestep);
        // At speed 200 the rail is left 30 units early. While turning on the spot the applied
        // speed is 0, so the full length is needed.
        if (progress + appliedSpeed * RailEndTime >= railLength)
            LeaveRail(points);
        else
            DetectStuck(progress, points[^1]);

        _clientSpeed = _speed.Length;
        _clientSeekTarget = start + _velocity * ClientSeekDistance;
        // LeaveRail may just have cleared the path, in which case the current position is the
        // goal.
        _clientPathTargetPos = _path?.optimized[^1] ?? _character.Position;
        // Added up, because several steps may pass between two updates; PackUpdate sets it back to
        // zero.
        _clientTranslation += sidestep;
        if (_character.CurrentPoseHasMovement)
            _character.Renderer.SetTimeScale(_lastFormationSlowDownFactor * _character.CalculateWalkSpeedMultiplier());
    }

    /// <summary>Runs even when the act is done, so a character walks on when its slot or its target moves away.</summary>
    private void Retarget()
    {
        // Far from the slot, the target is refreshed after 5 seconds; within 120 units it is
        // refreshed in each step. A refresh skips the checks below.
        if (_updateTargetPosFromOwnerFormationTarget)
        {
            _updateTargetTimer += Dt.Fixed;
            if (_updateTargetTimer > FormationRefreshTime || Vec2.Distance(_character.Position, _lastTargetPos) < FormationCloseDistance)
            {
                _updateTargetTimer = 0;
                SetTarget(_character.Blackboard.FormationTarget, true);
                return;
            }
        }

        // A path is stale when its raw path was assigned but has become invalid; one never
        // assigned does not count.
        var isStale = _path is { raw: { IsUnassigned: false, Valid: false } };
        // Squared distances are compared: 81 units give 6561, which exceeds 6400. A fixed position
        // gets a new path only when the old one is stale.
        if (Exists(_targetGo) && (isStale || MathTools.DistanceSq(_targetGo.Position, _lastTargetPos) > TargetMovementThresholdSq))
            SetTarget(_targetGo, _targetRange, true);
        else if (isStale)
            SetTarget(_lastTargetPos, true);
    }

    private float CalculateSpeed()
    {
        _lastFormationSlowDownFactor = 1;
        // An override replaces the formation logic altogether and leaves the slow-down factor at
        // 1.
        if (_moveSpeedMultiplierOverride > 0)
            return _moveSpeedMultiplierOverride * _character.GetCurrentBaseWalkSpeed();

        // When collision suggests slowing down, the formation must not push the speed up or down.
        var behaviour = _character.CollisionObject.SlowDownSuggested
            ? FormationBehaviourMode.None
            : _character.Blackboard.FormationBehaviour;
        var lag = _character.Blackboard.FormationCatchupFactor;
        // A catch-up factor of 1 gives 1.35 times the speed. A factor of -1 gives 0.85, but only
        // in the mode that also waits.
        if (lag > 0 && behaviour != FormationBehaviourMode.None)
            _lastFormationSlowDownFactor = 1 + 0.35f * lag;
        else if (lag < 0 && behaviour == FormationBehaviourMode.WaitAndCatchup)
            _lastFormationSlowDownFactor = 1 + 0.15f * lag;
        return _character.CalculateWalkSpeed() * _lastFormationSlowDownFactor;
    }

    /// <summary>Blends from the previous rail to this one, which rounds the corners.</summary>
    private (Vec2 Direction, float Length) SmoothRail(Vec2 rail)
    {
        // The first rail is taken whole. When a rail (100, 0) gives way to (0, 100), the first
        // blend is (75, 25), whose length of about 79 is also what the caller compares progress
        // with.
        _prevRailDir = _prevRailDir.SqrLength < 1e-10f ? rail : _prevRailDir + (rail - _prevRailDir) * RailSmoothing;
        var length = _prevRailDir.Length;
        // A blend of zero length has no direction, so the character's forward stands in.
        return length > 0 ? (_prevRailDir / length, length) : (_character.Forward, 1);
    }

    /// <summary>Returns how far from the rail the character may walk: the further from walls, the more.</summary>
    private float UpdateCorridor(Vec2 position, float speed)
    {
        // Samples here and half a second ahead, so the corridor begins to narrow before a wall is
        // reached.
        var sample = CalculateRelaxedDistMapSample(position, position + _velocity * (LookAheadTime * speed));
        var step = CorridorChangeRate * Dt.Fixed;
        // Limits the change for each step; going from 1 cell to 3 takes about 1.1 seconds, which
        // avoids sudden sideways pulls.
        _wallDist = Math.Clamp(sample, _wallDist - step, _wallDist + step);
        return _wallDist * CellSize;
    }

    /// <summary>
    /// Mean wall distance less half the preferred distance, in cells. Samples of 4 and 2 with a
    /// preference of 2 give 3 - 1 = 2.
    /// </summary>
    private float CalculateRelaxedDistMapSample(Vec2 a, Vec2 b) =>
        Math.Clamp(
            (_character.SampleDistMap(a) + _character.SampleDistMap(b)) / 2 - 0.5f * _character.PathfinderPreferredDist,
            0,
            MaxCorridor
        );

    /// <summary>A push starts a sidestep to the side of the push, which swells and fades over one second.</summary>
    private Vec2 UpdateSidestep(Vec2 along)
    {
        var push = _character.CollisionObject.CollisionResponse;
        // A new push is ignored until the running sidestep has had its second; otherwise steady
        // contact would keep restarting it at weight 0.
        if (push.SqrLength > 0 && _strayTimer >= 1)
        {
            _strayTimer = 0;
            _strayDir = push;
        }
        if (_strayTimer > 1)
            return Vec2.Zero;
        // Rises from 0 to 1 at half a second and falls back to 0 at one second.
        var weight = 1 - MathF.Abs(2 * _strayTimer - 1);
        // Walking along (1, 0) with a push of (0, 1) gives 1, so the step goes left, the way of
        // the push. The push is remembered, but the side is worked out again as the rail turns.
        var side = Vec2.Dot(along, MathTools.PerpCw(_strayDir)) >= 0 ? 1 : -1;
        _strayTimer += Dt.Fixed;
        return MathTools.PerpCcw(along) * (weight * SidestepSpeed * Dt.Fixed * side);
    }

    /// <summary>Returns the speed applied, which is 0 while the character turns around on the spot.</summary>
    private float Steer(Vec2 seekPoint, float speed, Vec2 sidestep)
    {
        if (speed <= 0)
        {
            Halt();
            return speed;
        }
        var direction = (seekPoint - _character.Position).Normalized;
        var facing = _character.TargetFacingAngle;
        // A seek point more than 90 degrees off the facing stops the walk but not the turning
        // below.
        var appliedSpeed = Vec2.Dot(direction, MathTools.FromAngle(facing, 1)) < 0 ? 0 : speed;
        _velocity = SlerpTowardsTargetDir(direction, facing, true, Dt.Fixed);
        MoveAlongVelocity(appliedSpeed);
        SetCollisionMotion(_velocity, appliedSpeed);
        if (DebugGlobals.ShowLocomotion)
            DrawLocomotion(seekPoint, sidestep);
        return appliedSpeed;
    }

    private void LeaveRail(Vec2[] points)
    {
        // Four points make rails 0 to 2, so the index may grow only while it is below 2.
        if (_currentPathIndex < points.Length - 2)
        {
            _currentPathIndex++;
            // Progress starts over on each rail; without this reset the new rail's low values
            // would look like standing still.
            _lastRailProgress = float.NegativeInfinity;
            return;
        }
        // The last rail is finished. Clearing the path makes the following steps take the standing
        // branch of TickServer until Retarget sets a new target.
        _path = null;
        _done = true;
        Halt();
        _character.SelectPose(CharacterGo.LogicalPose.Idle);
    }

    private void DetectStuck(float progress, Vec2 goal)
    {
        // Only a new furthest point counts as progress, so swaying back and forth does not hide a
        // blockage.
        if (progress > _lastRailProgress)
        {
            _lastRailProgress = progress;
            _timeWithNoMovement = 0;
            return;
        }
        _timeWithNoMovement += Dt.Fixed;
        // Once 0.15 seconds have passed without progress, each further step without it raises the
        // count, and at five a new path to the same goal is requested.
        if (_timeWithNoMovement > StuckTime && ++_cyclesWithNoMovement >= StuckCountForNewPath)
            SetTarget(goal, false);
    }

    /// <summary>
    /// Sidestep and heading are stretched by 8 and 100, as they would be too short to see.
    /// </summary>
    private void DrawLocomotion(Vec2 seekPoint, Vec2 sidestep)
    {
        var at = _character.Position + _character.SceneOffset;
        var seek = seekPoint + _character.SceneOffset;
        if (_character.CollisionObject.SlowDownSuggested)
            DebugTools.DrawCircle(at, 12, DebugTools.brightRed);
        DebugTools.DrawLine(at, at + sidestep * 8, DebugTools.purple);
        DebugTools.DrawLine(at, seek, DebugTools.yellow);
        DebugTools.DrawCircle(seek, 5, DebugTools.yellow);
        DebugTools.DrawLine(at, at + _velocity * 100, DebugTools.brightGreen);
    }
}
