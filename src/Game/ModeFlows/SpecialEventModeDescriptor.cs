using Proto;
using Proto.Api.Session;
using Proto.Player;
using Proto.Player.Progress;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>A level of a special event, played by the campaign's rules.</summary>
public sealed class SpecialEventModeDescriptor : GameModeDescriptor
{
    private const string EndReason = "SpecialEvent Mode Ended";

    public override GameModeType GetGameModeId() => GameModeType.EventsModeLevel;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.SpecialEventArea;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.Campaign;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);

    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config, SpecialEvents = new() };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        var request = new EventsModeStartLevelRequest
        {
            Difficulty = config.DifficultyOfLevel,
            LevelRef = config.LevelRef,
            LoadoutId = GetLoadoutId(config),
            GameModeContext = config.GameModeContext,
        };
        return WaitForStart(
            Server.EventsModeStartLevel(request),
            (reply, _) =>
            {
                Init.Analytics.StartedPlayingLevel(config.LevelRef, config.DifficultyOfLevel);
                Player.UpdateInventoryByServer(reply.NewInventory, "Events mode level start, subtracted energy");
                clientFlow.SpecialEvents!.LastEventsModeCookie = reply.Cookie;
                LoadBattle(clientFlow, reply.Cookie.SignedData.ServerInCloud, reply.Assignment, reply.Cookie.SignedData.MatchId);
            }
        );
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        var didWin = GatherOutcome(flow, gameModeInstance, gameOverProperties, SpecialEventAnalyticsId);
        if (flow?.RetrieveAnalyticsData("battle_end") is { } battleEnd)
            battleEnd["game_mode"] = flow.GameplayConfig!.LoadoutFilterId;

        var matchId = CurrentMatchId;
        if (flow?.SpecialEvents?.LastEventsModeCookie is not { SignedData.ServerInCloud: false } cookie)
        {
            QueuePendingResult(
                Ending.ResultScene,
                matchId,
                (reply, _) =>
                    HandleResult(flow, reply.Result, reply.CampaignProgress, reply.SpecialEventProgress, reply.NewInventory, matchId, null)
            );
            return;
        }

        var request = new EventsModeEndLevelRequest
        {
            Cookie = cookie,
            DidWin = didWin ? 1 : 0,
            GameplayResult = LocalResult?.GameplayResult,
        };
        QueueEndCall(
            Ending.ResultScene,
            Server.EventsModeEndLevel(request),
            (reply, _) =>
                HandleResult(
                    flow,
                    reply.GameResult,
                    reply.CampaignProgress,
                    reply.SpecialEventProgress,
                    reply.NewInventory,
                    matchId,
                    reply.ProductPlacement
                )
        );
    }

    private static void HandleResult(
        GameModeClientFlow? flow,
        GameResult result,
        CampaignProgress? progress,
        SpecialEventProgress.Types.SpecialEvent? eventProgress,
        Inventory? inventory,
        string matchId,
        Proto.Shop.ProductPlacementResult? placements
    )
    {
        RecordLevelResult(result, placements);
        Player.UpdateCampaignProgressByServer(progress, EndReason);
        Player.UpdateSingleEventProgressByServer(eventProgress, EndReason);
        Player.UpdateInventoryByServer(inventory, EndReason);
        flow?.ReportAnalytics();
        QueueResultScene(flow, matchId, result.DidWin, false);
        if (result.DidWin)
            Actions.Queue(ShowResultModal(result));
    }
}
