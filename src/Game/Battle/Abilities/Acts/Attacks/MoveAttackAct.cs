/*
 * Drives a charge at a target in three states, each entered through Enter, which restarts the
 * state timer, swaps the effect and plays the pose. Anticipation ends with its pose, Loop ends by
 * distance or a time limit, and End delivers the last blow and completes the act. _trackTarget
 * supplies the target, the direction and the remaining distance, so Run has to configure it before
 * it enters the first state. Damage is dealt on the server: _moveDamage for characters on the way,
 * PowerAtEnd for the target itself.
 */
using Effects;

/// <summary>The character winds up, runs at its target through the characters in between, and lands a final blow.</summary>
public sealed class MoveAttackAct : AttackActBase
{
    public enum State
    {
        Anticipation = 0,
        Loop = 1,
        End = 2,
    }

    private const float MaxTargetDeviation = 300;
    private const float ArrivalDistance = 10;
    private const float MaxRunTime = 30;

    private readonly MoveAttackAbilityDef _def;
    private readonly TrackTargetComponent _trackTarget;
    private readonly ContinuousDamageComponent? _moveDamage;

    /// <summary>The effect of the current state.</summary>
    private VfxHandle _stateEffect;
    private State _state;
    private float _stateTimer;
    private float _stateDuration;

    /// <summary>The distance covered while the stopping animation plays.</summary>
    private float _stopAnimDistance;
    private bool _startedLoopStopAnim;

