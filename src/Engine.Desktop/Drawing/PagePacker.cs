namespace Brightoak.Engine.Desktop;

/// <summary>
/// Finds room for rectangles on square pages. Small ones share blocks with finer cells: glyphs stay for long, and scattered over a page
/// they would leave no room for anything large.
/// </summary>
internal sealed class PagePacker(int size)
{
    private const int LargestSmall = 64;
    private const int BlockSize = 256;
    private const int BlockCellSize = 4;

    private readonly List<CellGrid> _pages = [];
    private readonly List<CellGrid> _blocks = [];

    public int PageCount => _pages.Count;

    public void AddPage() => _pages.Add(new CellGrid(new Region(PageCount, 0, 0, size, size), size / CellGrid.MostCells));

    public void Clear()
    {
        _pages.Clear();
        _blocks.Clear();
    }

    public bool HasRoom(int width, int height) =>
        Find(width, height) is not null || IsSmall(width, height) && Find(BlockSize, BlockSize) is not null;

    public bool TryTake(int width, int height, out Region taken)
    {
        var found = Find(width, height);
        if (found is null && IsSmall(width, height) && TryTake(BlockSize, BlockSize, out var block))
        {
            // In front, because the older blocks are nearly full.
            _blocks.Insert(0, new CellGrid(block, BlockCellSize));
            found = Find(width, height);
        }
        taken = found ?? default;
        if (found is not null)
            Mark(taken, isFree: false);
        return found is not null;
    }

    public void Return(Region taken) => Mark(taken, isFree: true);

    private static bool IsSmall(int width, int height) => Math.Max(width, height) <= LargestSmall;

    private List<CellGrid> GridsFor(int width, int height) => IsSmall(width, height) ? _blocks : _pages;

    private Region? Find(int width, int height)
    {
        foreach (var grid in GridsFor(width, height))
        {
            if (grid.Find(width, height) is { } place)
                return place;
        }
        return null;
    }

    private void Mark(Region region, bool isFree)
    {
        foreach (var grid in GridsFor(region.Width, region.Height))
        {
            if (grid.Contains(region))
                grid.Mark(region, isFree);
        }
    }
}
