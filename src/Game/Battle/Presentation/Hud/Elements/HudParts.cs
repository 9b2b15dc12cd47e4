using Brightoak.UI;

namespace LevelUi;

/// <summary>Pieces that several HUD elements are built from.</summary>
internal static class HudParts
{
    public static LevelUiHealthBar HealthBar(this UiRect parent, Tone tone, float width, float height)
    {
        var frame = parent.Bar(tone, width, height);
        var bar = frame.Object.Add<LevelUiHealthBar>();
        bar._healthBarFront = frame.Front;
        bar._flashCover = frame.Front.Object.Rect.Background("rounded");
        bar._flashCover.Enabled = false;
        return bar;
    }

    /// <summary>A player's icon with a column beside it that starts with their name: on the left for index 0, on the right for index 1.</summary>
    public static UiRect PlayerPlate(this UiRect root, int index, out PlayerIcon icon, out Label name, out UiRect infoAnchor)
    {
        const float Top = -LevelUiMaster.TopPanelHeight;
        var isLeft = index == 0;
        var corner = isLeft ? Anchor.TopLeft : Anchor.TopRight;
        var plate = root.Row(Theme.GapSmall, Anchor.Top).At(corner, isLeft ? 12 : -12, Top);
        icon = plate.Widget<PlayerIcon>().Sized(76, 76);
        var column = plate.Column(2, corner).Width(236);
        if (!isLeft)
            column.SiblingIndex = 0;
        name = column.PlayerText(TextRole.Number).FontSize(26).Height(30).Aligned(isLeft ? TextAlign.Left : TextAlign.Right);
        // An observer has no bar of their own, so the players' bars take its place.
        infoAnchor = root.Box("Info anchor")
            .Sized(InGamePlayerInfo.Size.x, InGamePlayerInfo.Size.y)
            .At(isLeft ? Anchor.BottomLeft : Anchor.BottomRight);
        return column;
    }
}
