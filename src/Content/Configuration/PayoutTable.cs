using Proto;
using static Proto.LeaderBoards.Types;

namespace Brightoak.Content.Configuration;

/// <summary>What leaderboards pay when they end. Players share a board, and those of a higher level get more for the same rank.</summary>
public static class PayoutTable
{
    public const string Season = "season";
    public const string Event = "event";
    public const string MiniEvent = "mini_event";
    public const string SideArea = "side_area";

    /// <param name="Percent">Of the first tier's prizes.</param>
    private sealed record Tier(string Name, int FromLevel, int ToLevel, int Percent);

    private static readonly Tier[] s_tiers =
    [
        new("beginner", 1, 9, 100),
        new("intermediate", 10, 15, 125),
        new("pro", 16, 21, 150),
        new("expert", 22, Curves.TopPlayerLevel, 200),
    ];

    internal static LeaderBoards Build() =>
        new()
        {
            Payouts =
            {
                Payouts(Season, 400, PlayerIconFrameId.KingsCrown),
                Payouts(Event, 200),
                Payouts(MiniEvent, 40),
                Payouts(SideArea, 100),
            },
        };

    /// <param name="frame">For the best three players.</param>
    private static LeaderBoardPayouts Payouts(string id, int topGems, PlayerIconFrameId frame = default)
    {
        var table = new LeaderBoardPayouts
        {
            Id = id,
            DaysToKeepHistory = 7,
            PayoutForType =
            {
                s_tiers.Select(tier => Ranks(LeaderBoardType.TypeSolo, tier, topGems)),
                s_tiers.Select(tier => Ranks(LeaderBoardType.TypeClan, tier, topGems / 2)),
            },
        };
        if (frame != default)
            foreach (var tier in table.PayoutForType.Where(tier => tier.Type == LeaderBoardType.TypeSolo))
            foreach (var band in tier.RankPayouts.Take(3))
                band.Reward.PlayerIconFrames.Add(frame);
        return table;
    }

    private static LeaderBoardPayout Ranks(LeaderBoardType type, Tier tier, int topGems)
    {
        var most = topGems * tier.Percent / 100;
        RankPayout Band(int divisor, params int[] ranks) =>
            new() { Rank = { ranks }, Reward = Prizes.Gems(most / divisor).And(Prizes.Gold(10 * most / divisor)) };
        return new()
        {
            Type = type,
            PlayerLevelRange = { tier.FromLevel, tier.ToLevel },
            // A clan's prize goes to those who have helped to win it.
            MinContribution = type == LeaderBoardType.TypeClan ? 1 : 0,
            TierTextKey = $"ui:{tier.Name}_tier",
            RankPayouts = { Band(1, 1), Band(2, 2), Band(4, 3), Band(5, 4, 10), Band(10, 11, 50), Band(20, 51, -1) },
        };
    }
}
