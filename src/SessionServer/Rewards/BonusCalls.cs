/*
 * Hands out rewards that the player has become entitled to, and records in the player's state that
 * they were taken. Key chests are paid for in keys, scratch boxes are marked in a bit mask, the
 * login bonus keeps an index and the time of the next one, and the calendar and trophy road keep
 * lists of collected ids. RenewLoginBonus grants nothing: it turns a full login card back to its
 * start once the next bonus can be collected.
 */
using System.Numerics;

namespace Brightoak.Server;

/// <summary>Rewards that only wait to be collected: key chest, scratch boxes, both calendars and the trophy road.</summary>
internal static class BonusCalls
{
    private const int ScratchesPerDay = 3;

    public static ConsumeRewardResponse OpenKeyChest(PlayerRecord player, ConsumeRewardRequest request)
    {
        var rewards = player.Inventory.Rewards;
        rewards.DailyModeKeys = Spending.Less(rewards.DailyModeKeys, player.Setup.KeyRewards.KeysPerChest);
        var chest = player.GrantChest(player.Rules.GetNextDailyModeChestId(), ChestSource.DailyMode);
        // Raised after the chest is chosen, so GetNextDailyModeChestId runs while the count still
        // leaves this chest out.
        rewards.DailyModeChestsClaimed++;
        return new() { Chest = chest };
    }

    public static CollectScratchRewardResponse Scratch(PlayerRecord player, CollectScratchRewardRequest request)
    {
        player.Require(FeatureId.DailyBonus);
        var rewards = player.Inventory.Rewards;
        var box = request.ScratchedSlot;
        // The slot is a mask with exactly one bit, not an index, and IsPow2 turns down zero and
        // combinations. With boxes 1 and 4 taken the state is 5; box 2 makes it 7, and three set
        // bits refuse a fourth box.
        Refusal.Unless(
            BitOperations.IsPow2(box)
                && (rewards.ScratchBonusState & box) == 0
                && int.PopCount(rewards.ScratchBonusState) < ScratchesPerDay,
            Error.InvalidItem
        );

        var cycle = player.Setup.KeyRewards.KeysInScratchBonus;
        // ScratchBonusKeysCollected counts scratches, not keys, and walks through the repeating
        // list of amounts. Grant adds keys as they stand, so the multiplier has to be applied
        // here.
        var keys = player.Boosted(cycle[rewards.ScratchBonusKeysCollected++ % cycle.Count], ModifierType.KeysMultiplier);
        rewards.ScratchBonusState |= box;
        rewards.ScratchBonusLastCollectTime = player.Now;
        player.Grant(new() { Keys = keys }, ChestSource.DailyMode);
        return new() { KeysAmount = keys };
    }

    public static CollectDailyLoginBonusRewardResponse CollectLoginBonus(PlayerRecord player, CollectDailyLoginBonusRewardRequest request)
    {
        player.Require(FeatureId.DailyBonus);
        var rewards = player.Inventory.Rewards;
        Refusal.If(player.Soon < rewards.DailyBonusCanCollectAt, Error.TimerNotReady);

        var prizes = player.Setup.DailyLoginBonus.Prizes;
        // The stored index can equal the number of prizes, which is a full card: of 7 prizes, the
        // last has day 6 and leaves 7. The remainder turns that into 0 even if RenewLoginBonus has
        // not run.
        var day = rewards.DailyBonusCollectIndex % prizes.Count;
        rewards.DailyBonusCollectIndex = day + 1;
        rewards.DailyBonusCanCollectAt = player.MidnightAfter(player.Soon);
        return new() { Reward = { player.Grant(prizes[day], ChestSource.DailyLoginBonus) } };
    }

    /// <summary>Until the next day, a full card shows all that was collected.</summary>
    public static void RenewLoginBonus(PlayerRecord player)
    {
        var rewards = player.Inventory.Rewards;
        if (player.Soon >= rewards.DailyBonusCanCollectAt)
            rewards.DailyBonusCollectIndex %= player.Setup.DailyLoginBonus.Prizes.Count;
    }

    public static ConsumeDailyBonusRewardResponse CollectCalendarDay(PlayerRecord player, ConsumeDailyBonusRewardRequest request)
    {
        var prize = player.Rules.GetDailyBonusByIndex(request.Id)?.Collectable?.Reward ?? throw Refusal.Unknown();
        // Ids count from 1: day 1 begins at the midnight after CreateTimeUtc, day 3 two days
        // later.
        var dayBegins = player.MidnightAfter(player.CreateTimeUtc) + (request.Id - 1L) * GameCalendar.Day;
        Refusal.If(player.Soon < dayBegins, Error.NotUnlocked);
        Refusal.If(player.Rules.IsDailyBonusCollected(request.Id), Error.InvalidItem);

        player.Progress.DailyBonusProgress.ConsumedRewardDayIndex.Add(request.Id);
        return new() { Reward = prize, ChestsRewards = { player.Grant(prize, ChestSource.DailyBonusCalendar) } };
    }

    public static ConsumeTrophyProgressRewardResponse CollectTrophyReward(PlayerRecord player, ConsumeTrophyProgressRewardRequest request)
    {
        var step = player.Config.TrophyProgress.Items.FirstOrDefault(step => step.Id == request.Id) ?? throw Refusal.Unknown();
        // Judged by MaxTrophies; exactly the required number is enough.
        Refusal.If(step.RequiredTrophies > player.Inventory.Player.MaxTrophies, Error.NotUnlocked);
        Refusal.If(player.Inventory.ConsumedTrophyRewardIds.Contains(step.Id), Error.InvalidItem);

        player.Inventory.ConsumedTrophyRewardIds.Add(step.Id);
        return new() { Reward = step.Reward, ChestsRewards = { player.Grant(step.Reward, ChestSource.Unknown) } };
    }
}
