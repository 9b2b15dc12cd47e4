/*
 * Keeps a product's state on a template and turns presses into calls of the handlers set from
 * outside. SetTemplate and SetContent supply the look and the goods; after them MatchTemplate lays
 * out the goods, MatchChanges refreshes price, stock and buttons, and MatchConstantChanges runs
 * the countdown. When the countdown reaches zero, _timedOut locks the buttons until SetContent is
 * called again. Presses on banner and buy button meet in OnClickBuy.
 */
using Brightoak.UI;
using Proto;

/// <summary>Binds a banner, pop-up or info modal to a product: its buttons, price, discount, stock and countdown.</summary>
public abstract partial class ProductUiTemplateControllerBase : UiTemplateController
{
    private const long NoTimerUpdates = 0;
    /// <summary>
    /// Lower than a real server time, so the next pass of MatchConstantChanges updates the timer.
    /// </summary>
    private const long TimerUpdateAtOnce = 1;

    protected ScalingButton? _buyButton;
    protected ScalingButton? _infoButton;
    protected LocalizedRichText? _packCount;
    protected ProductContent? _content;

    private ClockTimer? _clockTimer;
    private UiRect? _packCountParent;
    private LocalizedRichText? _costText;
    private LocalizedRichText? _nothingCharged;
    private LocalizedRichText? _discountText;
    private LocalizedRichText? _listPriceText;
    private UiImage? _strike;
    private SceneObject? _discountVariant;
    private ZQBadge? _newBadge;
    private CommonShopStyling? _commonShopStyling;
    private Action<string, ProductIapAnalytics>? _onClickBuyHandler;
    private Action<string, ProductIapAnalytics>? _onClickInfoHandler;
    private ProductPromotionAnalytics? _promotionAnalytics;
    /// <summary>
    /// Holds one of the two constants above or the server time of the last update.
    /// </summary>
    private long _nextTimerUpdate;
    private bool _timedOut;
    /// <summary>
    /// Set in MatchTemplate and read in MatchChanges, so discounts stay hidden until the template
    /// has been matched.
    /// </summary>
    private bool _enableDiscountDisplayIfAvailable;

    public ShopProductV2 Product { get; private set; } = new();
    public ProductIapAnalytics IapAnalytics { get; private set; } = new();

    /// <summary>Seconds until the offer ends; -1 until they have been computed.</summary>
    public long LastSecondsLeft { get; private set; } = -1;

    /// <summary>Only banners have a canvas of their own.</summary>
    public UiCanvas? Canvas => Get<UiCanvas>();

    /// <summary>Where the hosting modal puts its close button. Only pop-ups and info modals have one.</summary>
    public UiRect? ModalCloseButtonPos { get; private set; }

    /// <summary>Replaces the look of the hosting modal's close button.</summary>
    public UiRect? CloseButtonAlt { get; protected set; }

    /// <summary>The backdrop's alpha, if above 0.</summary>
    public float ModalFadeOutCanvasAlpha { get; protected set; }

    private static Player Player => Init.Instance.Player;
    /// <summary>
    /// Combines the server's verdict with the local countdown, which can run out before new product
    /// data arrives.
    /// </summary>
    private bool CanBuy => Product.CanPurchase && !_timedOut;
    /// <summary>
    /// If any link of the chain is missing, the offer counts as not new.
    /// </summary>
    private bool IsNew => Init.Instance?.Player?.Inventory?.NewItems?.Offers.Contains(Product.ProductId) is true;

    /// <summary>Whether the template already shows an offer's goods. Its price, stock and countdown may differ.</summary>
    public bool ShowsGoodsOf(ProductPackClientInfo offer) =>
        Product.UniqueId == offer.Product.UniqueId
        && Equals(_content, offer.Content)
        && Equals(Product.ProductBonus, offer.Product.ProductBonus);

    /// <summary>
    /// Takes the record that the styling held for this kind of template. The returned controller is
    /// the one that callers go on to use.
    /// </summary>
    public abstract ProductUiTemplateControllerBase SetTemplate(Google.Protobuf.IMessage? template);

    /// <summary>
    /// Only stores the data and name tags; the widgets change when the Match methods run. A null
    /// product becomes an empty one, so Product is never null.
    /// </summary>
    public void SetContent(ShopProductV2? product, ProductContent? content, PossibleChestContents? offerSelection)
    {
        Product = product ?? new();
        _content = content;
        // A reused template may have run out with its previous product.
        _timedOut = false;
        AddCommonSmartTagsFromContent(offerSelection, content?.ChestContent);
    }

    public void SetCommonStyling(CommonShopStyling? styling) => _commonShopStyling = styling;

    public void SetClickBuyHandler(Action<string, ProductIapAnalytics> handler) => _onClickBuyHandler = handler;

    /// <summary>Without a handler the info button acts as the buy button.</summary>
    public void SetClickInfoHandler(Action<string, ProductIapAnalytics> handler) => _onClickInfoHandler = handler;

    public void SetPromotionAnalytics(ProductPromotionAnalytics analytics) => _promotionAnalytics = analytics;

    public void SetIapAnalytics(ProductIapAnalytics analytics) => IapAnalytics = analytics;

    // The canvas keeps its sorting order: with one of its own it would escape the list's clipping.
    public void SetVisibleInModal() => Object.Layer = Layers.UiModal;

