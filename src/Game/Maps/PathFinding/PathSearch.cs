/// <summary>The search for the cheapest path over a grid. Everything but the points that it returns is reused.</summary>
/// <param name="layout">Where the cells lie.</param>
/// <param name="map">How far each cell is from the walls, and below zero in them. Only read.</param>
internal sealed class PathSearch(CellLayout layout, int[] map)
{
    private const float MaxDist = float.MaxValue;

    // A marker instead of a cost: no path to a cell that has been visited is ever shorter.
    private const float Visited = -1;

    // The eight steps from a cell, always in this order.
    private static readonly Vec2i[] s_steps =
    [
        new(1, 0),
        new(-1, 0),
        new(0, 1),
        new(0, -1),
        new(1, 1),
        new(1, -1),
        new(-1, 1),
        new(-1, -1),
    ];

    // Per cell the directions in which a step is possible, one bit for each.
    private readonly byte[] _exits = new byte[layout.Length];
    private readonly int[] _cameFrom = new int[layout.Length];
    private readonly float[] _distsToStart = new float[layout.Length];
    private readonly PendingSet _pending = new(layout.Length);

    /// <summary>Needed whenever the walls have changed.</summary>
    public void FindExits()
    {
        var stride = layout.Stride;
        for (var y = 0; y < layout.Height; y++)
        {
            for (int i = layout.IndexOf(0, y), end = i + layout.Width; i < end; i++)
            {
                bool right = map[i + 1] >= 0,
                    left = map[i - 1] >= 0,
                    up = map[i + stride] >= 0,
                    down = map[i - stride] >= 0;
                var exits = (right ? 1 : 0) | (left ? 2 : 0) | (up ? 4 : 0) | (down ? 8 : 0);
                // No path leads around the corner of a wall.
                if (right && up && map[i + 1 + stride] >= 0)
                    exits |= 16;
                if (right && down && map[i + 1 - stride] >= 0)
                    exits |= 32;
                if (left && up && map[i - 1 + stride] >= 0)
                    exits |= 64;
                if (left && down && map[i - 1 - stride] >= 0)
                    exits |= 128;
                _exits[i] = (byte)exits;
            }
        }
    }

    /// <summary>
    /// The cheapest path, or null. Steps nearer to a wall than preferred cost more, or are ruled out when the distance is enforced. The
    /// origin is where the path begins: the start, or a cell in a wall beside it.
    /// </summary>
    public AStar.Point[]? FindPath(int origin, int start, int goal, int preferredDist, bool enforceRadius)
    {
        _cameFrom[origin] = 0;
        if (start != origin)
            _cameFrom[start] = origin;
        return Search(start, goal, preferredDist, enforceRadius) ? PathTo(goal) : null;
    }

    private bool Search(int start, int goal, int preferredDist, bool enforceRadius)
    {
        Array.Fill(_distsToStart, MaxDist);
        var goalCell = layout.CellOf(goal);
        _pending.Clear();
        _distsToStart[start] = 0;
        _pending.Add(start, MathTools.OctileDistance(layout.CellOf(start), goalCell), false);

        while (_pending.Count > 0)
        {
            var current = _pending.First;
            if (current == goal && _distsToStart[current] != Visited)
                return true;
            _pending.RemoveFirst();
            if (_distsToStart[current] != Visited)
                Expand(current, goalCell, preferredDist, enforceRadius);
        }
        return false;
    }

    private void Expand(int current, Vec2i goal, int preferredDist, bool enforceRadius)
    {
        var costSoFar = _distsToStart[current];
        _distsToStart[current] = Visited;
        for (var direction = 0; direction < s_steps.Length; direction++)
        {
            if ((_exits[current] & 1 << direction) == 0)
                continue;
            var next = current + s_steps[direction].x + s_steps[direction].y * layout.Stride;
            var stepCost = direction < 4 ? 1 : MathTools.Sqrt2;
            var cost = stepCost * (1 + WallPenalty(current, next, preferredDist, enforceRadius)) + costSoFar;
            if (cost >= _distsToStart[next])
                continue;
            _pending.Add(next, cost + MathTools.OctileDistance(layout.CellOf(next), goal), _distsToStart[next] != MaxDist);
            _distsToStart[next] = cost;
            _cameFrom[next] = current;
        }
    }

    /// <summary>What a step to a cell that is nearer to a wall than preferred costs extra. Steps away from the wall cost nothing.</summary>
    private float WallPenalty(int from, int to, int preferredDist, bool enforceRadius)
    {
        var missing = preferredDist - map[to];
        if (missing <= 0 || preferredDist <= 1)
            return 0;
        if (enforceRadius)
            return MaxDist;
        return map[to] > map[from] ? 0 : (map[to] < map[from] ? 2f : 0.5f) * missing;
    }

    private AStar.Point[] PathTo(int goal)
    {
        var count = 0;
        for (var i = goal; i != 0; i = _cameFrom[i])
            count++;

        var points = new AStar.Point[count];
        for (var i = goal; i != 0; i = _cameFrom[i])
            points[--count] = new AStar.Point(layout.CellOf(i), map[i]);
        return points;
    }
}
