/*
 * Tick is a state machine that acts only between attacks: it takes over a newly found target,
 * gives the special ability a chance, counts the timers down and lets the handler of the current
 * state choose what comes next. Every handler tests first whether an attack is possible. The Set
 * methods change the state and start the matching act together, so the two stay in step. Without a
 * target, on entry or later, the default brain takes over.
 */
using static CharacterGo;

/// <summary>The ordinary fighter: attacks when in range, otherwise gets closer, and keeps watch from high ground when it cannot.</summary>
public sealed class BrainFighting(CharacterGo character) : BrainBase(BrainId.Fighting, character, true)
{
    public enum State
    {
        Attacking = 0,
        Approaching = 1,
        Sentry = 2,
        Idling = 3,
    }

    private const float AttackRetryTime = 0.2f;
    private const float ApproachRetryTime = 0.5f;
    private const float SentryTime = 3;
    private const float SentrySweepInterval = 0.5f;

    private State _state = State.Idling;
    /// <summary>
    /// This and the three timers below hold seconds left; zero or less means that the time is up.
    /// </summary>
    private float _attackTimeout;
    private float _approachCheckTimeout;
    private float _sentryTimeout;
    private float _sentryTargetCheckTimeout;

    /// <summary>
    /// A sentry has given up walking, so it accepts only targets that it can hit from where it
    /// stands. In the other states any target passes.
    /// </summary>
    public override bool TargetIsValid(CharacterGo target) => _state != State.Sentry || IsInAttackRange(target);

    public override string GetDebugString() => $"{Id} ({_state})";

    public override void OnEnterState()
    {
        SweepAndSelectTarget("Starting fighting brain");
        if (Target is null)
        {
            _character.ActivateDefaultBrain("No target");
            return;
        }
        _state = State.Idling;
        _attackTimeout = 0;
    }

    public override void Tick()
    {
        if (_character.AttackComponent.IsAttacking())
            return;
        if (Finder.HasNewTarget())
        {
            // Going back to Idling lets this same tick judge the new target from the start, and
            // clearing the timeout keeps a failed attack on the old one from delaying the first
            // attack on the new.
            SelectNewTarget();
            _state = State.Idling;
            _attackTimeout = 0;
        }
        if (Target is not { } target)
        {
            Finder.CommitToTarget(null, "Target disappeared");
            _character.ActivateDefaultBrain("Target disappeared");
            return;
        }
        if (CheckForSpecialAbility())
            return;

        CountDown(ref _attackTimeout);
        CountDown(ref _approachCheckTimeout);
        CountDown(ref _sentryTimeout);
        CountDown(ref _sentryTargetCheckTimeout);
        var isReady = !_character.IsRecovering() && _attackTimeout <= 0 && IsInAttackRange(target);
        switch (_state)
        {
            case State.Attacking:
                TickAfterAttack(target, isReady);
                break;
            case State.Approaching:
                TickApproaching(target, isReady);
                break;
            case State.Sentry:
                TickSentry(target, isReady);
                break;
            case State.Idling:
                TickIdling(target, isReady);
                break;
        }
    }

    private static void CountDown(ref float timer)
    {
        // Stops at the first value below zero, so an unused timer does not keep falling. With a
        // step of 0.02, a timer at 0 goes to -0.02 and stays there.
        if (timer >= 0)
            timer -= Ticker.Dt.Fixed;
    }

    /// <summary>
    /// True ends the tick, so that no state handler starts another act over the ability. The checks
    /// run from left to right, and charging is reached only when those before it hold.
    /// </summary>
    private bool CheckForSpecialAbility() =>
        _character.IsServerControlled
        && _character.SpecialAbility is { TimeToFillUpCharge: not -1 } ability
        && ChargeAndTriggerSpecialAbility(ability);

    /// <summary>
    /// Reached when an attack has ended or could not start. In the second case the 0.2 second
    /// timeout makes isReady false, so the fighter idles or moves until it may try again.
    /// </summary>
    private void TickAfterAttack(CharacterGo target, bool isReady)
    {
        if (isReady)
            SetAttackState("Restart attack in range");
        else if (IsInIdealRange(target))
            SetIdleState(target, "Stay after attack, still in ideal range");
        else if (!_character.HasLocomotion())
            SetIdleState(target, "Stay after attack, character has no locomotion");
        else if (CheckAndSetApproachState(target, "Not in ideal range after attack"))
            return;
        else if (_character.IsElevated)
            SetSentryState(target, "Lost target after attack, can't get closer, sentry");
        else
        {
            // Holds back TickIdling, which would otherwise look for the same path on the next tick
            // and, on failing, drop the target.
            _approachCheckTimeout = ApproachRetryTime;
            SetIdleState(target, "Stay after attack, can't get closer");
        }
    }

