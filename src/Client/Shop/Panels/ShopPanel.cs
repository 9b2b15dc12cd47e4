/*
 * Switches between the shop's sub-panels, the locked view and two layouts, with and without the
 * bonus banner. SetActiveSubPanels reads whether the shop is unlocked and applies the tab again;
 * UpdatePurchaseBonuses then decides on the banner and moves the sub-panels to the matching
 * parent. Shop updates only set a flag that OnUpdate works off. While the panel is in focus,
 * OnUpdate also drives the inventory polls that Shop leaves to it.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>The shop's column of the main menu: four sub-panels behind a tab bar, and the banner of the first-purchase bonus.</summary>
public class ShopPanel : MainMenuPanelBase, ITemplate
{
    /// <summary>
    /// SetShopTab passes these numbers on as sub-panel indexes, so they must match the order of the
    /// AddTab calls and of the titles in BuildTabs.
    /// </summary>
    public enum ShopPanelTabs
    {
        StandardShop = 0,
        PackOffer = 1,
        ScheduledDeals = 2,
        Plans = 3,
    }

    /// <summary>
    /// Measured from the top: sub-panels begin at 200, or at 320 when the banner takes up the space
    /// between. The banner itself sits at 210 and the tab bar at 120.
    /// </summary>
    private const float TabsBottom = 200;
    private const float BonusBannerBottom = 320;

    private SceneObject _shopLockedView = null!;
    private ShopPanelTabController _tabController = null!;
    private PlainShopPanel _plainShopPanel = null!;
    private PackOfferPanel _packOfferPanel = null!;
    private ScheduledDealShopPanel _scheduledDealShopPanel = null!;
    private MonthlyPlanShopPanel _monthlyPlanShopPanel = null!;
    private UiRect _panelTabParent = null!;
    private UiRect _panelTabPurchaseBonusParent = null!;
    private PurchaseBonusBanner _firstPurchaseBanner = null!;
    /// <summary>
    /// The state last applied by SetActiveSubPanels. It can lag behind IsUnlocked until the panel
    /// is initialised, updated for the first time or shown again.
    /// </summary>
    private bool _shopUnlocked;
    private bool _hasSetTab;
    /// <summary>
    /// Asks OnUpdate to work out the banner again, at most once a frame.
    /// </summary>
    private bool _shopUpdated;
    /// <summary>
    /// OnInit can run repeatedly, and a second subscription would call the handler twice for each
    /// update.
    /// </summary>
    private bool _listeningForProductRefreshEvent;

    public ShopPanelTabController Tabs => _tabController;

    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Shop;

    /// <summary>It is never cleared, so every later entry scrolls there again.</summary>
    public override UIElementId CenterToElementId
    {
        get;
        set
        {
            // The sections that can be scrolled to are all in the standard shop, so its tab has to
            // be open first. The setter needs the tab bar, and so works only after Build.
            if (_tabController.CurrentTab != ShopPanelTabs.StandardShop)
                _tabController.SwitchTab(ShopPanelTabs.StandardShop);
            field = value;
        }
    }

    private static Player Player => Init.Instance.Player;
    private static bool IsUnlocked => Player.Inventory.HasUnlockedFeature(FeatureId.Shop);

    public void Build(UiRect root)
    {
        root.Stretch().Background("bg_menu");
        _panelTabParent = root.Box("Tab").Stretch(0, TabsBottom, 0, Theme.BottomBarHeight);
        _panelTabPurchaseBonusParent = root.Box("Tab below bonus").Stretch(0, BonusBannerBottom, 0, Theme.BottomBarHeight);
        _plainShopPanel = AddTab<PlainShopPanel>();
        _packOfferPanel = AddTab<PackOfferPanel>();
        _scheduledDealShopPanel = AddTab<ScheduledDealShopPanel>();
        _monthlyPlanShopPanel = AddTab<MonthlyPlanShopPanel>();
        _firstPurchaseBanner = root.Widget<PurchaseBonusBanner>().At(Anchor.Top, 0, -TabsBottom - 10);
        _tabController = root.Box("Tabs").Object.Add<ShopPanelTabController>();
        _tabController.BuildTabs([(UI_SHOP, null), (UI_PACKS, null), (ShopKit.Key("tab_deals"), null), (ShopKit.Key("tab_plans"), null)]);
        _tabController.Width(742).At(Anchor.Top, 0, 80 - TabsBottom);
        _shopLockedView = PanelLockedView.Create(root, FeatureId.Shop, "icon_chest_open").Object;

        T AddTab<T>()
            where T : MainMenuPanelBase, ITemplate, new()
        {
            var panel = _panelTabParent.Widget<T>().Stretch();
            AddPanelBaseAsTab(panel);
            return panel;
        }
    }

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        if (!_listeningForProductRefreshEvent)
            Player.ShopUpdated += OnShopUpdated;
        _listeningForProductRefreshEvent = true;
        SetActiveSubPanels();
        UpdatePurchaseBonuses();
    }

    public override void OnEnter()
    {
        base.OnEnter();
        if (CenterToElementId == UIElementId.ElementInvalid)
            return;
        // The sub-panel gets a fresh copy on each entry, because its CenterToElement resets its
        // own.
        _plainShopPanel.CenterToElementId = CenterToElementId;
        _plainShopPanel.CenterToElement();
    }

    public override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        // Catches a shop that was unlocked while this panel was hidden, and replaces the locked
        // view with the tabs.
        if (visible && !_shopUnlocked && _menuScene is not null && IsUnlocked)
            SetActiveSubPanels();
    }

    // The badges of an inactive tab bar don't update themselves.
    public override int GetBadgeNewCount() => IsUnlocked ? _tabController.GetBadgeNewCount(!_tabController.Object.ActiveInHierarchy) : 0;

    public override bool ShowsEnergyInUpperPosition() => true;

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.Currency | TopBar.Boxes.Gems | TopBar.Boxes.Energy;
        // Needs the tab bar from Build. From here on, choosing a tab goes through SetShopTab.
        _tabController.OnInit(SetShopTab, ShopPanelTabs.StandardShop);
    }

    protected override void OnUpdate()
    {
        if (_menuScene is null)
            return;
        // The scene sets up its panels after this one's OnInit, which can undo the choice of the tab.
        if (!_hasSetTab)
            SetActiveSubPanels();
        _hasSetTab = true;
        if (_shopUpdated)
            UpdatePurchaseBonuses();
        // Shop doesn't run polls set by the refresh times on its own. This call is what sends them
        // once they are due.
        if (IsCurrentlyInFocus)
            Shop.Instance?.CheckScheduledShopPoll();
    }

    protected override void OnDestroyed()
    {
        // Has no effect if OnInit never subscribed.
        Init.Instance?.Player?.ShopUpdated -= OnShopUpdated;
        base.OnDestroyed();
    }

    private void OnShopUpdated() => _shopUpdated = true;

    /// <summary>
    /// A locked shop passes -1 in place of a tab's index, so no tab can bring up its sub-panel.
    /// </summary>
    private void SetShopTab(ShopPanelTabs newTab) => SetCurrentPanelBaseTab(_shopUnlocked ? (int)newTab : -1);

    private void SetActiveSubPanels()
    {
        // Must come before SwitchTab, since SetShopTab chooses the index by this field.
        _shopUnlocked = IsUnlocked;
        _tabController.Object.SetActive(_shopUnlocked);
        _shopLockedView.SetActive(!_shopUnlocked);
        _tabController.SwitchTab(_tabController.CurrentTab);
        // The banner depends on the unlock too, so it is worked out again.
        _shopUpdated = true;
    }

    private void UpdatePurchaseBonuses()
    {
        // Cleared first, so an update that arrives during the work leads to another pass.
        _shopUpdated = false;
        var shop = Player.ShopInventoryInfo;
        var plan = shop.PurchasedPlans.FirstOrDefault(static plan =>
            plan is { Slot: ShopPlanLogic.Types.Slot.FirstPurchaseBonus, Activated: true }
        );
        // An active bonus plan is shown even if in-app purchases are disabled; the mere offer of
        // one is not. A locked shop shows neither.
        var show = _shopUnlocked && (plan is not null || (Player.QualifiesForFirstPurchaseBonus && !ShopUtils.IsIapDisabled));
        _firstPurchaseBanner.Object.SetActive(show);
        var parent = show ? _panelTabPurchaseBonusParent : _panelTabParent;
        foreach (var panel in (ReadOnlySpan<Component>)[_plainShopPanel, _packOfferPanel, _scheduledDealShopPanel, _monthlyPlanShopPanel])
        {
            // Only panels under the wrong parent are moved, so repeated calls without a change
            // leave the hierarchy alone.
            if (panel.Transform.Parent != parent)
                panel.Transform.SetParent(parent, false);
        }
        if (plan is not null)
            _firstPurchaseBanner.SetupActiveBonusPlan(plan);
        else if (show)
            _firstPurchaseBanner.SetupQualifyingBonus(shop.QualifyingPurchaseBonuses[0]);
    }
}
