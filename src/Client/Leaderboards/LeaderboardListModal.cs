/*
 * Fetches the player's leaderboards and shows a LeaderboardBoard row for each entry, or a note
 * when there are none. Setup has to be called after Open, as opening alone sends no request.
 */
using Brightoak.UI;

/// <summary>All boards on which the player stands.</summary>
public class LeaderboardListModal : Modal, ITemplate
{
    private readonly List<LeaderboardBoard> _boardRows = [];
    private LeaderboardBoard _boardTemplate = null!;
    private UiRect _emptyText = null!;

    public static LeaderboardListModal Open() => OpenModal<LeaderboardListModal>();

    public void Build(UiRect root)
    {
        var list = Frame(LocalizationEntries.UI_LEADERBOARDS, tone: Tone.Gold)
            .ScrollList(out var rows, 10, PanelStyle.Inset)
            .FitContent(800)
            .MinHeight(390);
        // Kept hidden as the pattern from which ShowRows makes the visible rows.
        _boardTemplate = rows.Widget<LeaderboardBoard>().Hidden();
        // Hidden until a reply arrives, so the note does not claim an empty list while the request
        // is still running.
        _emptyText = list.Object.Rect.EmptyNote(LocalizationEntries.UI_LEADERBOARDS_EMPTY, "icon_crown").Hidden();
    }

    public void Setup() =>
        this.Send(
            Init.Instance.Player.SessionClient.GetLeaderBoardsList(new()),
            show: reply =>
            {
                _boardRows.ShowRows(_boardTemplate, reply.Entries, static (row, entry) => row.Setup(entry));
                _emptyText.SetShown(reply.Entries.Count == 0);
            }
        );

    public override void OnBackPressed() => Close();
}
