/*
 * Moves a character in legs from target to target and back, with the server deciding and clients
 * following. PlanFirstLeg picks the nearest target and times the departure; Dash then covers the
 * leg, ArriveAtTarget resolves the power and pauses, and PlanNextLeg picks another target or the
 * way back. ArriveAtStart ends the act through Finish, which End calls as well. Both sides run the
 * same movement from the leg's points, remaining distance, next move time and state, which
 * PackUpdate replicates. A client that is behind catches up in UnpackUpdate.
 */
using Effects;
using Network;

/// <summary>
/// The character dashes unseen to the nearest target in its area, on to the farthest ones that it hasn't hit yet, and back to its
/// start. The server chooses the legs and replicates the current one.
/// </summary>
public sealed class ChargeChainAct : AttackActBase
{
    /// <summary>
    /// Sent as its number, so server and client must agree on the values.
    /// </summary>
    public enum State
    {
        ToFirstTarget = 0,
        BetweenTargets = 1,
        Pause = 2,
        ToStart = 3,
    }

    private readonly ChargeChainAbilityDef _def;
    /// <summary>
    /// Targets enter when they are chosen, not when they are hit, so the count includes the current
    /// one and is compared with TargetCount.
    /// </summary>
    private readonly HashSet<CharacterGo> _ignoreTargets = [];
    private VfxHandle _startEffect;
    private VfxHandle _movingEffect;
    private State _state;

    // The current leg. It ends where its target stood when it was chosen.
    private Vec2 _curTargetPoint;
    private Vec2 _prevTargetPoint;
    private float _remainingDist;
    /// <summary>
    /// Set only where the server chooses a target, and not replicated; clients work with the points
    /// alone.
    /// </summary>
    private CharacterGo? _curTarget;

    /// <summary>The character stands still until the timer has passed this.</summary>
    private float _nextMoveTime;
    private Vec2 _startPosition;
    /// <summary>
    /// Keeps a client from showing one hit twice, as both its own dash and an update can report it.
    /// </summary>
    private Vec2? _lastHitPoint;
    private bool _isVisible = true;
    private CatchArea _catchArea;
    private AimResult _processedAim;

    public ChargeChainAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("ChargeChain", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.ChargeChain!;
        UseSingleBookings();
    }

    private Vec2 Leg => _curTargetPoint - _prevTargetPoint;

