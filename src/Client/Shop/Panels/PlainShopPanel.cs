/*
 * Fills the shop's tiles from the player's inventory and decides where the list is scrolled. Shop
 * and billing events only mark the tiles as outdated; OnUpdate refills them in the next frame in
 * which the inventory is there and the shop is unlocked. There are two ways of scrolling:
 * CenterToElement glides to a section that was asked for, and ScrollToFocusedProduct jumps to a
 * product that wants attention. The second waits until the tiles have their products.
 */
using Brightoak.UI;
using Proto;

/// <summary>The standard shop: authored tiles, each of which shows the product that has its id.</summary>
public partial class PlainShopPanel : MainMenuPanelBase
{
    private const float ElementTopMargin = 100;
    private const float ScrollSeconds = 0.5f;
    private const float ScrolledDistance = 10;
    /// <summary>
    /// An older product than these can be focused again, because its id has dropped out of the
    /// save.
    /// </summary>
    private const int RememberedFocusCount = 10;

    /// <summary>
    /// Keeps the order in which the tiles were built, which decides the product that
    /// ScrollToFocusedProduct finds first.
    /// </summary>
    private readonly OrderedDictionary<string, MenuShopItem> _shopItemButtons = [];
    private readonly Dictionary<UIElementId, UiRect> _uiElements = [];
    private ScrollView _scrollView = null!;
    private UiRect _scrollContentRoot = null!;
    private ClockTimer _dailyDealsTimer = null!;
    /// <summary>
    /// False asks OnUpdate for a refill, so several events in one frame cost only one.
    /// </summary>
    private bool _hasBeenSetup;
    /// <summary>
    /// Set on each showing and cleared by the first attempt, so a showing gets one attempt at most.
    /// </summary>
    private bool _focusIsDue;

    public IReadOnlyDictionary<string, MenuShopItem> Tiles => _shopItemButtons;

    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Shop;

    private static Player Player => Init.Instance.Player;

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        RequestRefill();
    }

    public override void OnEnter()
    {
        base.OnEnter();
        RequestRefill();
        CenterToElement();
    }

    public override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        _focusIsDue = visible;
    }

    /// <summary>Scrolls to <see cref="MainMenuPanelBase.CenterToElementId"/>, if that is one of the sections.</summary>
    public void CenterToElement()
    {
        // ElementInvalid is never a key here, so the method does nothing when no section was asked
        // for.
        if (!_uiElements.TryGetValue(CenterToElementId, out var element))
            return;
        // The sizes and positions read below have to reflect the current layout.
        Layout.RebuildNow(_scrollContentRoot);
        var target = MathTools.GetScrollPosition(
            _scrollContentRoot.Size.y,
            _scrollView.Viewport.Size.y,
            element.AnchoredPosition,
            ElementTopMargin
        );
        // Remaining scroll movement or an earlier tween would otherwise compete with the new tween
        // for the same position.
        _scrollView.Stop();
        Tween.KillOf(_scrollContentRoot);
        Tween.AnchoredPosition(_scrollContentRoot, new Vec2(0, target.y), ScrollSeconds);
        // The request is used up, so the next OnEnter doesn't scroll again unless a new one is
        // set.
        CenterToElementId = UIElementId.ElementInvalid;
    }

    /// <summary>Returns false if it leaves the list where the player has scrolled it.</summary>
    public bool CenterShopItem(MenuShopItem item, bool onlyIfNotScrolled)
    {
        if (onlyIfNotScrolled && MathF.Abs(_scrollContentRoot.AnchoredPosition.y) > ScrolledDistance)
            return false;
        Layout.RebuildNow(_scrollContentRoot);
        var viewHeight = _scrollView.Viewport.Size.y;
        // The tile's position in the list's own space, with the sign turned so that it grows
        // downwards like the scroll offset.
        var depth = -_scrollContentRoot.ToLocal.MultiplyPoint(item.Transform.Position).y;
        // Puts the tile at mid-view, within the ends of the list. With a view of 600 and a list of
        // 2000, depth 900 gives 600, depth 100 gives 0 and depth 1900 gives 1400. The inner Max
        // keeps the upper limit at 0 for a list shorter than the view, where Math.Clamp would
        // throw on a negative one.
        _scrollContentRoot.AnchoredPosition = new Vec2(
            0,
            Math.Clamp(depth - viewHeight / 2, 0, MathF.Max(0, _scrollContentRoot.Size.y - viewHeight))
        );
        return true;
    }

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
    }

    protected override void OnStart()
    {
        Init.Instance?.Player?.ShopUpdated += RequestRefill;
        Init.Vantor?.BillingInitializedEvent += RequestRefill;
    }

    protected override void OnUpdate()
    {
        if (_menuScene is null)
            return;
        // Until both conditions hold, _hasBeenSetup stays false and the check is repeated each
        // frame.
        if (!_hasBeenSetup && Player.HasShopInventoryBeenSet && Player.Inventory.HasUnlockedFeature(FeatureId.Shop))
            UpdateButtons();
        if (!IsVisible)
            return;
        if (_focusIsDue && _hasBeenSetup)
            ScrollToFocusedProduct();
        _dailyDealsTimer.UpdateTimer((Shop.Instance?.RefreshDailyDealsServerTime ?? 0) - Player.ServerTimeRaw);
    }

    protected override void OnDestroyed()
    {
        // A handler left on the player would keep this panel reachable after its end.
        Init.Instance?.Player?.ShopUpdated -= RequestRefill;
        Init.Vantor?.BillingInitializedEvent -= RequestRefill;
        base.OnDestroyed();
    }

    private void RequestRefill() => _hasBeenSetup = false;

    private void UpdateButtons()
    {
        // Set before the loop, so that a refill requested during Setup isn't lost.
        _hasBeenSetup = true;
        foreach (var product in Player.ShopInventoryInfo.ProductsV2)
            _shopItemButtons.GetValueOrDefault(product.UiId)?.Setup(product);
    }

    private void ScrollToFocusedProduct()
    {
        _focusIsDue = false;
        var save = SaveGame.Load();
        var focused = (save.ShopUi ??= new()).LastFocusedShopItems;
        foreach (var tile in _shopItemButtons.Values)
        {
            // Also passes over tiles that have no product yet.
            if (tile.ShopProductObject is not { Presentation.FocusOnFirstShopOpen: true } product)
                continue;
            if (focused.Contains(product.UniqueId))
                Log.Shop.Log("ScrollToFocusedProduct: skipping recently focused product " + product.AnalyticsId);
            else if (CenterShopItem(tile, onlyIfNotScrolled: true))
            {
                Log.Shop.Log("ScrollToFocusedProduct: focused product " + product.AnalyticsId);
                focused.Add(product.UniqueId);
                // Ids are added at the end, so the eleventh pushes out the oldest.
                while (focused.Count > RememberedFocusCount)
                    focused.RemoveAt(0);
                save.Save();
                return;
            }
        }
    }
}
