/// <summary>The character resolves its power on itself, or around itself, and dies.</summary>
public sealed class SuicideAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
    : AttackActBase("Suicide", character, abilityDef, tagsToPassAlong)
{
    public override string GetDebugString() => DescribeTimeline();

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        Trigger(TriggerType.ActStart);
        StartAbilityEffect(Vec2.Zero, Vec2.Zero);
    }

    protected override void TickAttack()
    {
        // ExecutePower can end the act by killing the character, so the pose is completed only if
        // the act is still running after it.
        if (IsPowerDue())
            ExecutePower();
        if (!EndedDuringStep)
            CompleteAtEndOfPose();
    }

    private void ExecutePower()
    {
        _powerHasBeenExecuted = true;
        Trigger(TriggerType.ExecuteSuicide);
        // Clients only fire the trigger. The power, the charge and the death are the server's.
        if (_character.IsClient)
            return;
        MarkStartOfAttack(_timer);
        if (Ability.Suicide!.Power is { } power)
        {
            StartPowerCluster();
            Resolve(_character, OwnAim, power);
        }
        AddChargeIfEarned();
        // The death comes last, after the power and the charge, and doesn't depend on the power: a
        // def without one still kills the character.
        _character.DieOnServer(_character, _character.Team, "Suicide", true);
    }
}