    public MoveAttackAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("MoveAttack", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.MoveAttack!;
        _trackTarget = new TrackTargetComponent(character, this);
        if (character.IsServer && _def.MoveDamageSweepWidth > 0)
            _moveDamage = new ContinuousDamageComponent(character, this);
        UseSingleBookings();
    }

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        if (!TryProcessAim(out var aim))
            return;
        Trigger(TriggerType.ActStart);
        _trackTarget.Configure(ReceivedAim, Ability.TargetProcessing, MaxTargetDeviation);
        if (_character.IsServer)
        {
            _character.SetTargetingPriority(CharacterGo.PriorityChanger.Acts, CharacterDef.PriorityType.None);
            ClearAiStateBeforeBigMovement(false);
            // The cluster has to be started before its ticket is handed to _moveDamage below.
            StartPowerCluster();
            Book(aim.Character, _def.PowerAtEnd);
            _moveDamage?.Configure(_powerClusterTicket, _tagsToPassAlong, _def.PowerWhileMoving, TargetFilters);
            // The target is left out of the damage dealt on the run, since its share is
            // PowerAtEnd.
            _moveDamage?.DisableTargets(_trackTarget.Target);
        }
        // An animation of 0.4 at a speed of 600 covers 240. TickLoop adds this to the attack
        // distance, so that the stopping pose begins that much earlier and ends about when the
        // target is in reach.
        _stopAnimDistance = _character.GetAnimationDuration(_def.AnimLoopStop, 1) * _def.MoveSpeed;
        _startedLoopStopAnim = false;
        PostSound(_def.AbilityStartSound, "_ability.MoveAttack.AbilityStartSound");
        Enter(State.Anticipation, _def.StartEffect, _def.AnimStart);
    }

    public override void End()
    {
        base.End();
        SetDone();
        _character.EnableCollision(true);
        _character.ClearTargetingPriority(CharacterGo.PriorityChanger.Acts);
        _trackTarget.Clear();
        _moveDamage?.Clear();
    }

    protected override void TickAttack()
    {
        if (_state != State.Anticipation && _def.TrackTarget)
            _trackTarget.TrackUpdate();
        if (_state == State.Loop)
            TickLoop();
        else if (_state == State.End)
            TickEnd();
        else if (_stateTimer > _stateDuration)
            OnAnticipationToLoopStateTransition();
        if (!EndedDuringStep)
            _stateTimer += Ticker.Dt.Fixed;
    }

    private void Enter(State state, VfxSetupDef? effect, string pose)
    {
        _state = state;
        _stateTimer = 0;
        RunOut(ref _stateEffect);
        EnsurePlaying(ref _stateEffect, effect, _trackTarget.DirectionToAimPos);
        // A looped pose has no end to wait for, so the duration matters for the other two states.
        _stateDuration = PlayPose(pose, loop: state == State.Loop);
    }

    private void OnAnticipationToLoopStateTransition()
    {
        // The server gives up here if the target is gone after the wind-up. A client goes on into
        // Loop, where TickLoop makes the same test.
        if (_character.IsServer)
        {
            if (_trackTarget.Target is null)
            {
                Cancel();
                return;
            }
            MarkStartOfAttack(_timer);
        }
        Enter(State.Loop, _def.MoveEffect, _def.AnimLoop);
        Trigger(TriggerType.StartOfMoveAttack);
        _character.EnableCollision(false);
    }

    private void TickLoop()
    {
        if (_trackTarget.Target is not { } target)
        {
            Cancel();
            return;
        }
        if (_def.AnimLoopStop != "" && !_startedLoopStopAnim && IsWithin(target, _def.AttackDistance + _stopAnimDistance))
        {
            _startedLoopStopAnim = true;
            PlayPose(_def.AnimLoopStop);
        }
        var distance = _trackTarget.DistanceToAimPos;
        // The run ends in three ways: the aim position is reached, which can happen without the
        // target when it isn't tracked; the target is in range; or the time limit has passed, so
        // that a chase can't go on for ever.
        if (distance < ArrivalDistance || IsWithin(target, _def.AttackDistance) || _stateTimer > MaxRunTime)
        {
            OnLoopToEndStateTransition(target);
            return;
        }
        var from = _character.Position;
        var direction = _trackTarget.DirectionToAimPos;
        // The step is capped at the remaining distance so that it can't overshoot: at a speed of
        // 600 and a tick of 1/30 it is 20, but with 12 left it is 12.
        _character.Position = from + direction * MathF.Min(distance, _def.MoveSpeed * Ticker.Dt.Fixed);
        FaceDirection(direction);
        // Takes both ends of this tick's step, which is why the old position is saved before the
        // move.
        _moveDamage?.DealDamage(from, _character.Position, _def.MoveDamageSweepWidth);
    }

    private bool IsWithin(CharacterGo target, float range) =>
        CombatMaths.IsWithinRange(_character, target, range, CombatMaths.SlackType.Entering);

    private void OnLoopToEndStateTransition(CharacterGo target)
    {
        Enter(State.End, _def.EndEffect, _def.AnimEnd);
        if (_character.IsServer)
            _character.TargetFinder.SuggestTarget(target, "MoveAttackAct completed");
        Trigger(TriggerType.EndOfMoveAttack);
        _character.EnableCollision(true);
    }

    private void TickEnd()
    {
        var poseEnded = _stateTimer > _stateDuration;
        // The end of the pose is the latest moment for the blow. With a pose of 0.5 and an
        // AnimEndPowerTime of 0.8 it falls in the first tick after 0.5, just before the act
        // completes; otherwise it would be lost.
        if (!_powerHasBeenExecuted && (poseEnded || _stateTimer >= _def.AnimEndPowerTime))
            ExecutePower();
        if (poseEnded && !EndedDuringStep)
            SetDone();
    }

    private void ExecutePower()
    {
        // Also set when no blow lands, so a target that is gone or out of reach isn't tried again.
        _powerHasBeenExecuted = true;
        if (_character.IsClient || _trackTarget.Target is not { } target)
            return;
        if (CombatMaths.IsWithinRange(_character, target, _def.AttackDistance, CombatMaths.SlackType.Leaving))
            Resolve(
                target,
                AimResult.Create(target, target.Position, _character.DirectionToOther(target), CatchArea.None),
                _def.PowerAtEnd
            );
    }

    private void SetDone()
    {
        RunOut(ref _stateEffect);
        Complete();
    }
}
