namespace Brightoak.Engine;

/// <summary>Places the children of its object and asks for the space that they need.</summary>
public abstract class LayoutGroup : Component, ILayoutElement, ILayoutGroup
{
    private Vec2 _min = default,
        _preferred = default,
        _flexible = default;

    /// <summary>Free space between the edges and the children.</summary>
    public Border Padding
    {
        get;
        set => Change(ref field, value);
    }
    public ChildAlign Align
    {
        get;
        set => Change(ref field, value);
    }

    float ILayoutElement.MinWidth => _min.x;
    float ILayoutElement.PreferredWidth => _preferred.x;
    float ILayoutElement.FlexibleWidth => _flexible.x;
    float ILayoutElement.MinHeight => _min.y;
    float ILayoutElement.PreferredHeight => _preferred.y;
    float ILayoutElement.FlexibleHeight => _flexible.y;

    /// <summary>The active children that take part, in order.</summary>
    protected List<UiRect> Parts { get; } = [];

    public void MeasureWidth()
    {
        Parts.Clear();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i) is not UiRect { Object.ActiveInHierarchy: true } child)
                continue;
            if (child.Object.Get<LayoutValues>() is not { Ignore: true, Enabled: true })
                Parts.Add(child);
        }
        Measure(0);
    }

    public void MeasureHeight() => Measure(1);

    public void LayOutHorizontally() => LayOut(0);

    public void LayOutVertically() => LayOut(1);

    protected abstract void Measure(int axis);
    protected abstract void LayOut(int axis);

    /// <summary>Stores a setting and marks the layout dirty.</summary>
    protected void Change<T>(ref T field, T value)
    {
        field = value;
        UiSystem.NeedsLayout(Object.Rect);
    }

    protected float PaddingOf(int axis) => axis == 0 ? Padding.Left + Padding.Right : Padding.Bottom + Padding.Top;

    protected void Want(int axis, float min, float preferred, float flexible)
    {
        _min[axis] = min;
        _preferred[axis] = MathF.Max(min, preferred);
        _flexible[axis] = flexible;
    }

    /// <summary>Returns the offset from the left or top at which children of the given total size begin.</summary>
    protected float StartOf(int axis, float taken)
    {
        var free = Object.Rect.Size[axis] - PaddingOf(axis) - taken;
        return (axis == 0 ? Padding.Left : Padding.Top) + free * AlignOf(axis);
    }

    protected float AlignOf(int axis) => (axis == 0 ? (int)Align % 3 : (int)Align / 3) * 0.5f;

    /// <summary>Puts a child at a distance from the left or upper edge; with a size it gets that too.</summary>
    protected static void Put(UiRect child, int axis, float distance, float? size = null)
    {
        Vec2 low = child.AnchorMin,
            high = child.AnchorMax,
            delta = child.SizeDelta,
            place = child.AnchoredPosition;
        var length = size ?? child.Size[axis];
        low[axis] = high[axis] = axis == 0 ? 0 : 1;
        delta[axis] = length;
        place[axis] = axis == 0 ? distance + length * child.Pivot.x : -distance - length * (1 - child.Pivot.y);
        child.AnchorMin = low;
        child.AnchorMax = high;
        child.SizeDelta = delta;
        child.AnchoredPosition = place;
    }

    protected internal override void TakeStateFrom(Component source)
    {
        Padding = ((LayoutGroup)source).Padding;
        Align = ((LayoutGroup)source).Align;
    }
}
