using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class CoopCampaignModeDescriptor : CampaignModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.CoopCampaign;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.CampaignCoop;

    public override bool IsMultiplayerMode() => true;

    public override GenericModeDef GetModeDef() => World.AllGameModes.CoopCampaign;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, true, flow);
}
