/*
 * Shows one leaderboard as a tappable card with its name, the player's rank and score, and the
 * time at which it ends. LeaderboardListModal calls Setup with a server entry, which fills the
 * texts and prepares the parameters that a tap hands to LeaderboardModal. OnUpdate then swaps the
 * countdown for the end date when time runs out.
 */
using Brightoak.UI;
using Proto.Api.Session;
using static LocalizationEntries;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>One row of the list of leaderboards.</summary>
public class LeaderboardBoard : Component, ITemplate
{
    private Label _nameText = null!;
    private Label _rankText = null!;
    private Label _scoreText = null!;
    private ClockTimer _endInTimer = null!;
    private LocalizedRichText _endedText = null!;
    private BoardEntry _boardEntry = new();
    private LeaderboardModal.Params _params = new();

    private long SecondsLeft => _boardEntry.ExpireAt - Init.Instance.Player.ServerTimeClientAhead;
    /// <summary>
    /// An ExpireAt of 0 stands for a board without an end. SecondsLeft is negative then, so neither
    /// the timer nor the ended text is shown.
    /// </summary>
    private bool HasEnded => _boardEntry.ExpireAt != 0 && SecondsLeft <= 0;

    public void Build(UiRect root)
    {
        // The lambda reads _params when tapped, not when built, so it follows the latest Setup.
        var face = root.Sized(580, 164).Wide().Tappable(() => LeaderboardModal.Open().Setup(_params, null)).Stretch().Face();
        face.AsColumn(6, Anchor.Center).Backed(PanelStyle.Paper);
        var title = face.Row(Theme.GapSmall);
        title.Image("icon_crown", 48);
        _nameText = title.Literal(TextRole.Heading).FontSize(30).Left().Grow();
        title.Image("icon_right", 32);

        var line = face.Row();
        _rankText = Value(UI_YOUR_RANK);
        _scoreText = Value(UI_YOUR_SCORE);
        var end = line.Box("End").Sized(210, 70);
        _endInTimer = end.Timer(UI_ENDS_IN);
        _endedText = end.Caption().Fitted();

        Label Value(LocalizedKey caption)
        {
            var column = line.Column(0).Grow();
            column.Caption(caption);
            return column.Number().FontSize(36);
        }
    }

    public void Setup(BoardEntry entry)
    {
        _boardEntry = entry;
        // The first key names the board and a second is added in brackets: "A" and "B" give "A
        // (B)". Without keys the general leaderboard title is used.
        var names = entry.LocalizedKeys.Select(static key => LocalizedKey.FromCompoundFormat(key)).ToList();
        _params = new()
        {
            BoardId = entry.BoardId,
            BoardPayoutId = entry.PayoutId,
            LocalizedTitle = names.FirstOrDefault(UI_LEADERBOARD),
        };
        _nameText.Text = _params.LocalizedTitle.GetLocalizedString() + (names.Count > 1 ? $" ({names[1].GetLocalizedString()})" : "");
        // The score decides whether the player counts as ranked, so the rank is formatted together
        // with it.
        _rankText.Text = LeaderboardStanding.FormatRank(entry.PlayerRank, entry.PlayerScore != LeaderboardStanding.None);
        _scoreText.Text = LeaderboardStanding.FormatScore(entry.PlayerScore);

        var end = DateTimeOffset.FromUnixTimeSeconds(entry.ExpireAt).ToLocalTime();
        var culture = Brightoak.LocalizationService.SelectedLocale?.Culture;
        _endedText.Show(AppTexts.General("ui:ended_at"), $"{end.ToString("dd MMM", culture)}, {end.ToString("t", culture)}");
        // Sets timer and ended text at once instead of leaving them wrong until the next update.
        OnUpdate();
    }

    protected override void OnUpdate()
    {
        _endedText.SetShown(HasEnded);
        _endInTimer.SetShown(SecondsLeft > 0);
        _endInTimer.UpdateTimer(SecondsLeft);
    }
}
