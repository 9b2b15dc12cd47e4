using Proto;
using Proto.Api.Session;
using Proto.Player.Progress;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class MagicTowerDescriptor : GameModeDescriptor
{
    private const string EndReason = "Floor Challenge Ended";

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
                clientFlow.GameplayConfig = GameplayConfig.CreateMagicTower(GetGameModeId(), reply.StartFloor);
                ClientLevelScene.LoadScene(clientFlow, null);
            }
        );
    }

    public override void OnLevelEnded(GameModeClientFlow? flow, GameModeBase gameModeInstance, GameOverProperties? gameOverProperties)
    {
        var request = new MagicTowerEndRequest
        {
            ModeId = GetGameModeId(),
            FloorReached = ((GameModeMagicTower)gameModeInstance).CurrentFloor,
        };
        QueueEndCall(
            Ending.MenuReturn,
            Server.MagicTowerEnd(request),
            static (reply, _) =>
            {
                Player.UpdateInventoryByServer(reply.NewInventory, EndReason);
                Player.UpdateMagicTowerProgressByServer(reply.Progress, EndReason);
            }
        );
    }
}
