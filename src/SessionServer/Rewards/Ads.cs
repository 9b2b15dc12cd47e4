/*
 * Keeps a stock of ads for each placement in the player's document and trades one for a prize.
 * StockOf creates a placement's entry, full, the first time it is asked for. Restock turns elapsed
 * time into stock, and Reward takes one through Watch, grants the prize and then builds the
 * status, so the reply shows the lowered stock. Neither Status nor Watch restocks; they work with
 * what the last Restock left.
 */
using Proto.Ad;

namespace Brightoak.Server;

/// <summary>Rewarded ads. Whether one was watched is the client's word; the stock limits how often it can say so.</summary>
internal static class Ads
{
    public static void Restock(PlayerRecord player)
    {
        foreach (var rule in player.Realm.Content.Ads.PlacementRules)
        {
            var stock = StockOf(player, rule);
            if (stock.CurrentStock >= rule.MaxStock)
                continue;
            var refills = Math.Max(0, player.Now - stock.StockLastUpdateAt) / rule.StockRefillDur.Seconds;
            stock.CurrentStock = (uint)Math.Min(stock.CurrentStock + refills * rule.StockRefillAmount, rule.MaxStock);
            // The clock moves on by whole refills, not to Now, so the rest counts towards the next
            // one: at 100 seconds a refill, 250 seconds give two refills and leave 50.
            stock.StockLastUpdateAt += refills * rule.StockRefillDur.Seconds;
        }
    }

    public static AdPlacementStatus Status(PlayerRecord player) =>
        new()
        {
            AvailablePlacements =
            {
                OpenRules(player)
                    .Select(rule => new AdPlacementStatus.Types.Placement
                    {
                        Id = rule.Id,
                        VantorPlacementName = rule.VantorPlacementName,
                        Stock = StockOf(player, rule).CurrentStock,
                        ButtonTextKey = rule.ButtonTextKey,
                        ButtonTextArgs = { rule.ButtonTextArgs },
                    }),
            },
        };

    public static GetAdRewardResponse Reward(PlayerRecord player, GetAdRewardRequest request)
    {
        var prize = Watch(player, request.AdPlacement);
        return new()
        {
            Prize = prize,
            Reward = { player.Grant(prize, ChestSource.Unknown) },
            Status = Status(player),
        };
    }

    /// <summary>Takes one from a placement's stock and returns its prize.</summary>
    public static Prize Watch(PlayerRecord player, PlacementId id)
    {
        var rule = OpenRules(player).FirstOrDefault(rule => rule.Id == id) ?? throw Refusal.Unknown();
        var stock = StockOf(player, rule);
        Refusal.If(stock.CurrentStock == 0, Error.TimerNotReady);
        // Compares the stock before the decrement. Restock skips a full stock and leaves its clock
        // old, so the clock must start when the first one is taken; otherwise the time spent full
        // would refill it at once.
        if (stock.CurrentStock-- == rule.MaxStock)
            stock.StockLastUpdateAt = player.Now;
        return rule.Reward.Prize;
    }

    private static IEnumerable<AdConfig.Types.PlacementRule> OpenRules(PlayerRecord player) =>
        player.Realm.Content.Ads.PlacementRules.Where(rule =>
            rule.UnlockedFeature == FeatureId.EmptyFeature || player.Has(rule.UnlockedFeature)
        );

    private static PlacementTracking.Types.Placement StockOf(PlayerRecord player, AdConfig.Types.PlacementRule rule) =>
        player.Doc.AdPlacements.Placements.GetOrAdd(
            stock => stock.Id == rule.Id,
            () => new() { Id = rule.Id, CurrentStock = rule.MaxStock }
        );
}
