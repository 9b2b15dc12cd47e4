/*
 * Runs elemental dungeon floors from the start request to the result scene. CreateLevelStartAction
 * refuses a dungeon that is not the one of the day, and otherwise stores the reply's cookie in the
 * flow and loads the scene. OnLevelEnded sends that cookie back with the outcome. The reply then
 * updates the player, completes the stashed analytics and queues the result scene.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class ElementalDungeonModeDescriptor : GameModeDescriptor
{
    private const string EndReason = "Elemental dungeon Mode Ended";

    public override GameModeType GetGameModeId() => GameModeType.ElementalDungeon;

    /// <summary>Each element has a loadout of its own.</summary>
    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        World.GetElementOfDungeon(config.ParamsElementalDungeon.DungeonId) switch
        {
            ElementalType.Air => LoadoutId.ElementAir,
            ElementalType.Morrowen => LoadoutId.ElementDark,
            ElementalType.Earth => LoadoutId.ElementEarth,
            ElementalType.Fire => LoadoutId.ElementFire,
            ElementalType.Aether => LoadoutId.ElementLight,
            ElementalType.Water => LoadoutId.ElementWater,
            var element => throw new ArgumentOutOfRangeException(nameof(config), element, "There is no loadout for this element"),
        };

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.ElementalDungeon;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeElementalDungeon(levelGo, this, config, levelConfig, flow);

    /// <summary>
    /// A config with a deeper floor gives "ddd"; anything else, a missing flow or config included,
    /// gives "ded".
    /// </summary>
    public string GetAnalyticsModeId(GameModeClientFlow? flow) =>
        flow?.GameplayConfig?.ParamsElementalDungeon?.HasDeeperFloor == true ? "ddd" : "ded";

    /// <summary>
    /// Elemental has to be created here, because the start reply writes its cookie there without a
    /// null check.
    /// </summary>
    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config, Elemental = new() };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        var dungeon = config.ParamsElementalDungeon;
        // The editor may have been open over midnight, and a lost floor can be tried again on the next day.
        if (Player.MetaGame.GetElementalTypeOfDungeon(dungeon.DungeonId) != Player.MetaGame.GetDailyElementalDungeonType())
            return new GameActionCallback(static action =>
            {
                // The player sees why nothing starts, and the start is abandoned without a server
                // call.
                ZQFloatingTextManager.ShowToastText("dungeon_closed", LocalizationEntries.UI_DUNGEON_CLOSED_INFO);
                AbandonStart(action, null);
            });

        var request = new ElementalDungeonStartLevelRequest { DungeonId = dungeon.DungeonId, LoadoutId = GetLoadoutId(config) };
        // A deeper floor takes precedence over a normal one. With neither set, the request names
        // no floor.
        if (dungeon.HasDeeperFloor)
            request.DeeperFloor = dungeon.DeeperFloor;
        else if (dungeon.HasFloor)
            request.Floor = dungeon.Floor;

        return WaitForStart(
            Server.ElementalDungeonStartLevel(request),
            (reply, _) =>
            {
                Player.UpdateInventoryByServer(reply.NewInventory, "Elemental Dungeon start, subtracted energy");
                // Stored before the scene loads, since OnLevelEnded reads the cookie from the
                // flow.
                clientFlow.Elemental!.LastElementalDungeonCookie = reply.Cookie;
                ClientLevelScene.LoadScene(clientFlow, reply.Cookie.SignedData.MatchId);
            }
        );
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        // Initializer members are evaluated in the order written, so GatherOutcome runs before
        // LocalResult is read. Moving DidWin down would change that order.
        var request = new ElementalDungeonEndLevelRequest
        {
            DidWin = GatherOutcome(flow, gameModeInstance, gameOverProperties, GetAnalyticsModeId(flow)),
            Cookie = flow?.Elemental?.LastElementalDungeonCookie,
            GameplayResult = LocalResult?.GameplayResult,
        };
        // Copied before the call, as the reply is handled later, when the current match may
        // differ.
        var matchId = CurrentMatchId;
        QueueEndCall(
            Ending.ResultScene,
            Server.ElementalDungeonEndLevel(request),
            (reply, _) => HandleRequestEndSuccess(flow, matchId, reply)
        );
    }

    /// <summary>
    /// The base ending runs first, then the dev analytics under the same mode id as a normal
    /// ending.
    /// </summary>
    public override void OnLevelEndedDev(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        base.OnLevelEndedDev(flow, gameModeInstance, gameOverProperties);
        ReportAnalyticsForDevMode(flow, gameModeInstance, gameOverProperties, GetAnalyticsModeId(flow));
    }

    private static void HandleRequestEndSuccess(GameModeClientFlow? flow, string matchId, ElementalDungeonEndLevelResponse reply)
    {
        Player.UpdateElementalDungeonProgressByServer(reply.ElementalDungeonProgress, EndReason);
        Player.UpdateInventoryByServer(reply.NewInventory, EndReason);
        if (reply.ElementDungeonInfo is not null)
            Player.ElementalDungeonInfo = reply.ElementDungeonInfo;
        // Has to come before ReportAnalytics, which sends the stashed events and then drops them.
        UpdateAnalyticsAfterResponse(flow, reply.Prize, reply.RepeatPlay);
        flow?.ReportAnalytics();

        // The server decides whether the floor counts as won.
        if (reply is { DidWin: true, Prize: { } prize })
            Player.Pending.Prizes.Add(prize);
        // Queued last, so a won prize is already pending. The win shown is the server's, not the
        // one gathered locally.
        QueueResultScene(flow, matchId, reply.DidWin, false);
    }

    private static void UpdateAnalyticsAfterResponse(GameModeClientFlow? flow, Prize? prize, bool isRepeat)
    {
        // The record is the stashed object itself, so the entries written below go out with it.
        // Without a stashed event there is nothing to complete.
        if (flow?.RetrieveAnalyticsData("elemental_dungeon") is not { } data)
            return;

        var element = Player.MetaGame.GetElementalTypeOfDungeon(flow.GameplayConfig!.ParamsElementalDungeon.DungeonId);
        // Sums the tokens by type: Essence stacks of 3 and 4 give 7. A missing prize leaves it
        // empty.
        var loot = new Dictionary<TokenType, int>();
        foreach (var stack in prize?.ElementalTokens ?? [])
        {
            // A stack of another element or of an undefined token type is logged and left out of
            // the sums.
            if (stack.ElementalType != element)
                Log.GameMode.Error($"Unexpected elemental type. Expected {element}, got {stack.ElementalType}");
            else if (!Enum.IsDefined(stack.TokenType))
                Log.GameMode.Error($"Unknown token type {stack.TokenType}");
            else
                loot[stack.TokenType] = loot.GetValueOrDefault(stack.TokenType) + stack.Count;
        }
        data["repeat_play"] = isRepeat;
        // A type that did not drop is reported as 0, so the three loot entries are present even
        // after a loss.
        data["loot_normal"] = loot.GetValueOrDefault(TokenType.Essence);
        data["loot_pure"] = loot.GetValueOrDefault(TokenType.PureEssence);
        data["loot_primal"] = loot.GetValueOrDefault(TokenType.PrimalEssence);
    }
}
