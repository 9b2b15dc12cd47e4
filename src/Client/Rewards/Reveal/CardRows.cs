namespace Brightoak.UI;

/// <summary>Places any number of cards in centred rows of even length.</summary>
internal static class CardRows
{
    private const float Gap = 18;

    /// <summary>The cards become as large as the area allows, up to a width.</summary>
    public static void Arrange(IReadOnlyList<CardBasic> cards, Vec2 area, float maxWidth, CardParts parts = CardParts.Reward)
    {
        if (cards.Count == 0)
            return;
        var aspect = CardBasic.HeightFor(1, parts);
        var rows = Enumerable.Range(1, cards.Count).MaxBy(WidthIn);
        var columns = ColumnsIn(rows);
        var size = new Vec2(1, aspect) * WidthIn(rows);
        foreach (var (index, card) in cards.Index())
        {
            var (row, column) = Math.DivRem(index, columns);
            var inRow = Math.Min(columns, cards.Count - row * columns);
            card.Sized(size.x, size.y)
                .At(Anchor.Center, (column - (inRow - 1) / 2f) * (size.x + Gap), ((rows - 1) / 2f - row) * (size.y + Gap));
        }

        int ColumnsIn(int rowCount) => (cards.Count + rowCount - 1) / rowCount;

        float WidthIn(int rowCount) =>
            MathF.Min(maxWidth, MathF.Min((area.x + Gap) / ColumnsIn(rowCount) - Gap, ((area.y + Gap) / rowCount - Gap) / aspect));
    }
}
