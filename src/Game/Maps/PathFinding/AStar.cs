/// <summary>
/// The walkable cells of one map: how far each is from the nearest wall, which of them are connected, and paths over them. Belongs to one
/// thread at a time.
/// </summary>
public sealed partial class AStar
{
    /// <summary>The value of cells outside the grid.</summary>
    internal const int HardBlocked = -1000;

    public readonly int Width;
    public readonly int Height;

    // Below zero in walls, above in the open: the distance to the nearest cell of the other kind. Cells written since the last
    // refresh hold just -1 or 0.
    private readonly int[] _map;
    private readonly CellLayout _layout;
    private readonly DistanceField _distances;
    private readonly PathSearch _search;
    private readonly Dictionary<DfStampOwner, DistanceFieldStamp> _activeDfStamps = [];
    private bool _mapDirty = true;

    public AStar(int width, int height)
    {
        Width = width;
        Height = height;
        _layout = new CellLayout(width, height);
        _map = new int[_layout.Length];
        _map.AsSpan().Fill(HardBlocked);
        for (var y = 0; y < height; y++)
            _map.AsSpan(IndexOf(0, y), width).Clear();
        _distances = new DistanceField(_layout);
        _search = new PathSearch(_layout, _map);
    }

    /// <summary>Grows with every refresh. Paths from before are then no longer valid.</summary>
    public int DistanceMapGeneration { get; set; }

    public void SetBlocked(int x, int y, bool blocked)
    {
        if (!IsValidCoordinate(x, y))
            return;
        _map[IndexOf(x, y)] = blocked ? -1 : 0;
        _mapDirty = true;
    }

