/// <summary>How a point of an area is chosen.</summary>
public sealed class CatchAreaPositionDef
{
    public enum PositionType
    {
        OnOrigin = 0,
        RandomInArea = 1,
        RandomOnPerimeter = 2,
        RandomOnCenterline = 3,
    }

    public PositionType Position;
}
