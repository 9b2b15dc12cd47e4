using Brightoak.UI;
using Proto;

/// <summary>A banner for every pack on sale, the newest first.</summary>
public class PackOfferPanel : ShopSubPanelBase, ITemplate
{
    private const float BannerSpacing = 400;
    private const float TopMargin = 20;

    private readonly Dictionary<string, ProductUiTemplateControllerBase> _packOfferItems = [];
    private UiRect _packOfferContentRoot = null!;
    private UiRect _noPacksText = null!;
    private ScrollView _scrollRect = null!;

    public IReadOnlyDictionary<string, ProductUiTemplateControllerBase> Banners => _packOfferItems;

    public void Build(UiRect root)
    {
        _scrollRect = root.ScrollList(out _packOfferContentRoot);
        DestroyNow(_packOfferContentRoot.Object.Get<VerticalLayout>());
        DestroyNow(_packOfferContentRoot.Object.Get<SizeFitter>());
        _scrollRect.ValueChanged.Add(_ => CullBanners());
        _noPacksText = root.EmptyNote(LocalizationEntries.UI_NO_PACKS, "icon_gift").Hidden();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
    }

    protected override void OnRectChanged() => CullBanners();

    protected override void OnUpdateProducts() => UpdateOffers();

    protected override void OnClearNewItemsAfterVisit()
    {
        if (Player.Inventory.NewItems is { Offers.Count: > 0 } marks)
            Player.MetaGame.ConsumeNewItems(new() { Offers = { marks.Offers } });
    }

    private void UpdateOffers()
    {
        var offers = Player
            .ShopInventoryInfo.PackOffers.Where(static offer =>
                offer is { Product.CanPurchase: true, Content: not null }
                && ShopUtils.CalcProductExpirationDuration(offer.Product, Player) != 0
            )
            .ToList();
        foreach (var id in _packOfferItems.Keys.Except(offers.Select(static offer => offer.Product.ProductId)).ToList())
        {
            Destroy(_packOfferItems[id].Object);
            _packOfferItems.Remove(id);
        }
        offers.ForEach(ShowOffer);

        var count = _packOfferItems.Count;
        foreach (
            var (index, banner) in _packOfferItems
                .Values.OrderByDescending(static banner => banner.Product.WhenOffered?.Seconds ?? long.MaxValue)
                .Index()
        )
        {
            banner.MatchChanges();
            banner.RectTransform.AnchoredPosition = new Vec2(0, -TopMargin - index * BannerSpacing);
            banner.IapAnalytics.SetUiList(index, count);
        }
        _noPacksText.Object.SetActive(count == 0 && !ShopUtils.IsIapDisabled);
        _packOfferContentRoot.SetSizeKeepingAnchors(1, count * BannerSpacing + 2 * TopMargin);
        CullBanners();
    }

    private void ShowOffer(ProductPackClientInfo offer)
    {
        var id = offer.Product.ProductId;
        if (_packOfferItems.TryGetValue(id, out var known))
        {
            // Next week's pack may have the same id and other goods, which only a new banner shows.
            if (known.Product.UniqueId == offer.Product.UniqueId)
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
