/*
 * Checks the numbers that characters derive from their definitions, level, bonuses, side effects,
 * gear and map modifiers. The first test collects many stats in one table of actual and expected
 * values, the second reads the effect of gear on hero and client, and the third draws critical
 * hits. Definitions and gear are registered before Start creates the battle. Enemy needs a started
 * battle, and spawns a fresh level 1 dummy per call, so that bonuses and side effects put on one
 * row's dummy do not reach the next.
 */
using LevelData;
using Proto;
using static CombatMaths.SideEffectId;
using GearId = Proto.GearPiece.Types.GearId;

public class CharacterStatTests : BattleTest
{
    private const string Stats = """ "Health": 1000, "Defense": 100, "MagicalResistance": 50, "CriticalResistance": 0.3 """;

    /// <summary>
    /// A base damage of 100 and a healing of 40 let the percentages be read straight from the
    /// expected values.
    /// </summary>
    private static readonly PowerDef s_power = new() { BaseDamage = 100, Healing = 40 };

    // Ten levels multiply a stat by 1.072^10 = 2.00423.
    [Fact]
    public void Stats_follow_level_bonuses_side_effects_and_enemy_modifiers()
    {
        Define(TestCharacters.Hero, Stats);
        Define(TestCharacters.Dummy, Stats);
        // Level 11 is ten levels above the first, hence the growth factor of 2.00423. The enemy
        // multipliers must leave the hero alone: his attack and defence are expected at 200.423,
        // with growth only.
        Start(
            new()
            {
                HeroLevel = 11,
                LevelConfig =
                    """{ "GameModeMods": { "GameRules": { "HeroMaxHealthMultiplier": 1.5 }, "EnemyStats": { "DamageMultiplier": 2, "DefenseMultiplier": 3 } } }""",
            }
        );
        var hero = Battle.Hero;
        // Percentages count before flat amounts, and the enemy multiplier comes after both. Health
        // is 1000 * 1.5 + 20 = 1520, attack (100 * 1.1 + 5) * 2 = 230, defence (100 * 1.2 + 7) * 3
        // = 381. Healing has no enemy multiplier: 40 * 1.25 + 3 = 53.
        var bonus = new StatBonusDef
        {
            HitpointsPercent = 0.5f,
            HitpointsAbs = 20,
            DamagePercent = 0.1f,
            DamageAbs = 5,
            DefensePercent = 0.2f,
            DefenseAbs = 7,
            HealingPercent = 0.25f,
            HealingAbs = 3,
        };
        // The map multiplier covers the flat bonus too: 1520 * 3 = 4560. The override replaces the
        // defined critical resistance of 0.3 before the bonus is added, so 0.9 + 0.2 would be 1.1
        // and is cut to 1.
        var modified = new EntityStatsModificationDef
        {
            multipliers = new() { maxHitpointsMultiplier = 3 },
            overrides = new() { criticalResistanceOverride = 0.9f },
        };

        (string Name, float Actual, float Expected)[] rows =
        [
            ("hero health", hero.MaxHitpoints, 2004 * 1.5f),
            ("hero attack", Attack(hero), 200.423f),
            ("hero defence", hero.CalculateDefense(false), 200.423f),
            (
                "health of all level parts",
                With(
                    new CharacterLevel
                    {
                        BaseLevel = 4,
                        AddFromRarity = 3,
                        AddFromGameMode = -1,
                        AddFromSecretBoost = 5,
                    }
                ).MaxHitpoints,
                2004
            ),
            ("health below level 1", With(new CharacterLevel { AddFromGameMode = -5 }).MaxHitpoints, 1000),
            ("health with bonus", Enemy(bonus).MaxHitpoints, 1520),
            ("health with bonus and map multiplier", Enemy(bonus, modified).MaxHitpoints, 4560),
            ("health left to a wounded giant that grows", WoundedGiant().Hitpoints, 450_000),
            ("enemy attack", Attack(Enemy()), 200),
            ("attack with bonus", Attack(Enemy(bonus)), 230),
            ("no flat bonus without damage", Enemy(bonus).CalculateAttack(new PowerDef(), 1, default), 0),
            ("enraged", Attack(Enemy().Under(Enraged)), 400),
            ("weakened after enraged, then chilled", Attack(Enemy(bonus).Under(Enraged | Weakened | Chilled)), (230 - 5) * 0.8f * 0.8f * 2),
            ("weakened below zero", Enemy().Under(Weakened).CalculateAttack(new PowerDef { BaseDamage = 3 }, 1, default), 0),
            ("healing with bonus", Enemy(bonus).CalculateHealing(s_power, 1, default), 53),
            ("cursed healing", Enemy().Under(HealingCurse).CalculateHealingReceivedMultiplier(false), 0),
            ("defence with bonus", Enemy(bonus).CalculateDefense(false), 381),
            ("fortitude cannot be ignored", Enemy().Under(Fortitude).CalculateDefense(true), 360),
            ("magical defence", Enemy().CalculateMagicalDefense(false, false), 150),
            ("critical resistance", Enemy(new() { CriticalResistancePercent = 0.2f }).CalculateCriticalResistance(), 0.5f),
            ("critical resistance is capped", Enemy(new() { CriticalResistancePercent = 0.2f }, modified).CalculateCriticalResistance(), 1),
            ("damage received", Enemy().Under(Vulnerable | Trapped).CalculateDamageReceivedMultiplier(false), 1.65f),
            ("walking", Enemy().Under(Dazed | Slowed).CalculateWalkSpeed(), 22.5f),
            ("attack speed", Enemy().Under(Dazed | Enraged).CalculateAttackSpeedMultiplier(false), 1),
            ("survivability", Enemy().CalculateSurvivability(), 1644.776f),
        ];
        // In the row with three side effects, 230 is not the enemy attack with its multiplier but
        // 115 doubled by Enraged. Then 5 is taken off, 0.8 applies twice, and the enemy multiplier
        // of 2 comes last, which makes 288. The flat 5 belongs to Weakened and is taken off before
        // that multiplier: a base damage of 3 ends at 0, whereas 3 * 2 - 5 would leave something.
        Assert.All(rows, static row => Assert.Equal(row.Expected, row.Actual, 0.01f));

        static float Attack(CharacterGo character) => character.CalculateAttack(s_power, character.Level, default);

        // Hit points beyond 100,000 are counted more finely.
        CharacterGo WoundedGiant()
        {
            // The same definition object is changed after the spawn, and RescaleHealth must keep
            // the fraction: 300,000 of 600,000 becomes 450,000 of 900,000.
            var size = new EntityStatsModificationDef { multipliers = new() { maxHitpointsMultiplier = 600 } };
            var giant = Enemy(modifications: size);
            giant.SetHitpointsFraction(0.5f, "test");
            size.multipliers.maxHitpointsMultiplier = 900;
            giant.Health.RescaleHealth();
            return giant;
        }

        // The parts of a level are summed, 4 + 3 - 1 + 5 = 11, and a sum below 1 counts as level
        // 1.
        CharacterGo With(CharacterLevel level)
        {
            var enemy = Enemy();
            enemy.ChangeCharacterLevel(level);
            return enemy;
        }
    }

