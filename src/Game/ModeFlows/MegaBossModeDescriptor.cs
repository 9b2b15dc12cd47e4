/*
 * Starts and ends fights against a mega boss, which belongs either to a clan or to the player
 * alone. The server's start reply brings a cookie that names the boss and says whether the battle
 * runs in the cloud; it is kept in the flow until the end. A cloud battle's result is then fetched
 * from the server, while for a local one the client sends the damage together with the cookie.
 * Both ways return to the menu, install the reply's progress and inventory, and open the result
 * modal.
 */
using Proto;
using Proto.Api.Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class MegaBossModeDescriptor : GameModeDescriptor
{
    private const string EndReason = "Mega Boss Ended";

    public override GameModeType GetGameModeId() => GameModeType.MegaBoss;

    /// <summary>
    /// Missing boss parameters select the solo loadout, because null is not equal to Clan.
    /// </summary>
    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        config.ParamsMegaBoss?.ProgressType == GameProgressLocation.Clan ? LoadoutId.MegaBossClan : LoadoutId.MegaBossSolo;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MegaBoss;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeMegaBoss(levelGo, config, this, levelConfig, flow);

    /// <summary>
    /// The MegaBoss part must exist from the beginning, as OnStartResponse writes the cookie into
    /// it without a null check.
    /// </summary>
    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config, MegaBoss = new() };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        var request = new MegaBossStartRequest
        {
            BossId = config.ParamsMegaBoss.BossId,
            ProgressType = config.ParamsMegaBoss.ProgressType,
            GameModeContext = config.GameModeContext,
        };
        return WaitForStart(Server.MegaBossStart(request), (reply, action) => OnStartResponse(reply, action, clientFlow));
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        if (flow?.IsObserver == true)
            return;

        // Stashes the analytics while the battle scene still exists; InstallEventResult sends them
        // once a reply has arrived.
        var didWin = GatherOutcome(flow, gameModeInstance, gameOverProperties, SpecialEventAnalyticsId);
        // Only a cookie whose signed data says the server is local passes. A missing flow, cookie
        // or signed data takes the same way as a cloud battle.
        if (flow?.MegaBoss?.LastMegaBossModeCookie is not { SignedData.ServerInCloud: false } cookie)
        {
            QueuePendingEventResult(flow, EndReason, ShowResult);
            return;
        }

        // Filled in before the queued return to the menu, since the match id comes from the
        // current battle scene. Without a staged fight result the damage is 0.
        var request = new MegaBossEndRequest
        {
            DamageDealt = gameModeInstance.GetStagedFightResults(true).FirstOrDefault()?.DamageDealt ?? 0,
            MegaBossCookie = cookie,
            MatchId = CurrentMatchId,
            DidWin = didWin,
        };
        QueueEndCall(
            Ending.MenuReturn,
            Server.MegaBossEnd(request),
            (reply, action) =>
            {
                // A clan's boss is no part of the player's event progress, and would look unhurt until the next poll.
                if (cookie.SignedData.ProgressType == GameProgressLocation.Clan && reply.MegaBossProgress is { } boss)
                    Player.UpdateClanMegaBossProgressByServer(boss, EndReason);
                InstallEventResult(flow, reply.SpecialEventProgress, reply.NewInventory, EndReason);
                ShowResult(action, reply.GameResult);
            }
        );
    }

    private static void OnStartResponse(MegaBossStartResponse reply, GameActionBase action, GameModeClientFlow clientFlow)
    {
        var boss = clientFlow.GameplayConfig!.ParamsMegaBoss;
        var signed = reply.MegaBossCookie.SignedData;
        // Catches both an unknown event and an index outside its levels: with 3 levels, index 3
        // yields null and ends the start before the flow is changed.
        if (Player.MetaGame.GetMegaBossEvent(boss.BossId)?.Levels.ElementAtOrDefault(signed.BossIndex) is null)
        {
            AbandonIncompleteStart(action, $"Mega boss event '{boss.BossId}' has no boss {signed.BossIndex}");
            return;
        }

        // Has to compare before the next assignment overwrites the presented index. The server's
        // index is used in either case.
        if (boss.BossIndex < signed.BossIndex)
            Log.GameMode.Warning(
                $"Player is trying to fight another megaboss than the one he was presented (presented: {boss.BossIndex}, from server: {signed.BossIndex})"
            );
        boss.BossIndex = signed.BossIndex;
        boss.HpFraction = reply.MegaBossHpFraction;
        // The flow must be complete before LoadBattle hands it to the scene.
        clientFlow.MegaBoss!.LastMegaBossModeCookie = reply.MegaBossCookie;
        LoadBattle(clientFlow, signed.ServerInCloud, reply.Assignment, signed.MatchId);
    }

    private static void ShowResult(GameActionBase action, GameResult result) => action.QueueAfter(ShowResultModal(result));
}
