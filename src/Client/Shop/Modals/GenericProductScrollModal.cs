/*
 * Shows a list of products with a headline, a description and an optional countdown. SetupBanner
 * takes a function for the products and asks it again after a purchase, closing the modal when
 * nothing is left; SetupStandard shows a given list and doesn't refresh it. Both go through
 * SetupShared, which stores the event id and the end time. From then on OnUpdate drives the clock
 * and closes the modal after the end.
 */
using System.Diagnostics.CodeAnalysis;
using Brightoak.UI;
using Proto;
using LocalizedKey = LocalizationGlobals.LocalizedKey;
using ShopBanner = Proto.LiveOps.AdBanner.Types.ShopInfo.Types.ShopBanner;

/// <summary>A small shop of its own, such as that behind a banner of the main menu. It closes when its time or its products run out.</summary>
public class GenericProductScrollModal : Modal, ITemplate
{
    private ShopProductScrollView _productScrollView = null!;
    private ClockTimer _shopEndClockTimer = null!;
    private LocalizedRichText _titleText = null!;
    private AsyncImageLoader _titleBannerImage = null!;
    private LocalizedRichText _titleBannerText = null!;
    private LocalizedRichText _descriptionText = null!;
    private AsyncImageLoader _descriptionBannerImage = null!;
    private LocalizedRichText _descriptionBannerText = null!;
    /// <summary>
    /// SetupStandard doesn't set this; it passes no purchase callback either, so its purchases
    /// don't lead to FetchProductsAndSetup.
    /// </summary>
    private Func<IEnumerable<ShopProductV2>?>? _productsFetchFunc;
    private long _endsAtTime;
    private string _eventId = "";

    public static GenericProductScrollModal Open() => OpenModal<GenericProductScrollModal>();

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, 1080, 730, Tone.Purple).Padding(28, 84, 28, 36);
        (_titleBannerImage, _titleBannerText) = Banner();
        _descriptionText = body.Body();
        (_descriptionBannerImage, _descriptionBannerText) = Banner();
        _shopEndClockTimer = body.Timer(LocalizationEntries.UI_ENDS_IN);
        _productScrollView = body.Widget<ShopProductScrollView>().Grow();

        (AsyncImageLoader, LocalizedRichText) Banner()
        {
            var image = body.AsyncImage(640, 233);
            return (image, image.Object.Rect.Text(TextRole.Number).FontSize(36).Fitted().Stretch(20, 20, 280, 20));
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
        // This and SetupShared come ahead of RefreshOrClose, which needs the function and the
        // event id. With no products to show, Close is called before this method returns.
        _productsFetchFunc = fetchProducts;
        SetupShared(eventId, endTime);
        SetTitleTextEnabled(!HasImage(titleBanner));
        ShowHeadline(titleBanner, _titleText, _titleBannerImage, _titleBannerText);
        SetDescriptionTextEnabled(!HasImage(descriptionBanner));
        ShowHeadline(descriptionBanner, _descriptionText, _descriptionBannerImage, _descriptionBannerText);
        if (HasImage(descriptionBanner))
            MoveClockIntoBanner();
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
        // An empty list doesn't close the modal here, unlike in SetupBanner.
        _productScrollView.Setup(products, null, eventId, null);
        SetTitleTextEnabled(true);
        SetDescriptionTextEnabled(true);
        _titleText.Show(title);
        _descriptionText.Show(description);
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsClosing || _endsAtTime <= 0)
            return;
        var remaining = _endsAtTime - Init.Instance.Player.ServerTimeRaw;
        // The end second still counts as open: with an end of 1000, the modal stays at 1000 and
        // closes at 1001. While input is disabled the close waits, and the timer gets a negative
        // value until then.
        if (remaining < 0 && InputEnabled)
            Close();
        else
            _shopEndClockTimer.UpdateTimer(remaining);
    }

    /// <summary>
    /// A banner with an empty image name counts as none, though ShowHeadline still puts its text in
    /// the plain label. The attribute lets callers use the banner without a null check after a true
    /// result.
    /// </summary>
    private static bool HasImage([NotNullWhen(true)] ShopBanner? banner) => banner is { Image.Length: > 0 };

    private static void ShowHeadline(ShopBanner? banner, LocalizedRichText plainText, AsyncImageLoader image, LocalizedRichText imageText)
    {
        (HasImage(banner) ? imageText : plainText).Show(ShopKit.ServerText(banner?.Text ?? ""));
        if (HasImage(banner))
            image.LoadSpriteByAddress(Globals.GetShopBannerImageAddress(banner.Image));
    }

    /// <summary>Leaves more room for the products.</summary>
    private void MoveClockIntoBanner()
    {
        // The new parent has to be set first, so that the anchor refers to the banner's corner.
        // The text's bottom inset of 104 then keeps it above the clock.
        _shopEndClockTimer.Transform.SetParent(_descriptionBannerImage.Transform);
        _shopEndClockTimer.At(Anchor.BottomLeft, 26, 20);
        _descriptionBannerText.Left().Stretch(30, 16, 250, 104);
    }

    private void SetTitleTextEnabled(bool standardIsEnabled)
    {
        _titleText.Object.SetActive(standardIsEnabled);
        _titleBannerImage.Object.SetActive(!standardIsEnabled);
    }

    private void SetDescriptionTextEnabled(bool standardIsEnabled)
    {
        _descriptionText.Object.SetActive(standardIsEnabled);
        _descriptionBannerImage.Object.SetActive(!standardIsEnabled);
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

    /// <summary>
    /// The arguments are unused; they match the callback that ShopProductScrollView.Setup takes.
    /// </summary>
    private void OnFetchablePurchaseSuccess(SceneObject display, ShopProductV2 product) => RefreshOrClose();

    private void RefreshOrClose()
    {
        // A purchase can succeed after the modal is gone, so this checks before touching its
        // widgets.
        if (Exists(this) && !FetchProductsAndSetup())
            Close();
    }

    private bool FetchProductsAndSetup()
    {
        // ToList runs the query once, so the count and the list shown agree. A missing function, a
        // null result and an empty list all return false, which makes RefreshOrClose close the
        // modal.
        if (_productsFetchFunc?.Invoke()?.ToList() is not { Count: > 0 } products)
            return false;
        _productScrollView.Setup(products, OnFetchablePurchaseSuccess, _eventId, null);
        return true;
    }
}
