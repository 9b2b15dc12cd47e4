using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

/// <summary>What is derived from the walls: distances, islands, and from everywhere the path to each island.</summary>
public sealed partial class AStar
{
    // As far as an offset can be: nothing found yet.
    private const short MaxXyDist = 16383;
    private const int MaxSqDist = MaxXyDist * MaxXyDist;

    private struct DistCell
    {
        public int sqDist;

        // To the nearest cell of the other kind.
        public short dx;
        public short dy;

        // 0 in walls.
        public int island;
        public bool inside;
    }

    private struct IslandDistCell
    {
        // 0 on the island itself.
        public int sqDist;
        public short dx;
        public short dy;
    }

    private sealed class IslandConnections(int cells)
    {
        public readonly IslandDistCell[] Cells = new IslandDistCell[cells];
        public bool UpToDate;
    }

    private readonly DistCell[] _distMap;
    private readonly List<IslandConnections> _islandConnections = [];
    private readonly Stack<int> _floodStack = new();
    private int _islands;

    public int Islands
    {
        get
        {
            RefreshIfDirty();
            return _islands;
        }
    }

    /// <summary>Refreshes everything that depends on the walls. Queries do it themselves when a cell has changed.</summary>
    public void UpdateDistanceField()
    {
        DistanceMapGeneration++;
        ResetDistances();
        SweepDistances();
        _islands = NumberIslands();
        FindExits();
        foreach (var connections in _islandConnections)
            connections.UpToDate = false;
        _mapDirty = false;
        Log.Pathfinder.LogFormat("AStar, found {0} islands", _islands);
    }

    /// <summary>The number of the region that a cell belongs to, from 0; -1 in walls.</summary>
    public int IslandId(int x, int y)
    {
        RefreshIfDirty();
        return _distMap[IndexOf(x, y)].island - 1;
    }

    public int IslandId(Vec2i cell) => IslandId(cell.x, cell.y);

    public int IslandId_Safe(int x, int y) => IsValidCoordinate(x, y) ? IslandId(x, y) : -1;

    public int IslandId_Safe(Vec2i cell) => IslandId_Safe(cell.x, cell.y);

    /// <summary>The cell of an island that lies nearest to this one.</summary>
    public Vec2i IslandConnection(int x, int y, int dstIslandId)
    {
        RefreshIfDirty();
        return CellOf(NearestOfIsland(IndexOf(x, y), dstIslandId));
    }

    public Vec2i IslandConnection(Vec2i cell, int dstIslandId) => IslandConnection(cell.x, cell.y, dstIslandId);

    /// <summary>The open cell nearest to a blocked one, on any island. Without any, the result is the cell itself.</summary>
    public Vec2i NearestOpenCell(Vec2i cell)
    {
        RefreshIfDirty();
        var found = _distMap[IndexOf(cell.x, cell.y)];
        return found.inside && found.sqDist < MaxSqDist ? cell + new Vec2i(found.dx, found.dy) : cell;
    }

    private void RefreshIfDirty()
    {
        if (_mapDirty)
            UpdateDistanceField();
    }

    private void ResetDistances()
    {
        for (var i = 0; i < _distMap.Length; i++)
        {
            var inside = _map[i] < 0;
            _distMap[i] = new DistCell
            {
                sqDist = MaxSqDist,
                dx = MaxXyDist,
                dy = MaxXyDist,
                inside = inside,
            };
        }
    }

