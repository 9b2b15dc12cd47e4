namespace Brightoak.Engine;

/// <summary>Sizes set by hand, in place of those that the object would ask for itself.</summary>
public sealed class LayoutValues : Component, ILayoutElement
{
    public float MinWidth
    {
        get;
        set => Change(ref field, value);
    } = -1;
    public float PreferredWidth
    {
        get;
        set => Change(ref field, value);
    } = -1;
    public float FlexibleWidth
    {
        get;
        set => Change(ref field, value);
    } = -1;
    public float MinHeight
    {
        get;
        set => Change(ref field, value);
    } = -1;
    public float PreferredHeight
    {
        get;
        set => Change(ref field, value);
    } = -1;
    public float FlexibleHeight
    {
        get;
        set => Change(ref field, value);
    } = -1;
    public int LayoutPriority { get; set; } = 1;

    /// <summary>Whether groups leave the object alone.</summary>
    public bool Ignore
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UiSystem.NeedsLayout(Object.Rect);
        }
    }

    protected internal override void TakeStateFrom(Component source)
    {
        var other = (LayoutValues)source;
        (MinWidth, PreferredWidth, FlexibleWidth) = (other.MinWidth, other.PreferredWidth, other.FlexibleWidth);
        (MinHeight, PreferredHeight, FlexibleHeight) = (other.MinHeight, other.PreferredHeight, other.FlexibleHeight);
        (LayoutPriority, Ignore) = (other.LayoutPriority, other.Ignore);
    }

    private void Change(ref float field, float value)
    {
        if (field == value)
            return;
        field = value;
        UiSystem.NeedsLayout(Object.Rect);
    }
}
