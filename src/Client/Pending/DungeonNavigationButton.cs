/*
 * Builds a hub tile with a skull icon and exposes its badge to the owner.
 */
using Brightoak.UI;

// TODO: the counts of the badge.
public partial class DungeonNavigationButton : Component, ITemplate
{
    private ScalingButton _button = null!;

    public ZQBadge Badge { get; private set; } = null!;

    public void Build(UiRect root)
    {
        _button = this.HubTile("icon_skull", LocalizationEntries.UI_DUNGEON, ButtonRole.Special);
        Badge = _button.Face().Badge();
    }

    /// <summary>
    /// Build must run first, as it creates the button.
    /// </summary>
    public void SetOnClickCallback(Action callback) => _button.OnClick.Add(callback);
}
