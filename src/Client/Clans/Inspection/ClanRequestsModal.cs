/*
 * Lists the open requests to join a clan and answers them one at a time or all at once. Setup
 * fetches the list, and Show then copies a hidden template bar for each applicant and stores that
 * player's key. Each bar sends its own answer and reports back through OnRequestHandled, which
 * strikes the key off, so the stored keys are the requests that still wait for an answer.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>The players who have asked to join the player's closed clan.</summary>
public class ClanRequestsModal : Modal, ITemplate
{
    public UiRect JoinRequestBarRoot = null!;
    public SceneObject NoRequestsAvailableRoot = null!;

    private readonly List<string> _unhandledRequestPlayerKeys = [];
    private JoinClanRequestBar _playerJoinRequestBarTemplate = null!;
    private ScalingButton _acceptAllJoinRequestsButton = null!;
    private ClanShortInfo _clanInfo = new();

    public static ClanRequestsModal Open() => OpenModal<ClanRequestsModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_CLAN_REQUESTS_TITLE, 800, tone: Tone.Blue);
        body.ScrollList(out JoinRequestBarRoot, Theme.GapSmall, PanelStyle.Inset);
        // Stays hidden in the list as the pattern that Show copies, which is why each copy has to
        // be shown explicitly.
        _playerJoinRequestBarTemplate = JoinRequestBarRoot.Widget<JoinClanRequestBar>().Hidden();
        NoRequestsAvailableRoot = JoinRequestBarRoot.EmptyNote(UI_CLAN_NO_REQUESTS, "icon_letter").Hidden().Object;
        _acceptAllJoinRequestsButton = body.Button(ButtonRole.Confirm, ClanText("accept_all"), OnAcceptAllButtonPressed).Hidden();
    }

    public void Setup(ClanShortInfo clanInfo)
    {
        // Kept before the request goes out, since Show reads the clan's key and member count from
        // it.
        _clanInfo = clanInfo;
        this.Send(Calls.GetJoinRequestList(new PlayerJoinRequestListRequest { ClanDbKey = clanInfo.ClanDbKey }), show: Show);
    }

    public void OnAcceptAllButtonPressed()
    {
        if (_unhandledRequestPlayerKeys.Count == 0)
            return;
        // One request carries the keys still open, so applicants already answered through their
        // own bar are not sent again.
        var request = new RequestToJoinClanAnswerRequest
        {
            Accept = true,
            TargetClanKey = _clanInfo.ClanDbKey,
            TargetPlayerKeys = { _unhandledRequestPlayerKeys },
        };
        this.Send(
            Calls.AcceptRejectJoinRequestAnswer(request),
            apply: static reply => LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Accepted all join requests"),
            show: _ => Close()
        );
    }

    public override void OnBackPressed() => OnClosePressed();

    internal void Show(PlayerJoinRequestListResponse reply)
    {
        // Keys and names are parallel lists. Zip stops at the shorter one, so an entry without its
        // partner gets no bar.
        foreach (var (key, name) in reply.PlayerDbKeys.Zip(reply.PlayerNames))
        {
            var bar = Instantiate(_playerJoinRequestBarTemplate, JoinRequestBarRoot);
            bar.SetShown(true);
            bar.Setup(name, key, _clanInfo.ClanDbKey);
            // The loop variable is new in each pass, so each callback strikes off its own player.
            bar.OnAcceptCancelledCallback(() => OnRequestHandled(key));
            _unhandledRequestPlayerKeys.Add(key);
        }
        var count = _unhandledRequestPlayerKeys.Count;
        _acceptAllJoinRequestsButton.SetShown(count > 0 && _clanInfo.MemberCount + count < ClanConfig.MemberCapacity);
        NoRequestsAvailableRoot.SetActive(count == 0);
    }

    private void OnRequestHandled(string playerKey)
    {
        _unhandledRequestPlayerKeys.Remove(playerKey);
        if (_unhandledRequestPlayerKeys.Count == 0)
            _acceptAllJoinRequestsButton.SetShown(false);
    }
}
