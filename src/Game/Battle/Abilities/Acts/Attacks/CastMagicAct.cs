/// <summary>Resolves one power on the aim at the power time, usually one that casts a spell.</summary>
public sealed class CastMagicAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
    : AttackActBase("Cast Magic", character, abilityDef, tagsToPassAlong)
{
    private readonly CastMagicAbilityDef _def = abilityDef.CastMagic!;
    private AimResult _processedAim;

    public override string GetDebugString() => DescribeTimeline();

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        if (!TryProcessAim(out _processedAim))
            return;
        Trigger(TriggerType.ActStart);
        TriggerAndTrackVfx(_def.StartEffects, _processedAim.Direction);
        StartAbilityEffect(Vec2.Zero, _processedAim.Direction);
        PostSound(_def.AttackSound, "ability.CastMagic.AttackSound");
    }

    protected override void TickAttack()
    {
        // If the attack can't start, the power stays due and is tried again in the next step, as
        // long as the act isn't done.
        if (IsPowerDue())
            ExecutePower();
        // The power may have restarted this act, and completing it here would cut the new run
        // short.
        if (EndedDuringStep)
            return;
        CompleteAtEndOfPose();
        FaceDirection(_processedAim.Direction);
    }

    private void ExecutePower()
    {
        if (!TryStartAttack(_processedAim, CatchAreaOf(_processedAim)))
            return;
        // Set before resolving, so the power can't fall due twice. From here until the act is done
        // it can't be interrupted.
        _powerHasBeenExecuted = true;
        if (_character.IsServer)
        {
            StartPowerCluster();
            // The aimed character may be gone by the power time; the power is then resolved on the
            // aim alone.
            var target = Exists(_processedAim.Character) ? _processedAim.Character : null;
            // The Melee tag is added for this call only and doesn't stay in the field.
            Resolve(target, _processedAim, _def.Power, 0, _tagsToPassAlong | Combat.PowerTags.Melee);
            if (EndedDuringStep)
                return;
            AddChargeIfEarned();
        }
        TriggerAndTrackVfx(_def.PowerTimeEffects, _processedAim.Direction);
        Trigger(TriggerType.CastMagic);
    }
}
