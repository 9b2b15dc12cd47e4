using static CharacterGo;

/// <summary>Runs the on-death ability, then the death act, and then has the character removed.</summary>
public sealed class BrainDead(CharacterGo character) : BrainBase(BrainId.Death, character, false)
{
    public override void OnEnterState()
    {
        if (_character.GetOnDeathAbility()?.Def is { } ability && !_character.AbilityIsBlocked(ability, false))
            _character.StartAct(ActSlotId.OnDeathAbility, AimAtSelf(), "Died");
        else
            _character.StartAct(ActSlotId.DeathAct, ActParameters.Default, "Died");
    }

    public override void Tick()
    {
        if (_character.CurrentActSlotId == ActSlotId.OnDeathAbility && _character.CurrentAct!.IsDone())
            _character.StartAct(ActSlotId.DeathAct, ActParameters.Default, "OnDeathAbility finished");
        // After a revive the death act is still ready from the last death, until it runs again.
        else if (_character.CurrentAct is DeathAct { IsReadyToDie: true })
            _character.ServerLevelScene.DestroyCharacter(_character);
    }
}
