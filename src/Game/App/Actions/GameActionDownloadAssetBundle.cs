/// <summary>Restarts the game when the extra art has just become necessary and is missing, so that the Start scene downloads it.</summary>
public sealed class GameActionDownloadAssetBundle(GameActionDownloadAssetBundle.EReason reason) : GameActionBase
{
    public enum EReason
    {
        PlayerLevelUp = 0,
        CompletedArea = 1,
    }

    public override void OnStart()
    {
        var init = Init.Instance;
        var level = init.Player.Inventory.Player.Level;
        var needExtraDownload = reason switch
        {
            EReason.CompletedArea => level < Init.PLAYER_LEVEL_THRESHOLD,
            EReason.PlayerLevelUp => level == Init.PLAYER_LEVEL_THRESHOLD && !init.HasCompletedThresholdArea,
            _ => false,
        };
        if (!needExtraDownload)
            return;
        var size = Assets.DownloadSize(init.GetAssetsLabelsToDownload());
        size.FinishNow();
        Log.Init.Log($"Player Level Up : AssetBundle size to Download = {size.Result}");
        if (size.Result > 0)
            Queue(new GameActionCallback(static _ => Init.RestartGame(false)));
    }

    public override bool OnTick() => false;
}
