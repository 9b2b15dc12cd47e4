using static ScheduledDealShopPanel;

/// <summary>A cycle's tab has a badge for as long as its free deal can be taken.</summary>
public class ScheduledDealPanelTabController : PanelTabController<ScheduledDealPage>
{
    protected override void OnStart()
    {
        GetTabButton(ScheduledDealPage.Daily)!.Badge.AddNewGetter(static () => Init.Instance.Player.NewItemsScheduledDealsDaily);
        GetTabButton(ScheduledDealPage.Weekly)!.Badge.AddNewGetter(static () => Init.Instance.Player.NewItemsScheduledDealsWeekly);
        GetTabButton(ScheduledDealPage.Monthly)!.Badge.AddNewGetter(static () => Init.Instance.Player.NewItemsScheduledDealsMonthly);
    }
}
