/*
 * Shows a clan's banner and figures above a list of its members, ranked by what they added to one
 * board's score. Setup sends two independent requests, one for the clan and one for the
 * contributions, whose replies may come in either order and fill separate parts of the modal. If
 * the clan no longer exists, the modal closes itself, and the handlers check IsClosing so that a
 * late reply does no harm.
 */
using Brightoak.UI;
using Proto.Api.Session;
using static LocalizationEntries;

/// <summary>What each member has added to a clan's score on one board.</summary>
public class LeaderboardClanContributionModal : Modal, ITemplate
{
    private readonly List<LeaderboardMember> _memberRows = [];
    private readonly LeaderboardMember.MemberLayoutOptions _memberLayoutOptions = new()
    {
        ShowIcon = false,
        MedalColors = false,
        ShowClanForPlayer = false,
    };
    private Label _clanNameText = null!;
    private LocalizedRichText _statsText = null!;
    private UiImage _bannerImage = null!;
    private Label _totalScoreText = null!;
    private LeaderboardMember _memberTemplate = null!;

    private static Player Player => Init.Instance.Player;

    public static LeaderboardClanContributionModal Open() => OpenModal<LeaderboardClanContributionModal>();

    public void Build(UiRect root)
    {
        var body = Frame(AppTexts.General("live:contributions"), 1220, tone: Tone.Gold).Column().Grow();
        var clan = body.PanelRow(PanelStyle.Violet, Theme.GapLarge);
        _bannerImage = clan.Image(null, 110, 132);
        var texts = clan.Column(4, Anchor.Left).Grow();
        _clanNameText = texts.PlayerText(TextRole.Heading).FontSize(40).Left();
        _statsText = texts.Caption().Left();
        _totalScoreText = body.Stat(UI_TOTAL_SCORE, "icon_crown").FontSize(38);
        body.ScrollList(out var rows, 4, PanelStyle.Inset);
        _memberTemplate = rows.Widget<LeaderboardMember>().Hidden();
    }

    public void Setup(string boardId, string clanDbKey)
    {
        // Stands in until the contributions arrive, and stays if that request is refused.
        _totalScoreText.Text = "0";
        this.Send(Player.SessionClient.GetClanInfo(new() { ClanKey = clanDbKey }), show: ShowClan, refused: OnClanRefused);
        this.Send(
            Player.SessionClient.GetLeaderBoardContribution(new() { BoardId = boardId, ClanId = clanDbKey }),
            show: ShowContributions,
            refused: _ => IsClosing
        );
    }

    public override void OnBackPressed() => Close();

    /// <summary>
    /// Returns true when the refusal has been dealt with here, and false to leave it to the
    /// sender's own handling.
    /// </summary>
    private bool OnClanRefused(ClanInfoResponse reply)
    {
        if (reply.Error.Error != Proto.Error.ClanNotFound)
            return false;

        Close();
        MessageBoxSmallModal.Open().SetLocalizedTitle(MSG_CLAN_NOT_FOUND).SetLocalizedMessage(MSG_CLAN_NO_EXISTS);
        // Marks the clan list for a refresh, since it may still offer the clan that was not found.
        ClanBrowserPanel.SetClanListUpdatePending();
        return true;
    }

    private void ShowClan(ClanInfoResponse reply)
    {
        // Leaves the header alone when the modal is on its way out or the reply carries no clan.
        if (IsClosing || reply.Clan is not { } clan)
            return;

        _clanNameText.Text = clan.Name;
        Init.Instance.LoadSpriteFromAddress(_bannerImage, Globals.GetClanBannerImageAddress(clan.BannerIcon));
        _statsText.Show(
            AppTexts.General("live:clan_stats"),
            clan.MemberCount,
            Player.GameConfiguration.ClanRules.MemberCapacity,
            LocalizationGlobals.GetLocalizedClanType(clan.ClanType),
            AppTexts.Date(reply.CreatedTimeUnix)
        );
    }

    private void ShowContributions(GetLeaderBoardClanContributionResponse reply)
    {
        _totalScoreText.Text = reply.TotalScore.ToString();
        // Index counts from 0 after sorting, hence the + 1: scores of 50, 90 and 70 become rank 1
        // for 90, 2 for 70 and 3 for 50. The sort is stable, so equal scores keep the server's
        // order but get different ranks.
        _memberRows.ShowRows(
            _memberTemplate,
            reply.Entries.OrderByDescending(static entry => entry.Score).Index(),
            (row, member) => row.Setup(member.Index + 1, member.Item, LeaderboardMember.EMemberType.Player, _memberLayoutOptions)
        );
    }
}
