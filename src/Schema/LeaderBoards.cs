/*
 * Finds what a leaderboard pays in two steps: first the board's entry by its id, then, within that
 * entry, the payout for a type and a player level. A search that finds nothing returns null.
 */
namespace Proto;

/// <summary>Look-ups in stored order; the first match counts. What they return is the stored entry itself.</summary>
public sealed partial class LeaderBoards
{
    public Types.LeaderBoardPayouts? GetPayoutsById(string? id)
    {
        for (var i = 0; i < Payouts.Count; i++)
            if (Payouts[i].Id == id)
                return Payouts[i];
        return null;
    }

    public static partial class Types
    {
        public sealed partial class LeaderBoardPayouts
        {
            /// <summary>For players of some level at least.</summary>
            public bool HasPayoutByType(LeaderBoardType payoutType)
            {
                for (var i = 0; i < PayoutForType.Count; i++)
                    if (PayoutForType[i].Type == payoutType)
                        return true;
                return false;
            }

            public bool HasClanPayout() => HasPayoutByType(LeaderBoardType.TypeClan);

            /// <summary>
            /// Can return null although HasPayoutByType is true, since only this search looks at
            /// the level.
            /// </summary>
            public LeaderBoardPayout? GetPayoutByType(LeaderBoardType payoutType, int playerLevel)
            {
                for (var i = 0; i < PayoutForType.Count; i++)
                    if (PayoutForType[i].Type == payoutType && PayoutForType[i].IsFor(playerLevel))
                        return PayoutForType[i];
                return null;
            }
        }

        public sealed partial class LeaderBoardPayout
        {
            /// <summary>
            /// Both bounds are inclusive, and a missing one leaves its side open: [5] fits level 5
            /// and up, [5, 10] fits 5 to 10, and an empty list fits each level.
            /// </summary>
            internal bool IsFor(int playerLevel) =>
                (PlayerLevelRange.Count < 1 || PlayerLevelRange[0] <= playerLevel)
                && (PlayerLevelRange.Count < 2 || playerLevel <= PlayerLevelRange[1]);
        }
    }
}
