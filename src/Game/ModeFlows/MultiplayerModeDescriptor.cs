using Proto;
using Proto.Api.Session;
using Session;

/// <summary>The modes in which matched players fight each other on a remote battle server.</summary>
public abstract class MultiplayerModeDescriptor : GameModeDescriptor
{
    private const string AnalyticsModeId = "multiplayer";

    public override bool IsMultiplayerMode() => true;

    public override bool UsesInactivityForfeit() => true;

    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow) =>
        new GameActionCallback(_ => Start(clientFlow, true));

    public override GameActionBase CreateDevStartAction(GameModeClientFlow flow) =>
        new GameActionCallback(_ =>
            Start(flow, DebugGlobals.DevLaunchMechanism is DevLaunchMechanism.Default or DevLaunchMechanism.ForceRemoteServer)
        );

    /// <summary>Without rewards there is nothing to wait for: the menu shows who won. But the battle counts toward quests.</summary>
    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        if (CountsInArena(flow))
            FetchCounts();
        Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        QueueOutcomeModal(IsLocalTeamWinner(gameModeInstance, gameOverProperties));
    }

    protected void QueueOutcomeModal(bool didWin) =>
        Actions.Queue(ShowResultModal(new GameResult { GameMode = GetGameModeId(), DidWin = didWin }));

    /// <summary>The ending that castle conquest and the race share: their matches win trophies and arena keys.</summary>
    /// <param name="reason">For the log of the player model's updates.</param>
    protected void EndRankedMatch(GameModeClientFlow? flow, GameModeBase gameMode, GameOverProperties? gameOver, string reason)
    {
        if (!CountsInArena(flow))
        {
            Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
            return;
        }

        GatherOutcome(flow, gameMode, gameOver, AnalyticsModeId);
        var matchId = CurrentMatchId;
        QueueEndCall(
            Ending.MenuReturn,
            FetchPendingResult(matchId),
            (reply, action) => HandleRequestGameResultSuccess(flow, matchId, reply, action, reason)
        );
    }

    protected void EndRankedDevMatch(GameModeClientFlow? flow, GameModeBase gameMode, GameOverProperties? gameOver)
    {
        base.OnLevelEndedDev(flow, gameMode, gameOver);
        ReportAnalyticsForDevMode(flow, gameMode, gameOver, AnalyticsModeId);
        QueueOutcomeModal(CalcDidWin(gameMode, gameOver));
    }

    protected virtual bool IsComplete(GameResult.Types.Reward reward) => true;

    private static bool CountsInArena(GameModeClientFlow? flow) =>
        flow?.IsObserver != true && flow?.GameplayConfig?.GameModeContext?.ContextType != GameModeContextType.FriendlyArenaMatch;

    private static void Start(GameModeClientFlow flow, bool findMatch)
    {
        // For a multiplayer mode this only ends a running smoke test; the scene loads with the match's assignment.
        ClientLevelScene.LoadScene(flow, null);
        if (findMatch)
            Init.ClientInterface.NetManagerShowMatchmakingModal(flow);
    }

    /// <summary>The server answers once it has booked the match. If it doesn't, the counts come with the next inventory.</summary>
    private void FetchCounts()
    {
        var call = FetchPendingResult(CurrentMatchId);
        call.OnSuccess = static reply =>
        {
            if (reply.Result is null)
                return;
            Player.UpdateInventoryByServer(reply.NewInventory, "Arena practice ended");
            Player.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Arena practice ended");
        };
        call.OnFailure = static _ => OnFailureResult.IgnoreError;
    }

    private void HandleRequestGameResultSuccess(
        GameModeClientFlow? flow,
        string matchId,
        PendingGameResultResponse reply,
        GameActionBase action,
        string reason
    )
    {
        var result = reply.Result;
        Player.Pending.ArenaKeys.Add(result?.Reward?.ArenaKeys ?? 0);
        Player.UpdateInventoryByServer(reply.NewInventory, reason);
        Player.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, reason);
        flow?.ReportAnalytics();

        if (result?.Reward is null || !IsComplete(result.Reward))
            ReportMissingRewards(Ending.MenuReturn, action);
        else
            AskForRatingAfter(action.QueueAfter(ShowResultModal(result)), result, flow, matchId);
    }
}
