/*
 * Checks boss fights that run through configured stages, with two named characters on the map and
 * a fight called "Duel" in the level config. Setup builds both, StartFight triggers the fight on
 * the server, and the tests then hurt the boss or let time pass to see its stages, actions and
 * results. Characters are tied to the fight by their instance names, so the names placed on the
 * map must match those in the JSON. The damage figures rest on the 1000 health that ModeTest
 * defines.
 */
using Proto;
using static CombatMaths;

public sealed class StagedFightTests : ModeTest
{
    /// <summary>
    /// The range of 2000 lets the attack reach a hero from wherever the boss stands in these tests.
    /// Its 10 damage is the amount the tests look for on the hero that was hit.
    /// </summary>
    private const string Slam = """
        { "Id": "Slam", "PowerTime": 0.2, "AttackRangeOverride": 2000, "AimAssist": [{ "Selection": "BestSingleTarget" }],
          "AimFilters": { "AutoAimRange": 2000 }, "CloseCombat": { "Power": { "BaseDamage": 10 }, "CatchArea": { "AimTarget": true } } }
        """;

    /// <summary>
    /// Names differ in case and spacing, as in "TWO", "Boss" and " Slam : 1 ", and still have to
    /// match. The action "unknown:5" has to be dropped.
    /// </summary>
    private const string TwoStages = $$"""
        "FightFlag": "Fight", "CharacterExtensions": [{ "TiledName": "boss", "ExtraAttacks": [{{Slam}}] }, { "TiledName": "minion", "ExtraAttacks": [{{Slam}}] }],
        "Stages": [
          { "Tag": "One", "NextStageTag": "TWO", "StageFlag": "First", "Characters": [{ "TiledName": "Boss", "Actions": ["pause:2", " Slam : 1 ", "unknown:5"] }] },
          { "Tag": "Two", "HealUpFraction": 0.8, "Characters": [
            { "TiledName": "boss", "Actions": ["pause:60"] }, { "TiledName": "minion", "Actions": ["pause:60"], "StageSpells": ["Fireball"] }] }]
        """;

    /// <summary>
    /// The long delay keeps the second stage's spell in play, so that the tests can count it during
    /// the stage and see it removed when the fight ends.
    /// </summary>
    public StagedFightTests() =>
        DefineSpell(
            SpellTypeId.Fireball,
            """ "Periodic": { "Delay": 600, "Triggers": 1, "Power": {}, "CatchArea": { "CircleRadius": 10 } } """
        );

    private StagedFightDirector Fight => Battle.Mode.FindStagedFight("Duel")!;
    private CharacterGo Boss => Named("boss");
    private (int, int) Result => Summarise(Battle.Mode.GetStagedFightResults(false)[0]);

    [Fact]
    public void TheBossSurvivesEveryStageButTheLast()
    {
        Start(Setup(TwoStages));
        var client = Battle.AddClient();
        var (boss, minion) = (Boss, Named("minion"));
        Assert.Equal((0, 0), Result);
        StartFight();
        Assert.Equal(HeroSquad.StateType.StandOff, Battle.Player.Squad.CurrentState);
        Assert.True(Battle.Level.LevelVariables.GetFlag("first"));

        boss.Hurt(5000);
        Battle.Step(2);
        // The blow of 5000 exceeds the boss's health, yet it ends the first stage instead of
        // killing. The boss then starts the next one with 0.8 × 1000 = 800.
        Assert.Equal((false, 800), (boss.IsDead(), boss.Hitpoints));
        Assert.False(Battle.Level.LevelVariables.GetFlag("first"));
        Assert.Single(Registry.AllMagic);
        // Past the news of the stage.
        Battle.Run(0.5f);
        // A client that joins during the second stage missed its start and must still know the
        // extra attacks of both characters.
        var late = Battle.AddClient();
        Assert.All((CharacterGo[])[boss, minion], actor => Assert.Equal(["slam"], late.Find(actor)!.GetGenericActionList()));
        boss.Hurt(400);
        // The first stage counts 1000. The second counts whatever is missing from full health,
        // including the part that was not healed: 200 + 400 = 600, so 1600 in all.
        Assert.Equal((1600, 1), Result);

        boss.Hurt(5000);
        Battle.Run(1);
        // In the last stage the same blow does kill. The minion outlives the fight but loses its
        // extra actions on the server and on the client.
        Assert.Equal((true, false), (boss.IsDead(), minion.IsDead()));
        Assert.Empty(Registry.AllMagic);
        Assert.Empty(minion.GetGenericActionList().Concat(client.Find(minion)!.GetGenericActionList()));
        Assert.NotEqual(HeroSquad.StateType.StandOff, Battle.Player.Squad.CurrentState);
        Assert.False(Battle.Mode.IsInStagedFight || client.GameMode.IsInStagedFight || Battle.Level.LevelVariables.GetFlag("fight"));
        // Two stages of 1000 damage give 2000, while the count of completed stages stays at 1
        // after the last one.
        Assert.Equal((2000, 1), Summarise(client.GameMode.GetStagedFightResults(true)[0]));
    }

