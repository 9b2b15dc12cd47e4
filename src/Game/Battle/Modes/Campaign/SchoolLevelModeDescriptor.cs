using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The introductory level, played by the campaign's rules and with its loadouts.</summary>
public sealed partial class SchoolLevelModeDescriptor : GameModeDescriptor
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
}
