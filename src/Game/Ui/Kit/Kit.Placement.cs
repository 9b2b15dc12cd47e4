namespace Brightoak.UI;

// Each modifier returns the rectangle that it was called on.
public static partial class Kit
{
    public static UiRect Sized(this UiRect rect, float width, float height) => rect.Width(width).Height(height);

    public static UiRect Width(this UiRect rect, float width)
    {
        var values = rect.Values();
        values.MinWidth = values.PreferredWidth = width;
        values.FlexibleWidth = 0;
        return FixLength(rect, 0, width);
    }

    public static UiRect Height(this UiRect rect, float height)
    {
        var values = rect.Values();
        values.MinHeight = values.PreferredHeight = height;
        values.FlexibleHeight = 0;
        return FixLength(rect, 1, height);
    }

    public static UiRect MinHeight(this UiRect rect, float height)
    {
        rect.Values().MinHeight = height;
        return rect;
    }

    /// <summary>Takes a share of the free length of the parent: height in a column, width in a row.</summary>
    public static UiRect Grow(this UiRect rect, float share = 1)
    {
        if (!IsColumn(rect.Parent))
            return rect.Wide(share);
        var values = rect.Values();
        values.MinHeight = values.PreferredHeight = 0;
        values.FlexibleHeight = share;
        return rect;
    }

    /// <summary>Takes the whole width of a column, or a share of a row's.</summary>
    public static UiRect Wide(this UiRect rect, float share = 1)
    {
        var values = rect.Values();
        values.MinWidth = values.PreferredWidth = 0;
        values.FlexibleWidth = share;
        return rect;
    }

    /// <summary>Is only as wide as its content.</summary>
    public static UiRect Hug(this UiRect rect)
    {
        rect.Values().FlexibleWidth = 0;
        return rect;
    }

    /// <summary>Leaves the parent's layout and sits inside one of its corners or edges, moved by x to the right and y upwards.</summary>
    public static UiRect At(this UiRect rect, Anchor anchor, float x = 0, float y = 0)
    {
        var point = new Vec2((int)anchor % 3 * 0.5f, 1 - (int)anchor / 3 * 0.5f);
        rect.Values().Ignore = true;
        rect.Pivot = point;
        rect.Place(point, new Vec2(x, y), rect.SizeDelta);
        if (rect.Object.Get<LayoutGroup>() is null && rect.Object.Get<Label>() is null)
            return rect;

        var fitter = rect.Object.Get<SizeFitter>() ?? rect.Object.Add<SizeFitter>();
        fitter.Horizontal = FitMode.Preferred;
        fitter.Vertical = FitMode.Preferred;
        return rect;
    }

    /// <summary>Leaves the parent's layout and fills the parent, less the margins.</summary>
    public static UiRect Stretch(this UiRect rect, float left, float top, float right, float bottom)
    {
        rect.Values().Ignore = true;
        DestroyNow(rect.Object.Get<SizeFitter>());
        rect.Fill(0);
        rect.LowerLeft = new Vec2(left, bottom);
        rect.UpperRight = new Vec2(-right, -top);
        return rect;
    }

    public static UiRect Stretch(this UiRect rect, float margin = 0) => rect.Stretch(margin, margin, margin, margin);

    /// <summary>The space between the edges of a row, column or grid and its children.</summary>
    public static UiRect Padding(this UiRect rect, float left, float top, float right, float bottom)
    {
        rect.Object.Get<LayoutGroup>()!.Padding = new Border(left, bottom, right, top);
        return rect;
    }

    public static UiRect Padding(this UiRect rect, float all) => rect.Padding(all, all, all, all);

    /// <summary>Starts inactive. Only for what code shows but never hides first.</summary>
    public static UiRect Hidden(this UiRect rect)
    {
        rect.Object.SetActive(false);
        return rect;
    }

    public static UiRect Named(this UiRect rect, string name)
    {
        rect.Object.Name = name;
        return rect;
    }

    public static UiRect Pulsing(this UiRect rect)
    {
        var target = rect.Object.Add<TweenTarget>();
        target._tween = Theme.Pulse;

        // Outside a builder the component has already woken, without its tween.
        if (target.ActiveAndEnabled)
        {
            target.Reset();
            target.Play();
        }
        return rect;
    }

    internal static LayoutValues Values(this UiRect rect) => rect.Object.Get<LayoutValues>() ?? rect.Object.Add<LayoutValues>();

    // Outside a layout nobody applies the layout values, so the rectangle takes the length itself.
    private static UiRect FixLength(UiRect rect, int axis, float length)
    {
        Vec2 min = rect.AnchorMin,
            max = rect.AnchorMax,
            size = rect.SizeDelta;
        min[axis] = max[axis] = (min[axis] + max[axis]) / 2;
        size[axis] = length;
        rect.AnchorMin = min;
        rect.AnchorMax = max;
        rect.SizeDelta = size;
        return rect;
    }
}
