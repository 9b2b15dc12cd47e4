/*
 * Shows a shared arena match with a button to watch it. Setup registers the match's players for
 * renames and fills an ArenaHistoryMatchBar. A click asks the server for the playback; if it
 * agrees, Play queues and starts the action that shows the recording, and if it refuses, the error
 * is explained to the player.
 */
using Brightoak.UI;
using Proto.Api.Session;
using static ClanScreens;

/// <summary>A shared arena match, which can be watched.</summary>
public class ChatPlaybackMessage : ChatMessage, ITemplate
{
    private ArenaHistoryMatchBar _arenaHistoryMatchBar = null!;
    private Proto.Plinx.ChatPlaybackMessage _message = new();

    public override float SpacingY => 20;

    public void Build(UiRect root) => _arenaHistoryMatchBar = root.AsColumn().Width(BoxWidth).At(Anchor.Top).Widget<ArenaHistoryMatchBar>();

    public ChatPlaybackMessage Setup(Proto.Plinx.ChatPlaybackMessage message)
    {
        _message = message;
        Describe(
            message.Result.Players.Select(static player => new ChatPlayerInfo(
                player.PlayerId,
                player.DisplayName,
                player.PlayerIcon,
                player.PlayerIconFrame
            ))
        );
        _arenaHistoryMatchBar.SetupChatMessage(message.Result, message.SharingPlayerName);
        _arenaHistoryMatchBar.SetOnViewClicked(OnClick);
        // The bar's size can depend on the match, so the height is measured again on the next
        // update.
        _pendingResize = true;
        return this;
    }

    /// <summary>The server is asked first, because it may have deleted the recording since the message came.</summary>
    public void OnClick()
    {
        // Ignores clicks while a scene is loading, so that no playback is requested in the middle
        // of a change of scene.
        if (Init.Instance.IsLoadingScene())
            return;
        // The reply serves only as permission; the address and the player to watch come from the
        // chat message.
        this.Send(
            LocalPlayer.SessionClient.GetPlayback(new GetPlaybackRequest { MatchId = _message.Result.MatchId }),
            apply: _ => Play(),
            refused: static reply => ArenaHistoryModal.Explain(reply.Error)
        );
    }

    protected override void OnPlayerChanged(ChatPlayerInfo newInfo)
    {
        // First finds a match because PatchPlayer passes on only players given to Describe, and
        // Setup took those from this same list.
        _message.Result.Players.First(player => player.PlayerId == newInfo.id).DisplayName = newInfo.displayName;
        _arenaHistoryMatchBar.SetupChatMessage(_message.Result, _message.SharingPlayerName);
    }

    private void Play()
    {
        _arenaHistoryMatchBar.ViewPlaybackButton.Interactable = false;
        Init.Instance.GameActions.Queue(
            new GameActionShowPlayback(
                new Init.PlaybackStartArgs { Uri = _message.PlaybackUrl, ClientIndexToWatch = (ClientId)_message.SharingPlayerIndex }
            )
        );
        // Comes after Queue, so that the playback action is already waiting when the queue starts.
        Init.Instance.GameActions.Start(true);
    }
}
