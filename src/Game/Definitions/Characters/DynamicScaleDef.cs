/// <summary>Lets a character change its size in battle.</summary>
public sealed class DynamicScaleDef
{
    public bool useDynamicScaling;
    public float minDynamicScale = 1;
    public float maxDynamicScale = 1;

    /// <summary>How fast the shown size follows.</summary>
    public float dynamicScalingSpeed = 1;

    /// <summary>A second.</summary>
    public float flatGrowthRate;
}
