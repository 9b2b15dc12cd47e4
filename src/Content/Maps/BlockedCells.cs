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
