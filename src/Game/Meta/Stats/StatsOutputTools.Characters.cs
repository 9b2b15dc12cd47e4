using Brightoak.UI;
using static CombatMaths;
using static LocalizationEntries;
using static LocalizationGlobals;
using static StatsOutputTools.StatsOutputData;

// A hero's own numbers, and the bonuses that gear, souls and passives add to them.
public static partial class StatsOutputTools
{
    private sealed record BonusRow(StatType Type, Func<StatBonusDef, float> ValueOf, LocalizedKey Key, string Format = Whole);

    private static readonly BonusRow[] s_bonusRows =
    [
        new(StatType.Damage, static b => b.DamagePercent * 100, UI_STATS_FORMAT_PLUS_PCT),
        new(StatType.Healing, static b => b.HealingPercent * 100, UI_STATS_FORMAT_PLUS_PCT),
        new(StatType.Defense, static b => b.DefensePercent * 100, UI_STATS_FORMAT_PLUS_PCT),
        new(StatType.Protection, static b => b.MagicalResistancePercent * 100, UI_STATS_FORMAT_PLUS_PCT),
        new(StatType.Health, static b => b.HitpointsPercent * 100, UI_STATS_FORMAT_PLUS_PCT),
        new(StatType.ChargeRate, static b => b.ChargeRatePercent * 100, UI_STATS_FORMAT_PLUS_PCT),
        new(StatType.CriticalDamagePct, static b => b.CriticalDamagePercent * 100, UI_STATS_FORMAT_PLUS_PP),
        new(StatType.CriticalHealingPct, static b => b.CriticalHealingPercent * 100, UI_STATS_FORMAT_PLUS_PP),
        new(StatType.CriticalChanceAbs, static b => b.CriticalRateAbs * 100, UI_STATS_FORMAT_PLUS_PP),
        new(StatType.CriticalResistance, static b => b.CriticalResistancePercent * 100, UI_STATS_FORMAT_PLUS_PP),
        new(StatType.DamageAbs, static b => b.DamageAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.HealingAbs, static b => b.HealingAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.DefenseAbs, static b => b.DefenseAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.ProtectionAbs, static b => b.MagicalResistanceAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.HealthAbs, static b => b.HitpointsAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.CriticalDamageAbs, static b => b.CriticalDamageAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.CriticalHealingAbs, static b => b.CriticalHealingAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.AreaIncrease, static b => b.AbilityAreaSizePercent * 100, UI_STATS_FORMAT_PCT, General),
        new(StatType.SummonLevel, static b => b.SummonLevelAddAbs, UI_STATS_FORMAT_PLUS),
        new(StatType.CriticalChance, static b => b.CriticalRatePercent * 100, UI_STATS_FORMAT_PLUS_PCT),
    ];

    /// <summary>The benefits are those of one level, without the bonuses.</summary>
    /// <param name="level">The hero's own level; its rarity is added here.</param>
    public static StatsOutputData CreateStatsOutput(
        CharacterDef characterDef,
        Proto.CharacterTypeId id,
        int level,
        StatBonusDef? statBonuses
    )
    {
        var data = new StatsOutputData(DataType.CharacterDef);
        var bonus = statBonuses ?? new StatBonusDef();
        var corrected = World.GetHeroDef(id) is { } hero ? Init.Instance.MetaGame.GetRarityCorrectedHeroLevel(hero.Rarity, level) : level;
        var power = FindRegularAttack(characterDef)?.GetPowerDef() ?? new PowerDef();

        AddGrowing(StatType.Health, at => CalculateScaledHitpoints(characterDef, at, null), bonus.HitpointsPercent, bonus.HitpointsAbs);
        AddGrowing(StatType.Damage, at => CalculateScaledDamage(power, at), bonus.DamagePercent, bonus.DamageAbs);
        AddGrowing(StatType.Defense, at => CalculateScaledDefense(characterDef, at, null), bonus.DefensePercent, bonus.DefenseAbs);
        AddGrowing(
            StatType.Protection,
            at => CalculateScaledMagicResistance(characterDef, at, null),
            bonus.MagicalResistancePercent,
            bonus.MagicalResistanceAbs
        );

        // Screens compare the fractions, while the rows show them as percentages.
        var chance = CalculateScaledCritChance(power, corrected) + bonus.CriticalRateAbs;
        var multiplier = CalculateScaledCritDamageMultiplier(power, corrected) + bonus.CriticalDamagePercent;
        data.Add(StatType.CriticalChance, chance, "{0:0%}");
        data.Add(StatType.CriticalDamage, bonus.CriticalDamageAbs + data.GetValue(StatType.Damage) * multiplier, Whole);
        data.Add(StatType.CriticalDamagePct, multiplier, "{0:0%}");
        return data;

        void AddGrowing(StatType type, Func<int, float> valueAt, float percent, float flat) =>
            data.Add(type, WithBonus(valueAt(corrected), percent, flat), Whole)
                .SetBenefitValue(MathF.Floor(valueAt(corrected + 1)) - MathF.Floor(valueAt(corrected)));
    }

    /// <param name="upgradeBonus">What the next upgrade adds, shown as the benefits.</param>
    public static StatsOutputData CreateStatsOutput(StatBonusDef statBonusDef, StatBonusDef? upgradeBonus)
    {
        var data = new StatsOutputData(DataType.StatBonusDef, ": ");
        foreach (var row in s_bonusRows)
        {
            var value = row.ValueOf(statBonusDef);
            if (value > 0 || value < 0 && row.Type == StatType.SummonLevel)
                data.Add(row.Type, value, row.Format, row.Key).SetBenefitValue(upgradeBonus is null ? 0 : row.ValueOf(upgradeBonus));
        }

        foreach (var power in statBonusDef.OnCriticalHitPower)
            if (CreateStatsOutput(power, 1, 1, false, false).StatValues.Values.FirstOrDefault() is { } first)
                data.Add(StatType.OnCriticalHit, first.Value.GetLocalizedString());
        if (statBonusDef.RandomPowerTriggers is [var trigger, ..])
        {
            var name = AppTexts.MetaGame(trigger.LocalizedName).GetLocalizedString();
            data.Add(
                StatType.RandomPowerTrigger,
                STS_RANDOM_POWER_TRIGGER_VALUE.CopyWithArguments(trigger.RandomBucketDef.Chance * 100, name)
            );
        }
        return data;
    }
}
