using Brightoak.UI;
using Proto;

/// <summary>A banner for every pack on sale, the newest first.</summary>
public class PackOfferPanel : ShopSubPanelBase, ITemplate
{
    private const float BannerSpacing = 400;
    private const float TopMargin = 52;
    private const int BannersInView = 3;

    private readonly Dictionary<string, ProductUiTemplateControllerBase> _packOfferItems = [];

    /// <summary>Offers whose banners are still to be built or refreshed, from top to bottom.</summary>
    private readonly Queue<ProductPackClientInfo> _waitingOffers = [];
    private UiRect _packOfferContentRoot = null!;
    private UiRect _noPacksText = null!;
    private ScrollView _scrollRect = null!;

    public IReadOnlyDictionary<string, ProductUiTemplateControllerBase> Banners
    {
        get
        {
            ShowWaitingOffers(int.MaxValue);
            return _packOfferItems;
        }
    }

    public void Build(UiRect root)
    {
        _scrollRect = root.ScrollList(out _packOfferContentRoot);
        DestroyNow(_packOfferContentRoot.Object.Get<VerticalLayout>());
        DestroyNow(_packOfferContentRoot.Object.Get<SizeFitter>());
        _scrollRect.ValueChanged.Add(_ => CullBanners());
        _packOfferContentRoot.NothingCharged().Sized(700, 32).At(Anchor.Top, 0, -8);
        _noPacksText = root.EmptyNote(LocalizationEntries.UI_NO_PACKS, "icon_gift").Hidden();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
    }

    protected override bool FillUnseen() => true;

    protected override void OnRectChanged() => CullBanners();

    protected override void OnUpdate()
    {
        if (_waitingOffers.Count > 0)
            ShowWaitingOffers(1);
        base.OnUpdate();
    }

    protected override void OnUpdateProducts() => UpdateOffers();

    protected override void OnClearNewItemsAfterVisit()
    {
        if (Player.Inventory.NewItems is { Offers.Count: > 0 } marks)
            Player.MetaGame.ConsumeNewItems(new() { Offers = { marks.Offers } });
    }

    private static long WhenOffered(ShopProductV2 product) => product.WhenOffered?.Seconds ?? long.MaxValue;

    private void UpdateOffers()
    {
        var offers = Player
            .ShopInventoryInfo.PackOffers.Where(static offer =>
                offer is { Product.CanPurchase: true, Content: not null }
                && ShopUtils.CalcProductExpirationDuration(offer.Product, Player) != 0
            )
            .OrderByDescending(static offer => WhenOffered(offer.Product))
            .ToList();
        foreach (var id in _packOfferItems.Keys.Except(offers.Select(static offer => offer.Product.ProductId)).ToList())
        {
            Destroy(_packOfferItems[id].Object);
            _packOfferItems.Remove(id);
        }

        _waitingOffers.Clear();
        offers.ForEach(_waitingOffers.Enqueue);
        _noPacksText.Object.SetActive(offers.Count == 0 && !ShopUtils.IsIapDisabled);
        ShowWaitingOffers(BannersInView);
    }

    /// <summary>
    /// Builds some of the missing banners. Those below the view follow one in each frame, because all at once would hold up the panel's
    /// first one.
    /// </summary>
    private void ShowWaitingOffers(int most)
    {
        while (_waitingOffers.TryPeek(out var offer) && (_packOfferItems.ContainsKey(offer.Product.ProductId) || most-- > 0))
            ShowOffer(_waitingOffers.Dequeue());
        ArrangeBanners();
    }

    private void ArrangeBanners()
    {
        var count = _packOfferItems.Count + _waitingOffers.Count;
        foreach (var (index, banner) in _packOfferItems.Values.OrderByDescending(static banner => WhenOffered(banner.Product)).Index())
        {
            banner.MatchChanges();
            banner.RectTransform.AnchoredPosition = new Vec2(0, -TopMargin - index * BannerSpacing);
            banner.IapAnalytics.SetUiList(index, count);
        }
        // What sticks out of a banner covers the same neighbours in whatever order they were built.
        foreach (var offer in Player.ShopInventoryInfo.PackOffers)
        {
            if (_packOfferItems.TryGetValue(offer.Product.ProductId, out var banner))
                banner.Transform.SiblingIndex = _packOfferContentRoot.ChildCount - 1;
        }
        _packOfferContentRoot.SetSizeKeepingAnchors(1, count * BannerSpacing + TopMargin + 20);
        CullBanners();
    }

    private void ShowOffer(ProductPackClientInfo offer)
    {
        var id = offer.Product.ProductId;
        if (_packOfferItems.TryGetValue(id, out var known))
        {
            // A pack's goods change with the week, the player's level and the clan, and only a new banner shows others.
            if (known.ShowsGoodsOf(offer))
            {
                known.SetContent(offer.Product, offer.Content, offer.ContentSelection);
                return;
            }
            Destroy(known.Object);
            _packOfferItems.Remove(id);
        }
        if (ProductPackTemplateManager.InstantiateBanner(offer.ShopStyling, _packOfferContentRoot) is not { } banner)
        {
            Log.Shop.Error(
                offer.ShopStyling is null
                    ? $"Product {id} is missing styling setup for the shop banner"
                    : "Unable to instantiate product banner from " + id
            );
            return;
        }
        banner.SetIapAnalytics(ProductIapAnalytics.For(banner, IapLocation.IapContextShopPackPanel));
        ProductPackSetup.SetOffer(banner, offer);
        _packOfferItems[id] = banner;
    }

    private void CullBanners()
    {
        var view = _scrollRect.Viewport.WorldBounds;
        foreach (var banner in _packOfferItems.Values)
            banner.Canvas?.Enabled = banner.RectTransform.WorldBounds.Overlaps(view);
    }
}