    /// <summary>A rectangle that reaches over the edge changes nothing.</summary>
    public void SetRectBlocked(int x, int y, int width, int height, bool blocked)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x > Width - width || y > Height - height)
            return;
        for (var row = y; row < y + height; row++)
            _map.AsSpan(IndexOf(x, row), width).Fill(blocked ? -1 : 0);
        _mapDirty = true;
    }

    /// <summary>
    /// Blocks or opens the cells of a stamp and remembers who holds it. Opening also opens what the map or another stamp had
    /// blocked there.
    /// </summary>
    public void StampTiles(DistanceFieldStamp stamp, bool blocked, DfStampOwner owner)
    {
        for (var row = 0; row < stamp.height; row++)
        {
            for (var col = 0; col < stamp.width; col++)
            {
                if (!stamp.blocked[col + row * stamp.width] || !IsValidCoordinate(stamp.x + col, stamp.y + row))
                    continue;
                _map[IndexOf(stamp.x + col, stamp.y + row)] = blocked ? -1 : 0;
            }
        }
        _mapDirty = true;

        if (!owner.IsValid)
            return;
        if (blocked)
            _activeDfStamps[owner] = stamp;
        else
            _activeDfStamps.Remove(owner);
    }

    /// <summary>Cells one step outside the grid may be asked for too, here and in <see cref="WallDist"/>; they are walls.</summary>
    public bool IsBlocked(int x, int y) => _map[IndexOf(x, y)] < 0;

    public bool IsBlocked(Vec2i cell) => IsBlocked(cell.x, cell.y);

    /// <summary>The distance to the nearest wall in cells; inside walls the distance out, as a negative number.</summary>
    public int WallDist(int x, int y) => _map[IndexOf(x, y)];

    public bool IsValidCoordinate(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;

    public bool IsValidCoordinate(Vec2i cell) => IsValidCoordinate(cell.x, cell.y);

    /// <summary>Cells beyond the right and the upper edge end in the frame around the grid, not in its last cells.</summary>
    public Vec2i ClampCoordinate(Vec2i cell) => new(Math.Clamp(cell.x, 0, Width), Math.Clamp(cell.y, 0, Height));

    /// <summary>The cell of the grid that lies nearest.</summary>
    public Vec2i NearestCell(Vec2i cell) => new(Math.Clamp(cell.x, 0, Width - 1), Math.Clamp(cell.y, 0, Height - 1));

    public bool IsCellStamped(int x, int y)
    {
        foreach (var stamp in _activeDfStamps.Values)
        {
            if (stamp.Covers(x, y))
                return true;
        }
        return false;
    }

    public bool IsCellStamped(Vec2i cell) => IsCellStamped(cell.x, cell.y);

    public int Islands
    {
        get
        {
            RefreshIfDirty();
            return _distances.Islands;
        }
    }

    /// <summary>The number of the region that a cell belongs to, from 0; -1 in walls.</summary>
    public int IslandId(int x, int y)
    {
        RefreshIfDirty();
        return _distances.IslandOf(IndexOf(x, y));
    }

    public int IslandId(Vec2i cell) => IslandId(cell.x, cell.y);

    public int IslandId_Safe(int x, int y) => IsValidCoordinate(x, y) ? IslandId(x, y) : -1;

    public int IslandId_Safe(Vec2i cell) => IslandId_Safe(cell.x, cell.y);

    /// <summary>The cell of an island that lies nearest to this one.</summary>
    public Vec2i IslandConnection(int x, int y, int dstIslandId)
    {
        RefreshIfDirty();
        return _layout.CellOf(_distances.NearestOfIsland(IndexOf(x, y), dstIslandId));
    }

    public Vec2i IslandConnection(Vec2i cell, int dstIslandId) => IslandConnection(cell.x, cell.y, dstIslandId);

    /// <summary>The open cell nearest to a blocked one, on any island. Without any, the result is the cell itself.</summary>
    public Vec2i NearestOpenCell(Vec2i cell)
    {
        RefreshIfDirty();
        return _layout.CellOf(_distances.NearestOpenCell(IndexOf(cell.x, cell.y)));
    }

    /// <summary>
    /// The cheapest path between two cells. Steps nearer to a wall than preferred cost more, or are ruled out when the distance is
    /// enforced. A start or goal in a wall moves to the nearest open cell, a goal on another island to the nearest cell of this one. Where
    /// there is no path the result holds only its first cell.
    /// </summary>
    public Path FindPath(Vec2i from, Vec2i to, int preferredDist, bool enforceRadius, string debugReason)
    {
        RefreshIfDirty();
        int origin = _layout.IndexOf(NearestCell(from)),
            start = _distances.NearestOpenCell(origin),
            goal = _distances.NearestOpenCell(_layout.IndexOf(NearestCell(to)));
        if (_map[start] >= 0 && _map[goal] >= 0)
        {
            var island = _distances.IslandOf(start);
            if (island != _distances.IslandOf(goal))
                goal = _distances.NearestOfIsland(goal, island);
            if (_search.FindPath(origin, start, goal, preferredDist, enforceRadius) is { } points)
                return new Path(this, points);
        }

        var cell = _layout.CellOf(start);
        Log.Pathfinder.WarningFormat(
            "AStar.FindPath failed. from={0} to={1} radius={2}{3} - Debug Reason '{4}'",
            cell + Vec2i.One,
            _layout.CellOf(goal) + Vec2i.One,
            preferredDist,
            enforceRadius ? "(enforced)" : "",
            debugReason
        );
        var point = new Point(cell, _map[start]);
        return new Path(this, [point, point]);
    }

    /// <summary>Refreshes everything that depends on the walls. Queries do it themselves when a cell has changed.</summary>
    public void UpdateDistanceField()
    {
        DistanceMapGeneration++;
        _distances.Update(_map);
        _search.FindExits();
        _mapDirty = false;
        Log.Pathfinder.LogFormat("AStar, found {0} islands", _distances.Islands);
    }

    internal void RefreshIfDirty()
    {
        if (_mapDirty)
            UpdateDistanceField();
    }

    private int IndexOf(int x, int y) => _layout.IndexOf(x, y);
}
