/*
 * Resizes its own rectangle to the minimum or preferred size that Layout finds for the object.
 * Layout calls it after measuring the axis and before the object's groups place children, so they
 * work within the fitted size.
 */
namespace Brightoak.Engine;

/// <summary>Sizes its object to its content.</summary>
public sealed class SizeFitter : Component, ILayoutController
{
    public FitMode Horizontal
    {
        get;
        set => Change(ref field, value);
    }
    public FitMode Vertical
    {
        get;
        set => Change(ref field, value);
    }

    public void LayOutHorizontally() => Fit(0, Horizontal);

    public void LayOutVertically() => Fit(1, Vertical);

    protected internal override void TakeStateFrom(Component source)
    {
        Horizontal = ((SizeFitter)source).Horizontal;
        Vertical = ((SizeFitter)source).Vertical;
    }

    private void Change(ref FitMode field, FitMode value)
    {
        field = value;
        UiSystem.NeedsLayout(Object.Rect);
    }

    private void Fit(int axis, FitMode mode)
    {
        // Leaves the size to the anchors or a parent group.
        if (mode == FitMode.Keep)
            return;
        Object.Rect.SetSizeKeepingAnchors(axis, mode == FitMode.Min ? Layout.Min(Object.Rect, axis) : Layout.Preferred(Object.Rect, axis));
    }
}
