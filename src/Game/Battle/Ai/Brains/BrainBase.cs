using static CharacterGo;

/// <summary>
/// Decides which act a character performs next. A brain may activate another from inside any of its own methods; the new one is
/// entered within that call. Brains keep their fields between activations.
/// </summary>
public abstract class BrainBase(BrainId id, CharacterGo character, bool enableTargetFinder)
{
    /// <summary>More steps without progress than this count as having stopped.</summary>
    protected const int MaxStuckCount = 2;

    protected readonly CharacterGo _character = character;

    public BrainId Id { get; } = id;

    /// <summary>Whether the character's target finder sweeps by itself while this brain runs.</summary>
    public bool EnableTargetFinder { get; set; } = enableTargetFinder;

    protected TargetFinder Finder => _character.TargetFinder;

    /// <summary>The current target, unless it has been destroyed.</summary>
    protected CharacterGo? Target => Exists(Finder.CurrentTarget) ? Finder.CurrentTarget : null;

    public virtual void OnEnterState() { }

    public virtual void OnLeaveState() { }

    public virtual void Tick() { }

    /// <summary>Only for damage that the character survived.</summary>
    public virtual void OnDamageTaken(Combat.DamageParcel damage) { }

    /// <summary>Lets the brain veto a candidate during a target sweep.</summary>
    public virtual bool TargetIsValid(CharacterGo target) => true;

    public virtual void DebugDraw() { }

    public virtual string GetDebugString() => Id.ToString();

    /// <summary>For brains that do one job: whether it is over.</summary>
    public virtual bool IsDone() => false;

    public virtual bool HasStoppedMoving() =>
        !_character.CanMove() || !_character.IsMoving() || _character.MovementAct!.StuckCount > MaxStuckCount;

    protected bool IsInAttackRange(CharacterGo? target, CombatMaths.SlackType slack = CombatMaths.SlackType.Entering) =>
        Exists(target) && CombatMaths.IsWithinMaxAttackRange(_character, target, slack);

    protected void SelectNewTarget()
    {
        if (Finder.HasNewTarget())
            Finder.SelectBestTarget("Found better target");
    }

    protected void SweepAndSelectTarget(string reason)
    {
        Finder.InstantTargetSweep();
        Finder.SelectBestTarget(reason);
    }

    protected void StartIdle(string reason) => _character.StartAct(ActSlotId.Idle, IdleActParameters.NoneParameters, reason);

    protected void StartIdle(Vec2 facePosition, Vec2 faceDirection, string reason) =>
        _character.StartAct(ActSlotId.Idle, new IdleActParameters(facePosition, faceDirection), reason);

    /// <summary>Leaves an idle act that already runs alone, so that clients are not sent a switch every step.</summary>
    protected void KeepIdle(Vec2 facePosition, Vec2 faceDirection, string reason)
    {
        if (_character.CurrentActSlotId != ActSlotId.Idle)
            StartIdle(facePosition, faceDirection, reason);
    }

    /// <summary>A character without a movement act, such as a building told to stroll, stands instead.</summary>
    protected void StartMove(MovementActParameters parameters, string reason)
    {
        if (_character.MovementAct is null)
            KeepIdle(Vec2.Zero, Vec2.Zero, reason);
        else
            _character.StartAct(ActSlotId.Movement, parameters, reason);
    }

    /// <summary>Returns false, and starts nothing, when there is no path to a combat position.</summary>
    protected bool TryApproach(CharacterGo target, string reason)
    {
        _character.CombatPositioning.CalcCombatPath(target, true, out var path, out var reached);
        if (reached)
            StartMove(MovementActParameters.PathAndTarget(path!, target), reason);
        return reached;
    }

    protected AttackActParameters AimAtSelf() => AttackActParameters.CreateFromAimResult(AimResult.Create(_character, CatchArea.None));

    /// <summary>How passive brains wake up when they are hit.</summary>
    protected void FightBack(string reason)
    {
        _character.SetDefaultBrain(BrainId.Seek, reason);
        Finder.InstantTargetSweep();
        _character.ActivateBrain(Finder.HasTarget() ? BrainId.Fighting : BrainId.Seek, false, "Received damage");
    }

    /// <summary>Charges an enemy's special ability over time and fires it once it has an aim. Returns whether it fired.</summary>
    protected bool ChargeAndTriggerSpecialAbility(AbilityDef ability)
    {
        if (ability.TimeToFillUpCharge != -1)
            _character.AddCharge(Ticker.Dt.Fixed / ability.TimeToFillUpCharge);
        if (!_character.CanTriggerSpecialAbilityNow() || ability.AimAssist is not { Length: > 0 })
            return false;
        if (_character.SummonComponent.WouldCallNobody(ability))
            return false;
        var aim = _character.Abilities.AimWithAssist(ability, true);
        if (!aim.IsValid())
            return false;
        if (_character.GetSquad()?.IsSpecialAbilityCooldownReady(aim.Mode == AimResult.ModeType.Character ? aim.Character : null) == false)
            return false;
        ((CharacterServerGo)_character).TriggerSpecialAbility(aim, false, false);
        _character.ExpendCharge();
        return true;
    }
}
