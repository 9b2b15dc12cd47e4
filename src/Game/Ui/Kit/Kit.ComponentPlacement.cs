/*
 * Lets size, place and name be set on any component in the middle of a chain. Each modifier calls
 * the method of the same name on the rectangle of the widget's object and passes the outcome
 * through Keep, which hands back the widget. The work is thus done by the rectangle's methods, and
 * a change there reaches widgets too. SetShown stands apart: it switches the object on or off and
 * ends the chain.
 */
namespace Brightoak.UI;

// The modifiers of rectangles again, for components, so that a chain keeps the type of its widget.
public static partial class Kit
{
    public static T Sized<T>(this T widget, float width, float height)
        where T : Component => Keep(widget, widget.Object.Rect.Sized(width, height));

    public static T Width<T>(this T widget, float width)
        where T : Component => Keep(widget, widget.Object.Rect.Width(width));

    public static T Height<T>(this T widget, float height)
        where T : Component => Keep(widget, widget.Object.Rect.Height(height));

    public static T MinHeight<T>(this T widget, float height)
        where T : Component => Keep(widget, widget.Object.Rect.MinHeight(height));

    public static T Grow<T>(this T widget, float share = 1)
        where T : Component => Keep(widget, widget.Object.Rect.Grow(share));

    public static T Wide<T>(this T widget, float share = 1)
        where T : Component => Keep(widget, widget.Object.Rect.Wide(share));

    public static T Hug<T>(this T widget)
        where T : Component => Keep(widget, widget.Object.Rect.Hug());

    public static T At<T>(this T widget, Anchor anchor, float x = 0, float y = 0)
        where T : Component => Keep(widget, widget.Object.Rect.At(anchor, x, y));

    /// <summary>
    /// Margins run left, top, right, bottom, and a negative one reaches past the parent. On a 96
    /// high button, (-14, 76, -14, -14) leaves a strip of 96 - 76 + 14 = 34.
    /// </summary>
    public static T Stretch<T>(this T widget, float left, float top, float right, float bottom)
        where T : Component => Keep(widget, widget.Object.Rect.Stretch(left, top, right, bottom));

    public static T Stretch<T>(this T widget, float margin = 0)
        where T : Component => Keep(widget, widget.Object.Rect.Stretch(margin));

    public static T Hidden<T>(this T widget)
        where T : Component => Keep(widget, widget.Object.Rect.Hidden());

    public static T Named<T>(this T widget, string name)
        where T : Component => Keep(widget, widget.Object.Rect.Named(name));

    public static T Pulsing<T>(this T widget)
        where T : Component => Keep(widget, widget.Object.Rect.Pulsing());

    public static void SetShown(this Component widget, bool shown) => widget.Object.SetActive(shown);

    public static void SetShown(this Transform widget, bool shown) => widget.Object.SetActive(shown);

    /// <summary>
    /// The second parameter is there only so that the rectangle call runs, as an argument, before
    /// the widget is returned. T stays the caller's type, so a UiTab is still a UiTab after
    /// Height(72).Wide().
    /// </summary>
    private static T Keep<T>(T widget, UiRect _) => widget;
}
