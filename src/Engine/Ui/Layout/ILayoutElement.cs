namespace Brightoak.Engine;

/// <summary>Says how large its object would like to be. Values below 0 mean: no opinion.</summary>
public interface ILayoutElement
{
    float MinWidth => -1;
    float PreferredWidth => -1;

    /// <summary>The object's share of space that nobody needs.</summary>
    float FlexibleWidth => -1;
    float MinHeight => -1;
    float PreferredHeight => -1;
    float FlexibleHeight => -1;

    /// <summary>Of several elements on one object the highest priority decides; equal ones share the largest value.</summary>
    int LayoutPriority => 0;

    /// <summary>Works out the widths; those of the parts are known by then.</summary>
    void MeasureWidth() { }

    /// <summary>Works out the heights; all widths are settled by then.</summary>
    void MeasureHeight() { }
}
