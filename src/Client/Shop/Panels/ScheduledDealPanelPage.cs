/*
 * Shows a cycle's products in a fixed row of slots, matched by position. Setup only stores the
 * data and marks the page as outdated; the base class calls OnUpdateProducts later, once its own
 * conditions are met.
 */
using Brightoak.UI;

/// <summary>The deals of one cycle. Those beyond its slots are not shown.</summary>
public class ScheduledDealPanelPage : ShopSubPanelBase
{
    private const int SlotCount = 3;

    private readonly List<ScheduledDealSlot> _slots = [];
    private Proto.ScheduledDealClientInfo? _shopPlanClientInfo;

    public IReadOnlyList<ScheduledDealSlot> Slots => _slots;

    public void Build(UiRect root, string color)
    {
        root.ScrollList(out var list);
        // Slots start hidden, so nothing empty is seen before the first refresh.
        for (var i = 0; i < SlotCount; i++)
            _slots.Add(list.Widget<ScheduledDealSlot>((slot, rect) => slot.Build(rect, color), $"Slot {i}").Hidden());
    }

    public void Setup(Proto.ScheduledDealClientInfo shopPlanClientInfo)
    {
        _shopPlanClientInfo = shopPlanClientInfo;
        HandleShopUpdated();
    }

    protected override void OnUpdateProducts()
    {
        foreach (var (index, slot) in _slots.Index())
        {
            // With two products, slots 0 and 1 are shown and slot 2 is hidden. Without any data,
            // all are hidden.
            var product = _shopPlanClientInfo?.Products.ElementAtOrDefault(index);
            slot.Object.SetActive(product is not null);
            if (product is not null)
                slot.Setup(product);
        }
    }
}
