/*
 * Checks which enemies appear, at what level, and when a floor or wave counts as finished. Tests
 * take a mode's config from ConfigOf, set its floor parameters, place enemies or a box on the map,
 * and start the battle. They then hurt and kill characters directly, so that progress does not
 * depend on how a fight goes. The wave tests all go through StartWaves, which joins the shared
 * Waves text with a sequence of wave ids.
 */
using LevelData;
using static CombatMaths;
using static Proto.GameplayConfig.Types.GameModeType;

/// <summary>The modes whose enemies grow with a floor number: magic tower, wave challenge and dungeon.</summary>
public sealed class FloorModeTests : ModeTest
{
    /// <summary>
    /// A fragment of JSON and not a whole object: StartWaves inserts it into the level definition,
    /// and the sequences refer to its ids. The three waves differ in what lets the next one come:
    /// health left, elapsed time, or neither.
    /// </summary>
    private const string Waves = """
        "FloorDifficultyDecrease": [1], "Waves": [
          { "id": "early", "doneAtHealthPctLeft": 40, "spawns": [
            { "character": "Golem", "KillBonus": { "Bonus": "GiveHealth", "Value": 0.1 } }, { "character": "Golem", "count": 2, "timeDelaySec": 2 }] },
          { "id": "late", "doneAfterTime": 20, "spawns": [{ "character": "Golem", "level": 2 }] },
          { "id": "splitting", "spawns": [{ "character": "Goblin" }] }]
        """;

    [Fact]
    public void TheTowerHealsTheHeroesBetweenFloorsAndDrawsEachFloorByItsDifficulty()
    {
        var config = ConfigOf(MagicTower);
        config.ParamsMagicTower = new() { Floor = 8 };
        Start(
            new BattleSetup
            {
                Config = config,
                Heroes = [TestCharacters.Hero, TestCharacters.Dummy],
                LevelConfig =
                    """{ "MagicTowerLevelDef": { "EasyLevelsTags": ["easy"], "MediumLevelsTags": ["medium"], "HardLevelsTags": ["hard"] } }""",
                EditMap = static map =>
                    map.entities.AddRange(((string[])["easy", "medium", "hard"]).Select(static tag => Place(tag, 600, 900, tags: tag))),
            }
        );
        var client = Battle.AddClient();
        // Doubles as a probe for healing: the bonus is gained when health falls below 90 percent
        // and must be gone again once the next floor has healed the hero.
        var whileWounded = new PassiveDef
        {
            Trigger = PassiveDef.TriggerType.TakeDamageWhenCrossedAndStayBelowThreshold,
            TriggerValues = [0.9f],
            Effect = PassiveDef.EffectType.GainStats,
            StatBonuses = [new() { DamagePercent = 1 }],
        };
        Battle.Server.PassiveBonuses.AddBonus(Battle.Hero, whileWounded, 1);

        var floors = new List<(string, int)>();
        for (var i = 0; i < 3; i++)
        {
            Until(() => LivingEnemies.Count > 0);
            // From the second round on this includes the hero killed at the end of the round
            // before, so the fallen must return with full health as well.
            Assert.All(Battle.Heroes, static hero => Assert.Equal(1, hero.HealthNormalised));
            Assert.Equal(0, Battle.Hero.Stats.AlwaysBonus.DamagePercent);
            // The map holds three candidates with different tags, and only the one chosen for this
            // floor may be spawned.
            var enemy = Assert.Single(LivingEnemies);
            floors.Add((enemy.InstanceName, enemy.Level));
            Battle.Hero.Hurt(300);
            Assert.Equal(1, Battle.Hero.Stats.AlwaysBonus.DamagePercent);
            // Killing the enemy finishes the floor; killing the second hero sets up the health
            // check of the next round.
            Kill(Battle.Heroes[1], enemy);
        }

        // Starting from floor 8, each enemy's level equals its floor, and the tag changes with
        // every floor.
        Assert.Equal([("medium", 8), ("hard", 9), ("easy", 10)], floors);
        Battle.Mode.ConcedeDefeat(TeamId.HeroesA);
        Battle.Run(10);
        Assert.Equal(LevelPhase.Phase.Done, client.Phases[^1]);
        // Floor 10 was cleared before the defeat, so the client stands on floor 11 with its
        // checkpoint at 10. Another mode type would yield zeros and fail.
        Assert.Equal((11, 10), client.GameMode is GameModeMagicTower tower ? (tower.CurrentFloor, tower.CurrentCheckpoint) : default);
    }

