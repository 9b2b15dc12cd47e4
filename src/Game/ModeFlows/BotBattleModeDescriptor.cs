/*
 * Takes a bot battle from the start request to the closing modals. CreateLevelStartAction checks
 * that the rung has an opponent and asks the server, and OnStartResponse stores the returned
 * config and cookie in the flow before loading the battle. OnLevelEnded reads that cookie to
 * decide between waiting for a pending result and sending an end request. Both ways finish in
 * ShowResult. Subclasses supply the mode id, loadout, definition and game mode.
 */
using Proto;
using Proto.Api.Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The rungs of an event's ladder of bot opponents, fought by the rules of a two-player mode.</summary>
public abstract class BotBattleModeDescriptor : GameModeDescriptor
{
    private const string EndReason = "Bot Battle Ended";

    public override bool IsMultiplayerMode() => false;

    public override void AddDescriptorSpecificResults(ref GameResult results, GameplayConfig gpConfig)
    {
        base.AddDescriptorSpecificResults(ref results, gpConfig);
        results.GameModeContext = gpConfig.GameModeContext;
        if (gpConfig.ParamsBotBattle is { } rung)
            results.BotBattleParams = new() { BotBattleId = rung.BotBattleId, BotIndex = rung.BotIndex };
    }

    /// <summary>
    /// BotBattle has to exist from the start, because OnStartResponse writes the cookie into it
    /// without a null check.
    /// </summary>
    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config, BotBattle = new() };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        // Checked before the request is built, so a rung without an opponent never reaches the
        // server.
        if (!HasOpponent(config))
            return new GameActionCallback(action => AbandonWithoutOpponent(action, config));

        var request = new BotBattleModeStartRequest
        {
            BotBattleId = config.ParamsBotBattle.BotBattleId,
            BotIndex = config.ParamsBotBattle.BotIndex,
            GameModeContext = config.GameModeContext,
            LoadoutId = GetLoadoutId(config),
        };
        return WaitForStart(Server.BotBattleStart(request), (reply, action) => OnStartResponse(reply, action, clientFlow));
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        // Runs before the branch below, so the outcome and analytics are handled the same way on
        // both paths.
        var didWin = GatherOutcome(flow, gameModeInstance, gameOverProperties, SpecialEventAnalyticsId);
        AddDescriptorSpecificAnalytics(flow);
        // A missing flow, a missing cookie or ServerInCloud being true all fail this pattern. In
        // those cases the result is awaited, not requested.
        if (flow?.BotBattle?.LastBotBattleModeCookie is not { SignedData.ServerInCloud: false } cookie)
        {
            QueuePendingEventResult(flow, EndReason, ShowResult);
            return;
        }

        var request = new BotBattleModeEndRequest
        {
            DidWin = didWin,
            Cookie = cookie,
            GameResult = LocalResult,
        };
        QueueEndCall(
            Ending.MenuReturn,
            Server.BotBattleEnd(request),
            (reply, action) =>
            {
                // Progress and inventory are installed before the first modal, so the modals open
                // on the updated player.
                InstallEventResult(flow, reply.SpecialEventProgress, reply.NewInventory, EndReason);
                ShowResult(action, reply.GameResult);
            }
        );
    }

    /// <summary>
    /// BotIndex counts from 0. An unknown event, an index out of range or a level without a team
    /// all give false.
    /// </summary>
    private static bool HasOpponent(GameplayConfig? config) =>
        config?.ParamsBotBattle is { } battle
        && Player.MetaGame.GetBotBattleEvent(battle.BotBattleId)?.Levels.ElementAtOrDefault(battle.BotIndex)?.BotTeam is not null;

    private static void AbandonWithoutOpponent(GameActionBase action, GameplayConfig? config) =>
        AbandonIncompleteStart(action, $"The bot battle has no opponent: {config?.ParamsBotBattle}");

    private static void OnStartResponse(BotBattleModeStartResponse reply, GameActionBase action, GameModeClientFlow clientFlow)
    {
        // The reply's config replaces the client's, so its opponent is checked again.
        if (!HasOpponent(reply.GameplayConfig))
        {
            AbandonWithoutOpponent(action, reply.GameplayConfig);
            return;
        }

        // Config and cookie go into the flow before loading, since OnLevelEnded later depends on
        // both.
        clientFlow.GameplayConfig = reply.GameplayConfig;
        clientFlow.BotBattle!.LastBotBattleModeCookie = reply.Cookie;
        LoadBattle(clientFlow, reply.Cookie.SignedData.ServerInCloud, reply.Assignment, reply.Cookie.SignedData.MatchId);
    }

    private static void AddDescriptorSpecificAnalytics(GameModeClientFlow? flow)
    {
        if (flow?.GameplayConfig is not { ParamsBotBattle: { } battle } config)
            return;
        // The name must equal the one the event was stashed under. Without a stashed event nothing
        // is added.
        if (flow.RetrieveAnalyticsData(config.Mode == GameModeType.BotBattleRaceMode ? "race_end" : "castleconquest_end") is not { } data)
            return;
        data["bot_battle_id"] = battle.BotBattleId;
        // Reported counting from 1, so index 0 becomes 1.
        data["bot_battle_number"] = battle.BotIndex + 1;
    }

    private static void ShowResult(GameActionBase action, GameResult result)
    {
        var screens = Init.ClientInterface;
        // Holds the tail of the chain. Each step is queued after the previous one, so the modals
        // come in turn: result, chests, prizes, then the bot battle modal. A loss goes straight to
        // the last.
        var last = action;
        if (result.DidWin)
        {
            // Missing rewards become an empty object, so both loops simply do nothing.
            var rewards = result.Reward?.BotBattleRewards ?? new();
            last = last.QueueAfter(ShowResultModal(result));
            foreach (var chest in rewards.ChestsWon)
                last = last.QueueAfter(new GameActionCreateModal(() => screens.ShowChestModal(chest), true));
            // Prizes that contain chest prizes get no prize modal.
            foreach (var prize in rewards.PrizesWon.Where(static prize => prize.ChestPrizes.Count == 0))
                last = last.QueueAfter(new GameActionCreateModal(() => screens.ShowPrizeModal(prize), true));
        }
        last.QueueAfter(new GameActionCallback(_ => screens.ShowBotBattleModal(result)));
    }
}
