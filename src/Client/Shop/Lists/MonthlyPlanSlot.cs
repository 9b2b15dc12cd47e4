/*
 * Shows one monthly plan with its rewards, price and day count, and starts its purchase. Build
 * creates the widgets and has to run before Setup, which fills them from the plan's data and keeps
 * the product for the button. Setup also dims the button when the plan can't be bought, and
 * OnClickBuy reads that dimmed state to decide whether the purchase goes ahead.
 */
using Brightoak.UI;
using Proto;

/// <summary>One plan on sale, with the days that the player's bought plans of its kind still pay.</summary>
public class MonthlyPlanSlot : Component
{
    private readonly ProductIapAnalytics _iapAnalytics;
    private ScalingButton _buyButton = null!;
    private LocalizedRichText _titleText = null!;
    private PlanRewardTable _rewards = null!;
    private LocalizedRichText _tickTimerTextInactive = null!;
    private LocalizedRichText _tickTimerTextRunning = null!;
    private ShopProductV2 _shopProduct = new();

    public MonthlyPlanSlot() => _iapAnalytics = ProductIapAnalytics.For(this, IapLocation.IapContextShopMonthlyCardsPanel);

    public ScalingButton BuyButton => _buyButton;

    public void Build(UiRect root, string color, string art)
    {
        root.Sized(720, 440).Background($"{Globals.SHOP_TEMPLATES_ADDRESS_BASE}/pack_bg_{color}.png");
        root.Image(ShopKit.Art(art), 280).At(Anchor.Left, 12, 4);
        root.Ribbon(null, out _titleText, Tone.Gold, 580).At(Anchor.Top, 0, 10);
        _rewards = root.Widget<PlanRewardTable>().Stretch(296, 118, 26, 116);
        var ticks = root.Box("Ticks").Sized(380, 60).At(Anchor.BottomLeft, 28, 34);
        // Both texts share one box and start at 0; Setup puts in the numbers and leaves just one
        // of them active.
        _tickTimerTextInactive = ticks.Text(TextRole.Number).FontSize(30).Show(ShopKit.Key("plan_length"), 0);
        _tickTimerTextRunning = ticks.Text(TextRole.Number).FontSize(30).Tinted(Theme.GoodBright).Show(ShopKit.Key("days_left"), 0);
        _buyButton = root.Button(ButtonRole.Confirm, null, OnClickBuy).Sized(270, 88).At(Anchor.BottomRight, -24, 20);
    }

    public void Setup(ShopPlanClientInfo shopPlanClientInfo, int remainingTicksOfCurrentPlan, bool canBePurchased)
    {
        _shopProduct = shopPlanClientInfo.Product;
        _titleText.Show(ShopKit.ServerText(_shopProduct.Title));
        _shopProduct.SetProductPriceToText(_buyButton.CaptionLabel());
        _rewards.Setup(shopPlanClientInfo.Descriptor_);
        _tickTimerTextInactive.SetArguments(shopPlanClientInfo.Descriptor_.Logic.Ticks);
        // This test and the one for the running text are exact opposites, so one text shows at a
        // time: with 0 ticks left the player sees the plan's full length, with 3 left the running
        // count of 3.
        _tickTimerTextInactive.Object.SetActive(remainingTicksOfCurrentPlan < 1);
        _tickTimerTextRunning.SetArguments(remainingTicksOfCurrentPlan);
        _tickTimerTextRunning.Object.SetActive(remainingTicksOfCurrentPlan >= 1);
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
