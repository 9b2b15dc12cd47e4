/*
 * Works out the numbers that combat uses: health, damage, healing, defence, critical hits and
 * speeds. A formula typically takes the value scaled by level from CombatMaths, applies percentage
 * bonuses, then absolute ones, then the multipliers of active side effects and finally those for
 * enemies. BonusFor picks the bonuses by power tags and AlwaysBonus the unconditional ones, While
 * turns a side effect into a factor, and ScaleForEnemy leaves players' characters alone. Nearly
 * all of it only reads state; the exceptions are the critical hit bucket and the health object,
 * which is replaced when health grows too large for it.
 */
using static CombatMaths;
using static StatBonusComponent;
using PowerTags = Combat.PowerTags;

// The stat formulas. All that read stat bonuses run on the server only. The order of the multiplications is part of the result.
public abstract partial class CharacterGo
{
    private GameRulesDef GameRules => GameMode.Modifiers.GameRules;
    private SideEffectSystemDef SideEffectRules => GameMode.Modifiers.SideEffects;
    private StatBonusDef AlwaysBonus => StatBonusComponent.GetStatBonus(StatBonusCondition.Always);

    /// <summary>
    /// Besides filling both arguments this may swap _health for another object, so a reference to
    /// the old one taken before the call is out of date afterwards.
    /// </summary>
    public void CalculateMaxHitpoints(ref float maxHitpoints, ref float hitpointsDrainSpeed)
    {
        var bonus = AlwaysBonus;
        // The percentage applies to the scaled base alone and the absolute bonus is added
        // unscaled: 1000 with 20 percent and 50 on top gives 1250. The multipliers below then
        // scale that whole sum.
        maxHitpoints = CalculateScaledHitpoints(_def, Level, _curVariation) * (1 + bonus.HitpointsPercent) + bonus.HitpointsAbs;
        if (_isPlayerControlled)
        {
            maxHitpoints *= GameRules.HeroMaxHealthMultiplier;
            maxHitpoints *= GameMode.LevelConfig?.ShowcaseTweaks?.HeroHealthMultiplier ?? 1;
        }
        else
            maxHitpoints *= _setup?.statsModifications?.multipliers?.maxHitpointsMultiplier ?? 1;

        // Both factors must be above 0 for any drain. The drain is a share of the final maximum,
        // so it has to be worked out after the multipliers: 0.02 of 1000 at a multiplier of 1
        // drains 20.
        var drains = _def.HealthDrainPercent > 0 && Blackboard.HealthDrainMultiplier > 0;
        hitpointsDrainSpeed = drains ? Blackboard.HealthDrainMultiplier * _def.HealthDrainPercent * maxHitpoints : 0;
        // The type test keeps an object that is already in double precision from being wrapped
        // again at each recalculation.
        if (maxHitpoints > thresholdForDoublePrecisionHealth && _health is not HealthDoublePrecision)
            _health = new HealthDoublePrecision(_health);
    }

    /// <summary>Charge per second.</summary>
    public float CalculateChargeRate() =>
        (1 + AlwaysBonus.ChargeRatePercent) * GameRules.HeroChargeRateMultiplier * _def.GetChargeSpeed(_curVariation);

    public float CalculateAttack(PowerDef powerDef, int level, PowerTags powerTags)
    {
        var bonus = BonusFor(powerTags);
        var attack = CalculateScaledDamage(powerDef, level) * (1 + bonus.DamagePercent);
        // A power that deals no damage skips the absolute bonus, which would otherwise turn it
        // into an attack. For one that does, 100 with 10 percent and 5 on top makes 115, and an
        // enraged multiplier of 1.5 raises that to 172.5.
        if (attack > 0)
        {
            var rules = SideEffectRules;
            attack += bonus.DamageAbs;
            attack *= While(SideEffectId.Enraged, rules.EnragedDamageMultiplier);
            attack *= While(SideEffectId.Fortitude, rules.FortitudeDamageMultiplier);
            attack *= While(SideEffectId.Frailty, rules.FrailtyDamageDealtMultiplier);
            // The one side effect that subtracts, so its place among the multipliers changes the
            // result. It can push a small attack below zero, which the last line of the method
            // raises to 0.
            if (Has(SideEffectId.Weakened))
                attack = (attack - rules.WeakenedDamageSubtraction) * rules.WeakenedDamageMultiplier;
            attack *= While(SideEffectId.Chilled, rules.ChilledAttackDamageMultiplier);
        }
        return MathF.Max(ScaleForEnemy(attack, GameMode.Modifiers.EnemyStatsModifier?.DamageMultiplier), 0);
    }

    public float CalculateHealing(PowerDef powerDef, int level, PowerTags powerTags)
    {
        var bonus = BonusFor(powerTags);
        var healing = CalculateScaledHealing(powerDef, level) * (1 + bonus.HealingPercent);
        // The absolute bonus goes only to powers that already heal, so that a pure damage power
        // does not start healing.
        return healing > 0 ? healing + bonus.HealingAbs : healing;
    }

