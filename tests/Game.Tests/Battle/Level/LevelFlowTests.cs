/*
 * Plays whole battles through the BattleTest harness to check how a level ends and who is credited
 * with kills. A test calls Start, acts on server objects by spawning, damaging or killing
 * characters, then reads the outcome from the server's result records or from a joined client. The
 * kill tests share GoblinsKilledBy, which asks the server's recorder for one player's team.
 */
using LevelData;
using static CombatMaths;
using static LevelPhase.Phase;

public sealed class LevelFlowTests : BattleTest
{
    /// <summary>
    /// WaitForClients holds the level in Starting until a client joins, so the test can watch the
    /// phases from the beginning.
    /// </summary>
    private static readonly BattleSetup s_oneGoblin = new()
    {
        Behaviour = SquadBehaviour.Travel,
        WaitForClients = true,
        EditMap = static map =>
        {
            map.entities.Add(
                new Entity
                {
                    type = TestCharacters.Melee.ToString(),
                    x = 600,
                    y = 1200,
                    level = 1,
                    mode = AiMode.Guard,
                    tags = "foe",
                }
            );
            // The tag must match the goblin's. AllDeadWithTag also holds when nobody carries the
            // tag, so a mismatch would complete the level without a fight.
            map.triggers.Add(
                new Trigger
                {
                    conditions = [new() { ConditionType = ConditionType.AllDeadWithTag, TargetTag = "foe" }],
                    effects = [new() { EffectType = EffectType.CompleteLevel }],
                }
            );
        },
    };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHeroFindsAndBeatsAGoblinAndTheClientSeesTheLevelEnd(bool mirrored)
    {
        Start(s_oneGoblin).Run(1);
        Assert.Equal(Starting, Battle.Phase);
        var client = Battle.AddClient(mirrored);
        Until(() => client.Phases.Contains(Done));

        // Except drops the two early phases and also repeated values, so this compares the order
        // in which the remaining phases first appeared.
        Assert.Equal([Running, Completed, Done], client.Phases.Except([Starting, Preparing]));
        var result = Battle.Server.GetCachedGameResult(TeamId.HeroesA)!;
        Assert.True(result.DidWin);
        Assert.Equal([Proto.CharacterTrait.Goblins], Assert.Single(result.GameplayResult.KillCounts).EnemyTrait);
        Assert.Equal(result.GameplayResult.KillCounts, client.GameMode.GetCachedGameplayResult(TeamId.HeroesA)!.KillCounts);
        Assert.Equal(1, client.GameMode.KillCounter.GetKillCount(TeamId.HeroesA, TeamId.Everyone));
        Assert.Equal(100, client.Find(Battle.Hero)!.Analytics.DamageDealt, 1f);
    }

    [Fact]
    public void WhatThePlayersHelpersAndSpellsKillCountsToo()
    {
        Start();
        // The helper is of the same kind as the victims, so its own death would show up in the
        // goblin count if it were credited.
        var helper = Battle.Spawn(TestCharacters.Melee, 200, 2500, AiMode.Coma, AiCrew.PlayerCrew1);
        foreach (var team in new[] { Battle.Hero.Team, helper.Team, Battle.Player.GetSpellTeam() })
            Battle.Spawn(TestCharacters.Melee, 900, 2500, AiMode.Coma).DieOnServer(null, team, "test", false);
        // Killer and team are the helper's own. The expected total stays at 3, one for each victim
        // above.
        helper.DieOnServer(helper, helper.Team, "Its time is up", false);

        Assert.Equal(3, GoblinsKilledBy(Battle.Player));
    }

    /// <summary>Nobody strikes the last blow at the boss of a staged fight.</summary>
    [Fact]
    public void WhatDiesOfItselfCountsForBothAllies()
    {
        Start(
            new BattleSetup
            {
                Config = new() { Mode = Proto.GameplayConfig.Types.GameModeType.CoopCampaign },
                Players = 2,
            }
        );
        Battle.Spawn(TestCharacters.Melee, 900, 2500, AiMode.Coma).DieOnServer(null, TeamId.None, "test", false);
        Battle.Spawn(TestCharacters.Melee, 900, 2500, AiMode.Coma).DieOnServer(null, TeamId.HeroesB, "test", false);
        // A powder keg that one of them breaks may kill the other's helpers.
        foreach (var team in new[] { TeamId.None, TeamId.HeroesA, TeamId.SpellsA, TeamId.EnemiesA })
        {
            // Each helper belongs to EnemiesB and dies once by each listed team. None of the four
            // deaths may add to a player's count.
            var helper = new Entity
            {
                type = TestCharacters.Melee.ToString(),
                x = 900,
                y = 2500,
            };
            using (Rng.Use(Battle.Server.Object.Scene.Random))
                Battle
                    .Server.SpawnEnemyCharacter(helper, Vec2.Zero, TeamId.EnemiesB, true, new CharacterLevel { BaseLevel = 1 })
                    .DieOnServer(null, team, "test", false);
        }

        // The death by TeamId.None gives each player one kill and the death by HeroesB adds one
        // for the second player, hence 1 and 2.
        Assert.Equal([1, 2], Battle.Server.Registry.AllPlayers.Select(GoblinsKilledBy));
    }

    [Fact]
    public void WhoBreaksAKegHasKilledThoseWhomItAndTheNextKegKill()
    {
        DefineSpell(
            Proto.SpellTypeId.Fireball,
            """ "TeamFilter": "Everyone", "Instant": { "Power": { "BaseDamage": 500 }, "CatchArea": { "CircleRadius": 250 } } """
        );
        Define(
            Proto.CharacterTypeId.ExplodingBarrel,
            """ "ArcheType": "Building", "Health": 30, "RegularAttack": null, "DeathPower": { "SpellId": "Fireball" } """
        );
        Start();
        var kegs = new[] { 400, 600 }.Select(x => Battle.Spawn(Proto.CharacterTypeId.ExplodingBarrel, x, 2500)).ToArray();
        // With a blast radius of 250, the first keg reaches the second keg 200 away but not the
        // foe at 800, about 412 away. That foe is about 224 from the second keg, so only the chain
        // can kill it.
        var foes = new[] { 400, 800 }.Select(x => Battle.Spawn(TestCharacters.Melee, x, 2600, AiMode.Coma)).ToArray();
        Battle.Step(2);

        // The damage of 50 exceeds the keg's 30 health. Only this parcel names the player's spell
        // team, so credit for both foes has to pass on through both explosions.
        kegs[0]
            .ReceiveDamage(
                new Combat.DamageParcel
                {
                    Damage = new() { DirectDamage = 50 },
                    SourceTeam = Battle.Player.GetSpellTeam(),
                }
            );
        Battle.Run(2);

        Assert.All(foes, foe => Assert.True(foe.IsDead()));
        Assert.Equal(2, GoblinsKilledBy(Battle.Player));
    }

    /// <summary>
    /// Sums the recorded kills of the player's team whose traits include Goblins, giving 0 when no
    /// entry matches.
    /// </summary>
    private int GoblinsKilledBy(PlayerGo player) =>
        Battle
            .Mode.GameplayResultRecorder!.GetGameplayResult(player.Team)
            .KillCounts.Where(static kills => kills.EnemyTrait.Contains(Proto.CharacterTrait.Goblins))
            .Sum(static kills => kills.Count);
}
