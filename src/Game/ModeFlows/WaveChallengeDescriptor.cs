using Proto;
using Proto.Api.Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class WaveChallengeDescriptor : GameModeDescriptor
{
    private const string EndReason = "Wave Challenge Ended";

    public override GameModeType GetGameModeId() => GameModeType.WaveChallenge;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.WaveChallenge;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.WaveChallenge;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeWaveChallenge(levelGo, config, this, levelConfig, flow);

    public WaveChallengeLevelDef? GetLevelDef(LevelConfigDef levelConfig) => levelConfig.WaveChallengeLevelDef;

    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config, WaveChallenge = new() };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        var request = new WaveChallengeModeStartRequest
        {
            ModeId = GetGameModeId(),
            LoadoutId = GetLoadoutId(config),
            GameModeContext = config.GameModeContext,
        };
        return WaitForStart(
            Server.WaveChallengeStart(request),
            (reply, _) =>
            {
                clientFlow.WaveChallenge!.LastWaveChallengeCookie = reply.Cookie;
                LoadBattle(clientFlow, reply.Cookie.SignedData.ServerInCloud, reply.Assignment, reply.Cookie.SignedData.MatchId);
            }
        );
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        // To analytics every run is a loss; whether a floor was cleared is the server's decision.
        gameModeInstance.GatherAnalytics(flow, SpecialEventAnalyticsId, false, ReasonOf(gameOverProperties));
        var matchId = CurrentMatchId;
        if (flow?.WaveChallenge?.LastWaveChallengeCookie is not { SignedData.ServerInCloud: false } cookie)
        {
            QueuePendingEventResult(flow, EndReason, (action, result) => ShowResult(action, result, flow, matchId));
            return;
        }

        var request = new WaveChallengeModeEndRequest
        {
            LastCleanedWave = ((GameModeWaveChallenge)gameModeInstance).LastCleanedWave,
            Cookie = cookie,
            GameplayResult = LocalResult?.GameplayResult,
        };
        QueueEndCall(
            Ending.MenuReturn,
            Server.WaveChallengeEnd(request),
            (reply, action) =>
            {
                InstallEventResult(flow, reply.SpecialEventProgress, reply.NewInventory, EndReason);
                ShowResult(action, reply.GameResult, flow, matchId);
            }
        );
    }

    private static void ShowResult(GameActionBase action, GameResult result, GameModeClientFlow? flow, string matchId)
    {
        // The rating comes first, because the result modal can start the next run.
        action.QueueAfter(ShowResultModal(result));
        AskForRatingAfter(action, result, flow, matchId);
    }
}
