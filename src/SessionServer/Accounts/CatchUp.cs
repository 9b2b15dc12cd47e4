/*
 * Brings a player's record up to the present in a fixed order: timers are repaired, expired things
 * removed, periodic content renewed and payouts made, and Settle comes last. Settle treats energy,
 * keys and tickets alike: it works out the new amount, lets NextStart move the timer on by whole
 * periods, and records whether the timer runs. As the timer moves with what was paid, Settle can
 * run again without paying a period twice.
 */
namespace Brightoak.Server;

/// <summary>Nothing runs in the background: whatever time has done to a player is worked out when they next call.</summary>
internal static class CatchUp
{
    public static void Run(PlayerRecord player)
    {
        player.Realm.InhabitantActivity.CatchUp();
        // Comes before the renewals and refills because it pulls timers that lie in the future
        // back; otherwise they would stand still until the clock reached them.
        ClockRepair.Run(player);
        RemoveExpired(player);
        RenewScratchBoxes(player);
        BonusCalls.RenewLoginBonus(player);
        DungeonCalls.RenewDay(player);
        ExpeditionCalls.RenewOffers(player);
        EventRecords.Renew(player);
        Boosts.Renew(player, clientIsTold: false);
        QuestLog.Renew(player);
        ShopWindow.RenewDay(player);
        Plans.PayDue(player);
        Ads.Restock(player);
        ClanChest.Tally(player);
        Leaderboards.PayEnded(player);
        Settle(player);
    }

    /// <summary>Also runs after each call, to start timers for what it spent and to complete the quests that it fulfilled.</summary>
    public static void Settle(PlayerRecord player)
    {
        RechargeEnergy(player);
        RefillKeyPool(player);
        foreach (var tickets in player.Wallet.TimedCurrency)
            RefillTickets(player, tickets);
        QuestLog.MarkReached(player);
    }

    private static void RemoveExpired(PlayerRecord player)
    {
        var now = player.Now;
        // Souls in another state stay, whatever their ExpiresAt says.
        player.Inventory.HeroSouls.SoulsOwned.RemoveAll(soul => soul.State == SoulState.Activated && soul.ExpiresAt <= now);
        player.Inventory.UnlockHeroBoosts.RemoveAll(boost => boost.ExpireAt <= now);
        player.Inventory.UnlockSpellBoosts.RemoveAll(boost => boost.ExpireAt <= now);
        // Unlike a boost, an item with an ExpireAt of 0 has no end.
        player.Doc.Inbox.RemoveAll(item => item.ExpireAt != 0 && item.ExpireAt <= now);
    }

    private static void RenewScratchBoxes(PlayerRecord player)
    {
        var rewards = player.Inventory.Rewards;
        if (player.Now >= player.MidnightAfter(rewards.ScratchBonusLastCollectTime))
            rewards.ScratchBonusState = 0;
    }

    private static void RechargeEnergy(PlayerRecord player)
    {
        var inventory = player.Inventory;
        var energy = player.Rules.Energy();
        var period = player.Rules.EnergyRechargeTime;
        inventory.EnergyRefillTimer = NextStart(
            player,
            inventory.EnergyTimerStarted,
            inventory.EnergyRefillTimer,
            period,
            energy < player.Wallet.MaxEnergy
        );
        inventory.EnergyTimerStarted = energy < player.Wallet.MaxEnergy ? 1 : 0;
        player.Wallet.Energy = energy;
    }

    private static void RefillKeyPool(PlayerRecord player)
    {
        var rules = player.Setup.KeyRewards;
        var rewards = player.Inventory.Rewards;
        var period = (long)(rules.ArenaPoolRechargeTimeMinutes * GameCalendar.Minute);
        if (rewards.ArenaModeTimerStarted == 1 && rewards.ArenaModeKeyPool < rules.KeysInArenaPool)
        {
            // Max stops a timer in the future from taking keys away. With 2 keys, a period of 600
            // seconds, 1 key per refill and 1500 seconds gone, 2 refills make 4 keys, if the pool
            // holds that many.
            var refills = Math.Max(0, player.Now - rewards.ArenaModeTimer) / period;
            rewards.ArenaModeKeyPool = (int)
                Math.Min(rewards.ArenaModeKeyPool + refills * rules.ArenaPoolRechargeKeyCount, rules.KeysInArenaPool);
        }
        var refilling = rewards.ArenaModeKeyPool < rules.KeysInArenaPool;
        rewards.ArenaModeTimer = NextStart(player, rewards.ArenaModeTimerStarted, rewards.ArenaModeTimer, period, refilling);
        rewards.ArenaModeTimerStarted = refilling ? 1 : 0;
    }

    private static void RefillTickets(PlayerRecord player, TimedCurrency tickets)
    {
        if (player.Config.FindTimedCurrencyRules(tickets.RulesUsed) is not { } rules)
            return;
        // The prediction falls below the stored amount when the timer lies in the future; Max then
        // keeps what the player has.
        tickets.Amount = Math.Max(tickets.Amount, tickets.PredictCurrentAmount(rules, player.Now));
        var refilling = tickets.Amount < rules.MaxCanOwn;
        tickets.RefillTimer = NextStart(player, tickets.TimerStarted, tickets.RefillTimer, rules.RechargeTimeSecs, refilling);
        tickets.TimerStarted = refilling ? 1 : 0;
    }

    /// <summary>Returns when the period that is now under way began, once the whole periods have been paid out.</summary>
    private static long NextStart(PlayerRecord player, int wasStarted, long start, long period, bool refilling)
    {
        // A full balance has no timer, so time spent full earns nothing: the next period begins
        // when Settle first sees it below its limit.
        if (!refilling)
            return 0;
        // The begun part of a period is kept: start 1000, period 600 and now 2500 give 2200, with
        // 300 seconds already counted.
        return wasStarted == 0 ? player.Now : start + Math.Max(0, player.Now - start) / period * period;
    }
}
