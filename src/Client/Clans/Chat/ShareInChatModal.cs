/*
 * Lets the player pick a saved loadout or an arena match and asks the server to post it to the
 * clan chat. Setup requests the match history, fills the loadout list at once from LocalPlayer and
 * opens on the loadouts; the matches follow when the reply arrives. Each entry's share button
 * sends its own request. Success informs the caller through the action given to
 * SetOnShareSuccessAction and closes the modal, while a refusal goes through OnRefused first.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>Posts one of the player's saved loadouts or recent arena matches into the clan chat.</summary>
public class ShareInChatModal : Modal, ITemplate
{
    private UiTabs _tabs = null!;
    private UiRect _loadoutsParent = null!;
    private RoutingScrollRect _loadoutScroll = null!;
    private UiRect _noLoadoutsFoundText = null!;
    private RoutingScrollRect _playbacksScroll = null!;
    private ArenaHistoryMatchBar _playbackTemplate = null!;
    private UiRect _noMatchesFoundText = null!;
    private Action? _onShareSuccessAction;

    public static ShareInChatModal Open() => OpenModal<ShareInChatModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_SHARE, 920, tone: Tone.Blue);
        _tabs = body.Tabs(ClanText("loadouts"), ClanText("matches"));
        _tabs.Changed.Add(ShowTab);
        _loadoutScroll = body.ScrollList(out _loadoutsParent, style: PanelStyle.Inset);
        // Starts visible, unlike the note for matches. SetupLoadouts hides it at the first loadout
        // that can be shared.
        _noLoadoutsFoundText = _loadoutsParent.EmptyNote(ClanText("no_loadouts"), "icon_cards");
        _playbacksScroll = body.ScrollList(out var matches, style: PanelStyle.Inset);
        // Stays hidden and serves as the pattern that SetupPlaybacks copies for each match.
        _playbackTemplate = matches.Widget<ArenaHistoryMatchBar>().Hidden();
        _noMatchesFoundText = matches.EmptyNote(ClanText("no_matches"), "icon_swords").Hidden();
    }

    /// <summary>
    /// Meant to be called once for each opened modal: both lists are added to, not cleared.
    /// </summary>
    public void Setup()
    {
        this.Send(
            Calls.GetArenaMatchHistory(new PlayerArenaHistoryRequest { PlayerId = LocalPlayer.PlayerId, ServerTagMustMatch = true }),
            show: reply => SetupPlaybacks(reply.Matches)
        );
        SetupLoadouts();
        SetLoadoutsTab();
    }

    public void SetOnShareSuccessAction(Action? action) => _onShareSuccessAction = action;

    public void SetLoadoutsTab() => SelectTab(0);

    public void SetPlaybacksTab() => SelectTab(1);

    /// <summary>
    /// A refusal is tried in two steps. OnRefused closes the modal and handles a cool-down that is
    /// still running; if it returns false, the switch has a message for two more errors. Any other
    /// error makes the handler return false.
    /// </summary>
    public void OnPlaybackShareClick(string matchId) =>
        this.Send(
            Calls.SharePlayback(new SharePlaybackRequest { MatchId = matchId }),
            apply: reply => OnShared(reply.Error),
            show: _ => Close(),
            refused: reply =>
                OnRefused(reply.Error)
                || reply.Error.Error switch
                {
                    Error.ServerTagMismatch => Notify("msg:incomp_version", "msg:replay_too_old"),
                    Error.PlaybackNotFound => Notify("ui:error", "msg:playback_not_found"),
                    _ => null,
                }
                    is not null
        );

    public void OnLoadoutShareClick(SavedLoadout.Types.SavedLoadoutSlot slotIndex)
    {
        // A player who is no longer in a clan has no chat to post to, so the press does nothing.
        if (LocalPlayer.IsClanMember)
            this.Send(
                Calls.ShareLoadout(new ShareLoadoutRequest { SlotToShare = slotIndex }),
                apply: reply => OnShared(reply.Error),
                show: _ => Close(),
                refused: reply => OnRefused(reply.Error)
            );
    }

    public override void OnBackPressed() => OnClosePressed();

    private void SelectTab(int index)
    {
        _tabs.Select(index);
        // Called directly, so the visible list fits the chosen tab without relying on Changed
        // being raised by a selection from code.
        ShowTab(index);
    }

    private void ShowTab(int index)
    {
        _loadoutScroll.SetShown(index == 0);
        _playbacksScroll.SetShown(index == 1);
    }

    private void SetupLoadouts()
    {
        // The index counts skipped loadouts too, because it is sent as the slot number. If slot 0
        // is empty and slot 1 is filled, the single entry shown still shares slot 1.
        foreach (var (index, loadout) in LocalPlayer.SavedLoadouts.Index())
        {
            // A loadout without heroes or without spells is incomplete and is not offered.
            if (loadout.Heroes.Count == 0 || loadout.Spells.Count == 0)
                continue;
            _noLoadoutsFoundText.SetShown(false);
            var entry = Objects.Build(
                $"Loadout {index}",
                _loadoutsParent,
                root =>
                {
                    root.Rect.AsColumn(4).Backed(PanelStyle.Paper).Padding(10, 10, 10, 14).Widget<LoadoutView>();
                    root.Rect.Button(
                        ButtonRole.Confirm,
                        UI_SHARE,
                        () => OnLoadoutShareClick((SavedLoadout.Types.SavedLoadoutSlot)index),
                        ButtonSize.Small,
                        "icon_share"
                    );
                }
            );
            entry.GetInChildren<LoadoutView>(true)!.Setup(loadout);
        }
    }

    private void SetupPlaybacks(IList<MatchViewResult> matches)
    {
        // Decided when the reply is in, so "no matches" does not show while the history is still
        // loading.
        _noMatchesFoundText.SetShown(matches.Count == 0);
        // Newest first; the copies are added under the template's parent in this order.
        foreach (var match in matches.OrderByDescending(static match => match.Timestamp))
        {
            var bar = Instantiate(_playbackTemplate, _playbackTemplate.Transform.Parent);
            // A copy of the hidden template is hidden as well and has to be shown.
            bar.SetShown(true);
            bar.Setup(match, LocalPlayer.PlayerId!);
            bar.ViewPlaybackButton.SetShown(false);
            bar.SetOnShareClicked(() => OnPlaybackShareClick(match.MatchId));
        }
    }

    /// <summary>Only an explicit OK starts the cool-down. It does so even if the modal has been closed meanwhile.</summary>
    private void OnShared(ResponseError? outcome)
    {
        if (outcome is not null)
            _onShareSuccessAction?.Invoke();
    }

    /// <summary>
    /// Closes the modal whatever the error is. Returns true just for a running cool-down, which it
    /// reports without a number of seconds, and false to let the caller deal with the rest.
    /// </summary>
    private bool OnRefused(ResponseError error)
    {
        Close();
        if (error.Error != Error.TimerNotReady)
            return false;
        ZQFloatingTextManager.ShowToastText("share_chat", MSG_SHARE_WAIT_NOTIME);
        return true;
    }
}
