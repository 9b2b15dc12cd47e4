/*
 * Runs a hook through its phases: wind-up, throw, an optional wait, pull back and closing pose. On
 * the server Run reserves the pull before the throw, and it is released after the pull time, on an
 * abort or in End. TickAttack advances a timer that restarts with each state and hands over to the
 * method for that state. Both sides move the line and watch for a lost target, while powers,
 * bookings and reservations are made on the server. An aborted throw skips the main power and ends
 * in Cancel instead of Complete.
 */
using Effects;

/// <summary>
/// A hook: the line flies out, hits and pulls its target back. If the target dies or gets away while the line flies, the line
/// retracts from where it got to and the act is cancelled.
/// </summary>
public sealed class LineAttackAct : AttackActBase
{
    public enum AttackState
    {
        WaitingForThrow = 0,
        Out = 1,
        Back = 2,
        WaitingForAnimationEnd = 3,
        /// <summary>
        /// Comes between Out and Back, despite its number, and is skipped when DelayBeforeMoveBack
        /// isn't above zero.
        /// </summary>
        WaitingToMoveBack = 4,
    }

    private const float MaxMoveBeforeAbort = 300;

    private readonly LineAttackAbilityDef _abilityDef;
    private AttackState _state;
    private float _stateTimer;

    /// <summary>The length of the wind-up pose, later of the closing pose.</summary>
    private float _poseDuration;
    private VfxHandle _wrapVfx;
    private VfxHandle _lineSegmentRootVfx;

    /// <summary>The aimed point; after an abort, the point that the line had reached.</summary>
    private Vec2 _customPosition;
    private CharacterGo? _target;
    private PullComponent.PullRequest? _pullRequest;
    private Vec2 _startPullPosition;
    private bool _aborted;

    public LineAttackAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("LineAttackAct", character, abilityDef, tagsToPassAlong)
    {
        _abilityDef = abilityDef.LineAttack!;
        UseSingleBookings();
    }

    /// <summary>
    /// Follows the target while it exists, so the line stays attached to somebody who moves.
    /// Otherwise it is the fixed point.
    /// </summary>
    private Vec2 EndPoint => Exists(_target) ? _target.Position : _customPosition;

    private Vec2 LineStart =>
        _character is { IsClient: true, Renderer: { } renderer }
            ? _character.Position + renderer.GetAttachmentPointOffset(_abilityDef.StartAttachmentPoint)
            : _character.Position;

