using static CombatMaths;
using static LocalizationEntries;
using static LocalizationGlobals;
using static StatsOutputTools.StatsOutputData;

// Abilities, by their kinds.
public static partial class StatsOutputTools
{
    public static StatsOutputData CreateStatsOutput(
        AbilityDef abilityDef,
        CharacterDef characterDef,
        int gameplayLevel,
        int displayLevel,
        StatBonusDef? statBonuses,
        bool showChargeTime
    )
    {
        var data = new StatsOutputData(DataType.AbilityDef, ": ");
        var scope = new Scope(gameplayLevel, displayLevel, statBonuses);
        var power = abilityDef.GetPowerDef();
        if (showChargeTime && characterDef.GetChargeSpeed(null) is > 0 and var speed)
            data.AddSeconds(StatType.ChargeTime, 1 / speed / (1 + (statBonuses?.ChargeRatePercent ?? 0)));

        if (abilityDef.Transform is not null)
            data.AddTransform(abilityDef.Transform, characterDef, scope);
        else if (abilityDef.Beam is not null)
            data.AddBeam(abilityDef.Beam, scope);
        else if (abilityDef.TargetedBeam is not null)
            data.AddTargetedBeam(abilityDef, abilityDef.TargetedBeam, scope);
        else if (power is null or { SpellId: 0 })
            data.AddPlainAbility(abilityDef, power, scope);
        if (power is { SpellId: not 0 })
            data.AddCastingPower(abilityDef, power, scope);

        foreach (var aimed in abilityDef.GetAimedPowerDefs() ?? [])
        {
            var aimedData = CreateStatsOutput(aimed, gameplayLevel, displayLevel, statBonuses);
            if (string.IsNullOrEmpty(aimed.Name))
                data.AddAll(aimedData);
            else
                data.AddNested(aimedData, LocalizedKey.FromFullId(aimed.Name, LocalizationGlobals.LOC_METAGAME_TEXTS));
        }
        return data;
    }

    private static TargetTeam TeamOf(AbilityDef ability) => (ability.TargetFilters ?? TargetFilterDef.Default).TeamFilter;

    private static void AddTransform(this StatsOutputData data, TransformAbilityDef transform, CharacterDef character, Scope scope)
    {
        if (character.CharacterVariations.FirstOrDefault(variation => variation.Id == transform.TransformedVariationId) is { } form)
        {
            var level = scope.Level;
            var bonus = scope.Bonuses ?? new StatBonusDef();
            data.Add(
                StatType.Health,
                WithBonus(CalculateScaledHitpoints(character, level, form), bonus.HitpointsPercent, bonus.HitpointsAbs),
                Whole
            );
            data.Add(
                StatType.Defense,
                WithBonus(CalculateScaledDefense(character, level, form), bonus.DefensePercent, bonus.DefenseAbs),
                Whole
            );
            data.Add(
                StatType.Protection,
                WithBonus(
                    CalculateScaledMagicResistance(character, level, form),
                    bonus.MagicalResistancePercent,
                    bonus.MagicalResistanceAbs
                ),
                Whole
            );
            if (FindAction(character, form.RegularAttackId) is { } attack && attack.GetPowerDef() is { } power)
            {
                var damage = WithBonus(CalculateScaledDamage(power, level), bonus.DamagePercent, bonus.DamageAbs);
                data.Add(StatType.Damage, damage, Whole);
                if (damage > 0)
                    data.Add(StatType.DamageType, GetLocalizedKey(power.TypeOfAttack));
                data.AddSeconds(StatType.AttackSpeed, MathF.Floor(CalculateScaledRecoverTime(attack, level) * 10) / 10);
            }
            data.AddSeconds(StatType.Duration, transform.TimeInState);
        }
        data.AddAll(scope.Power(transform.Power));
        data.AddAll(scope.Power(transform.TransformBackPower));
    }

    private static void AddBeam(this StatsOutputData data, BeamAbilityDef beam, Scope scope)
    {
        data.Add(StatType.Target, STS_SHAPE_LINE);
        if (beam.Power is not { } power)
            return;

        var period = beam.OnlyDamageOnce ? 0 : beam.DamagePeriodTime;
        data.AddBeamPower(power, period, scope);
        data.AddChargePerPeriod(power, scope.Level, period > 0 ? period : 1);
        if (period > 0)
            data.AddSeconds(StatType.Duration, beam.EndDelay);
        var applications = period > 0 ? (int)(beam.EndDelay / period) : 1;
        data.AddAll(scope.SideEffects(power, applications, applications, period));
    }

    private static void AddTargetedBeam(this StatsOutputData data, AbilityDef ability, TargetedBeamAbilityDef beam, Scope scope)
    {
        data.AddAll(CreateStatsOutput(ability.GetCatchArea(), TeamOf(ability)));
        if (beam.Power is not null)
        {
            data.AddBeamPower(beam.Power, beam.PowerPeriod, scope);
            data.AddCriticalStats(beam.Power, scope.Level);
        }
        data.AddAll(scope.Power(beam.PowerAtEnd));
        if (beam.Duration > 0)
            data.AddSeconds(StatType.Duration, beam.Duration);
    }

    /// <param name="period">Seconds between hits; 0 for a single hit.</param>
    private static void AddBeamPower(this StatsOutputData data, PowerDef power, float period, Scope scope)
    {
        var (level, _, bonuses) = scope;
        var (damageType, healingType, format, divisor) =
            period > 0 ? (StatType.Dps, StatType.Hps, Tenths, period) : (StatType.Damage, StatType.Healing, Whole, 1);
        if (data.AddPositive(damageType, CalculateScaledDamage(power, level) / divisor, format) is { } damage)
        {
            damage.SetBenefitValue(GetUpgradeBenefit(power, level, CalculateScaledDamage) / divisor);
            data.Add(StatType.DamageType, GetLocalizedKey(power.TypeOfAttack));
        }
        data.AddPositive(healingType, CalculateScaledHealingWithStatBonus(power, bonuses, level) / divisor, format)
            ?.SetBenefitValue(GetUpgradeBenefit(power, bonuses, level, CalculateScaledHealingWithStatBonus) / divisor);
    }

    private static void AddPlainAbility(this StatsOutputData data, AbilityDef ability, PowerDef? power, Scope scope)
    {
        if (scope.WithoutBonuses.Power(ability.RangedCombat?.FlightPower) is { } flight)
            data.AddNested(flight, STS_FLIGHT_PATH);
        if (power?.Summon is null or { CharacterId: Proto.CharacterTypeId.None })
            data.AddAll(CreateStatsOutput(ability.GetCatchArea(), TeamOf(ability)));
        data.AddAll(scope.Power(power));
    }

    /// <summary>The spell's rows join the ability's, unless some of them would be hidden by rows of the same kind.</summary>
    private static void AddCastingPower(this StatsOutputData data, AbilityDef ability, PowerDef power, Scope scope)
    {
        var hitsItself = power.BaseDamage != 0 || power.Healing > 0 || power.SideEffectId != SideEffectId.None;
        if (hitsItself && (ability.RangedCombat is not null || ability.CastMagic is not null))
            data.AddTargetTeam(TeamOf(ability));
        else if (hitsItself)
            data.AddAll(CreateStatsOutput(ability.GetCatchArea(), TargetTeam.OpponentTeam));
        data.AddAll(scope.Power(power));

        if (scope.CastSpell(power, data.HasValue(StatType.Target)) is not { } spell)
            return;
        if (data.HasOverlapWith(spell))
            data.AddNested(spell, power.SpellId.GetSpellAsset()!.LocalizedName);
        else
            data.AddAll(spell);
    }
}