    /// <summary>
    /// The Fire mark matches the hero's element and counts as level 2 + 1, which gives 30 health.
    /// The Water marks count as 3 + 1 and give 4 health and 4 * 4 = 16 defence. The two Water marks
    /// are one member of the set, so two members are present and the bonus for three stays locked.
    /// Of the two unlocked bonuses the better one counts alone: 1000 * 1.5, not 1000 * 1.6.
    /// </summary>
    [Fact]
    public void Gear_counts_per_level_with_one_more_for_its_element_and_gives_the_best_bonus_of_its_set()
    {
        Catalogue.AddReady(
            "World/gear",
            """
            {
              "Gear": [
                { "Id": "DefenseMarkOfHealth", "ElementalType": "Fire", "Bonuses": { "HitpointsAbs": 10 } },
                { "Id": "DefenseMarkOfToughness", "ElementalType": "Water", "Bonuses": { "HitpointsAbs": 1 }, "SecondaryBonuses": { "DefenseAbs": 4 } },
                { "Id": "MagicMarkOfProtection" }
              ],
              "GearSets": [{
                "Id": "MarksOfHealth", "Members": ["DefenseMarkOfHealth", "DefenseMarkOfToughness", "MagicMarkOfProtection"],
                "Bonuses": [
                  { "UnlockRequirement": 1, "StatBonus": { "HitpointsPercent": 0.1 } },
                  { "UnlockRequirement": 2, "StatBonus": { "HitpointsPercent": 0.5 } },
                  { "UnlockRequirement": 3, "StatBonus": { "HitpointsPercent": 9 } }
                ]
              }]
            }
            """
        );
        (GearId Id, int Level)[] gear =
        [
            (GearId.DefenseMarkOfHealth, 2),
            (GearId.DefenseMarkOfToughness, 3),
            (GearId.DefenseMarkOfToughness, 1),
        ];
        Start(
            new()
            {
                Configuration = new()
                {
                    Heroes = new()
                    {
                        Heroes_ =
                        {
                            new Proto.Config.Hero { Id = TestCharacters.Hero, ElementalType = ElementalType.Fire },
                        },
                    },
                },
                EditStartArgs = args =>
                    args.Players[0]
                        .Inventory.Heroes[0]
                        .Gear.Add(
                            gear.Select(static piece => new Proto.Player.Inventory.Types.GearPieceData
                            {
                                Id = piece.Id,
                                Level = piece.Level,
                            })
                        ),
            }
        );

        Assert.Equal(1500 + 30 + 4, Battle.Hero.Hitpoints);
        Assert.Equal(16, Battle.Hero.CalculateDefense(false));
        // The client's copy has to arrive at the same maximum as the server.
        Assert.Equal(1534, Battle.AddClient().Find(Battle.Hero)!.MaxHitpoints);
    }

