using Proto;
using static Proto.LeaderBoards.Types;

namespace Brightoak.Content.Configuration;

/// <summary>What leaderboards pay when they end.</summary>
public static class PayoutTable
{
    public const string Season = "season";
    public const string Event = "event";
    public const string MiniEvent = "mini_event";
    public const string SideArea = "side_area";

    internal static LeaderBoards Build() =>
        new() { Payouts = { Payouts(Season, 400), Payouts(Event, 200), Payouts(MiniEvent, 40), Payouts(SideArea, 100) } };

    private static LeaderBoardPayouts Payouts(string id, int topGems) =>
        new()
        {
            Id = id,
            DaysToKeepHistory = 7,
            PayoutForType = { Ranks(LeaderBoardType.TypeSolo, topGems), Ranks(LeaderBoardType.TypeClan, topGems / 2) },
        };

    private static LeaderBoardPayout Ranks(LeaderBoardType type, int topGems)
    {
        RankPayout Tier(int divisor, params int[] ranks) =>
            new() { Rank = { ranks }, Reward = Prizes.Gems(topGems / divisor).And(Prizes.Gold(10 * topGems / divisor)) };
        return new()
        {
            Type = type,
            RankPayouts = { Tier(1, 1), Tier(2, 2), Tier(4, 3), Tier(5, 4, 10), Tier(10, 11, 50), Tier(20, 51, -1) },
        };
    }
}
