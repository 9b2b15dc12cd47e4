namespace Brightoak.UI;

internal static class InspectorKit
{
    /// <summary>The arrows on a modal's edges that page through its subjects.</summary>
    public static (ScalingButton Previous, ScalingButton Next) PageArrows(this UiRect panel, float top, Action previous, Action next) =>
        (
            panel.IconButton("icon_left", size: 68, onClick: previous).At(Anchor.TopLeft, -22, -top),
            panel.IconButton("icon_right", size: 68, onClick: next).At(Anchor.TopRight, 22, -top)
        );

    /// <summary>An icon and a word beside a card.</summary>
    public static LocalizedRichText Fact(this UiRect column, string icon, out UiImage image)
    {
        var row = column.Row(Theme.GapSmall, Anchor.Left);
        image = row.Image(icon, 48);
        return row.Heading().FontSize(30).Left().Grow();
    }

    public static UiRect Spacing(this UiRect line, float gap)
    {
        line.Object.Get<LinearLayout>()!.Spacing = gap;
        return line;
    }
}
