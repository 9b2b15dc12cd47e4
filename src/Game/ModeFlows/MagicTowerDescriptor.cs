/*
 * Starts and ends runs of the magic tower, a single-player mode whose start floor comes from the
 * server. The start call's reply replaces the flow's configuration and then loads the battle
 * scene. At the end the floor reached is sent to the server, the player returns to the menu, and
 * the reply's inventory and progress are applied there before a toast reports the floor and the
 * keys gained.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Proto.Player.Progress;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class MagicTowerDescriptor : GameModeDescriptor
{
    private const string EndReason = "Floor Challenge Ended";

    /// <summary>
    /// Counts as 0 while the inventory has no rewards block.
    /// </summary>
    private static int KeysOwned => Player.Inventory.Rewards?.DailyModeKeys ?? 0;

    public override GameModeType GetGameModeId() => GameModeType.MagicTower;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.MagicTower;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.MagicTower;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeMagicTower(levelGo, config, this, levelConfig, flow);

    public MagicTowerLevelDef? GetLevelDef(LevelConfigDef levelConfig) => levelConfig.MagicTowerLevelDef;

    public MagicTowerProgress? GetProgress(GameProgress progress) => progress.MagicTower;

    public override GameModeClientFlow CreateFlow(GameplayConfig config) => new() { GameplayConfig = config };

    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var request = new MagicTowerStartRequest { ModeId = GetGameModeId(), LoadoutId = GetLoadoutId(clientFlow.GameplayConfig!) };
        return WaitForStart(
            Server.MagicTowerStart(request),
            (reply, _) =>
            {
                // The config must be replaced before the scene loads, since the scene gets it
                // through this flow. The config passed to CreateFlow is gone from here on.
                clientFlow.GameplayConfig = GameplayConfig.CreateMagicTower(GetGameModeId(), reply.StartFloor);
                ClientLevelScene.LoadScene(clientFlow, null);
            }
        );
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        // The cast relies on CreateGameMode above, which creates a GameModeMagicTower. The floor
        // is read now because the reply is handled only after the battle scene has been left.
        var floor = ((GameModeMagicTower)gameModeInstance).CurrentFloor;
        var request = new MagicTowerEndRequest { ModeId = GetGameModeId(), FloorReached = floor };
        QueueEndCall(
            Ending.MenuReturn,
            Server.MagicTowerEnd(request),
            (reply, _) =>
            {
                // Must be read before the inventory update, as the gain is a difference: 3 keys
                // before and 5 after give 2 and the text with keys, while 3 and 3 give 0 and the
                // plain one.
                var keysBefore = KeysOwned;
                Player.UpdateInventoryByServer(reply.NewInventory, EndReason);
                Player.UpdateMagicTowerProgressByServer(reply.Progress, EndReason);
                TellOutcome(floor, KeysOwned - keysBefore);
            }
        );
    }

    /// <summary>The run has no result screen, so the menu says what it has brought.</summary>
    private static void TellOutcome(int floor, int keys) =>
        ZQFloatingTextManager.ShowToastText(
            "tower_end",
            AppTexts.General(keys > 0 ? "modes:tower_end_keys" : "modes:tower_end"),
            floor,
            keys
        );
}
