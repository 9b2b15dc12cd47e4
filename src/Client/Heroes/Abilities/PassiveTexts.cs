/*
 * Turns a passive's numbers into display text for one hero. InterpretDescriptionString fills a
 * table of placeholder values for a rank, and GetRelevantPassiveLevelText hands that table to the
 * rank's authored line if there is one. Without such a line it shows the first trigger number that
 * improves between the first two ranks, and failing that DescribeEffect words the rank's stat
 * bonus, power or replaced special ability.
 */
using System.Globalization;
using static CombatMaths;
using static LocalizationEntries;
using static LocalizationGlobals;
using Hero = Proto.Player.Inventory.Types.Hero;

namespace Brightoak.UI;

/// <summary>Puts a passive's numbers into words for one hero. Ranks count from 1.</summary>
internal sealed class PassiveTexts(PassiveDef passive, Hero hero)
{
    /// <summary>
    /// The percent sign in a .NET format multiplies by 100, so callers pass raw fractions: 0.125
    /// reads 12.5%, and 0.2 reads 20% because # drops an empty decimal.
    /// </summary>
    private const string Whole = "{0:0}",
        Tenths = "{0:0.#}",
        Percent = "{0:0.#%}";

    /// <summary>
    /// Worked out once at construction, so a hero whose level changes needs a new instance. Damage,
    /// healing and crit values scale with this level, while the side effect timer and the
    /// before/after comparisons take the raw hero.Level.
    /// </summary>
    private readonly int _level = Init.Instance.MetaGame.GetRarityCorrectedHeroLevel(World.GetHeroDef(hero.Id)!.Rarity, hero.Level);

    /// <summary>
    /// An id found for the rank is looked up on the character and decides the result, even if
    /// GetAction finds nothing; the inline ability is consulted only when the id lookup gives null.
    /// </summary>
    public static AbilityDef? OverridingAbility(PassiveDef passive, int rank, CharacterDef character) =>
        passive.OverriddenSpecialAbilityIds?.ElementAtOrDefault(rank - 1) is { } id
            ? character.GetAction(id)
            : passive.OverriddenSpecialAbilities?.ElementAtOrDefault(rank - 1);

    /// <summary>The named placeholders of the description. One whose list has no entry for the rank is left out.</summary>
    public Dictionary<string, string> InterpretDescriptionString(int rank)
    {
        var i = rank - 1;
        var values = new Dictionary<string, string>
        {
            ["HERO_NAME"] = hero.Id.GetHeroCharacterAsset()?.LocalizedName.GetLocalizedString() ?? "",
        };
        // PutFrom reads list.Length directly, so these trigger lists must not be null, unlike the
        // lists below that are read through a null check.
        PutFrom("T_CHANCE", Percent, passive.TriggerChances);
        PutFrom("T_VALUE", Percent, passive.TriggerValues);
        PutFrom("T_COUNT", Whole, passive.TriggerCounts);
        PutFrom("T_EVERYCOUNT", Whole, passive.TriggerEveryCounts);
        PutFrom("T_COOLDOWN", Tenths, passive.TriggerCooldowns);
        PutFrom("T_SAMETARGETCOUNT", Whole, passive.TriggerSameTargetHitCounts);

        // A rank past the end of the list gives null, and then no STAT_ placeholder is written.
        if (passive.StatBonuses?.ElementAtOrDefault(i) is { } bonus)
        {
            PutStat("DMG", bonus.DamageAbs, bonus.DamagePercent);
            PutStat("HEA", bonus.HealingAbs, bonus.HealingPercent);
            PutStat("DEF", bonus.DefenseAbs, bonus.DefensePercent);
            PutStat("HP", bonus.HitpointsAbs, bonus.HitpointsPercent);
            PutStat("CRTDMG", bonus.CriticalDamageAbs, bonus.CriticalDamagePercent);
            PutStat("CRTHEA", bonus.CriticalHealingAbs, bonus.CriticalHealingPercent);
            PutStat("CRTRATE", bonus.CriticalRateAbs, bonus.CriticalRatePercent);
            Put("STAT_CRTRST_PCT", Percent, bonus.CriticalResistancePercent);
            Put("STAT_AREA_PCT", Percent, bonus.AbilityAreaSizePercent);
        }

        if (passive.PowerDefs?.ElementAtOrDefault(i) is { } power)
        {
            values["SIDEEFFECT_TYPE"] = GetLocalizedKey(power.SideEffectId).GetLocalizedString();
            Put("SIDEEFFECT_TIME", Tenths, CalculateSideEffectTimer(hero.Level, null, power));
            Put("PWR_CHARGE", Percent, power.DirectChargeGain);
            Put("PWR_DMG", Whole, CalculateScaledDamage(power, _level));
            Put("PWR_HEAL", Whole, CalculateScaledHealing(power, _level));
            Put("PWR_CRTDMG", Whole, CalculateScaledCritDamageMultiplier(power, _level));
            Put("PWR_CRTRATE", Tenths, CalculateScaledCritChance(power, _level));
        }

        // Runs after the PowerDefs block and writes the same two names, so a value found here
        // replaces the one set above, and with several powers the last one stays. A power that
        // both heals and hurts counts as healing only.
        foreach (var abilityPower in passive.PassiveAbilities?.ElementAtOrDefault(i)?.GetAllPowerDefs() ?? [])
        {
            if (abilityPower?.Healing > 0)
                Put("PWR_HEAL", Whole, CalculateScaledHealing(abilityPower, _level));
            else if (abilityPower?.BaseDamage > 0)
                Put("PWR_DMG", Whole, CalculateScaledDamage(abilityPower, _level));
        }
        return values;

        // Assigning through the indexer overwrites an existing name instead of throwing, which the
        // loop above needs. The invariant culture keeps the decimal point the same on every
        // device.
        void Put(string name, string format, object? value) => values[name] = string.Format(CultureInfo.InvariantCulture, format, value);

        void PutFrom<T>(string name, string format, T[] list)
        {
            // Guards only the upper end, so the rank must be at least 1: rank 0 would index at -1.
            if (i < list.Length)
                Put(name, format, list[i]);
        }

        // A flat 30 and a fraction of 0.05 for DMG give STAT_DMG_ABS "30" and STAT_DMG_PCT "5%".
        // Zeros are written too, as "0" and "0%".
        void PutStat(string name, float flat, float fraction)
        {
            Put($"STAT_{name}_ABS", Whole, flat);
            Put($"STAT_{name}_PCT", Percent, fraction);
        }
    }

