/*
 * Lists the prizes of a board for one payout type, below the player's standing. Setup looks the
 * payout up in the game's data by board, payout id and type, and gives each tier to a
 * LeaderboardPayout row. It sends no request itself: rank and score come from the caller, and
 * LeaderboardStanding.None stands for an unknown one.
 */
using Brightoak.UI;
using BoardType = Proto.LeaderBoards.Types.LeaderBoardType;

/// <summary>What each rank of a board wins.</summary>
public class LeaderboardPayoutModal : Modal, ITemplate
{
    private readonly List<LeaderboardPayout> _payoutsInstances = [];
    private LocalizedRichText _titleText = null!;
    private LeaderboardStanding _standing = null!;
    private LocalizedRichText _minContributionText = null!;
    private LeaderboardPayout _payoutTemplate = null!;
    private UiRect _emptyText = null!;

    public static LeaderboardPayoutModal Open() => OpenModal<LeaderboardPayoutModal>();

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, 1220, tone: Tone.Gold).Column(10).Grow();
        _standing = body.Widget<LeaderboardStanding>();
        _minContributionText = body.Caption();
        var list = body.ScrollList(out var rows, 8, PanelStyle.Inset);
        _payoutTemplate = rows.Widget<LeaderboardPayout>();
        _emptyText = list.Object.Rect.EmptyNote(AppTexts.General("live:no_payouts"), "icon_gift");
        body.Caption(AppTexts.General("live:payouts_hint"));
    }

    public void Setup(
        string boardId,
        string boardPayoutId,
        LocalizationGlobals.LocalizedKey? title,
        BoardType payoutType,
        long playerRank,
        long playerScore
    )
    {
        // A payout that is not found becomes an empty one, which shows the note and the default
        // tier, hides the minimum and yields no rows.
        var payout = Init.Instance.MetaGame.GetLeaderBoardPayoutByType(boardId, boardPayoutId, payoutType) ?? new();
        _titleText.Show(title);
        // Here a score counts from 1 up, so a player with 0 and no rank sees "-" rather than
        // "1000+".
        _standing.Show(payoutType == BoardType.TypeClan, playerRank, playerScore, playerScore >= 1);
        _standing.ShowTier(payout);
        _minContributionText.Show(AppTexts.General("live:min_contribution"), payout.MinContribution).SetShown(payout.MinContribution > 0);
        _emptyText.SetShown(payout.RankPayouts.Count == 0);
        _payoutsInstances.ShowRows(
            _payoutTemplate,
            payout.RankPayouts.Where(static tier => tier.Rank.Count > 0),
            (row, tier) => row.Setup(tier, playerRank)
        );
    }

    public override void OnBackPressed() => Close();
}
