/*
 * Shows what a shop plan pays out in gems, as a small table with a value tag on top. Build creates
 * the labels and must run before Setup, which computes the amounts from the plan's descriptor and
 * can be called again for another plan.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>The gems of a plan: at once, each day, and in all.</summary>
public class PlanRewardTable : Component, ITemplate
{
    /// <summary>Every plan is advertised as worth this many times its price.</summary>
    private const int ValueMultiple = 5;

    private Label _purchaseRewardText = null!;
    private Label _tickRewardText = null!;
    private Label _totalRewardText = null!;
    private LocalizedRichText _valueXText = null!;

    public void Build(UiRect root)
    {
        root.AsColumn(4, Anchor.Center).Backed(PanelStyle.Paper).Padding(22, 28, 18, 20);
        _purchaseRewardText = Line(MSG_SHOP_PLAN_ONETIME_GEMS);
        _tickRewardText = Line(MSG_SHOP_PLAN_RECURRING_GEMS);
        root.Divider();
        _totalRewardText = Line(UI_TOTAL_REWARD).FontSize(36).Tinted(Theme.Good);
        // The zero is a placeholder until Setup supplies the multiple.
        _valueXText = root.Tag(null, out var plate).Show(ShopKit.Key("value_times"), 0);
        plate.At(Anchor.Top, 0, 18);

        Label Line(LocalizationGlobals.LocalizedKey name)
        {
            var value = root.Stat(name);
            // The icon goes on the parent of the value label, so it stands beside the number.
            value.Transform.Parent!.Object.Rect.Image("icon_gem", 44);
            return value;
        }
    }

    public void Setup(Proto.ShopPlanDescriptor plan)
    {
        var purchaseGems = RewardTools.CountGems(plan.PurchaseContent?.FixedReward);
        var tickGems = RewardTools.CountGems(plan.TickContent?.FixedReward);
        _purchaseRewardText.Text = Times(purchaseGems);
        _tickRewardText.Text = Times(tickGems);
        // The one-time gems count once and the recurring ones once per tick: 100 at purchase and
        // 20 for each of 30 ticks show as 700 in all.
        _totalRewardText.Text = Times(purchaseGems + tickGems * plan.Logic.Ticks);
        _valueXText.SetArguments(ValueMultiple);
    }

    private static string Times(int gems) => "x" + StringTools.FromIntWithLocalizedThousandSeparator(gems);
}
