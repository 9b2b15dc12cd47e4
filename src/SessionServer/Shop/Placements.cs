using Proto.Shop;

namespace Brightoak.Server;

/// <summary>Picks the pop-up that greets a player at login: one offer at a time, days apart, each in its turn.</summary>
internal static class Placements
{
    private const long PauseSeconds = 3 * GameCalendar.Day;

    public static ProductPlacementResult AtLogin(PlayerRecord player, ShopInventoryInfo shop)
    {
        if (!player.Has(FeatureId.Shop))
            return new();
        var history = player.Doc.ShopData.PlacementHistory ??= new() { LoginLastTimestamp = player.Now };
        if (player.Now - history.LoginLastTimestamp < PauseSeconds)
            return new();
        var product = shop
            .PackOffers.Select(pack => pack.Product)
            .Concat(shop.MonthlyPlans.Select(plan => plan.Product))
            .Where(product => product.CanPurchase)
            .MinBy(product => history.ProductHistory.GetValueOrDefault(product.ProductId));
        if (product is null)
            return new();
        history.LoginLastTimestamp = history.ProductHistory[product.ProductId] = player.Now;
        return new()
        {
            Placements =
            {
                new ProductPlacement { ProductId = product.ProductId, PlacementAnalyticsId = "login" },
            },
        };
    }
}
