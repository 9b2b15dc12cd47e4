/// <summary>
/// Feeds a page's new and info counts to its tab's badge, and does nothing if there is no badge.
/// </summary>
public class InventoryPanelTabController : PanelTabController<InventoryPanel.InventoryPanelTab>
{
    public void LinkBadgeCounters(InventorySubPanelBase panel, InventoryPanel.InventoryPanelTab tab)
    {
        var badge = GetTabButton(tab)?.Badge;
        badge?.AddNewGetter(panel.GetBadgeNewCount);
        badge?.AddInfoGetter(panel.GetBadgeInfoCount);
    }
}
