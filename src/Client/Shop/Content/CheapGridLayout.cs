/*
 * Arranges child rects in rows and columns inside the object's own rect. CountCells settles the
 * grid's dimensions, then PerformLayout shrinks the items if needed and places them row by row.
 * Nothing here watches for changes, so it has to be called again after children are added or
 * removed or the area is resized. A setup passed in overrides some of the properties for one call
 * and leaves them unchanged.
 */
using Proto.Ui;
using Setup = Proto.Ui.GridLayoutSetup.Types;

/// <summary>Places all children in a grid, hidden ones too.</summary>
public class CheapGridLayout : CheapLayout
{
    public enum TooManyItemsHandling
    {
        ScaleDown = 0,
        Overflow = 1,
    }

    public enum DistributionHandling
    {
        ClumpInCenter = 0,
        SpaceEvenly = 1,
        StartInUpperRight = 2,
    }

    public enum GridDimensions
    {
        Flexible = 0,
        FixedRowCount = 1,
        FixedColumnCount = 2,
    }

    private const int DefaultColumns = 4;
    private const int DefaultRows = 2;

    public Vec2 ItemSize { get; set; } = new(110, 140);
    public Vec2 CellSpacing { get; set; }
    public TooManyItemsHandling TooManyItems { get; set; }
    public DistributionHandling Distribution { get; set; }
    public GridDimensions Dimensions { get; set; }
    /// <summary>
    /// Used by the flexible and the fixed column modes. Zero or less falls back to the default.
    /// </summary>
    public int NominalColumnCount { get; set; } = DefaultColumns;

    /// <summary>A flexible grid that would need more rows gets one more column.</summary>
    public int NominalRowCount { get; set; } = DefaultRows;

    public override void PerformLayout() => PerformLayout(null);

    /// <param name="gridLayout">Overrides the grid's own settings for this call.</param>
    public void PerformLayout(GridLayoutSetup? gridLayout)
    {
        var count = Transform.ChildCount;
        var area = Object.Rect.Size;
        // Avoids dividing by a column count of zero and placing items in an empty area.
        if (count == 0 || area.x <= 0 || area.y <= 0)
            return;
        var (columns, rows) = CountCells(count, gridLayout);
        var cell = new Vec2(area.x / columns, area.y / rows);
        var size = ItemSize;
        var step = size + (gridLayout?.CellSpacing is { } spacing ? new Vec2(spacing.X, spacing.Y) : CellSpacing);
        // Spacing shrinks along with the items. Eight items of 110 x 140 without spacing in an
        // area of 400 x 280 get 4 x 2 cells of 100 x 140, so the scale is 100 / 110 and the items
        // become 100 wide.
        if (TooManyItems == TooManyItemsHandling.ScaleDown && (size.x > cell.x || size.y > cell.y))
        {
            var scale = MathF.Min(cell.x / step.x, cell.y / step.y);
            size *= scale;
            step *= scale;
        }

        var distribution = gridLayout?.Distribution switch
        {
            Setup.Distribution.ClumpInCenter => DistributionHandling.ClumpInCenter,
            Setup.Distribution.SpaceEvenly => DistributionHandling.SpaceEvenly,
            _ => Distribution,
        };
        var fromRight = distribution == DistributionHandling.StartInUpperRight;
        var advance = distribution == DistributionHandling.SpaceEvenly ? cell : step;
        // Centres the whole block. With 4 columns, a step of 100 and a width of 500, clumping
        // leaves (500 - 300 - 100) / 2 = 50 on each side; even spacing advances by 125 and leaves
        // 12.5.
        var margin = fromRight ? Vec2.Zero : (area - advance * new Vec2(columns - 1, rows - 1) - step) / 2;
        for (var i = 0; i < count; i++)
        {
            var item = Transform.Child(i).Object.Rect;
            // With 4 columns, index 5 lands in column 1 of row 1, counted from zero. Adding the
            // pivot's share of the step turns the cell's corner into the item's pivot point.
            var offset = margin + advance * new Vec2(i % columns, i / columns) + step * item.Pivot;
            item.Place(new Vec2(0, 1), new Vec2(fromRight ? area.x - offset.x : offset.x, -offset.y), size);
        }
    }

    /// <summary>
    /// Rounds up without floating point: 9 items by 4 gives 12 / 4 = 3. The divisor must be
    /// positive.
    /// </summary>
    private static int Ceiling(int count, int divisor) => (count + divisor - 1) / divisor;

    private (int Columns, int Rows) CountCells(int count, GridLayoutSetup? gridLayout)
    {
        var (dimensions, wanted) = gridLayout?.Dimensions switch
        {
            Setup.Dimensions.Flexible => (GridDimensions.Flexible, gridLayout.FixedDimensionValue),
            Setup.Dimensions.FixedRows => (GridDimensions.FixedRowCount, gridLayout.FixedDimensionValue),
            Setup.Dimensions.FixedColumns => (GridDimensions.FixedColumnCount, gridLayout.FixedDimensionValue),
            _ => (Dimensions, Dimensions == GridDimensions.FixedRowCount ? NominalRowCount : NominalColumnCount),
        };
        if (dimensions == GridDimensions.FixedRowCount)
        {
            var fixedRows = wanted > 0 ? wanted : DefaultRows;
            return (Ceiling(count, fixedRows), fixedRows);
        }
        var columns = wanted > 0 ? wanted : DefaultColumns;
        // Adds one column at most. Nine items in 4 columns need 3 rows, so with 2 nominal rows
        // they get 5 columns and 2 rows; eleven items still need 3 rows.
        if (dimensions == GridDimensions.Flexible && Ceiling(count, columns) > NominalRowCount)
            columns++;
        // Three items in a grid of 4 columns count as 3 columns, so the cells divide the full
        // width.
        return (Math.Min(columns, count), Ceiling(count, columns));
    }
}
