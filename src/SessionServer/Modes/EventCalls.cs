/*
 * Reports the player's special events, mini events and banners, and hands out rewards earned on an
 * event's spending meter. The reports read records that EventRecords maintains, and collecting
 * uses its OpenCheckpoints to decide what has been reached.
 */
namespace Brightoak.Server;

/// <summary>Every call catches up with the clock first, so the three updates only have to report.</summary>
internal static class EventCalls
{
    public static EventProgressUpdateResponse UpdateEvents(PlayerRecord player, EventProgressUpdateRequest request) =>
        new() { CurrentEvents = player.Realm.Events, EventProgress = player.Progress.SpecialEvent };

    public static MiniEventProgressUpdateResponse UpdateMiniEvents(PlayerRecord player, MiniEventProgressUpdateRequest request)
    {
        Boosts.Renew(player, clientIsTold: true);
        return new() { MiniEventProgress = { player.Progress.MiniEvent } };
    }

    public static AdBannerProgressUpdateResponse UpdateBanners(PlayerRecord player, AdBannerProgressUpdateRequest request) =>
        new() { AdBannerProgresses = EventRecords.WithoutEmptyBanners(player).AdBanners };

    public static ConsumeEventSpenderRewardResponse CollectSpenderReward(PlayerRecord player, ConsumeEventSpenderRewardRequest request)
    {
        var run = player.Rules.GetCurrentSpecialEvent(request.EventId) ?? throw Refusal.Unknown();
        var checkpoint =
            run.SpenderBonusMeter.FirstOrDefault(checkpoint => checkpoint.Id == request.CheckpointId) ?? throw Refusal.Unknown();
        var record = player.Rules.GetEventProgress(run.Id)!;
        // OpenCheckpoints leaves out collected rewards as well, so without this earlier check a
        // second attempt would be answered with NotUnlocked instead of InvalidItem.
        Refusal.If(record.ConsumedSpenderRewardIds.Contains(checkpoint.Id), Error.InvalidItem);
        Refusal.Unless(EventRecords.OpenCheckpoints(run, record).Contains(checkpoint), Error.NotUnlocked);

        // This mark keeps the reward from being collected twice, and from being mailed as
        // uncollected when the event ends.
        record.ConsumedSpenderRewardIds.Add(checkpoint.Id);
        return new()
        {
            ChestRewards = { player.Grant(checkpoint.Reward, ChestSource.Unknown) },
            EventProgress = player.Progress.SpecialEvent,
        };
    }
}
