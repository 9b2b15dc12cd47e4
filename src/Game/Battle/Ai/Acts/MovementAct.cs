using static CharacterGo;
using Mode = MovementActParameters.Mode;

/// <summary>
/// Walks a character along a path. The server follows the path's segments, the rails, and sends a point to head for; a client steers
/// its replica towards that point at the server's speed.
/// </summary>
public sealed partial class MovementAct(CharacterGo character) : ActBase("Movement", character)
{
    /// <summary>A sidestep lasts one second; this value of its timer means that none runs.</summary>
    private const float NoSidestep = 2;

    private bool _done;
    private Vec2 _velocity;
    private Vec2 _speed;
    private AnimationId? _customWalkingAnimId;
    private float _moveSpeedMultiplierOverride;
    private Mode _lastRunParamsModeForDebugDisplay;

    // The target, on the server.
    private CharacterGo.Path? _path;
    private CharacterGo? _targetGo;
    private float _targetRange;
    private Vec2 _lastTargetPos;
    private bool _updateTargetPosFromOwnerFormationTarget;
    private float _updateTargetTimer;

    // The walk, on the server.
    private int _currentPathIndex;
    private Vec2 _prevRailDir;
    private float _lastRailProgress;
    private float _timeWithNoMovement;
    private int _cyclesWithNoMovement;
    private float _lastFormationSlowDownFactor = 1;
    private Vec2 _strayDir;
    private float _strayTimer;

    /// <summary>How far the character may stray from the rail, in cells.</summary>
    private float _wallDist;

    // What the server tells the replica.
    private Vec2 _clientSeekTarget;
    private Vec2 _clientSeekDirection;
    private float _clientSpeed;
    private Vec2 _clientPathTargetPos;
    private Vec2 _clientTranslation;
    private LogicalPose _clientLastLogicalPose;

    // How much of the server's speed the replica uses, and whether an update has come since that was decided.
    private float _clientShareOfSpeed = 1;
    private bool _clientIsUpdated;

    /// <summary>The unit direction of travel; zero while standing.</summary>
    public Vec2 Velocity => _velocity;

    /// <summary>World units per second.</summary>
    public Vec2 Speed => _speed;
    public Vec2 Target => _lastTargetPos;

    /// <summary>Steps without progress. Progress does not reset it; only a new target or a new path does.</summary>
    public int StuckCount => _cyclesWithNoMovement;

    /// <summary>Turns a facing towards a direction. An aggressive turn is the faster the further it has to go.</summary>
    public static Vec2 SlerpTowardsTargetDir(Vec2 targetDir, float currentAngleDeg, bool aggressive, float dt)
    {
        const float MinRate = 150,
            MaxRate = 2000;
        var facing = MathTools.FromAngle(currentAngleDeg, 1);
        var right = MathTools.PerpCw(targetDir);
        var rate = aggressive ? MaxRate + (MinRate - MaxRate) * (Vec2.Dot(targetDir, facing) + 1) / 2 : MinRate;
        var side = Vec2.Dot(facing, right) < 0 ? -1 : 1;
        var turned = MathTools.FromAngle(currentAngleDeg + side * rate * dt, 1);
        var overshoots = side * Vec2.Dot(turned, right) < 0 && Vec2.Dot(targetDir, turned) > 0;
        return overshoots ? targetDir : turned;
    }

    public Vec2 GetRailDirection() =>
        _path?.optimized is { } points && _currentPathIndex < points.Length - 1
            ? (points[_currentPathIndex + 1] - points[_currentPathIndex]).Normalized
            : Vec2.Zero;

    public void SetTarget(Vec2 target, bool internalReset)
    {
        _character.AssertIsServer();
        Follow(_character.FindPathTo(target), null, target, internalReset);
    }

    public void SetTarget(CharacterGo target, float range, bool internalReset)
    {
        _character.AssertIsServer();
        _character.CombatPositioning.CalcCombatPath(target, target == _character.CurrentTarget, out var path, out _);
        Follow(path, target, target.Position, internalReset);
        _targetRange = range;
    }

    public void SetTarget(CharacterGo.Path? path, CharacterGo? target)
    {
        _character.AssertIsServer();
        var end = path?.optimized is [.., var last] ? last : _character.Position;
        Follow(path, target, Exists(target) ? target.Position : end, false);
    }

    public override bool IsDone() => _done;

