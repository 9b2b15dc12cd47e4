using static CharacterGo;

/// <summary>Transforms the character back, by running its special ability on itself, when a variation's time is up.</summary>
public sealed class BrainTransform(CharacterGo character) : BrainBase(BrainId.Transform, character, false)
{
    private bool _isDone;

    public override bool IsDone() => _isDone;

    public override void OnEnterState()
    {
        _character.StartAct(ActSlotId.SpecialAbility, AimAtSelf(), "Transform");
        _isDone = false;
    }

    public override void Tick()
    {
        if (_character.CurrentActSlotId != ActSlotId.SpecialAbility || _character.IsSpecialAbilityRunning())
            return;
        _character.ActivateDefaultBrain("Transform is done");
        _isDone = true;
    }
}