    public override void DebugDraw() => _catchArea.DebugDraw(_processedAim.Position, _processedAim.Direction);

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        _character.EnableCollision(false);
        _character.SetTargetingPriority(CharacterGo.PriorityChanger.Acts, CharacterDef.PriorityType.None);
        _ignoreTargets.Clear();
        _lastHitPoint = null;
        // Holds the character still until the server has planned the first leg and, on a client,
        // until an update brings the time.
        _nextMoveTime = float.MaxValue;
        _startPosition = _character.Position;
        _curTargetPoint = _startPosition;
        StartLeg(State.ToFirstTarget, _startPosition);
        if (!TryProcessAim(out _processedAim))
            return;
        Trigger(TriggerType.ActStart);
        _catchArea = CatchAreaOf(_processedAim);
        PostSound(_def.AttackSound, "_ability.ChargeChain.AttackSound");
        EnsurePlaying(ref _startEffect, _def.AbilityStartEffect, _character.Forward);
        if (_character.IsServer)
            PlanFirstLeg();
    }

    public override void End()
    {
        // The server's act may end before this client has covered the last few steps.
        if (_character.IsClient && !_done)
            ArriveAtStart();
        // Must come before Finish, which marks the act as done: on the server the base needs to
        // see that an unfinished run was cut short, so that it cancels it.
        base.End();
        Finish();
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        // UnpackUpdate must read these in the same order.
        w.WriteVector2(_curTargetPoint);
        w.WriteVector2(_prevTargetPoint);
        w.WriteFloat(_remainingDist);
        w.WriteFloat(_nextMoveTime);
        w.WriteInt((int)_state);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        _curTargetPoint = r.ReadVector2AbsPos();
        _prevTargetPoint = r.ReadVector2AbsPos();
        _remainingDist = r.ReadFloat();
        _nextMoveTime = r.ReadFloat();
        _state = (State)r.ReadInt();
        if (_done || _state == State.ToFirstTarget)
            return;
        // The update may be ahead of this client, which started the act late.
        _timer = MathF.Max(_timer, _nextMoveTime);
        // In a pause the last hit was at the leg's goal. On a later leg it was where that leg
        // began, since StartLeg turns the old goal into the new origin.
        ShowHit(_state == State.Pause ? _curTargetPoint : _prevTargetPoint);
    }

    protected override void TickAttack()
    {
        if (_character.IsServer && !_hasStartedResolvingPowers && _timer >= _nextMoveTime)
        {
            // The targets were collected at the start of the run and may have become invalid
            // since. If none is left, the act is cancelled before the attack has started, so End
            // refunds a paid charge.
            if (!_targetsListCache.Exists(ValidateSingleTarget))
            {
                Cancel();
                return;
            }
            MarkStartOfAttack(_timer);
        }
        if (_timer <= _nextMoveTime)
            return;
        if (_state != State.Pause)
            Dash();
        else if (_character.IsServer)
            PlanNextLeg();
    }

    private void PlanFirstLeg()
    {
        CollectTargets(_processedAim, _catchArea);
        // Without a target the act completes at once. The attack hasn't started then, so End
        // refunds a paid charge.
        if (!TryChooseTarget(State.ToFirstTarget))
        {
            Finish();
            return;
        }
        // With more candidates than hits it isn't known yet who will be hit.
        if (_def.TargetCount >= _targetsListCache.Count)
            BookCollectedTargets(_def.Power);
        _character.TargetFinder.LoseCurrentTarget("ChargeChain");
        // Times the departure so that the dash arrives at the power time: with a power time of
        // 0.6, a distance of 4 and a speed of 20 it leaves at 0.4. A distance of 20 gives -0.4, so
        // the character leaves at once and arrives late.
        _nextMoveTime = Ability.PowerTime - _remainingDist / _def.InitialSpeed;
        StartPowerCluster();
        ResolveAimedPowers(_def.AimedPowers, _curTarget);
    }

    private void PlanNextLeg()
    {
        CollectTargets(_processedAim, _catchArea);
        // With a TargetCount of 3, the third hit leads back to the start even if more targets are
        // in the area.
        if (_ignoreTargets.Count >= _def.TargetCount || !TryChooseTarget(State.BetweenTargets))
            StartLeg(State.ToStart, _startPosition);
    }

    /// <summary>
    /// Picks the highest score and starts the leg to it. For targets at distances 2 and 5 the first
    /// leg scores -4 and -25 and takes the nearer; later legs score 4 and 25 and take the farther.
    /// On a tie the earlier candidate stays. Returns false, leaving the leg as it is, if every
    /// candidate was already chosen.
    /// </summary>
    private bool TryChooseTarget(State leg)
    {
        CharacterGo? best = null;
        var bestScore = float.NegativeInfinity;
        foreach (var candidate in _targetsListCache)
        {
            var distance = (candidate.Position - _character.Position).SqrLength;
            var score = leg == State.ToFirstTarget ? -distance : distance;
            if (score <= bestScore || _ignoreTargets.Contains(candidate))
                continue;
            best = candidate;
            bestScore = score;
        }
        if (best is null)
            return false;
        _curTarget = best;
        _ignoreTargets.Add(best);
        StartLeg(leg, best.Position);
        return true;
    }

    private void StartLeg(State state, Vec2 goal)
    {
        _state = state;
        _prevTargetPoint = _curTargetPoint;
        _curTargetPoint = goal;
        _remainingDist = Leg.Length;
    }

    private void Dash()
    {
        if (_isVisible)
        {
            SetVisible(false);
            EnsurePlaying(ref _movingEffect, _def.AbilityMovingEffect, _character.Forward);
            TriggerOnce(TriggerType.StartOfChargeChain);
        }
        // Hops between targets take the same time whatever their length: 6 units in 0.2 seconds
        // give a speed of 30. The first and the last leg use the fixed speed.
        var speed = _state == State.BetweenTargets ? Leg.Length / _def.TimeBetweenTargets : _def.InitialSpeed;
        _remainingDist -= speed * Ticker.Dt.Fixed;
        // The position is measured back from the goal, so a replicated remaining distance places
        // the character without knowledge of earlier steps.
        if (_remainingDist > 0)
            _character.Position = _curTargetPoint - Leg.Normalized * _remainingDist;
        else if (_state == State.ToStart)
            ArriveAtStart();
        else
            ArriveAtTarget();
    }

    private void ArriveAtTarget()
    {
        _state = State.Pause;
        _character.Position = _curTargetPoint;
        if (_character.IsClient)
        {
            ShowHit(_curTargetPoint);
            return;
        }
        // Only the server sets the end of the pause; a client stays in it until an update brings
        // the next leg.
        _nextMoveTime = _timer + _def.DelayAtTargets;
        Trigger(TriggerType.ChargeChainHitTarget);
        // If the target is gone, the stop and its delay remain and only the power is dropped. The
        // power comes last because it may end the run.
        if (Exists(_curTarget))
            Resolve(_curTarget, AimAt(_curTarget.Position, Leg.Normalized), _def.Power);
    }

    private void ShowHit(Vec2 point)
    {
        if (_lastHitPoint == point)
            return;
        _lastHitPoint = point;
        _character.Position = point;
        TriggerAndTrackVfx(_def.AbilityHitEffect, _character.Forward);
        Trigger(TriggerType.ChargeChainHitTarget);
    }

    private void ArriveAtStart()
    {
        // A client whose act ends early may be on another leg, whose goal isn't the start, so it
        // uses the position it noted in Run.
        _character.Position = _state == State.ToStart ? _curTargetPoint : _startPosition;
        Finish();
        TriggerAndTrackVfx(_def.AbilityEndEffect, _character.Forward);
        Trigger(TriggerType.EndOfChargeChain);
    }

    private void SetVisible(bool visible)
    {
        if (_character.IsClient && _isVisible != visible)
            _character.SetVisible(visible);
        // Tracked on the server too, although only clients change the character, so that Dash runs
        // its opening block just once per run.
        _isVisible = visible;
    }

    /// <summary>
    /// Also runs a second time from End after a normal return, and from PlanFirstLeg when there is
    /// no target.
    /// </summary>
    private void Finish()
    {
        RejoinOtherCharacters();
        _character.ClearTargetingPriority(CharacterGo.PriorityChanger.Acts);
        SetVisible(true);
        RunOut(ref _startEffect);
        RunOut(ref _movingEffect);
        Complete();
    }
}
