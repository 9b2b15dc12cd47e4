using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>Starts and ends like a campaign level.</summary>
public sealed partial class EndlessRunnerModeDescriptor : CampaignModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.EndlessRunner;
}
