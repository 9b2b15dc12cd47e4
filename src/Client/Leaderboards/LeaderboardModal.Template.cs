/*
 * Lays out the leaderboard modal and connects its list to the methods that feed it. The recycling
 * list asks FillRow for the content of a row, HeightOf for its size and PullMembersFromServer for
 * more entries. The previous board's winners are a panel inside the scrolled content, which lies
 * over an empty first row kept free for it.
 */
using Brightoak.UI;
using static LocalizationEntries;

public partial class LeaderboardModal : ITemplate
{
    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, 1220, tone: Tone.Gold).Column(10).Grow();
        _tabController = body.Box("Tabs").Object.Add<LeaderboardTabController>();
        _tabController.BuildTabs([(UI_SOLO, "icon_helmet"), (UI_CLAN, "icon_shield")], height: 72);
        _standing = body.Widget<LeaderboardStanding>();
        _scoreInfoText = body.Caption().Hidden();

        var view = body.ScrollList(out var content, style: PanelStyle.Inset);

        // The recycling list places the rows and sizes the content itself.
        DestroyNow(content.Object.Get<VerticalLayout>());
        DestroyNow(content.Object.Get<SizeFitter>());
        _scrollController = view.Object.Add<RecyclingList>();
        _scrollController.Row = content.Widget<LeaderboardMember>().Stretch(6, 0, 6, 0).Object;
        _scrollController.Spacing = 4;

        // Less than a notch of the wheel, which could not fetch a page otherwise.
        _scrollController.PullDistance = 30;
        _scrollController.Fill = FillRow;
        // With a previous board, row 0 is 220 high and the others 100; without one, each row is
        // 100.
        _scrollController.HeightOf = index => IsPlaceholder(index) ? PreviousBoardHeight : LeaderboardMember.Height;
        _scrollController.Pulled = _ => PullMembersFromServer();
        BuildPreviousBoard(content);

        // Both notes hang on the view rather than on its content, so they do not scroll with the
        // rows.
        _emptyText = view.Object.Rect.EmptyNote(UI_NO_LEADERBOARD_ENTRIES, "icon_crown").Hidden();
        _messageText = view.Object.Rect.EmptyNote(UI_CLOSED_LEADERBOARD, "icon_lock").Hidden();
        _payoutsButton = body.Button(ButtonRole.Primary, UI_PAYOUTS, OnPayoutsClick, icon: "icon_gift");
    }

    private void BuildPreviousBoard(UiRect content)
    {
        // The height of 210 and the offset of 6 fit within the 220 that the placeholder row keeps
        // free.
        _previousLeaderboardView = content
            .PanelRow(PanelStyle.Dark, Theme.GapLarge)
            .Sized(596, PreviousBoardHeight - 10)
            .At(Anchor.Top, 0, -6);
        var podium = _previousLeaderboardView.Column(2).Grow();
        podium.Heading(AppTexts.General("live:previous_winners")).FontSize(28).Left().Tinted(Theme.Gold);
        for (var place = 1; place <= 3; place++)
        {
            var line = podium.Row(Theme.GapSmall);
            line.Number($"{place}.").FontSize(28).Width(34);
            // Stored in order of place, so index 0 is the first winner, as ShowPreviousWinners
            // expects.
            _previousRanks.Add((line, line.PlayerText(TextRole.Number).FontSize(28).Left().Grow(), line.Number().FontSize(28)));
        }

        _previousButton = _previousLeaderboardView.Widget<LeaderboardButton>();
    }
}
