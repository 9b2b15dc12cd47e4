/*
 * Runs layout as a measuring walk and a placing walk, first for the whole width axis and then for
 * the height. Measuring goes from the children up, so a group can add up sizes that are already
 * known; placing goes from the parent down, so a child is laid out inside a rectangle that has its
 * final size. During both walks, groups and fitters call back into the size queries here, which
 * combine what the components of one object report.
 */
namespace Brightoak.Engine;

/// <summary>Asks objects for their sizes and lets groups place them.</summary>
public static class Layout
{
    /// <summary>Lays out the rectangle and everything below it immediately.</summary>
    public static void RebuildNow(UiRect rect) => Run(rect, true);

    public static float Min(UiRect rect, int axis) => Value(rect, axis == 0 ? Size.MinWidth : Size.MinHeight);

    /// <summary>
    /// Never less than the minimum: with a minimum of 80 and no preferred size set, the result is
    /// 80.
    /// </summary>
    public static float Preferred(UiRect rect, int axis) =>
        MathF.Max(Min(rect, axis), Value(rect, axis == 0 ? Size.PreferredWidth : Size.PreferredHeight));

    public static float Flexible(UiRect rect, int axis) => Value(rect, axis == 0 ? Size.FlexibleWidth : Size.FlexibleHeight);

    private enum Size
    {
        MinWidth,
        PreferredWidth,
        FlexibleWidth,
        MinHeight,
        PreferredHeight,
        FlexibleHeight,
    }

    /// <summary>Lays out one group with the groups directly below it, or everything when <paramref name="deep"/>.</summary>
    internal static void Run(UiRect root, bool deep)
    {
        // The earlier value is restored at the end, so a run nested in another doesn't clear the
        // flag too soon. UiRect reads it to tell its layout's resizes from those made by hand.
        var wasLayingOut = UiSystem.IsLayingOut;
        UiSystem.IsLayingOut = true;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Measure(root, axis, deep);
                Place(root, axis, deep);
            }
        }
        finally
        {
            UiSystem.IsLayingOut = wasLayingOut;
        }
    }

    internal static bool HasGroup(UiRect rect) => Has(rect, true);

    internal static bool HasController(UiRect rect) => Has(rect, false);

    private static bool Has(UiRect rect, bool group)
    {
        foreach (var component in rect.Object.Components)
        {
            if (component is ILayoutController && component.ActiveAndEnabled && (!group || component is ILayoutGroup))
                return true;
        }
        return false;
    }

    private static void Measure(UiRect rect, int axis, bool deep)
    {
        // A shallow run goes down only through objects with an active group; below any other
        // object nothing is measured.
        if (deep || HasGroup(rect))
        {
            for (var i = 0; i < rect.ChildCount; i++)
            {
                if (rect.Child(i) is UiRect { Object.ActiveInHierarchy: true } child)
                    Measure(child, axis, deep);
            }
        }
        // The object's own components come after its children, because a group computes its size
        // from theirs.
        foreach (var component in rect.Object.Components)
        {
            if (component is not ILayoutElement element || !component.ActiveAndEnabled)
                continue;
            if (axis == 0)
                element.MeasureWidth();
            else
                element.MeasureHeight();
        }
    }

    /// <summary>An object's own size is set first, because its children are placed inside it.</summary>
    private static void Place(UiRect rect, int axis, bool deep)
    {
        var hasGroup = false;
        for (var pass = 0; pass < 2; pass++)
        {
            foreach (var component in rect.Object.Components)
            {
                if (component is not ILayoutController controller || !component.ActiveAndEnabled)
                    continue;
                // Pass 0 takes the controllers that are not groups, such as SizeFitter, and pass 1
                // takes the groups.
                if (controller is ILayoutGroup != (pass == 1))
                    continue;
                hasGroup |= pass == 1;
                if (axis == 0)
                    controller.LayOutHorizontally();
                else
                    controller.LayOutVertically();
            }
        }
        // Recorded once the parent and this object's own controllers have set the size on this
        // axis.
        rect.LaidOutSize[axis] = rect.Size[axis];
        if (!deep && !hasGroup)
            return;
        for (var i = 0; i < rect.ChildCount; i++)
        {
            if (rect.Child(i) is UiRect { Object.ActiveInHierarchy: true } child)
                Place(child, axis, deep);
        }
    }

    private static float Value(UiRect rect, Size size)
    {
        var (best, priority) = (0f, int.MinValue);
        foreach (var component in rect.Object.Components)
        {
            if (component is not ILayoutElement element || !component.ActiveAndEnabled || element.LayoutPriority < priority)
                continue;
            var value = size switch
            {
                Size.MinWidth => element.MinWidth,
                Size.PreferredWidth => element.PreferredWidth,
                Size.FlexibleWidth => element.FlexibleWidth,
                Size.MinHeight => element.MinHeight,
                Size.PreferredHeight => element.PreferredHeight,
                _ => element.FlexibleHeight,
            };
            // An unset value is skipped before its priority counts, so a lower element can still
            // answer. If priority 1 reports 50 and priority 0 reports 200, the result is 50; if
            // priority 1 reports -1, it is 200. With nothing set it stays 0.
            if (value < 0)
                continue;
            best = element.LayoutPriority > priority ? value : MathF.Max(best, value);
            priority = element.LayoutPriority;
        }
        return best;
    }
}
