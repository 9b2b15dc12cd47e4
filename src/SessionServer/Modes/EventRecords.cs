/*
 * Creates, starts, ends and deletes the player's records of timed content, and books the currency
 * earned and spent during events. Renew drives the life of a record: NotStarted, then Running once
 * the event is open to the player, then HasEnded, and deletion a week after the event's end. Earn
 * and both AdvanceMeter methods change only running events, which they find through Running. The
 * spending totals they store decide which checkpoints OpenCheckpoints returns, whether the player
 * collects them or End mails them.
 */
using ConversionCurrency = Proto.SpecialEvents.Types.Event.Types.ConversionCurrency;
using EventState = Proto.Player.Progress.SpecialEventProgress.Types.EventProgressState;

namespace Brightoak.Server;

/// <summary>Keeps a player's records of special events, mini events and banners in step with what runs.</summary>
internal static class EventRecords
{
    public static void Renew(PlayerRecord player)
    {
        var records = player.Progress.SpecialEvent.Events;
        // Events that are no longer current are closed first, while their records still exist. End
        // changes a record but leaves the list itself alone, which is being walked here.
        foreach (
            var record in records.Where(record =>
                record.ProgressState == EventState.Running && player.Rules.GetCurrentSpecialEvent(record.Id) is null
            )
        )
            End(player, record);
        records.RemoveAll(record => record.DeleteAtTimestamp <= player.Now);

        foreach (var run in player.Realm.Events.Events)
        {
            // An event that ends at second 1,000,000 gets a deletion time of 1,000,000 plus a
            // week. End calculates backwards from this value, so the two must change together.
            var record = records.GetOrAdd(
                record => record.Id == run.Id,
                () =>
                    new()
                    {
                        Id = run.Id,
                        OriginId = run.OriginId,
                        ProgressState = EventState.NotStarted,
                        // Kept for a while, since a battle begun in time may end later.
                        DeleteAtTimestamp = run.TimeValidity.To.Seconds + GameCalendar.Week,
                    }
            );
            // Tried again at each renewal, so a player who unlocks the feature in the middle of an
            // event joins then. A record that has ended does not start again, as its state is no
            // longer NotStarted.
            if (
                record.ProgressState == EventState.NotStarted
                && run.TimeValidity.IsInRange(player.Now)
                && player.Has(FeatureId.SpecialEvent)
            )
                Start(player, run, record);
        }
        RenewMiniEvents(player);
        RenewBanners(player);
    }

    public static void Earn(PlayerRecord player, EventCurrencyType type, int amount)
    {
        // The wallet is credited even when no event is running; the loop below keeps a separate
        // tally for each running event.
        Balance(player.Wallet.EventCurrency, type).Amount += amount;
        foreach (var (run, record) in Running(player))
        {
            // The assignment yields the new total, and that is what the boards receive: 30 earned
            // before and 20 now post 50.
            var earned = Balance(record.EventCurrencyEarned, type).Amount += amount;
            foreach (var board in run.EventCurrencyLeaderboards.Where(board => board.CurrencyType == type))
                Leaderboards.Post(player, Boards.OfEventCurrency(run, board), earned);
        }
    }

    /// <summary>
    /// Spent event currency is recorded under its own type without conversion, whether or not the
    /// event's bonus meter uses that type.
    /// </summary>
    public static void AdvanceMeter(PlayerRecord player, EventCurrencyType spent, int amount)
    {
        foreach (var (_, record) in Running(player))
            Balance(record.EventCurrencyAdvanced, spent).Amount += amount;
    }

    public static void AdvanceMeter(PlayerRecord player, ConversionCurrency spent, int amount)
    {
        // Decimal keeps a rate of 0.1 exact, so 10 spent give 1 point, where a binary fraction
        // slightly above 0.1 could be rounded up to 2. Spending 3 gives 0.3, which becomes 1.
        foreach (var (run, record) in Running(player))
        foreach (var conversion in run.SpenderMeterCurrencyConversion.Where(conversion => conversion.FromCurrency == spent))
            // Rounded up, or many small purchases would bring less than a large one.
            Balance(record.EventCurrencyAdvanced, conversion.ToCurrency).Amount += (int)
                decimal.Ceiling(amount * (decimal)conversion.ConversionRate);
    }

    /// <summary>Returns the rewards that the player has reached by spending, and not yet collected.</summary>
    public static IEnumerable<SpecialEvents.Types.Event.Types.SpenderBonusCheckpoint> OpenCheckpoints(
        SpecialEvent run,
        SpecialEventRecord record
    )
    {
        // A player who has spent nothing has no balance and counts as 0 points. The lookup adds no
        // entry, so asking leaves the record unchanged.
        var points = record.EventCurrencyAdvanced.LastOrDefault(balance => balance.Type == run.BonusMeterCurrencyType)?.Amount ?? 0;
        // Evaluated only when enumerated, so a caller that marks rewards as consumed must copy the
        // result first, as End does.
        return run.SpenderBonusMeter.Where(checkpoint =>
            checkpoint.CurrencySpent <= points && !record.ConsumedSpenderRewardIds.Contains(checkpoint.Id)
        );
    }

