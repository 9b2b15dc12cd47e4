/*
 * Shows one deal with its content, stock and price, and buys it at the press of the button. Build
 * creates the widgets and gets both backgrounds, so it has to run before Setup, which can then be
 * called for one product after another. OnClickBuy uses the product from the last Setup and goes
 * ahead unless the button is dimmed.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>One deal of a cycle. Its button buys without a further question.</summary>
public class ScheduledDealSlot : Component
{
    private readonly ProductIapAnalytics _iapAnalytics;
    private ScalingButton _buyButton = null!;
    private LocalizedRichText _stockText = null!;
    private ProductContentArea _contentArea = null!;
    private UiImage _background = null!;
    private Sprite? _paidBackgroundSprite;
    private Sprite? _freeBackgroundSprite;
    private ShopProductV2 _shopProduct = new();

    public ScheduledDealSlot() => _iapAnalytics = ProductIapAnalytics.For(this, IapLocation.IapContextShopScheduledDealsPanel);

    public ScalingButton BuyButton => _buyButton;

    public void Build(UiRect root, string color)
    {
        _background = root.Sized(720, 246).Background(ShopKit.Art("deal_" + color));
        // Kept because Setup overwrites the shown sprite: after a free deal the slot needs its own
        // colour back for a paid one.
        _paidBackgroundSprite = _background.Sprite;
        _freeBackgroundSprite = UiArt.Get(ShopKit.Art("deal_green"));
        _contentArea = root.ContentArea(150, 3, 2).Stretch(24, 18, 280, 22);
        var offer = root.Column(Theme.GapSmall, Anchor.Center).Stretch(450, 20, 26, 20);
        _stockText = offer.Text(TextRole.Number).FontSize(30);
        _buyButton = offer.Button(ButtonRole.Confirm, null, OnClickBuy).Width(240);
    }

    public void Setup(ShopProductV2 product)
    {
        _shopProduct = product;
        product.SetProductPriceToText(_buyButton.CaptionLabel());
        _stockText.Show(product.CanPurchase ? UI_PURCHASABLE_NUMBER.CopyWithArguments(product.ProductStock) : UI_BOUGHT);
        if (product.ChestContent is not null)
            _contentArea.Fill(product.ChestContent, null, true);
        else
            _contentArea.Fill(product.Prize, null, true);
        // Dimming covers both a product that can't be bought and one the player can't afford, and
        // OnClickBuy drops the click in either case.
        _buyButton.SetDimmed(!product.CanPurchase || !product.CanPlayerAfford());
        _background.Sprite = product.Free ? _freeBackgroundSprite : _paidBackgroundSprite;
    }

    private void OnClickBuy()
    {
        if (_buyButton.IsDimmed)
            return;
        _iapAnalytics.SetUpForProduct(_shopProduct);
        ShopUtils.StartPurchaseLoop(_shopProduct, _iapAnalytics);
    }
}
