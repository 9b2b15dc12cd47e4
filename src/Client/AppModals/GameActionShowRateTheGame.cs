/// <summary>Waits for the main menu, then asks the player to rate the game, unless a tutorial is running by then.</summary>
public sealed class GameActionShowRateTheGame(GameModeClientFlow? flow, string? matchId) : GameActionBase
{
    public override void OnStart() => Log.GameActions.Log("Waiting for main menu to be loaded to show rate the game modal");

    public override bool OnTick()
    {
        if (MainMenuScene.Instance?.IsAsyncInitComplete() != SceneRoot.InitCompleteResult.Ready)
            return true;
        if (!Init.ClientInterface.TutorialInProgress())
            QueueAfter(new GameActionCreateModal(() => RateTheGameModal.Open(flow, matchId), true));
        return false;
    }
}