    /// <summary>
    /// Counters are hidden first, so that those the new product doesn't need stay hidden. A
    /// subclass that sets up its anchors calls this base method before doing so.
    /// </summary>
    public override void MatchTemplate()
    {
        foreach (var counter in _resourceCounters)
            counter.Object.SetActive(false);
        foreach (var autoText in _autoTexts)
            SetAutoText(autoText);
        // Inactive collections are included, since an earlier product without a chest may have
        // switched one off.
        foreach (var collection in Object.AllInChildren<InstantiatedCardCollection>(inactive: true))
            SetupInstantiatedCardCollection(collection);
        if (_commonShopStyling is { UseFallbackContentAreaIfAvailable: true } common)
            FillProductContentArea(_fallbackContentArea, common.FallbackContentAreaLayout, common.FallbackContentAreaClickable);
        SetProductBonusBadge(_commonShopStyling?.ProductBonusTransform);
        SetCornerBanner(Product.Presentation);
        _enableDiscountDisplayIfAvailable = Player.AppConfiguration?.Client?.Experiments?.ShopShowDiscounts is true;
    }

    public override void MatchChanges()
    {
        UpdateButtons();
        if (_costText is not null)
            Product.SetProductPriceToText(_costText);
        _nothingCharged?.SetShown(Product.HasCatalogTag);
        UpdatePriceDiscount();
        // A negative stock is shown as 0.
        _packCount?.SetArguments(Math.Max(0, Product.ProductStock));
        _packCountParent?.Object.SetActive(Product.MaxProductStock > 1);
        // Restarts the countdown on every change. For an offer already over, the next pass finds
        // zero seconds and locks the buttons again.
        _nextTimerUpdate = Product.ValidUntil is null ? NoTimerUpdates : TimerUpdateAtOnce;
        if (Product.ValidUntil is null)
            _clockTimer?.Hide(false);
        else
            _clockTimer?.Show(true, LocalizationEntries.UI_ENDS_IN);
    }

    public override void MatchConstantChanges()
    {
        var now = Player.ServerTimeRaw;
        // Lets one update through each time the server time advances; further passes at the same
        // time return at once.
        if (_nextTimerUpdate == NoTimerUpdates || now <= _nextTimerUpdate)
            return;
        _nextTimerUpdate = now;
        LastSecondsLeft = ShopUtils.CalcProductExpirationDuration(Product, Player);
        _promotionAnalytics?.SetRemainingTime(LastSecondsLeft);
        _clockTimer?.UpdateTimer(LastSecondsLeft);
        if (LastSecondsLeft == 0)
            OnProductTimedOut();
    }

    /// <summary>
    /// Passes the press on only if the product can be bought. Being activated, losing the new mark
    /// and the promotion's report don't depend on that.
    /// </summary>
    public void OnClickBuy()
    {
        HasBeenActivated = true;
        if (CanBuy)
        {
            // The handler receives this object, so it must describe the template and product
            // before the call.
            IapAnalytics.SetUpForProductTemplateController(this);
            IapAnalytics.SetUpForProduct(Product);
            if (ShopUtils.IsIapDisabled)
                ShopUtils.ShowToastOnIapDisabled();
            else
                _onClickBuyHandler?.Invoke(Product.ProductId, IapAnalytics);
        }
        // Tells the server only while the offer is still marked as new, not on each press.
        if (IsNew)
            Init.Instance.MetaGame.ConsumeNewItems(new() { Offers = { Product.ProductId } });
        _promotionAnalytics?.OnPromotionClickBuy();
    }

    public void OnClickInfo()
    {
        if (_onClickInfoHandler is null)
            OnClickBuy();
        else
            _onClickInfoHandler(Product.ProductId, IapAnalytics);
    }

    /// <summary>
    /// The badge asks this getter for its count, so it follows the inventory without being told of
    /// changes.
    /// </summary>
    protected override void OnStart() => _newBadge?.AddNewGetter(() => IsNew ? 1 : 0);

    private void OnProductTimedOut()
    {
        _timedOut = true;
        // Stops the countdown, so the timeout is handled once and not on each later pass.
        _nextTimerUpdate = NoTimerUpdates;
        _clockTimer?.Hide(false);
        UpdateButtons();
    }

    private void UpdateButtons()
    {
        _buyButton?.Interactable = CanBuy;
        BannerAsButton?.Interactable = CanBuy;
        // Depends on the countdown alone, so a product that can't be bought can still be looked
        // at.
        _infoButton?.Interactable = !_timedOut;
    }

    private void UpdatePriceDiscount()
    {
        var (_, _, discount, listPrice) = ShopUtils.CalculateProductDiscount(Product);
        // The discount is a fraction and decimals are cut off: 0.25 shows as 25, and so does
        // 0.255.
        _discountText?.SetArguments((int)(discount * 100));
        _listPriceText?.SetNonLocalizedText(listPrice);
        // Measured after the new price has been set, with 12 added so that the line sticks out at
        // the ends.
        if (_listPriceText is not null)
            _strike?.Object.Rect.Width(_listPriceText.PreferredSize().x + 12);
        // Needs a discount, a list price to strike out, and the experiment that MatchTemplate has
        // read.
        _discountVariant?.SetActive(discount > 0 && listPrice != "" && _enableDiscountDisplayIfAvailable);
    }
}
