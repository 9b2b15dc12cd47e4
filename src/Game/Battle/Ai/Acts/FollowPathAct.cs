/*
 * Leads an arriving character by a point, the rabbit, that runs ahead of it on the path. The
 * server owns the PathFollower and sends the rabbit's position in PackUpdate; a client has no
 * follower and seeks the last position received. Both move through Seek. Run switches collision
 * off and End switches it on again, so End must follow Run.
 */
using Network;

/// <summary>Walks a character into the battle along its arrival path, without collision. Each instance runs once.</summary>
public sealed class FollowPathAct(CharacterGo character) : ActBase("FollowPath", character)
{
    private const float LookAhead = 100;
    private const float SpawnTime = 0.8f;

    private bool _done;
    private float _timer;
    private PathFollower? _follower;
    /// <summary>
    /// Used on clients, where _follower stays null.
    /// </summary>
    private Vec2 _clientSeekPos;

    public override bool IsDone() => _done;

    public override bool CanBeInterrupted() => false;

    public override void Run(ActParameters actParams)
    {
        base.Run(actParams);
        _character.SelectPose(CharacterGo.LogicalPose.Move);
        _character.EnableCollision(false);
        if (_character.IsClient)
            return;
        _follower = _character.BuildArrivalPath() is { } path ? new PathFollower(path) : null;
        _follower?.Start(_character.Position, LookAhead);
        // Without an arrival path the act is done at once on the server.
        _done |= _follower is null;
    }

    public override void Tick()
    {
        if (_done)
            return;
        // Read before moving, so the step that finds the end still walks. A client gets false here
        // and does not finish by itself.
        _done = _follower?.IsAtEnd() ?? false;
        Seek(_follower?.RabbitPos ?? _clientSeekPos, _character.CalculateWalkSpeed());
        // The rabbit advances from the position just reached, ready for the next step and the next
        // update.
        _follower?.Advance(_character.Position);
        _timer += Ticker.Dt.Fixed;
    }

    public override void End() => _character.EnableCollision(true);

    public override void PackUpdate(TypedBinaryWriter w) => w.WriteVector2(_follower?.RabbitPos ?? _character.Position);

    public override void UnpackUpdate(TypedBinaryReader r) => _clientSeekPos = r.ReadVector2AbsPos();

    public override void DebugDraw() => _follower?.DebugDraw(Vec2.Zero);

    public override string GetDebugString() => FormattableString.Invariant($"{Name}, Tm {_timer}/{SpawnTime}");

    private void Seek(Vec2 targetPos, float walkSpeed)
    {
        // Movement uses the smoothed direction, not the straight line to the target, so that the
        // walk and the facing agree while turning.
        var direction = MovementAct.SlerpTowardsTargetDir(
            (targetPos - _character.Position).Normalized,
            _character.TargetFacingAngle,
            true,
            Ticker.Dt.Fixed
        );
        _character.Position += direction * (walkSpeed * Ticker.Dt.Fixed);
        _character.SetTargetAngle(MathTools.AngleTowardsX(direction) * MathTools.RadToDeg);
    }
}
