/*
 * Shows one clan's banner, facts and ranked members, with buttons chosen by the viewer's role.
 * Callers open the modal, may set a callback, and call Setup with a clan key; Setup fetches the
 * clan, and Show copies the reply into the fields and controls. While the player's own clan is
 * displayed, OnUpdate keeps the polling going, and a change to the player's clan data runs Setup
 * again. The button handlers rely on the role, member count, clan and pending flag that Show has
 * stored.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>One clan with its members, and what the viewer may do with it.</summary>
public partial class InspectClanModal : Modal
{
    public Label ClanNameText = null!;
    public Label ClanDescriptionText = null!;
    public LocalizedRichText StatsText = null!;
    public Label ClanTrophyCountText = null!;
    public UiImage BannerImage = null!;
    public UiRect MemberBarsRoot = null!;
    public MenuClanMemberBar MenuClanMemberBarTemplate = null!;
    public ScrollView ScrollRect = null!;
    public ScalingButton JoinButton = null!;
    public ScalingButton CancelJoinRequestButton = null!;
    public ScalingButton EditButton = null!;
    public ScalingButton LeaveButton = null!;
    public ScalingButton RequestsButton = null!;
    public ScalingButton ClanMessageButton = null!;

    /// <summary>
    /// Kept between replies so that the rows can be reused. It may hold more bars than the clan has
    /// members, hence the Take in ShowMembers.
    /// </summary>
    private readonly List<MenuClanMemberBar> _clanMemberBars = [];
    private int _playerCount;
    /// <summary>
    /// Set before the request is sent, so it already names the clan while _clanInfo still holds
    /// blank or earlier data.
    /// </summary>
    private string _displayedClanDbKey = "";
    private ClanMemberRole _roleOfLocalPlayer;
    private bool _joinRequestIsPending;
    private ClanShortInfo _clanInfo = new();
    private Action<string, StatusChangeType>? _callback;
    /// <summary>
    /// The object subscribed to in OnStart, kept so that OnDestroyed unsubscribes from the same one
    /// even if LocalPlayer refers to another by then.
    /// </summary>
    private Player? _observedPlayer;

    public static InspectClanModal Open() => OpenModal<InspectClanModal>();

    /// <summary>The callback hears of the player joining or leaving.</summary>
    public InspectClanModal SetCallback(Action<string, StatusChangeType> callback)
    {
        _callback = callback;
        return this;
    }

    public void Setup(string clanDbKey)
    {
        _displayedClanDbKey = clanDbKey;
        this.Send(
            Calls.GetClanInfo(new ClanInfoRequest { ClanKey = clanDbKey }),
            show: Show,
            refused: reply =>
            {
                if (!CloseIfClanIsGone(reply.Error))
                    return false;
                // The browser may still list the vanished clan, so its list is marked for an
                // update as well.
                ClanBrowserPanel.SetClanListUpdatePending();
                return true;
            }
        );
    }

    /// <summary>The old rows stay until the reply replaces them, which keeps the list's scroll position.</summary>
    public void OnPlayerClanInfoRefreshed()
    {
        // Comparing the keys leaves out changes that happen while another clan is displayed or the
        // player has none. Joining the displayed clan makes the keys match and so refreshes the
        // view.
        if (!IsClosing && LocalPlayer.ClanInfo?.ClanDbKey == _displayedClanDbKey)
            Setup(_displayedClanDbKey);
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        _observedPlayer = LocalPlayer;
        _observedPlayer.PlayerClanInfoChangedEvent += OnPlayerClanInfoRefreshed;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (LocalPlayer.ClanInfo?.ClanDbKey == _displayedClanDbKey)
            LocalPlayer.KeepPolling();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _observedPlayer?.PlayerClanInfoChangedEvent -= OnPlayerClanInfoRefreshed;
    }

    private void Show(ClanInfoResponse reply)
    {
        // Skips a reply that arrives during closing, so that it neither redraws the window nor
        // starts a poll.
        if (IsClosing)
            return;
        _clanInfo = reply.Clan ?? new();
        _roleOfLocalPlayer = reply.RoleOfPlayer;
        // Taken from the list of names rather than from MemberCount, because ShowMembers uses it
        // to index the reply's lists.
        _playerCount = reply.PlayerNames.Count;
        ClanNameText.Text = _clanInfo.Name;
        ClanDescriptionText.Text = reply.Description;
        ClanTrophyCountText.Text = _clanInfo.TrophyCount.ToString();
        BannerImage.ShowBanner(_clanInfo.BannerIcon);
        StatsText.Show(
            UI_CLAN_STATS_INFO,
            _clanInfo.MemberCount,
            ClanConfig.MemberCapacity,
            LocalizationGlobals.GetLocalizedClanType(_clanInfo.ClanType),
            AppTexts.Date(reply.CreatedTimeUnix)
        );
        ShowMembers(reply);
        ShowJoinControls(reply);
        // Here the server already counts the player as a member while the local data does not, as
        // after an accepted request. The poll brings the local data up to date.
        if (_roleOfLocalPlayer != ClanMemberRole.NotMember && !LocalPlayer.IsClanMember)
            PollMembership();

        ClanMessageButton.SetShown(Permissions.CanChangeClanMessage(_roleOfLocalPlayer));
        LeaveButton.SetShown(_roleOfLocalPlayer != ClanMemberRole.NotMember);
        EditButton.SetShown(Permissions.CanEditClanSettings(_roleOfLocalPlayer));
        // Only a closed clan takes requests, as JoinClan shows, so the right role alone is not
        // enough.
        RequestsButton.SetShown(Permissions.CanHandleJoinRequests(_roleOfLocalPlayer) && _clanInfo.ClanType == ClanType.Closed);
    }

    /// <summary>
    /// The reply's member lists run in parallel: each of them needs an entry for every index below
    /// _playerCount.
    /// </summary>
    private void ShowMembers(ClanInfoResponse reply)
    {
        _clanMemberBars.ShowRows(
            MenuClanMemberBarTemplate,
            Enumerable.Range(0, _playerCount),
            (bar, i) =>
            {
                bar.Setup(
                    reply.PlayerNames[i],
                    _clanInfo,
                    reply.PlayerTrophies[i],
                    reply.PlayerDbKeys[i],
                    reply.PlayerRoles[i],
                    _roleOfLocalPlayer,
                    showWins: false
                );
                bar.SetLastLogin(reply.PlayerLastLoginTimeUnix[i]);
                bar.SetPlayerIconAndFrame(reply.PlayerIcons[i], reply.PlayerIconFrames[i]);
            }
        );
        // Ranking has to follow the setup of the rows, which stores Role and TrophyCount. A role
        // later in ClanHierarchy goes first, and trophies decide within a role: of two members
        // with the same role, the one with 3,200 stands before the one with 2,900.
        _clanMemberBars
            .Take(_playerCount)
            .OrderByDescending(static bar => ClanConfig.ClanHierarchy.IndexOf(bar.Role))
            .ThenByDescending(static bar => bar.TrophyCount)
            .Rank();
    }

    private void ShowJoinControls(ClanInfoResponse reply)
    {
        var mayJoin = _roleOfLocalPlayer == ClanMemberRole.NotMember && !LocalPlayer.IsClanMember;
        // An invitation outranks a pending request: with both, the flag is false and the join
        // button appears with the accept caption. With the request alone, the cancel button takes
        // its place. A player who has a clan sees neither.
        _joinRequestIsPending = mayJoin && !reply.LocalPlayerHasInvite && reply.LocalPlayerHasPendingRequest;
        JoinButton.SetShown(mayJoin && !_joinRequestIsPending);
        CancelJoinRequestButton.SetShown(_joinRequestIsPending);
        JoinButton.CaptionLabel().Show(reply.LocalPlayerHasInvite ? UI_CLAN_ACCEPT_JOIN : JoinCaption());
    }

    private LocalizationGlobals.LocalizedKey JoinCaption() =>
        _clanInfo.ClanType == ClanType.Closed ? UI_CLAN_REQUEST_JOIN : ClanText("join");

    /// <summary>
    /// Returns true if the error was a missing clan and has been dealt with, which is the form that
    /// a refused handler needs.
    /// </summary>
    private bool CloseIfClanIsGone(ResponseError error)
    {
        if (error.Error != Error.ClanNotFound)
            return false;
        Notify("ui:clan_not_found_title", "ui:clan_not_found_message");
        Close();
        return true;
    }
}
