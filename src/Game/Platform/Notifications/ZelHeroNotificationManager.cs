/*
 * Turns the configured notifications into scheduled ones when the app pauses or quits. ScheduleAll
 * first rebuilds a table of trigger moments from the player's current data, then schedules each
 * enabled item for the moments of its trigger, shifted by the item's offset. Ids derive from the
 * item and the position of the moment, so a later run replaces what an earlier one scheduled. On
 * start and on resume, the last notification the player responded to is reported to analytics
 * instead.
 */
using System.Globalization;
using Brightoak.Notification;
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using static Proto.LocalNotification.Types;

/// <summary>Schedules the configured reminders whenever the game loses the focus or is closed.</summary>
public sealed class ZelHeroNotificationManager : Component
{
    private static readonly TimeSpan s_minimumLead = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Rebuilt on each scheduling run. An empty list and a missing key differ: the former schedules
    /// nothing, while the latter makes ScheduleNotification count from the current time.
    /// </summary>
    private readonly Dictionary<TimeTrigger, List<DateTimeOffset>> _timeTriggers = [];

    private static Player Player => Init.Instance.Player;
    private static DateTimeOffset Now => MathTools.TimeProvider.GetUtcNow();

    protected override void OnStart()
    {
        App.Quitting += ScheduleAll;
        SetAnalyticsNotification();
    }

    protected override void OnAppPaused(bool paused)
    {
        if (paused)
            ScheduleAll();
        else
            SetAnalyticsNotification();
    }

    /// <summary>
    /// Undoes the subscription made in OnStart; otherwise App would keep this component reachable
    /// and call it after its destruction.
    /// </summary>
    protected override void OnDestroyed() => App.Quitting -= ScheduleAll;

    /// <summary>Applies an offset of the form "A" or "A|B": A is added, and B is a time of day in the player's time zone. Null if it is malformed.</summary>
    internal static DateTimeOffset? ApplyOffset(DateTimeOffset time, string offset, TimeZoneInfo zone)
    {
        if (offset.Length == 0)
            return time;
        try
        {
            var parts = offset.Split('|');
            // TimeSpan.Parse reads a bare whole number as days, so "1" shifts by a day and "01:00"
            // by an hour.
            time += TimeSpan.Parse(parts[0], CultureInfo.InvariantCulture);
            if (parts.Length != 2)
                return time;
            var local = TimeZoneInfo.ConvertTime(time, zone);
            // Replaces the time of day and keeps the local date. With "1|18:30" in a zone at
            // UTC+2, 23:00 UTC on the 1st becomes 23:00 UTC on the 2nd, which is 01:00 local on
            // the 3rd, and the result is 18:30 local on the 3rd.
            return local - local.TimeOfDay + TimeSpan.Parse(parts[1], CultureInfo.InvariantCulture);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            return null;
        }
    }

    private static void SetAnalyticsNotification()
    {
        if (Init.IsItSasfe)
            Init.Analytics.NotificationId = GameNotificationsManager.Instance?.GetLastRespondedNotification()?.Data ?? "";
    }

    private void ScheduleAll()
    {
        // Returning here leaves the existing schedule as it was.
        if (!Init.IsItSasfe || !Player.IsLoggedIn || GameNotificationsManager.Instance is not { Initialized: true } manager)
            return;
        BuildTimeTriggersTable();
        foreach (var item in Player.GameConfiguration.LocalNotifications?.Notifications ?? [])
        {
            if (item.Enabled)
                ScheduleNotification(manager, item);
        }
    }

    private void BuildTimeTriggersTable()
    {
        var inventory = Player.Inventory;
        _timeTriggers.Clear();
        AddIfAhead(TimeTrigger.DailyLoginBonusAvailable, inventory.Rewards?.DailyBonusCanCollectAt ?? 0);
        // Despite its name, the start time holds the time at which the expedition finishes.
        if (inventory.Expeditions is { RunningExpeditionId: not 0 } expeditions)
            AddIfAhead(TimeTrigger.ExpeditionFinished, expeditions.RunningExpeditionStartTime);
        AddEnergyTrigger();
        Add(TimeTrigger.UserCreated, Player.CreateTimeUtc);
        if (Player.MetaGame.GetCurrentSpecialEvents()?.TimeValidity?.From is { } eventStart)
        {
            Add(TimeTrigger.SpecialEventStartDay1, eventStart.Seconds);
            Add(TimeTrigger.SpecialEventStartDay2, eventStart.Seconds + TimeSpan.SecondsPerDay);
        }
        // Gives one moment per remaining tick: with 3 ticks left, the last tick time plus 0, 1 and
        // 2 days. Max guards Range, which throws on a negative count, and Distinct merges plans
        // whose ticks coincide.
        _timeTriggers[TimeTrigger.GemsFromCardReceived] =
        [
            .. (Player.ShopInventoryInfo?.PurchasedPlans ?? [])
                .Where(static plan => plan.Activated)
                .SelectMany(static plan =>
                    Enumerable
                        .Range(0, Math.Max(plan.TicksRemaining, 0))
                        .Select(day => DateTimeOffset.FromUnixTimeSeconds(plan.LastTickTime).AddDays(day))
                )
                .Distinct(),
        ];
        AddTicketTriggers();
    }

