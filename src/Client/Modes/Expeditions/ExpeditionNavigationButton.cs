using Brightoak.UI;
using Proto;

/// <summary>The hub's way to the expeditions. It counts down the running one.</summary>
public class ExpeditionNavigationButton : Component, ITemplate
{
    private UiImage _boot = null!;
    private ClockTimer _clockTimer = null!;

    public ScalingButton Button { get; private set; } = null!;
    public ZQBadge Badge { get; private set; } = null!;

    private static MetaGameTools Rules => Init.Instance.MetaGame;

    public void Build(UiRect root)
    {
        Button = this.HubTile("icon_boot", LocalizationEntries.UI_EXPEDITIONS_TITLE, ButtonRole.Confirm, out _boot);
        Button.OnClick.Add(static () => Rules.ConsumeNewItems(new() { Features = Rules.GetFeatureBitMask(FeatureId.Expedition) }));
        _clockTimer = Button.Face().Timer(width: 170).At(Anchor.Top, 0, -9);
        Badge = Button.Face().Badge(false);
    }

    public void SetOnClickCallback(Action action) => Button.OnClick.Add(action);

    public void RefreshVisual()
    {
        var player = Init.Instance.Player;
        var timeLeft = (player.Inventory.Expeditions?.RunningExpeditionStartTime ?? 0) - player.ServerTimeRaw;
        _clockTimer.SetShown(timeLeft > 0);
        _boot.SetShown(timeLeft <= 0);
        _clockTimer.UpdateTimer(timeLeft);
    }

    protected override void OnStart()
    {
        Badge.AddNewGetter(static () => Rules.IsFeatureNew(FeatureId.Expedition) ? 1 : 0);
        Badge.AddInfoGetter(static () => Rules.IsRunningExpeditionFinished() ? 1 : 0);
    }

    protected override void OnUpdate() => RefreshVisual();
}
