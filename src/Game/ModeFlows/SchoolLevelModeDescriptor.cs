using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Proto.Tutorial;
using Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The introductory level, played by the campaign's rules and with its loadouts.</summary>
public sealed class SchoolLevelModeDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.SchoolLevel;

    public override GameModeType GetLoadoutGameModeId() => GameModeType.Campaign;

    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        config.DifficultyOfLevel <= 3
            ? CampaignModeDescriptor.GetLoadoutIdForDifficulty(config.DifficultyOfLevel)
            : throw new NotImplementedException($"The school level has no difficulty {config.DifficultyOfLevel}");

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.Campaign;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);

    public string GetAnalyticsModeId() => "cmp";

    /// <param name="tutorialId">The tutorial that the end of the level reports as completed.</param>
    public GameModeClientFlow CreateFlow(TutorialId tutorialId, string tutorialLevelPath) =>
        new()
        {
            GameplayConfig = GameplayConfig.CreateSchoolLevel(GetGameModeId(), tutorialLevelPath),
            SchoolLevel = new() { TutorialId = tutorialId },
            SkipStoreLoadout = true,
        };

    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow) =>
        new GameActionCallback(_ => ClientLevelScene.LoadScene(clientFlow, null));

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        GatherOutcome(flow, gameModeInstance, gameOverProperties, GetAnalyticsModeId());
        if (flow?.RetrieveAnalyticsData("battle_end") is { } battleEnd)
        {
            battleEnd["level_ref"] = "tut01";
            battleEnd["progression_id"] = 1;
            battleEnd["mode"] = GetAnalyticsModeId();
        }
        flow?.ReportAnalytics();

        if (flow?.SchoolLevel is { } school)
            Actions.Queue(
                GameActionWaitForServer.New(
                    Server.CompletedTutorial(new CompletedTutorialRequest { Tutorial = school.TutorialId }),
                    OnTutorialCompleted
                )
            );
        Actions.Queue(new GameActionPopSceneStackAndLoad());
    }

    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        base.OnLevelEndedDev(flow, gameModeInstance, gameOverProperties);
        ReportAnalyticsForDevMode(flow, gameModeInstance, gameOverProperties, GetAnalyticsModeId());
    }

    private static void OnTutorialCompleted(ApiCall<CompletedTutorialRequest, CompletedTutorialResponse> call, GameActionBase action)
    {
        var reply = call.Response;
        if (ServerCall.ErrorOf(reply) is { } error)
            ErrorBroker.ReportServerError(error, call);
        if (reply.ChestReward is not null)
            Init.ClientInterface.ShowChestModal(reply.ChestReward);
        if (reply.NewInventory is not null)
            Player.UpdateInventoryByServer(reply.NewInventory, "From tutorial");
    }
}