    private void AddEnergyTrigger()
    {
        var wallet = Player.Inventory.Wallet;
        if (Player.Inventory.EnergyTimerStarted != 1)
            return;
        // A missing, zero or negative modifier counts as 1, which also keeps the division below
        // from dividing by zero.
        var rate = Player.MetaGame.GetActiveModifierByType(ModifierType.EnergyRechargeRate)?.Value is > 0 and var value ? value : 1;
        // Rounds up because a partly needed recharge still takes a full interval: 7 missing energy
        // at rate 2 is 3.5, so 4 recharges.
        var recharges = (long)Math.Ceiling((wallet.MaxEnergy - wallet.Energy) / (double)rate);
        Add(TimeTrigger.EnergyIsFull, Player.Inventory.EnergyRefillTimer + (long)(Player.EnergyRechargeTime * recharges));
    }

    private void AddTicketTriggers()
    {
        foreach (var currency in Player.Inventory.Wallet.TimedCurrency)
        {
            TimeTrigger? trigger = (int)currency.Type switch
            {
                3 => TimeTrigger.BrawlTicketsRefill,
                4 => TimeTrigger.BossSoloTicketsRefill,
                5 => TimeTrigger.BossClanTicketsRefill,
                _ => null,
            };
            // Skips currencies without a trigger or known rules, and those already at their cap,
            // which have no refill to wait for.
            if (
                trigger is null
                || Player.GameConfiguration.FindTimedCurrencyRules(currency.RulesUsed) is not { } rules
                || currency.Amount >= rules.MaxCanOwn
            )
                continue;
            var scheduled = currency.ScheduledRefills.Where(static refill => refill > Player.ServerTimeRaw);
            // The earliest coming refill wins. At server time 1000, with scheduled refills at 900
            // and 1300 and a regular one at 1600, 900 is dropped and 1300 is used. The appended
            // value also keeps Min from running on an empty sequence, which would throw.
            Add(trigger.Value, scheduled.Append(currency.RefillTimer + rules.RechargeTimeSecs).Min());
        }
    }

    private void Add(TimeTrigger trigger, long unixTime) => _timeTriggers[trigger] = [DateTimeOffset.FromUnixTimeSeconds(unixTime)];

    private void AddIfAhead(TimeTrigger trigger, long serverTime)
    {
        // Carries the remaining seconds over to the local clock, so a difference between server
        // and device clocks does not shift the moment: 1600 at server time 1000 becomes now plus
        // 600 seconds. A time already reached adds no entry.
        if (serverTime - Player.ServerTimeRaw is >= 1 and var seconds)
            _timeTriggers[trigger] = [Now.AddSeconds(seconds)];
    }

    private void ScheduleNotification(GameNotificationsManager manager, LocalNotification item)
    {
        foreach (var (index, triggerTime) in (_timeTriggers.GetValueOrDefault(item.TimeTrigger) ?? [Now]).Index())
        {
            if (ApplyOffset(triggerTime, item.Offset, Player.PlayerTimeZone) is not { } time)
            {
                Log.Notifications.Error($"Notification [{item.Id}] has the malformed offset \"{item.Offset}\"");
                // The remaining moments share this offset, so the whole item is given up after one
                // error.
                return;
            }
            // The first moment uses the plain id and later ones a suffix, such as "gift",
            // "gift_1", "gift_2". Skipped moments still use up their index.
            var key = index == 0 ? item.Id : $"{item.Id}_{index}";
            Log.Notifications.Log($"Scheduled notification [{key}] {time.LocalDateTime:s} - {time:u}");
            if (time - Now < s_minimumLead)
                continue;

            var id = StableHash(key);
            // LocalNotificationsPlatform appends without looking for an equal id, so the earlier
            // copy has to be cancelled first or each pause would add another.
            manager.CancelNotification(id);
            var notification = manager.CreateNotification();
            notification.Id = id;
            notification.DeliveryTime = time;
            notification.Title = Text(item.Title);
            notification.Body = Text(item.Body);
            notification.Group = "default";
            notification.BadgeNumber = 1;
            notification.Data = key;
            notification.SmallIcon = "ic_notification";
            manager.ScheduleNotification(notification);
        }
    }

    private static string? Text(string entry) => entry.Length == 0 ? null : AppTexts.MetaGame(entry).GetLocalizedString();

    // FNV-1a. The id must be the same in every run, so that a reminder replaces its earlier copy.
    private static int StableHash(string key) => (int)key.Aggregate(2166136261, static (hash, c) => unchecked((hash ^ c) * 16777619));
}
