using Network;
using static CharacterGo;

public sealed partial class MovementAct
{
    /// <summary>The share of the server's remaining sidesteps that each step takes over.</summary>
    private const float SidestepBlend = 0.1f;
    private const float ClientStopDistance = 30;
    private const float SeekReachedDistance = 10;
    private const float SeekExtension = 500;

    // How far ahead of the server's character an update finds a replica that slows down, and one that waits.
    private const float FarAhead = 30;
    private const float TooFarAhead = 100;

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        _clientSeekTarget = r.ReadVector2AbsPos();
        _clientSpeed = r.ReadFloat();
        _clientPathTargetPos = r.ReadVector2AbsPos();
        _clientTranslation = r.ReadVector2RelPos();
        _clientSeekDirection = (_clientSeekTarget - _character.Position).Normalized;
        _clientIsUpdated = true;
    }

    public override void FrameUpdate()
    {
        if (!_character.IsClient || !DebugGlobals.ShowClientMovement)
            return;
        var at = _character.Position + _character.SceneOffset;
        var seek = _clientSeekTarget + _character.SceneOffset;
        DebugTools.DrawLine(at, at + _speed, DebugTools.brightGreen);
        DebugTools.DrawLine(at, seek, DebugTools.yellow);
        DebugTools.DrawCircle(seek, 5, DebugTools.yellow);
    }

    private void TickClient()
    {
        var sidestep = _clientTranslation * SidestepBlend;
        _clientTranslation -= sidestep;
        _character.Position += sidestep;

        if (_clientSpeed <= 0 || Vec2.Distance(_character.Position, _clientPathTargetPos) < ClientStopDistance)
        {
            Halt();
            if (_clientLastLogicalPose != LogicalPose.Idle)
                _character.SelectPose(LogicalPose.Idle);
            _clientLastLogicalPose = LogicalPose.Idle;
            return;
        }

        var direction = UpdateSeekDirection();
        var facing = _character.TargetFacingAngle;
        var reverses = Vec2.Dot(MathTools.FromAngle(facing, 1), direction) < -0.1f;
        _velocity = reverses ? direction : SlerpTowardsTargetDir(direction, facing, true, Ticker.Dt.Fixed);
        UpdateShareOfSpeed();
        MoveAlongVelocity(_clientSpeed * _clientShareOfSpeed);
        if (_clientLastLogicalPose != LogicalPose.Move)
            SetMovementPose();
        _clientLastLogicalPose = LogicalPose.Move;
    }

    /// <summary>
    /// The server sends the speed at which its character tries to walk, and a crowd may leave little of it. Positions are compared only when
    /// an update has come: between updates, and while a slow line brings none, the replica is right to run ahead of the last one.
    /// </summary>
    private void UpdateShareOfSpeed()
    {
        if (!_clientIsUpdated)
            return;
        _clientIsUpdated = false;
        var ahead = Vec2.Dot(_character.Position - _character.Body.AuthPosition, _velocity);
        _clientShareOfSpeed = MathTools.RemapClamped(ahead, FarAhead, TooFarAhead, 1, 0);
    }

    /// <summary>A replica that reaches the seek point before the next update walks straight on.</summary>
    private Vec2 UpdateSeekDirection()
    {
        var toSeek = _clientSeekTarget - _character.Position;
        if (toSeek.Length >= SeekReachedDistance)
            return toSeek.Normalized;
        _clientSeekTarget = _character.Position + _clientSeekDirection * SeekExtension;
        return _clientSeekDirection;
    }
}