    /// <summary>
    /// The percentage scales only the power's own chance, and the absolute rate is added after
    /// that: 0.1 with 50 percent and 0.05 on top gives 0.2. Power tags have no say here, unlike in
    /// the critical damage below.
    /// </summary>
    public float CalculateCriticalHitChance(PowerDef powerDef, int level, bool ignoreSideEffects) =>
        AlwaysBonus.CriticalRateAbs + CalculateScaledCritChance(powerDef, level) * (1 + AlwaysBonus.CriticalRatePercent);

    /// <summary>
    /// The bonus is added and not multiplied: 1.5 with a bonus of 0.25 gives 1.75.
    /// </summary>
    public float CalculateCriticalDamagePercent(PowerDef powerDef, int level, PowerTags powerTags) =>
        powerDef.CriticalDamage + BonusFor(powerTags).CriticalDamagePercent;

    public float CalculateCriticalHealingPercent(PowerDef powerDef, int level, PowerTags powerTags) =>
        powerDef.CriticalHealing + BonusFor(powerTags).CriticalHealingPercent;

    public float GetCriticalDamageAbs(PowerTags powerTags) => BonusFor(powerTags).CriticalDamageAbs;

    public float GetCriticalHealingAbs(PowerTags powerTags) => BonusFor(powerTags).CriticalHealingAbs;

    public int GetSummonLevelAddAbs(PowerTags powerTags) => BonusFor(powerTags).SummonLevelAddAbs;

    public PowerDef[] GetStatBonusOnCriticalHitPower() => AlwaysBonus.OnCriticalHitPower;

    /// <summary>
    /// The multiplier from the spawn setup, for characters that no player controls. CalculateAttack
    /// does not include it.
    /// </summary>
    public float CalculateDamageMultiplier() => _isPlayerControlled ? 1 : _setup?.statsModifications?.multipliers?.damageMultiplier ?? 1;

    public float CalculateHealingReceivedMultiplier(bool ignoreSideEffects)
    {
        var multiplier = ignoreSideEffects ? 1 : While(SideEffectId.HealingCurse, SideEffectRules.HealingCurseMultiplier);
        // The healing curve still applies to enemies when side effects are ignored, since it
        // belongs to the game mode and not to a side effect.
        return _isPlayerControlled ? multiplier : multiplier * SampleEnemyHealingCurve(out _);
    }

    public float CalculateDamageReceivedMultiplier(bool ignoreSideEffects)
    {
        if (ignoreSideEffects)
            return 1;
        var rules = SideEffectRules;
        // Effects that are active together multiply: factors of 1.5 and 1.2 make 1.8. With none
        // active the product is 1.
        return While(SideEffectId.Vulnerable, rules.VulnerableDamageMultiplier)
            * While(SideEffectId.Trapped, rules.TrappedDamageMultiplier)
            * While(SideEffectId.Frailty, rules.FrailtyDamageTakenMultiplier);
    }

    /// <summary>Fortitude counts even when side effects are ignored.</summary>
    public float CalculateDefense(bool ignoreSideEffects)
    {
        var defense = CalculateScaledDefense(_def, Level, _curVariation) * (1 + AlwaysBonus.DefensePercent) + AlwaysBonus.DefenseAbs;
        defense *= While(SideEffectId.Fortitude, SideEffectRules.FortitudeDefenseMultiplier);
        return ScaleForEnemy(defense, GameMode.Modifiers.EnemyStatsModifier?.DefenseMultiplier);
    }

    public float CalculateMagicalDefense(bool ignoreSideEffects, bool ignoreStatBonuses)
    {
        var defense = CalculateScaledMagicResistance(_def, Level, _curVariation);
        if (!ignoreStatBonuses)
            defense = defense * (1 + AlwaysBonus.MagicalResistancePercent) + AlwaysBonus.MagicalResistanceAbs;
        return ScaleForEnemy(defense, GameMode.Modifiers.EnemyStatsModifier?.DefenseMultiplier);
    }

    public float CalculateCriticalResistance()
    {
        // An override of 0 is valid and means no resistance of its own; a negative one counts as
        // unset, and the scaled value is used. The bonus is added in both cases, and the clamp
        // keeps the sum a fraction: 0.9 plus 0.25 gives 1.
        var resistance = _setup?.statsModifications?.overrides is { criticalResistanceOverride: >= 0 } overrides
            ? overrides.criticalResistanceOverride
            : CalculateScaledCriticalResistance(_def, Level, _curVariation);
        return Math.Clamp(resistance + AlwaysBonus.CriticalResistancePercent, 0, 1);
    }

    public float CalculateArmorDrainRate() => GameRules.ArmorDrainRate;

