/*
 * Plays battles with five heroes and watches the squad move, form up, obey orders and fight. The
 * constructor gives the heroes their ranks before a battle starts, and each test then calls Start
 * and reads the live state through Battle and Squad. Walking tests advance through WalkUntil,
 * which also checks after each step that no hero stands in a wall. The order test compares the
 * server's squad with a client's replica.
 */
using LevelData;
using Proto;
using static HeroSquad;

public sealed class HeroSquadTests : SkirmishTest
{
    /// <summary>
    /// The order matters: ranks are assigned by position in the constructor, and the corridor test
    /// takes the first two as the front rank and the last two as the back.
    /// </summary>
    private static readonly CharacterTypeId[] s_five =
    [
        CharacterTypeId.Otho,
        CharacterTypeId.Raebert,
        CharacterTypeId.Adaline,
        CharacterTypeId.Raol,
        CharacterTypeId.Dagmyr,
    ];

    public HeroSquadTests()
    {
        foreach (var (hero, rank) in s_five.Zip(["Front", "Front", "Middle", "Back", "Back"]))
            Define(hero, $$""" "HeroFormation": { "SlotType": "{{rank}}" } """);
    }

    private HeroSquad Squad => Battle.Player.Squad;

    /// <summary>The path leads up a wide hall, to the right through a corridor four cells wide, and up a second hall.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheSquadFilesThroughACorridorAndFormsUpBehindIt(bool rebuildHalfway)
    {
        // Covers x 2400 to 3600 and y 4300 to 4800, near the top of the second hall.
        var goal = new Rect(2400, 4300, 1200, 500);
        Start(
            new BattleSetup
            {
                Heroes = s_five,
                MapTiles = new(36, 50),
                Behaviour = SquadBehaviour.Travel,
                EditMap = map =>
                {
                    // Blocks x 1200 to 3600 below y 1500, while the next wall blocks x 0 to 2400
                    // above y 1630. What remains is a first hall up to x 1200, a gap 130 high, and
                    // a second hall from x 2400.
                    AddWall(map, new Rect(1200, 0, 2400, 1500));
                    AddWall(map, new Rect(0, 1630, 2400, 3370));
                    map.teamSpawnInfo[0].VictoryArea = goal;
                },
            }
        );
        // Keeps the level from being won for lack of enemies.
        Battle.Spawn(TestCharacters.Dummy, 200, 4800, AiMode.Coma);
        var heroes = Battle.Heroes;

        // Past x 1400 the leader is inside the corridor, where the formation targets must lie
        // within 40 of each other in y, close to a single file.
        WalkUntil(() => heroes.Max(hero => hero.Position.x) > 1400);
        Assert.InRange(Spread(hero => hero.Blackboard.FormationTarget.y), 0, 40);
        // Changes the pathfinder's grid while the squad is under way; the rest of the walk must
        // succeed just the same.
        if (rebuildHalfway)
            Battle.Server.Pathfinder.SetRectBlocked(105, 46, 2, 2, true);
        // Waits for the last hero, so that the whole squad is well up the second hall before its
        // shape is judged. A spread of at least 100 in x shows that the file has widened again.
        WalkUntil(() => heroes.Min(hero => hero.Position.y) > 3300);
        Assert.InRange(Spread(hero => hero.Position.x), 100, 700);
        // The rearmost front hero must be ahead of the foremost back hero; the middle one is left
        // out of the comparison.
        Assert.True(heroes[..2].Min(hero => hero.Position.y) > heroes[3..].Max(hero => hero.Position.y), "The front rank is not in front");
        WalkUntil(() => heroes.Any(hero => goal.Contains(hero.Position)));

        float Spread(Func<CharacterGo, float> coordinate) => heroes.Max(coordinate) - heroes.Min(coordinate);
    }

