using static CombatMaths;
using static LocalizationEntries;
using static StatsOutputTools.StatsOutputData;

// What changes when a passive replaces a hero's special ability.
public static partial class StatsOutputTools
{
    /// <summary>A stat that the old power lacks has no percentage and is left out.</summary>
    public static StatsOutputData CreateStatsOutput(PowerDef oldPowerDef, PowerDef newPowerDef, int heroLevel)
    {
        var data = new StatsOutputData(DataType.PowerDef);
        AddChange(StatType.Damage, CalculateScaledDamage);
        AddChange(StatType.Healing, CalculateScaledHealing);
        AddChange(StatType.CriticalDamage, CalculateScaledCritDamageMultiplier);
        AddChange(StatType.CriticalHealing, CalculateScaledCritHealingMultiplier);
        AddChange(StatType.CriticalChance, CalculateScaledCritChance);
        data.AddSideEffectChange(oldPowerDef, newPowerDef, heroLevel);

        if (oldPowerDef.Summon is not { } before || newPowerDef.Summon is not { CharacterId: not Proto.CharacterTypeId.None } after)
            return data;
        if (after.LevelAdd != -1 && after.LevelAdd > before.LevelAdd)
            data.Add(StatType.Level, after.LevelAdd, General, UI_STATS_FORMAT_PLUS);
        else if (after.CharacterId == before.CharacterId)
            data.Add(StatType.Level, 1, General);
        else
            data.Add(StatType.None, STS_IMPROVED_SUMMON);
        return data;

        void AddChange(StatType type, Func<PowerDef, int, float> calculator)
        {
            var oldValue = calculator(oldPowerDef, 1);
            var newValue = calculator(newPowerDef, 1);
            if (oldValue != newValue && oldValue != 0)
                data.Add(type, PercentIncrease(oldValue, newValue), Whole, UI_STATS_FORMAT_PLUS_PCT);
        }
    }

    public static StatsOutputData CreateStatsOutput(SpellDef oldSpell, SpellDef newSpell)
    {
        var data = new StatsOutputData(DataType.PowerDef);
        if (
            oldSpell.Periodic is { } before
            && newSpell.Periodic is { } after
            && after.Phase * after.Triggers - before.Phase * before.Triggers is not 0 and var change
        )
            data.Add(StatType.Duration, change, Tenths, UI_STATS_FORMAT_PLUS_SEC);
        return data;
    }

    private static void AddSideEffectChange(this StatsOutputData data, PowerDef before, PowerDef after, int level)
    {
        if (before.SideEffectId != after.SideEffectId)
            data.Add(
                StatType.None,
                before.SideEffectTimer,
                Tenths,
                UI_STATS_TWO_SIDE_EFFECTS.CopyWithArguments(
                    NameOf(before.SideEffectId),
                    Text(Tenths, after.SideEffectTimer),
                    NameOf(after.SideEffectId)
                )
            );
        else if (before.SideEffectTimer != after.SideEffectTimer)
            data.Add(
                StatType.SideEffect,
                CalculateSideEffectTimer(level, null, after) - CalculateSideEffectTimer(level, null, before),
                Tenths,
                UI_STATS_FORMAT_PLUS_SEC
            );
        else if (before.SideEffectLevelAdd != after.SideEffectLevelAdd && ShouldShowSideEffectProtectionPiercing(after))
            data.AddPiercing(after.SideEffectLevelAdd - before.SideEffectLevelAdd, level);
        else if (before.SideEffectMinTime != after.SideEffectMinTime)
            data.Add(StatType.SideEffectMinTime, after.SideEffectMinTime - before.SideEffectMinTime, Tenths, UI_STATS_FORMAT_PLUS_SEC);
    }
}