    /// <summary>Opens the products of the running events whose requirements are met.</summary>
    public static void UnlockProducts(PlayerRecord player)
    {
        foreach (var (run, record) in Running(player))
        {
            // A purchase shows as stock that differs from its maximum: 3 of 3 is not bought, 2 of
            // 3 is. A product missing from the record counts as not bought.
            bool WasBought(string id) =>
                record.Products.Any(product => product.ProductId == id && product.ProductStock != product.MaxProductStock);
            // All requirements for a product must be met, and a product without any is open until
            // it is sold out. Requirements that name no product to buy first are ignored.
            foreach (var product in record.Products)
                product.CanPurchase =
                    product.ProductStock != ShopWindow.SoldOut
                    && run.PurchaseRequirements.Where(need => need.ProductId == product.ProductId && need.HasBoughtProductId)
                        .All(need => WasBought(need.BoughtProductId));
        }
    }

    /// <summary>
    /// Needs both a record in the running state and an event that is still current, so an event
    /// that is over but not yet closed by Renew earns nothing more.
    /// </summary>
    private static IEnumerable<(SpecialEvent Run, SpecialEventRecord Record)> Running(PlayerRecord player) =>
        from record in player.Progress.SpecialEvent.Events
        where record.ProgressState == EventState.Running
        let run = player.Rules.GetCurrentSpecialEvent(record.Id)
        where run is not null
        select (run, record);

    /// <summary>
    /// Adds an entry for the type on first use and returns the stored object, so callers change the
    /// balance by writing to the result.
    /// </summary>
    private static EventCurrency Balance(Google.Protobuf.Collections.RepeatedField<EventCurrency> balances, EventCurrencyType type) =>
        balances.GetOrAdd(balance => balance.Type == type, () => new() { Type = type });

    private static void Start(PlayerRecord player, SpecialEvent run, SpecialEventRecord record)
    {
        // Set before UnlockProducts is called, which visits only running records. The products
        // must be in the record by then too.
        record.ProgressState = EventState.Running;
        record.PlayerLevelAtStart = player.Level;
        record.ShopVersion = run.ShopVersion;
        // Copied because stock and CanPurchase change for each player, while the event's own list
        // is shared.
        record.Products.Add(run.Products.Clone());
        record.AreaProgress.Add(run.AreaScheduler.Select(area => NewAreaRecord(player, area)));
        UnlockProducts(player);
        player.Inventory.NewItems.NewSpecialEvents.Add(run.Id);
    }

    /// <summary>
    /// Only the part that belongs to the area's game mode is filled and the others stay null. A bot
    /// battle gets one entry per level at once, numbered from 0.
    /// </summary>
    private static SpecialEventProgress.Types.AreaProgress NewAreaRecord(PlayerRecord player, SpecialEvents.Types.AreaScheduler area) =>
        new()
        {
            Id = area.Id,
            WaveChallenge = area.GamePlay?.WaveChallengeMode is null ? null : new(),
            MegaBoss = area.GamePlay?.MegaBossMode is { } boss
                ? MegaBossCalls.Unharmed(player.Rules.GetMegaBossEvent(boss.BossId)!, boss.BossId)
                : null,
            BotBattle = area.GamePlay?.BotBattleMode is { } ladder
                ? new()
                {
                    BotBattleEventId = ladder.BotBattleId,
                    LevelProgress =
                    {
                        player
                            .Rules.GetBotBattleEvent(ladder.BotBattleId)!
                            .Levels.Select((_, index) => new BotBattleProgress.Types.LevelProgress { LevelIdx = index }),
                    },
                }
                : null,
        };

