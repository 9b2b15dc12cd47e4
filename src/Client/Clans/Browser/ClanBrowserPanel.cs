/*
 * Lists clans and leads to searching and founding one. A refresh is only requested through a
 * static flag; UpdateSubPanel picks it up once the panel is visible and sends the call, whose
 * reply fills the rows. Search results arrive through the same PopulateClanList and replace the
 * list. A separate timer limits how often the refresh button works.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>The clans that a player without one can look at, and the ways to search for or found one.</summary>
public class ClanBrowserPanel : Component, ITemplate
{
    private const float _clanListRefreshDelay = 60;

    /// <summary>
    /// Static, so a request can be made without a panel at hand and waits until one is visible.
    /// </summary>
    private static bool _updateClanList;

    public MenuClanBar MenuClanBarTemplate = null!;

    private readonly List<MenuClanBar> _menuClanBars = [];
    private UiRect _emptyNote = null!;
    private float _forceRefreshTimer;

    static ClanBrowserPanel() => EngineHost.OnReset(static () => _updateClanList = false);

    /// <summary>The list is fetched in the next frame in which a browser is visible.</summary>
    public static void SetClanListUpdatePending() => _updateClanList = true;

    public void Build(UiRect root)
    {
        var body = root.Column().Stretch(16, Theme.TopBarHeight + 112, 16, Theme.BottomBarHeight + 20);
        root.Ribbon(UI_CLANS_TITLE).At(Anchor.Top, 0, -Theme.TopBarHeight);
        var intro = body.PanelRow(PanelStyle.Dark);
        intro.Image("icon_people", 76);
        intro.Body(ClanText("intro")).FontSize(26).Left().Grow();
        body.ScrollList(out var list, Theme.GapSmall, PanelStyle.Dark);
        // Stays hidden and serves as the template for the rows in PopulateClanList.
        MenuClanBarTemplate = list.Widget<MenuClanBar>().Hidden();
        _emptyNote = list.EmptyNote(ClanText("no_clans"), "icon_flag").Hidden();
        var buttons = body.Row();
        buttons.IconButton("icon_refresh", size: 92, onClick: OnRefreshClanListClicked);
        buttons.Button(ButtonRole.Neutral, UI_CLAN_SEARCH, OnFindClanClicked, icon: "icon_search");
        buttons.Button(ButtonRole.Primary, UI_CREATE_CLAN, OnCreateClanClicked).Width(320);
    }

    public void UpdateSubPanel(bool isVisible)
    {
        // Counts down even while the panel is hidden, as long as this method is called.
        if (_forceRefreshTimer > 0)
            _forceRefreshTimer -= Clock.Delta;
        if (_updateClanList && isVisible)
            RefreshClanList();
    }

    public void RefreshClanList()
    {
        // Cleared before sending, so the next frame doesn't send again, while a request made
        // before the reply still leads to another fetch.
        _updateClanList = false;
        this.Send(Calls.GetClanInfoList(new ClanInfoListRequest()), show: reply => PopulateClanList(reply.Clans));
    }

    public void PopulateClanList(IList<ClanShortInfo> clans)
    {
        _menuClanBars.ShowRows(
            MenuClanBarTemplate,
            clans,
            static (bar, clan) =>
                bar.Setup(clan.Name, clan.MemberCount, clan.TrophyCount, clan.BannerIcon, clan.ClanDbKey, clan.ClanType == ClanType.Closed)
        );
        // An empty list shows the note in place of rows.
        _emptyNote.SetShown(clans.Count == 0);
    }

    public void OnCreateClanClicked() => CreateClanModal.Open().Setup(false, null, "");

    public void OnFindClanClicked() => ClanSearchModal.Open().SetOnSearchSuccess(PopulateClanList);

    public void OnRefreshClanListClicked()
    {
        // Compares with 1 because the message shows whole seconds: 59.7 is shown as 59, and at
        // 0.8, which would read 0, the click is accepted.
        if (_forceRefreshTimer >= 1)
        {
            Notify("ui:clan_refresh_title", "ui:clan_refresh_message", (int)_forceRefreshTimer);
            return;
        }
        // Only this button starts the wait; SetClanListUpdatePending called from elsewhere is not
        // held back by it.
        _forceRefreshTimer = _clanListRefreshDelay;
        SetClanListUpdatePending();
    }
}
