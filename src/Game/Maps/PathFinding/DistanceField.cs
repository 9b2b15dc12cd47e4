using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

/// <summary>What follows from a grid's walls: each cell's distance to them, its island, and the nearest cell of any other.</summary>
internal sealed class DistanceField(CellLayout layout)
{
    // As far as an offset can be: nothing found yet.
    private const short MaxXyDist = 16383;
    private const int MaxSqDist = MaxXyDist * MaxXyDist;

    /// <summary>A cell that takes over the offset to the nearest target cell from its neighbours.</summary>
    private interface ICell<T>
    {
        /// <summary>Nothing can be nearer.</summary>
        bool IsSought { get; }

        void Relax(in T neighbour, int ox, int oy);
    }

    private struct Offset : ICell<Offset>
    {
        public int sqDist;
        public short dx;
        public short dy;

        public static Offset Unknown =>
            new()
            {
                sqDist = MaxSqDist,
                dx = MaxXyDist,
                dy = MaxXyDist,
            };

        public readonly bool IsSought => sqDist == 0;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Relax(in Offset neighbour, int ox, int oy) => TakeIfNearer(ox + neighbour.dx, oy + neighbour.dy);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void TakeIfNearer(int ox, int oy)
        {
            var candidate = ox * ox + oy * oy;
            if (candidate >= sqDist)
                return;
            sqDist = candidate;
            dx = (short)ox;
            dy = (short)oy;
        }
    }

    private struct DistCell : ICell<DistCell>
    {
        // From a wall to the nearest open cell, and from an open cell to the nearest wall.
        public Offset toOther;

        // 0 in walls.
        public int island;
        public bool inside;

        public readonly bool IsSought => false;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Relax(in DistCell neighbour, int ox, int oy)
        {
            if (inside == neighbour.inside)
                toOther.Relax(neighbour.toOther, ox, oy);
            else
                toOther.TakeIfNearer(ox, oy);
        }
    }

    private sealed class IslandConnections(int cells)
    {
        public readonly Offset[] Cells = new Offset[cells];
        public bool UpToDate;
    }

    private readonly DistCell[] _distMap = new DistCell[layout.Length];
    private readonly List<IslandConnections> _islandConnections = [];
    private readonly Stack<int> _floodStack = new();

    public int Islands { get; private set; }

    /// <summary>Takes the walls, which are the cells below zero, and replaces every cell by its distance.</summary>
    public void Update(int[] map)
    {
        for (var i = 0; i < _distMap.Length; i++)
            _distMap[i] = new DistCell { toOther = Offset.Unknown, inside = map[i] < 0 };
        Sweep(_distMap);
        WriteDistances(map);
        foreach (var connections in _islandConnections)
            connections.UpToDate = false;
    }

    /// <summary>From 0; -1 in walls.</summary>
    public int IslandOf(int index) => _distMap[index].island - 1;

    /// <summary>The cell itself unless it is blocked, and on a grid without any open cell.</summary>
    public int NearestOpenCell(int index)
    {
        ref var c = ref _distMap[index];
        return c.inside && c.toOther.sqDist < MaxSqDist ? Follow(index, c.toOther) : index;
    }

    /// <summary>The offsets behind it are computed when an island is first asked for.</summary>
    public int NearestOfIsland(int index, int island)
    {
        while (_islandConnections.Count <= island)
            _islandConnections.Add(new IslandConnections(_distMap.Length));
        var connections = _islandConnections[island];
        if (!connections.UpToDate)
            Connect(connections, island + 1);
        return Follow(index, connections.Cells[index]);
    }

    private int Follow(int index, Offset offset) => index + offset.dx + offset.dy * layout.Stride;

    /// <summary>
    /// Propagates offsets from cell to cell, once up and once down. The order decides which of two equally near cells wins, and paths
    /// depend on that.
    /// </summary>
    private void Sweep<T>(T[] field)
        where T : struct, ICell<T>
    {
        ref var cells = ref MemoryMarshal.GetArrayDataReference(field);
        int width = layout.Width,
            stride = layout.Stride;
        for (var y = 0; y < layout.Height; y++)
        {
            int first = layout.IndexOf(0, y),
                last = first + width - 1;
            for (var i = first; i <= last; i++)
            {
                ref var c = ref Unsafe.Add(ref cells, i);
                if (c.IsSought)
                    continue;
                c.Relax(Unsafe.Add(ref cells, i - 1), -1, 0);
                c.Relax(Unsafe.Add(ref cells, i - stride), 0, -1);
                c.Relax(Unsafe.Add(ref cells, i - stride - 1), -1, -1);
                c.Relax(Unsafe.Add(ref cells, i - stride + 1), 1, -1);
            }
            for (var i = last; i >= first; i--)
                Unsafe.Add(ref cells, i).Relax(Unsafe.Add(ref cells, i + 1), 1, 0);
        }
        for (var y = layout.Height - 1; y >= 0; y--)
        {
            int first = layout.IndexOf(0, y),
                last = first + width - 1;
            for (var i = last; i >= first; i--)
            {
                ref var c = ref Unsafe.Add(ref cells, i);
                if (c.IsSought)
                    continue;
                c.Relax(Unsafe.Add(ref cells, i + 1), 1, 0);
                c.Relax(Unsafe.Add(ref cells, i + stride), 0, 1);
                c.Relax(Unsafe.Add(ref cells, i + stride + 1), 1, 1);
                c.Relax(Unsafe.Add(ref cells, i + stride - 1), -1, 1);
            }
            for (var i = first; i <= last; i++)
                Unsafe.Add(ref cells, i).Relax(Unsafe.Add(ref cells, i - 1), -1, 0);
        }
    }

    /// <summary>Also numbers the islands, in the order of their first cells.</summary>
    private void WriteDistances(int[] map)
    {
        Islands = 0;
        for (var y = 0; y < layout.Height; y++)
        {
            for (int i = layout.IndexOf(0, y), end = i + layout.Width; i < end; i++)
            {
                ref var c = ref _distMap[i];
                var distance = (int)MathF.Sqrt(c.toOther.sqDist);
                map[i] = c.inside ? -distance : distance;
                if (!c.inside && c.island == 0)
                    FloodIsland(i, ++Islands);
            }
        }
    }

    /// <summary>Labels all cells that can be reached by orthogonal steps. The blocked guard frame keeps the fill inside the grid.</summary>
    private void FloodIsland(int start, int label)
    {
        _distMap[start].island = label;
        _floodStack.Push(start);
        while (_floodStack.TryPop(out var cell))
        {
            foreach (var neighbour in (ReadOnlySpan<int>)[cell - layout.Stride, cell + layout.Stride, cell - 1, cell + 1])
            {
                ref var c = ref _distMap[neighbour];
                if (c.inside || c.island != 0)
                    continue;
                c.island = label;
                _floodStack.Push(neighbour);
            }
        }
    }

    private void Connect(IslandConnections connections, int label)
    {
        for (var i = 0; i < _distMap.Length; i++)
            connections.Cells[i] = _distMap[i].island == label ? default : Offset.Unknown;
        Sweep(connections.Cells);
        connections.UpToDate = true;
    }
}
