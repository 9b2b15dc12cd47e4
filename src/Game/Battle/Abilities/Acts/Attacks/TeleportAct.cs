/// <summary>
/// The character vanishes, reappears at the aimed point and hits everybody in the ability's area there. A client predicts the
/// vanishing, but reappears only when the server's position command arrives.
/// </summary>
public sealed class TeleportAct : AttackActBase
{
    /// <summary>
    /// A run goes through these in order. When the teleport is instant, the server skips
    /// Teleporting, and a client skips it if the position command comes before its own departure.
    /// </summary>
    public enum State
    {
        Anticipation = 0,
        Teleporting = 1,
        CoolingDown = 2,
    }

    private readonly TeleportAttackAbilityDef _def;
    private AimResult _lastProcessedAimResult;
    private CatchArea _catchArea;
    private Vec2 _startPosition;

    /// <summary>Fixed at the start. Following the target later changes only the facing and the power's area.</summary>
    private Vec2 _endPosition;
    private Vec2 _direction;
    private State _state;
    private bool _isDisappeared;
    /// <summary>
    /// Set on the server when it moves the character, and on a client when the position command
    /// arrives. It prevents a second jump and tells ShowAtDestination whether the character is
    /// already there.
    /// </summary>
    private bool _serverHasTeleported;

    public TeleportAct(CharacterGo character, AbilityDef ability, Combat.PowerTags tagsToPassAlong)
        : base("Teleport", character, ability, tagsToPassAlong)
    {
        _def = ability.TeleportAttack!;
        UseSingleBookings();
    }

    public bool ShouldTeleportInstantly => _def.TeleportStartTime >= _def.TeleportEndTime;

    public override bool CanBeInterrupted() => _done;

