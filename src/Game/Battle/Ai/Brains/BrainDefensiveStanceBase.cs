/// <summary>Walks to the formation slot, stays there and attacks only what is in range. Decides on a timer, not every step.</summary>
public abstract class BrainDefensiveStanceBase(CharacterGo.BrainId id, CharacterGo character) : BrainBase(id, character, true)
{
    public enum State
    {
        GoingToDefensivePosition = 0,
        Idling = 1,
        Attacking = 2,
    }

    private const float DecisionInterval = 0.25f;
    private const float AttackRetryTime = 0.2f;
    private const float StuckRestTime = 1.5f;

    private State _state;
    private float _timer;
    /// <summary>
    /// Set with each state change: 0.25 normally, 0 after an attack that started, so that the next
    /// decision comes on the first tick after it, and 0.2 after one that did not.
    /// </summary>
    private float _reevaluateTime;
    private Vec2 _tempDefendPos;
    private float _tempDefendPosValidTime;

    protected float DistanceToPositionSq => MathTools.DistanceSq(_character.Position, DefensivePosition);

    /// <summary>
    /// While the rest time lasts, the place where the hero got stuck stands in for the formation
    /// slot, so the measured distance is near zero and the hero counts as having arrived.
    /// </summary>
    private Vec2 DefensivePosition => _tempDefendPosValidTime > 0 ? _tempDefendPos : _character.Blackboard.FormationTarget;

    public override string GetDebugString() => $"{Id} ({_state})";

    public override void OnEnterState()
    {
        _tempDefendPos = Vec2.Zero;
        _tempDefendPosValidTime = 0;
        SetState(State.Idling, "Start defensive");
    }

    public override void Tick()
    {
        // An attack under way freezes everything below, including the rest time and the decision
        // timer.
        if (_character.AttackComponent.IsAttacking())
            return;
        SelectNewTarget();
        _tempDefendPosValidTime = MathF.Max(_tempDefendPosValidTime - Ticker.Dt.Fixed, 0);
        _timer += Ticker.Dt.Fixed;
        if (_timer < _reevaluateTime)
            return;
        ReevaluateAi();
        _timer = 0;
    }

    protected virtual void ReevaluateAi()
    {
        if (_state != State.Idling)
            SetState(State.Idling, "Fallback idle");
    }

    /// <summary>
    /// True means that the attack state was entered, not that an attack began: when StartNextAttack
    /// fails, the hero stays in that state and decides again after 0.2 seconds.
    /// </summary>
    protected bool TryAttack()
    {
        if (_character.IsRecovering() || !IsInAttackRange(Target))
            return false;
        SetState(State.Attacking, "Target in defend range");
        return true;
    }

    /// <summary>A hero that cannot get back makes do with where it stands for a while.</summary>
    protected bool TryRestWhenStuck()
    {
        if (_state != State.GoingToDefensivePosition || !HasStoppedMoving())
            return false;
        _tempDefendPos = _character.Position;
        _tempDefendPosValidTime = StuckRestTime;
        SetState(State.Idling, "Got stuck moving back to defensive position");
        return true;
    }

    protected void GoToPosition(string reason)
    {
        // A walk under way is left alone, since decisions come every 0.25 seconds and each would
        // otherwise restart it. Its destination is therefore the one read when it began.
        if (_state != State.GoingToDefensivePosition)
            SetState(State.GoingToDefensivePosition, reason);
    }

    private void SetState(State state, string reason)
    {
        _state = state;
        _reevaluateTime = DecisionInterval;
        _timer = 0;
        if (state == State.Attacking)
            _reevaluateTime = _character.AttackComponent.StartNextAttack(reason) ? 0 : AttackRetryTime;
        else if (state == State.GoingToDefensivePosition)
            StartMove(MovementActParameters.Position(DefensivePosition), reason);
        else if (Target is { } target)
            StartIdle(target.Position, Vec2.Zero, reason);
        else
            StartIdle(Vec2.Zero, _character.GameMode.GetTeamDirectionVector(_character.Team), reason);
    }
}
