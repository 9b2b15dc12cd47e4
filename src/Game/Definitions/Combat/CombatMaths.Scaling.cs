// How authored values grow with the level. Those that do not grow take a level too, so that stat screens treat all alike.
public static partial class CombatMaths
{
    /// <summary>
    /// Growth compounds: a value is 1.072 times as large at level 2 and about twice as large at
    /// level 11.
    /// </summary>
    private const float GrowthPerLevel = 1.072f;

    /// <summary>
    /// The floor is taken after scaling, so rounding does not build up from level to level.
    /// </summary>
    public static float CalculateScaledStat(float baseStat, bool floor, int level) =>
        floor ? MathF.Floor(baseStat * Scale(level)) : baseStat * Scale(level);

    /// <summary>
    /// The cast cuts towards zero: 100 at level 2 is 107.2 and becomes 107. For negative values
    /// this differs from the floor above, as -107.2 becomes -107 and not -108.
    /// </summary>
    public static int CalculateScaledStat(int statValues, int level) => (int)(statValues * Scale(level));

    public static float GetNonScaledStat(float values, int level) => values;

    public static float CalculateScaledDamage(PowerDef power, int level) => power.BaseDamage * Scale(level);

    public static float CalculateScaledSelfDamage(PowerDef power, int level) => power.BaseSelfDamage * Scale(level);

    public static float CalculateScaledHealing(PowerDef power, int level) => power.Healing * Scale(level);

    /// <summary>
    /// The share itself grows with the level, on top of any growth of the damage it is applied to.
    /// </summary>
    public static float CalculateScaledHealingPctFromDamage(PowerDef power, int level) => power.DamageConvPct * Scale(level);

    public static float CalculateScaledChargeGain(PowerDef power, int level) => power.ChargeGain * Scale(level);

    public static float CalculateScaledArmor(PowerDef power, int level) => power.Armor * Scale(level);

    /// <summary>
    /// A power without a harvest has a cap of 0.
    /// </summary>
    public static float CalculateScaledHarvestConvertedDamageCap(PowerDef power, int level) =>
        (power.Harvest?.ConvertedDamageCap ?? 0) * Scale(level);

    public static float CalculateScaledCritDamageMultiplier(PowerDef power, int level) => power.CriticalDamage;

    public static float CalculateScaledCritHealingMultiplier(PowerDef power, int level) => power.CriticalHealing;

    /// <summary>
    /// A power that cannot land critical hits has a chance of 0, whatever its rate says.
    /// CalculateCritChance builds on this: a rate of 0.2 with a percent bonus of 0.5 and an
    /// absolute bonus of 0.1 gives 0.1 + 0.2 * 1.5 = 0.4.
    /// </summary>
    public static float CalculateScaledCritChance(PowerDef power, int level) => power.CanLandCriticalHit ? power.CriticalRate : 0;

    /// <summary>With the bonuses of whoever strikes. An absolute bonus also helps a power that has no chance of its own.</summary>
    public static float CalculateCritChance(PowerDef power, int level, StatBonusDef bonus) =>
        bonus.CriticalRateAbs + CalculateScaledCritChance(power, level) * (1 + bonus.CriticalRatePercent);

    /// <summary>
    /// The level is applied first and the bonus second, so a flat bonus does not grow with the
    /// level.
    /// </summary>
    public static float CalculateScaledDamageWithStatBonus(PowerDef power, StatBonusDef? bonus, int level)
    {
        var damage = CalculateScaledDamage(power, level);
        return bonus is null ? damage : WithBonus(damage, bonus.DamagePercent, bonus.DamageAbs);
    }

    public static float CalculateScaledHealingWithStatBonus(PowerDef power, StatBonusDef? bonus, int level)
    {
        var healing = CalculateScaledHealing(power, level);
        return bonus is null ? healing : WithBonus(healing, bonus.HealingPercent, bonus.HealingAbs);
    }

    public static float CalculateScaledRecoverTime(AbilityDef ability, int level) => ability.RecoveryTime;

    /// <summary>Damage per second; 0 for an ability without a power or without a recovery time.</summary>
    public static float CalculateScaledDps(AbilityDef ability, int level) =>
        ability.GetPowerDef() is { } power && ability.RecoveryTime > 0 ? CalculateScaledDamage(power, level) / ability.RecoveryTime : 0;

