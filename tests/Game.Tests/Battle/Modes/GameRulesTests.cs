/*
 * Checks the numbers a battle derives from layered settings: world defaults, the campaign's area
 * and level, the level's own JSON and the map. The tests build a small campaign or level config in
 * the BattleSetup, start the battle and read the outcome from the server's mode or from a spawned
 * character. Configured values are chosen so that picking the wrong layer gives a visibly
 * different number.
 */
using LevelData;
using Proto;
using static CombatMaths;

public sealed class GameRulesTests : BattleTest
{
    [Fact]
    public void ALevelAndItsAreaChangeTheBattlesRulesButNotTheWorlds()
    {
        // The area is found through its level: the battle's LevelRef "a:1" matches the
        // FullLevelRef listed here.
        var area = new Campaign.Types.Area { EnemyStatsMultiplier = 1.5f, Levels = { new Campaign.Types.Level { FullLevelRef = "a:1" } } };
        Start(
            new BattleSetup
            {
                Config = new() { Mode = GameplayConfig.Types.GameModeType.Campaign, LevelRef = "a:1" },
                Configuration = new() { Campaign = new() { Pois = { area } } },
                LevelConfig = """{ "GameModeMods": { "GameRules": { "ManaGenerationSpeed": 0.5 } } }""",
            }
        );
        var rules = Battle.Mode.Modifiers;
        var defaults = World.AllGameModes.Defaults;
        // One value comes from the level's JSON (0.5), one is left at its default (10), and the
        // area's 1.5 applies to both the damage and the defence of enemies.
        Assert.Equal(
            (0.5f, 10f, 1.5f, 1.5f),
            (
                rules.GameRules.ManaGenerationSpeed,
                rules.GameRules.ArmorDrainRate,
                rules.EnemyStatsModifier.DamageMultiplier,
                rules.EnemyStatsModifier.DefenseMultiplier
            )
        );
        // The defaults belong to the world, not to this battle. If the merge wrote into them, the
        // changed rules would carry over to battles started later.
        Assert.Equal((0.25f, 1f), (defaults.GameRules!.ManaGenerationSpeed, defaults.EnemyStats!.DamageMultiplier));
    }

    /// <summary>
    /// With level 5 the elite tag gives 5 × 2 + 1 = 11, and boss on top of it 11 × 1.5 = 16.5,
    /// expected as 16. In "x, elite" the space keeps the tag from matching. A tag beats the
    /// encounter, so "elite,encounter_3" stays at 11. The encounter alone takes its first entry,
    /// -9, and the result is held at 1. A spawn in PlayerCrew1 keeps its 5.
    /// </summary>
    [Theory]
    [InlineData("", AiCrew.None, 9)]
    [InlineData("elite,boss", AiCrew.None, 16)]
    [InlineData("x, elite", AiCrew.None, 9)]
    [InlineData("encounter_3", AiCrew.None, 1)]
    [InlineData("elite,encounter_3", AiCrew.PlayerCrew2, 11)]
    [InlineData("elite", AiCrew.PlayerCrew1, 5)]
    public void EnemyLevelsFollowTagsThenEncounterThenLevelThenDefault(string tags, AiCrew crew, int expected)
    {
        var byLevel = new EnemyLevelModification
        {
            Add = 2,
            Tags =
            {
                new LevelModificationTag
                {
                    TagName = "elite",
                    Multiply = 2,
                    Add = 1,
                },
                new LevelModificationTag { TagName = "boss", Multiply = 1.5f },
            },
            Encounters =
            {
                new EncounterLevelModification { Encounter = 3, Add = -9 },
                new EncounterLevelModification { Encounter = 3, Add = 9 },
            },
        };
        // The modifications are listed by difficulty. DifficultyOfLevel is 2, so the second entry
        // applies and the first is left empty.
        var level = new Campaign.Types.Level
        {
            FullLevelRef = "a:1",
            LevelDifficultyModification = { new EnemyLevelModification(), byLevel },
        };
        Start(
            new BattleSetup
            {
                Config = new()
                {
                    Mode = GameplayConfig.Types.GameModeType.Campaign,
                    LevelRef = "a:1",
                    DifficultyOfLevel = 2,
                },
                Configuration = new()
                {
                    Campaign = new() { Pois = { new Campaign.Types.Area { Levels = { level } } } },
                    DynamicMetaGameSetup = new()
                    {
                        Campaign = new()
                        {
                            DefaultEnemyLevelModifications =
                            {
                                new EnemyLevelModification(),
                                new EnemyLevelModification { Multiply = 1.5f, Add = 50 },
                            },
                        },
                    },
                },
            }
        );
        // The default entry would turn 5 into 5 × 1.5 + 50, well above 50. No row expects that, so
        // the level's own entry has to take its place.
        Assert.Equal(expected, Battle.Spawn(TestCharacters.Dummy, 600, 2000, crew: crew, level: 5, tags: tags).Level);
    }

    [Fact]
    public void TimedEscalationsFireOnceAndCountOnlyRunningTime()
    {
        Start(
            new BattleSetup
            {
                LevelConfig =
                    """{ "Escalations": [{ "Seconds": 2, "EffectType": "GlobalAttackModifierAdd", "Value": 0.5 }, { "EffectType": "GlobalAttackModifier", "Value": 2 }] }""",
            }
        );
        Battle.AddClient();
        Battle.Mode.LevelPhase.RequestPhase(LevelPhase.Phase.Intermission);
        // Five seconds of intermission exceed the two that the first escalation waits for. The
        // scale of 2 after one running second comes from the entry without Seconds, so the
        // intermission was not counted.
        Battle.Run(5);
        Battle.Mode.LevelPhase.RequestPhase(LevelPhase.Phase.Running);
        Battle.Run(1);
        Assert.Equal(2, Battle.Mode.Modifiers.GlobalAttackScale);
        Battle.Run(5);
        // 2 + 0.5 after six running seconds: the timed entry has been added once, as a repeat
        // would have pushed the scale higher.
        Assert.Equal(2.5f, Battle.Mode.Modifiers.GlobalAttackScale);
    }

    [Fact]
    public void ATeamWithoutItsOwnSpawnRecordFallsBackToTheMapsEnds()
    {
        ExpectError("Unable to find suitable team spawn info");
        // Giving the first record to another crew leaves HeroesA without one. The spawn point and
        // the destination then fall back to two points at the same x near the two ends of the map.
        Start(new BattleSetup { EditMap = static map => map.teamSpawnInfo[0].Crew = AiCrew.PlayerCrew2 });
        Assert.Equal(
            (new Vec2(600, 200), new Vec2(600, 2900)),
            (Battle.Mode.GetTeamSpawnPoint(TeamId.HeroesA), Battle.Mode.GetTeamDestination(TeamId.HeroesA))
        );
    }
}
