/*
 * Covers the lookups on leaderboard payouts and the ids given to event boards. The shared _payouts
 * fixture overlaps its two solo ranges at level 10 and gives the clan payout no range, so that
 * order and missing ranges matter. Assert.Same checks that a lookup returns the stored object
 * itself and not an equal copy.
 */
using Proto;
using static Proto.LeaderBoards.Types;

public class LeaderBoardsTests
{
    private readonly LeaderBoardPayouts _payouts = new()
    {
        Id = "a",
        PayoutForType =
        {
            new LeaderBoardPayout { Type = LeaderBoardType.TypeSolo, PlayerLevelRange = { 1, 10 } },
            new LeaderBoardPayout { Type = LeaderBoardType.TypeSolo, PlayerLevelRange = { 10, 20 } },
            new LeaderBoardPayout { Type = LeaderBoardType.TypeClan },
        },
    };

    /// <summary>
    /// Both ends of a range belong to it: 10 fits the first two entries and the earlier wins, 20
    /// still fits the second and 21 fits none. The clan payout has no range and matches even level
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(LeaderBoardType.TypeSolo, 0, null)]
    [InlineData(LeaderBoardType.TypeSolo, 10, 0)]
    [InlineData(LeaderBoardType.TypeSolo, 20, 1)]
    [InlineData(LeaderBoardType.TypeSolo, 21, null)]
    [InlineData(LeaderBoardType.TypeClan, 0, 2)]
    public void The_first_payout_for_type_and_level_counts(LeaderBoardType type, int level, int? index) =>
        Assert.Same(index is { } i ? _payouts.PayoutForType[i] : null, _payouts.GetPayoutByType(type, level));

    [Fact]
    public void Payouts_are_found_by_their_exact_id_and_type()
    {
        var boards = new LeaderBoards
        {
            Payouts =
            {
                new LeaderBoardPayouts { Id = "A" },
                _payouts,
                _payouts.Clone(),
            },
        };

        // "A" comes first but differs in case, and the clone behind _payouts is equal but not the
        // same object, so this needs an exact match and the first hit.
        Assert.Same(_payouts, boards.GetPayoutsById("a"));
        Assert.Null(boards.GetPayoutsById(null));
        Assert.True(_payouts.HasClanPayout());
        Assert.False(boards.Payouts[0].HasClanPayout());
    }

    /// <summary>
    /// Currency 1 contributes its name in lower case, while 7 appears as a number. The event's id
    /// and a colon go in front.
    /// </summary>
    [Theory]
    [InlineData(1, "e:event_currency_type_generic")]
    [InlineData(7, "e:event_currency_type_7")]
    public void Boards_of_event_currencies_are_named_after_them(int currency, string id) =>
        Assert.Equal(
            id,
            new SpecialEvents.Types.Event.Types.EventCurrencyLeaderboard { CurrencyType = (EventCurrencyType)currency }.GetLeaderBoardId(
                "e"
            )
        );
}
