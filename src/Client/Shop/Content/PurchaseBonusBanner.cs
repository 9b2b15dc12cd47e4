using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>Offers the bonus for a first purchase, and afterwards shows how long it still pays.</summary>
public class PurchaseBonusBanner : Component, ITemplate
{
    private Label _realValueText = null!;
    private LocalizedRichText _infoText = null!;
    private UiImage _image = null!;
    private SceneObject _plan = null!;
    private SceneObject _qualifying = null!;
    private LocalizedRichText _remainingTicks = null!;
    private bool _hasSetCost;
    private AssignedPurchaseBonus? _config;

    public void Build(UiRect root)
    {
        root.Sized(736, 104).Backed(PanelStyle.Highlight);
        _image = root.Image(null, 108).At(Anchor.Left, 10, 2).Hidden();

        var qualifying = root.Row().Named("Qualifying").Stretch(126, 10, 22, 14);
        _qualifying = qualifying.Object;
        _infoText = qualifying.Heading().FontSize(28).Fitted().Left().Grow().Height(76);
        var value = qualifying.Column(-4, Anchor.Center).Width(170);
        value.Caption(UI_VALUE);
        _realValueText = value.Number().FontSize(28).Tinted(Theme.GoodBright);

        var plan = root.Column(-2, Anchor.Center).Named("Plan").Stretch(126, 10, 22, 14);
        _plan = plan.Object;
        plan.Heading(UI_PURCHASE_BONUS_CARD_ACTIVE_BANNER).FontSize(30).Left();
        _remainingTicks = plan.Body().Left().Show(ShopKit.Key("days_left"), 0);
    }

    public void SetupQualifyingBonus(AssignedPurchaseBonus bonus)
    {
        _config = bonus;
        _hasSetCost = false;
        if (bonus.ClientInfo is { } info)
        {
            _infoText.Show(LocalizationGlobals.LocalizedKey.FromCompoundFormat(info.ShopText));
            if (info.ShopImageId != "")
                ShowImage(Globals.GetCheckedSpriteAddress(info.ShopImageId) ?? Globals.UI_FPB_CHEST_CARD_ICON);
        }
        _plan.SetActive(false);
        _qualifying.SetActive(true);
    }

    public void SetupActiveBonusPlan(PurchasedShopPlan plan)
    {
        _hasSetCost = true;
        ShowImage(Globals.UI_MONTHLY_CARD_ICON);
        _remainingTicks.SetArguments(plan.TicksRemaining);
        _plan.SetActive(true);
        _qualifying.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_hasSetCost || _config is null || !Init.Vantor.BillingReady)
            return;
        _realValueText.Text = Init.Vantor.GetLocalizedPrice(_config.CatalogTag);
        _hasSetCost = true;
    }

    private void ShowImage(string address)
    {
        _image.Object.SetActive(true);
        Init.Instance.LoadSpriteFromAddress(_image, address);
    }
}