    [Fact]
    public void APauseChargesForTheActionAfterIt_AndALateClientSeesThatAction()
    {
        Start(Setup(TwoStages));
        StartFight();
        var replica = Battle.AddClient().Find(Boss)!;
        Assert.Equal(["slam"], replica.GetGenericActionList());
        Assert.Equal(["pause", "slam"], Boss.StagedFight!.DebugActionsForStage.Select(static action => action.ActionId));

        // The pause of 2 and the slam's 1 form a single charge of three seconds. After 1.4 seconds
        // it is about half full, after 2.6 the hero is still unhurt, and by 3.6 the slam has
        // landed.
        Battle.Run(1.4f);
        Assert.Equal(0.5f, replica.StagedFight!.GetChargeProgress(), 0.12f);
        Battle.Run(1.2f);
        Assert.Equal(1000, Battle.Hero.Hitpoints);
        Battle.Run(1);
        Assert.Equal(990, Battle.Hero.Hitpoints);
    }

    [Fact]
    public void ABossTurnsToAnotherHeroWhenItsTargetFalls()
    {
        var fight = $$"""
            "CharacterExtensions": [{ "TiledName": "boss", "ExtraAttacks": [{{Slam}}] }],
            "Stages": [{ "Tag": "One", "Characters": [{ "TiledName": "boss", "Actions": ["Slam:3"] }] }]
            """;
        Start(Setup(fight) with { Heroes = [TestCharacters.Hero, TestCharacters.Ranged] });
        StartFight();
        Battle.Run(1);
        // The target falls one second into a charge of three. The other hero is hit within the
        // next 2.6 seconds, so the charge carries on; starting again would take until second four.
        Boss.StagedFight!.GetNextTarget()!.Hurt(5000);
        Battle.Run(2.6f);
        var left = Battle.Heroes.Single(static hero => !hero.IsDead());
        Assert.Equal(left.MaxHitpoints - 10, left.Hitpoints);
    }

    /// <summary>
    /// One stage names itself as the next and the other names a stage that does not exist. In both
    /// cases the stage is treated as the last, so the boss can die and the fight finishes.
    /// </summary>
    [Theory]
    [InlineData("a", "leads back to 'a'")]
    [InlineData("nowhere", "Unable to find Staged Fight stage 'nowhere'")]
    public void AFightWhoseStagesLeadAstrayStillCompletes(string next, string error)
    {
        ExpectError(error);
        ExpectError("Unknown block command 'sideways'");
        Start(
            Setup(
                $$""" "Stages": [{ "Tag": "a", "NextStageTag": "{{next}}", "Characters": [{ "TiledName": "boss", "Actions": ["--sideways", "pause:9"] }] }] """
            )
        );
        var boss = Boss;
        StartFight();
        boss.Hurt(5000);
        Battle.Step(2);

        Assert.Equal((StagedFightDirector.State.Finished, true), (Fight.CurrentState, boss.IsDead()));
    }

    [Theory]
    [InlineData(100, TeamId.Enemies, 100)]
    [InlineData(5000, TeamId.HeroesA, 500)]
    public void AMegaBossAttemptCountsOnlyTheDamageOfItsOwnStageAndOnlyItsOwnTime(int hit, TeamId winner, int damage)
    {
        // The timer rules for this mode have to be in the catalogue before the battle starts and
        // reads them.
        Catalogue.AddReady(
            "World/gamemodes",
            """{ "MegaBoss": { "TimerRules": [{ "AppliesForLocalServer": true, "EnableTimesUp": true }] } }"""
        );
        var setup = Setup(TwoStages) with { Config = ConfigOf(GameplayConfig.Types.GameModeType.MegaBoss) };
        setup.Config.ParamsMegaBoss = new()
        {
            BossId = "king",
            StageTag = "Two",
            HpFraction = 0.25f,
        };
        setup.Configuration.MegaBosses = new() { DefaultSecondsToPlay = 5 };
        setup.Configuration.MegaBosses.MegaBossEvents.Add(new Proto.Config.MegaBossEvent { Id = "king" });
        setup
            .Configuration.MegaBosses.MegaBossEvents[0]
            .Levels.Add(new Proto.Config.MegaBossEvent.Types.Level { StatBonuses = new() { HitpointsPercent = 1 } });
        // Ten seconds pass before the fight begins, twice the five allowed for the attempt. They
        // must not count.
        Start(setup).Run(10);
        StartFight();
        // The bonus of 1 doubles the health to 2000, and the fraction of 0.25 sets the start at
        // 500. A hit of 5000 therefore counts as 500 damage.
        Assert.Equal((500, 2000), (Boss.Hitpoints, Boss.MaxHitpoints));

        Battle.Run(4);
        Assert.False(Battle.Mode.IsGameOver);
        Boss.Hurt(hit);
        // Six seconds after the start the five allowed are over. A hit of 100 has left the boss
        // alive, so the enemies win.
        Battle.Run(2);
        Assert.Equal(winner, Battle.Mode.WinningTeam);
        Assert.Equal(damage, Battle.Server.GetCachedGameResult(TeamId.HeroesA)!.MegaBossParams.DamageDealt);
    }

    private static (int, int) Summarise(StagedFightDirector.StagedFightResult result) => (result.DamageDealt, result.StagesCompleted);

    private static BattleSetup Setup(string fight) =>
        new()
        {
            LevelConfig = $$"""{ "StagedFights": [{ "Name": "Duel", {{fight}} }] }""",
            EditMap = static map => map.entities.AddRange([Place("boss", 600, 700), Place("minion", 800, 700)]),
        };

    private void StartFight()
    {
        Battle.Mode.TriggerStagedFight("Duel");
        Battle.Step();
    }
}
