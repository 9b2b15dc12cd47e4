using Brightoak.UI;
using Proto;

/// <summary>One plan on sale, with the days that the player's bought plans of its kind still pay.</summary>
public class MonthlyPlanSlot : Component
{
    private readonly ProductIapAnalytics _iapAnalytics;
    private ScalingButton _buyButton = null!;
    private LocalizedRichText _titleText = null!;
    private PlanRewardTable _rewards = null!;
    private LocalizedRichText _tickTimerText = null!;
    private ShopProductV2 _shopProduct = new();

    public MonthlyPlanSlot() => _iapAnalytics = ProductIapAnalytics.For(this, IapLocation.IapContextShopMonthlyCardsPanel);

    public ScalingButton BuyButton => _buyButton;

    public void Build(UiRect root, string color, string art)
    {
        root.Sized(720, 440).Background($"{Globals.SHOP_TEMPLATES_ADDRESS_BASE}/pack_bg_{color}.png");
        root.Image(ShopKit.Art(art), 280).At(Anchor.Left, 12, 4);
        root.Ribbon(null, out _titleText, Tone.Gold, 580).At(Anchor.Top, 0, 10);
        _rewards = root.Widget<PlanRewardTable>().Stretch(296, 118, 26, 116);
        _tickTimerText = root.Text(TextRole.Number).FontSize(30).Sized(380, 60).At(Anchor.BottomLeft, 28, 34);
        _buyButton = root.Button(ButtonRole.Confirm, null, OnClickBuy).Sized(270, 88).At(Anchor.BottomRight, -24, 20);
    }

    public void Setup(ShopPlanClientInfo shopPlanClientInfo, int remainingTicksOfCurrentPlan, bool canBePurchased)
    {
        _shopProduct = shopPlanClientInfo.Product;
        _titleText.Show(ShopKit.ServerText(_shopProduct.Title));
        _shopProduct.SetProductPriceToText(_buyButton.CaptionLabel());
        _rewards.Setup(shopPlanClientInfo.Descriptor_);
        if (remainingTicksOfCurrentPlan > 0)
            _tickTimerText.Show(ShopKit.Key("days_left"), remainingTicksOfCurrentPlan).Tinted(Theme.GoodBright);
        else
            _tickTimerText.Show(ShopKit.Key("plan_length"), shopPlanClientInfo.Descriptor_.Logic.Ticks).Tinted(Color.White);
        _buyButton.SetDimmed(!canBePurchased);
    }

    private void OnClickBuy()
    {
        if (_buyButton.IsDimmed)
            return;
        _iapAnalytics.SetUpForProduct(_shopProduct);
        ShopUtils.StartPurchaseLoop(_shopProduct, _iapAnalytics);
    }
}