    public override bool CanBeInterrupted() => _done;

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        _aborted = false;
        _target = null;
        SetState(AttackState.WaitingForThrow);
        if (!TryProcessAim(out var aim))
            return;
        _customPosition = aim.Position;
        _target = aim.Character;
        _poseDuration = PlayPose(Ability.Pose);
        if (Exists(_target))
        {
            _startPullPosition = _target.Position;
            // A refused pull cancels the act before ActStart is triggered, so the hook isn't
            // thrown at a target that it couldn't bring back.
            if (_character.IsServer && !TryReservePull(_target))
            {
                Cancel();
                return;
            }
        }
        Trigger(TriggerType.ActStart);
        StartAbilityEffect(Vec2.Zero, Vec2.Zero);
    }

    public override void End()
    {
        base.End();
        ReleasePull();
        RunOut(ref _wrapVfx);
        RunOut(ref _lineSegmentRootVfx);
    }

    protected override void TickAttack()
    {
        _stateTimer += Ticker.Dt.Fixed;
        switch (_state)
        {
            // While the guard of a waiting state is false no case matches, and the tick just turns
            // the character.
            case AttackState.WaitingForThrow when _stateTimer > _poseDuration:
                Throw();
                break;
            case AttackState.Out:
                TickOut();
                break;
            case AttackState.WaitingToMoveBack:
                DrawLine(1);
                _pullRequest?.Constrained = true;
                if (_stateTimer > _abilityDef.DelayBeforeMoveBack)
                    StartMovingBack();
                break;
            case AttackState.Back:
                TickBack();
                break;
            case AttackState.WaitingForAnimationEnd when _stateTimer > _poseDuration:
                Complete();
                break;
        }
        if (!EndedDuringStep)
            FacePoint(EndPoint);
    }

    private void SetState(AttackState state)
    {
        _state = state;
        _stateTimer = 0;
    }

    /// <summary>The pull is created paused, so that no other hook can take the target meanwhile.</summary>
    private bool TryReservePull(CharacterGo target)
    {
        // The target is to stop in front of the character, not on top of it. Radii of 50 and 40
        // with an Offset of 10 put the destination 100 from the character's centre, on the line to
        // the target. It is worked out once, from the positions at the start of the act.
        var offset = target.CollisionObject.Radius + _character.CollisionObject.Radius + _abilityDef.Offset;
        var destination = _character.Position + (target.Position - _character.Position).Normalized * offset;
        var collision = _abilityDef.HighPriorityPull
            ? PullComponent.PrioritySingleTargetCollisionParams
            : PullComponent.SingleTargetCollisionParams;
        _pullRequest = target.Pulls.TriggerTopPriorityPull(destination, _abilityDef.Time, false, "", collision, true);
        if (_pullRequest is null)
            return false;
        // Booked after the pull is granted, so a refusal leaves no booking behind.
        Book(target, _abilityDef.Power);
        return true;
    }

    private void ReleasePull()
    {
        _pullRequest?.Release(syncToClient: true);
        _pullRequest = null;
    }

    private void Throw()
    {
        SetState(AttackState.Out);
        _lineSegmentRootVfx = PlayLineEffect(_abilityDef.LineSegmentEffectName, null);
        DrawLine(0);
        if (_character.IsServer)
            ResolveAimedPowers(_abilityDef.AimedPowers, _target);
        if (!EndedDuringStep)
            Trigger(TriggerType.StartLine);
    }

    private void TickOut()
    {
        var progress = Fraction(_abilityDef.ThrowTime);
        // A throw at a bare point has no target to lose and skips this. The distance counts from
        // where the target stood when the act began, so up to 300 of movement is tolerated.
        if (
            _target is not null
            && (!_target.IsActiveAndNotDead() || Vec2.Distance(_target.Position, _startPullPosition) > MaxMoveBeforeAbort)
        )
        {
            ReleasePull();
            _target = null;
            _aborted = true;
            _customPosition = PointOnLine(progress);
            StartMovingBack();
            return;
        }
        DrawLine(progress);
        if (_stateTimer <= _abilityDef.ThrowTime)
            return;
        if (_target is not null)
            _wrapVfx = PlayLineEffect(_abilityDef.TargetPullingEffect, _target.Transform);
        PlayPose(_abilityDef.PoseLoopOut, loop: true);
        Trigger(TriggerType.LineHitTarget);
        if (_abilityDef.DelayBeforeMoveBack > 0)
            SetState(AttackState.WaitingToMoveBack);
        else
            StartMovingBack();
    }

    private void StartMovingBack()
    {
        SetState(AttackState.Back);
        PlayPose(_abilityDef.PoseLoopBack, loop: true);
    }

    private void TickBack()
    {
        // The power resolves in the first tick of this state, before the pull is started below.
        if (_character.IsServer && !_aborted && !_powerHasBeenExecuted)
            ExecutePower();
        if (EndedDuringStep)
            return;
        // Clients end their copy of the pull by its own timer.
        if (_stateTimer < _abilityDef.Time)
            _pullRequest?.Start();
        else
            _pullRequest?.Release(syncToClient: false);

        if (_stateTimer <= _abilityDef.PullTime)
        {
            // With a target the line keeps its full reach and shortens because the target comes
            // closer. Without one it is drawn in by time: after 0.1 of a PullTime of 0.4 it
            // reaches 0.75 of the way.
            DrawLine(Exists(_target) ? 1 : 1 - Fraction(_abilityDef.PullTime));
        }
        else if (_aborted)
        {
            Cancel();
        }
        else
        {
            Trigger(TriggerType.EndLine);
            SetState(AttackState.WaitingForAnimationEnd);
            _poseDuration = PlayPose(_abilityDef.PoseSpecialEnd);
            RunOut(ref _lineSegmentRootVfx);
        }
    }

    private void ExecutePower()
    {
        _powerHasBeenExecuted = true;
        MarkStartOfAttack(_timer + Ticker.Dt.Fixed);
        StartPowerCluster();
        Resolve(Exists(_target) ? _target : null, AimAt(EndPoint, _character.Forward), _abilityDef.Power);
        if (!EndedDuringStep)
            AddChargeIfEarned();
    }

    /// <summary>
    /// A duration of zero counts as finished, which avoids a division by zero, and an overrun is
    /// capped: 0.3 of 0.6 gives 0.5, 0.7 of 0.6 gives 1.
    /// </summary>
    private float Fraction(float duration) => duration > 0 ? MathF.Min(1, _stateTimer / duration) : 1;

    private Vec2 PointOnLine(float fraction)
    {
        var start = LineStart;
        // Stops EndOffset short of the end point. From 0 to 500 with an EndOffset of 50, half way
        // is 225.
        var far = EndPoint - (EndPoint - start).Normalized * _abilityDef.EndOffset;
        return Vec2.Lerp(start, far, fraction);
    }

    private void DrawLine(float fraction) =>
        _lineSegmentRootVfx.Playing?.GetFirstComponentInChildrenCached<LineVfx>()?.SetEnds(LineStart, PointOnLine(fraction));

    private VfxHandle PlayLineEffect(VfxRefDef effect, Transform? parent) => new(StartVfx(effect, parent, Vec2.Zero, Vec2.Zero, -1, false));
}
