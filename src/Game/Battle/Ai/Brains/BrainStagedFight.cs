using static CharacterGo;

/// <summary>
/// Performs the actions that a staged fight queues for the character. Whoever leapt away from where the fight began walks back there
/// between two actions, or the squad, which lines up below him each time, would follow him down and off the map.
/// </summary>
public sealed class BrainStagedFight(CharacterGo character) : BrainBase(BrainId.StagedFight, character, false)
{
    /// <summary>How far from where the fight began a character may stand without walking back, in world units.</summary>
    private const float GroundRadius = 60;

    /// <summary>Relative to the walking speed.</summary>
    private const float ReturnSpeed = 1.6f;

    private Vec2? _ground;
    private bool _hasMovedSinceAiming;

    private StagedFightActor Actor => _character.StagedFight!;
    private bool IsBusy =>
        _character.IsPerformingGenericAction() || _character.IsRegularAttacking() || _character.IsSpecialAbilityRunning();

    public override void OnEnterState()
    {
        _ground ??= _character.Position;
        StartIdle("Entering staged fight brain");
    }

    public override void Tick()
    {
        switch (Actor.GetChargeState())
        {
            case StagedFightActor.QueueState.NothingQueued when !IsBusy:
                QueueNextAction();
                break;
            case StagedFightActor.QueueState.Charging:
                Actor.Ping(Ticker.Dt.Fixed);
                if (_character.CurrentActSlotId == ActSlotId.Movement && HasStoppedMoving())
                    AwaitNextAction();
                break;
            case StagedFightActor.QueueState.Ready when !IsBusy:
                ExecuteNextAction();
                break;
            case StagedFightActor.QueueState.Executing when !IsBusy:
                QueueNextAction();
                if (!TryReturnToGround())
                    AwaitNextAction();
                break;
        }
    }

    private void QueueNextAction()
    {
        var action = Actor.QueueNextAction();
        Log.StagedFight.Log($"Queueing action '{action.ActionId}' on SID {_character.SyncedObjectId}", _character);
    }

    private bool TryReturnToGround()
    {
        _hasMovedSinceAiming = _ground is { } ground && Vec2.Distance(_character.Position, ground) > GroundRadius && _character.CanMove();
        if (_hasMovedSinceAiming)
        {
            var walk = MovementActParameters.Position(_ground!.Value);
            walk.moveSpeedMultiplier = ReturnSpeed;
            StartMove(walk, "Returning to where the fight began");
        }
        return _hasMovedSinceAiming;
    }

    private void AwaitNextAction()
    {
        var next = Actor.GetNextTarget();
        StartIdle(Exists(next) ? next.Position : Vec2.Zero, Vec2.Zero, "Charging next attack");
    }

    private void ExecuteNextAction()
    {
        var action = Actor.ConsumeQueuedAction();
        if (action.IsPause)
            return;
        var aim = Actor.GetAimResultForQueuedAction();
        if (_hasMovedSinceAiming || !aim.IsValid() || aim.Mode == AimResult.ModeType.Character && aim.Character!.IsDead())
            Actor.PickTargetForAction(action, ref aim);
        if (aim.IsValid())
            _character.Acts.StartAction(action.ActionId, AttackActParameters.CreateFromAimResult(aim), "Starting attack");
    }
}
