using Price = Proto.ShopProductV2.PriceOneofCase;
using Purchase = Proto.Api.Session.PurchasedProduct;

namespace Brightoak.Server;

internal static class ShopCalls
{
    public static ShopInventoryResponse Inventory(PlayerRecord player, ShopInventoryRequest request) =>
        new() { ShopInventory = ShopWindow.For(player) };

    public static PurchaseProductResponse Buy(PlayerRecord player, PurchaseProductRequest request)
    {
        var offer = Offer.Find(player, request.UniqueProductId);
        var product = offer.Product;
        switch (product.PriceCase)
        {
            case Price.GoldPrice:
                player.SpendGold(product.GoldPrice);
                break;
            case Price.GemPrice:
                player.SpendGems(product.GemPrice);
                break;
            case Price.EventCurrencyPrice:
                player.Spend(product.EventCurrencyPrice);
                break;
            case not Price.Free:
                throw new Refusal(Error.ProductConstraintsNotSatisfiedError);
        }

        var goods = player.GrantAsOne(offer.Goods(player), ChestSource.Purchase);
        offer.TakeFromStock(player);
        player.Count(QuestType.DailyDealsPurchased, product.RefreshesDaily ? 1 : 0);
        return new() { Product = Receipt(player, goods) };
    }

    /// <summary>Everything that a purchase may have changed.</summary>
    public static Purchase Receipt(PlayerRecord player, ChestReward? goods)
    {
        player.Inventory.ShopInventoryVersion++;
        return new()
        {
            BoughtChest = goods,
            NewInventory = player.Inventory,
            ShopInventory = ShopWindow.For(player),
            EventProgress = player.Progress.SpecialEvent,
            AdBannerProgresses = EventRecords.WithoutEmptyBanners(player).AdBanners,
        };
    }
}
