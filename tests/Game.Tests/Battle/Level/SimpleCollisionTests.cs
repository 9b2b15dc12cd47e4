/*
 * Tests SimpleCollision on its own, with a bare level object and circles placed at exact
 * positions. The test framework builds a new instance for every case, so each starts with an empty
 * world. Add registers a circle and returns it; ResolveCollisions then moves the circles in place
 * and notes the shift in CollisionResponse, while TraceCollision reports where a mover would stop.
 * The expected positions follow from radii and edges by simple arithmetic.
 */
using static SimpleCollision;
using TeamId = CombatMaths.TeamId;
using TraceType = SimpleCollision.CharacterCharacterCollisionTraceType;

public class SimpleCollisionTests : GameTest
{
    private readonly LevelGo _level = New("level").Add<LevelGo>();
    private readonly SimpleCollision _world;

    public SimpleCollisionTests()
    {
        _world = new SimpleCollision(_level);
        // The results below show 15 acting as the small radius, used against team mates, walls and
        // lines, and 0 and 1000 as the limits of the world in x.
        _world.SetWorldConstants(15, 0, 1000);
    }

    /// <summary>
    /// Two radii of 20 need a distance of 40 and the circles start 20 apart, so 20 must be made up.
    /// Equals move 10 each, a light one moves 16 against 4, and an immovable one leaves all 20 to
    /// the other. Two immovable ones share it like equals.
    /// </summary>
    [Theory]
    [InlineData(CollisionCategory.Normal, CollisionCategory.Normal, 90, 130)]
    [InlineData(CollisionCategory.Light, CollisionCategory.Normal, 84, 124)]
    [InlineData(CollisionCategory.Immovable, CollisionCategory.Heavy, 100, 140)]
    [InlineData(CollisionCategory.Immovable, CollisionCategory.Immovable, 90, 130)]
    public void The_lighter_of_two_opponents_yields_more(CollisionCategory left, CollisionCategory right, float leftEnds, float rightEnds)
    {
        var a = Add(100, 20, TeamId.HeroesA, left);
        var b = Add(120, 20, TeamId.Enemies, right);

        _world.ResolveCollisions(Mask.Everything, 0.02f);

        Assert.Equal([leftEnds, rightEnds], [a.Position.x, b.Position.x]);
        Assert.Equal(leftEnds - 100, a.CollisionResponse.x, 0.001f);
        Assert.Equal(rightEnds - 120, b.CollisionResponse.x, 0.001f);
    }

    [Theory]
    // Within 30 they are pushed apart to it, further off only nudged while both walk.
    [InlineData(20, 0, 95, 125, false)]
    [InlineData(34, 0, 100, 134, false)]
    [InlineData(34, 1, 99.7f, 134.3f, true)]
    public void Team_mates_may_come_closer(float distance, float speed, float leftEnds, float rightEnds, bool rearSlowsDown)
    {
        var a = Add(100, 20, TeamId.HeroesA);
        var b = Add(100 + distance, 20, TeamId.HeroesA);
        a.Speed = speed;
        b.Speed = speed;
        // Both walk towards larger x, which makes a the rear one and the only one asked to slow
        // down.
        a.Velocity = new Vec2(1, 0);
        b.Velocity = new Vec2(1, 0);

        _world.ResolveCollisions(Mask.CharacterCharacter, 0.02f);

        Assert.Equal(leftEnds, a.Position.x, 0.001f);
        Assert.Equal(rightEnds, b.Position.x, 0.001f);
        Assert.Equal((rearSlowsDown, false), (a.SlowDownSuggested, b.SlowDownSuggested));
    }

    [Fact]
    public void Circles_in_one_place_part_and_disabled_ones_take_no_part()
    {
        // Coinciding centres give no direction to push in, yet the two must still end 40 apart,
        // the sum of their radii.
        var a = Add(100, 20, TeamId.HeroesA);
        var b = Add(100, 20, TeamId.Enemies);
        var ghost = Add(100, 20, TeamId.Enemies);
        // Once disabled, the ghost must neither be moved nor get in the others' way.
        ghost.Disabler.TurnOn("test");

        for (var i = 0; i < 3; i++)
            _world.ResolveCollisions(Mask.Everything, 0.02f);

        Assert.Equal(40, Vec2.Distance(a.Position, b.Position), 0.01f);
        Assert.Equal(new Vec2(100, 500), ghost.Position);
    }

