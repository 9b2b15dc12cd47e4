/*
 * Runs characters through a live test battle and checks where they end up, how long they take and
 * how closely a client's replicas follow. A test starts the battle, spawns a character and either
 * starts a movement act on it or lets its own orders move it. It then advances the battle step by
 * step, or until a condition holds, and compares positions with a tolerance. The overshoot test
 * needs no battle, as it calls the formula directly.
 */
using LevelData;
using Proto;
using static CharacterGo;

public class MovementTests : BattleTest
{
    /// <summary>
    /// Only the time limit below uses this speed. It is not given to the walker, so it must stay in
    /// line with how fast the dummy really walks.
    /// </summary>
    private const float WalkSpeed = 150;

    // The ground that the walks use, in cells. It lies out of the hero's sight.
    private const int Width = 36,
        FirstRow = 50,
        Rows = 40;

    /// <summary>
    /// The seed fixes the walls and both ends of the walk, so the seed in a failure message is
    /// enough to repeat that case.
    /// </summary>
    [Fact]
    public void A_walk_over_any_ground_arrives_in_good_time()
    {
        var walker = Start().Spawn(TestCharacters.Dummy, 600, 2500, AiMode.Coma);
        var grid = Battle.Server.Pathfinder;
        Battle.Step(2);
        for (var seed = 0; seed < 200; seed++)
        {
            var random = new Random(seed);
            // The grid is shared by all seeds, so the walls of the previous one must go first.
            grid.SetRectBlocked(0, FirstRow, Width, Rows, false);
            for (var walls = random.Next(4, 16); walls > 0; walls--)
            {
                var (length, thickness) = (random.Next(2, 14), random.Next(1, 4));
                // A wall is 2 to 13 cells long and 1 to 3 thick, since the upper bound of Next is
                // exclusive. The coin toss lays it along either axis.
                var (width, height) = random.Next(2) == 0 ? (length, thickness) : (thickness, length);
                // The bounds keep a wall inside the ground: one 13 wide starts at column 22 at
                // most and ends at 34, so the last column stays open. The same holds for the last
                // row.
                grid.SetRectBlocked(random.Next(Width - width), FirstRow + random.Next(Rows - height), width, height, true);
            }
            // This must follow the last wall and come before OpenCell, which reads wall distances
            // and islands.
            grid.UpdateDistanceField();
            var from = OpenCell(random, _ => true);
            // Both ends share an island, so a path between them exists and the result of
            // FindPathTo can be taken as not null.
            var to = OpenCell(random, cell => grid.IslandId(cell) == grid.IslandId(from));
            var goal = LevelGo.FromPathFinderTile(to);

            walker.JumpToPosition(LevelGo.FromPathFinderTile(from), false);
            var path = walker.FindPathTo(goal)!.optimized;
            var distance = path.Zip(path.Skip(1), Vec2.Distance).Sum();
            walker.StartAct(ActSlotId.Movement, MovementActParameters.Position(goal), "Test");

            // The limit is the time for the planned path plus 30 percent and two seconds: a path
            // of 1500 gets 1.3 * 1500 / 150 + 2 = 15 seconds.
            Battle.SecondsUntil(walker.MovementAct!.IsDone, 1.3f * distance / WalkSpeed + 2, $"seed {seed}, from {from} to {to}");
            Assert.True(Vec2.Distance(walker.Position, goal) < 120, $"Seed {seed} ended at {walker.Position}, not at {goal}");
        }

        // Draws cells until one is at least 2 from a wall and suits the caller. First throws if
        // 10000 draws find none. The draws come from the seeded generator, so their order is part
        // of the case.
        Vec2i OpenCell(Random random, Func<Vec2i, bool> suits) =>
            Enumerable
                .Range(0, 10000)
                .Select(_ => new Vec2i(random.Next(Width), FirstRow + random.Next(Rows)))
                .First(cell => grid.WallDist(cell.x, cell.y) >= 2 && suits(cell));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Replicas_follow_a_squad_that_sidesteps_changes_formation_and_reaches_two_places(bool mirrored)
    {
        Define(CharacterTypeId.Raol, """ "HeroFormation": { "SlotType": "Back" } """);
        Start(new() { Heroes = [TestCharacters.Hero, TestCharacters.Melee, CharacterTypeId.Raol], Behaviour = SquadBehaviour.Travel });
        var client = Battle.AddClient(mirrored);
        var (squad, heroes) = (Battle.Player.Squad, Battle.Heroes);
        Battle.Spawn(TestCharacters.Dummy, heroes[0].Position.x + 5, 800, AiMode.Coma, AiCrew.PlayerCrew1);

        Watch(4, 60);
        heroes[1].Hurt(5000);
        // Watch and the facing check look up a replica for each hero in this list, so the one that
        // took the damage has to leave it.
        heroes.RemoveAt(1);
        Watch(3, 60);
        foreach (var place in new Vec2[] { new(300, 1900), new(900, 1300) })
        {
            squad.HoldSquadPosition(HeroSquad.OrderRequestSource.LevelTriggerHoldPosition, place, Vec2.Zero, Vec2.Up, false);
            // The tolerance is wide while the squad travels. One more second with a tolerance of
            // 10 then shows that the replicas settle where the heroes stand.
            Watch(12, 60);
            Watch(1, 10);
            Assert.InRange(Vec2.Distance(squad.SquadCenterPosition, place), 0, 150);
            // Comparing directions as vectors avoids the jump where an angle wraps round. For unit
            // vectors, a distance of 0.2 is about 11 degrees.
            Assert.All(heroes, hero => Assert.InRange(Vec2.Distance(hero.Forward, Look(client.Find(hero)!)), 0, 0.2f));
        }

        // A mirrored client sees y reversed, so its facing is turned back before it is compared
        // with the server's.
        Vec2 Look(CharacterGo replica)
        {
            var seen = MathTools.FromAngle(replica.TargetFacingAngle, 1);
            return mirrored ? seen with { y = -seen.y } : seen;
        }

        // Checks after every step and not just at the end, so a replica that strays for a moment
        // also fails.
        void Watch(float seconds, float tolerance)
        {
            for (var step = 0; step < TestBattle.StepsFor(seconds); step++)
            {
                Battle.Step();
                Assert.All(
                    heroes,
                    hero => Assert.InRange(Vec2.Distance(client.ToServer(client.Find(hero)!.Position), hero.Position), 0, tolerance)
                );
            }
        }
    }

    [Fact]
    public void The_replica_of_a_runner_who_is_held_up_waits_for_it()
    {
        Define(TestCharacters.Melee, """ "WalkSpeed": 260, "RunSpeed": 260 """);
        var runner = Start().Spawn(TestCharacters.Melee, 600, 1700, AiMode.Coma);
        var replica = Battle.AddClient().Find(runner)!;
        runner.StartAct(ActSlotId.Movement, MovementActParameters.Position(runner.Position + new Vec2(0, 1200)), "Test");
        for (var step = 0; step < TestBattle.StepsFor(6); step++)
        {
            // After a second, a crowd leaves the runner a tenth of its speed, and then lets it go.
            var before = runner.Position;
            Battle.Step();
            // The step has already moved the runner, so nine tenths of that move are taken back: a
            // move of 10 leaves 1.
            if (step is > 35 and < 140)
                runner.Position = before + (runner.Position - before) / 10;
            Assert.InRange(Vec2.Distance(replica.Position, runner.Position), 0, 110);
        }
        // The goal is at 1700 + 1200 = 2900. The lower bound asks for 700 of progress in spite of
        // the delay.
        Assert.InRange(runner.Position.y, 2400, 2900);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_walker_steps_aside_from_whoever_stands_in_the_way(int side)
    {
        // The start lies in the middle of a cell, so the way leads straight up.
        var start = LevelGo.FromPathFinderTile(new Vec2i(18, 60));
        var walker = Start().Spawn(TestCharacters.Melee, start.x, start.y, AiMode.Coma);
        Battle.Spawn(TestCharacters.Dummy, start.x + side * 15, start.y + 200, AiMode.Coma);
        Battle.Step(2);
        walker.StartAct(ActSlotId.Movement, MovementActParameters.Position(start + new Vec2(0, 500)), "Test");

        // Measures the walker 60 beyond the dummy, which stands 200 up the way.
        Battle.SecondsUntil(() => walker.Position.y > start.y + 260, 5);

        // Positive means away from the dummy. With side 1 the dummy is 15 to the right, and a
        // walker 40 to the left gives 40; with side -1 both signs turn and the result is the same.
        Assert.InRange(side * (start.x - walker.Position.x), 15, 60);
    }

    [Fact]
    public void An_arriving_enemy_keeps_its_distance_beside_the_path()
    {
        Start(
            new()
            {
                EditMap = static map =>
                    map.enemyPaths.Add(
                        new()
                        {
                            Name = "road",
                            Width = 300,
                            Points = [new(300, 2900), new(300, 2300), new(900, 2300), new(900, 1700)],
                        }
                    ),
            }
        );
        // The enemy starts 80 beside the road, whose first point has x 300. Keeping to that same
        // side round both corners gives x 380, then y 2380, then x 980, which are the values
        // checked below.
        var enemy = Battle.Spawn(
            new Entity
            {
                type = TestCharacters.Melee.ToString(),
                x = 380,
                y = 2900,
                level = 1,
                mode = AiMode.Guard,
                arrivalPath = "road",
            }
        );

        Battle.SecondsUntil(() => enemy.Position.y < 2600, 5);
        Assert.Equal(380, enemy.Position.x, 10f);
        Battle.SecondsUntil(() => enemy.Position.x > 700, 6);
        Assert.Equal(2380, enemy.Position.y, 10f);
        Battle.SecondsUntil(() => enemy.CurrentBrain!.Id == BrainId.Guard, 10);
        Assert.InRange(Vec2.Distance(enemy.Position, new(980, 1700)), 0, 120);

        // The two stand almost on one spot, and the dummy is in a coma, so they part only if they
        // push each other away.
        var neighbour = Battle.Spawn(TestCharacters.Dummy, enemy.Position.x + 1, enemy.Position.y, AiMode.Coma);
        Battle.SecondsUntil(() => Vec2.Distance(neighbour.Position, enemy.Position) > 20, 2, "collision is on again");
    }

    /// <summary>
    /// In the case (30, 40) the target is 50 away, and a step of 100 along x carries 100 * 30 / 50
    /// = 60 towards it. So 50 / 60 of the step is needed and the remaining sixth is overshoot.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(25, 0, 0.75f)]
    [InlineData(30, 40, 1 - 50 / 60f)]
    // Beside, behind and out of reach.
    [InlineData(0, 25, 0)]
    [InlineData(-25, 0, 0)]
    [InlineData(100, 0, 0)]
    public void OvershootIsTheShareOfAStepBeyondTheTarget(float x, float y, float expected) =>
        Assert.Equal(expected, MovementAct.CalculateOvershoot(Vec2.Zero, new Vec2(1, 0), new Vec2(x, y), 100), 1e-5f);
}
