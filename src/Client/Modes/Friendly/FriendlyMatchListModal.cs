using Brightoak.UI;
using Proto.Api.Session;
using static LocalizationEntries;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

/// <summary>The friendly matches that other members of the clan have opened.</summary>
public class FriendlyMatchListModal : Modal, ITemplate
{
    private readonly List<FriendlyMatchBar> _bars = [];
    private List<FriendlyMatchData> _activeMatches = [];
    private FriendlyMatchBar _friendlyMatchBar = null!;
    private ScalingButton _autoJoinMatchButton = null!;
    private UiRect _noMatchesText = null!;
    private MatchType _matchType;

    public static FriendlyMatchListModal Open() => OpenModal<FriendlyMatchListModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_FRIENDLY_MATCH_LIST_TITLE, 700, tone: Tone.Blue);
        body.ScrollList(out var list, style: PanelStyle.Inset);
        _noMatchesText = list.EmptyNote(MSG_NO_FRIENDLY_BATTLE_AVAILABLE, "icon_swords").Hidden();
        _friendlyMatchBar = list.Widget<FriendlyMatchBar>().Hidden();
        var buttons = body.Row();
        buttons.IconButton("icon_refresh", size: 92, onClick: Refresh);
        _autoJoinMatchButton = buttons.Button(ButtonRole.Confirm, UI_FRIENDLY_AUTO_JOIN, OnAutoJoin).Width(240);
        buttons.Button(ButtonRole.Primary, UI_FRIENDLY_CREATE, OnCreate).Width(240);
    }

    public void Setup(MatchType matchType)
    {
        _matchType = matchType;
        Refresh();
    }

    public void Refresh() =>
        this.Send(
            Init.Instance.Player.SessionClient.GetFriendlyMatches(new GetFriendlyMatchesRequest { MatchType = _matchType }),
            show: Fill
        );

    public override void OnBackPressed() => Close();

    private void Fill(GetFriendlyMatchesResponse reply)
    {
        _activeMatches =
        [
            .. reply.Matches.Where(static match =>
                match is { Cookie.SignedData.OwnerGameplayConfig: not null, PlayerInfo: { } owner }
                && owner.PlayerId != Init.Instance.Player.PlayerId
            ),
        ];
        _bars.ShowRows(
            _friendlyMatchBar,
            _activeMatches,
            (bar, match) =>
            {
                bar.Setup(match);
                bar.SetOnJoinButtonClicked(() => OnJoin(match));
            }
        );
        _autoJoinMatchButton.SetAvailable(_activeMatches.Count > 0);
        _noMatchesText.SetShown(_activeMatches.Count == 0);
    }

    private void OnCreate()
    {
        FriendlyMatchSetupModal.Open().Setup(_matchType);
        Close();
    }

    private void OnAutoJoin()
    {
        if (_activeMatches.Count > 0)
            OnJoin(_activeMatches[Rng.Range(0, _activeMatches.Count)]);
    }

    private void OnJoin(FriendlyMatchData matchData)
    {
        Init.Instance.GameModeList.TriggerStartFlow(
            true,
            new GameModeClientFlow
            {
                // A copy, because the cookie goes back to the server with its signature.
                GameplayConfig = matchData.Cookie.SignedData.OwnerGameplayConfig.Clone(),
                Pvp = new()
                {
                    MatchType = MatchType.ClanFriendly,
                    FriendlyMatchParams = new() { Cookie = matchData.Cookie, OwnerPlayerId = matchData.PlayerInfo.PlayerId },
                },
            }
        );
        Close();
    }
}