    [Fact]
    public void TheOrderWithTheHighestPriorityHoldsOnBothSides()
    {
        Start(new BattleSetup { Heroes = s_five, Behaviour = SquadBehaviour.Travel });
        // Clears the order under GameMode so that only those given below compete.
        Squad.CancelOrder(OrderRequestSource.GameMode);
        var boss = Foe(0, 800);
        var replica = Battle.AddClient().LocalPlayer!.Squad;
        var area = RectangleTrs.FromRaw(new Vec2(600, 600), Vec2.Up, new Vec2(400, 400));
        (Action Give, OrderRequestSource Requester, StateType State)[] steps =
        [
            (
                () => Squad.HoldSquadPosition(OrderRequestSource.AutoEncounter, area, false),
                OrderRequestSource.AutoEncounter,
                StateType.HoldPosition
            ),
            (
                () => Squad.DefendPosition(OrderRequestSource.LevelTriggerCameraLock, area, false),
                OrderRequestSource.LevelTriggerCameraLock,
                StateType.DefendPosition
            ),
            (() => Squad.FreeRoam(OrderRequestSource.GameMode), OrderRequestSource.LevelTriggerCameraLock, StateType.DefendPosition),
            (() => Squad.SetStandOffFight(OrderRequestSource.StagedFight, boss, false), OrderRequestSource.StagedFight, StateType.StandOff),
            (() => Squad.CancelOrder(OrderRequestSource.LevelTriggerCameraLock), OrderRequestSource.StagedFight, StateType.StandOff),
            (() => Squad.CancelOrder(OrderRequestSource.StagedFight), OrderRequestSource.GameMode, StateType.FreeRoam),
            (() => Squad.CancelOrder(OrderRequestSource.GameMode), OrderRequestSource.AutoEncounter, StateType.HoldPosition),
            (Squad.CancelAllOrders, OrderRequestSource.Default, StateType.FreeRoam),
            (() => Squad.CancelOrder(OrderRequestSource.Default), OrderRequestSource.Default, StateType.FreeRoam),
        ];

        foreach (var (give, requester, state) in steps)
        {
            give();
            // Gives the new state time to reach the client, since the replica is compared along
            // with the server's squad.
            Battle.Run(0.3f);
            Assert.Equal((requester, state, state), (Squad.FindCurrentRequester(), Squad.CurrentState, replica.CurrentState));
        }
    }

    [Fact]
    public void HelpersFollowTheSquadToEachPlaceThatItHolds()
    {
        Start(new BattleSetup { Heroes = s_five });
        var helper = Battle.Spawn(TestCharacters.Melee, 600, 500, AiMode.Seek, AiCrew.PlayerCrew1);
        // The same requester moves its place 1000 further up each time, so the new order must
        // replace the last one and the helper must leave where it had settled.
        foreach (var place in new Vec2[] { new(600, 600), new(600, 1600), new(600, 2600) })
        {
            Squad.HoldSquadPosition(OrderRequestSource.LevelTriggerHoldPosition, place, Vec2.Zero, Vec2.Up, false);
            Battle.SecondsUntil(() => Vec2.Distance(helper.Position, place) < 400, 20);
        }
    }

    [Fact]
    public void TheSquadStopsToFightAndThenWalksOn()
    {
        Start(
            new BattleSetup
            {
                Heroes = s_five,
                Behaviour = SquadBehaviour.Travel,
                MapTiles = new(12, 60),
            }
        );
        var foe = Foe(0, -300, TestCharacters.Melee, AiMode.Guard);
        // Still alive when the foe dies, so that enemies remain and the battle goes on long enough
        // for the squad to walk again.
        Battle.Spawn(TestCharacters.Dummy, 200, 5800, AiMode.Coma);

        // The three waits have to come true in this order: combat starts, the foe dies, and then
        // the rear of the squad passes y 2500.
        WalkUntil(() => Squad.CurrentCombatHeuristic == AutoEncounterState.ActiveCombat);
        WalkUntil(foe.IsDead);
        WalkUntil(() => Squad.SquadRearPosition.y > 2500);

        Assert.Equal((StateType.FreeRoam, AutoEncounterState.Inactive), (Squad.CurrentState, Squad.CurrentCombatHeuristic));
    }

    /// <summary>
    /// Steps the battle until the condition holds, testing it before the first step, so one that is
    /// already true costs no time. It fails after the steps of 30 seconds, quoting the condition's
    /// source text, which the compiler fills in when text is omitted.
    /// </summary>
    private void WalkUntil(
        Func<bool> condition,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string text = ""
    )
    {
        for (var step = 0; !condition(); step++)
        {
            Assert.True(step < TestBattle.StepsFor(30), $"Still false: {text}\n{Battle.DescribeState()}");
            Battle.Step();
            // Looked at after each step, as a hero who cuts through a corner would be back on free
            // ground by the end.
            Assert.All(
                Battle.Heroes,
                hero =>
                    Assert.False(
                        Battle.Server.Pathfinder.IsBlocked(LevelGo.ToPathFinderTile(hero.Position)),
                        $"In a wall at {hero.Position}"
                    )
            );
        }
    }
}
