/*
 * Builds the quests tile and gives its badge a number to show. Build has to run before OnStart,
 * which adds the getter to the badge made there.
 */
using Brightoak.UI;
using Proto;

/// <summary>The hub's quests tile. Its badge counts the quests that wait to be collected.</summary>
public class QuestsNavigationButton : Component, ITemplate
{
    private ScalingButton _button = null!;

    public ZQBadge Badge { get; private set; } = null!;

    public void Build(UiRect root)
    {
        _button = this.HubTile("icon_scroll", LocalizationEntries.UI_QUESTS, ButtonRole.Special);
        Badge = _button.Face().Badge();
    }

    public void SetOnClickCallback(Action callback) => _button.OnClick.Add(callback);

    protected override void OnStart()
    {
        var rules = Init.Instance.MetaGame;
        // The three categories are summed, so 2 daily, 0 weekly and 1 campaign quest show as 3.
        Badge.AddInfoGetter(() =>
            rules.GetPendingCollectionQuestsCount(QuestCategory.Daily)
            + rules.GetPendingCollectionQuestsCount(QuestCategory.Weekly)
            + rules.GetPendingCollectionQuestsCount(QuestCategory.Campaign)
        );
    }
}
