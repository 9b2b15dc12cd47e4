/*
 * Builds one row per hero stat and rewrites the row texts whenever a hero is shown. The
 * constructor adds the rows once, in display order, and keeps them as fields; SetupStatsText can
 * then be called again and again for different heroes. Four stats grow with level and go through
 * the local ShowGrowing, while the others are formatted directly. CombatMaths supplies the base
 * values and HeroBonuses the additions, which are combined here only for display.
 */
using System.Globalization;
using Proto;
using static CombatMaths;
using static LocalizationEntries;

namespace Brightoak.UI;

/// <summary>A hero's nine stats, each with its bonuses in brackets and what the next level adds.</summary>
internal sealed class HeroStatTable
{
    private readonly StatRow _hitpointValue,
        _damageValue,
        _targetValue,
        _rangeValue,
        _attackSpeedValue,
        _critChanceValue,
        _critDamageValue,
        _defenseValue,
        _magicResistanceValue;

    public HeroStatTable(UiRect table, float fontSize)
    {
        table.Marker(UIElementId.ElementInspectheroAllStats);
        _hitpointValue = StatRow.Add(table, STS_HEALTH, "icon_heart", fontSize);
        _damageValue = StatRow.Add(table, STS_DAMAGE, "icon_swords", fontSize).Marker(UIElementId.ElementInspectheroDamage);
        _targetValue = StatRow.Add(table, InspectorTexts.AttackType, "icon_burst", fontSize);
        _rangeValue = StatRow.Add(table, UI_RANGE, "icon_arrow", fontSize);
        _attackSpeedValue = StatRow.Add(table, STS_ATTACK_SPEED, "icon_clock", fontSize).Marker(UIElementId.ElementInspectheroAttackSpeed);
        _critChanceValue = StatRow.Add(table, STS_CRITICAL_CHANCE, "icon_aim", fontSize);
        _critDamageValue = StatRow.Add(table, STS_CRITICAL_DAMAGE, "icon_axe", fontSize);
        _defenseValue = StatRow.Add(table, STS_DEFENSE, "icon_shield", fontSize);
        _magicResistanceValue = StatRow.Add(table, STS_PROTECTION, "icon_aura", fontSize);
    }

    /// <summary>
    /// A bonus appears only when it raises the value: 120 and 150 give "120 (+30)", while 120 and
    /// 110 give plain "120".
    /// </summary>
    public static string StatText(int baseValue, int withBonusesValue) =>
        baseValue < withBonusesValue ? $"{baseValue} (+{withBonusesValue - baseValue})" : $"{baseValue}";

    /// <summary>Takes fractions, and shows the bonus in percentage points.</summary>
    public static string StatTextPP(float baseValue, float withBonusesValue) =>
        $"{baseValue * 100:0}%" + (baseValue < withBonusesValue ? $" (+{(withBonusesValue - baseValue) * 100:0}pp)" : "");

    /// <param name="level">With the hero's rarity added.</param>
    public void SetupStatsText(CharacterDef def, int level, HeroBonuses bonuses, bool showGains)
    {
        // Empty definitions stand in when the hero has no regular attack or the attack has no
        // power, so the calculations below never receive null.
        var regularAttackDef = StatsOutputTools.FindRegularAttack(def) ?? new AbilityDef();
        var power = regularAttackDef.GetPowerDef() ?? new PowerDef();
        var always = bonuses.Always;
        var regular = bonuses.RegularAbility;
        // The growing stats pass a function of the level instead of a value, because ShowGrowing
        // evaluates it at this level and at the next.
        ShowGrowing(_hitpointValue, at => CalculateScaledHitpoints(def, at, null), always.HitpointsPercent, always.HitpointsAbs);
        ShowGrowing(_damageValue, at => CalculateScaledDamage(power, at), regular.DamagePercent, regular.DamageAbs);
        ShowGrowing(_defenseValue, at => CalculateScaledDefense(def, at, null), always.DefensePercent, always.DefenseAbs);
        ShowGrowing(
            _magicResistanceValue,
            at => CalculateScaledMagicResistance(def, at, null),
            always.MagicalResistancePercent,
            always.MagicalResistanceAbs
        );

        // The other stats are the same at every level, so they never show a gain.
        _targetValue.SetValue(LocalizationGlobals.GetLocalizedKey(power.TypeOfAttack));
        // Floors to one decimal instead of rounding, so 1.29 seconds shows as 1.2.
        _attackSpeedValue.SetValue(
            UI_STATS_FORMAT_SEC.CopyWithArguments(Invariant(MathF.Floor(CalculateScaledRecoverTime(regularAttackDef, level) * 10) / 10))
        );
        if (def.GetAttackRangeType(null) == AttackRangeType.AttackMelee)
            _rangeValue.SetValue(MISC_ATTACK_MELEE);
        else
            _rangeValue.SetValue(Invariant(def.GetMaxAttackRange(null)));

        // Both are fractions: a chance of 0.2 with a rate bonus of 0.05 shows "20% (+5pp)". Flat
        // critical damage has another unit, so it gets its own bracket after the percentage.
        var chance = CalculateScaledCritChance(power, level);
        var multiplier = CalculateScaledCritDamageMultiplier(power, level);
        _critChanceValue.SetValue(StatTextPP(chance, chance + regular.CriticalRateAbs));
        _critDamageValue.SetValue(
            StatTextPP(multiplier, multiplier + regular.CriticalDamagePercent)
                + (regular.CriticalDamageAbs > 0 ? $"(+{(int)regular.CriticalDamageAbs})" : "")
        );

        void ShowGrowing(StatRow row, Func<int, float> valueAt, float percent, int flat)
        {
            var value = valueAt(level);
            // Subtracts the truncated values so that the gain matches the numbers on screen: 100.6
            // and 102.4 show as 100 and 102, a gain of 2, where truncating the difference of 1.8
            // would give 1.
            var gain = (int)valueAt(level + 1) - (int)value;
            // The percentage applies to the untruncated value and the flat bonus is added
            // afterwards: 100.6 with 10% and 5 flat is 115.66, shown as "100 (+15)".
            row.SetValue(StatText((int)value, (int)(value * (1 + percent) + flat)));
            // The gain leaves bonuses out. Writing an empty text matters too, as it clears the
            // gain of the hero shown before.
            row.SetGain(showGains && gain != 0 ? $"+{gain}" : "");
        }
    }

    /// <summary>
    /// Keeps the decimal point the same whatever the culture of the device.
    /// </summary>
    private static string Invariant(float value) => value.ToString(CultureInfo.InvariantCulture);
}
