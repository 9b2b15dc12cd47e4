using Proto;

namespace Brightoak.UI;

public static partial class Kit
{
    /// <summary>Lets tutorials find and point at a widget.</summary>
    public static UiRect Marker(this UiRect rect, UIElementId id)
    {
        rect.Object.Add<TutorialUiElement>().Id = id;
        return rect;
    }

    /// <inheritdoc cref="Marker(UiRect, UIElementId)"/>
    public static T Marker<T>(this T widget, UIElementId id)
        where T : Component => Keep(widget, widget.Object.Rect.Marker(id));
}
