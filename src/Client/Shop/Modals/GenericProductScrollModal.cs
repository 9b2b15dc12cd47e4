using Brightoak.UI;
using Proto;
using LocalizedKey = LocalizationGlobals.LocalizedKey;
using ShopBanner = Proto.LiveOps.AdBanner.Types.ShopInfo.Types.ShopBanner;

/// <summary>A small shop of its own, such as that behind a banner of the main menu. It closes when its time or its products run out.</summary>
public class GenericProductScrollModal : Modal, ITemplate
{
    /// <summary>A text that stands either alone or on an image.</summary>
    private sealed record Headline(LocalizedRichText Text, AsyncImageLoader BannerImage, LocalizedRichText BannerText)
    {
        public void Show(LocalizedKey key, string image = "")
        {
            Text.Object.SetActive(image == "");
            BannerImage.Object.SetActive(image != "");
            (image == "" ? Text : BannerText).Show(key);
            if (image != "")
                BannerImage.LoadSpriteByAddress(Globals.GetShopBannerImageAddress(image));
        }

        public void Show(ShopBanner? banner) => Show(ShopKit.ServerText(banner?.Text ?? ""), banner?.Image ?? "");
    }

    private ShopProductScrollView _productScrollView = null!;
    private ClockTimer _shopEndClockTimer = null!;
    private Headline _title = null!;
    private Headline _description = null!;
    private Func<IEnumerable<ShopProductV2>?>? _productsFetchFunc;
    private long _endsAtTime;
    private string _eventId = "";

    public static GenericProductScrollModal Open() => OpenModal<GenericProductScrollModal>();

    public void Build(UiRect root)
    {
        var body = Frame(null, out var title, 1080, 730, Tone.Purple).Padding(28, 84, 28, 36);
        _title = WithBanner(title);
        _description = WithBanner(body.Body());
        _shopEndClockTimer = body.Timer(LocalizationEntries.UI_ENDS_IN);
        _productScrollView = body.Widget<ShopProductScrollView>().Grow();

        Headline WithBanner(LocalizedRichText text)
        {
            var image = body.AsyncImage(560, 204);
            return new(text, image, image.Object.Rect.Text(TextRole.Number).FontSize(36).Fitted().Stretch(20, 20, 280, 20));
        }
    }

    /// <param name="fetchProducts">Asked again after every purchase.</param>
    /// <param name="endTime">Server Unix seconds; 0 for no end.</param>
    public void SetupBanner(
        ShopBanner? titleBanner,
        ShopBanner? descriptionBanner,
        Func<IEnumerable<ShopProductV2>?>? fetchProducts,
        string eventId,
        long endTime
    )
    {
        _productsFetchFunc = fetchProducts;
        SetupShared(eventId, endTime);
        _title.Show(titleBanner);
        _description.Show(descriptionBanner);
        RefreshOrClose();
    }

    public void SetupStandard(
        LocalizedKey title,
        LocalizedKey description,
        IEnumerable<ShopProductV2> products,
        string eventId,
        long endTime
    )
    {
        SetupShared(eventId, endTime);
        _productScrollView.Setup(products, null, eventId, null);
        _title.Show(title);
        _description.Show(description);
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsClosing || _endsAtTime <= 0)
            return;
        var remaining = _endsAtTime - Init.Instance.Player.ServerTimeRaw;
        if (remaining < 0 && InputEnabled)
            Close();
        else
            _shopEndClockTimer.UpdateTimer(remaining);
    }

    private void SetupShared(string eventId, long endTime)
    {
        _endsAtTime = endTime;
        _eventId = eventId;
        if (endTime < 1)
            _shopEndClockTimer.Hide(false);
        else
            _shopEndClockTimer.Show(false, LocalizationEntries.UI_ENDS_IN);
    }

    private void RefreshOrClose()
    {
        if (Exists(this) && !FetchProductsAndSetup())
            Close();
    }

    private bool FetchProductsAndSetup()
    {
        if (_productsFetchFunc?.Invoke()?.ToList() is not { Count: > 0 } products)
            return false;
        _productScrollView.Setup(products, (_, _) => RefreshOrClose(), _eventId, null);
        return true;
    }
}
