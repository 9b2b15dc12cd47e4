/*
 * Builds the pop-up of a monthly plan with default texts, then fills in the plan's rewards and
 * length. The plan comes through SetPlanContent and not through the template, so it has to be set
 * before Apply runs.
 */
using Brightoak.UI;
using Proto;

/// <summary>The pop-up that advertises a monthly plan.</summary>
public class ShopPlanPopupController : ProductUiTemplateControllerTyped<ShopPlanPopupTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private PlanRewardTable _rewards = null!;
    private LocalizedRichText _tickTimerTextRunning = null!;
    private ShopPlanDescriptor? _planDescriptor;

    public void Build(UiRect root)
    {
        (_, _, _titleText, var stage, var body) = BuildPopup(root, "pink");
        _titleText.Show(LocalizationEntries.UI_MONTHLY_CARD);
        BuildImage(stage, "plan_1");
        body.Stretch(70, 480, 70, 160);
        _rewards = body.Widget<PlanRewardTable>();
        // The zero only fills the argument until Apply sets the plan's tick count.
        _tickTimerTextRunning = body.Text(TextRole.Number).Show(ShopKit.Key("plan_length"), 0);
    }

    /// <summary>
    /// Only stores the plan. The widgets change at the next Apply.
    /// </summary>
    public void SetPlanContent(ShopPlanDescriptor planDescriptor) => _planDescriptor = planDescriptor;

    protected override void Apply(ShopPlanPopupTemplate template)
    {
        // An empty product title keeps the one that Build showed.
        if (Product.Title != "")
            _titleText.Show(ShopKit.ServerText(Product.Title));
        // Without a plan, the title is still updated, but the rewards and length stay as built.
        if (_planDescriptor is null)
            return;
        _rewards.Setup(_planDescriptor);
        _tickTimerTextRunning.SetArguments(_planDescriptor.Logic.Ticks);
    }
}
