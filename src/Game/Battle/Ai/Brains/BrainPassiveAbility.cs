/*
 * SetTargets, and SetGenericActionId where a generic action is wanted, must be called before
 * activation, because OnEnterState builds the parameters from them and starts the act at once.
 * Tick then watches that act and returns to the default brain when it no longer runs, or on the
 * first tick if there was no aim.
 */
using static CharacterGo;

/// <summary>Runs the ability or the generic action that a passive forces on the character.</summary>
public sealed class BrainPassiveAbility(CharacterGo character) : BrainBase(BrainId.PassiveAbility, character, false)
{
    public enum State
    {
        WaitForAbility = 0,
        Cancelling = 1,
        Stopping = 2,
    }

    private State _state;
    private AimResult _targetResult = AimResult.NoneResults;
    /// <summary>
    /// Kept from one activation to the next, so going back to the act in the passive slot takes a
    /// call with null or empty.
    /// </summary>
    private string _genericActionId = "";

    private bool RunsGenericAction => _genericActionId != "";

    public void SetTargets(AimResult aim) => _targetResult = aim;

    /// <summary>Null or empty for the act in the passive ability slot.</summary>
    public void SetGenericActionId(string? id) => _genericActionId = id ?? "";

    public override bool IsDone() => _state != State.WaitForAbility;

    public override string GetDebugString() => $"{Id} ({_state})";

    public override void OnEnterState() => StartAttack();

    public AttackActParameters? CreateActParams() => _targetResult.IsNone() ? null : AttackActParameters.CreateFromAimResult(_targetResult);

    public void StartAttack()
    {
        var parameters = CreateActParams();
        // Without an aim nothing is started; the brain only notes it, and the handover is left to
        // Tick.
        _state = parameters is null ? State.Cancelling : State.WaitForAbility;
        if (parameters is null)
            return;
        if (RunsGenericAction)
            _character.StartGenericAct(_genericActionId, parameters, "Starting generic act passive ability");
        else
            _character.StartAct(ActSlotId.PassiveAbility, parameters, "Starting passive ability ");
    }

    public override void Tick()
    {
        if (_state == State.Cancelling)
            _character.ActivateDefaultBrain("Passive Ability had no valid target");
        else if (
            _state == State.WaitForAbility
            && !(RunsGenericAction ? _character.IsPerformingGenericAction() : _character.IsPassiveAbilityRunning())
        )
        {
            // Set first, so that IsDone is already true when the default brain is activated.
            _state = State.Stopping;
            _character.ActivateDefaultBrain(RunsGenericAction ? "Generic action passive ability is done" : "Passive Ability is done");
        }
    }
}
