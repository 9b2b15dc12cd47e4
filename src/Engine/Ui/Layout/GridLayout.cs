namespace Brightoak.Engine;

/// <summary>Places children of one size in rows, from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vec2 CellSize
    {
        get;
        set => Change(ref field, value);
    } = new(100, 100);
    public Vec2 Spacing
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>A fixed number of columns; 0 for as many as fit.</summary>
    public int Columns
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>A fixed number of rows, where <see cref="Columns"/> is 0; 0 for as many as it takes.</summary>
    public int Rows
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Whether columns are filled one after the other instead of rows.</summary>
    public bool FillsColumnsFirst
    {
        get;
        set => Change(ref field, value);
    }

    protected override void Measure(int axis)
    {
        var count = Parts.Count;
        if (axis == 0)
        {
            var (least, wanted) =
                Columns > 0 ? (Columns, Columns)
                : Rows > 0 ? (DivideUp(count, Rows), DivideUp(count, Rows))
                : (1, (int)MathF.Ceiling(MathF.Sqrt(count)));
            Want(0, Length(0, least), Length(0, wanted), -1);
        }
        else
        {
            var rows = DivideUp(count, CellsAcross());
            Want(1, Length(1, rows), Length(1, rows), -1);
        }
    }

    protected override void LayOut(int axis)
    {
        // Cells depend on the width, but are placed in both steps, because a child's position is set axis by axis.
        var columns = CellsAcross();
        var rows = DivideUp(Parts.Count, columns);
        var (usedColumns, usedRows) = (Math.Min(columns, Parts.Count), rows);
        if (FillsColumnsFirst)
            usedColumns = DivideUp(Parts.Count, Math.Max(rows, 1));
        var start = StartOf(axis, Length(axis, axis == 0 ? usedColumns : usedRows) - PaddingOf(axis));
        for (var i = 0; i < Parts.Count; i++)
        {
            var (column, row) = FillsColumnsFirst ? (i / rows, i % rows) : (i % columns, i / columns);
            Put(Parts[i], axis, start + (axis == 0 ? column : row) * (CellSize[axis] + Spacing[axis]), CellSize[axis]);
        }
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        var other = (GridLayout)source;
        CellSize = other.CellSize;
        Spacing = other.Spacing;
        Columns = other.Columns;
        Rows = other.Rows;
        FillsColumnsFirst = other.FillsColumnsFirst;
    }

    private int CellsAcross()
    {
        if (Columns > 0)
            return Columns;
        if (Rows > 0)
            return Math.Max(1, DivideUp(Parts.Count, Rows));
        var step = CellSize.x + Spacing.x;
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)((Object.Rect.Size.x - PaddingOf(0) + Spacing.x + 0.001f) / step));
    }

    private float Length(int axis, int cells) =>
        PaddingOf(axis) + cells * (CellSize[axis] + Spacing[axis]) - (cells > 0 ? Spacing[axis] : 0);

    private static int DivideUp(int count, int by) => (int)(((long)count + by - 1) / by);
}
