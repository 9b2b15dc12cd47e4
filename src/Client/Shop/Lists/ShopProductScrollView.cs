/*
 * Lays out products as a grid of tiles with wide banners between the rows. Setup hides the old
 * tiles, destroys the old banners, builds _items in product order and ends with Arrange, which
 * places them by hand. Arrange also runs when the rect changes, so it works from _items and can be
 * repeated. Tiles live on in _productDisplays and are reused once inactive; banners are built anew
 * on each Setup.
 */
using Brightoak.UI;
using Proto;

/// <summary>A list of products in columns. A pack gets a banner of the full width, after the row that is being filled.</summary>
public class ShopProductScrollView : Component, ITemplate
{
    private readonly float _padding = 12;
    private readonly Vec2 _itemOffsets = new(10, 10);
    private readonly float _preferredProductPackWidth = ProductUiTemplateControllerBase.BannerWidth;
    private readonly float _scrollWidth = 30;
    private readonly List<ProductDisplay> _productDisplays = [];
    private readonly List<ProductUiTemplateControllerBase> _banners = [];
    private readonly List<Component> _items = [];
    private UiRect _contentRectTransform = null!;

    public void Build(UiRect root)
    {
        root.Wide().ScrollList(out _contentRectTransform, style: PanelStyle.Inset);
        // Arrange sets positions and content height itself, and the list's own layout and fitter
        // would compete with it.
        DestroyNow(_contentRectTransform.Object.Get<VerticalLayout>());
        DestroyNow(_contentRectTransform.Object.Get<SizeFitter>());
    }

    /// <param name="onPurchaseAction">Gets the place of the product's display, and the product.</param>
    /// <param name="banners">Banner texts by product id.</param>
    public void Setup(
        IEnumerable<ShopProductV2> products,
        Action<SceneObject, ShopProductV2>? onPurchaseAction,
        string eventId,
        IReadOnlyDictionary<string, string>? banners
    )
    {
        // Hiding is what frees a tile, since GetProductDisplay looks for an inactive one; it has
        // to happen before the product loop asks for tiles.
        foreach (var item in _items)
            item.Object.SetActive(false);
        foreach (var banner in _banners)
            Destroy(banner.Object);
        _banners.Clear();
        _items.Clear();
        foreach (var product in products)
        {
            if (product.UseCustomPrize)
            {
                AddBanner(Init.Instance.MetaGame.FindProductInfo(product.ProductId));
                continue;
            }
            var display = GetProductDisplay();
            display.Setup(
                product,
                eventId,
                () => onPurchaseAction?.Invoke(display.FlyingOrigin, product),
                banners?.GetValueOrDefault(product.ProductId) ?? ""
            );
            _items.Add(display);
        }
        Arrange();
    }

    // A modal fills its list before its layout has run.
    protected override void OnRectChanged() => Arrange();

    private void AddBanner(ProductPackClientInfo? offer)
    {
        if (ProductPackTemplateManager.InstantiateBanner(offer?.ShopStyling, _contentRectTransform) is not { } banner)
            return;
        banner.SetIapAnalytics(ProductIapAnalytics.For(banner, IapLocation.IapContextEventShop));
        ProductPackSetup.SetOffer(banner, offer);
        banner.SetVisibleInModal();
        _banners.Add(banner);
        _items.Add(banner);
    }

    private ProductDisplay GetProductDisplay()
    {
        var display = _productDisplays.Find(static display => !display.Object.ActiveSelf);
        if (display is null)
            _productDisplays.Add(display = _contentRectTransform.Widget<ProductDisplay>().At(Anchor.TopLeft));
        display.Object.SetActive(true);
        return display;
    }

    private void Arrange()
    {
        var width = _contentRectTransform.Size.x;
        var step = new Vec2(ProductDisplay.Width, ProductDisplay.Height) + _itemOffsets;
        // One gap is added because the last column needs none after it. A width of 900 gives (900
        // - 24 + 10) / 216 = 4.1, so 4 columns, and a left margin of (900 - 864 + 10) / 2 = 23.
        // The minimum of 1 covers a rect that has no width yet.
        var columns = Math.Max(1, (int)((width - 2 * _padding + _itemOffsets.x) / step.x));
        var left = (width - columns * step.x + _itemOffsets.x) / 2;
        var y = _padding;
        var column = 0;
        Queue<UiRect> waitingBanners = [];
        foreach (var item in _items)
        {
            if (item is ProductDisplay)
                item.Object.Rect.AnchoredPosition = new Vec2(left + column++ * step.x, -y);
            else
                waitingBanners.Enqueue(item.Object.Rect);
            // A banner that arrives in a half-filled row waits until the row is full, so it leaves
            // no hole: with 4 columns, the order tile, tile, banner, tile, tile puts the banner
            // below all four. At column 0 it is placed at once.
            if (column == 0 || column == columns)
                EndRow();
        }
        // Closes a last row that isn't full and places banners still waiting for it; with neither,
        // it adds nothing to y.
        EndRow();
        _contentRectTransform.SetSizeKeepingAnchors(1, y + _padding);

        void EndRow()
        {
            y += column > 0 ? step.y : 0;
            column = 0;
            var scale = Math.Clamp((width - _scrollWidth) / _preferredProductPackWidth, 0, 1);
            while (waitingBanners.TryDequeue(out var banner))
            {
                banner.LocalScale = Vec3.One * scale;
                banner.AnchoredPosition = new Vec2(0, -y);
                y += scale * banner.Size.y + _itemOffsets.y;
            }
        }
    }
}
