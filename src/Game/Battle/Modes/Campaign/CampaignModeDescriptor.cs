using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public partial class CampaignModeDescriptor : GameModeDescriptor
{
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

    public override LoadoutId GetLoadoutId(GameplayConfig config) => GetLoadoutIdForDifficulty(config.DifficultyOfLevel);

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.Campaign;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}