    [Fact]
    public void Walls_lines_and_the_edges_of_the_world_push_back()
    {
        // A wall from 300 to 400 in both directions.
        var grid = new AStar(30, 30);
        // A cell is about 33.3 wide, so cells 9 to 11 cover 300 to 400.
        grid.SetRectBlocked(9, 9, 3, 3, true);
        _world.AddPathFinder(grid);
        _world.AddLine(new Vec2(600, 0), new Vec2(600, 900));
        var beforeWall = Add(290, 20, y: 350);
        // Starts inside the wall and must come out on the near side, at 300 - 15 = 285, like the
        // circle that only touches it.
        var inWall = Add(310, 20, y: 350);
        var beforeLine = Add(590, 20);
        var behindLine = Add(610, 20, y: 700);
        var beyond = Add(1020, 20, y: 100);

        _world.ResolveCollisions(Mask.CharacterDistanceField, 0.02f);
        Assert.Equal(285, beforeWall.Position.x, 0.1f);
        Assert.Equal(285, inWall.Position.x, 0.1f);

        _world.ResolveCollisions(Mask.CharacterWorld | Mask.CharacterBounds, 0.02f);
        // The circle before the line is put 15 away from it. The one behind is only 10 away and
        // stays put, so the line pushes from one side only.
        Assert.Equal((585, 610), (beforeLine.Position.x, behindLine.Position.x));
        // The limit holds the centre, not the rim: 1020 goes back to 1000 and the radius plays no
        // part.
        Assert.Equal((1000, -20), (beyond.Position.x, beyond.CollisionResponse.x));
    }

    /// <summary>
    /// A move from 1200 to 1100 stays outside the limit and is not made, whereas one to -100 ends
    /// at 0. The team mate stops the mover at 200 - 15 - 15 = 170. Traces that look only for
    /// heavier or immovable circles pass it and stop at the rock, at 300 - 20 - 20 = 260.
    /// </summary>
    [Theory]
    [InlineData(500, 900, Mask.CharacterBounds, TraceType.AllCollisions, 900, false)]
    [InlineData(500, 1200, Mask.CharacterBounds, TraceType.AllCollisions, 1000, true)]
    [InlineData(1200, 1100, Mask.CharacterBounds, TraceType.AllCollisions, 1200, true)]
    [InlineData(1200, -100, Mask.CharacterBounds, TraceType.AllCollisions, 0, true)]
    // The team mate at 200 has the small radius, the rock at 300 the large one; the wall begins at 500.
    [InlineData(100, 900, Mask.Everything, TraceType.AllCollisions, 170, true)]
    [InlineData(100, 900, Mask.Everything, TraceType.CollisionsWithEqualOrHeavier, 170, true)]
    [InlineData(100, 900, Mask.Everything, TraceType.CollisionsWithHeaver, 260, true)]
    [InlineData(100, 900, Mask.Everything, TraceType.CollisionsWithImmovable, 260, true)]
    [InlineData(350, 900, Mask.Everything, TraceType.AllCollisions, 466.6667f, true)]
    public void A_trace_ends_at_the_first_thing_in_its_way(float from, float to, Mask mask, TraceType type, float stop, bool stopped)
    {
        var grid = new AStar(45, 30);
        // Column 15 begins at 500. The trace that meets the wall stops at 466.67, where column 14,
        // the last free one, begins.
        grid.SetRectBlocked(15, 0, 3, 30, true);
        _level.PathFinder = grid;
        _world.AddPathFinder(grid);
        // The mover is registered in the world too, so the trace must not take it for an obstacle.
        var mover = Add(from, 20, TeamId.HeroesA);
        Add(200, 20, TeamId.HeroesA);
        Add(300, 20, TeamId.Enemies, CollisionCategory.Immovable);

        Vec2 result = default;
        var traced = _world.TraceCollision(mover, new Vec2(to, 500), ref result, mask, type);

        Assert.Equal(stop, result.x, 0.01f);
        Assert.Equal(stopped, traced == CollisionTraceResult.StoppedEarly);
    }

    /// <summary>
    /// The shared default height puts circles on one horizontal line, so pushes and stops can be
    /// read from x alone.
    /// </summary>
    private CollisionCircle Add(
        float x,
        float radius,
        TeamId team = TeamId.Enemies,
        CollisionCategory sort = CollisionCategory.Normal,
        float y = 500
    )
    {
        var circle = new CollisionCircle
        {
            Position = new Vec2(x, y),
            Radius = radius,
            Team = team,
            CollisionSort = sort,
        };
        _world.AddCircle(circle);
        return circle;
    }
}
