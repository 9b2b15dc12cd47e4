/*
 * Hosts the daily, weekly and monthly deals as sub-panels behind a tab bar. Build creates the
 * pages and tabs, and has to run before OnWake, which connects the tab bar to the page switch. On
 * a refresh, OnUpdateProducts hands each cycle from the inventory to its page, which then redraws
 * itself in its own update.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>The deals that the server rotates, with a page for each cycle.</summary>
public class ScheduledDealShopPanel : ShopSubPanelBase, ITemplate
{
    /// <summary>
    /// The numbers serve as page indexes in SetCurrentPanelBaseTab, so they must follow the order
    /// of the AddPage calls and of the titles given to BuildTabs.
    /// </summary>
    public enum ScheduledDealPage
    {
        Daily = 0,
        Weekly = 1,
        Monthly = 2,
    }

    private ScheduledDealPanelTabController _tabController = null!;
    private ScheduledDealPanelPage _dailyPage = null!;
    private ScheduledDealPanelPage _weeklyPage = null!;
    private ScheduledDealPanelPage _monthlyPage = null!;
    private UiRect _pageParent = null!;
    /// <summary>
    /// Makes OnUpdate apply the current tab once, in the first frame that has a menu scene.
    /// </summary>
    private bool _hasSetTab;

    public ScheduledDealPanelTabController Tabs => _tabController;

    public void Build(UiRect root)
    {
        _pageParent = root.Box("Pages").Stretch(0, 92, 0, 0);
        _dailyPage = AddPage("Daily", "blue");
        _weeklyPage = AddPage("Weekly", "purple");
        _monthlyPage = AddPage("Monthly", "orange");
        _tabController = root.Box("Tabs").Object.Add<ScheduledDealPanelTabController>();
        _tabController.BuildTabs([(UI_SHOP_DAILY, "icon_sun"), (UI_SHOP_WEEKLY, "icon_star"), (UI_SHOP_MONTHLY, "icon_moon")], height: 72);
        _tabController.Width(660).At(Anchor.Top, 0, -16);
    }

    protected override void OnWake()
    {
        base.OnWake();
        _tabController.OnInit(page => SetCurrentPanelBaseTab((int)page), ScheduledDealPage.Daily);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_hasSetTab || _menuScene is null)
            return;
        _tabController.SwitchTab(_tabController.CurrentTab);
        _hasSetTab = true;
    }

    protected override void OnUpdateProducts()
    {
        foreach (var cycle in Player.ShopInventoryInfo.ScheduledDeals)
        {
            // A cycle without a page is logged and skipped, and the remaining ones are still
            // shown. A page whose cycle is missing from the inventory keeps its earlier data.
            if (PageOf(cycle.CycleId) is { } page)
                page.Setup(cycle);
            else
                Log.Shop.Error($"Unknown Scheduled Deal Cycle Id {cycle.CycleId}");
        }
    }

    private ScheduledDealPanelPage AddPage(string name, string color)
    {
        var page = _pageParent.Widget<ScheduledDealPanelPage>((page, rect) => page.Build(rect, color), name).Stretch();
        // Registers the page under the next index, so a new cycle belongs at the end of both the
        // calls and the enum.
        AddPanelBaseAsTab(page);
        return page;
    }

    private ScheduledDealPanelPage? PageOf(ScheduledDealCycleId cycle) =>
        cycle switch
        {
            ScheduledDealCycleId.Daily => _dailyPage,
            ScheduledDealCycleId.Weekly => _weeklyPage,
            ScheduledDealCycleId.Monthly => _monthlyPage,
            _ => null,
        };
}
