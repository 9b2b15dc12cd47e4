/// <summary>Resolves several powers on everybody who is in the ability's area at the power time.</summary>
public sealed class IncantationAct : AttackActBase
{
    private readonly IncantationAbilityDef _def;
    private AimResult _processedAim;
    private CatchArea _catchArea;

    public IncantationAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("Incantation", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.Incantation!;
        UseSingleBookings();
    }

    public override string GetDebugString() => DescribeTimeline();

    public override void DebugDraw() => _catchArea.DebugDraw(_processedAim.Position, _processedAim.Direction);

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        if (!TryProcessAim(out _processedAim))
            return;
        Trigger(TriggerType.ActStart);
        // The area's shape is settled here and used again at the power time.
        _catchArea = CatchAreaOf(_processedAim);
        TriggerAndTrackVfx(_def.StartEffects, _processedAim.Direction);
        // The effect marks the area, which may have been aimed away from the speaker.
        StartAbilityEffect(_processedAim.Position - _character.Position, Vec2.Zero);
        if (_character.IsClient)
            return;
        // Bookings go to those in the area now, one round for each power. The powers themselves go
        // to whoever is there at the power time, when ExecutePower collects again.
        CollectTargets(_processedAim, _catchArea);
        foreach (var power in _def.Powers ?? [])
            BookCollectedTargets(power);
    }

    protected override void TickAttack()
    {
        if (IsPowerDue())
        {
            // Also when a short pose brings the power forward: the charge must not be refunded after that.
            if (!TryStartAttack(_processedAim, _catchArea))
                return;
            ExecutePower();
        }
        if (EndedDuringStep)
            return;
        CompleteAtEndOfPose();
        if (_def.Turn)
            FaceDirection(_processedAim.Direction);
    }

    private void ExecutePower()
    {
        _powerHasBeenExecuted = true;
        TriggerAndTrackVfx(_def.PowerTimeEffects, _processedAim.Direction);
        if (_character.IsServer && _def.Powers is { } powers)
        {
            StartPowerCluster();
            // Collected once, before the loop, so later powers work on the group that the first
            // one met, even if it has moved or killed some of them.
            CollectTargets(_processedAim, _catchArea);
            foreach (var power in powers)
            {
                ResolveInArea(power);
                // An act ended by one of its own powers gets neither the charge nor the trigger
                // below.
                if (EndedDuringStep)
                    return;
            }
            AddChargeIfEarned();
        }
        Trigger(TriggerType.ExecuteIncantation);
    }

    private void ResolveInArea(PowerDef power)
    {
        // An empty area still gets the power, resolved once with no target. Otherwise two powers
        // and three targets make six calls, with the first power done on all three before the
        // second begins.
        if (_targetsListCache.Count == 0)
            Resolve(null, _processedAim, power);
        for (var i = 0; i < _targetsListCache.Count && !EndedDuringStep; i++)
            Resolve(_targetsListCache[i], _processedAim, power);
    }
}
