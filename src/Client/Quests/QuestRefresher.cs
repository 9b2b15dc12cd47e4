namespace Brightoak.UI;

/// <summary>Asks the server for new quests, once for each refresh time: a reply that doesn't move the time must not bring the next request.</summary>
internal sealed class QuestRefresher
{
    private long _requestedTime;
    private bool _isWaiting;

    public void AllowRetry() => _requestedTime = 0;

    public void Request(Component screen, long refreshTime, Action onRefreshed)
    {
        if (_isWaiting || refreshTime == _requestedTime)
            return;

        _isWaiting = true;
        _requestedTime = refreshTime;
        var player = Init.Instance.Player;
        screen.Send(
            player.SessionClient.RefreshQuests(new()),
            apply: reply =>
            {
                if (reply.NewInventory is not null)
                    player.UpdateInventoryByServer(reply.NewInventory, "Refresh quests resp.");
            },
            show: _ => onRefreshed(),
            done: () => _isWaiting = false
        );
    }
}
