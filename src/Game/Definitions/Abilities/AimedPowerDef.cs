/// <summary>Powers that find their targets by themselves.</summary>
public sealed class AimedPowerDef
{
    /// <summary>For logs and tools.</summary>
    public string Name = "";

    public PowerDef[]? Powers;

    /// <summary>Without it the powers aim at the target of whatever set them off.</summary>
    public AimAssistDef[]? AimAssist;

    public AimFilterDef? AimFilters;
    public TargetFilterDef? TargetFilters;
    public TargetProcessingDef? TargetProcessing;

    /// <summary>Without it the area of the first power holds.</summary>
    public CatchAreaDef? CatchArea;
}
