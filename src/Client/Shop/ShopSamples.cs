/*
 * Registers named samples that open the shop's screens in a chosen state, using the current
 * player's own data. Register only stores lambdas, so nothing is looked up until a sample is
 * started. The helpers below then find a tile, chest, banner or event in that data and pass it to
 * the same panels and modals that it is meant for. Some samples also name a profile, such as
 * "Newcomer" or "Veteran", and some change the player's offers before they show a tab.
 */
using Proto;
using static ShopPanel;

namespace Brightoak;

internal static class ShopSamples
{
    /// <summary>
    /// Read anew on each access, so a sample sees the player of the moment it starts and not the
    /// one present at registration.
    /// </summary>
    private static Player Player => Init.Instance.Player;
    /// <summary>
    /// The samples that use this expect an active event, and "shop-event" reads its Id at once.
    /// Both of them are registered with "Veteran".
    /// </summary>
    private static SpecialEvents.Types.Event LiveEvent => Player.MetaGame.GetCurrentActiveSpecialEventMode()!;

    public static void Register()
    {
        AppSamples.Add("shop", static () => ShowTab(ShopPanelTabs.StandardShop));
        // Show returns the panel, and the element to centre on is then set on that instance.
        AppSamples.Add("shop-gems", static () => MenuPanels.Show<ShopPanel>().CenterToElementId = UIElementId.ElementMainmenuShoppanelGems);
        AppSamples.Add(
            "shop-energy",
            static () => MenuPanels.Show<ShopPanel>().CenterToElementId = UIElementId.ElementMainmenuShoppanelEnergy
        );
        AppSamples.Add("shop-locked", static () => MenuPanels.Show<ShopPanel>(), "Newcomer");
        AppSamples.Add("shop-packs", static () => ShowTab(ShopPanelTabs.PackOffer));
        AppSamples.Add(
            "shop-packs-more",
            static () =>
            {
                // Keeps the first three offers and clears WhenOffered on the rest: with five
                // offers, the fourth and fifth are cleared. This writes to the player's own
                // inventory, so it outlasts the sample, and it comes before ShowTab so that the
                // tab opens on the changed offers.
                Player.ShopInventoryInfo.PackOffers.Skip(3).ToList().ForEach(static offer => offer.Product.WhenOffered = null);
                ShowTab(ShopPanelTabs.PackOffer);
            }
        );
        AppSamples.Add(
            "shop-packs-last",
            static () =>
            {
                // Clears just the two named offers, again in the player's own inventory and before
                // the tab is shown.
                foreach (
                    var offer in Player.ShopInventoryInfo.PackOffers.Where(static offer =>
                        offer.Product.ProductId is "pack_gems" or "pack_skin"
                    )
                )
                    offer.Product.WhenOffered = null;
                ShowTab(ShopPanelTabs.PackOffer);
            }
        );
        AppSamples.Add("shop-deals", static () => ShowTab(ShopPanelTabs.ScheduledDeals));
        AppSamples.Add("shop-plans", static () => ShowTab(ShopPanelTabs.Plans));
        AppSamples.Add("shop-buy-chest", static () => PurchaseChestModal.Open().Setup(Tile("chest_3")));
        AppSamples.Add("shop-chest-rows", static () => PurchaseChestModal.Open().SetupChest(ChestOf("chest_3", asCards: false)));
        AppSamples.Add("shop-chest-cards", static () => PurchaseChestModal.Open().SetupChest(ChestOf("chest_3", asCards: true)));
        AppSamples.Add("shop-buy-cards", static () => GenericPurchaseProductModal.Open().Setup(Tile("daily_2")));
        // These lambdas capture the loop variable and so can't be static. "gold", for example,
        // gives the sample "shop-popup-gold", which opens "pack_gold".
        foreach (var pack in (string[])["starter", "gold", "gems", "hero", "boost", "skin"])
            AppSamples.Add("shop-popup-" + pack, () => ProductPackSetup.OnClickBuy("pack_" + pack, new()));
        AppSamples.Add(
            "shop-popup-plan",
            static () => ShopUtils.CreateActionFromProductPlacement(Player, new() { ProductId = "plan_small" }, -1)!.Start()
        );
        AppSamples.Add("shop-pack-info", static () => ProductPackSetup.OnClickInfo("pack_hero", new()));
        AppSamples.Add("shop-plan-info", static () => ShopPlanInfoModal.Open(Player.ShopInventoryInfo.MonthlyPlans[0].Descriptor_));
        AppSamples.Add("shop-pedlar", static () => OpenPedlar(static products => products));
        // Shows at most four products: the first three of the banner and then the first pack
        // offer.
        AppSamples.Add(
            "shop-pedlar-pack",
            static () => OpenPedlar(static products => products.Take(3).Append(Player.ShopInventoryInfo.PackOffers[0].Product))
        );
        AppSamples.Add("shop-event", static () => EventShopModal.Open().Setup(LiveEvent.Id), "Veteran");
        AppSamples.Add("shop-event-rewards", static () => EventShopRewardsModal.Open().Setup(LiveEvent), "Veteran");
        AppSamples.Add("shop-voucher", static () => EnterVoucherModal.Open());
        AppSamples.Add(
            "shop-out-of-energy",
            static () => OutOfEnergyModal.Open(null, true, null).EnableAd(Proto.Ad.PlacementId.PlacementCampaignNoEnergy, static _ => { })
        );
    }

    private static void ShowTab(ShopPanelTabs tab) => MenuPanels.Show<ShopPanel>().Tabs.SwitchTab(tab);

    /// <summary>
    /// First throws when no tile has this id, so the ids used above must exist in the player's
    /// inventory.
    /// </summary>
    private static ShopProductV2 Tile(string id) => Player.ShopInventoryInfo.ProductsV2.First(product => product.UiId == id);

    /// <summary>
    /// Builds the chest from the tile's first chest prize, so the tile must have at least one. The
    /// flag switches the same chest between the rows and cards samples.
    /// </summary>
    private static Chest ChestOf(string tile, bool asCards) =>
        new(World.GetChestDef(Tile(tile).Prize.ChestPrizes[0].Id)) { ShowPreviewWithCardsSystem = asCards };

    /// <summary>
    /// The product list is passed as a function, so each call reads the banner's progress again.
    /// Products from that progress win, and the banner's own list is used when there are none to
    /// read. The choose argument then lets a sample alter the result.
    /// </summary>
    private static void OpenPedlar(Func<IEnumerable<ShopProductV2>, IEnumerable<ShopProductV2>> choose)
    {
        var banner = Player.AdBanners.First(static banner => banner.ShopInfo is not null);
        IEnumerable<ShopProductV2> Products() =>
            choose(Player.MetaGame.GetAdBannerProgressById(banner.Id)?.Products ?? banner.ShopInfo.Products);
        GenericProductScrollModal
            .Open()
            .SetupBanner(banner.ShopInfo.Title, banner.ShopInfo.Description, Products, "", banner.TimeValidity.To.Seconds);
    }
}
