namespace LevelData;

public sealed class TriggerCondition
{
    public ConditionType ConditionType;
    public string TargetTag = "";

    /// <summary>A flag of the level, or a difficulty.</summary>
    public string Variable = "";

    /// <summary>A share of the health.</summary>
    public float Threshold;
}
