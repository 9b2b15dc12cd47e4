namespace Brightoak.Engine.Desktop;

/// <summary>A square area of at most 128 by 128 cells, each free or taken. Rectangles are rounded up to whole cells.</summary>
internal sealed class CellGrid
{
    public const int MostCells = 128;

    private readonly Region _area;
    private readonly int _cellSize;

    /// <summary>A bit for each free cell.</summary>
    private readonly UInt128[] _rows;

    public CellGrid(Region area, int cellSize)
    {
        _area = area;
        _cellSize = cellSize;
        _rows = new UInt128[area.Height / cellSize];
        Array.Fill(_rows, Bits(area.Width / cellSize));
    }

    public bool Contains(in Region region) =>
        region.Page == _area.Page && (uint)(region.X - _area.X) < _area.Width && (uint)(region.Y - _area.Y) < _area.Height;

    /// <summary>The topmost free place of this size, so that the bottom stays free for large ones.</summary>
    public Region? Find(int width, int height)
    {
        var (columns, rows) = (Cells(width), Cells(height));
        Span<UInt128> starts = stackalloc UInt128[_rows.Length];
        for (var bottom = 0; bottom < _rows.Length; bottom++)
        {
            var common = starts[bottom] = StartsOfRuns(_rows[bottom], columns);
            var top = bottom - rows + 1;
            if (top < 0)
                continue;
            for (var y = top; y < bottom && common != 0; y++)
                common &= starts[y];
            if (common != 0)
                return new Region(
                    _area.Page,
                    _area.X + (int)UInt128.TrailingZeroCount(common) * _cellSize,
                    _area.Y + top * _cellSize,
                    width,
                    height
                );
        }
        return null;
    }

    public void Mark(in Region region, bool isFree)
    {
        var bits = Bits(Cells(region.Width)) << (region.X - _area.X) / _cellSize;
        foreach (ref var row in _rows.AsSpan((region.Y - _area.Y) / _cellSize, Cells(region.Height)))
            row = isFree ? row | bits : row & ~bits;
    }

    private static UInt128 Bits(int count) => UInt128.MaxValue >> MostCells - count;

    /// <summary>Keeps the bits at which a run of so many set bits begins.</summary>
    private static UInt128 StartsOfRuns(UInt128 bits, int length)
    {
        for (var known = 1; known < length && bits != 0; known *= 2)
            bits &= bits >> Math.Min(known, length - known);
        return bits;
    }

    private int Cells(int texels) => (texels + _cellSize - 1) / _cellSize;
}
