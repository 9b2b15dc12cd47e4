/*
 * Runs the daily elemental dungeon: regular floors climbed in order for energy, and deeper floors
 * that open after them and are held back by timers. RenewDay has to run before the other calls,
 * since it creates the floor records, clears timers that have run out and resets the day's
 * progress. Start puts the chosen floor, and whether it was completed before, into a cookie, and
 * End picks the prize from that cookie. ResetTimers opens all deeper floors at once for gems.
 */
using Proto.Plinx;
using DeeperFloor = Proto.Player.Progress.ElementalDungeonProgress.Types.DeeperFloor;
using Play = Proto.Api.Session.ElementalDungeonCookie.Types.SignedData;

namespace Brightoak.Server;

/// <summary>The floors start over each day. Deeper floors cost no energy, but close for some hours once they are won.</summary>
internal static class DungeonCalls
{
    public static void RenewDay(PlayerRecord player)
    {
        var progress = player.Progress.ElementalDungeon;
        // Floors are looked up by number, so each configured floor needs a record. The list only
        // grows here; records beyond a shortened configuration stay.
        while (progress.DeeperFloors.Count < player.Config.ElementalDungeons.DeeperDungeonSettings.FloorSettings.Count)
            progress.DeeperFloors.Add(new DeeperFloor());
        // Zero stands for an open floor. Start refuses any other value without looking at the
        // clock, so a timer that has run out must be cleared here.
        foreach (var floor in progress.DeeperFloors.Where(floor => floor.OpensAtTime <= player.Soon))
            floor.OpensAtTime = 0;

        // The reset runs once a day: with a last reset at 86400 and a day that begins at 172800 it
        // goes ahead and stores 172800, and later calls that day return early.
        var today = GameCalendar.DayOf(player.Soon).From.Seconds;
        if (progress.LastProgressReset >= today)
            return;
        // Timers and CompletedPrevious of the deeper floors are left alone, so a floor won late in
        // the evening stays closed past the change of day.
        progress.LastProgressReset = today;
        progress.CompletedFloors = 0;
        progress.DeeperFloorsTimerResets = 0;
        if (player.Has(FeatureId.ElementalDungeon))
            player.Inventory.NewItems.PendingNotifications.AddOnce(FeatureId.ElementalDungeon);
    }

    public static ElementalDungeonStartLevelResponse Start(PlayerRecord player, ElementalDungeonStartLevelRequest request)
    {
        player.Require(FeatureId.ElementalDungeon);
        Refusal.Unless(request.DungeonId == player.ElementalDungeonInfo.TodaysDungeon, Error.NotUnlocked);
        var completed = player.Progress.ElementalDungeon.CompletedFloors;
        // Timestamp uses player.Soon, the same clock from which RenewDay derives the reset,
        // because WinFloor compares the two.
        var play = new Play
        {
            Timestamp = player.Soon,
            DungeonId = request.DungeonId,
            MatchId = Secrets.NewId(),
        };

        if (request.HasDeeperFloor)
        {
            player.Require(FeatureId.DeeperDungeons);
            var floor = player.Rules.GetDeeperDungeonFloorProgress((int)request.DeeperFloor) ?? throw new Refusal(Error.RequestMalformed);
            // Deeper floors need all regular floors completed since the last daily reset, so they
            // close again each day until the player has climbed back up.
            Refusal.If(completed < PlayerRules.RegularDungeonFloors, Error.NotUnlocked);
            Refusal.If(floor.OpensAtTime != 0, Error.TimerNotReady);
            play.DeeperFloor = request.DeeperFloor;
            // For a deeper floor this means won at any time before, as the daily reset does not
            // clear it.
            play.PreviouslyCompleted = floor.CompletedPrevious;
            player.Note(PlayerInteraction.DeeperDungeonStart);
        }
        else
        {
            // Regular floors count from 1, so zero is malformed, as is anything past the last
            // floor.
            Refusal.Unless(request.Floor is >= 1 and <= PlayerRules.RegularDungeonFloors, Error.RequestMalformed);
            // With 3 floors completed, floors 1 to 4 may be played: 1 to 3 as repeats, 4 as the
            // next step. Repeats cost energy too.
            Refusal.If(request.Floor > completed + 1, Error.NotUnlocked);
            player.SpendEnergy(player.Rules.GetElementalDungeonEnergyCost((int)request.Floor));
            play.Floor = request.Floor;
            // Fixed at the start and carried in the cookie, so the choice between first and repeat
            // reward does not depend on what is completed in the meantime.
            play.PreviouslyCompleted = request.Floor <= completed;
            player.Note(PlayerInteraction.ElementalDungeonStart);
        }
        return new() { Cookie = Plays.Open(player, new ElementalDungeonCookie { SignedData = play, Signature = Secrets.NewSignature() }) };
    }

    public static ElementalDungeonEndLevelResponse End(PlayerRecord player, ElementalDungeonEndLevelRequest request) =>
        Plays.End(
            player,
            request.Cookie,
            () =>
            {
                Plays.RequireTime(player, request.DidWin, request.GameplayResult);
                var play = request.Cookie.SignedData;
                // A defeat yields an empty prize, which still goes through the grant and into the
                // response. The win methods also update the progress, so they must run before the
                // response reads it.
                var prize =
                    !request.DidWin ? new()
                    : play.HasDeeperFloor ? WinDeeperFloor(player, play)
                    : WinFloor(player, play);
                player.Grant(prize, ChestSource.Unknown);
                player.CountBattle(QuestMode.ElementalDungeon, request.DidWin, request.GameplayResult);
                return new ElementalDungeonEndLevelResponse
                {
                    DidWin = request.DidWin,
                    RepeatPlay = play.PreviouslyCompleted,
                    Prize = prize,
                    ElementalDungeonProgress = player.Progress.ElementalDungeon,
                    ElementDungeonInfo = player.ElementalDungeonInfo,
                };
            }
        );

