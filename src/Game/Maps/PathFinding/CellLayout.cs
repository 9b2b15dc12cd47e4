/// <summary>
/// Where the cells of a grid lie in an array. Rows are a power of two long, so that an index turns into a cell by shifting; a frame of
/// guard cells spares bounds tests.
/// </summary>
internal readonly struct CellLayout
{
    private const int GuardSize = 1;

    public readonly int Width;
    public readonly int Height;
    public readonly int Stride;
    private readonly int _strideShift;

    public CellLayout(int width, int height)
    {
        Width = width;
        Height = height;
        while (1 << _strideShift < width + 2 * GuardSize)
            _strideShift++;
        Stride = 1 << _strideShift;
    }

    /// <summary>The length of the array, guard cells included.</summary>
    public int Length => (Height + 2 * GuardSize) * Stride;

    public int IndexOf(int x, int y) => x + GuardSize + (y + GuardSize << _strideShift);

    public int IndexOf(Vec2i cell) => IndexOf(cell.x, cell.y);

    public Vec2i CellOf(int index) => new((index & Stride - 1) - GuardSize, (index >> _strideShift) - GuardSize);
}
