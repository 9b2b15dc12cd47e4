/*
 * Adapts a button so that PanelTabController can select, size, dim and disable it in one way. Of
 * wraps a kit tab, the controller hands over rectangles through SetSizingParams, and SetToggle
 * applies the one for the new state, so sizes must be set before the toggle.
 */
using Brightoak.UI;

/// <summary>One tab of a <see cref="PanelTabController{T}"/>.</summary>
public class PanelTabButton : Component
{
    private ButtonBase button = null!;
    private ImageHost? background;
    private ZQBadge newBadge = null!;
    private Rect _selectedRect;
    private Rect _unselectedRect;
    private bool _sizingParamsSet;

    public ButtonBase Button => button;
    public ZQBadge Badge => newBadge;

    /// <summary>Puts a tab of the kit under a controller's command.</summary>
    public static PanelTabButton Of(UiTab tab)
    {
        var result = tab.Object.Add<PanelTabButton>();
        result.button = tab;
        result.background = tab.Background;
        result.newBadge = tab.Badge;
        return result;
    }

    /// <summary>Both rectangles are in fractions of the row.</summary>
    public void SetSizingParams(Rect selected, Rect unselected)
    {
        _selectedRect = selected;
        _unselectedRect = unselected;
        _sizingParamsSet = true;
    }

    public void SetToggle(bool isOn)
    {
        if (button is ScalingButton scaling && scaling.HasToggle())
            scaling.SetToggle(isOn);
        (button as UiTab)?.SetSelected(isOn);
        // Sprite 1 is the selected look, sprite 0 the other.
        background?.SelectSpriteByIndex(isOn ? 1 : 0);
        // Without rectangles the tab keeps the anchors it was laid out with.
        if (!_sizingParamsSet)
            return;

        var rect = isOn ? _selectedRect : _unselectedRect;
        Object.Rect.AnchorMin = rect.Min;
        Object.Rect.AnchorMax = rect.Max;
    }

    public void SetInteractable(bool interactable) => button.Interactable = interactable;

    /// <summary>
    /// Does nothing for a button that isn't a ScalingButton.
    /// </summary>
    public void TrySetDimmed(bool dimmed) => (button as ScalingButton)?.SetDimmed(dimmed);
}
