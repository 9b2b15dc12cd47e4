/*
 * Builds the stats of summoned characters, both for the SummonDef of a power and for summon magic.
 * The first route works out the level to show, shifts the level used for calculation by the same
 * amount, and then describes either just the effects on death or the attack, the defences and the
 * lifetime, with the death effects as sub-tables. The second writes into the table of a spell and
 * takes its levels unchanged from the Scope. Both need NewCharacterAssets.Instance to be set.
 */
using CharacterAssets;
using static CombatMaths;
using static LocalizationEntries;
using static StatsOutputTools.StatsOutputData;

// Summoned characters.
public static partial class StatsOutputTools
{
    public static StatsOutputData CreateStatsOutput(
        SummonDef summon,
        int boostedLevel,
        int baseLevel,
        int countMultiplier,
        StatBonusDef? summonerStatBonuses
    )
    {
        var data = new StatsOutputData(DataType.SummonDef);
        // Without a character the result is an empty table, not null.
        if (summon.CharacterId == Proto.CharacterTypeId.None)
            return data;

        if (countMultiplier * summon.Count > 1)
            data.Add(StatType.SummonCount, countMultiplier * summon.Count, General);
        // A level of -1 stands for the summoner's base level. With a base level of 7, a multiplier
        // of 1 and 1 to add, the summon is shown at level 8, before bonuses.
        var shownLevel =
            summon.LevelAdd
            + summon.LevelMultiply * (summon.Level == -1 ? baseLevel : summon.Level)
            + (summonerStatBonuses?.SummonLevelAddAbs ?? 0);
        data.Add(StatType.SummonLevel, shownLevel, General).SetBenefitValue(1);

        var character = NewCharacterAssets.Instance!.GetCharacterDef(summon.CharacterId, "");
        // Keeps the summoner's boost on top of the shown level: boosted 9, base 7 and shown 8 give
        // 10 for the calculations. The summoner's bonuses end here, apart from the levels they
        // added above.
        var scope = new Scope(boostedLevel + shownLevel - baseLevel, shownLevel, null);
        var attack = FindRegularAttack(character);
        var onDeath = character.OnDeathAbility is { } ability
            ? CreateStatsOutput(ability, character, scope.Level, shownLevel, null, false)
            : null;

        // A bomb or a trap is only about what happens when it dies.
        if (attack?.GetPowerDef() is null or { BaseDamage: 0, Healing: 0 } && (character.DeathPower is not null || onDeath is not null))
        {
            data.AddAll(scope.Power(character.DeathPower, showType: false));
            data.AddAll(onDeath);
            return data;
        }

        // Must come before the check for a duration below, since the spell of the attack may bring
        // that row.
        data.AddSummonedCharacter(character, attack, scope);
        // Only the first override is read. A negative multiplier counts as 1, and 0 stops the
        // drain, so that no lifetime is shown.
        var drain =
            character.HealthDrainPercent * (summon.Overrides is [{ HealthDrainMultiplier: >= 0 and var multiplier }, ..] ? multiplier : 1);
        // The drain is the share of health lost per second: 0.05 gives 20 seconds.
        if (drain > 0 && !data.HasValue(StatType.Duration))
            data.AddSeconds(StatType.SummonDuration, 1 / drain);
        // If the death power casts a spell, only that spell is nested, under its own name;
        // otherwise the power's rows are.
        if (!scope.NestSpell(data, character.DeathPower) && scope.Power(character.DeathPower, showType: false) is { } deathPower)
            data.AddNested(deathPower, STS_ON_DEATH);
        if (onDeath is not null)
            data.AddNested(onDeath, LocalizationEntries.EMPTY);
        return data;
    }

    private static void AddSummonedCharacter(this StatsOutputData data, CharacterDef character, AbilityDef? attack, Scope scope)
    {
        var level = scope.Level;
        if (attack?.GetPowerDef() is { } power)
        {
            // The spell's rows go in first and so win over the rates and defences calculated
            // below.
            data.AddAll(scope.CastSpell(power));
            data.AddPositive(StatType.Dps, CalculateScaledDps(attack, level), Whole)
                ?.SetBenefitValue(GetUpgradeBenefit(attack, level, CalculateScaledDps));
            data.AddPositive(StatType.Hps, CalculateScaledHps(attack, level), Whole)
                ?.SetBenefitValue(GetUpgradeBenefit(attack, level, CalculateScaledHps));
        }
        data.Add(StatType.Health, CalculateScaledHitpoints(character, level, null), Whole);
        data.Add(StatType.Defense, CalculateScaledDefense(character, level, null), Whole);
        data.Add(StatType.Protection, CalculateScaledMagicResistance(character, level, null), Whole);
    }

    private static void AddSummonMagic(this StatsOutputData data, SummonMagicDef magic, Scope scope)
    {
        var level = scope.Level;
        var character = NewCharacterAssets.Instance!.GetCharacterDef(
            NewCharacterAssets.CharacterTypeIdConverter(magic.CharacterId),
            magic.CharacterId
        );
        if (magic.CharacterCount > 1)
            data.Add(StatType.SummonCount, Text(General, magic.CharacterCount));
        data.Add(StatType.SummonLevel, scope.DisplayLevel, General).SetBenefitValue(1);
        if (FindRegularAttack(character) is { } attack && attack.GetPowerDef() is not null)
            data.Add(StatType.Dps, CalculateScaledDps(attack, level), Whole)
                .SetBenefitValue(GetUpgradeBenefit(attack, level, CalculateScaledDps), Tenths);
        // Added as text, these rows hold no number: GetValue reads 0 for them and
        // SetBenefitsFromDiff gives them no benefit.
        data.Add(StatType.Health, Text(Whole, CalculateScaledHitpoints(character, level, null)));
        data.Add(StatType.Defense, Text(Whole, CalculateScaledDefense(character, level, null)));
        data.Add(StatType.Protection, Text(Whole, CalculateScaledMagicResistance(character, level, null)));
        if (character.HealthDrainPercent > 0)
            data.AddSeconds(StatType.SummonDuration, 1 / character.HealthDrainPercent);
    }
}
