/// <summary>
/// The walkable cells of one map: how far each is from the nearest wall, which of them are connected, and paths over them. Belongs to one
/// thread at a time.
/// </summary>
public sealed partial class AStar
{
    private const int GuardSize = 1;
    private const int HardBlocked = -1000;

    public readonly int Width;
    public readonly int Height;

    // Rows are a power of two long, so that an index turns into a cell by shifting; a frame of guard cells spares bounds tests.
    private readonly int _stride;
    private readonly int _strideShift;
    private readonly int _strideMask;

    // Below zero in walls, above in the open: the distance to the nearest cell of the other kind. Cells written since the last
    // refresh hold just -1 or 0.
    private readonly int[] _map;
    private readonly Dictionary<DfStampOwner, DistanceFieldStamp> _activeDfStamps = [];
    private bool _mapDirty = true;

    public AStar(int width, int height)
    {
        Width = width;
        Height = height;
        while (1 << _strideShift < width + 2 * GuardSize)
            _strideShift++;
        _stride = 1 << _strideShift;
        _strideMask = _stride - 1;

        var cells = (height + 2 * GuardSize) * _stride;
        _map = new int[cells];
        _map.AsSpan().Fill(HardBlocked);
        for (var y = 0; y < height; y++)
            _map.AsSpan(IndexOf(0, y), width).Clear();

        _distMap = new DistCell[cells];
        _exits = new byte[cells];
        _cameFrom = new int[cells];
        _distsToStart = new float[cells];
        _sharedPendingSet = new PendingSet(cells);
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

    private int IndexOf(int x, int y) => x + GuardSize + (y + GuardSize << _strideShift);

    private int XOf(int index) => (index & _strideMask) - GuardSize;

    private int YOf(int index) => (index >> _strideShift) - GuardSize;

    private Vec2i CellOf(int index) => new(XOf(index), YOf(index));
}
