/*
 * Builds a hub tile with a flag icon and exposes its badge to the owner.
 */
using Brightoak.UI;

// TODO: the counts of the badge.
public partial class ExpeditionNavigationButton : Component, ITemplate
{
    private ScalingButton _button = null!;

    public ZQBadge Badge { get; private set; } = null!;

    public void Build(UiRect root)
    {
        _button = this.HubTile("icon_flag", LocalizationEntries.UI_EXPEDITIONS_TITLE, ButtonRole.Special);
        Badge = _button.Face().Badge();
    }

    /// <summary>
    /// Build must have run, as it creates the button that takes the callback.
    /// </summary>
    public void SetOnClickCallback(Action callback) => _button.OnClick.Add(callback);

    public void RefreshVisual() { }
}
