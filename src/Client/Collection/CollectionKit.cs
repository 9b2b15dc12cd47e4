using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>The controls with which lists of the collection are filtered and sorted.</summary>
internal static class CollectionKit
{
    /// <summary>A button whose caption is the current choice. It needs 28 units of room above it for its title.</summary>
    public static ScalingButton CycleButton(this UiRect parent, LocalizedKey title, Action onClick, float width)
    {
        var button = parent
            .Button(ButtonRole.Neutral, LocalizationEntries.UI_ALL, onClick, ButtonSize.Small)
            .Width(width)
            .Named(title.Entry);
        button.Object.Rect.TitleAbove(title);
        return button.WithCycleSign();
    }

    /// <summary>Says that a press goes on to the next choice; a drop-down has its arrow there.</summary>
    public static ScalingButton WithCycleSign(this ScalingButton button)
    {
        button.Face().Padding(14, 4, 48, 12);
        button.Face().Image("icon_swap", 32).At(Anchor.Right, -13, 3);
        return button;
    }

    public static void TitleAbove(this UiRect control, LocalizedKey title) =>
        control.Text(TextRole.Number, title).Named("Title").FontSize(22).Tinted(Theme.MutedOnDark).Stretch(8, -30, 8, 68);
}
