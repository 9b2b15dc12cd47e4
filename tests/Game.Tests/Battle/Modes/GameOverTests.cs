/*
 * Plays battles through to their end and checks what the server and an attached client then agree
 * on: the phases passed, the winning team, the cached result and the pace of time. A test starts a
 * battle and in most cases adds a client before the deciding event, because the client's phase
 * list and replicas record what reaches it. It then lets simulated time pass with Run, Step or
 * Until before it asserts, since neither an order to the server nor a client's answer shows its
 * full effect until the battle has moved on. The last test covers a mini-cut, which holds up
 * combat in a running battle.
 */
using LevelData;
using static CombatMaths;
using static LevelPhase.Phase;

public sealed class GameOverTests : BattleTest
{
    [Fact]
    public void ALostBattleWaitsForTheAnswerAndGoesOnOrEnds()
    {
        Start(new BattleSetup { Behaviour = SquadBehaviour.Travel, Heroes = [TestCharacters.Hero, TestCharacters.Hero] });
        var client = Battle.AddClient();
        // The squad travels for six seconds first, so that there is ground behind the place where
        // it falls for the revived heroes to be put back on.
        Battle.Run(6);
        var fellAt = Battle.Hero.Position;
        Battle.Player.Squad.KillSquad("test");
        // Ten seconds without an answer must leave the battle in GameOver, with the enemies
        // already named as winners.
        Battle.Run(10);
        Assert.Equal((GameOver, TeamId.Enemies), (client.Phases[^1], client.GameMode.WinningTeam));

        client.LevelGo!.AnswerContinueOffer(true);
        Until(() => Battle.Phase == Running);
        // The heroes return 100 to 700 units behind the place of the fall. Six seconds later the
        // leader must have passed that place, which shows that the squad travels again.
        Assert.All(Battle.Heroes, hero => Assert.InRange(fellAt.y - hero.Position.y, 100, 700));
        Battle.Run(6);
        Assert.True(Battle.Hero.Position.y > fellAt.y);
        Assert.False(client.GameMode.IsGameOver || client.Find(Battle.Hero)!.IsDead());

        // An answer that nobody asked for changes nothing.
        client.LevelGo.AnswerContinueOffer(false);
        Battle.Run(1);
        Battle.Player.Squad.KillSquad("test");
        // The offer has to be open before it is refused. The same answer given while the battle
        // was running had no effect.
        Battle.Run(1);
        client.LevelGo.AnswerContinueOffer(false);
        Battle.Run(3);
        // The second GameOver in the list proves that the stray refusal was not stored: had it
        // been, the second defeat would have had no offer left to answer.
        Assert.Equal([Running, GameOver, Running, GameOver, Completed, Done], client.Phases);
        var result = Battle.Server.GetCachedGameResult(TeamId.HeroesA)!;
        // Four deaths are two heroes falling twice, and the one stone is the accepted offer.
        Assert.Equal((false, 1, 4), (result.DidWin, result.GameplayResult.ResurrectionStonesUsed, result.GameplayResult.NumOwnHeroDeaths));
    }

    [Theory]
    [InlineData(TeamId.HeroesA, 0.3f)]
    [InlineData(TeamId.Enemies, 1)]
    public void OnlyTheBlowThatWinsIsSlowAndOnlyForAMoment(TeamId winner, float expected)
    {
        Start(new BattleSetup());
        var client = Battle.AddClient();
        Battle.Run(1);
        var lastBlow = new LastBlow();
        // This call sees a game still under way, so the next one is the first to see it ended.
        lastBlow.Update(client.GameMode, TeamId.HeroesA);
        Battle.Server.GameMode.EndGame(winner, "test", false, GameOverProperties.ReasonType.Completed);
        // The end is declared on the server, and the client's game mode needs a moment to learn of
        // it before LastBlow reads it.
        Battle.Run(0.2f);

        lastBlow.Update(client.GameMode, TeamId.HeroesA);
        Assert.Equal(expected, GameTimeManager.Instance.Current);
        // After three more seconds time must run at 1 again in both cases, including the one that
        // was slowed to 0.3.
        Battle.Run(3);
        lastBlow.Update(client.GameMode, TeamId.HeroesA);
        Assert.Equal(1, GameTimeManager.Instance.Current);
    }

