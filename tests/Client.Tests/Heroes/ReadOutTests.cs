/*
 * Runs the stat and passive read-outs over the game's own definitions and over small hand-made
 * ones, and checks the text a player would read. The sweeping tests gather strings through
 * AllTexts and PassiveLines and match them against signs of broken formatting, or compare the
 * numbers in a line with the values in the definition. The table tests pin exact strings for
 * values and gains. Tests that read World, Player or the menu scene call Start first, because
 * those are looked up from the running client.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Brightoak.UI;
using CharacterAssets;
using Proto;
using static StatsOutputTools;
using static StatsOutputTools.StatsOutputData;

public class ReadOutTests : AppTest
{
    [Fact]
    public void EverythingAuthoredReadsAsCleanText()
    {
        Start();
        var assets = NewCharacterAssets.Instance!;
        List<string> texts = [];
        // Takes the two lowest levels and the cap, so that formulas which divide by or scale with
        // the level are tried at both ends.
        foreach (var level in (int[])[0, 1, Player.MetaGameSetup.LevelCaps.MaxHeroLevel])
        {
            // Spells that have an asset but no definition in World are left out, since the
            // read-out is built from the definition.
            foreach (var spell in assets.AllSpellAssets.Where(spell => World.GetSpellDef(spell.Def.Id) is not null))
                texts.AddRange(AllTexts(CreateStatsOutput(spell.Def, level, level, null, null, false)));
            foreach (var id in World.GetAllHeroIds())
            {
                var def = id.GetCharacterDef()!;
                texts.AddRange(AllTexts(CreateStatsOutput(def, id, level, null)));
                // Actions may be null, in which case only the special ability is read.
                foreach (var ability in (def.Actions ?? []).Append(def.SpecialAbility!))
                    texts.AddRange(AllTexts(CreateStatsOutput(ability, def, level, level, null, true)));
                texts.AddRange(PassiveLines(InspectModalTools.CreateHero(id, level)));
            }
        }
        foreach (var gear in World.GearItems.Gear)
            texts.AddRange(AllTexts(CreateStatsOutput(gear.GetTotalBonuses(), gear.Bonuses)));

        // Braces betray a placeholder that was never filled, and four decimals a number that was
        // never rounded: "0.1234" fails while "0.123" passes. Distinct keeps a text shared by many
        // heroes from being matched again and again.
        Assert.All(texts.Distinct(), text => Assert.DoesNotMatch(@"[{}∞]|NaN|Infinity|Unable|No translation|\d\.\d{4}", text));
    }

    [Fact]
    public void SkillLinesNameTheNumbersOfTheirRankAndLevel()
    {
        Start();
        foreach (var id in World.GetAllHeroIds())
        foreach (var level in (int[])[1, 10])
        {
            var hero = InspectModalTools.CreateHero(id, level);
            // Healing and damage scale with this rarity-corrected level, while the side effect
            // timer takes the plain one, so NumbersOf needs both.
            var corrected = Player.MetaGame.GetRarityCorrectedHeroLevel(World.GetHeroDef(id)!.Rarity, level);
            foreach (var passive in World.GetHeroDef(id)!.Passives.Select(skill => World.GetPassiveDef(skill)!))
                for (var rank = 1; rank <= PassiveRanks.Count(passive.Id); rank++)
                {
                    var line = new PassiveTexts(passive, hero).GetRelevantPassiveLevelText(rank);
                    // Ranks count from 1 but the definition's arrays from 0, hence rank - 1.
                    // Rounding to one decimal brings the raw values to the precision of the text,
                    // so 7.46 in the data matches "7.5" in the line.
                    var inForce = NumbersOf(passive, rank - 1, corrected, level).Select(number => MathF.Round(number, 1)).ToList();
                    // The check runs one way: each number in the line must come from this rank,
                    // but a value missing from the line is no failure. The pattern takes no sign,
                    // so "+15%" is compared as 15. Parsing is culture-invariant, so the point is
                    // read as a decimal point on any machine.
                    Assert.All(
                        Regex.Matches(line, @"\d+(\.\d+)?"),
                        number => Assert.Contains(float.Parse(number.Value, CultureInfo.InvariantCulture), inForce)
                    );
                }
        }

        // Yields the values a line may name for index i. ElementAtOrDefault gives 0 beyond the end
        // of an array, so short arrays do not throw. Chances, charge gain and bonuses are stored
        // as fractions and multiplied by 100, so 0.25 is compared as 25.
        static IEnumerable<float> NumbersOf(PassiveDef passive, int i, int corrected, int level)
        {
            foreach (var list in (float[][])[passive.TriggerCooldowns, passive.ContinuousTriggerTickTimes])
                yield return list.ElementAtOrDefault(i);
            yield return passive.TriggerCounts.ElementAtOrDefault(i);
            yield return 100 * passive.TriggerChances.ElementAtOrDefault(i);
            if (passive.PowerDefs?.ElementAtOrDefault(i) is { } power)
            {
                yield return MathF.Round(CombatMaths.CalculateScaledHealing(power, corrected));
                yield return MathF.Round(CombatMaths.CalculateScaledDamage(power, corrected));
                yield return CombatMaths.CalculateSideEffectTimer(level, null, power);
                yield return 100 * power.DirectChargeGain;
            }
            // Reflection picks up the public float fields, so a bonus field added later is covered
            // without a change here.
            if (passive.StatBonuses?.ElementAtOrDefault(i) is { } bonus)
                foreach (var field in typeof(StatBonusDef).GetFields().Where(field => field.FieldType == typeof(float)))
                    yield return 100 * (float)field.GetValue(bonus)!;
        }
    }

    [Fact]
    public void NumbersAndGainsAreRoundedForReading()
    {
        Start();
        var stun = new PowerDef { SideEffectId = CombatMaths.SideEffectId.Stunned, SideEffectTimer = 2 };
        // Four triggers of 50 damage, 0.5 seconds apart, give the expected 50 / 0.5 = 100 damage
        // per second and 4 × 0.5 = 2 seconds.
        var ticking = new SpellDef
        {
            Periodic = new()
            {
                Power = new() { BaseDamage = 50 },
                Phase = 0.5f,
                Triggers = 4,
            },
        };
        // Here a target is hit only once, so the four triggers reach new targets: 3 × 4 = 12 in
        // the Targets row.
        var once = new SpellDef
        {
            RangeFilter = CombatMaths.AreaCategory.Small,
            TargetCap = 3,
            Periodic = new()
            {
                Power = new() { BaseDamage = 50 },
                Phase = 0.5f,
                Triggers = 4,
                OnlyDamageOnce = true,
            },
        };
        (StatsOutputData Data, StatType Row, string Value, string? Gain)[] cases =
        [
            (CreateStatsOutput(new PowerDef { BaseDamage = 100 }, 1, 1, false, false), StatType.Damage, "100", "7"),
            (CreateStatsOutput(new PowerDef { BaseDamage = 10 }, 1, 1, false, true), StatType.DamagePerHit, "10", "0.7"),
            (CreateStatsOutputForSideEffects(stun, 5, 5, 0.5f, 1, 1, null)!, StatType.SideEffect, "Stunned for 4s", null),
            (CreateStatsOutput(ticking, 1, 1, null, null, false), StatType.Dps, "100", "7.2"),
            (CreateStatsOutput(ticking, 1, 1, null, null, false), StatType.Duration, "2s", null),
            (CreateStatsOutput(once, 1, 1, null, null, false), StatType.Targets, "12", null),
            (
                CreateStatsOutput(new StatBonusDef { DamagePercent = 0.15f }, new StatBonusDef { DamagePercent = 0.05f }),
                StatType.Damage,
                "+15%",
                "+5%"
            ),
            (CreateStatsOutput(new StatBonusDef { AbilityAreaSizePercent = 0.15f }, null), StatType.AreaIncrease, "15%", null),
            (
                CreateStatsOutput(
                    new SummonDef
                    {
                        CharacterId = CharacterTypeId.Otho,
                        Level = -1,
                        LevelMultiply = 1,
                        LevelAdd = 2,
                    },
                    9,
                    5,
                    1,
                    null
                ),
                StatType.SummonLevel,
                "7",
                "1"
            ),
        ];
        // A null gain in the table means that the row must have no benefit at all. For the summon,
        // the expected level 7 is 5 × 1 + 2, so the 5 counts and not the 9.
        foreach (var (data, row, value, gain) in cases)
        {
            var pair = data.GetStatPair(row)!;
            Assert.Equal(
                (value, gain),
                (pair.Value.GetLocalizedString(), pair.BenefitValue.HasValue ? pair.BenefitValue.GetLocalizedString() : null)
            );
        }
    }

    /// <summary>
    /// Values are rounded before they are subtracted: 2.02 and 2.06 show as 2 and 2.1, a gain of
    /// 0.1. When both round alike, the raw benefit is shown in its own format, so 10 and 10.4 give
    /// "0.4". If that too rounds to zero, as 0.04 does, there is no gain.
    /// </summary>
    [Theory]
    [InlineData("{0:0}", 105.6f, 7.6f, "7")] // 106 and 113
    [InlineData("{0:0}", 14.6f, 1.1f, "1")]
    [InlineData("{0:0.#}", 10.56f, 0.78f, "0.7")] // 10.6 and 11.3
    [InlineData("{0:0}", 10, 0.4f, "0.4")]
    [InlineData("{0:0.#}", 2.02f, 0.04f, "0.1")]
    [InlineData("{0:0.#}", 2.06f, 0.04f, null)]
    public void AGainIsTheDifferenceOfTheShownValues(string format, float value, float benefit, string? gain)
    {
        var pair = new StatsPair(StatType.Damage, format, value);
        pair.SetBenefitValue(benefit, "{0:0.#}");
        Assert.Equal(gain, pair.ShownBenefit is { HasValue: true } shown ? shown.GetLocalizedString() : null);
    }

    [Fact]
    public void ACardThatLevelsUpShowsAlsoASmallGain()
    {
        Start();
        // One row serves both passes, so the second Setup has to replace the labels of the first.
        var row = MainMenuScene.Instance!.Object.Rect.Widget<CardStatItem>();
        foreach (var (damage, gain) in new[] { (10, "+0.7"), (105, "+8") })
        {
            row.Setup(StatType.Damage, CreateStatsOutput(new PowerDef { BaseDamage = damage }, 1, 1, false, false), showUpgrade: true);
            Assert.Contains(gain, PartsOf<Label>(row).Select(static label => label.Text));
        }
    }

    [Fact]
    public void ADiffKeepsOnlyGainsAndTheirOwnFormat()
    {
        Start();
        var now = CreateStatsOutput(
            new PowerDef
            {
                BaseDamage = 100,
                SideEffectId = CombatMaths.SideEffectId.Stunned,
                SideEffectTimer = 2,
            },
            1,
            1,
            false,
            false
        );

        // The same 100 damage has a gain of 7 from its level in the table above, so the diff must
        // also clear a gain that is already there. Damage falls from 100 to 90 and loses it; the
        // stun grows from 2 to 3.5 seconds and gains 1.5.
        now.SetBenefitsFromDiff(
            CreateStatsOutput(
                new PowerDef
                {
                    BaseDamage = 90,
                    SideEffectId = CombatMaths.SideEffectId.Stunned,
                    SideEffectTimer = 3.5f,
                },
                1,
                1,
                false,
                false
            )
        );

        Assert.False(now.GetStatPair(StatType.Damage)!.BenefitValue.HasValue);
        Assert.Equal("1.5s", now.GetStatPair(StatType.SideEffect)!.BenefitValue.GetLocalizedString());
    }

    /// <summary>
    /// Recurses into nested data, so the texts of a summon or power inside another read-out are
    /// checked as well. Gains are added separately, and only where a value exists to be formatted.
    /// </summary>
    private static IEnumerable<string> AllTexts(StatsOutputData data) =>
        [
            data.ToString(),
            .. data.StatValues.Values.Where(pair => pair.BenefitValue.HasValue).Select(pair => pair.BenefitValue.GetLocalizedString()),
            .. data.NestedData.SelectMany(AllTexts),
        ];

    /// <summary>
    /// Gives two texts for each rank, the level line and the description with its arguments filled
    /// in. Ranks run from 1 up to and including the count.
    /// </summary>
    private static IEnumerable<string> PassiveLines(Proto.Player.Inventory.Types.Hero hero)
    {
        foreach (var id in World.GetHeroDef(hero.Id)!.Passives)
        {
            var passive = World.GetPassiveDef(id)!;
            var texts = new PassiveTexts(passive, hero);
            for (var rank = 1; rank <= PassiveRanks.Count(id); rank++)
            {
                yield return texts.GetRelevantPassiveLevelText(rank);
                yield return new LocalizationGlobals.LocalizedKey(
                    "MetaGameTexts",
                    passive.LocalizedDescription,
                    texts.InterpretDescriptionString(rank)
                ).GetLocalizedString();
            }
        }
    }
}
