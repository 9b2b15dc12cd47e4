public partial class Combat
{
    /// <summary>Aims each bundle of powers by its own rules and resolves them on everybody in its area.</summary>
    public void ResolveAimedPowers(
        CharacterGo attacker,
        CharacterGo? focusTarget,
        AimedPowerDef[]? aimedPowers,
        PowerTags powerTags,
        uint powerClusterTicket
    )
    {
        // Counts as a combat event even if there are no powers to resolve.
        _timeSinceLastCombatEvent = 0;
        // A template: ResolveBundle copies it for each power and fills in the target, the aim and
        // the power, so one hit cannot leak into the next.
        var hit = new ResolvePowerParcel
        {
            Attacker = attacker,
            AttackerLevel = attacker.Level,
            AttackerTeam = attacker.Team,
            Target = focusTarget,
            PowerTags = powerTags,
            PowerCluster = powerClusterTicket,
        };
        foreach (var bundle in aimedPowers ?? [])
        {
            if (bundle.Powers is { Length: > 0 } powers)
                ResolveBundle(hit, attacker, bundle, powers);
        }
    }

    private void ResolveBundle(ResolvePowerParcel hit, CharacterGo attacker, AimedPowerDef bundle, PowerDef[] powers)
    {
        // The bundle's own area wins, then the area of its first power, then the aimed target
        // alone. The other powers are not asked, so their order in the bundle matters.
        var area = bundle.CatchArea?.Convert() ?? CatchArea.None;
        if (area.IsNone())
            area = Targeting.GetCatchAreaForPower(powers[0]);
        if (area.IsNone())
            area = CatchArea.AimTarget;

        var aim = AimResult.NoneResults;
        // With aim rules the bundle searches for its own aim and the focus target is not passed
        // on. Without them it aims at the focus target.
        if (bundle.AimAssist is { Length: > 0 } rules)
            Targeting.DoAimAssist(attacker, rules, bundle.AimFilters, area, 0, ref aim, null, null, false);
        else
            Targeting.GetAimForSpecificTarget(attacker, bundle.AimFilters, area, hit.Target, ref aim);
        // Without a valid aim the whole bundle is dropped, summons included.
        if (!aim.IsValid())
            return;

        Targeting.ProcessAimResult(attacker, bundle.TargetProcessing, aim, ref aim);
        if (!aim.CustomCatchArea.IsNone())
            area = aim.CustomCatchArea;

        var targets = _targetLists.TakeWrapperless()!;
        Targeting.GetCharactersInCatchArea(attacker, bundle.TargetFilters ?? TargetFilterDef.Default, aim, area, true, ref targets);
        foreach (var target in targets)
        {
            // Each target is hit along the line from the attacker: one at an offset of (30, 40)
            // gets (0.6, 0.8). A target on the attacker's exact position gives no direction, so
            // the aim's own is used.
            var direction = (target.Position - attacker.Position).Normalized;
            var aimAtTarget = Turned(aim, direction.SqrLength > 0 ? direction : aim.Direction);
            foreach (var power in powers)
                ResolvePower(hit with { Target = target, Aim = aimAtTarget, Power = power });
        }

        // A summon needs no target.
        foreach (var power in powers)
        {
            if (targets.Count == 0 && power.Summon is not null)
                ResolvePower(hit with { Aim = Turned(aim, attacker.Forward), Power = power });
        }
        // The list goes back to the pool, so nothing may hold on to it after this.
        _targetLists.Return(targets);
    }

    private static AimResult Turned(in AimResult aim, Vec2 direction) =>
        AimResult.Create(aim.Mode, aim.Character, aim.Position, direction, aim.CustomCatchArea);
}
