/*
 * Draws one prize tier: its rank or range of ranks, its rewards, and a highlight if the player's
 * rank falls within it. Setup works these out from the tier and sets the height to fit the
 * rewards.
 */
using Brightoak.UI;

/// <summary>The prize of one rank or a range of ranks. The player's own is highlighted.</summary>
public class LeaderboardPayout : Component, ITemplate
{
    private const int CardsPerRow = 4;
    private const int OpenEnd = -1;

    private ProductContentArea _productContentArea = null!;
    private UiImage _goldOutline = null!;
    private RankBadge _rankImage = null!;
    private Label _rankText = null!;

    public void Build(UiRect root)
    {
        root.Sized(580, 150).Wide().Backed(PanelStyle.Paper);
        _goldOutline = root.Background("panel_highlight");
        var rank = root.Box("Rank").Sized(136, 80).At(Anchor.Left, 12);
        _rankImage = rank.Widget<RankBadge>();
        _rankText = rank.Literal(TextRole.Heading);
        _productContentArea = root.ContentArea(96, CardsPerRow, 2).Stretch(150, 12, 14, 14);
    }

    /// <summary>
    /// Needs at least one rank in the tier. One value is a single rank and two are a range, whose
    /// end of -1 means no upper limit.
    /// </summary>
    public void Setup(Proto.LeaderBoards.Types.RankPayout rankPayout, long playerRank)
    {
        var first = rankPayout.Rank[0];
        var isRange = rankPayout.Rank.Count == 2;
        var last = isRange ? rankPayout.Rank[1] : first;
        // A player without a rank passes -1, which is below a first rank of 1 or more, so nothing
        // is highlighted.
        _goldOutline.SetShown(first <= playerRank && (last == OpenEnd || playerRank <= last));

        var hasMedal = !isRange && first <= 3;
        _rankImage.SetShown(hasMedal);
        _rankImage.Show(first, true);
        // A medal shows its own number, so the text is empty. Otherwise 5 reads "5", 4 and 10 read
        // "4 - 10", and 101 with -1 reads "101 +".
        _rankText.Text =
            hasMedal ? ""
            : !isRange ? $"{first}"
            : last == OpenEnd ? $"{first} +"
            : $"{first} - {last}";

        var cards = _productContentArea.Fill(rankPayout.Reward, null, true);
        // Rounds up to whole rows of four: 4 cards give 150, 5 give 270, and none still gives 150.
        this.Height(30 + 120 * Math.Max(1, (cards + CardsPerRow - 1) / CardsPerRow));
    }
}
