using Proto;

public abstract partial class MultiplayerModeDescriptor
{
    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow) =>
        new GameActionCallback(_ => Start(clientFlow, true));

    public override GameActionBase CreateDevStartAction(GameModeClientFlow flow) =>
        new GameActionCallback(_ =>
            Start(flow, DebugGlobals.DevLaunchMechanism is DevLaunchMechanism.Default or DevLaunchMechanism.ForceRemoteServer)
        );

    /// <summary>Without rewards there is nothing to ask the server: the menu shows who won.</summary>
    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        QueueOutcomeModal(IsLocalTeamWinner(gameModeInstance, gameOverProperties));
    }

    protected void QueueOutcomeModal(bool didWin) =>
        Actions.Queue(ShowResultModal(new GameResult { GameMode = GetGameModeId(), DidWin = didWin }));

    private static void Start(GameModeClientFlow flow, bool findMatch)
    {
        // For a multiplayer mode this only ends a running smoke test; the scene loads with the match's assignment.
        ClientLevelScene.LoadScene(flow, null);
        if (findMatch)
            Init.ClientInterface.NetManagerShowMatchmakingModal(flow);
    }
}
