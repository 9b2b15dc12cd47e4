/*
 * Plays endless runs on the campaign's start and end calls, whose OnLevelEnded records the maps
 * reached when it finds the game mode created here.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class EndlessRunnerModeDescriptor : CampaignModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.EndlessRunner;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeEndlessRunner(levelGo, this, config, levelConfig, flow);
}
