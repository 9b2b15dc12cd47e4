/*
 * Holds sizes that Layout reads along with those of the object's other elements. A value of 0 or
 * more replaces what elements of lower priority report, while a negative one lets theirs through.
 * Setting a different size, or switching Ignore, requests a new layout.
 */
namespace Brightoak.Engine;

/// <summary>Overrides the sizes that the object would report to the layout.</summary>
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
    /// <summary>
    /// Starts above the interface's default of 0, which layout groups use, so values set here win
    /// over a group on the same object.
    /// </summary>
    public int LayoutPriority { get; set; } = 1;

    /// <summary>Whether groups leave the object alone.</summary>
    public bool Ignore
    {
        // LayoutGroup reads this while it collects its children in the width step, and only heeds
        // it while this component is enabled.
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
        MinWidth = other.MinWidth;
        PreferredWidth = other.PreferredWidth;
        FlexibleWidth = other.FlexibleWidth;
        MinHeight = other.MinHeight;
        PreferredHeight = other.PreferredHeight;
        FlexibleHeight = other.FlexibleHeight;
        LayoutPriority = other.LayoutPriority;
        Ignore = other.Ignore;
    }

    private void Change(ref float field, float value)
    {
        if (field == value)
            return;
        field = value;
        UiSystem.NeedsLayout(Object.Rect);
    }
}
