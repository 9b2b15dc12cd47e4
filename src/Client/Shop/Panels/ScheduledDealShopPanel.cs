using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>The deals that the server rotates, with a page for each cycle.</summary>
public class ScheduledDealShopPanel : ShopSubPanelBase, ITemplate
{
    public enum ScheduledDealPage
    {
        Daily = 0,
        Weekly = 1,
        Monthly = 2,
    }

    private readonly Dictionary<ScheduledDealCycleId, ScheduledDealPanelPage> _pages = [];
    private ScheduledDealPanelTabController _tabController = null!;
    private bool _hasSetTab;

    public ScheduledDealPanelTabController Tabs => _tabController;

    public void Build(UiRect root)
    {
        var pageParent = root.Box("Pages").Stretch(0, 92, 0, 0);
        foreach (
            var (cycle, color) in (ReadOnlySpan<(ScheduledDealCycleId, string)>)
                [(ScheduledDealCycleId.Daily, "blue"), (ScheduledDealCycleId.Weekly, "purple"), (ScheduledDealCycleId.Monthly, "orange")]
        )
            AddPanelBaseAsTab(
                _pages[cycle] = pageParent
                    .Widget<ScheduledDealPanelPage>((page, rect) => page.Build(rect, color), cycle.ToString())
                    .Stretch()
            );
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
            if (_pages.TryGetValue(cycle.CycleId, out var page))
                page.Setup(cycle);
            else
                Log.Shop.Error($"Unknown Scheduled Deal Cycle Id {cycle.CycleId}");
        }
    }
}
