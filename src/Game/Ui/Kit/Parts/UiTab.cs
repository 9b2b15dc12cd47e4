namespace Brightoak.UI;

public class UiTab : ScalingButton
{
    /// <summary>Sprite 0 is the unselected look, sprite 1 the selected one.</summary>
    public ImageHost Background { get; internal set; } = null!;
    public LocalizedRichText Caption { get; internal set; } = null!;
    public ZQBadge Badge { get; internal set; } = null!;

    public void SetSelected(bool selected)
    {
        Background.SelectSpriteByIndex(selected ? 1 : 0);
        Caption.Color = selected ? Color.White : Theme.MutedOnDark;
    }
}
