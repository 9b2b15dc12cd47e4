/*
 * Asks the server for one level, and on success updates the player and queues the modal, the
 * chests, a download step and a new instance of this action. The chain ends when OnStart finds
 * that CanLevelUp is false and sends nothing. OnTick returns true while the response is pending,
 * and false once this action is over.
 */
using Brightoak.UI;
using Proto.Api.Session;
using Session;

/// <summary>Levels the player up as often as the experience allows, with one modal and its chests for each level.</summary>
public sealed class GameActionPlayerLevelUpAll : GameActionBase
{
    private const string Reason = "Player level up response";

    private ApiCall<PlayerLevelUpRequest, PlayerLevelUpResponse>? _request;

    public override void OnStart()
    {
        var player = Init.Instance.Player;
        if (!player.MetaGame.CanLevelUp())
            return;
        _request = player.SessionClient.PlayerLevelUp(new PlayerLevelUpRequest { CurrentLevel = player.Inventory.Player.Level });
        QueueFront(GameActionWaitForServer.New(_request));
    }

    public override bool OnTick()
    {
        // _request is still null when OnStart sent nothing, so the action then ends at its first
        // tick.
        if (_request is null || _request.Error == Session.Error.Aborted || _request.State == State.Failed)
            return false;
        if (_request.State != State.Success)
            return true;
        if (!this.HoldForError(_request))
            Present(_request.Response!);
        return false;
    }

    private void Present(PlayerLevelUpResponse response)
    {
        var player = Init.Instance.Player;
        Init.Analytics.PlayerLevelUp(response.NewInventory.Player.Level);
        // The next instance asks CanLevelUp about this same player, so the new state has to be in
        // place before it starts.
        player.UpdateInventoryByServer(response.NewInventory, Reason);
        if (response.AppConfiguration is not null)
            player.AppConfiguration = response.AppConfiguration;
        player.UpdateProgressByServer(response.NewProgress, Reason);

        var last = QueueAfter(new GameActionWaitForModal(PlayerLevelUpModal.Open(response.NewLevel, response.Prize, response.Chests)));
        // Moving last along puts each chest behind the one before it, in the order of the
        // response.
        foreach (var chest in response.Chests)
            last = QueueAfter(new GameActionOpenChest(chest), last);
        // Both go directly after the same step, so the download checks run only after the last level.
        QueueAfter(new GameActionDownloadAssetBundle(GameActionDownloadAssetBundle.EReason.PlayerLevelUp), last);
        QueueAfter(new GameActionPlayerLevelUpAll(), last);
    }
}
