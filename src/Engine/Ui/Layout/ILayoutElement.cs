namespace Brightoak.Engine;

/// <summary>Reports its object's preferred sizes. Negative values mean "not set".</summary>
public interface ILayoutElement
{
    float MinWidth => -1;
    float PreferredWidth => -1;

    /// <summary>The object's weight when surplus space is distributed.</summary>
    float FlexibleWidth => -1;
    float MinHeight => -1;
    float PreferredHeight => -1;
    float FlexibleHeight => -1;

    /// <summary>Of several elements on one object the highest priority decides; equal ones share the largest value.</summary>
    int LayoutPriority => 0;

    /// <summary>Computes the widths; the children's are known by then.</summary>
    void MeasureWidth() { }

    /// <summary>Computes the heights; all widths are final by then.</summary>
    void MeasureHeight() { }
}
