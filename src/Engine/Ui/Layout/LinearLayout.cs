/*
 * Lays out children in a row or column, where the constructor's axis (0 for x, 1 for y) is the one
 * they follow each other on. Measuring sums their sizes on that axis and takes the largest on the
 * other. Placing then reads those stored totals to divide the real space, so an axis must be
 * measured before it is laid out.
 */
namespace Brightoak.Engine;

/// <summary>Places children one after the other.</summary>
public abstract class LinearLayout(int along) : LayoutGroup
{
    public float Spacing
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Whether children get their preferred widths; otherwise they keep their own.</summary>
    public bool SetsWidth
    {
        get;
        set => Change(ref field, value);
    }
    public bool SetsHeight
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Whether all children share the surplus width, even those that are not flexible.</summary>
    public bool SpreadsWidth
    {
        get;
        set => Change(ref field, value);
    }
    public bool SpreadsHeight
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Whether the last child comes first.</summary>
    public bool Reversed
    {
        get;
        set => Change(ref field, value);
    }

    protected override void Measure(int axis)
    {
        float min = 0,
            preferred = 0,
            flexible = 0;
        foreach (var child in Parts)
        {
            var (childMin, childPreferred, childFlexible) = SizesOf(child, axis);
            if (axis == along)
            {
                min += childMin + Spacing;
                preferred += childPreferred + Spacing;
                flexible += childFlexible;
            }
            else
            {
                min = MathF.Max(min, childMin);
                preferred = MathF.Max(preferred, childPreferred);
                flexible = MathF.Max(flexible, childFlexible);
            }
        }
        // The loop adds a gap after each child, so one is taken off: three children of 100 with a
        // spacing of 10 give 330 - 10 = 320.
        var gap = axis == along && Parts.Count > 0 ? Spacing : 0;
        Want(axis, min - gap + PaddingOf(axis), preferred - gap + PaddingOf(axis), flexible);
    }

    protected override void LayOut(int axis)
    {
        if (axis == along)
            LayOutAlong(axis);
        else
            LayOutAcross(axis);
    }

    private void LayOutAlong(int axis)
    {
        // The base class implements these sizes explicitly, so its stored totals, padding
        // included, are reachable only through the interface.
        ILayoutElement self = this;
        var (min, preferred, flexible) =
            axis == 0
                ? (self.MinWidth, self.PreferredWidth, self.FlexibleWidth)
                : (self.MinHeight, self.PreferredHeight, self.FlexibleHeight);
        var size = Object.Rect.Size[axis];
        // How far children grow from minimum to preferred: with totals of 100 and 200 and a size
        // of 150 it is 0.5, so each child stands halfway.
        var growth = preferred > min ? Math.Clamp((size - min) / (preferred - min), 0f, 1f) : 0;
        var surplus = size - preferred;
        // Surplus per unit of weight: 100 left over for weights 1 and 3 gives 25 each unit, so the
        // children gain 25 and 75.
        var share = surplus > 0 && flexible > 0 ? surplus / flexible : 0;

        // Alignment matters only when space is left that no child takes up. Otherwise the children
        // begin at the padding, and overflow runs past the far edge.
        var at =
            surplus > 0 && flexible <= 0 ? StartOf(axis, preferred - PaddingOf(axis))
            : axis == 0 ? Padding.Left
            : Padding.Top;
        for (var i = 0; i < Parts.Count; i++)
        {
            var child = Parts[Reversed ? Parts.Count - 1 - i : i];
            var (childMin, childPreferred, childFlexible) = SizesOf(child, axis);
            var space = float.Lerp(childMin, childPreferred, growth) + childFlexible * share;
            // A child that keeps its size is aligned within its slot, which can be larger when
            // surplus is spread.
            if (Sets(axis))
                Put(child, axis, at, space);
            else
                Put(child, axis, at + (space - child.Size[axis]) * AlignOf(axis));
            at += space + Spacing;
        }
    }

    private void LayOutAcross(int axis)
    {
        var space = Object.Rect.Size[axis] - PaddingOf(axis);
        foreach (var child in Parts)
        {
            var (min, preferred, flexible) = SizesOf(child, axis);
            // Without weight a child gets its preferred size, cut to the space but not below its
            // minimum: in a space of 200, a preferred 300 becomes 200, yet a minimum of 250 stays
            // 250.
            var size = Math.Max(min, flexible > 0 ? space : MathF.Min(space, preferred));
            if (Sets(axis))
                Put(child, axis, StartOf(axis, size), size);
            else
                Put(child, axis, StartOf(axis, child.Size[axis]));
        }
    }

    private bool Sets(int axis) => axis == 0 ? SetsWidth : SetsHeight;

    private (float Min, float Preferred, float Flexible) SizesOf(UiRect child, int axis)
    {
        var spreads = axis == 0 ? SpreadsWidth : SpreadsHeight;
        // An axis that isn't set uses the current size as both minimum and preferred, so growth
        // has no effect on it.
        if (!Sets(axis))
            return (child.Size[axis], child.Size[axis], spreads ? 1 : 0);
        var flexible = Layout.Flexible(child, axis);
        return (Layout.Min(child, axis), Layout.Preferred(child, axis), spreads ? MathF.Max(flexible, 1) : flexible);
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        var other = (LinearLayout)source;
        Spacing = other.Spacing;
        SetsWidth = other.SetsWidth;
        SetsHeight = other.SetsHeight;
        SpreadsWidth = other.SpreadsWidth;
        SpreadsHeight = other.SpreadsHeight;
        Reversed = other.Reversed;
    }
}