    [Fact]
    public void Critical_hits_are_spread_evenly()
    {
        var enemy = Start().Spawn(TestCharacters.Melee, 600, 2500, AiMode.Coma);
        var power = new PowerDef
        {
            BaseDamage = 1,
            CriticalRate = 0.2f,
            CanLandCriticalHit = true,
        };
        // The list holds the indices of the draws that were critical. ToList is needed because a
        // lazy query would draw again at each of the enumerations below.
        var hits = Enumerable.Range(0, 1000).Where(_ => enemy.LogAndCheckForCriticalHit(power, 1)).ToList();

        // Independent draws at a rate of 0.2 have a standard deviation of about 12.6 hits in 1000,
        // so they would often leave this range. They would also give neighbouring hits, which the
        // gap of at least 3 forbids.
        Assert.InRange(hits.Count, 190, 210);
        Assert.All(hits.Zip(hits.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 3, 10));
    }

    private CharacterGo Enemy(StatBonusDef? bonus = null, EntityStatsModificationDef? modifications = null)
    {
        var enemy = Battle.Spawn(
            new Entity
            {
                type = TestCharacters.Dummy.ToString(),
                x = 600,
                y = 2500,
                level = 1,
                mode = AiMode.Coma,
                statsModifications = modifications,
            }
        );
        // The bonus comes after the spawn, so the dummy's health has to follow a change made while
        // it is alive.
        if (bonus is not null)
            enemy.ApplyPassiveStatBonus(bonus, StatBonusComponent.StatBonusCondition.Always, true);
        return enemy;
    }
}
