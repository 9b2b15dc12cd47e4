using Google.Protobuf.Collections;
using static Proto.SpecialEvents.Types;

namespace Brightoak.Rules;

// Which special events run and what they show.
public partial class PlayerRules
{
    private IReadOnlyList<Event> Events => State.CurrentSpecialEvents;

    /// <summary>Returns the event with an id, whether or not it runs.</summary>
    public Event? GetEventModeItemById(string id) => Events.FindBy(static item => item.Id, id);

    /// <summary>Returns the event with an id if it runs now.</summary>
    public Event? GetCurrentSpecialEvent(string nonOriginId) =>
        GetEventModeItemById(nonOriginId) is { } item && IsRunning(item) ? item : null;

    public List<Event> GetCurrentOriginIdSpecialEventMode(string originId) =>
        [.. Events.Where(item => item.OriginId == originId && IsRunning(item))];

    /// <summary>Returns the earliest event that has not ended; if all have, the first that could run.</summary>
    public Event? GetCurrentSpecialEvents() =>
        Events.Where(item => Now < item.TimeValidity?.To?.Seconds).MinBy(StartOf) ?? Events.FirstOrDefault(CanRun);

    /// <summary>Returns the first running event. The second in which it starts does not count yet.</summary>
    public Event? GetCurrentActiveSpecialEventMode() => Events.FirstOrDefault(item => IsRunning(item) && StartOf(item) < Now);

    public bool isBannerVisible(long now, Event.Types.BannerVisibility visibility, TimeRange? eventTimeRange) =>
        eventTimeRange?.From?.Seconds - (visibility.HoursBefore?.Seconds ?? 0) <= now
        && now <= eventTimeRange?.To?.Seconds + (visibility.HoursAfter?.Seconds ?? 0);

    public List<Event> GetEventBannersToShow(bool respectBannerVisibility) =>
        [
            .. Events.Where(item =>
                CanRun(item)
                && (
                    !respectBannerVisibility
                    || item.BannerVisibility is null
                    || isBannerVisible(Now, item.BannerVisibility, item.TimeValidity)
                )
            ),
        ];

    /// <summary>Maps product ids to their banner text. Of two banners for one product, the first counts.</summary>
    public Dictionary<string, string> CollectEventProductBanners(Event specialEvent)
    {
        var texts = new Dictionary<string, string>();
        foreach (var banner in specialEvent.ProductBanners)
        foreach (var productId in banner.Products)
            texts.TryAdd(productId, banner.Text);
        return texts;
    }

    public Event.Types.DailyMissionDay? GetDailyMissionDay(Event specialEvent, long offset = 0) =>
        specialEvent.DailyMissions.FirstOrDefault(day => day.TimeValidity.Holds(Now + offset));

    public RepeatedField<string>? GetDailyMissions(Event specialEvent, int day) =>
        specialEvent.DailyMissions.FindBy(static missions => missions.Day, day)?.Ids;

    public AreaScheduler? GetEventAreaSchedulerByLevelId(string eventId, string levelId) =>
        GetEventModeItemById(eventId)?.AreaScheduler.FindBy(static area => area.GamePlay?.LevelId, levelId);

    public AreaScheduler? GetEventAreaSchedulerByAreaId(string eventId, int areaId) =>
        GetEventModeItemById(eventId)?.AreaScheduler.FindBy(static area => (long)area.Id, areaId);

    /// <summary>An area is live while its event lasts and it has not ended itself. Its own start is not tested.</summary>
    public virtual bool IsEventAreaLive(string eventId, uint areaId) =>
        GetEventModeItemById(eventId) is { } item
        && item.TimeValidity.Holds(Now)
        && item.AreaScheduler.FindBy(static area => area.Id, areaId) is { } scheduler
        && (scheduler.TimeValidity?.To is not { } end || end.Seconds >= Now);

    /// <summary>Returns the payout table id of an event area's leaderboard, or the empty string if it has none.</summary>
    public string GetLeaderBoardPayoutId(AreaScheduler area)
    {
        if (area.GamePlay is null)
            return "";
        return area.IsCampaignArea ? GetAreaById(area.GamePlay.LevelId)?.LeaderboardPayoutId ?? "" : area.LeaderboardPayoutId;
    }

    private static bool CanRun(Event item) => item.ActiveState == ActiveState.CanRun;

    private static long StartOf(Event item) => item.TimeValidity?.From?.Seconds ?? 0;

    private bool IsRunning(Event item) => CanRun(item) && item.TimeValidity.Holds(Now);
}
