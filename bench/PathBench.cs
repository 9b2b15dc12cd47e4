using BenchmarkDotNet.Attributes;

namespace Brightoak.Bench;

/// <summary>Walkers on the grid of a large map, and what a changed wall costs.</summary>
[MemoryDiagnoser]
public class PathBench
{
    private const int Walkers = 200;

    private readonly AStar _field = Scatter(new AStar(120, 240), 60);
    private readonly AStar _chain = Rooms(new AStar(30, 600), 20);
    private readonly (Vec2i From, Vec2i To)[] _routes = new (Vec2i, Vec2i)[Walkers];

    public PathBench()
    {
        Log.InitLogger();
        var random = new Random(3);
        for (var i = 0; i < Walkers; i++)
            _routes[i] = (new Vec2i(random.Next(120), random.Next(240)), new Vec2i(random.Next(120), random.Next(240)));
    }

    /// <summary>From the bottom to the top, as a squad plans it.</summary>
    [Benchmark]
    public int AcrossTheGrid() => _field.FindPath(new Vec2i(55, 2), new Vec2i(65, 237), 10, false, "").points.Length;

    [Benchmark]
    public int CornerToCorner() => _field.FindPath(new Vec2i(2, 2), new Vec2i(117, 237), 1, false, "").points.Length;

    /// <summary>Each from anywhere to anywhere; the time is that of one search.</summary>
    [Benchmark(OperationsPerInvoke = Walkers)]
    public int AllWalkers()
    {
        var points = 0;
        foreach (var (from, to) in _routes)
            points += _field.FindPath(from, to, 3, false, "").points.Length;
        return points;
    }

    [Benchmark]
    public int RebuildTwentyIslands()
    {
        _chain.UpdateDistanceField();
        return _chain.Islands;
    }

    /// <summary>The same, with the paths from everywhere to each island.</summary>
    [Benchmark]
    public int RebuildAndConnectTwentyIslands()
    {
        _chain.UpdateDistanceField();
        var sum = 0;
        for (var i = 0; i < _chain.Islands; i++)
            sum += _chain.IslandConnection(0, 0, i).y;
        return sum;
    }

    private static AStar Scatter(AStar grid, int walls)
    {
        var random = new Random(7);
        for (var i = 0; i < walls; i++)
            grid.SetRectBlocked(random.Next(110), 8 + random.Next(215), 3 + random.Next(8), 3 + random.Next(6), true);
        return grid;
    }

    private static AStar Rooms(AStar grid, int rooms)
    {
        for (var i = 1; i < rooms; i++)
            grid.SetRectBlocked(0, i * grid.Height / rooms, grid.Width, 1, true);
        return grid;
    }
}