    /// <summary>How far a step of the threshold's length would pass the target, from 0 (not at all) to 1 (already there).</summary>
    public static float CalculateOvershoot(Vec2 currentPosition, Vec2 currentDirection, Vec2 targetPos, float threshold)
    {
        var toTarget = targetPos - currentPosition;
        var distance = toTarget.Length;
        if (distance <= 0)
            return 1;
        if (distance >= threshold)
            return 0;
        var advance = threshold * Vec2.Dot(currentDirection, toTarget / distance);
        return distance < advance ? 1 - distance / advance : 0;
    }

    public override void Run(ActParameters actParams)
    {
        if (actParams is not MovementActParameters move)
            throw new ArgumentException($"A move cannot start with parameters of type {actParams.TheType}", nameof(actParams));
        base.Run(actParams);
        _customWalkingAnimId = move.moveAnimId;
        _moveSpeedMultiplierOverride = move.moveSpeedMultiplier;
        _lastRunParamsModeForDebugDisplay = move.mode;
        _done = false;
        SetMovementPose();
        _clientLastLogicalPose = LogicalPose.Move;
        DropTarget();
        _lastTargetPos = Vec2.Zero;
        _updateTargetPosFromOwnerFormationTarget = move.mode == Mode.CharacterFormationTarget;
        // The first step of a formation move re-reads the slot.
        _updateTargetTimer = FormationRefreshTime * 2;
        if (_character.IsServer)
            StartTowards(move);
        _clientSeekTarget = _character.Position;
        _clientPathTargetPos = _character.Position;
        _clientSpeed = 0;
    }

    public override void Tick()
    {
        if (_character.IsServer)
            TickServer();
        else
            TickClient();
    }

    public override void End()
    {
        DropTarget();
        SetCollisionMotion(Vec2.Zero, 0);
    }

    public override string GetDebugString() =>
        FormattableString.Invariant(
            $"{Name}, {_lastRunParamsModeForDebugDisplay}{(Exists(_targetGo) ? $" SID {_targetGo.SyncedObjectId}" : "")}, Path {_currentPathIndex}/{_path?.optimized.Length ?? 0}, "
        )
        + FormattableString.Invariant(
            $"DF {_wallDist}, Stuck {_timeWithNoMovement:0.00}/{_cyclesWithNoMovement}, Speed mul {_lastFormationSlowDownFactor}"
        );

    private void StartTowards(MovementActParameters move)
    {
        switch (move.mode)
        {
            case Mode.None:
                break;
            case Mode.Position or Mode.CharacterFormationTarget:
                SetTarget(move.position, false);
                break;
            case Mode.Character:
                SetTarget(move.character!, 0, false);
                break;
            case Mode.PathAndTarget:
                SetTarget(move.path, move.character);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(move), move.mode, "Unknown movement mode");
        }
    }

    /// <summary>Restarts the walk on a new path. Without a usable one the act is done.</summary>
    private void Follow(CharacterGo.Path? path, CharacterGo? targetGo, Vec2 targetPos, bool keepStuckCount)
    {
        DropTarget();
        _path = path;
        _targetGo = targetGo;
        _lastTargetPos = targetPos;
        _wallDist = CalculateRelaxedDistMapSample(_character.Position, _character.Position);
        _lastRailProgress = 0;
        _timeWithNoMovement = 0;
        _strayTimer = NoSidestep;
        _strayDir = Vec2.Zero;
        _prevRailDir = Vec2.Zero;
        if (!keepStuckCount)
            _cyclesWithNoMovement = 0;
        _done = path is not { optimized.Length: > 1 };
        if (!_done)
            SetMovementPose();
    }

    private void DropTarget()
    {
        Halt();
        _path = null;
        _currentPathIndex = 0;
        _targetGo = null;
        _targetRange = 0;
    }

    private void Halt()
    {
        _velocity = Vec2.Zero;
        _speed = Vec2.Zero;
    }

    private void SetMovementPose()
    {
        if (_customWalkingAnimId?.ToString() is { Length: > 0 })
            _character.SetAnimation(_customWalkingAnimId);
        else
            _character.SelectPose(LogicalPose.Move);
    }

    private void SetCollisionMotion(Vec2 direction, float speed)
    {
        _character.CollisionObject.Velocity = direction;
        _character.CollisionObject.Speed = speed;
    }

    private void MoveAlongVelocity(float speed)
    {
        _speed = _velocity * speed;
        _character.Position += _speed * Ticker.Dt.Fixed;
        _character.SetAngle(MathTools.AngleTowardsX(_velocity) * MathTools.RadToDeg);
    }
}
