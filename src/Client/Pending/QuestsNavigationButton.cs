/*
 * Builds a hub tile with a scroll icon and exposes its badge to the owner.
 */
using Brightoak.UI;

// TODO: the counts of the badge.
public partial class QuestsNavigationButton : Component, ITemplate
{
    private ScalingButton _button = null!;

    public ZQBadge Badge { get; private set; } = null!;

    public void Build(UiRect root)
    {
        _button = this.HubTile("icon_scroll", LocalizationEntries.UI_QUESTS, ButtonRole.Special);
        Badge = _button.Face().Badge();
    }

    /// <summary>
    /// Needs the button that Build creates, so call it afterwards.
    /// </summary>
    public void SetOnClickCallback(Action callback) => _button.OnClick.Add(callback);
}