    public float CalculateWalkSpeedMultiplier()
    {
        // Remote control holds the character still whatever side effects it has, so it is tested
        // before the shortcut below, which would return 1.
        if (RemoteControl.IsRemoteControlled)
            return 0;
        if (SideEffectComponent.ActiveSideEffects == SideEffectId.None)
            return 1;
        var rules = SideEffectRules;
        return While(SideEffectId.Dazed, rules.DazedMoveSpeedMultiplier)
            * While(SideEffectId.Chilled, rules.ChilledMoveSpeedMultiplier)
            * While(SideEffectId.Slowed, rules.SlowedMoveSpeedMultiplier)
            * While(SideEffectId.Trapped, rules.TrappedMoveSpeedMultiplier)
            * While(SideEffectId.Speed, rules.SpeedMoveSpeedMultiplier);
    }

    public float GetCurrentBaseWalkSpeed() => _walkSpeedAnim.Value;

    public float CalculateWalkSpeed() => CalculateWalkSpeedMultiplier() * GetCurrentBaseWalkSpeed();

    public float CalculateAttackSpeedMultiplier(bool ignoreSideEffects)
    {
        if (ignoreSideEffects || SideEffectComponent.ActiveSideEffects == SideEffectId.None)
            return 1;
        var rules = SideEffectRules;
        return While(SideEffectId.Dazed, rules.DazedAttackSpeedMultiplier)
            * While(SideEffectId.Chilled, rules.ChilledAttackSpeedMultiplier)
            * While(SideEffectId.Enraged, rules.EnragedAttackSpeedMultiplier);
    }

    /// <summary>Effective hit points against an even mix of normal and magical damage.</summary>
    public float CalculateSurvivability()
    {
        // Each term is the share of damage that gets through: a defence of 1000 lets 0.25 through,
        // none lets all of it through. With these two the mean is 0.625, so 1000 hit points are
        // worth 1600.
        var normal = 1000 / (3 * CalculateDefense(false) + 1000);
        var magical = 1000 / (3 * CalculateMagicalDefense(false, false) + 1000);
        return _health.Capacity / (0.5f * (normal + magical));
    }

    /// <summary>Critical hits come from an accumulator, so they are spread more evenly than independent rolls would be.</summary>
    public bool LogAndCheckForCriticalHit(PowerDef powerDef, int level)
    {
        // Each call adds the chance, varied by a random factor between a half and one and a half,
        // and a hit is critical once the bucket reaches 1. At a chance of 0.2 that is about one
        // hit in five. What exceeds 1 is carried over: 0.95 plus 0.2 gives a critical hit and
        // leaves 0.15. Call it once per hit, as each call fills the bucket.
        _criticalHitBucket += CalculateCriticalHitChance(powerDef, level, false) * Rng.Range(0.5f, 1.5f);
        if (_criticalHitBucket < 1)
            return false;
        if (_criticalHitBucket > 1)
            _criticalHitBucket -= 1;
        return true;
    }

    private StatBonusDef BonusFor(PowerTags powerTags) => StatBonusComponent.GetStatBonus(GetConditionForPowerTags(powerTags));

    /// <summary>
    /// An inactive effect gives 1, so the factors can be chained without testing each one.
    /// </summary>
    private float While(SideEffectId sideEffect, float multiplier) => Has(sideEffect) ? multiplier : 1;

    /// <summary>
    /// A missing multiplier counts as 1, but the mode's combat modifier still applies: 100 with a
    /// multiplier of 1.2 and a modifier of 1.5 gives 180.
    /// </summary>
    private float ScaleForEnemy(float value, float? multiplier) =>
        _isPlayerControlled
            ? value
            : value
                * (multiplier ?? 1)
                * GameMode.Modifiers.CombatModifiers.GetValue(Proto.CombatModifier.Types.CombatModifierType.LegacyEnemyStatsModifier);

    private float SampleEnemyHealingCurve(out float time)
    {
        time = 0;
        // Both lists need at least one entry. Otherwise healing is not changed and the time is
        // reported as 0.
        if (GameMode.Modifiers.EnemyStatsModifier is not { HealingTimeStamps: [_, ..], HealingMultipliers: [_, ..] } stats)
            return 1;
        time = Timers.GetTime(stats.HealingTimerType);
        return MathTools.RemapPiecewiseLinearClamped(time, stats.HealingTimeStamps, stats.HealingMultipliers);
    }

    /// <summary>May replace the health object, so read that only afterwards.</summary>
    private float RecalculateMaxHitpoints()
    {
        var max = 0f;
        CalculateMaxHitpoints(ref max, ref _hitpointsDrainSpeed);
        return max;
    }

    private void RefreshHealthCapacity()
    {
        // Kept in a local on purpose. Written as one expression, _health would be read before the
        // recalculation replaces it, and the new capacity would go to the discarded object.
        var max = RecalculateMaxHitpoints();
        _health.SetNewCapacity(max);
    }

    private void ResetHealth()
    {
        // The capacity must be renewed first, or the character would be filled up to its old
        // maximum.
        RefreshHealthCapacity();
        _health.SetToCapacity();
    }
}
