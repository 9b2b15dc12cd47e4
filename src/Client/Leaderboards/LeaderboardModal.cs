/*
 * Shows a board's entries in a recycling list and fetches them in pages as the player scrolls.
 * Setup stores the boards and calls RefreshLeaderBoard, which decides which tabs are on offer and
 * switches to one; OnTabSelected then clears the list and asks for the first page. Replies reach
 * ShowPage, which appends to _entries, and FillRow turns those entries into rows. The current tab
 * decides the board id, the payout type and the kind of row, so entries of one tab must not
 * survive a switch to the other.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using BoardType = Proto.LeaderBoards.Types.LeaderBoardType;

/// <summary>One leaderboard, of players or of clans, fetched a page at a time.</summary>
public partial class LeaderboardModal : Modal
{
    /// <summary>
    /// Both the size of a page and the test for another one: a shorter page is taken as the last.
    /// </summary>
    private const int PULL_COUNT = 15;
    private const float PreviousBoardHeight = 220;

    private readonly List<LeaderboardEntry> _entries = [];
    private readonly List<(UiRect Line, Label Name, Label Score)> _previousRanks = [];
    private readonly LeaderboardMember.MemberLayoutOptions _memberLayoutOptions = new();
    private LocalizedRichText _titleText = null!;
    private LeaderboardStanding _standing = null!;
    private LocalizedRichText _scoreInfoText = null!;
    private ScalingButton _payoutsButton = null!;
    private LeaderboardTabController _tabController = null!;
    private UiRect _emptyText = null!;
    private UiRect _messageText = null!;
    private RecyclingList _scrollController = null!;
    private UiRect _previousLeaderboardView = null!;
    private LeaderboardButton _previousButton = null!;
    private Params _currentLeaderBoard = new();
    private Params? _previousLeaderBoard;

    /// <summary>The request whose reply is awaited. A tab switch forgets it, so that the reply is dropped.</summary>
    private GetLeaderBoardRequest? _pull;
    /// <summary>
    /// Kept from the last page so that OnPayoutsClick can pass them on; None until a page has
    /// arrived.
    /// </summary>
    private long _playerRank = LeaderboardStanding.None;
    private long _playerScore = LeaderboardStanding.None;

    public IReadOnlyList<LeaderboardEntry> Entries => _entries;

    private static Player Player => Init.Instance.Player;
    private bool ShowsClans => _tabController.CurrentTab == ELeaderboardTabs.Clans;
    private BoardType PayoutType => ShowsClans ? BoardType.TypeClan : BoardType.TypeSolo;

    /// <summary>The list's first row leaves room for the previous board's winners.</summary>
    private int PlaceholderCount => _previousLeaderBoard is null ? 0 : 1;

    public static LeaderboardModal Open() => OpenModal<LeaderboardModal>();

    /// <summary>
    /// The fields are stored before the refresh, which reads both boards and may send a request at
    /// once.
    /// </summary>
    public void Setup(Params currentLeaderBoard, Params? previousLeaderBoard)
    {
        _currentLeaderBoard = currentLeaderBoard;
        _previousLeaderBoard = previousLeaderBoard;
        _previousButton.Setup(previousLeaderBoard, null);
        RefreshLeaderBoard();
    }

    public void Setup(string boardId, string boardPayoutId, LocalizationGlobals.LocalizedKey? title, ELeaderboardTabs defaultSelectedTab) =>
        Setup(
            new Params
            {
                BoardId = boardId,
                BoardPayoutId = boardPayoutId,
                LocalizedTitle = title,
                SelectedTab = defaultSelectedTab,
            },
            null
        );

    public void OnPayoutsClick() =>
        LeaderboardPayoutModal
            .Open()
            .Setup(
                _currentLeaderBoard.BoardId,
                _currentLeaderBoard.BoardPayoutId,
                _currentLeaderBoard.LocalizedTitle,
                PayoutType,
                _playerRank,
                _playerScore
            );

    public override void OnBackPressed() => Close();

    /// <summary>
    /// The callback is registered before any tab is switched, and the tabs without payouts are
    /// disabled before one is chosen.
    /// </summary>
    private void RefreshLeaderBoard()
    {
        _titleText.Show(_currentLeaderBoard.LocalizedTitle);
        _previousLeaderboardView.SetShown(false);
        _tabController.OnInit(OnTabSelected, ELeaderboardTabs.Solo);

        var payouts = Player.GameConfiguration.LeaderboardPayouts?.GetPayoutsById(_currentLeaderBoard.BoardPayoutId);
        var hasSolo = Offer(ELeaderboardTabs.Solo, BoardType.TypeSolo);
        var hasClan = Offer(ELeaderboardTabs.Clans, BoardType.TypeClan);
        _payoutsButton.SetShown(payouts is not null);
        _messageText.SetShown(!hasSolo && !hasClan);
        // The requested tab counts only if both are on offer. A board with solo payouts alone
        // opens on Solo even if SelectedTab is Clans.
        if (hasSolo || hasClan)
            _tabController.SwitchTab(
                hasSolo && hasClan ? _currentLeaderBoard.SelectedTab
                : hasSolo ? ELeaderboardTabs.Solo
                : ELeaderboardTabs.Clans
            );
        else if (_previousLeaderBoard is not null)
            PullMembersFromServer();

        // Besides giving the answer, this disables and dims a tab that has no payout of its type.
        // Missing payouts make both tabs unavailable.
        bool Offer(ELeaderboardTabs tab, BoardType type)
        {
            if (payouts?.PayoutForType.Any(payout => payout.Type == type) == true)
                return true;

            _tabController.SetButtonState((int)tab, false, true, false);
            _tabController.EnableTab(tab, false);
            _tabController.TrySetDimmed(tab, true);
            return false;
        }
    }

    private void OnTabSelected(ELeaderboardTabs tab)
    {
        // Cleared first, because a request still on its way would make PullMembersFromServer
        // return without asking for the new tab's page.
        _pull = null;
        _entries.Clear();
        // Stays off while the list is empty; ShowPage turns it on again after a full page.
        _scrollController.PullsAtBottom = false;
        _scrollController.RecycleAll();
        ShowStanding(LeaderboardStanding.None, LeaderboardStanding.None);

        var payout = Player.MetaGame.GetLeaderBoardPayoutByType(_currentLeaderBoard.BoardId, _currentLeaderBoard.BoardPayoutId, PayoutType);
        _standing.ShowTier(payout);
        // A missing payout compares as false, so the text then stays hidden, as it does for a
        // maximum of zero.
        _scoreInfoText
            .Show(LocalizationEntries.UI_LB_MAX_CONTRIBUTION, payout?.MaxContribution ?? 0)
            .SetShown(payout?.MaxContribution >= 1);
        PullMembersFromServer();
    }

    /// <summary>
    /// Lets one request run at a time, so two pulls cannot fetch the same offset twice. The offset
    /// is the number of entries held: 0, then 15, then 30. The previous board is asked for with the
    /// first page only.
    /// </summary>
    private void PullMembersFromServer()
    {
        if (_pull is not null)
            return;

        var request = _pull = new GetLeaderBoardRequest
        {
            BoardId = _currentLeaderBoard.BoardId + (ShowsClans ? ":clan" : ""),
            Limit = PULL_COUNT,
            Offset = _entries.Count,
            PreviousBoardId = _entries.Count == 0 ? _previousLeaderBoard?.BoardId ?? "" : "",
        };
        // Set in done and read in show, so done has to run first. It cannot be worked out in show,
        // as _pull is already cleared by then.
        var isCurrent = false;
        this.Send(
            Player.SessionClient.GetLeaderBoard(request),
            done: () =>
            {
                // Compares by reference, since two requests can hold equal values after switching
                // tabs back and forth.
                isCurrent = ReferenceEquals(_pull, request);
                if (isCurrent)
                    _pull = null;
            },
            show: page =>
            {
                if (isCurrent && !IsClosing)
                    ShowPage(page);
            }
        );
    }

    private void ShowPage(GetLeaderBoardResponse page)
    {
        ShowStanding(page.PlayerRank, page.PlayerScore);
        // Has to be read before AddRange, which makes the count positive.
        var isFirstPage = _entries.Count == 0;
        _entries.AddRange(page.Entries);
        if (isFirstPage)
        {
            ShowPreviousWinners(page.PreviousEntries);
            // The first page sets the whole number of rows, placeholder included; later pages add
            // only their own entries.
            _scrollController.Init(PlaceholderCount + _entries.Count);
        }
        else
            _scrollController.Extend(page.Entries.Count);

        // A board of exactly 30 entries needs a third request, whose empty page ends the pulling.
        _scrollController.PullsAtBottom = page.Entries.Count == PULL_COUNT;
        // With a previous board the placeholder row counts too, so the note stays hidden even when
        // there are no entries.
        _emptyText.SetShown(PlaceholderCount + _entries.Count == 0);
    }

    /// <summary>
    /// Stores the values as well as showing them. A score of zero still counts as a score here;
    /// only None does not.
    /// </summary>
    private void ShowStanding(long rank, long score)
    {
        _playerRank = rank;
        _playerScore = score;
        _standing.Show(ShowsClans, rank, score, score != LeaderboardStanding.None);
    }

    private void ShowPreviousWinners(IList<LeaderboardEntry> winners)
    {
        _previousLeaderboardView.SetShown(_previousLeaderBoard is not null);
        foreach (var (index, (line, name, score)) in _previousRanks.Index())
        {
            // Null past the last winner, so with two winners the third line is hidden.
            var winner = winners.ElementAtOrDefault(index);
            line.SetShown(winner is not null);
            name.Text = winner?.PlayerEntry?.PlayerData?.PlayerName ?? "";
            score.Text = $"{winner?.Score}";
        }
    }

    private bool IsPlaceholder(int row) => row < PlaceholderCount;

    /// <summary>
    /// Row indexes include the placeholder, entries do not. With a previous board, index 3 is
    /// position 2 and rank 3; without one, it is position 3 and rank 4.
    /// </summary>
    private void FillRow(int index, SceneObject row)
    {
        // Also switches a row back on, since the same object may have served as the hidden
        // placeholder before.
        row.SetActive(!IsPlaceholder(index));
        if (IsPlaceholder(index))
            return;

        var position = index - PlaceholderCount;
        var member = row.Get<LeaderboardMember>()!;
        member.SetupBoardParams(_currentLeaderBoard);
        member.Setup(
            position + 1,
            _entries[position],
            ShowsClans ? LeaderboardMember.EMemberType.Clan : LeaderboardMember.EMemberType.Player,
            _memberLayoutOptions
        );
    }
}
