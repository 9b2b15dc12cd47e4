/*
 * Runs a fighter that picks its own targets and moves between them by teleport or in ghost form.
 * Tick is a state machine: each plain state starts something, and its Run counterpart waits for
 * the result. The usual path is Idle, TeleportToTarget, Attack, GhostForm and back to Attack, with
 * Idle as the fallback when the target is lost. _currentTarget is shared by all of these steps,
 * while _timer limits only the attack phase. Ghost form takes away the targeting priority, and
 * both Attack and Idle give it back.
 */
using static CharacterGo;
using static CombatMaths;

/// <summary>Teleports next to a target, attacks for a while, heals, drifts untargetably to a far target, and starts over.</summary>
public sealed class BrainTeleporter(CharacterGo character) : BrainBase(BrainId.Fighting, character, true)
{
    public enum State
    {
        Idle = 0,
        IdleRun = 1,
        TeleportToTarget = 2,
        TeleportToTargetRun = 3,
        Attack = 4,
        AttackRun = 5,
        GhostForm = 6,
        GhostFormRun = 7,
    }

    private const float SearchRadius = 800;
    private const float RecheckTime = 1;

    private State _state;
    private float _timer;
    private CharacterGo? _currentTarget;
    private bool _lastStunned;

    /// <summary>
    /// The field may still hold a dead or inactive character, so states that need a real opponent
    /// read this instead.
    /// </summary>
    private CharacterGo? LivingTarget => _currentTarget?.IsActiveAndNotDead() == true ? _currentTarget : null;
    private bool IsBlocked => _character.SideEffectComponent.HasSideEffect(SideEffectId.BlockingSideEffects);
    /// <summary>
    /// Having no current act counts as done: the null comparison yields true.
    /// </summary>
    private bool IsActDone => _character.CurrentAct?.IsDone() != false;

    public override string GetDebugString() => "Fighting::Teleporter";

    public override void OnEnterState()
    {
        _timer = 0;
        _lastStunned = false;
        // _state outlives a deactivation. The first entry finds Idle and starts from there, while
        // a later entry from any other state looks for a far target and goes straight to Attack,
        // without a teleport.
        _currentTarget = _state == State.Idle ? null : FindTarget(_character.Position, true);
        _state = _currentTarget is null ? State.Idle : State.Attack;
        // Targets come from FindTarget here, so the finder is switched off.
        EnableTargetFinder = false;
        _character.EnableCollision(false);
    }

    public override void Tick()
    {
        _timer -= Ticker.Dt.Fixed;
        switch (_state)
        {
            case State.Idle:
                // A ghost form that lost its target must not leave the character untargetable.
                _character.ClearTargetingPriority(PriorityChanger.Acts);
                StartIdle("Idle");
                _state = State.IdleRun;
                goto case State.IdleRun;
            case State.IdleRun:
                _currentTarget = FindTarget(_character.Position, false);
                // A character that cannot teleport just now goes to Attack and walks to the target
                // instead.
                if (_currentTarget is not null)
                    _state = _character.CanTeleport() ? State.TeleportToTarget : State.Attack;
                break;
            case State.TeleportToTarget:
                StartTeleport();
                break;
            // While the teleport act still runs no case matches, so the tick does nothing else.
            case State.TeleportToTargetRun when IsActDone:
                _state = LivingTarget is null ? State.Idle : State.Attack;
                break;
            case State.Attack:
                _character.ClearTargetingPriority(PriorityChanger.Acts);
                _timer = Vary(_character.Def.TeleportAttackingTime);
                // Taking over the present value means that a block already active when the attack
                // begins does not count as a new one in TickAttack.
                _lastStunned = IsBlocked;
                _state = State.AttackRun;
                goto case State.AttackRun;
            case State.AttackRun:
                TickAttack();
                break;
            case State.GhostForm:
                StartGhostForm();
                goto case State.GhostFormRun;
            case State.GhostFormRun:
                if (LivingTarget is null)
                    _state = State.Idle;
                else if (IsActDone)
                    _state = State.Attack;
                break;
        }
    }

    /// <summary>Roughly the nearest or the furthest opponent: distances are compared with some noise.</summary>
    private CharacterGo? FindTarget(Vec2 pos, bool furthest)
    {
        CharacterGo? best = null;
        var opponents = _character.GetOpponentTeamMask();
        // The search area stays centred on the character, whatever pos is; pos only serves to rank
        // the candidates.
        foreach (
            var candidate in GetAllCharactersInArea(_character.LevelScene, _character.Position, SearchRadius, opponents, true).Iterate()
        )
        {
            if (best is null)
            {
                best = candidate;
                continue;
            }
            // The factor applies to squared distances. With the best at 200 units, 40000 becomes
            // anything from 20000 to 60000, so a nearest search may still switch to a candidate at
            // 240 units (57600) when the roll is above 1.44. Each comparison rolls anew, so the
            // order of the candidates matters too.
            var toBeat = MathTools.DistanceSq(best.Position, pos) * Rng.Range(0.5f, 1.5f);
            var distance = MathTools.DistanceSq(candidate.Position, pos);
            if (furthest ? distance > toBeat : distance < toBeat)
                best = candidate;
        }
        return best;
    }

