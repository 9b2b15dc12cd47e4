/// <summary>Stands and attacks whatever can be aimed at. Never hands over by itself.</summary>
public sealed class BrainPassiveFighting(CharacterGo character) : BrainBase(CharacterGo.BrainId.PassiveFighting, character, true)
{
    private const float RetryTime = 1;

    /// <summary>
    /// Seconds until the next try. Only a failed start sets it to 1; after a successful one it is
    /// still zero or less, so the next attack follows on the first tick after attack and recovery
    /// are over.
    /// </summary>
    private float _timeout;

    public override void OnEnterState()
    {
        _timeout = 0;
        SweepAndSelectTarget("Starting passive fighting brain");
        Evaluate();
    }

    public override void Tick()
    {
        if (_character.IsRecovering() || _character.AttackComponent.IsAttacking())
            return;
        _timeout -= Ticker.Dt.Fixed;
        if (_timeout <= 0)
            Evaluate();
    }

    private void Evaluate()
    {
        SelectNewTarget();
        if (!_character.AttackComponent.StartNextAttack("Passive attack restart"))
            _timeout = RetryTime;
    }
}
