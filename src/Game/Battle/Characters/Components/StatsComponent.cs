using static CombatMaths;
using static StatBonusComponent;
using PowerTags = Combat.PowerTags;

/// <summary>The stat formulas. All that read stat bonuses run on the server only. The order of the multiplications is part of the result.</summary>
public sealed class StatsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private float _criticalHitBucket;

    public GameRulesDef GameRules => _character.GameMode.Modifiers.GameRules;
    private SideEffectSystemDef SideEffectRules => _character.GameMode.Modifiers.SideEffects;
    public StatBonusDef AlwaysBonus => _character.StatBonusComponent.GetStatBonus(StatBonusCondition.Always);

    /// <summary>Charge per second.</summary>
    public float CalculateChargeRate()
    {
        // Most enemies never charge.
        var speed = _character.Def.GetChargeSpeed(_character.GetCurVariation());
        return speed == 0 ? 0 : (1 + AlwaysBonus.ChargeRatePercent) * GameRules.HeroChargeRateMultiplier * speed;
    }

    public float CalculateAttack(PowerDef powerDef, int level, PowerTags powerTags)
    {
        var bonus = BonusFor(powerTags);
        var attack = CalculateScaledDamage(powerDef, level) * (1 + bonus.DamagePercent);
        if (attack > 0)
        {
            var rules = SideEffectRules;
            attack += bonus.DamageAbs;
            attack *= While(SideEffectId.Enraged, rules.EnragedDamageMultiplier);
            attack *= While(SideEffectId.Fortitude, rules.FortitudeDamageMultiplier);
            attack *= While(SideEffectId.Frailty, rules.FrailtyDamageDealtMultiplier);
            if (_character.Has(SideEffectId.Weakened))
                attack = (attack - rules.WeakenedDamageSubtraction) * rules.WeakenedDamageMultiplier;
            attack *= While(SideEffectId.Chilled, rules.ChilledAttackDamageMultiplier);
        }
        return MathF.Max(ScaleForEnemy(attack, _character.GameMode.Modifiers.EnemyStatsModifier?.DamageMultiplier), 0);
    }

    public float CalculateHealing(PowerDef powerDef, int level, PowerTags powerTags)
    {
        var bonus = BonusFor(powerTags);
        var healing = CalculateScaledHealing(powerDef, level) * (1 + bonus.HealingPercent);
        return healing > 0 ? healing + bonus.HealingAbs : healing;
    }

    public float CalculateCriticalHitChance(PowerDef powerDef, int level, bool ignoreSideEffects) =>
        CalculateCritChance(powerDef, level, AlwaysBonus);

    public float CalculateCriticalDamagePercent(PowerDef powerDef, int level, PowerTags powerTags) =>
        powerDef.CriticalDamage + BonusFor(powerTags).CriticalDamagePercent;

    public float CalculateCriticalHealingPercent(PowerDef powerDef, int level, PowerTags powerTags) =>
        powerDef.CriticalHealing + BonusFor(powerTags).CriticalHealingPercent;

    public float GetCriticalDamageAbs(PowerTags powerTags) => BonusFor(powerTags).CriticalDamageAbs;

    public float GetCriticalHealingAbs(PowerTags powerTags) => BonusFor(powerTags).CriticalHealingAbs;

    public int GetSummonLevelAddAbs(PowerTags powerTags) => BonusFor(powerTags).SummonLevelAddAbs;

    public PowerDef[] GetStatBonusOnCriticalHitPower() => AlwaysBonus.OnCriticalHitPower;

    public float CalculateDamageMultiplier() =>
        _character.IsPlayerControlled ? 1 : _character.LevelSetup?.statsModifications?.multipliers?.damageMultiplier ?? 1;

    public float CalculateHealingReceivedMultiplier(bool ignoreSideEffects)
    {
        var multiplier = ignoreSideEffects ? 1 : While(SideEffectId.HealingCurse, SideEffectRules.HealingCurseMultiplier);
        return _character.IsPlayerControlled ? multiplier : multiplier * SampleEnemyHealingCurve(out _);
    }

    public float CalculateDamageReceivedMultiplier(bool ignoreSideEffects)
    {
        if (ignoreSideEffects)
            return 1;
        var rules = SideEffectRules;
        return While(SideEffectId.Vulnerable, rules.VulnerableDamageMultiplier)
            * While(SideEffectId.Trapped, rules.TrappedDamageMultiplier)
            * While(SideEffectId.Frailty, rules.FrailtyDamageTakenMultiplier);
    }

    /// <summary>Fortitude counts even when side effects are ignored.</summary>
    public float CalculateDefense(bool ignoreSideEffects)
    {
        var defense =
            CalculateScaledDefense(_character.Def, _character.Level, _character.GetCurVariation()) * (1 + AlwaysBonus.DefensePercent)
            + AlwaysBonus.DefenseAbs;
        defense *= While(SideEffectId.Fortitude, SideEffectRules.FortitudeDefenseMultiplier);
        return ScaleForEnemy(defense, _character.GameMode.Modifiers.EnemyStatsModifier?.DefenseMultiplier);
    }

    public float CalculateMagicalDefense(bool ignoreSideEffects, bool ignoreStatBonuses)
    {
        var defense = CalculateScaledMagicResistance(_character.Def, _character.Level, _character.GetCurVariation());
        if (!ignoreStatBonuses)
            defense = defense * (1 + AlwaysBonus.MagicalResistancePercent) + AlwaysBonus.MagicalResistanceAbs;
        return ScaleForEnemy(defense, _character.GameMode.Modifiers.EnemyStatsModifier?.DefenseMultiplier);
    }

    public float CalculateCriticalResistance()
    {
        var resistance = _character.LevelSetup?.statsModifications?.overrides is { criticalResistanceOverride: >= 0 } overrides
            ? overrides.criticalResistanceOverride
            : CalculateScaledCriticalResistance(_character.Def, _character.Level, _character.GetCurVariation());
        return Math.Clamp(resistance + AlwaysBonus.CriticalResistancePercent, 0, 1);
    }

    public float CalculateArmorDrainRate() => GameRules.ArmorDrainRate;

    public float CalculateWalkSpeedMultiplier()
    {
        if (_character.RemoteControl.IsRemoteControlled)
            return 0;
        if (_character.SideEffectComponent.ActiveSideEffects == SideEffectId.None)
            return 1;
        var rules = SideEffectRules;
        return While(SideEffectId.Dazed, rules.DazedMoveSpeedMultiplier)
            * While(SideEffectId.Chilled, rules.ChilledMoveSpeedMultiplier)
            * While(SideEffectId.Slowed, rules.SlowedMoveSpeedMultiplier)
            * While(SideEffectId.Trapped, rules.TrappedMoveSpeedMultiplier)
            * While(SideEffectId.Speed, rules.SpeedMoveSpeedMultiplier);
    }

    public float CalculateWalkSpeed() => CalculateWalkSpeedMultiplier() * _character.GetCurrentBaseWalkSpeed();

    public float CalculateAttackSpeedMultiplier(bool ignoreSideEffects)
    {
        if (ignoreSideEffects || _character.SideEffectComponent.ActiveSideEffects == SideEffectId.None)
            return 1;
        var rules = SideEffectRules;
        return While(SideEffectId.Dazed, rules.DazedAttackSpeedMultiplier)
            * While(SideEffectId.Chilled, rules.ChilledAttackSpeedMultiplier)
            * While(SideEffectId.Enraged, rules.EnragedAttackSpeedMultiplier);
    }

    /// <summary>Critical hits come from an accumulator, so they are spread more evenly than independent rolls would be.</summary>
    public bool LogAndCheckForCriticalHit(PowerDef powerDef, int level)
    {
        _criticalHitBucket += CalculateCriticalHitChance(powerDef, level, false) * Rng.Range(0.5f, 1.5f);
        if (_criticalHitBucket < 1)
            return false;
        if (_criticalHitBucket > 1)
            _criticalHitBucket -= 1;
        return true;
    }

    private StatBonusDef BonusFor(PowerTags powerTags) => _character.StatBonusComponent.GetStatBonus(GetConditionForPowerTags(powerTags));

    private float While(SideEffectId sideEffect, float multiplier) => _character.Has(sideEffect) ? multiplier : 1;

    private float ScaleForEnemy(float value, float? multiplier) =>
        _character.IsPlayerControlled
            ? value
            : value
                * (multiplier ?? 1)
                * _character.GameMode.Modifiers.CombatModifiers.GetValue(
                    Proto.CombatModifier.Types.CombatModifierType.LegacyEnemyStatsModifier
                );

    public float SampleEnemyHealingCurve(out float time)
    {
        time = 0;
        if (
            _character.GameMode.Modifiers.EnemyStatsModifier
            is not { HealingTimeStamps: [_, ..] times, HealingMultipliers: [_, ..] multipliers } stats
        )
            return 1;
        time = _character.Timers.GetTime(stats.HealingTimerType);
        return MathTools.RemapPiecewiseLinearClamped(time, times, multipliers);
    }

    public void SetupCriticalHits()
    {
        // A random head start keeps equal characters from landing their critical hits in step.
        if (_character.RegularAttack is not null)
            _criticalHitBucket = Rng.Value() * 0.8f;
    }
}
