/*
 * Plays whole fights between a squad and its enemies and checks that they come to an end, that
 * nobody idles and that special roles behave. Each test defines its characters before Start,
 * because the battle is built from those definitions, then spawns opponents and steps the battle
 * until a condition holds or a time limit runs out. StandsAbout is the measure of idleness in the
 * large fight, and DefineCast supplies the characters that several tests share.
 */
using LevelData;
using Proto;
using static CharacterGo;
using static Proto.CharacterTypeId;

public class FightTests : BattleTest
{
    /// <summary>
    /// A piece of JSON without outer braces or a final comma, so that it can be put at the end of
    /// another definition's members. ProjectileIndex 0 points at the one projectile listed here.
    /// </summary>
    private const string Shooter = """
        "AttackRangeType": "AttackRanged", "MaxAttackRange": 450, "IdealAttackRange": 350, "Projectiles": [{ "Speed": 800 }],
        "RegularAttack": { "Id": "RegularAttack", "PowerTime": 0.4, "RecoveryTime": 0.8, "RangedCombat": { "Power": { "BaseDamage": 20 }, "ProjectileIndex": 0 } }
        """;

    /// <summary>
    /// Longest unbroken time in seconds that a character may stand about; it is compared in steps.
    /// </summary>
    private const float MaxIdleTime = 3;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Five_against_eight_ends_and_nobody_stands_about(int seed)
    {
        DefineCast();
        Start(
            new()
            {
                Seed = seed,
                Heroes = [Otho, Dagmyr, Khaare, Raol, Dyane],
                Behaviour = SquadBehaviour.Travel,
            }
        );
        // Seeds 2 and 4 watch through a mirrored client, 1 and 3 through a plain one.
        var client = Battle.AddClient(mirrored: seed % 2 == 0);
        // Seeded like the battle, so the places of the enemies and the choice of stunned
        // characters repeat in each run of the same seed.
        var random = new Random(seed);
        var heroes = Battle.Heroes;
        CharacterTypeId[] types =
        [
            TestCharacters.Melee,
            TestCharacters.Melee,
            TestCharacters.Ranged,
            TestCharacters.Ranged,
            ShadeTeleporter,
            RestlessGhost,
            RestlessGhost,
            DefensiveTower,
        ];
        // The eight stand 110 units apart, from x = 200 to 970, each at a random depth from 1400
        // to 1799.
        var enemies = types
            .Select((type, i) => Battle.Spawn(type, 200 + 110 * i, random.Next(1400, 1800), AiMode.Seek, level: 10))
            .ToList();
        var idleSteps = heroes.Concat(enemies).ToDictionary(static character => character, static _ => 0);

        // Goes on until one side has nobody left; the tower counts as an enemy and has to fall
        // too.
        for (var step = 0; heroes.Any(IsAlive) && enemies.Any(IsAlive); step++)
        {
            Assert.True(step < TestBattle.StepsFor(120), Battle.DescribeState());
            // Every 50 steps one character of either side is drawn and stunned; if the draw falls
            // on a dead one, nothing happens.
            if (step % 50 == 0 && idleSteps.Keys.ElementAt(random.Next(idleSteps.Count)) is var victim && IsAlive(victim))
                victim.Under(CombatMaths.SideEffectId.Stunned, 1);
            // The pause comes once, in the middle of the fight. Pause runs its own steps, so
            // standing still during it adds nothing to the idle counts.
            if (step == 300)
                Pause();
            Battle.Step();
            foreach (var character in idleSteps.Keys.Where(IsAlive))
            {
                // One step of activity sets the count back to 0, so short stops never add up to a
                // failure.
                idleSteps[character] = StandsAbout(character, heroes.Contains(character) ? enemies : heroes) ? idleSteps[character] + 1 : 0;
                Assert.True(
                    idleSteps[character] < TestBattle.StepsFor(MaxIdleTime),
                    $"{character.TypeId} idles in {character.CurrentBrain!.GetDebugString()}\n{Battle.DescribeState()}"
                );
            }
        }

        // Gives the client time to receive the last changes before its health values are compared
        // with the server's.
        Battle.Run(0.5f);
        Assert.All(heroes, hero => Assert.Equal(hero.Hitpoints, client.Find(hero)!.Hitpoints, 1f));
        // A living enemy that never did any damage took no part in the fight.
        Assert.All(enemies, static enemy => Assert.True(enemy.Analytics.DamageDealt > 0 || enemy.IsDead()));
    }

    [Fact]
    public void A_healer_stays_with_the_squad_and_marches_on_with_it()
    {
        // The attack heals and accepts only heroes of the own team below 95 % health, so with
        // nobody hurt the healer has no target at all.
        Define(
            Adaline,
            """
            "AttackRangeType": "AttackRanged", "MaxAttackRange": 400, "Projectiles": [{ "Speed": 800 }],
            "RegularAttack": {
              "Id": "RegularAttack", "PowerTime": 0.4, "RecoveryTime": 1.8,
              "AimAssist": [{ "Selection": "BestSingleTarget", "Prioritize": "LeastHealthFraction" }],
              "AimFilters": { "TeamFilter": "HeroesOnSameTeam", "TargetRestrictions": "MustHaveTarget", "BelowHealthFraction": 0.95 },
              "TargetFilters": { "TeamFilter": "HeroesOnSameTeam" },
              "RangedCombat": { "Power": { "Healing": 150 }, "ProjectileIndex": 0 }
            }
            """
        );
        Start(new() { Heroes = [Otho, Adaline], Behaviour = SquadBehaviour.Travel });
        var healer = Battle.Heroes[1];
        var healed = 0f;
        Battle.Server.GameplayEvents.AddOnHealed((_, _, _, before, after, _) => healed += after - before);

        // Nobody is hurt here, so only the squad's fight holds the healer back.
        var obstacle = Battle.Spawn(TestCharacters.Dummy, 600, 1300, AiMode.Coma, level: 25);
        Battle.SecondsUntil(() => obstacle.HealthMissing > 0, 20);
        Battle.Run(6);
        // The squad marches towards larger y, so the healer has to be behind the first hero. The
        // obstacle must still live, or there would be no fight to hold her back.
        Assert.True(healer.Position.y < Battle.Hero.Position.y && !obstacle.IsDead());
        obstacle.Hurt(1e6f);

        // This opponent fights back, so now there is damage to heal.
        var enemy = Battle.Spawn(TestCharacters.Melee, 600, 1300, level: 25);
        Battle.SecondsUntil(enemy.IsDead, 40);
        Assert.True(healed > 0);
        // With the enemy gone the healer must move on well past the place of the fight.
        Battle.SecondsUntil(() => healer.Position.y > 2200, 15);
    }

