using Proto.Shop;
using PlacementHistory = Proto.Player.ShopData.Types.PlacementHistory;

namespace Brightoak.Server;

/// <summary>Picks the offer that pops up in the menu after a login or a won level: one at a time, rarely, and each in its turn.</summary>
internal static class Placements
{
    private const long PauseBetweenLogins = 3 * GameCalendar.Day;
    private const long PauseBetweenWins = GameCalendar.Day;
    private const long PauseAfterAny = 4 * GameCalendar.Hour;

    public static ProductPlacementResult AtLogin(PlayerRecord player) =>
        Place(
            player,
            "login",
            PauseBetweenLogins,
            history => history.LoginLastTimestamp,
            history => history.LoginLastTimestamp = player.Now
        );

    public static ProductPlacementResult AfterCampaignWin(PlayerRecord player) =>
        Place(
            player,
            "win_campaign",
            PauseBetweenWins,
            history => history.WinCampaignLastTimestamp,
            history => history.WinCampaignLastTimestamp = player.Now
        );

    public static ProductPlacementResult AfterEventWin(PlayerRecord player) =>
        Place(
            player,
            "win_level_challenge",
            PauseBetweenWins,
            history => history.WinLevelChallengeLastTimestamp,
            history => history.WinLevelChallengeLastTimestamp = player.Now
        );

    private static ProductPlacementResult Place(
        PlayerRecord player,
        string trigger,
        long pause,
        Func<PlacementHistory, long> lastTime,
        Action<PlacementHistory> noteTime
    )
    {
        if (!player.Has(FeatureId.Shop))
            return new();

        // The history begins as if an offer had just been shown, so that the shop doesn't introduce itself with a pop-up.
        var history = player.Doc.ShopData.PlacementHistory ??= new() { LoginLastTimestamp = player.Now };
        var latest = history.ProductHistory.Values.Append(history.LoginLastTimestamp).Max();
        if (player.Now - lastTime(history) < pause || player.Now - latest < PauseAfterAny)
            return new();

        var shop = ShopWindow.For(player);
        var product = shop
            .PackOffers.Select(pack => pack.Product)
            .Concat(shop.MonthlyPlans.Select(plan => plan.Product))
            .Where(product => product.CanPurchase)
            .MinBy(product => history.ProductHistory.GetValueOrDefault(product.ProductId));
        if (product is null)
            return new();

        noteTime(history);
        history.ProductHistory[product.ProductId] = player.Now;
        return new()
        {
            Placements =
            {
                new ProductPlacement { ProductId = product.ProductId, PlacementAnalyticsId = trigger },
            },
        };
    }
}