    public void HandleCharacterSetPosition()
    {
        _character.AssertIsClient();
        _serverHasTeleported = true;
        // The command has overtaken the client's own timer, so the departure it hasn't shown yet
        // is made up for here. The effects are placed at _startPosition because the character is
        // no longer expected there.
        if (_state == State.Anticipation)
        {
            TriggerAndTrackVfx(_startPosition, _def.TeleportStartEffects, _direction);
            Trigger(TriggerType.StartOfTeleport);
        }
        if (_state != State.CoolingDown)
            Arrive();
    }

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        _state = State.Anticipation;
        _serverHasTeleported = false;
        if (!TryProcessAim(out _lastProcessedAimResult))
            return;
        _catchArea = CatchAreaOf(_lastProcessedAimResult);
        Trigger(TriggerType.ActStart);
        SetLookAt();
        _startPosition = _character.Position;
        _endPosition = _lastProcessedAimResult.Position;
        _direction = (_endPosition - _startPosition).Normalized;
        TriggerAndTrackVfx(_def.StartEffects, _direction);
        PostSound(_def.AttackSound, "_ability.TeleportAttack.AttackSound");
        if (_character.IsClient)
            return;
        _character.TargetFinder.LoseCurrentTarget("TeleportAttack");
        // The power is booked on those in the area now. ExecutePower collects again, so the
        // characters finally hit can differ from these.
        CollectTargets(_lastProcessedAimResult, _catchArea);
        BookCollectedTargets(_def.Power);
    }

    public override void End()
    {
        // Done first and in every case, so that an act cut short between Depart and Arrive doesn't
        // leave the character hidden.
        SetDisappeared(false);
        // A teleport that has begun is carried out even when something cuts the act short.
        if (_character.IsServer && _hasStartedResolvingPowers && !_cancelled)
        {
            BeginStep();
            // Both calls do nothing if the tick has already carried them out, so an act that ends
            // normally neither jumps nor hits twice.
            ExecuteTeleport();
            ExecutePower();
        }
        base.End();
    }

    protected override void TickAttack()
    {
        // Whichever of the two times comes first starts the attack. Until that succeeds, neither
        // the teleport nor the power may go ahead.
        if ((_timer >= _def.TeleportStartTime || _timer >= _powerTime) && !TryStartAttack(_lastProcessedAimResult, _catchArea))
            return;
        // At most one change of state happens in a tick. A client in Teleporting matches no case
        // and waits for HandleCharacterSetPosition.
        switch (_state)
        {
            case State.Anticipation when _timer >= _def.TeleportStartTime:
                FollowTarget();
                Depart();
                break;
            case State.Teleporting when _character.IsServer && _timer >= _def.TeleportEndTime:
                FollowTarget();
                ExecuteTeleport();
                Arrive();
                break;
            case State.CoolingDown:
                FollowTarget();
                SetLookAt();
                break;
        }
        if (_timer < _powerTime)
            return;
        TriggerOnce(TriggerType.ExecuteTeleportPower);
        ExecutePower();
        // The latest of the three times decides: with a power time of 0.4 s, a teleport end of 0.6
        // s and a minimum length of 1 s, the act can complete from 1 s on.
        if (!EndedDuringStep && _timer >= _def.TeleportEndTime && _timer >= _def.MinAbilityLength)
            CompleteAtEndOfPose();
    }

    private void FollowTarget()
    {
        if (_def.KeepAimTargetUpdated)
            RefreshAim(ref _lastProcessedAimResult);
    }

    private void SetLookAt()
    {
        var aim = _lastProcessedAimResult;
        // With ForceLookAtTarget the facing is measured from the aimed point, where the character
        // lands, and not from where it stands. Without a living target the facing is left alone.
        if (!_def.ForceLookAtTarget)
            FaceDirection(aim.Direction);
        else if (Exists(aim.Character) && aim.Character.IsActiveAndNotDead())
            FaceDirection(aim.Character.Position - aim.Position);
    }

    private void Depart()
    {
        TriggerAndTrackVfx(_def.TeleportStartEffects, _direction);
        Trigger(TriggerType.StartOfTeleport);
        // Only the server can finish at once. A client still vanishes here, even for an instant
        // teleport, and stays hidden until the command arrives.
        if (_character.IsServer && ShouldTeleportInstantly)
        {
            ExecuteTeleport();
            Arrive();
            return;
        }
        SetDisappeared(true);
        _state = State.Teleporting;
    }

    private void ExecuteTeleport()
    {
        if (_serverHasTeleported)
            return;
        _serverHasTeleported = true;
        // The destination is the one fixed in Run, but the angle comes from the latest aim,
        // converted from radians to degrees.
        _character.JumpToPosition(_endPosition, false, MathTools.AngleTowardsX(_lastProcessedAimResult.Direction) * MathTools.RadToDeg);
    }

    private void Arrive()
    {
        SetDisappeared(false);
        ShowAtDestination(_def.TeleportEndEffects);
        Trigger(TriggerType.EndOfTeleport);
        _state = State.CoolingDown;
    }

    private void ExecutePower()
    {
        // TickAttack calls this on each tick from the power time on, and End may call it too; the
        // flag lets only the first call through.
        if (_powerHasBeenExecuted)
            return;
        _powerHasBeenExecuted = true;
        if (_character.IsClient)
        {
            ShowAtDestination(_def.PowerTimeEffects);
            return;
        }
        CollectTargets(_lastProcessedAimResult, _catchArea);
        StartPowerCluster();
        ResolveOnCollectedTargets(_def.Power);
        if (!EndedDuringStep)
            ResolveAimedPowers(_def.AimedPowers, null);
    }

    private void ShowAtDestination(VfxSetupDef[]? effects)
    {
        // Before the command arrives, a client's character is still at its old place, so the
        // effects are put at _endPosition explicitly.
        if (_serverHasTeleported)
            TriggerAndTrackVfx(effects, _lastProcessedAimResult.Direction);
        else
            TriggerAndTrackVfx(_endPosition, effects, _lastProcessedAimResult.Direction);
    }

    private void SetDisappeared(bool disappeared)
    {
        // Only real changes go through, so the Acts priority is cleared only after this act has
        // set it.
        if (_isDisappeared == disappeared)
            return;
        _isDisappeared = disappeared;
        SetHidden(disappeared);
        if (disappeared)
            _character.SetTargetingPriority(CharacterGo.PriorityChanger.Acts, CharacterDef.PriorityType.None);
        else
            _character.ClearTargetingPriority(CharacterGo.PriorityChanger.Acts);
    }
}
