/*
 * Lists a player's arena matches in a modal and can replay them. After Open the caller must call
 * Setup, which requests the history; Populate turns the reply into one ArenaHistoryMatchBar per
 * row. A press on a row's view button requests the playback and passes its address to the client
 * interface. Playback and share requests both leave their refusals to Explain.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;

/// <summary>A player's recent arena matches, newest first. One's own can be watched again.</summary>
public class ArenaHistoryModal : Modal, ITemplate
{
    private readonly List<ArenaHistoryMatchBar> _bars = [];
    private UiRect _noMatchesFoundText = null!;
    private ArenaHistoryMatchBar _matchBarTemplate = null!;
    /// <summary>
    /// The player whose history is shown. Setup stores it before sending, because Populate and
    /// OnClick read it once replies and presses arrive.
    /// </summary>
    private string _playerId = "";

    private static Player Player => Init.Instance.Player;

    public static ArenaHistoryModal Open() => OpenModal<ArenaHistoryModal>();

    public void Build(UiRect root)
    {
        Frame(UI_ARENA_HISTORY_TITLE, width: 730)
            .Padding(28, 84, 28, 32)
            .ScrollList(out var list, style: PanelStyle.Inset)
            .FitContent(1000)
            .MinHeight(320);
        _noMatchesFoundText = list.EmptyNote(UI_NO_MATCHES_FOUND, "icon_swords").Hidden();
        _matchBarTemplate = list.Widget<ArenaHistoryMatchBar>().Hidden();
    }

    public void Setup(string playerId, bool allowWatching)
    {
        _playerId = playerId;
        this.Send(
            Player.SessionClient.GetArenaMatchHistory(new PlayerArenaHistoryRequest { PlayerId = playerId }),
            show: reply => Populate(reply.Matches, reply.PlayableMatches, allowWatching)
        );
    }

    public override void OnBackPressed() => Close();

    private void Populate(IList<MatchViewResult> matches, IList<bool> playableMatches, bool allowWatching)
    {
        _noMatchesFoundText.SetShown(matches.Count == 0);
        // The caller's permission is not enough: the history must also belong to the local player,
        // so another player's list has no view buttons.
        var canWatch = allowWatching && _playerId == Player.PlayerId;
        // Zip pairs matches and flags by position and stops at the shorter list: five matches with
        // four flags give four rows. Sorting comes after pairing, or the flags would end up on the
        // wrong matches.
        _bars.ShowRows(
            _matchBarTemplate,
            matches.Zip(playableMatches).OrderByDescending(static pair => pair.First.Timestamp),
            (bar, pair) =>
            {
                var (match, isPlayable) = pair;
                bar.Setup(match, _playerId);
                bar.ShareButton.SetShown(false);
                bar.ViewPlaybackButton.SetShown(canWatch && isPlayable);
                bar.SetOnViewClicked(() => OnClick(match));
                bar.SetOnShareClicked(() => OnShareClick(match.MatchId));
            }
        );
    }

    /// <summary>
    /// The seat to watch from is that of _playerId in this match, so the replay follows the player
    /// whose history is open.
    /// </summary>
    private void OnClick(MatchViewResult match) =>
        this.Send(
            Player.SessionClient.GetPlayback(new GetPlaybackRequest { MatchId = match.MatchId }),
            apply: reply =>
            {
                // Here success is an error record that says OK. A reply without one plays nothing.
                if (reply is { Error: not null, Playback: { } playback })
                    Init.ClientInterface.ShowPlayback(
                        new() { Uri = playback.PlaybackStreamUrl, ClientIndexToWatch = (ClientId)match.SeatOf(_playerId) }
                    );
            },
            refused: static reply => Explain(reply.Error),
            done: Close
        );

    private void OnShareClick(string matchId) =>
        this.Send(
            Player.SessionClient.SharePlayback(new SharePlaybackRequest { MatchId = matchId }),
            refused: static reply => Explain(reply.Error),
            done: Close
        );

    /// <summary>Says why there is no replay, if that is the reason of the refusal.</summary>
    internal static bool Explain(ResponseError error)
    {
        // Only these two errors open a message box. For others the result is false and nothing has
        // been shown, which tells the caller that the refusal is still unexplained.
        if (error.Error == Error.PlaybackNotFound)
            MessageBoxSmallModal.Open().SetLocalizedTitle(UI_ERROR).SetLocalizedMessage(MSG_PLAYBACK_NOT_FOUND);
        else if (error.Error == Error.ServerTagMismatch)
            MessageBoxSmallModal.Open().SetLocalizedTitle(MSG_INCOMP_VERSION).SetLocalizedMessage(MSG_REPLAY_TOO_OLD);
        else
            return false;
        return true;
    }
}