    /// <summary>
    /// Healing per second, with the same two guards as for damage. The test on the recovery time
    /// also prevents a division by zero.
    /// </summary>
    public static float CalculateScaledHps(AbilityDef ability, int level) =>
        ability.GetPowerDef() is { } power && ability.RecoveryTime > 0 ? CalculateScaledHealing(power, level) / ability.RecoveryTime : 0;

    /// <summary>
    /// Picks the whole-number overload, so the result is cut to an integer.
    /// </summary>
    public static int CalculateScaledHitpoints(CharacterDef def, int level, CharacterVariationsDef? variation) =>
        CalculateScaledStat(UnlessDefault(variation)?.Health ?? def.Health, level);

    public static float CalculateScaledHitpointDrainPercent(CharacterDef def, int level) => def.HealthDrainPercent;

    public static float CalculateScaledDefense(CharacterDef def, int level, CharacterVariationsDef? variation) =>
        (UnlessDefault(variation)?.Defense ?? def.Defense) * Scale(level);

    public static float CalculateScaledMagicResistance(CharacterDef def, int level, CharacterVariationsDef? variation) =>
        (UnlessDefault(variation)?.MagicalResistance ?? def.MagicalResistance) * Scale(level);

    /// <summary>
    /// Unlike defence and magic resistance, this does not grow with the level.
    /// </summary>
    public static float CalculateScaledCriticalResistance(CharacterDef def, int level, CharacterVariationsDef? variation) =>
        UnlessDefault(variation)?.CriticalResistance ?? def.CriticalResistance;

    /// <summary>
    /// The two levels are added before scaling and count alike: level 5 with a special ability
    /// level of 2 scales as level 7, about 1.52 times the base.
    /// </summary>
    public static float CalculateScaledBaseSpecialPower(CharacterDef def, int level, int specialAbilityLevel) =>
        def.BaseSpecialPower * Scale(level + specialAbilityLevel);

    /// <summary>
    /// A multiplier of 0 or less counts as 1, so a message that leaves it out keeps the level. The
    /// product is cut to a whole number before the addition: level 5, times 1.5, plus 2 gives 7 + 2
    /// = 9. The result has no lower bound, so a negative addition can take it below 1.
    /// </summary>
    public static int ModifyCharacterLevel(int baseLevel, Proto.SimpleEnemyLevelModification? mod) =>
        mod is null ? baseLevel : mod.Add + (int)((mod.Multiply > 0 ? mod.Multiply : 1) * baseLevel);

    public static float CalculateSideEffectTimer(int attackerLevel, SideEffectSystemDef? tweaks, PowerDef power) =>
        CalculateSideEffectTimer(
            attackerLevel,
            tweaks,
            power.SideEffectTimer,
            power.SideEffectLevelTimeMultiplier,
            power.SideEffectLevelAdd
        );

    /// <summary>
    /// Grows in a straight line, not by Scale. A time of 3 with a multiplier of 0.5, an attacker of
    /// level 4 and an addition of 1 gives 3 + 0.5 * (5 - 1) = 5. Levels below 1 count as 1 and
    /// negative multipliers as 0, so the level never shortens the time.
    /// </summary>
    public static float CalculateSideEffectTimer(
        int attackerLevel,
        SideEffectSystemDef? tweaks,
        float sideEffectTimer,
        float sideEffectLevelTimeMultiplier,
        int sideEffectLevelAdd
    ) => sideEffectTimer + MathF.Max(sideEffectLevelTimeMultiplier, 0) * (Math.Max(attackerLevel + sideEffectLevelAdd, 1) - 1);

    /// <summary>
    /// The exponent is level - 1, so that level 1 gives the authored value unchanged. Level 0 is
    /// not rejected and gives slightly less, about 0.93 times.
    /// </summary>
    private static float Scale(int level) => MathF.Pow(GrowthPerLevel, level - 1);

    // A flat bonus must not make a power deal damage, or heal, that otherwise does not.
    private static float WithBonus(float value, float percent, float flat)
    {
        // The percentage is a fraction and comes before the flat part: 100 with 0.2 and 15 gives
        // 120 + 15 = 135, while 0 stays 0. A percentage of -1 or less also loses the flat part.
        var raised = value * (1 + percent);
        return raised > 0 ? raised + flat : raised;
    }

    /// <summary>
    /// Turns a default variation into null, so that the callers' ?? falls back on the character's
    /// own value. A missing variation takes the same way, because null == false is false.
    /// </summary>
    private static CharacterVariationsDef? UnlessDefault(CharacterVariationsDef? variation) =>
        variation?.IsDefault() == false ? variation : null;
}
