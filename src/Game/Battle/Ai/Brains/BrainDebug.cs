using static CharacterGo;

/// <summary>Performs one action that a developer chooses, then idles.</summary>
public sealed class BrainDebug(CharacterGo character) : BrainBase(BrainId.BrainDebug, character, false)
{
    /// <summary>Starts the action at once. Returns why that failed, or an empty text.</summary>
    public string SetData(string? actionId)
    {
        if (string.IsNullOrEmpty(actionId))
            return "";
        if (_character.Acts.GetAbilityForAction(actionId) is not { } ability)
            return "Action not found";
        var aim = _character.Abilities.AimWithAssist(ability, actionId == SPECIAL_ABILITY_ID);
        if (!aim.IsValid())
            return "Aim Assist found no target for action";
        _character.Acts.StartAction(actionId, AttackActParameters.CreateFromAimResult(aim), "Brain Debug");
        return "";
    }

    public override void Tick()
    {
        if (_character.CurrentAct?.IsDone() == true)
            KeepIdle(Vec2.Zero, Vec2.Zero, "Fallback idle act");
    }
}
