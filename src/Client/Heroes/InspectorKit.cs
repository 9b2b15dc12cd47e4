namespace Brightoak.UI;

internal static class InspectorKit
{
    /// <summary>The arrows on a modal's edges that page through its subjects.</summary>
    public static (ScalingButton Previous, ScalingButton Next) PageArrows(this UiRect panel, float top, Action previous, Action next) =>
        (
            panel.IconButton("icon_left", size: 68, onClick: previous).At(Anchor.TopLeft, -22, -top),
            panel.IconButton("icon_right", size: 68, onClick: next).At(Anchor.TopRight, 22, -top)
        );

    /// <summary>Greys an inspector's paper, and says that its subject is not the player's. </summary>
    public static SceneObject UncollectedOverlay(this UiRect body)
    {
        var overlay = body.Box("Uncollected").Stretch();
        overlay.SiblingIndex = 0;
        overlay.Background("rounded").Tinted(Theme.Ink.WithAlpha(0.16f)).Stretch(16);
        overlay.Tag(InspectorTexts.NotCollected, out var plate, Tone.Purple).FontSize(28);
        plate.Height(48).At(Anchor.Bottom, 0, -18);
        return overlay.Object;
    }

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
