using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>Tells what a plan that came with a purchase will pay.</summary>
public class ShopPlanInfoModal : Modal, ITemplate
{
    private LocalizedRichText _descriptionUpperText = null!;
    private LocalizedRichText _descriptionLowerText = null!;

    public static ShopPlanInfoModal Open(ShopPlanDescriptor purchaseBonusBonusPlan) =>
        OpenModal<ShopPlanInfoModal>().Setup(purchaseBonusBonusPlan);

    public void Build(UiRect root)
    {
        var body = Frame(MSG_SHOP_PLAN_FIRST_PURCHASE_BONUS_MODAL_TITLE, tone: Tone.Purple);
        var stage = body.Box("Stage").Height(260);
        stage.Rays(400);
        stage.Image(ShopKit.Art("plan_1"), 300);
        body.Heading(MSG_SHOP_PLAN_ACTIVATED_HEADLINE).FontSize(44);
        var texts = body.Panel(PanelStyle.Inset);
        _descriptionUpperText = texts.Body().FontSize(32).Show(ShopKit.Key("plan_recurring"), 0, 0);
        _descriptionLowerText = texts.Body().FontSize(32).Show(ShopKit.Key("plan_at_once"), 0);
        EnterButton = body.Button(ButtonRole.Confirm, UI_OK, OnOkClicked);
    }

    public ShopPlanInfoModal Setup(ShopPlanDescriptor plan)
    {
        var tickGems = RewardTools.CountGems(plan.TickContent).Min;
        var purchaseGems = RewardTools.CountGems(plan.PurchaseContent).Min;
        var days = plan.Logic?.Ticks * plan.Logic?.TickRate?.ToTimeSpan().Days ?? 0;
        _descriptionUpperText.SetArguments(tickGems, days);
        _descriptionUpperText.Object.SetActive(days > 0 && tickGems > 0);
        _descriptionLowerText.SetArguments(purchaseGems);
        _descriptionLowerText.Object.SetActive(purchaseGems > 0);
        return this;
    }

    public override void OnBackPressed() => Close();

    private void OnOkClicked() => Close();
}
