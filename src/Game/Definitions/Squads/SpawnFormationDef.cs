/// <summary>How several new characters spread.</summary>
public sealed class SpawnFormationDef
{
    public enum ShapeDistribution
    {
        /// <summary>
        /// The value that Distribution has when a definition does not set it.
        /// </summary>
        OnOrigin = 0,
        EvenlyOnPerimeter = 1,
        RandomlyOnPerimeter = 2,
        EvenlyOnCenterLine = 3,
        RandomlyOnCenterLine = 4,
        RandomlyInArea = 5,
    }

    /// <summary>
    /// May be null, so a reader has to check it before using the perimeter, center line or area.
    /// </summary>
    public CatchAreaDef? Shape;
    public ShapeDistribution Distribution;
}
