/*
 * Supplies the numbers on the shop's tab badges. Each tab gets a function instead of a value, so a
 * badge reflects the player's state when it is read. ShopPanel.GetBadgeNewCount draws on the same
 * tab bar for the menu.
 */
using static ShopPanel;

public class ShopPanelTabController : PanelTabController<ShopPanelTabs>
{
    private static Player Player => Init.Instance.Player;

    protected override void OnStart()
    {
        // Shows 1 however many free products can be taken, and 0 if there are none.
        GetTabButton(ShopPanelTabs.StandardShop)!
            .Badge.AddNewGetter(static () =>
                Player.ShopInventoryInfo.ProductsV2.Any(static product => product is { Free: true, CanPurchase: true }) ? 1 : 0
            );
        // While a newer shop is on its way, the marks may name offers that aren't listed yet.
        GetTabButton(ShopPanelTabs.PackOffer)!
            .Badge.AddNewGetter(static () => Player.InventoryShopVersionChanged ? 0 : Player.Inventory.NewItems?.Offers.Count ?? 0);
        GetTabButton(ShopPanelTabs.ScheduledDeals)!.Badge.AddNewGetter(static () => Player.NewItemsScheduledDealsAny);
        // Without any record of new items, the count is 0.
        GetTabButton(ShopPanelTabs.Plans)!.Badge.AddNewGetter(static () => Player.Inventory.NewItems?.Plans.Count ?? 0);
    }
}