    [Fact]
    public void WavesOverlapAndCountOnlyOnceAllTheirEnemiesHaveComeAndDied()
    {
        var mode = StartWaves("""[["early"], ["late"]]""");
        // Two floors below, of two waves less one each.
        Assert.Equal(3, Assert.Single(LivingEnemies).Level);
        Battle.Hero.Hurt(500);
        Kill(LivingEnemies);
        // The only living golem is dead, but two more of the same wave are due after two seconds,
        // so no wave counts as cleaned yet.
        Assert.Equal((600, 0), (Battle.Hero.Hitpoints, mode.LastCleanedWave));

        Battle.Run(4);
        // The wave's health is now (0 + 0.3 + 1) / 3, about 43 percent, still above the 40 that
        // calls the next wave. Killing this golem leaves 33 percent, and "late" arrives.
        LivingEnemies[0].Hurt(LivingEnemies[0].MaxHitpoints * 0.7f);
        Battle.Step(2);
        Assert.Equal(2, LivingEnemies.Count);
        Kill(LivingEnemies[0]);
        Assert.Equal([3, 8], LivingEnemies.Select(static enemy => enemy.Level));

        // The later wave dies first and still counts, so the number tells how many waves are
        // cleaned, not which. The battle goes on until the earlier one is gone too.
        Kill(LivingEnemies[1]);
        Assert.Equal((1, false), (mode.LastCleanedWave, mode.IsGameOver));
        Kill(LivingEnemies);
        Assert.Equal(TeamId.AllPlayerA, mode.WinningTeam);
        Assert.Equal(2, Battle.Server.GetCachedGameResult(TeamId.HeroesA)!.WaveChallengeParams.LastCleanedWave);
    }

    [Fact]
    public void AWaveLastsAsLongAsWhatItsEnemiesSplitInto()
    {
        // Changed before the battle starts, so that a dying goblin leaves two dummies after 0.3
        // seconds.
        Define(TestCharacters.Melee).EvolveOnDeath = new()
        {
            CharacterId = TestCharacters.Dummy,
            SpawnCount = 2,
            Delay = 0.3f,
        };
        var mode = StartWaves("""[["splitting"], ["late"]]""");
        Kill(LivingEnemies);
        Battle.Run(1);
        // The next wave has come meanwhile.
        Assert.Equal((3, 0), (LivingEnemies.Count, mode.LastCleanedWave));
        Kill(LivingEnemies);
        Assert.Equal(2, mode.LastCleanedWave);
    }

    [Fact]
    public void AnUnknownWaveIsSkipped_AndAWaveEndsAfterItsTime()
    {
        // Announced before the start, because the error comes up while the battle is running
        // through its sequence.
        ExpectError("unknown wave 'missing'");
        StartWaves("""[["missing"], ["late"]]""");
        // At 19.5 seconds the 20 of "late" are not over and its golem is alone. One second later
        // another enemy joins it, although the first is still alive.
        Battle.Run(19.5f);
        Assert.Single(LivingEnemies);
        Battle.Run(1);
        Assert.Equal(2, LivingEnemies.Count);
    }

    /// <summary>
    /// An enemy of level 1 becomes 1 + 2 = 3 on the normal floor and 1 + 20 = 21 on the deeper one.
    /// Floor 2 does not exist, so an error is logged and the level stays 1.
    /// </summary>
    [Theory]
    [InlineData(1, false, 3)]
    [InlineData(1, true, 21)]
    [InlineData(2, false, 1)]
    public void ADungeonsFloorSetsItsEnemiesLevels(uint floor, bool isDeeper, int level)
    {
        if (floor == 2)
            ExpectError("has no floor 2");
        var set = new Proto.ElementalDungeonsClientSetup.Types.DungeonSet { Id = 7, ElementalType = Proto.ElementalType.Fire };
        // Each list gets a single entry and is addressed with floor 1, so floors are counted from
        // one.
        set.Floors.Add(new Proto.ElementalDungeonsClientSetup.Types.FloorData { EnemyLevelModification = new() { Add = 2 } });
        set.DeeperDungeonFloors.Add(new Proto.ElementalDungeonsClientSetup.Types.FloorData { EnemyLevelModification = new() { Add = 20 } });
        var setup = new BattleSetup
        {
            Config = ConfigOf(ElementalDungeon),
            EditMap = static map => map.entities.Add(Place("foe", 600, 900)),
        };
        setup.Config.ParamsElementalDungeon = isDeeper
            ? new() { DungeonId = 7, DeeperFloor = floor }
            : new() { DungeonId = 7, Floor = floor };
        setup.Configuration.ElementalDungeons = new() { DungeonSets = { set } };
        World.StandAloneConfiguration = new() { ElementalDungeons = setup.Configuration.ElementalDungeons };
        Start(setup);

        Assert.Equal(level, Named("foe").Level);
    }

    /// <summary>
    /// The sequence is a JSON array of arrays of wave ids. It applies because it is valid from
    /// floor 1 and the battle is on floor 2.
    /// </summary>
    private GameModeWaveChallenge StartWaves(string sequence)
    {
        var config = ConfigOf(WaveChallenge);
        config.ParamsWaveChallenge = new() { CurrentFloor = 2, WavesPerFloor = 2 };
        Start(
            new BattleSetup
            {
                Config = config,
                LevelConfig =
                    $$"""{ "WaveChallengeLevelDef": { {{Waves}}, "WaveSequence": [{ "validFromFloor": 1, "waveSequence": {{sequence}} }] } }""",
                EditMap = static map =>
                    map.customBoxes.Add(
                        new Map.CustomShape { Rectangle = RectangleTrs.FromRaw(new Vec2(600, 1500), Vec2.Up, new Vec2(100, 100)) }
                    ),
            }
        );
        return (GameModeWaveChallenge)Battle.Mode;
    }
}