    [Fact]
    public void CoopIsLostOnlyWhenBothSquadsAreDeadAndCannotBeContinued()
    {
        Start(
            new BattleSetup
            {
                Config = new() { Mode = Proto.GameplayConfig.Types.GameModeType.CoopCampaign },
                Players = 2,
            }
        );
        Assert.Equal(CharacterGo.UiOwnerAttitude.Friendly, Battle.Mode.GetTeamUiAttitude(TeamId.HeroesA, TeamId.EnemiesB));
        foreach (var player in Battle.Server.Registry.AllPlayers)
        {
            // On the second pass this shows that the death of one squad left the battle running.
            // After the second death the phase is Completed rather than GameOver, so no offer to
            // continue is made.
            Assert.Equal(Running, Battle.Phase);
            player.Squad.KillSquad("test");
            Battle.Step(2);
        }
        Assert.Equal(Completed, Battle.Phase);
        Assert.Single(Battle.Server.GetCachedGameResult(TeamId.HeroesB)!.Allies);
    }

    [Fact]
    public void TheVictorySequenceClearsTheFieldLetsTheHeroesCheerAndEndsTheLevel()
    {
        Start(
            new BattleSetup
            {
                Heroes = [TestCharacters.Hero, TestCharacters.Ranged],
                EditMap = static map => map.triggers.Add(new Trigger { effects = [new() { EffectType = EffectType.EndLevel, Delay = 2 }] }),
            }
        );
        var client = Battle.AddClient();
        // The foe is in a coma and must die through the end of the level, not in a fight. That is
        // why the kill counts below stay empty.
        var foe = Battle.Spawn(TestCharacters.Melee, 600, 2500, AiMode.Coma);
        // A value other than zero is set on the server alone, so that the comparison with the
        // client's copy at the end cannot pass merely because both are untouched.
        Battle.Hero.Analytics.DamageReceived = 7;
        Until(() => Battle.Phase == Completed);
        Assert.True(foe.IsDead());
        Until(() => Battle.Heroes.All(hero => (string?)client.Find(hero)!.LastRequestedPose == "Victory"), 150);
        Assert.Equal(Completed, Battle.Phase);
        Until(() => client.Phases[^1] == Done, 200);

        var result = Battle.Server.GetCachedGameResult(TeamId.HeroesA)!;
        Assert.True(result.DidWin);
        Assert.Empty(result.GameplayResult.KillCounts);
        Assert.Equal(Damage(Battle.Hero), Damage(client.Find(Battle.Hero)!));

        static (float, float) Damage(CharacterGo hero) => (hero.Analytics.DamageDealt, hero.Analytics.DamageReceived);
    }

    [Fact]
    public void AMiniCutHoldsTheFightUntilItEndsAndOnlyOneRunsForAMask()
    {
        Start(
            new BattleSetup
            {
                LevelConfig =
                    """{ "MiniCuts": [{ "Id": "wait", "Combat": "Disabled", "CharacterAi": "Disabled", "Commands": [{ "Delay": { "Duration": 3 } }] }] }""",
            }
        );
        var client = Battle.AddClient();
        var foe = Battle.Spawn(TestCharacters.Dummy, 600, 500, AiMode.Coma);
        Battle.Mode.MiniCuts.PlayMiniCut("wait", TeamId.Everyone);
        // Both cuts are for TeamId.Everyone, so the second is refused with this error and the
        // first keeps its three seconds.
        ExpectError("A MiniCut is already running");
        Battle.Mode.MiniCuts.PlayMiniCut("Victory", TeamId.Everyone);
        Battle.Run(2.9f);
        Assert.True(client.GameMode.MiniCuts.IsRunning(TeamId.Everyone));
        Assert.Equal(1, foe.HealthNormalised);

        Battle.Run(4);
        Assert.False(client.GameMode.MiniCuts.IsRunning(TeamId.Everyone));
        // The damage after the cut shows that the foe was within reach, without which its full
        // health during the cut would prove nothing.
        Assert.True(foe.HealthNormalised < 1);
    }
}
