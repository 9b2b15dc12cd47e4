/*
 * Compares the numbers written in certain texts with the rule values that they explain. Run pairs
 * a text's table and entry with the numbers it should name, taken from the configuration,
 * constants and one map's JSON, and NumbersIn reads the numbers from the text itself. Both
 * sequences must agree in order and length, so a text that swaps two numbers is reported too.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Brightoak.Content.Configuration;
using Brightoak.Rules;
using static LocalizationEntries;

namespace Brightoak.Content.Validation;

/// <summary>Texts that explain a rule in plain words name the numbers that are in force.</summary>
internal static partial class NumberCheck
{
    /// <summary>The word for each number is at its index. "One" is left out, because it mostly means "a".</summary>
    private static readonly string[] s_words =
    [
        "",
        "",
        "two",
        "three",
        "four",
        "five",
        "six",
        "seven",
        "eight",
        "nine",
        "ten",
        "eleven",
        "twelve",
    ];

    [GeneratedRegex(@"\d+|[A-Za-z]+")]
    private static partial Regex Word { get; }

    public static IEnumerable<Problem> Run(WorldSnapshot world)
    {
        var passives = world.Config.DynamicMetaGameSetup.PassiveRules;
        // The startTime read from here is divided by 60 in whole numbers, so 150 has to appear as
        // 2 in the text.
        var waves = AuthoredJson.Read($"Levels/{MapIds.Waves}.json").GetProperty("Rules").GetProperty("WaveChallengeLevelDef");
        (string Table, string Entry, int[] Numbers)[] rules =
        [
            (LOC_ALMANAC_TEXTS, "passives_1", [.. passives.HeroLevelRequirements, passives.MaxLevel]),
            (LOC_GENERAL_TEXTS, "ui:set_clan_message", [world.Config.ClanRules.ClanMessageExpirationHours]),
            (LOC_ALMANAC_TEXTS, "gear_1", [Roster.GearSlots]),
            (LOC_ALMANAC_TEXTS, "souls_1", [PlayerRules.RegularDungeonFloors]),
            (LOC_GENERAL_TEXTS, "ui:deeper_dungeon_subtitle", [PlayerRules.RegularDungeonFloors]),
            (LOC_ALMANAC_TEXTS, "elements_1", [Roster.Heroes.Select(hero => hero.Element).Distinct().Count()]),
            (LOC_ALMANAC_TEXTS, "elements_2", [CombatMaths.ElementalEnhancementStrong, CombatMaths.ElementalEnhancementSuperior]),
            (LOC_GENERAL_TEXTS, "hint:elements", [CombatMaths.ElementalEnhancementStrong, CombatMaths.ElementalEnhancementSuperior]),
            (LOC_GENERAL_TEXTS, "ui:wave_attack_rules", [waves.GetProperty("startTime").GetInt32() / 60]),
        ];
        // A missing entry reads as an empty text, which names no numbers and so is reported like a
        // wrong one.
        return from rule in rules
            let text = world.Files.Texts[rule.Table].GetValueOrDefault(rule.Entry, "")
            where !NumbersIn(text).SequenceEqual(rule.Numbers)
            select new Problem($"texts.{rule.Table}[{rule.Entry}]", $"should name the numbers {string.Join(", ", rule.Numbers)}");
    }

    /// <summary>
    /// Digits and letters match separately, so "level10" gives 10, and "1.5" gives 1 and 5. A zero,
    /// a word that is not in s_words and digits too long for an int come out as 0 or -1 and are
    /// dropped.
    /// </summary>
    private static IEnumerable<int> NumbersIn(string text) =>
        Word.Matches(text)
            .Select(word =>
                int.TryParse(word.Value, CultureInfo.InvariantCulture, out var number)
                    ? number
                    : Array.IndexOf(s_words, word.Value.ToLowerInvariant())
            )
            .Where(number => number > 0);
}