    /// <summary>
    /// Spreads a value by a fifth either way: 10 becomes 8 to 12.
    /// </summary>
    private static float Vary(float value) => value * Rng.Range(0.8f, 1.2f);

    private void StartTeleport()
    {
        if (LivingTarget is not { } target)
        {
            _state = State.Idle;
            return;
        }
        // The spot is chosen before the aim, because the aim direction runs from the landing spot
        // to the target and not from where the character stands now.
        var spot = GhostHoverAroundTargetAct.PickTargetAttackPosition(_character, target);
        var aim = AimResult.Create(spot, (target.Position - spot).Normalized, CatchArea.None);
        _character.StartAct(ActSlotId.Teleport, AttackActParameters.CreateFromAimResult(aim), "Teleporting to target");
        // An act that is done at once skips the waiting state.
        _state = IsActDone ? State.Attack : State.TeleportToTargetRun;
    }

    private void TickAttack()
    {
        // Only the tick on which a block begins restarts the attack time, so a long block does not
        // keep extending it.
        if (IsBlocked && !_lastStunned)
            _timer = Vary(_character.Def.TeleportAttackingTime);
        _lastStunned = IsBlocked;

        // The timer is checked before the target, so time running out leads to a retreat attempt
        // even if the target has just died.
        if (_timer <= 0)
            TryRetreat();
        else if (LivingTarget is not { } target)
        {
            // Losing the target early leads to ghost form without the healing that TryRetreat
            // gives; a character that cannot move looks for a near opponent instead.
            if (_character.CanMove())
                _state = State.GhostForm;
            else
                _currentTarget = FindTarget(_character.Position, false);
        }
        else if (_character.IsRecovering())
            KeepIdle(target.Position, target.Position - _character.Position, "Recovering");
        else if (!_character.IsRegularAttacking())
            AttackOrChase(target);
    }

    private void TryRetreat()
    {
        // Ranks from the old target's position, even if it is dead, so that the retreat leads away
        // from that spot.
        var from = Exists(_currentTarget) ? _currentTarget.Position : _character.Position;
        // With nobody else to go to, or no way to move, the attack phase goes on for another
        // second before the next try.
        if (FindTarget(from, true) == _currentTarget || !_character.CanMove())
        {
            _timer = RecheckTime;
            return;
        }
        var healing = _character.MaxHitpoints * _character.Def.TeleportHealthRecoveryPercent;
        _character.ReceiveHealing(healing, _character.SyncedObjectId, Combat.PowerTags.None, "Teleporter healing");
        _state = State.GhostForm;
    }

    private void AttackOrChase(CharacterGo target)
    {
        var isChasing = _character.CurrentActSlotId == ActSlotId.Movement;
        // The leaving slack applies to a chase as well as to a target that is already being
        // attacked.
        if (IsInAttackRange(target, SlackType.Leaving))
            _character.StartAct(
                ActSlotId.RegularAttack,
                CreateAttackActParameters(target),
                isChasing ? "Within reach again" : "Attacked Finished"
            );
        else if (!_character.CanMove())
            _currentTarget = FindTarget(_character.Position, false);
        else if (!isChasing)
            StartMove(MovementActParameters.Character(target), "Moving towards target");
    }

    private AttackActParameters CreateAttackActParameters(CharacterGo target) =>
        AttackActParameters.CreateFromAimResult(
            AimResult.Create(target, target.Position, _character.DirectionToOther(target), CatchArea.None)
        );

    private void StartGhostForm()
    {
        // Searches again from the character's own position, so the result may differ from the one
        // that TryRetreat compared. If it is null, GhostFormRun falls back to Idle within the same
        // tick.
        _currentTarget = FindTarget(_character.Position, true);
        _character.SetTargetingPriority(PriorityChanger.Acts, CharacterDef.PriorityType.None);
        var duration = Vary(_character.Def.TeleportRecoveryTime);
        var speed = Vary(_character.Def.GetWalkSpeed(_character.GetCurVariation()));
        _character.StartAct(
            ActSlotId.GhostHoverAroundTarget,
            new GhostHoverAroundTargetActParameters(_currentTarget, duration, speed),
            "Ghost form"
        );
        _state = State.GhostFormRun;
    }
}
