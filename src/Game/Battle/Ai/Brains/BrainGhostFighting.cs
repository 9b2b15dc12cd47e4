/*
 * The squad object carries the order that its members share. When there is neither an order nor a
 * leader, the member that notices makes itself leader, marks a target with an emote, a projectile
 * and a curse, and engages when the emote is done; the others wait until an order exists and then
 * approach and attack. Tick first clears an order whose target is no longer active and alive, then
 * sends members without an order back to waiting, and only then runs the current state.
 * OnEnterState has to run before Tick, because it fetches the squad.
 */
using CharacterAssets;
using static CharacterGo;

/// <summary>Fights as one of a ghost squad: the leader marks a target for all, and the others wait for that mark.</summary>
public sealed class BrainGhostFighting(CharacterGo character) : BrainBase(BrainId.Fighting, character, true)
{
    public enum State
    {
        Attacking = 0,
        ChoosingTarget = 1,
        Approaching = 2,
        Waiting = 3,
    }

    private const float StuckWaitTime = 1;

    private State _state = State.Waiting;
    private GhostSquad _squad = null!;
    private float _waitingTimer;

    private bool HasOrder => Exists(_squad.AttackOrderTarget);

    public override string GetDebugString() => $"Fighting::GhostFighting ({_state})";

    /// <summary>
    /// A ghost that still moves but has been stuck too often also counts as stopped, which makes
    /// TickApproaching look for a new way. MovementAct is read only while the character is moving.
    /// </summary>
    public override bool HasStoppedMoving() => !_character.IsMoving() || _character.MovementAct!.StuckCount > MaxStuckCount;

    public override void OnEnterState()
    {
        // The cast requires that the character belongs to a GhostSquad; this brain cannot serve
        // other squads.
        _squad = (GhostSquad)_character.GetSquad()!;
        if (HasOrder)
            ApproachOrWait("attack chosen target", "failed to approach target");
        else if (_squad.SquadLeader is null)
            SetChooseTargetState("we need a new leader");
        else
            SetWaitingState("waiting for leader to be ready", 0);
    }

    public override void Tick()
    {
        // Without an order the comparison is null == false, which is not true, so nothing is
        // cleared.
        if (_squad.AttackOrderTarget?.IsActiveAndNotDead() == false)
            _squad.ClearAttackOrderTarget();
        // If no live target is found, the leader stays unset and this is tried again on the next
        // tick.
        if (!HasOrder && _squad.SquadLeader is null)
            SetChooseTargetState("we need a new leader");
        else if (!HasOrder && _state != State.ChoosingTarget)
            SetWaitingState("waiting for leader to point to enemy", 0);
        if (_waitingTimer > 0)
            _waitingTimer -= Ticker.Dt.Fixed;

        switch (_state)
        {
            // The conditions on the cases matter: during an attack no case matches, so the tick
            // leaves it alone.
            case State.Attacking when !_character.AttackComponent.IsAttacking():
                if (!IsInAttackRange(Target))
                    CheckAndSetApproachState("Target no longer in range");
                else if (!_character.IsRecovering())
                    SetAttackState("Restart attack in range");
                break;
            // The leader holds back until its emote is finished, and by then the order may be gone
            // again.
            case State.ChoosingTarget when _character.CurrentAct is EmoteAct emote && emote.IsDone():
                if (HasOrder)
                    Engage();
                else
                    SetWaitingState("Chose target but immediately lost it", 0);
                break;
            case State.Approaching:
                TickApproaching();
                break;
            case State.Waiting when _waitingTimer <= 0 && HasOrder:
                Engage();
                break;
        }
    }

    private void TickApproaching()
    {
        // A lost target, reaching attack range and coming to a halt are handled in this order. If
        // a halted ghost finds no new way, it waits 1 second before Engage tries again.
        if (Target is null)
            ApproachOrWait("Retrying move toward target after lost target", "Failed retry of move toward target after lost target");
        else if (IsInAttackRange(Target))
            AttackOrRecover("Move and attack", "Reached attack range, wait to recover");
        else if (
            HasStoppedMoving() && !(_character.CanMove() && CheckAndSetApproachState("Retrying move toward target after stopped moving"))
        )
            SetWaitingState("Failed retry of move toward target after stopped moving", StuckWaitTime);
    }

    private void Engage()
    {
        if (IsInAttackRange(Target))
            AttackOrRecover("already in range.. attacking", "in attack range but recovering.. keep waiting");
        else
            ApproachOrWait("target found.. attacking", "failed to approach");
    }

    private void AttackOrRecover(string attackReason, string waitReason)
    {
        // Waits just as long as the recovery lasts: with 0.8 seconds left, Engage runs again after
        // about 0.8 seconds.
        if (_character.IsRecovering())
            SetWaitingState(waitReason, _character.AttackRecoveryTime);
        else
            SetAttackState(attackReason);
    }

    private void ApproachOrWait(string approachReason, string waitReason)
    {
        if (!CheckAndSetApproachState(approachReason))
            SetWaitingState(waitReason, 0);
    }

    private bool CheckAndSetApproachState(string reason)
    {
        SweepAndSelectTarget(reason);
        // The state changes only when the move has started, so on false the caller has to choose
        // what to do instead.
        if (Target is not { } target || !TryApproach(target, reason))
            return false;
        _state = State.Approaching;
        return true;
    }

    private void SetWaitingState(string reason, float timer)
    {
        _state = State.Waiting;
        _waitingTimer = timer;
        // Without a target the character's own position is passed as the point to look at.
        KeepIdle((Target ?? _character).Position, Vec2.Zero, reason);
    }

    private void SetAttackState(string reason)
    {
        _state = State.Attacking;
        SweepAndSelectTarget(reason);
        _character.AttackComponent.StartNextAttack(reason);
    }

    private void SetChooseTargetState(string reason)
    {
        Finder.InstantTargetSweep();
        // Leaves before the squad is touched, so a failed search claims no leadership and gives no
        // order.
        if (Finder.BestFoundTarget is not { } target || !target.IsActiveAndNotDead())
        {
            SetWaitingState("waiting for leader to be ready", 0);
            return;
        }
        // Any hero of the squad may be marked, not only the nearest.
        if (CombatMaths.IsTeamInMask(target.Team, CombatMaths.TeamId.AllHeroes) && target.GetSquad() is HeroSquad heroes)
            target = heroes.GetRandomHero() ?? target;

        _state = State.ChoosingTarget;
        // Leader and order are set before the emote starts, so members that tick later see them
        // and do not mark a target of their own.
        _squad.SquadLeader = _character;
        _squad.SetAttackOrderTarget(target, 0);
        _character.StartAct(ActSlotId.Emote, new EmoteActParameters { Target = target, EmoteAnim = AnimationId.Special }, reason);
        var mark = NewCharacterAssets.GenerateProjectileId(_character.TypeId.ToString(), 0);
        _character.LevelGo.Projectiles.Spawn(
            new()
            {
                ProjectileId = mark,
                StartGo = _character,
                TargetGo = target,
                Attacker = _character,
            }
        );
        target.Curse(_squad);
    }
}
