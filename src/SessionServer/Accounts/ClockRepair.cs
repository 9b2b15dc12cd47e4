using QuestCategory = Proto.QuestCategory;

namespace Brightoak.Server;

/// <summary>
/// After the machine's clock was ahead for a while, timers lie in the future. Each is brought back to where it would be if it had
/// been started now, so what refills or renews does so within one period. What a player owns until a date keeps it.
/// </summary>
internal static class ClockRepair
{
    public static void Run(PlayerRecord player)
    {
        RepairRefills(player);
        RepairDays(player);
        RepairModes(player);
        RepairPauses(player);
        var thisWeek = GameCalendar.WeekNumber(player.Soon);
        player.Db.Execute($"UPDATE members SET week = {thisWeek} WHERE player = {player.Id} AND week > {thisWeek}");
    }

    private static void RepairRefills(PlayerRecord player)
    {
        var now = player.Now;
        var inventory = player.Inventory;
        inventory.EnergyRefillTimer = Math.Min(inventory.EnergyRefillTimer, now);
        inventory.Rewards.ArenaModeTimer = Math.Min(inventory.Rewards.ArenaModeTimer, now);
        foreach (var tickets in player.Wallet.TimedCurrency)
            tickets.RefillTimer = Math.Min(tickets.RefillTimer, now);
        foreach (var stock in player.Doc.AdPlacements.Placements)
            stock.StockLastUpdateAt = Math.Min(stock.StockLastUpdateAt, now);
        foreach (var plan in player.Doc.ShopData.PurchasedShopPlans)
            plan.LastTickTime = Math.Min(plan.LastTickTime, now);
    }

    private static void RepairDays(PlayerRecord player)
    {
        var now = player.Now;
        var rewards = player.Inventory.Rewards;
        rewards.ScratchBonusLastCollectTime = Math.Min(rewards.ScratchBonusLastCollectTime, now);
        rewards.DailyBonusCanCollectAt = Math.Min(rewards.DailyBonusCanCollectAt, player.MidnightAfter(player.Soon));
        var timers = rewards.GameModeDailyTimers;
        timers.CastleConquestLastDailyBonus = Math.Min(timers.CastleConquestLastDailyBonus, now);
        timers.RacingModeLastDailyBonus = Math.Min(timers.RacingModeLastDailyBonus, now);

        var today = GameCalendar.DayOf(player.Soon);
        var shop = player.Doc.ShopData;
        // The card offers of a day ahead would count down to that day's end.
        if (shop.DailyDealsRefreshedAt > today.From.Seconds)
            shop.DailyDealsRefreshedAt = today.From.Seconds - 1;
        // Mini events, which give these, end with their day.
        player.Doc.Modifiers.RemoveAll(modifier => modifier.ExpireAt > today.To.Seconds);
        foreach (var info in player.Inventory.QuestInfo)
        {
            var period = info.Category == QuestCategory.Weekly ? GameCalendar.WeekOf(player.Soon) : today;
            if (info.RefreshTime <= period.To.Seconds)
                continue;
            info.RefreshTime = period.To.Seconds;
            foreach (var quest in info.Quests.Where(quest => quest.ExpireAt > info.RefreshTime))
                quest.ExpireAt = info.RefreshTime;
        }
    }

    private static void RepairModes(PlayerRecord player)
    {
        var dungeon = player.Progress.ElementalDungeon;
        dungeon.LastProgressReset = Math.Min(dungeon.LastProgressReset, GameCalendar.DayOf(player.Soon).From.Seconds);
        var settings = player.Config.ElementalDungeons.DeeperDungeonSettings.FloorSettings;
        foreach (var (floor, setting) in dungeon.DeeperFloors.Zip(settings))
            floor.OpensAtTime = Math.Min(floor.OpensAtTime, player.Now + setting.HoursTimeout * GameCalendar.Hour);

        ExpeditionCalls.LimitWait(player);
        // An event that is over runs again, if the clock was only ahead.
        player.Progress.SpecialEvent.Events.RemoveAll(record =>
            record.ProgressState == Proto.Player.Progress.SpecialEventProgress.Types.EventProgressState.HasEnded
            && player.Rules.GetCurrentSpecialEvent(record.Id)?.TimeValidity.IsInRange(player.Now) == true
        );
    }

    /// <summary>How long the game leaves a player alone with its offers and reminders, and others with what they share.</summary>
    private static void RepairPauses(PlayerRecord player)
    {
        var now = player.Now;
        player.Doc.ChatData.LastShareAt = Math.Min(player.Doc.ChatData.LastShareAt, now);

        var reminders = player.Inventory.ReminderTracking;
        foreach (var reminder in reminders.ReminderData.Where(reminder => reminder.LastShown > now))
        {
            reminder.LastShown = now;
            reminders.GlobalCooldownEnds = ProfileCalls.CooldownFrom(player);
        }
        foreach (var interaction in player.Inventory.Interactions)
            interaction.LastInteraction = Math.Min(interaction.LastInteraction, now);

        if (player.Doc.ShopData.PlacementHistory is not { } offers)
            return;
        offers.LoginLastTimestamp = Math.Min(offers.LoginLastTimestamp, now);
        offers.WinCampaignLastTimestamp = Math.Min(offers.WinCampaignLastTimestamp, now);
        offers.WinLevelChallengeLastTimestamp = Math.Min(offers.WinLevelChallengeLastTimestamp, now);
        foreach (var (product, _) in offers.ProductHistory.Where(entry => entry.Value > now).ToList())
            offers.ProductHistory[product] = now;
    }
}