    /// <summary>Rewards that nobody collected come by mail, and so does gold for the currency that is left over.</summary>
    private static void End(PlayerRecord player, SpecialEventRecord record)
    {
        record.ProgressState = EventState.HasEnded;
        record.Products.Clear();
        player.Inventory.NewItems.NewSpecialEvents.Remove(record.Id);
        // Clears campaign progress of events that have no record left. This event still has its
        // record, so battles begun in time keep their levels.
        player.Progress.Campaign.UnlockedLevelProgress.RemoveAll(level => IsOfForgottenEvent(player, level.LevelRef));
        player.Progress.Campaign.Stuck.RemoveAll(stuck => IsOfForgottenEvent(player, stuck.LevelRef));

        // The event is no longer current, so its definition is fetched for the last second before
        // its end: the deletion time less the week that Renew added, and one more.
        var lastSecond = record.DeleteAtTimestamp - GameCalendar.Week - 1;
        // Without a definition no mail can be made up, but the record has already been closed
        // above.
        if (player.Realm.Content.Events(lastSecond).Events.FirstOrDefault(run => run.Id == record.Id) is not { } run)
            return;
        // Copied now, because the next line changes the list that the query filters by.
        var checkpoints = OpenCheckpoints(run, record).ToList();
        // Marked as consumed so that rewards sent by mail are not open for collection as well.
        record.ConsumedSpenderRewardIds.Add(checkpoints.Select(checkpoint => checkpoint.Id));
        Inbox.SendUncollected(
            player,
            checkpoints.Select(checkpoint => checkpoint.Reward),
            "inbox:mini_event_title",
            "inbox:mini_event_message"
        );
        foreach (var conversion in run.OnEndSettings.CurrencyConversions)
        {
            var balance = Balance(player.Wallet.EventCurrency, conversion.Type);
            // An empty balance sends no mail. Otherwise the gold is cut to a whole number: 125
            // left at a rate of 0.5 give 62.
            if (balance.Amount == 0)
                continue;
            Inbox.Send(
                player,
                new()
                {
                    Type = InboxItem.Types.Type.EventCurrencyConversion,
                    Title = "msg:event_conversion_title",
                    Message = "msg:event_coins_exchanged",
                    MessageArgs = { $"{balance.Amount}" },
                    Prize = new() { Gold = (int)(balance.Amount * conversion.ConversionRateToGold) },
                }
            );
            // Cleared only after the mail has been made from the amount, and needed so that the
            // same currency is not exchanged again.
            balance.Amount = 0;
        }
    }

    /// <summary>
    /// Only a key of three parts can belong to an event, and its first part is the event id. Keys
    /// of any other shape are kept.
    /// </summary>
    private static bool IsOfForgottenEvent(PlayerRecord player, string levelKey) =>
        levelKey.Split(':') is [var eventId, _, _] && player.Rules.GetEventProgress(eventId) is null;

    /// <summary>
    /// The hub asks again and again until each running mini event has a record. One without a category satisfies it and
    /// shows no banner.
    /// </summary>
    private static void RenewMiniEvents(PlayerRecord player)
    {
        var records = player.Progress.MiniEvent;
        records.RemoveAll(record => !record.TimeValidity.IsInRange(player.Now));
        // The time window is used only when the record is created; an existing record keeps its
        // own.
        MiniEventProgress RecordOf(string id, TimeRange window) =>
            records.GetOrAdd(record => record.MiniEventId == id, () => new() { MiniEventId = id, TimeValidity = window });

        // The category is set again at each renewal, so a player who reaches the required level
        // moves from Invalid to Season without a new record.
        foreach (var mini in player.Config.Season.MiniEvents.MiniEvents_.Where(mini => mini.TimeValidity.IsInRange(player.Now)))
            RecordOf(mini.Id, mini.TimeValidity).Category =
                player.Level >= mini.AvailableAtPlayerLevel ? MiniEventCategory.Season : MiniEventCategory.Invalid;
        // The mini event of the player's daily bonus lasts for the current day only, and the
        // removal above takes it away afterwards. Below the required level it gets no record,
        // unlike a season's mini event.
        if (
            player.Rules.GetDailyBonusByIndex((uint)player.Rules.GetPlayerEpochDaysUTC())?.MiniEvent is { } welcome
            && player.Level >= welcome.AvailableAtPlayerLevel
        )
            RecordOf(welcome.Id, GameCalendar.DayOf(player.Now)).Category = MiniEventCategory.NewPlayer;
    }

    /// <summary>The client takes down a banner that has no record, so those that the player has bought out are left out.</summary>
    public static Proto.Player.Progress.GameProgress WithoutEmptyBanners(PlayerRecord player)
    {
        // Works on a copy. If the stored record were removed, RenewBanners would create it again
        // with full stock, and the player could buy everything once more.
        var progress = player.Progress.Clone();
        // A banner without a shop has no products either, but keeps its record, since it has not
        // been bought out.
        progress.AdBanners.Progress.RemoveAll(record =>
            record.Products.Count == 0
            && player.Realm.Banners.AdBanners_.Any(banner => banner.Id == record.AdBannerId && banner.ShopInfo is not null)
        );
        return progress;
    }

    private static void RenewBanners(PlayerRecord player)
    {
        var records = player.Progress.AdBanners.Progress;
        records.RemoveAll(record => !record.TimeValidity.IsInRange(player.Now));
        // An existing record is left untouched, which preserves the stock the player has used up.
        // A new one gets its own copy of the products, or an empty list and version 0 if the
        // banner has no shop.
        foreach (
            var banner in player.Realm.Banners.AdBanners_.Where(banner =>
                player.Has(FeatureId.Shop) && banner.TimeValidity.IsInRange(player.Now)
            )
        )
            records.GetOrAdd(
                record => record.AdBannerId == banner.Id,
                () =>
                    new()
                    {
                        AdBannerId = banner.Id,
                        OriginId = banner.OriginId,
                        TimeValidity = banner.TimeValidity,
                        ProductsVersion = banner.ShopInfo?.Version ?? 0,
                        Products = { banner.ShopInfo?.Products.Clone() ?? [] },
                    }
            );
    }
}
