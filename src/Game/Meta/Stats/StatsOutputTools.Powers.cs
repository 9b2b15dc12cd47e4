using static CombatMaths;
using static LocalizationEntries;
using static LocalizationGlobals;
using static StatsOutputTools.StatsOutputData;

// Powers, their side effects and their areas.
public static partial class StatsOutputTools
{
    private const float ShortKnockBack = 100;

    public static StatsOutputData CreateStatsOutput(
        PowerDef newPowerDef,
        int gameplayLevel,
        int displayLevel,
        bool showTypeOfAttack,
        bool isMultishot,
        StatBonusDef? statBonuses = null,
        bool showSummon = true
    )
    {
        var power = newPowerDef;
        var level = gameplayLevel;
        var data = new StatsOutputData(DataType.PowerDef);
        if (showSummon && power.Summon is not null)
            data.AddAll(CreateStatsOutput(power.Summon, level, displayLevel, 1, statBonuses));

        var damage = data.AddPositive(isMultishot ? StatType.DamagePerHit : StatType.Damage, CalculateScaledDamage(power, level), Whole);
        SetSmallBenefit(damage, GetUpgradeBenefit(power, level, CalculateScaledDamage));
        if (damage is not null && showTypeOfAttack)
            data.Add(StatType.DamageType, GetLocalizedKey(power.TypeOfAttack));
        var healing = data.AddPositive(StatType.Healing, CalculateScaledHealingWithStatBonus(power, statBonuses, level), Whole);
        SetSmallBenefit(healing, GetUpgradeBenefit(power, statBonuses, level, CalculateScaledHealingWithStatBonus));

        data.AddCriticalStats(power, level);
        if (power.KnockBackDistance > 0)
            data.Add(StatType.KnockBackDist, power.KnockBackDistance < ShortKnockBack ? STS_KNOCKBACK_SHORT : STS_KNOCKBACK_MEDIUM);
        data.AddAll(CreateStatsOutputForSideEffects(power, 1, 1, 0, level, displayLevel, statBonuses));
        data.AddPositive(
                StatType.ChargeGain,
                MathF.Min(CalculateScaledChargeGain(power, level) + power.DirectChargeGain, 1) * 100,
                Tenths,
                UI_STATS_FORMAT_PCT
            )
            ?.SetBenefitValue(GetUpgradeBenefit(power, level, CalculateScaledChargeGain) * 100, Tenths, UI_STATS_FORMAT_PP);
        data.AddArmor(power, level);
        if (power.Harvest is { Product: HarvestReceiverDef.HarvestResourceType.Hitpoints, DamageConversionFraction: var fraction })
            data.AddPositive(StatType.MaxHealing, CalculateScaledHarvestConvertedDamageCap(power, level) * fraction, Whole)
                ?.SetBenefitValue(GetUpgradeBenefit(power, level, CalculateScaledHarvestConvertedDamageCap) * fraction);
        return data;

        static void SetSmallBenefit(StatsPair? pair, float gain) => pair?.SetBenefitValue(gain, gain >= 1 ? Whole : Tenths);
    }

    /// <summary>A single side effect gives plain rows, several give a sub-table each, and none gives null.</summary>
    public static StatsOutputData? CreateStatsOutputForSideEffects(
        PowerDef powerDef,
        int numApplications,
        int upgradedNumApplications,
        float timeBetweenApplications,
        int gameplayLevel,
        int displayLevel,
        StatBonusDef? statBonuses
    )
    {
        var effects = (powerDef.SideEffects ?? [])
            .Prepend(powerDef.ConvertBaseSideEffect())
            .Where(effect => effect.SideEffectId != SideEffectId.None)
            .ToList();
        if (effects.Count == 0)
            return null;

        var data = new StatsOutputData(DataType.SideEffect);
        foreach (var effect in effects)
        {
            var entry = CreateStatsOutputForSideEffectEntry(
                effect,
                numApplications,
                upgradedNumApplications,
                timeBetweenApplications,
                gameplayLevel,
                displayLevel,
                statBonuses
            );
            if (effects.Count == 1)
                data.AddAll(entry);
            else
                data.AddNested(entry, GetLocalizedKey(effect.SideEffectId));
        }
        return data;
    }

