/*
 * Runs a player's expeditions, one at a time: RenewOffers fills the list of offers, Start picks
 * one from it and sets its end, and Collect pays out after that end, clears the list and has it
 * filled again. A RunningExpeditionId of 0 means that none is under way. Offers, the running id
 * and its end are kept in the inventory's expedition state, while durations and rewards are looked
 * up in the configuration by id.
 */
namespace Brightoak.Server;

internal static class ExpeditionCalls
{
    private const int Offers = 3;

    /// <summary>The starter expeditions come first, until each has been made. After that the list is offered three at a time.</summary>
    public static void RenewOffers(PlayerRecord player)
    {
        var state = player.Inventory.Expeditions;
        if (state.AvailableExpeditionIds.Count > 0)
            return;
        var table = player.Config.Expeditions;
        // Starters are not topped up from the regular list: with one left to finish, that one is
        // the whole offer.
        state.AvailableExpeditionIds.Add(
            table.FirstExpeditions.Select(trip => trip.Id).Except(state.FinishedStarterExpeditionIds).Take(Offers)
        );
        if (state.AvailableExpeditionIds.Count > 0)
            return;
        // IndexInPattern is kept between calls and only grows. With 5 items and an index of 4, the
        // offers are items 4, 0 and 1, and the index becomes 7. The limit to the list's length
        // prevents repeats within one offer and skips an empty list.
        for (var i = 0; i < Math.Min(Offers, table.Items.Count); i++)
            state.AvailableExpeditionIds.Add(table.Items[(int)(state.IndexInPattern++ % table.Items.Count)].Id);
    }

    public static StartExpeditionResponse Start(PlayerRecord player, StartExpeditionRequest request)
    {
        player.Require(FeatureId.Expedition);
        var state = player.Inventory.Expeditions;
        Refusal.Unless(state.RunningExpeditionId == 0 && state.AvailableExpeditionIds.Contains(request.Id), Error.InvalidItem);

        // Dividing by the time scale shortens the trip: 3600 seconds at a scale of 2 end after
        // 1800. The scale is read once here, so a modifier that ends later does not move the end.
        state.RunningExpeditionId = request.Id;
        // Despite its name, the field holds the end.
        state.RunningExpeditionStartTime =
            player.Now + (long)(Find(player, request.Id).Duration / player.Boost(ModifierType.ExpeditionTimeScale));
        player.Note(PlayerInteraction.ExpeditionStart);
        return new();
    }

    /// <summary>Lets the expedition under way take no longer than one that starts now.</summary>
    public static void LimitWait(PlayerRecord player)
    {
        var state = player.Inventory.Expeditions;
        // Searches without Find, because having no expedition under way is normal here and must
        // not be refused.
        if (All(player).FirstOrDefault(trip => trip.Id == state.RunningExpeditionId) is { } trip)
            state.RunningExpeditionStartTime = Math.Min(state.RunningExpeditionStartTime, player.Now + (long)trip.Duration);
    }

    public static ConsumeExpeditionRewardResponse Collect(PlayerRecord player, ConsumeExpeditionRewardRequest request)
    {
        var state = player.Inventory.Expeditions;
        var trip = Find(player, request.Id);
        Refusal.Unless(state.RunningExpeditionId == trip.Id, Error.InvalidItem);
        Refusal.If(player.Soon < state.RunningExpeditionStartTime, Error.TimerNotReady);

        if (player.Config.Expeditions.FirstExpeditions.Contains(trip))
            state.FinishedStarterExpeditionIds.Add(trip.Id);
        state.RunningExpeditionId = 0;
        state.RunningExpeditionStartTime = 0;
        // RenewOffers does nothing while offers remain, so the list must be emptied first. The
        // finished starter is noted before that, or it would be offered again.
        state.AvailableExpeditionIds.Clear();
        RenewOffers(player);
        player.Count(QuestType.ExpeditionsCompleted);
        return new() { Reward = trip.Reward, ChestsRewards = { player.Grant(trip.Reward, ChestSource.Unknown) } };
    }

    private static Expeditions.Types.Item Find(PlayerRecord player, uint id) =>
        All(player).FirstOrDefault(trip => trip.Id == id) ?? throw Refusal.Unknown();

    private static IEnumerable<Expeditions.Types.Item> All(PlayerRecord player) =>
        player.Config.Expeditions.Items.Concat(player.Config.Expeditions.FirstExpeditions);
}
