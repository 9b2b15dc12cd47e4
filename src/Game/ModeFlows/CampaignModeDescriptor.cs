/*
 * Starts campaign levels, reports their end and applies the server's answer to the player. The
 * start reply fills the config and leaves a cookie in the flow, and OnLevelEnded uses that cookie
 * to choose between sending an end request and waiting for a pending result. Both routes meet in
 * HandleResult, which updates the win streak, progress, inventory and analytics. Co-op and endless
 * modes derive from this class and change parts of it through overrides.
 */
using Proto;
using Proto.Api.Session.Campaign.V2;
using Proto.Player;
using Proto.Player.Progress;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public class CampaignModeDescriptor : GameModeDescriptor
{
    private const string EndReason = "Campaign Mode Ended";

    /// <summary>Past this area the player needs the art that is downloaded separately.</summary>
    private const string LastBundledArea = "last_free_city";

    /// <summary>
    /// Asks the virtual mode id, so a subclass changes the answer by overriding GetGameModeId.
    /// </summary>
    private bool IsCoop => GetGameModeId() == GameModeType.CoopCampaign;

    /// <summary>Each difficulty has a loadout of its own.</summary>
    public static LoadoutId GetLoadoutIdForDifficulty(int difficulty) =>
        difficulty switch
        {
            0 or 1 => LoadoutId.CampaignEasy,
            2 => LoadoutId.CampaignMedium,
            3 => LoadoutId.CampaignHard,
            4 => LoadoutId.CampaignNightmare,
            _ => throw new NotImplementedException($"There is no loadout for difficulty {difficulty}"),
        };

    public override GameModeType GetGameModeId() => GameModeType.Campaign;

    /// <summary>
    /// Throws for a difficulty outside 0 to 4; 0 and 1 share the easy loadout.
    /// </summary>
    public override LoadoutId GetLoadoutId(GameplayConfig config) => GetLoadoutIdForDifficulty(config.DifficultyOfLevel);

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.Campaign;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);

    public override GameModeClientFlow CreateFlow(GameplayConfig config) =>
        new()
        {
            GameplayConfig = config,
            Campaign = new(),
            FreePlayAdPlacementId = Proto.Ad.PlacementId.PlacementCampaignNoEnergy,
        };

    /// <summary>
    /// Returns null for an observer, whose scene is loaded at once with no server call to wait for.
    /// </summary>
    public override GameActionBase? CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        if (clientFlow.IsObserver)
        {
            ClientLevelScene.LoadScene(clientFlow, null);
            return null;
        }

        var config = clientFlow.GameplayConfig!;
        var request = new CampaignStartLevelRequest
        {
            Difficulty = config.DifficultyOfLevel,
            LevelRef = config.LevelRef,
            LoadoutId = GetLoadoutId(config),
            AdRewardReq = clientFlow.FreePlayAdRewardRequest,
        };
        // The request already holds the ad reward. Clearing it here keeps another start with the
        // same flow from sending it again.
        clientFlow.FreePlayAdRewardRequest = null;
        return WaitForStart(
            Server.CampaignStartLevel(request),
            (reply, _) =>
            {
                // This is the flow's own config object, so the values are in place when LoadBattle
                // receives the flow.
                config.ParamsCampaign = reply.CampaignParams;
                config.ParamsGeneric = reply.GenericParams;
                // Reported from the reply handler, so a start that gets no reply is not counted as
                // played.
                Init.Analytics.StartedPlayingLevel(config.LevelRef, config.DifficultyOfLevel);
                Player.UpdateInventoryByServer(reply.NewInventory, "Campaign start, subtracted energy");
                (clientFlow.Campaign ??= new()).LastCampaignCookie = reply.Cookie;
                // Comes after the cookie is stored, because OnLevelEnded looks for it in the flow.
                LoadBattle(clientFlow, reply.Cookie.SignedData.ServerInCloud, reply.Assignment, reply.Cookie.SignedData.MatchId);
            }
        );
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        // An observer has no result of their own to report.
        if (flow?.IsObserver == true)
            return;

        // CurrentLevelInc counts from 0, so a run that ends at 2 has reached 3 maps.
        if (gameModeInstance is GameModeEndlessRunner run)
            flow?.Campaign?.MapsReached = run.CurrentLevelInc + 1;
        // An abort marks the battle as given up, creating the campaign part if the flow lacks one.
        if (flow is not null && gameOverProperties?.Reason == GameOverProperties.ReasonType.Aborted)
            (flow.Campaign ??= new()).WasGivenUp = true;
        var didWin = GatherOutcome(flow, gameModeInstance, gameOverProperties, "");
        // Copied now because the handlers below run later, when the current match may have
        // changed.
        var matchId = CurrentMatchId;
        // Co-op waits for a pending result even when it has a cookie. So does a battle with no
        // cookie or with ServerInCloud set. That route has no product placement to pass on, hence
        // the null.
        if (IsCoop || flow?.Campaign?.LastCampaignCookie is not { SignedData.ServerInCloud: false } cookie)
        {
            QueuePendingResult(
                Ending.ResultScene,
                matchId,
                (reply, _) => HandleResult(flow, matchId, reply.Result, reply.CampaignProgress, reply.NewInventory, null)
            );
            return;
        }

        var request = new CampaignEndLevelRequest
        {
            Cookie = cookie,
            DidWin = didWin ? 1 : 0,
            GameplayResult = LocalResult?.GameplayResult,
        };
        QueueEndCall(Ending.ResultScene, Server.CampaignEndLevel(request), (reply, _) => HandleRequestEndSuccess(flow, matchId, reply));
    }

    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        base.OnLevelEndedDev(flow, gameModeInstance, gameOverProperties);
        ReportAnalyticsForDevMode(flow, gameModeInstance, gameOverProperties, "cmp");
    }

    /// <summary>
    /// Parts missing from the reply leave the player's matching state as it was. The result is
    /// handled before the shop inventory and app configuration are replaced.
    /// </summary>
    private void HandleRequestEndSuccess(GameModeClientFlow flow, string matchId, CampaignEndLevelResponse reply)
    {
        if (reply.AdStatus is not null)
            Player.SetAvailableAdPlacements(reply.AdStatus);
        HandleResult(flow, matchId, reply.GameResult, reply.CampaignProgress, reply.NewInventory, reply.ProductPlacement);
        if (reply.ShopInventoryInfo is not null)
            Player.UpdateShopInventoryByServer(reply.ShopInventoryInfo, "Campaign level end");
        if (reply.AppConfiguration is not null)
            Player.AppConfiguration = reply.AppConfiguration;
    }

    private void HandleResult(
        GameModeClientFlow? flow,
        string matchId,
        GameResult result,
        CampaignProgress? campaignProgress,
        Inventory? inventory,
        Proto.Shop.ProductPlacementResult? placements
    )
    {
        // Taken before the new progress is installed below, so that a first win can be told from a
        // repeated one.
        var wasCompleted = RecordLevelResult(result, placements);
        // Only a first win lengthens the streak. A loss, or winning a completed level again,
        // consumes it: two first wins count 2, and a replay then ends the run.
        if (result.DidWin && !wasCompleted)
            Player.Pending.PromotionsConsecutiveCampaignWins.Add(1);
        else
            Player.Pending.PromotionsConsecutiveCampaignWins.Consume();

        QueueResultScene(flow, matchId, result.DidWin, IsCoop);
        Player.UpdateCampaignProgressByServer(campaignProgress, EndReason);
        Player.UpdateInventoryByServer(inventory, EndReason);
        // Sends and clears the events stashed in the flow, so anything to be added to them must
        // come earlier.
        flow?.ReportAnalytics();
        // Finishing the last bundled area flags the extra download before the player moves on.
        if (result.Reward?.CampaignRewards?.CompletedPoiId == LastBundledArea)
            Player.Pending.NeedDownloadExtraBundle.Set();
    }
}
