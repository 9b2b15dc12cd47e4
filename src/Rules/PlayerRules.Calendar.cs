/*
 * Turns times into day numbers counted from the account's creation, and picks bonuses and banners
 * by them. Both day counts subtract the creation day's number from today's, using DayOf. The bonus
 * calendar and its badge follow the player's local day, whereas the bonus banners follow the UTC
 * day, so the two can differ around midnight.
 */
using Google.Protobuf.Collections;
using Google.Protobuf.WellKnownTypes;
using Proto.LiveOps;
using DailyBonus = Proto.Config.DailyBonusCalendar.Types.DailyBonus;

namespace Brightoak.Rules;

// Daily bonuses and ad banners. Day 0 is the calendar day on which the account was created.
public partial class PlayerRules
{
    private const long SecondsPerDay = 86400;

    private RepeatedField<DailyBonus> Bonuses => Config.DailyBonusCalendar.Bonuses;

    /// <summary>
    /// Only relabels the date as UTC and converts nothing: 15:00 local time becomes 00:00 UTC of
    /// the same date.
    /// </summary>
    public DateTime TimeFloorToDay(DateTime t) => DateTime.SpecifyKind(t.Date, DateTimeKind.Utc);

    /// <summary>Returns the account's day number in the player's time zone.</summary>
    public int GetPlayerEpochDays() => (int)(DayOf(Now + State.UtcOffset) - DayOf(State.CreateTimeUtc + State.UtcOffset));

    /// <summary>
    /// Counts midnights passed, not full 24 hours: an account created at second 86399 is on day 1
    /// at second 86400.
    /// </summary>
    public int GetPlayerEpochDaysUTC() => (int)(DayOf(Now) - DayOf(State.CreateTimeUtc));

    public DailyBonus? GetDailyBonusByIndex(uint index) => Bonuses.FindBy(static bonus => bonus.DayIndex, index);

    public bool IsDailyBonusCollected(uint dayIndex) => Progress.DailyBonusProgress?.ConsumedRewardDayIndex.Contains(dayIndex) ?? false;

    /// <summary>True until every bonus of the calendar has been collected.</summary>
    public bool ShowBonusCalendarBanner()
    {
        if (Progress.DailyBonusProgress is not { } progress)
            return false;
        // A negative count means that it has not been taken yet. It is kept afterwards, so the
        // configuration must not change meanwhile.
        if (_collectableDailyBonusCount < 0)
            _collectableDailyBonusCount = Bonuses.Count(bonus => bonus.Collectable is not null);
        return progress.ConsumedRewardDayIndex.Count != _collectableDailyBonusCount;
    }

    /// <summary>
    /// Days 0 to n make n + 1 bonuses, so on day 2 the badge shows while fewer than 3 are
    /// collected. Without progress the comparison with null is false.
    /// </summary>
    public bool ShowBonusCalendarBadge() =>
        Progress.DailyBonusProgress?.ConsumedRewardDayIndex.Count < GetPlayerEpochDays() + 1 && ShowBonusCalendarBanner();

    /// <summary>On a day without a bonus, <paramref name="today"/> is the calendar's last one.</summary>
    public void GetTodayBonusCalendar(out DailyBonus? today, out DailyBonus? tomorrow)
    {
        var day = GetPlayerEpochDays();
        var collectable = Bonuses.Where(bonus => bonus.Collectable is not null).ToList();
        // If two entries share a day, the later one wins. An empty calendar gives null.
        today = collectable.FindLast(bonus => bonus.DayIndex == day) ?? collectable.LastOrDefault();
        tomorrow = collectable.FindLast(bonus => bonus.DayIndex == day + 1);
    }

    /// <summary>
    /// Without a rewards record the time is 0, so the bonus is available as soon as the feature is
    /// unlocked.
    /// </summary>
    public bool IsDailyLoginBonusAvailable() =>
        Inventory.HasUnlockedFeature(FeatureId.DailyBonus) && Now >= (Inventory.Rewards?.DailyBonusCanCollectAt ?? 0);

    public AdBannerProgress? GetAdBannerProgressById(string id) =>
        Progress.AdBanners?.Progress.FindBy(static banner => banner.AdBannerId, id);

    /// <summary>
    /// A banner whose validity lacks a bound is left out.
    /// </summary>
    public List<AdBanner> GetActiveAdBanners() => [.. State.AdBanners?.Where(banner => banner.TimeValidity.Holds(Now)) ?? []];

    /// <summary>Returns the calendar's banners for today, and writes today's UTC window into them.</summary>
    public List<AdBanner> GetDailyBonusAdBanners()
    {
        var day = GetPlayerEpochDaysUTC();
        // Adding the creation day back gives today's number since 1970: creation day 10 and
        // account day 3 give 13 * 86400 = 1123200.
        var midnight = (DayOf(State.CreateTimeUtc) + day) * SecondsPerDay;
        // These are the configuration's own objects, not copies, so the window written below stays
        // in them after the call.
        var banners = Bonuses.Where(bonus => bonus.AdBanner is not null && bonus.DayIndex == day).Select(bonus => bonus.AdBanner).ToList();
        foreach (var banner in banners)
            banner.TimeValidity = new TimeRange
            {
                From = new Timestamp { Seconds = midnight },
                To = new Timestamp { Seconds = midnight + SecondsPerDay },
            };
        return banners;
    }

    /// <summary>
    /// Floor, unlike integer division, puts times before 1970 into the earlier day: second -1 is in
    /// day -1, not 0.
    /// </summary>
    private static long DayOf(long unixTime) => (long)Math.Floor(unixTime / (double)SecondsPerDay);
}
