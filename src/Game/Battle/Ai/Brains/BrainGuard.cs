/*
 * Sweeps for targets about every 0.15 seconds and switches to the fighting brain when the best one
 * is in attack range; damage makes the character fight back without waiting for a sweep. The
 * special ability is tried on every tick, independent of that timer.
 */
using static CharacterGo;

/// <summary>Stands until a target comes into attack range, or until it is hit.</summary>
public sealed class BrainGuard(CharacterGo character) : BrainBase(BrainId.Guard, character, false)
{
    private const float SweepInterval = 0.15f;

    private float _timer;

    public override void OnEnterState() => StartIdle("Enter guard state");

    public override void OnDamageTaken(Combat.DamageParcel damage) => FightBack("Guard brain took damage");

    public override void Tick()
    {
        _timer += Ticker.Dt.Fixed;
        if (_timer > SweepInterval)
        {
            _timer = 0;
            Finder.InstantTargetSweep();
            if (IsInAttackRange(Finder.BestFoundTarget))
                _character.ActivateBrain(BrainId.Fighting, false, "Encountered target");
        }
        CheckForSpecialAbility();
    }

    private void CheckForSpecialAbility()
    {
        // An ability that can aim at its owner needs no target.
        if (_character.SpecialAbility is { } ability && (ability.AimFilters is { CanAimAtSelf: true } || Finder.HasTarget()))
            ChargeAndTriggerSpecialAbility(ability);
    }
}
