using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Proto.Player;
using Proto.Player.Progress;
using Session;

// From the end of a battle to its result. End flows only queue actions; the level starts the sequencer.
public abstract partial class GameModeDescriptor
{
    protected const string SpecialEventAnalyticsId = "special_event";

    /// <summary>Where the player waits for a battle's result.</summary>
    protected enum Ending
    {
        /// <summary>In the battle scene, from which a result scene follows.</summary>
        ResultScene,

        /// <summary>In the menu, over which the result modals open.</summary>
        MenuReturn,
    }

    protected static string CurrentMatchId => ClientLevelScene.FindCurrentClientScene()?.MatchId ?? "";

    /// <summary>The local player's result on the battle server that runs in this process.</summary>
    protected static GameResult? LocalResult =>
        ClientLevelScene.FindCurrentClientScene()?.LocalPlayer is { } player
            ? ServerLevelScene.Instance?.GetCachedGameResult(player.Team)
            : null;

    public virtual void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) { }

    public virtual void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        Actions.Queue(new GameActionPopSceneStackAndLoad());

    public bool CalcDidWin(GameModeBase gameModeInstance, GameOverProperties? gameOverProperties) =>
        gameModeInstance.LevelGo.ClientLevelScene?.LateJoinSafetyTestFailed() == false
        && IsLocalTeamWinner(gameModeInstance, gameOverProperties);

    public void ReportAnalyticsForDevMode(
        GameModeClientFlow? flow,
        GameModeBase gameModeInstance,
        GameOverProperties? gameOverProperties,
        string modeId
    )
    {
        gameModeInstance.GatherAnalytics(
            flow,
            modeId,
            IsLocalTeamWinner(gameModeInstance, gameOverProperties),
            ReasonOf(gameOverProperties)
        );
        flow?.ReportAnalytics();
    }

    protected static bool IsLocalTeamWinner(GameModeBase gameMode, GameOverProperties? gameOver) =>
        gameOver is not null
        && gameMode.LevelGo.ClientLevelScene?.LocalPlayer is { } player
        && CombatMaths.IsTeamInMask(player.Team, gameOver.WinningTeam);

    protected static GameOverProperties.ReasonType ReasonOf(GameOverProperties? gameOver) =>
        gameOver?.Reason ?? GameOverProperties.ReasonType.Unknown;

    /// <summary>Stashes the battle's analytics in the flow and returns whether the local player won.</summary>
    protected bool GatherOutcome(GameModeClientFlow? flow, GameModeBase gameMode, GameOverProperties? gameOver, string analyticsModeId)
    {
        var didWin = CalcDidWin(gameMode, gameOver);
        gameMode.GatherAnalytics(flow, analyticsModeId, didWin, ReasonOf(gameOver));
        return didWin;
    }

    /// <summary>Queues the wait for an end call. An error reply is reported and leaves the player in the menu.</summary>
    protected static void QueueEndCall<TRequest, TResponse>(
        Ending ending,
        ApiCall<TRequest, TResponse> call,
        Action<TResponse, GameActionBase> onAccepted
    )
        where TRequest : IMessage
        where TResponse : class, IMessage, new()
    {
        if (ending == Ending.MenuReturn)
            Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        Actions.Queue(
            new GameActionWaitForServer2<TResponse>(
                call,
                action =>
                {
                    if (ServerCall.ErrorOf(call.Response) is { } error)
                        AbandonEnd(ending, action, ErrorBroker.ReportServerError(error, call));
                    else
                        onAccepted(call.Response, action);
                },
                action => AbandonEnd(ending, action, null)
            )
        );
    }

    /// <summary>Queues the fetch of a result that a remote battle server has reported. A result without a reward is an error.</summary>
    protected void QueuePendingResult(Ending ending, string matchId, Action<PendingGameResultResponse, GameActionBase> onComplete) =>
        QueueEndCall(
            ending,
            FetchPendingResult(matchId),
            (reply, action) => HandleRequestGameResultSuccess(ending, reply, action, onComplete)
        );

    /// <summary>The same for a battle of an event, whose result the menu shows.</summary>
    protected void QueuePendingEventResult(GameModeClientFlow? flow, string reason, Action<GameActionBase, GameResult> show) =>
        QueuePendingResult(
            Ending.MenuReturn,
            CurrentMatchId,
            (reply, action) =>
            {
                InstallEventResult(flow, reply.SpecialEventProgress, reply.NewInventory, reason);
                show(action, reply.Result);
            }
        );

    protected static void InstallEventResult(
        GameModeClientFlow? flow,
        SpecialEventProgress.Types.SpecialEvent? progress,
        Inventory? inventory,
        string reason
    )
    {
        flow?.ReportAnalytics();
        Player.UpdateInventoryByServer(inventory, reason);
        Player.UpdateSingleEventProgressByServer(progress, reason);
    }

    protected ApiCall<PendingGameResultRequest, PendingGameResultResponse> FetchPendingResult(string matchId) =>
        Server.ConsumePendingGameResult(new PendingGameResultRequest { GameMode = GetGameModeId(), MatchId = matchId });

    protected static void ReportMissingRewards(Ending ending, GameActionBase action) =>
        AbandonEnd(ending, action, ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IncompleteResponse, "rewards are null"));

    protected static void QueueResultScene(GameModeClientFlow? flow, string matchId, bool didWin, bool coop) =>
        Actions.Queue(
            new GameActionCallback(_ =>
            {
                Init.Instance.PopSceneStack();
                if (didWin)
                    Init.ClientInterface.OpenLevelCompletedScene(flow, matchId);
                else
                    Init.ClientInterface.OpenLevelFailedScene(coop, flow);
            })
        );

    protected static GameActionBase ShowResultModal(GameResult result) =>
        new GameActionCreateModal(() => Init.ClientInterface.ShowBattleResultModal(result), true);

    /// <summary>Asks for a rating directly after <paramref name="previous"/>, if the player won and is due to be asked.</summary>
    protected static void AskForRatingAfter(GameActionBase previous, GameResult result, GameModeClientFlow? flow, string matchId)
    {
        if (result.DidWin && Init.ClientInterface.RateTheGameModalShouldOpen())
            previous.QueueAfter(new GameActionCreateModal(() => Init.ClientInterface.ShowRateTheGameModal(flow, matchId), true));
    }

    /// <summary>Notes a map level's rewards and unlocks for the screens that follow. Call it before the new progress is applied.</summary>
    /// <returns>Whether the level had been completed before at this difficulty.</returns>
    protected static bool RecordLevelResult(GameResult result, Proto.Shop.ProductPlacementResult? placements)
    {
        Player.Pending.PlacementsToShow.Add(placements?.Placements);
        var level = result.CampaignParams ?? new();
        var wasCompleted = Player.MetaGame.IsLevelDifficultyCompleted(level.LevelRef, level.LevelDifficulty, result.GameModeContext);
        Init.Analytics.FinishedPlayingLevel(level.LevelRef, level.LevelDifficulty, result.DidWin, !wasCompleted);

        var rewards = result.DidWin ? result.Reward?.CampaignRewards : null;
        if (rewards?.ChestWon is { } chest)
            Player.Pending.Chests.Add(chest);
        else if (rewards?.PrizeWon is { } prize)
            Player.Pending.Prizes.Add(prize);
        Player.UpdateCampaignNewUnlocks(result);
        return wasCompleted;
    }

    private static void HandleRequestGameResultSuccess(
        Ending ending,
        PendingGameResultResponse reply,
        GameActionBase action,
        Action<PendingGameResultResponse, GameActionBase> onComplete
    )
    {
        if (reply.Result?.Reward is null)
            ReportMissingRewards(ending, action);
        else
            onComplete(reply, action);
    }

    private static void AbandonEnd(Ending ending, GameActionBase action, Modal? errorModal)
    {
        var last = ending == Ending.ResultScene ? action.QueueAfter(new GameActionPopSceneStackAndLoad()) : action;
        last.QueueAfter(new GameActionWaitForModal(errorModal));
    }
}
