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
        return button;
    }

    public static void TitleAbove(this UiRect control, LocalizedKey title) =>
        control.Text(TextRole.Number, title).Named("Title").FontSize(22).Tinted(Theme.MutedOnDark).Stretch(8, -30, 8, 68);

    /// <summary>Returns a list's item, active. Items are copied from the template when the list is too short, and never destroyed.</summary>
    public static T Reuse<T>(this List<T> items, int index, T template, Transform parent)
        where T : Component
    {
        while (items.Count <= index)
            items.Add(Instantiate(template, parent));
        items[index].Object.SetActive(true);
        return items[index];
    }

    public static void HideFrom<T>(this List<T> items, int index)
        where T : Component
    {
        foreach (var item in items.Skip(index))
            item.Object.SetActive(false);
    }
}