    [Fact]
    public void Ghosts_mark_another_hero_once_the_marked_one_has_fallen()
    {
        DefineCast();
        Start(new() { Heroes = [Otho, Dagmyr, Khaare], Behaviour = SquadBehaviour.Travel });
        for (var i = 0; i < 3; i++)
            Battle.Spawn(RestlessGhost, 500 + 60 * i, 1300, AiMode.Seek, level: 20);
        Battle.SecondsUntil(() => Battle.Heroes.Exists(static hero => hero.Targets.IsCursedBySquad), 30);
        Battle.Heroes.First(static hero => hero.Targets.IsCursedBySquad).Hurt(1e6f);
        // Asks for a living hero, so a mark still set on the fallen one does not count.
        Battle.SecondsUntil(() => Battle.Heroes.Exists(static hero => IsAlive(hero) && hero.Targets.IsCursedBySquad), 10);
    }

    [Fact]
    public void A_tower_stands_in_the_way_until_it_falls()
    {
        DefineCast();
        Start(new());
        // Beyond the part of the map that is as long as it is wide.
        var tower = Battle.Spawn(DefensiveTower, 600, 2100);
        Assert.True(IsBlocked());
        // No step is run before the next check, so the death itself has to free the tiles.
        tower.Hurt(1e6f);
        Assert.False(IsBlocked());

        bool IsBlocked() => tower.Body.PathFinder.IsBlocked(LevelGo.ToPathFinderTile(tower.Position));
    }

    private static bool IsAlive(CharacterGo character) => character.IsActiveAndNotDead();

    /// <summary>
    /// Standing still counts only without an excuse: the character is neither recovering nor under
    /// an outside influence, and a living opponent worth attacking is less than 400 units away.
    /// With the nearest one at 450 the result is false, however long the character stands.
    /// </summary>
    private static bool StandsAbout(CharacterGo character, List<CharacterGo> opponents) =>
        character.CurrentAct is IdleAct or MovementAct { Speed.SqrLength: 0 }
        && !character.IsRecovering()
        && !character.ShouldHandleExternalInfluences()
        && opponents.Any(opponent =>
            IsAlive(opponent)
            && opponent.PriorityType != CharacterDef.PriorityType.None
            && Vec2.Distance(opponent.Position, character.Position) < 400
        );

    /// <summary>
    /// Two seconds of intermission and back again; the brains have to take up the fight where it
    /// was broken off.
    /// </summary>
    private void Pause()
    {
        Battle.Mode.LevelPhase.RequestPhase(LevelPhase.Phase.Intermission);
        Battle.Run(2);
        Battle.Mode.LevelPhase.RequestPhase(LevelPhase.Phase.Running);
    }

    /// <summary>
    /// Must run before Start. Otho has no entry here and fights with whatever definition he already
    /// has.
    /// </summary>
    private void DefineCast()
    {
        Define(Dagmyr, """ "Health": 700, "Size": "Medium" """);
        Define(Khaare, """ "Health": 700, "HeroFormation": { "SlotType": "Middle" } """);
        // With two dollar signs only double braces insert a value, so the single braces of the
        // JSON stay as they are.
        Define(Raol, $$""" "Health": 500, "HeroFormation": { "SlotType": "Back" }, {{Shooter}} """);
        Define(Dyane, $$""" "Health": 500, "HeroFormation": { "SlotType": "Back" }, {{Shooter}} """);
        Define(RestlessGhost, """ "Traits": ["Ghosts"], "Projectiles": [{ "Speed": 600 }] """);
        Define(
            ShadeTeleporter,
            """
            "CanTeleport": true, "TeleportAttackingTime": 2, "TeleportRecoveryTime": 2, "TeleportHealthRecoveryPercent": 0.1,
            "TeleportAbility": {
              "Id": "Teleport", "Pose": "Special", "PowerTime": 0.6,
              "TeleportAttack": { "Power": { "BaseDamage": 5 }, "TeleportStartTime": 0.2, "TeleportEndTime": 0.5, "CatchArea": { "CircleRadius": 90 } }
            }
            """
        );
        // The tower cannot walk and stamps a circle as large as its body into the path grid.
        // RemoveStampedTilesWhenDead is what A_tower_stands_in_the_way_until_it_falls relies on
        // for its second check.
        Define(
            DefensiveTower,
            $$"""
            "ArcheType": "Building", "CollisionCategory": "Immovable", "WalkSpeed": 0, "RunSpeed": 0, "OnlyPerformAttacks": true, "Health": 300,
            "Shape": { "Type": "Circle", "Radius": 60 }, "DistanceFieldStamp": { "Type": "Circle", "Radius": 60 }, "RemoveStampedTilesWhenDead": true, {{Shooter}}
            """
        );
    }
}
