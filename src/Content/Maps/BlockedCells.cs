using Proto.Tiled;

namespace Brightoak.Content.Maps;

/// <summary>The blocked cells, in thirds of a tile, and the fewest axis-aligned rectangles that cover them.</summary>
internal sealed class BlockedCells(int width, int height)
{
    private readonly bool[,] _blocked = new bool[width, height];

    public bool this[int x, int y]
    {
        get => _blocked[x, y];
        set => _blocked[x, y] = value;
    }

    public void Fill(int x, int y, int width, int height, bool blocked = true)
    {
        for (var row = y; row < y + height; row++)
        {
            for (var column = x; column < x + width; column++)
                _blocked[column, row] = blocked;
        }
    }

    /// <summary>
    /// Blocks the open cells that no open square of this size covers, such as those between a statue and the wall behind it. There is
    /// open ground above and below the grid, but none beside it.
    /// </summary>
    public void CloseGaps(int size)
    {
        var isRoomy = new bool[width, height];
        for (var y = 1 - size; y < height; y++)
        {
            for (var x = 0; x + size <= width; x++)
            {
                if (IsOpen(x, y, size))
                    Mark(x, y);
            }
        }
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
                _blocked[x, y] |= !isRoomy[x, y];
        }

        void Mark(int left, int top)
        {
            for (var y = Math.Max(top, 0); y < Math.Min(top + size, height); y++)
            {
                for (var x = left; x < left + size; x++)
                    isRoomy[x, y] = true;
            }
        }
    }

    private bool IsOpen(int left, int top, int size)
    {
        for (var y = Math.Max(top, 0); y < Math.Min(top + size, height); y++)
        {
            for (var x = left; x < left + size; x++)
            {
                if (_blocked[x, y])
                    return false;
            }
        }
        return true;
    }

    /// <summary>Empties the grid.</summary>
    public IEnumerable<Proto.Tiled.Object> TakeRectangles(int cellSize)
    {
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                if (!_blocked[x, y])
                    continue;
                int right = x + 1,
                    bottom = y + 1;
                while (right < width && _blocked[right, y])
                    right++;
                while (bottom < height && IsFull(x, right, bottom))
                    bottom++;
                Fill(x, y, right - x, bottom - y, false);
                yield return new Proto.Tiled.Object
                {
                    X = x * cellSize,
                    Y = y * cellSize,
                    Width = (uint)((right - x) * cellSize),
                    // Shapes are traced a pixel lower than they are drawn and must not touch the row below.
                    Height = (uint)((bottom - y) * cellSize - 1),
                };
            }
        }
    }

    private bool IsFull(int left, int right, int row)
    {
        for (var x = left; x < right; x++)
        {
            if (!_blocked[x, row])
                return false;
        }
        return true;
    }
}
