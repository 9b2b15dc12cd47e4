/*
 * Ends a ranked match by fetching its result from the server and showing it over the menu.
 * Analytics and match id are taken while the battle scene exists; the reply then updates the
 * player before the result modal is queued. Dev matches make no server call and show only who won.
 */
using Proto;
using Proto.Api.Session;

// The ending that castle conquest and the race share: their matches win trophies and arena keys.
public abstract partial class MultiplayerModeDescriptor
{
    private const string AnalyticsModeId = "multiplayer";

    /// <param name="reason">For the log of the player model's updates.</param>
    protected void EndRankedMatch(GameModeClientFlow? flow, GameModeBase gameMode, GameOverProperties? gameOver, string reason)
    {
        if (flow?.IsObserver == true || flow?.GameplayConfig?.GameModeContext?.ContextType == GameModeContextType.FriendlyArenaMatch)
        {
            Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
            return;
        }

        // Called for the analytics it stashes; the win shown later comes from the server's result.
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
        // Queues the return to the menu first, so that the outcome modal lands behind it.
        base.OnLevelEndedDev(flow, gameMode, gameOver);
        ReportAnalyticsForDevMode(flow, gameMode, gameOver, AnalyticsModeId);
        QueueOutcomeModal(CalcDidWin(gameMode, gameOver));
    }

    /// <summary>
    /// A mode can demand more of a reward than its presence; false leads to the missing-rewards
    /// error.
    /// </summary>
    protected virtual bool IsComplete(GameResult.Types.Reward reward) => true;

    private void HandleRequestGameResultSuccess(
        GameModeClientFlow? flow,
        string matchId,
        PendingGameResultResponse reply,
        GameActionBase action,
        string reason
    )
    {
        var result = reply.Result;
        // Keys, inventory and clan info are applied before the reward is checked, so an incomplete
        // result still updates the player. A missing reward adds 0 keys.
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
