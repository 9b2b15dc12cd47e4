/// <summary>A flow layout: elements of mixed sizes in rows that wrap.</summary>
public static class LayoutTools
{
    /// <summary>
    /// Applies row by row: GetStartX turns the choice into the x of a row's first element, so with
    /// Center or Right rows of different widths begin at different places.
    /// </summary>
    public enum LayoutElementsAlignment
    {
        Left,
        Center,
        Right,
    }

    /// <summary>Places the active children and sets the parent's height. Stops with an error after an element that is too wide for a row.</summary>
    public static void LayoutMixedElementsHorizontally(
        UiRect parent,
        Border padding,
        Vec2 elementOffsets,
        LayoutElementsAlignment alignment
    )
    {
        var width = parent.Rect.width;
        var insets = padding.Left + padding.Right;
        // Runs downward as a negative number and marks the top edge of the row being filled.
        var y = -padding.Top;
        var used = insets;
        var rowHeight = 0f;
        List<UiRect> row = [];
        for (var i = 0; i < parent.ChildCount; i++)
        {
            // Inactive children, and those that are no UiRect, take up no room and keep their old
            // place.
            if (parent.Child(i) is not UiRect { Object.ActiveSelf: true } child)
                continue;
            var needed = elementOffsets.x + used + child.Rect.width;
            if (needed > width)
            {
                // Elements join a filled row only while they fit, so a sum above the width means
                // an element that was too wide even at the start of a row. Leaving here keeps the
                // parent's old height, while the rows above are already placed.
                if (used > width)
                {
                    EngineLog.Write(LogLevel.Error, $"Unable to fit element {child.Object.Name} in row");
                    return;
                }
                // A row can be placed only once it is complete, because its start depends on the
                // width left over.
                PlaceRow(row, GetStartX(width - used, alignment, padding), y, elementOffsets.x);
                row.Clear();
                y -= elementOffsets.y + rowHeight;
                rowHeight = 0;
                // The child that did not fit opens the next row, so its sum starts afresh from the
                // insets, with no gap before it.
                needed = child.Rect.width + insets;
            }
            row.Add(child);
            rowHeight = Math.Max(rowHeight, child.Rect.height);
            used = needed;
        }
        // The loop places a row only when a later child overflows it, so the last one is still
        // waiting here.
        PlaceRow(row, GetStartX(width - used, alignment, padding), y, elementOffsets.x);
        // With a top padding of 10, a gap of 5 and rows 40 and 30 high, y ends at -10 - (5 + 40) =
        // -55 and the height is 30 + 55 = 85.
        parent.SizeDelta = new Vec2(parent.SizeDelta.x, rowHeight - y);
    }

    private static float GetStartX(float leftoverSpace, LayoutElementsAlignment alignment, Border padding) =>
        alignment switch
        {
            LayoutElementsAlignment.Left => padding.Left,
            LayoutElementsAlignment.Center => leftoverSpace / 2,
            LayoutElementsAlignment.Right => leftoverSpace,
            _ => 0,
        };

    /// <summary>
    /// Elements share the top edge y, so shorter ones hang from the row's top; each moves x on by
    /// its own width plus the gap.
    /// </summary>
    private static void PlaceRow(List<UiRect> row, float x, float y, float offsetX)
    {
        foreach (var element in row)
        {
            var size = element.Rect.Size;
            element.Pivot = Vec2.Up;
            element.Place(Vec2.Up, new Vec2(x, y), size);
            x += size.x + offsetX;
        }
    }
}
