/*
 * Keeps the shop in step with the server by comparing version numbers. An inventory only announces
 * a version: NoteShopVersion raises InventoryShopVersionChanged if that is newer than the shop
 * held. UpdateShopInventoryByServer installs a shop that arrives and lowers the flag once it has
 * caught up.
 */
using Proto;

public sealed partial class Player
{
    /// <summary>Only the first free product of the cycle's first deal counts.</summary>
    public static bool HasScheduledDealFreeItem(ShopInventoryInfo shopInventoryInfo, ScheduledDealCycleId cycleId) =>
        shopInventoryInfo
            .ScheduledDeals.FirstOrDefault(deal => deal.CycleId == cycleId)
            ?.Products.FirstOrDefault(product => product.PriceCase == ShopProductV2.PriceOneofCase.Free)
            is { ProductStock: >= 1, CanPurchase: true };

    /// <summary>Installs a shop, unless it is older than the one held.</summary>
    public void UpdateShopInventoryByServer(ShopInventoryInfo newShopInventory, string debugReason)
    {
        var version = newShopInventory.SourceShopInventoryVersion;
        var held = ShopInventoryInfo.SourceShopInventoryVersion;
        Log.Player.Log(
            $"Updating shop inventory from a server request: {debugReason}. Version is {version}. Current client shop version: {held}. "
                + $"The inventory thinks the newest shop version is: {Inventory.ShopInventoryVersion}"
        );
        // An equal version passes and is installed again, so changes within one version still
        // arrive.
        if (version < held)
        {
            Log.Player.Warning("Ignoring outdated shop inventory!");
            return;
        }

        // The order matters: the marks are computed from the new shop, and listeners to
        // ShopUpdated then find both up to date.
        ShopInventoryInfo = newShopInventory;
        WhenShopInventoryIsSet();
        ShopUpdated?.Invoke();
        // The flag stays up while the inventory knows of a newer shop. If version 8 was announced
        // and 7 arrives, 7 is installed but the flag remains until 8 comes.
        if (version < Inventory.ShopInventoryVersion || !InventoryShopVersionChanged)
            return;
        Log.Player.Log("Cancelling InventoryShopVersionChanged as we just received the newest shop inventory");
        InventoryShopVersionChanged = false;
    }

    /// <summary>
    /// Has to be called after each assignment of ShopInventoryInfo, or the marks would describe the
    /// previous shop. A missing deal or free product clears its mark, as does one that is sold out
    /// or can't be purchased.
    /// </summary>
    public void WhenShopInventoryIsSet()
    {
        Pending.ScheduledDealDailyFree.Set(HasScheduledDealFreeItem(ShopInventoryInfo, ScheduledDealCycleId.Daily));
        Pending.ScheduledDealWeeklyFree.Set(HasScheduledDealFreeItem(ShopInventoryInfo, ScheduledDealCycleId.Weekly));
        Pending.ScheduledDealMonthlyFree.Set(HasScheduledDealFreeItem(ShopInventoryInfo, ScheduledDealCycleId.Monthly));
    }

    private void NoteShopVersion(uint announced)
    {
        var held = ShopInventoryInfo.SourceShopInventoryVersion;
        // Equal counts as known: with 7 held, an announced 7 changes nothing and 8 raises the
        // flag.
        if (announced <= held)
        {
            Log.Player.Log($"Ignoring outdated shop inventory version change! We have the latest already. {held} -> {announced}");
            return;
        }
        Log.Player.Log($"We heard about a newer shop inventory. Current client version is {held}, newer version is {announced}");
        // Only marks the held shop as outdated; no request is sent from here.
        InventoryShopVersionChanged = true;
    }
}