    /// <summary>
    /// Propagates offsets from cell to cell, once up and once down. The order decides which of two equally near cells wins, and paths
    /// depend on that.
    /// </summary>
    private void SweepDistances()
    {
        ref var cells = ref MemoryMarshal.GetArrayDataReference(_distMap);
        for (var y = 0; y < Height; y++)
        {
            int first = IndexOf(0, y),
                last = first + Width - 1;
            for (var i = first; i <= last; i++)
            {
                ref var c = ref Unsafe.Add(ref cells, i);
                Relax(ref c, Unsafe.Add(ref cells, i - 1), -1, 0);
                Relax(ref c, Unsafe.Add(ref cells, i - _stride), 0, -1);
                Relax(ref c, Unsafe.Add(ref cells, i - _stride - 1), -1, -1);
                Relax(ref c, Unsafe.Add(ref cells, i - _stride + 1), 1, -1);
            }
            for (var i = last; i >= first; i--)
                Relax(ref Unsafe.Add(ref cells, i), Unsafe.Add(ref cells, i + 1), 1, 0);
        }
        for (var y = Height - 1; y >= 0; y--)
        {
            int first = IndexOf(0, y),
                last = first + Width - 1;
            for (var i = last; i >= first; i--)
            {
                ref var c = ref Unsafe.Add(ref cells, i);
                Relax(ref c, Unsafe.Add(ref cells, i + 1), 1, 0);
                Relax(ref c, Unsafe.Add(ref cells, i + _stride), 0, 1);
                Relax(ref c, Unsafe.Add(ref cells, i + _stride + 1), 1, 1);
                Relax(ref c, Unsafe.Add(ref cells, i + _stride - 1), -1, 1);
            }
            for (var i = first; i <= last; i++)
                Relax(ref Unsafe.Add(ref cells, i), Unsafe.Add(ref cells, i - 1), -1, 0);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Relax(ref DistCell c, in DistCell n, int ox, int oy)
    {
        if (c.inside == n.inside)
        {
            ox = ox + n.dx;
            oy = oy + n.dy;
        }
        var sqDist = ox * ox + oy * oy;
        if (sqDist >= c.sqDist)
            return;
        c.sqDist = sqDist;
        c.dx = (short)ox;
        c.dy = (short)oy;
    }

    /// <summary>Writes the distances into the map and numbers the islands in the order of their first cells.</summary>
    private int NumberIslands()
    {
        var islands = 0;
        for (var y = 0; y < Height; y++)
        {
            for (int i = IndexOf(0, y), end = i + Width; i < end; i++)
            {
                ref var c = ref _distMap[i];
                var distance = (int)MathF.Sqrt(c.sqDist);
                _map[i] = c.inside ? -distance : distance;
                if (!c.inside && c.island == 0)
                    FloodIsland(i, ++islands);
            }
        }
        return islands;
    }

    /// <summary>Labels all cells that can be reached by orthogonal steps. The blocked guard frame keeps the fill inside the grid.</summary>
    private void FloodIsland(int start, int label)
    {
        _distMap[start].island = label;
        _floodStack.Push(start);
        while (_floodStack.TryPop(out var cell))
        {
            foreach (var neighbour in (ReadOnlySpan<int>)[cell - _stride, cell + _stride, cell - 1, cell + 1])
            {
                ref var c = ref _distMap[neighbour];
                if (c.inside || c.island != 0)
                    continue;
                c.island = label;
                _floodStack.Push(neighbour);
            }
        }
    }

    /// <summary>
    /// Where the path from a cell to the nearest one of an island ends. The field behind it is computed when first needed.
    /// </summary>
    private int NearestOfIsland(int index, int island)
    {
        while (_islandConnections.Count <= island)
            _islandConnections.Add(new IslandConnections(_map.Length));
        var connections = _islandConnections[island];
        if (!connections.UpToDate)
            Connect(connections, island + 1);

        ref var c = ref connections.Cells[index];
        return c.sqDist == 0 ? index : index + c.dx + c.dy * _stride;
    }

    private void Connect(IslandConnections connections, int label)
    {
        for (var i = 0; i < _distMap.Length; i++)
        {
            connections.Cells[i] = new IslandDistCell
            {
                sqDist = _distMap[i].island == label ? 0 : MaxSqDist,
                dx = MaxXyDist,
                dy = MaxXyDist,
            };
        }

        ref var cells = ref MemoryMarshal.GetArrayDataReference(connections.Cells);
        for (var y = 0; y < Height; y++)
        {
            int first = IndexOf(0, y),
                last = first + Width - 1;
            for (var i = first; i <= last; i++)
            {
                ref var c = ref Unsafe.Add(ref cells, i);
                if (c.sqDist == 0)
                    continue;
                Relax(ref c, Unsafe.Add(ref cells, i - 1), -1, 0);
                Relax(ref c, Unsafe.Add(ref cells, i - _stride), 0, -1);
                Relax(ref c, Unsafe.Add(ref cells, i - _stride - 1), -1, -1);
                Relax(ref c, Unsafe.Add(ref cells, i - _stride + 1), 1, -1);
            }
            for (var i = last; i >= first; i--)
                Relax(ref Unsafe.Add(ref cells, i), Unsafe.Add(ref cells, i + 1), 1, 0);
        }
        for (var y = Height - 1; y >= 0; y--)
        {
            int first = IndexOf(0, y),
                last = first + Width - 1;
            for (var i = last; i >= first; i--)
            {
                ref var c = ref Unsafe.Add(ref cells, i);
                if (c.sqDist == 0)
                    continue;
                Relax(ref c, Unsafe.Add(ref cells, i + 1), 1, 0);
                Relax(ref c, Unsafe.Add(ref cells, i + _stride), 0, 1);
                Relax(ref c, Unsafe.Add(ref cells, i + _stride + 1), 1, 1);
                Relax(ref c, Unsafe.Add(ref cells, i + _stride - 1), -1, 1);
            }
            for (var i = first; i <= last; i++)
                Relax(ref Unsafe.Add(ref cells, i), Unsafe.Add(ref cells, i - 1), -1, 0);
        }
        connections.UpToDate = true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Relax(ref IslandDistCell c, in IslandDistCell n, int ox, int oy)
    {
        if (n.sqDist != 0)
        {
            ox = ox + n.dx;
            oy = oy + n.dy;
        }
        // The island's own cells have distance 0, which nothing is below.
        var sqDist = ox * ox + oy * oy;
        if (sqDist >= c.sqDist)
            return;
        c.sqDist = sqDist;
        c.dx = (short)ox;
        c.dy = (short)oy;
    }
}
