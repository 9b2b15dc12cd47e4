/*
 * Shows a clan's chest in three tabs: this week's wins by member, last week's wins with their
 * total, and the rules. Setup requests the data for one clan key and Show spreads the reply over
 * both lists, the chest widget and the header, or closes the modal when the week is being tallied.
 * SetTab decides which parts are visible. While the modal is open, a change to the player's clan
 * info requests the data again if that clan is the one on display.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>Who has won how much for the clan chest, this week and last, and how the chest works.</summary>
public class InspectClanTotalizerChestModal : Modal, ITemplate
{
    /// <summary>
    /// The values are used as tab indexes, so their order has to match the captions passed to Tabs
    /// in Build.
    /// </summary>
    public enum ClanTab
    {
        Progress,
        LastWeek,
        Info,
    }

    /// <summary>
    /// Rows are kept between replies and handed to ShowRows again, so a refresh can reuse them.
    /// </summary>
    private readonly List<MenuClanMemberBar> _currentWeekClanMemberBars = [];
    private readonly List<MenuClanMemberBar> _previousWeekClanMemberBars = [];
    private MenuClanMemberBar _currentBarTemplate = null!;
    private MenuClanMemberBar _previousBarTemplate = null!;
    private Label _clanNameText = null!;
    private UiImage _bannerImage = null!;
    private ClanTotalizerChest _clanTotalizerChest = null!;
    private UiTabs _tabs = null!;
    private UiRect _infoRoot = null!;
    private ScrollView _currentScrollRect = null!;
    private UiRect _previousWeekListRoot = null!;
    private UiRect _noPreviousWinsNote = null!;
    private LocalizedRichText _previousWeekTotalText = null!;
    /// <summary>
    /// Clan that was last requested, compared with the player's own clan to decide on a refresh.
    /// </summary>
    private string _displayedClanDbKey = "";
    private Player? _observedPlayer;

    public static InspectClanTotalizerChestModal Open() => OpenModal<InspectClanTotalizerChestModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_CLAN_CHEST, 1180, 730, Tone.Purple).Padding(34, 84, 34, 40);
        var header = body.Row();
        _bannerImage = header.Image(null, 60, 72);
        _clanNameText = header.PlayerText(TextRole.Heading).FontSize(40);
        _tabs = body.Tabs(UI_THIS_WEEK, UI_LAST_WEEK, ClanText("how_it_works"));
        _clanTotalizerChest = body.Widget<ClanTotalizerChest>();

        _currentScrollRect = body.ScrollList(out var current, 6, PanelStyle.Inset);
        _currentBarTemplate = current.Padding(10).Widget<MenuClanMemberBar>().Hidden();

        _previousWeekListRoot = body.Column().Grow();
        // The 0 fills the placeholder until SetupPreviousWeek puts in the real sum.
        _previousWeekTotalText = _previousWeekListRoot.Heading().Show(ClanText("last_week_total"), 0);
        _previousWeekListRoot.ScrollList(out var previous, 6, PanelStyle.Inset);
        _previousBarTemplate = previous.Padding(10).Widget<MenuClanMemberBar>().Hidden();
        _noPreviousWinsNote = previous.EmptyNote(ClanText("no_wins"), "icon_swords");

        _infoRoot = body.Panel(PanelStyle.Inset, Theme.GapLarge).Grow();
        _infoRoot.Image("icon_chest_open", 200);
        _infoRoot.Body(UI_CLAN_TOTALIZER_RULES);
    }

    public void Setup(string clanDbKey)
    {
        _displayedClanDbKey = clanDbKey;
        this.Send(
            Calls.GetClanChestInfo(new ClanChestInfoRequest { ClanKey = clanDbKey }),
            show: Show,
            refused: reply =>
            {
                // Just a missing clan is handled here, with a message and by closing. False leaves
                // other errors to the caller.
                if (reply.Error.Error != Error.ClanNotFound)
                    return false;
                Notify("ui:clan_not_found_title", "ui:clan_not_found_message");
                Close();
                return true;
            }
        );
    }

    public void SetTab(ClanTab tab)
    {
        // SetTab also runs from the tabs' own Changed event. The check avoids selecting a tab that
        // is selected already.
        if (_tabs.Selected != (int)tab)
            _tabs.Select((int)tab);
        _currentScrollRect.SetShown(tab == ClanTab.Progress);
        _previousWeekListRoot.SetShown(tab == ClanTab.LastWeek);
        _infoRoot.SetShown(tab == ClanTab.Info);
        // The widget shows the current state of the chest, so it is hidden next to last week's
        // numbers.
        _clanTotalizerChest.SetShown(tab != ClanTab.LastWeek);
    }

    public void SetupCurrentWeek(ClanChestInfoResponse reply)
    {
        // An empty clan stands in when the reply has none, so the bars still get an object.
        var clan = reply.PlayerClanInfo?.ClanInfo ?? new();
        _currentWeekClanMemberBars.ShowRows(
            _currentBarTemplate,
            Enumerable.Range(0, reply.PlayerNames.Count),
            (bar, i) =>
            {
                bar.Setup(
                    reply.PlayerNames[i],
                    clan,
                    reply.PlayerWins[i],
                    reply.PlayerDbKeys[i],
                    reply.PlayerRoles[i],
                    reply.RoleOfPlayer,
                    showWins: true
                );
                bar.SetLastLogin(reply.PlayerLastLoginTimeUnix[i]);
                bar.SetPlayerIconAndFrame(reply.PlayerIcons[i], reply.PlayerIconFrames[i]);
            }
        );
        // Take keeps a bar beyond this reply's members, should the list hold one, out of the
        // ranking. More wins come first, and equal wins are ordered by role: with 5, 8 and 8 wins,
        // the two eights lead, the higher role first.
        _currentWeekClanMemberBars
            .Take(reply.PlayerNames.Count)
            .OrderByDescending(static bar => bar.WinCount)
            .ThenByDescending(static bar => bar.Role)
            .Rank();
    }

    public void SetupPreviousWeek(ClanChestInfoResponse reply)
    {
        // Zip stops at the shorter list, so three names with two win counts give two rows.
        var members = reply.PreviousNames.Zip(reply.PreviousWins, static (name, wins) => (Name: name, Wins: wins)).ToList();
        _previousWeekClanMemberBars.ShowRows(
            _previousBarTemplate,
            members,
            static (bar, member) => bar.SetupSimple(member.Name, member.Wins)
        );
        _previousWeekClanMemberBars.Take(members.Count).OrderByDescending(static bar => bar.WinCount).Rank();
        // Sums the paired rows, so the total agrees with the list: wins of 4, 0 and 7 show 11.
        _previousWeekTotalText.SetArguments(members.Sum(static member => member.Wins));
        _noPreviousWinsNote.SetShown(members.Count == 0);
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        // This modal is what the button would open.
        _clanTotalizerChest.HideInfoButton();
        _tabs.Changed.Add(index => SetTab((ClanTab)index));
        // Build leaves all three views shown, so the selected tab has to be applied once by hand.
        SetTab((ClanTab)_tabs.Selected);
        _observedPlayer = LocalPlayer;
        _observedPlayer.PlayerClanInfoChangedEvent += OnPlayerClanInfoRefreshed;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Uses the remembered player, not LocalPlayer, which may be another object by now.
        _observedPlayer?.PlayerClanInfoChangedEvent -= OnPlayerClanInfoRefreshed;
    }

    // The old rows stay until the reply replaces them, which keeps the list's scroll position.
    private void OnPlayerClanInfoRefreshed()
    {
        // Another clan's chest is not affected by the player's own clan data, so it is not
        // requested again.
        if (!IsClosing && LocalPlayer.ClanInfo?.ClanDbKey == _displayedClanDbKey)
            Setup(_displayedClanDbKey);
    }

    private void Show(ClanChestInfoResponse reply)
    {
        // The reply may arrive while the modal is on its way out; nothing is filled or reported
        // then.
        if (IsClosing)
            return;
        // Checked before anything is filled, because the numbers are not final during tallying. A
        // reply without chest info passes the check, and the chest widget then ignores the null.
        if (reply.PlayerClanInfo?.ChestInfo?.TallyingInProgress == true)
        {
            Close();
            Notify("ui:clan_tallying_title", "ui:clan_tallying_message");
            return;
        }
        SetupCurrentWeek(reply);
        SetupPreviousWeek(reply);
        _clanTotalizerChest.Setup(reply.PlayerClanInfo?.ChestInfo);
        _clanNameText.Text = reply.PlayerClanInfo?.ClanInfo?.Name ?? "";
        _bannerImage.ShowBanner(reply.PlayerClanInfo?.ClanInfo?.BannerIcon ?? "");
    }
}
