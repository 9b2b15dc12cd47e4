/*
 * Shows a rank and a score on either side of the board's tier. Show and ShowTier are separate
 * because the standing can change with each page while the tier follows from the payout. The two
 * format methods turn None into text, so callers pass raw numbers.
 */
using static LocalizationEntries;

namespace Brightoak.UI;

/// <summary>The tier of a board, between the player's or the clan's own rank and score.</summary>
internal sealed class LeaderboardStanding : Component, ITemplate
{
    /// <summary>As a rank or a score.</summary>
    public const long None = -1;

    private LocalizedRichText _yourRankText = null!;
    private LocalizedRichText _yourScoreText = null!;
    private LocalizedRichText _tierText = null!;
    private Label _rankText = null!;
    private Label _scoreText = null!;

    public static string FormatScore(long score) => score == None ? "-" : score.ToString();

    /// <summary>
    /// A missing rank with a score means the player is ranked too low to be given a number: -1
    /// reads "1000+" with a score and "-" without.
    /// </summary>
    public static string FormatRank(long rank, bool hasScore) =>
        rank != None ? rank.ToString()
        : hasScore ? "1000+"
        : "-";

    public void Build(UiRect root)
    {
        root.AsRow().Height(104).Backed(PanelStyle.Violet).Padding(16, 6, 16, 10);
        _rankText = Value(out _yourRankText, UI_YOUR_RANK);
        var tier = root.Column(0, Anchor.Center).Grow();
        tier.Image("icon_crown", 52);
        _tierText = tier.Text(TextRole.Number, UI_GLOBAL_TIER).FontSize(26).Tinted(Theme.Gold);
        _scoreText = Value(out _yourScoreText, UI_YOUR_SCORE);

        // Each call appends a column to the row, so the order of the calls places rank, tier and
        // score from left to right.
        Label Value(out LocalizedRichText caption, LocalizationGlobals.LocalizedKey key)
        {
            var column = root.Column(0, Anchor.Center).Grow();
            caption = column.Caption(key);
            return column.Number("-").FontSize(42);
        }
    }

    /// <summary>
    /// A missing payout and an empty key both fall back to the global tier.
    /// </summary>
    public void ShowTier(Proto.LeaderBoards.Types.LeaderBoardPayout? payout) =>
        _tierText.Show(string.IsNullOrEmpty(payout?.TierTextKey) ? UI_GLOBAL_TIER : AppTexts.General(payout.TierTextKey));

    public void Show(bool ofClan, long rank, long score, bool hasScore)
    {
        _yourRankText.Show(ofClan ? UI_CLAN_RANK : UI_YOUR_RANK);
        _yourScoreText.Show(ofClan ? UI_CLAN_SCORE : UI_YOUR_SCORE);
        _rankText.Text = FormatRank(rank, hasScore);
        _scoreText.Text = FormatScore(score);
    }
}