    public static StatsOutputData CreateStatsOutputForSideEffectEntry(
        SideEffectDef sideEffect,
        int numApplications,
        int upgradedNumApplications,
        float timeBetweenApplications,
        int gameplayLevel,
        int displayLevel,
        StatBonusDef? statBonuses
    )
    {
        var data = new StatsOutputData(DataType.SideEffect);
        var renewals = (numApplications - 1) * timeBetweenApplications;
        var duration = renewals + Timer(gameplayLevel);
        var upgraded = (upgradedNumApplications - 1) * timeBetweenApplications + Timer(gameplayLevel + 1);
        data.Add(StatType.SideEffect, duration, Tenths, UI_SIDE_EFFECT_FOR_SEC.CopyWithArguments(NameOf(sideEffect.SideEffectId)))
            .SetBenefitValue(upgraded - duration, Tenths, UI_STATS_FORMAT_SEC);

        if (sideEffect.SideEffectMinTime > 0)
            data.AddSeconds(StatType.SideEffectMinTime, renewals + sideEffect.SideEffectMinTime);
        if (
            ShouldShowSideEffectProtectionPiercing(
                sideEffect.SideEffectId,
                sideEffect.SideEffectLevelAdd,
                sideEffect.RespectResistance,
                sideEffect.ForceRespectResistance
            )
        )
            data.AddPiercing(sideEffect.SideEffectLevelAdd, gameplayLevel);
        if (sideEffect is { SideEffectId: SideEffectId.SummonCurse, SideEffectParams.Summon: { } summon })
            data.AddAll(CreateStatsOutput(summon, gameplayLevel, displayLevel, 1, null));
        return data;

        float Timer(int level) =>
            CalculateSideEffectTimer(
                level,
                null,
                sideEffect.SideEffectTimer,
                sideEffect.SideEffectLevelTimeMultiplier,
                sideEffect.SideEffectLevelAdd
            );
    }

    /// <summary>Returns null for an area without a shape.</summary>
    public static StatsOutputData? CreateStatsOutput(CatchArea catchArea, TargetTeam? targetTeam)
    {
        var data = new StatsOutputData(DataType.CatchArea);
        switch (catchArea.AreaShape)
        {
            case CatchArea.Shape.None:
                return null;
            case CatchArea.Shape.AimTarget when targetTeam is { } team:
                data.AddTargetTeam(team);
                break;
            case CatchArea.Shape.AimTarget:
                data.Add(StatType.Target, STS_SHAPE_SINGLE);
                break;
            case CatchArea.Shape.Circle:
                data.Add(StatType.Target, STS_SHAPE_CIRCLE);
                data.Add(
                    StatType.Radius,
                    GetLocalizedKey(
                        AREAS
                            .TakeWhile(size => size.Value <= catchArea.GetDiameter())
                            .Select(size => size.Key)
                            .LastOrDefault(AreaCategory.ExtraTiny)
                    )
                );
                break;
            case CatchArea.Shape.Line:
                data.Add(StatType.Target, STS_SHAPE_LINE);
                break;
            case CatchArea.Shape.Cone:
                data.Add(StatType.Target, STS_SHAPE_CONE);
                data.Add(StatType.Angle, catchArea.ConeAngle, "{0:0}°");
                break;
            default:
                data.Add(StatType.Target, STS_SHAPE_PATH);
                break;
        }
        return data;
    }

    public static StatsOutputData CreateStatsOutput(
        AimedPowerDef aimedPower,
        int gameplayLevel,
        int displayLevel,
        StatBonusDef? statBonuses
    )
    {
        var data = new StatsOutputData(DataType.AimedPowerDef);
        var scope = new Scope(gameplayLevel, displayLevel, statBonuses);
        foreach (var power in aimedPower.Powers ?? [])
        {
            data.AddAll(scope.Power(power));
            data.AddAll(scope.CastSpell(power));
        }
        return data;
    }

    private static string NameOf(SideEffectId id) => GetLocalizedKey(id).GetLocalizedString();

    private static void AddPiercing(this StatsOutputData data, int levelAdd, int level) =>
        data.Add(StatType.SideEffectProtectionPiercing, 100f * levelAdd / Math.Max(level, 1), Whole, UI_STATS_FORMAT_PLUS_PCT);

    private static void AddArmor(this StatsOutputData data, PowerDef power, int level)
    {
        var armor = CalculateScaledArmor(power, level);
        if (armor <= 0)
            return;

        var gain = GetUpgradeBenefit(power, level, CalculateScaledArmor);
        data.Add(StatType.Armor, armor, Whole).SetBenefitValue(gain);
        if (World.AllGameModes.Defaults.GameRules?.ArmorDrainRate is > 0 and { } drain)
            data.AddSeconds(StatType.Duration, armor / drain).SetBenefitValue(gain / drain);
    }
}