    private void TickApproaching(CharacterGo target, bool isReady)
    {
        if (isReady)
            SetAttackState("Move and attack");
        else if (IsInIdealRange(target))
            SetIdleState(target, "Reached ideal range");
        else if (!_character.HasLocomotion())
            SetIdleState(target, "Stay after attack, character has no locomotion");
        else if (!HasStoppedMoving())
            return;
        else if (_character.IsElevated)
            SetSentryState(target, "Elevated tried getting closer, start sentry");
        else
            SetIdleState(target, "Can't get closer, approaching");
    }

    /// <summary>
    /// Watches for at most 3 seconds and sweeps every 0.5, which gives about six sweeps. The first
    /// comes at once because its timer starts at zero. Timing out leads to Idling, which tries to
    /// get closer again and returns here if that still fails.
    /// </summary>
    private void TickSentry(CharacterGo target, bool isReady)
    {
        if (isReady)
            SetAttackState("Sentry found target");
        else if (!_character.IsElevated)
            SetIdleState(target, "Was sentry but no longer elevated");
        else if (_sentryTimeout <= 0)
            SetIdleState(target, "Sentry timed out");
        else if (_sentryTargetCheckTimeout <= 0)
        {
            SweepAndSelectTarget("Sentry target sweep");
            _sentryTargetCheckTimeout = SentrySweepInterval;
        }
    }

    private void TickIdling(CharacterGo target, bool isReady)
    {
        if (isReady)
            SetAttackState("Attack");
        else if (IsInIdealRange(target))
            SetIdleState(target, "Already in ideal range");
        else if (!_character.HasLocomotion() || _approachCheckTimeout > 0 || CheckAndSetApproachState(target, "Move closer"))
            return;
        else if (_character.IsElevated)
            SetSentryState(target, "Can't get closer to target, sentry");
        else
        {
            // Gives up on this target. Once Target is null, the next tick hands over to the
            // default brain, unless the finder has a new one by then.
            Finder.CommitToTarget(null, "Can't get closer to target");
            _approachCheckTimeout = ApproachRetryTime;
        }
    }

    /// <summary>
    /// Characters that do not use an ideal range stay put anywhere within attack range, for example
    /// while they recover.
    /// </summary>
    private bool IsInIdealRange(CharacterGo target) =>
        _character.UsesIdealRange()
            ? CombatMaths.IsWithinIdealAttackRange(_character, target, CombatMaths.SlackType.Entering)
            : IsInAttackRange(target);

    private void SetAttackState(string reason)
    {
        _state = State.Attacking;
        _attackTimeout = _character.AttackComponent.StartNextAttack(reason) ? 0 : AttackRetryTime;
    }

    private void SetIdleState(CharacterGo target, string reason)
    {
        _state = State.Idling;
        KeepIdle(target.Position, Vec2.Zero, reason);
    }

    private void SetSentryState(CharacterGo target, string reason)
    {
        _state = State.Sentry;
        _sentryTimeout = SentryTime;
        _sentryTargetCheckTimeout = 0;
        KeepIdle(target.Position, Vec2.Zero, reason);
    }

    private bool CheckAndSetApproachState(CharacterGo target, string reason)
    {
        // A walk speed of zero refuses before any path is tried. The way down from high ground is
        // only a second choice, after the ordinary approach has failed.
        if (_character.CalculateWalkSpeedMultiplier() <= 0 || !TryApproach(target, reason) && !TryGetCloserFromHighGround(target, reason))
            return false;
        _state = State.Approaching;
        return true;
    }

    private bool TryGetCloserFromHighGround(CharacterGo target, string reason)
    {
        if (!_character.IsElevated)
            return false;
        // The path is used only if it reaches the target; a partial one counts as a failure, and
        // the caller may then choose sentry.
        _character.CombatPositioning.CalcElevatedGetCloserPath(target, out var path, out var reached);
        if (reached)
            StartMove(MovementActParameters.PathAndTarget(path!, null), reason + ", elevated get closer");
        return reached;
    }
}
