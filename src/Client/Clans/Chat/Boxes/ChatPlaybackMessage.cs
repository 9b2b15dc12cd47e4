using Brightoak.UI;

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
        _arenaHistoryMatchBar.ViewPlaybackButton.Interactable = message.PlaybackUrl != "";
        _pendingResize = true;
        return this;
    }

    public void OnClick()
    {
        if (_message.PlaybackUrl == "" || Init.Instance.IsLoadingScene())
            return;
        _arenaHistoryMatchBar.ViewPlaybackButton.Interactable = false;
        Init.Instance.GameActions.Queue(
            new GameActionShowPlayback(
                new Init.PlaybackStartArgs { Uri = _message.PlaybackUrl, ClientIndexToWatch = (ClientId)_message.SharingPlayerIndex }
            )
        );
        Init.Instance.GameActions.Start(true);
    }

    protected override void OnPlayerChanged(ChatPlayerInfo newInfo)
    {
        _message.Result.Players.First(player => player.PlayerId == newInfo.id).DisplayName = newInfo.displayName;
        _arenaHistoryMatchBar.SetupChatMessage(_message.Result, _message.SharingPlayerName);
    }
}
