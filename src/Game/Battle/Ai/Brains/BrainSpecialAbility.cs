/*
 * SetTargets must come before activation: it turns the aim into the parameters with which
 * OnEnterState starts the ability. Tick returns to the default brain when the ability no longer
 * runs. A missing aim or a call to Cancel leads to the same handover on the next tick.
 */
using static CharacterGo;

/// <summary>Runs the special ability with the aim it was given.</summary>
public sealed class BrainSpecialAbility(CharacterGo character) : BrainBase(BrainId.SpecialAbility, character, false)
{
    public enum State
    {
        WaitForAbility = 0,
        Cancelling = 1,
        Stopping = 2,
    }

    private State _state;
    private AttackActParameters? _actParams;

    /// <summary>Without an aim a paid charge is refunded.</summary>
    public void SetTargets(AimResult aim, bool chargePaid)
    {
        // An empty aim also replaces earlier parameters, so an old aim cannot start the ability
        // again.
        _actParams = aim.IsNone() ? null : AttackActParameters.CreateFromAimResult(aim);
        if (_actParams is not null)
            _actParams.ChargePaid = chargePaid;
        else if (chargePaid)
            _character.SetChargeNormalised(1);
    }

    public void Cancel() => _state = State.Cancelling;

    public override bool IsDone() => _state != State.WaitForAbility;

    public override string GetDebugString() => $"{Id} ({_state})";

    public override void OnEnterState()
    {
        // Entering sets the state anew, so a Cancel from before the activation has no effect.
        _state = _actParams is null ? State.Cancelling : State.WaitForAbility;
        if (_actParams is not null)
            _character.StartAct(ActSlotId.SpecialAbility, _actParams, "Starting special ability ");
    }

    public override void Tick()
    {
        if (_state == State.Cancelling)
            _character.ActivateDefaultBrain("Special Ability had no valid target");
        else if (_state == State.WaitForAbility && !_character.IsSpecialAbilityRunning())
        {
            _state = State.Stopping;
            _character.ActivateDefaultBrain("Special Ability is done");
        }
    }
}
