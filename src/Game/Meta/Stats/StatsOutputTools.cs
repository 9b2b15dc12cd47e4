/*
 * Builds tables of localized stat rows and, through the CreateString overloads, flattens them to
 * text. Each CreateString passes its definition to the matching CreateStatsOutput and calls
 * ToString on the result. The private Add helpers append rows to a StatsOutputData, and those
 * built on AddPositive leave out rows whose value is not above 0. Combat values come from
 * CombatMaths, and upgrade gains from running the same formula at two neighbouring levels.
 */
using System.Globalization;
using static CombatMaths;
using static LocalizationEntries;
using static LocalizationGlobals;
using static StatsOutputTools.StatsOutputData;

/// <summary>
/// Turns definitions into tables of localized numbers. The gameplay level is what the combat formulas scale with; the display level is what
/// the player sees, and only shows in the levels of summons.
/// </summary>
public static partial class StatsOutputTools
{
    /// <summary>
    /// Tenths drops an empty decimal, so 2 prints as "2" and 2.5 as "2.5". The percent sign in
    /// WholePercent stands outside the braces and does not scale, so callers multiply a fraction by
    /// 100 first.
    /// </summary>
    private const string General = "{0}",
        Whole = "{0:0}",
        Tenths = "{0:0.#}",
        WholePercent = "{0:0}%";

    /// <summary>
    /// Gain from one more level: a formula giving 50 at this level and 56 at the next yields 6. The
    /// calculator is run at level + 1 without a cap.
    /// </summary>
    public static float GetUpgradeBenefit<T>(T def, int level, Func<T, int, float> calculator) =>
        calculator(def, level + 1) - calculator(def, level);

    /// <summary>
    /// The same bonus goes into both calls, so the difference comes from the level alone.
    /// </summary>
    public static float GetUpgradeBenefit<T>(T def, StatBonusDef? statBonus, int level, Func<T, StatBonusDef?, int, float> calculator) =>
        calculator(def, statBonus, level + 1) - calculator(def, statBonus, level);

    /// <summary>
    /// From 80 to 100 gives 25. An old value of 0 does not throw: float division gives infinity, or
    /// NaN if both are 0.
    /// </summary>
    public static float PercentIncrease(float oldValue, float newValue) => (newValue - oldValue) / oldValue * 100;

    public static bool ShouldShowSideEffectProtectionPiercing(PowerDef pwr) =>
        ShouldShowSideEffectProtectionPiercing(pwr.SideEffectId, pwr.SideEffectLevelAdd, pwr.RespectResistance, pwr.ForceRespectResistance);

    /// <summary>
    /// The side effect must exist and add levels. After that, forced resistance is enough by
    /// itself, while plain resistance also needs a bit shared with AffectedByMagicalResistance.
    /// </summary>
    public static bool ShouldShowSideEffectProtectionPiercing(
        SideEffectId sideEffectId,
        int levelAdd,
        bool respectResistance,
        bool forceRespectResistance
    ) =>
        sideEffectId != SideEffectId.None
        && levelAdd > 0
        && (forceRespectResistance || respectResistance && (sideEffectId & SideEffectId.AffectedByMagicalResistance) != 0);

    public static string CreateString(PowerDef powerDef, int gameplayLevel, int displayLevel, bool showTypeOfAttack, bool isMultishot) =>
        CreateStatsOutput(powerDef, gameplayLevel, displayLevel, showTypeOfAttack, isMultishot).ToString();

    public static string CreateString(
        AbilityDef abilityDef,
        CharacterDef characterDef,
        int gameplayLevel,
        int displayLevel,
        StatBonusDef? statBonuses
    ) => CreateStatsOutput(abilityDef, characterDef, gameplayLevel, displayLevel, statBonuses, false).ToString();

    public static string CreateString(StatBonusDef statBonusDef) => CreateStatsOutput(statBonusDef, null).ToString();

    /// <summary>A character with variations names its attack in the default one.</summary>
    public static AbilityDef? FindRegularAttack(CharacterDef def) =>
        def.RegularAttack ?? FindAction(def, def.CharacterVariations.FirstOrDefault(variation => variation.IsDefault())?.RegularAttackId);

    /// <summary>
    /// Gives null for a missing list of actions or an id that no action has.
    /// </summary>
    private static AbilityDef? FindAction(CharacterDef def, string? id) => def.Actions?.FirstOrDefault(action => action.Id == id);

    /// <summary>
    /// The invariant culture keeps the decimal point the same whatever the device's language.
    /// </summary>
    private static string Text(string format, params object[] values) => string.Format(CultureInfo.InvariantCulture, format, values);

    /// <summary>
    /// The percent is a fraction and the flat part is not scaled: 200 with 0.1 and 5 gives 225.
    /// </summary>
    private static float WithBonus(float value, float percent, float flat) => value * (1 + percent) + flat;

    private static StatsPair AddSeconds(this StatsOutputData data, StatType type, float seconds) =>
        data.Add(type, seconds, Tenths, UI_STATS_FORMAT_SEC);

    /// <summary>Returns null, and adds nothing, for a value that is not above 0.</summary>
    private static StatsPair? AddPositive(this StatsOutputData data, StatType type, float value, string format, LocalizedKey? key = null) =>
        value > 0 ? data.Add(type, value, format, key) : null;

    /// <summary>
    /// Any team other than SameTeam is shown as the enemy.
    /// </summary>
    private static void AddTargetTeam(this StatsOutputData data, TargetTeam team) =>
        data.Add(StatType.Target, team == TargetTeam.SameTeam ? STS_TARGET_HERO : STS_TARGET_ENEMY);

    /// <summary>
    /// The formulas return fractions, so 0.25 becomes "25%". A power without a critical effect gets
    /// no row for it.
    /// </summary>
    private static void AddCriticalStats(this StatsOutputData data, PowerDef power, int level)
    {
        data.AddPositive(StatType.CriticalDamagePct, CalculateScaledCritDamageMultiplier(power, level) * 100, WholePercent);
        data.AddPositive(StatType.CriticalHealingPct, CalculateScaledCritHealingMultiplier(power, level) * 100, WholePercent);
        data.AddPositive(StatType.CriticalChance, CalculateScaledCritChance(power, level) * 100, WholePercent);
    }

    /// <summary>
    /// Spreads the gain of one use over the period: 0.06 scaled plus 0.02 direct over 2 seconds
    /// shows 4. The direct gain does not depend on the level and would cancel out, so the benefit
    /// leaves it out. No benefit is set when the row was skipped.
    /// </summary>
    private static void AddChargePerPeriod(this StatsOutputData data, PowerDef power, int level, float period) =>
        data.AddPositive(
                StatType.ChargeGainPerSecond,
                (CalculateScaledChargeGain(power, level) + power.DirectChargeGain) / period * 100,
                Whole,
                UI_STATS_FORMAT_PCT
            )
            ?.SetBenefitValue(GetUpgradeBenefit(power, level, CalculateScaledChargeGain) / period * 100);
}