    public static DeeperDungeonsResetTimersResponse ResetTimers(PlayerRecord player, DeeperDungeonsResetTimersRequest request)
    {
        var progress = player.Progress.ElementalDungeon;
        // Refuses when nothing is closed, so that gems are not spent for no effect. An empty list
        // of floors counts as nothing closed.
        Refusal.If(progress.DeeperFloors.All(floor => floor.OpensAtTime == 0), Error.NoDeeperDungeonTimersRunning);
        Refusal.Unless(player.Rules.AnyDeeperDungeonResetsLeft(), Error.NotUnlocked);
        // The price is worked out before the counter goes up, so this reset is not yet part of the
        // count when it is asked for. RenewDay sets the counter back to zero.
        player.SpendGems(player.Rules.DeeperDungeonResetGemPrice());
        progress.DeeperFloorsTimerResets++;
        foreach (var floor in progress.DeeperFloors)
            floor.OpensAtTime = 0;
        return new() { ElementalDungeonProgress = progress };
    }

    private static Prize WinFloor(PlayerRecord player, Play play)
    {
        // The maximum taken below keeps a repeat from lowering the progress: after 5 floors,
        // another win on floor 2 leaves 5.
        var progress = player.Progress.ElementalDungeon;
        // A floor begun yesterday still pays, but it is no step in today's dungeon.
        if (play.Timestamp >= progress.LastProgressReset)
            progress.CompletedFloors = Math.Max(progress.CompletedFloors, play.Floor);

        // Only the first win of the last regular floor is announced in chat; PreviouslyCompleted
        // rules out repeats.
        if (play is { Floor: PlayerRules.RegularDungeonFloors, PreviouslyCompleted: false })
            Chat.Announce(player, new() { Type = InfoMessageType.DungeonFloorCompleted, DungeonFloor = (int)play.Floor });

        // Start has checked the range of the floor number, which is why a missing reward is not
        // handled here.
        var rewards = player.Rules.GetElementalDungeonRewards((int)play.Floor)!;
        var stacks = play.PreviouslyCompleted ? rewards.RandomReward : rewards.FirstReward;
        return new()
        {
            ElementalTokens =
            {
                stacks.Select(stack => Essence(player, play, stack.TokenType, player.Random.Between(stack.MinTokens, stack.MaxTokens))),
            },
        };
    }

    private static Prize WinDeeperFloor(PlayerRecord player, Play play)
    {
        var settings = player.Rules.GetDeeperDungeonSettings((int)play.DeeperFloor)!;
        var floor = player.Rules.GetDeeperDungeonFloorProgress((int)play.DeeperFloor)!;
        floor.CompletedPrevious = true;
        // The timeout runs from the win and not from the start of the battle, and a repeated win
        // sets it anew.
        floor.OpensAtTime = player.Now + settings.HoursTimeout * GameCalendar.Hour;

        var reward = settings.Reward;
        // The boost is applied once to the whole amount, before it is split, so the essence made
        // from leftovers already contains it.
        var fragments = player.Boosted(
            player.Random.Between(reward.Fragments.Min, reward.Fragments.Max),
            ModifierType.SoulFragments,
            InventoryTransactionType.ElementalDungeon
        );
        var prize = new Prize();
        // Each soul gets an equal share of what is left, limited by its room. With 90 fragments
        // and 3 stacks that is 30 each; if the first has room for only 10, the others get 80 / 2 =
        // 40 and 40. With no souls to collect the loop is skipped and everything becomes essence.
        for (var stacksLeft = Math.Min(reward.SoulStacks, player.Rules.CountSoulsToCollect()); stacksLeft > 0; stacksLeft--)
        {
            // The souls already in the prize are passed along to the pick. When none is found the
            // loop ends early and the remaining fragments go to the conversion.
            if (Souls.PickToCollect(player, reward.NewSoulChance, prize.HeroSouls.Select(stack => stack.Id)) is not { } soul)
                break;
            var stack = new HeroSoulsStack { Id = soul, Fragments = Math.Min(fragments / stacksLeft, Souls.Missing(player, soul)) };
            prize.HeroSouls.Add(stack);
            fragments -= stack.Fragments;
        }

        // Fragments for which there is no room turn into essence.
        var rates = player.Config.ElementalDungeons.DeeperDungeonSettings.SoulToEssenceConversion;
        (TokenType Type, float Rate)[] conversions =
        [
            (TokenType.Essence, rates.BasicEssenceMul),
            (TokenType.PureEssence, rates.PureEssenceMul),
            (TokenType.PrimalEssence, rates.PrimalEssenceMul),
        ];
        // Each rate applies to the full remainder, which is not divided among the types: 20
        // fragments at rates of 1, 0.5 and 0.25 give 20, 10 and 5 before the boost. Fractions are
        // cut off, and stacks that come to nothing are dropped.
        prize.ElementalTokens.Add(
            conversions.Select(to => Essence(player, play, to.Type, (int)(fragments * to.Rate))).Where(stack => stack.Count > 0)
        );
        return prize;
    }

    /// <summary>
    /// The element follows the dungeon in the cookie, not today's, so a battle that runs past the
    /// change of day pays its own element. The boost is added here, so callers pass plain counts.
    /// </summary>
    private static ElementalTokenStack Essence(PlayerRecord player, Play play, TokenType type, int count) =>
        new()
        {
            ElementalType = player.Rules.GetElementalTypeOfDungeon(play.DungeonId),
            TokenType = type,
            Count = player.BoostedEssence(count, type),
        };
}