    /// <summary>The authored line of a rank; else whatever improves from rank to rank; else the rank's effect.</summary>
    public string GetRelevantPassiveLevelText(int rank)
    {
        var i = rank - 1;
        // The first matching case wins, so the order of the tests is their priority. Ranks 1 and 2
        // decide which number is worth showing, but the number shown is that of the requested
        // rank. Chances and values are multiplied by 100 here because they go in as plain
        // arguments, without the Percent format.
        var key =
            passive.LevelDescriptions?.ElementAtOrDefault(i) is { } authored
                ? AppTexts.MetaGame(authored).CopyWithArguments(InterpretDescriptionString(rank))
            : Rises(passive.TriggerCounts) ? UI_TRIGGER_TIMES.CopyWithArguments(passive.TriggerCounts[i])
            : Falls(passive.TriggerEveryCounts) ? UI_TRIGGER_EVERY_TIMES.CopyWithArguments(passive.TriggerEveryCounts[i])
            : Falls(passive.TriggerSameTargetHitCounts)
                ? UI_TRIGGER_SAME_TARGET_COUNT.CopyWithArguments(passive.TriggerSameTargetHitCounts[i])
            : Falls(passive.TriggerCooldowns) ? UI_TRIGGER_COOLDOWN.CopyWithArguments(passive.TriggerCooldowns[i])
            : Falls(passive.ContinuousTriggerTickTimes) ? UI_TRIGGER_COOLDOWN.CopyWithArguments(passive.ContinuousTriggerTickTimes[i])
            : Rises(passive.TriggerChances) ? UI_TRIGGER_CHANCE.CopyWithArguments(passive.TriggerChances[i] * 100)
            : Rises(passive.TriggerValues) ? UI_TRIGGER_THRESHOLD.CopyWithArguments(passive.TriggerValues[i] * 100)
            : null;
        // Trimming comes first so that the last line break does not turn into a dangling comma:
        // "A\nB\n" becomes "A, B".
        return key?.GetLocalizedString() ?? DescribeEffect(rank).TrimEnd().Replace("\n", ", ");

        // Needs at least two entries and one for this rank, then compares only the first two. At
        // rank 3, [1, 2, 2] rises but [1, 1, 2] does not.
        bool Rises<T>(T[] list)
            where T : IComparable<T> => list.Length > Math.Max(1, i) && list[0].CompareTo(list[1]) < 0;

        // The same test downwards. Cooldowns [10, 8] fall, so rank 2 shows 8; at rank 3 the length
        // 2 is not above 2, and the next case is tried.
        bool Falls<T>(T[] list)
            where T : IComparable<T> => list.Length > Math.Max(1, i) && list[0].CompareTo(list[1]) > 0;
    }

    private string DescribeEffect(int rank)
    {
        if (passive.StatBonuses?.ElementAtOrDefault(rank - 1) is { } bonus)
            return StatsOutputTools.CreateString(bonus);
        // The passive's own power goes before that of its abilities, which is looked up only if
        // the first is null.
        if (
            (passive.PowerDefs?.ElementAtOrDefault(rank - 1) ?? passive.PassiveAbilities?.ElementAtOrDefault(rank - 1)?.GetPowerDef()) is
            { } power
        )
            return StatsOutputTools.CreateString(power, _level, 1, false, false);

        var character = hero.Id.GetCharacterDef()!;
        return
            character.SpecialAbility?.GetPowerDef() is { } before && OverridingAbility(passive, rank, character)?.GetPowerDef() is { } after
            ? GetOverridenSpecialAbilityText(before, after)
            : "Unable to parse passive";
    }

    /// <summary>
    /// Compares the powers first and goes down to the spells behind them only if that comparison
    /// comes out empty.
    /// </summary>
    private string GetOverridenSpecialAbilityText(PowerDef before, PowerDef after)
    {
        var text = StatsOutputTools.CreateStatsOutput(before, after, hero.Level).ToString();
        if (text != "" || before.SpellId.GetSpellAssetDef() is not { } oldSpell || after.SpellId.GetSpellAssetDef() is not { } newSpell)
            return text;
        if (oldSpell == newSpell)
            return "Unable to parse special override passive";

        // The spells' own powers are compared before the spells themselves, which are the last
        // resort when the powers are missing or show no difference.
        if (oldSpell.GetPowerDef() is { } oldPower && newSpell.GetPowerDef() is { } newPower)
            text = StatsOutputTools.CreateStatsOutput(oldPower, newPower, hero.Level).ToString();
        return text != "" ? text : StatsOutputTools.CreateStatsOutput(oldSpell, newSpell).ToString();
    }
}
