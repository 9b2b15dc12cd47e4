using LevelData;
using static CombatMaths;
using static LevelPhase.Phase;

public sealed class LevelFlowTests : BattleTest
{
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

        Assert.Equal([Running, Completed, Done], client.Phases.Except([Starting, Preparing]));
        var result = Battle.Server.GetCachedGameResult(TeamId.HeroesA)!;
        Assert.True(result.DidWin);
        Assert.Equal([Proto.CharacterTrait.Goblins], Assert.Single(result.GameplayResult.KillCounts).EnemyTrait);
        Assert.Equal(result.GameplayResult.KillCounts, client.GameMode.GetCachedGameplayResult(TeamId.HeroesA)!.KillCounts);
        Assert.Equal(1, client.GameMode.KillCounter.GetKillCount(TeamId.HeroesA, TeamId.Everyone));
        Assert.Equal(100, client.Find(Battle.Hero)!.Analytics.DamageDealt, 1f);
    }

    /// <summary>Nobody strikes the last blow at the boss of a staged fight.</summary>
    [Fact]
    public void WhatThePlayersHelpersAndSpellsKillCountsTooAndWhatDiesOfItself()
    {
        Start();
        var helper = Battle.Spawn(TestCharacters.Melee, 200, 2500, AiMode.Coma, AiCrew.PlayerCrew1);
        foreach (var team in new[] { Battle.Hero.Team, helper.Team, Battle.Player.GetSpellTeam(), TeamId.None })
            Battle.Spawn(TestCharacters.Melee, 900, 2500, AiMode.Coma).DieOnServer(null, team, "test", false);
        helper.DieOnServer(helper, helper.Team, "Its time is up", false);

        var result = Battle.Mode.GameplayResultRecorder!.GetGameplayResult(Battle.Player.Team);
        Assert.Equal(4, Assert.Single(result.KillCounts).Count);
    }
}
