using Brightoak.UI;
using Proto;

/// <summary>The plans that pay gems every day. Those beyond its slots are not shown.</summary>
public class MonthlyPlanShopPanel : ShopSubPanelBase, ITemplate
{
    private readonly List<MonthlyPlanSlot> _slots = [];

    public IReadOnlyList<MonthlyPlanSlot> Slots => _slots;

    public void Build(UiRect root)
    {
        root.ScrollList(out var list, Theme.GapLarge);
        list.Padding(12, 8, 12, 30);
        list.NothingCharged();
        AddSlot("blue", "plan_1");
        AddSlot("pink", "plan_2");
        list.Body(LocalizationEntries.UI_MONTHLY_PLANS_INSTRUCTION).FontSize(Theme.CaptionSize);

        void AddSlot(string color, string art) =>
            _slots.Add(list.Widget<MonthlyPlanSlot>((slot, rect) => slot.Build(rect, color, art), art).Hidden());
    }

    protected override void OnUpdateProducts()
    {
        foreach (var (slot, plan) in _slots.Zip(Player.ShopInventoryInfo.MonthlyPlans))
            SetupForSlot(slot, plan);
    }

    protected override void OnClearNewItemsAfterVisit()
    {
        if (Player.Inventory.NewItems is { Plans.Count: > 0 } marks)
            Player.MetaGame.ConsumeNewItems(new() { Plans = { marks.Plans } });
    }

    private static void SetupForSlot(MonthlyPlanSlot slot, ShopPlanClientInfo plan)
    {
        var shop = Player.ShopInventoryInfo;
        var bought = shop.PurchasedPlans.Where(purchased => purchased.Slot == plan.Descriptor_.Logic.Slot).ToList();
        var isStackable = shop.MonthlyPlanMaxStackCount == 0 || bought.Count < shop.MonthlyPlanMaxStackCount;
        slot.Object.SetActive(true);
        slot.Setup(plan, bought.Sum(static purchased => purchased.TicksRemaining), isStackable && plan.Product.CanPlayerAfford());
    }
}
