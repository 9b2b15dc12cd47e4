/// <summary>How definitions write an area. Of several shapes the first counts: circle, line, cone, target.</summary>
public sealed class CatchAreaDef
{
    public bool AimTarget;
    public float CircleRadius;
    public float LineWidth;
    public float LineLength;

    /// <summary>The full opening angle in degrees.</summary>
    public float ConeAngle;

    public float ConeMinWidth;
    public float ConeLength;

    public CatchArea Convert()
    {
        if (CircleRadius > 0)
            return new CatchArea { AreaShape = CatchArea.Shape.Circle, CircleRadius = CircleRadius };
        if (LineWidth > 0)
            return new CatchArea
            {
                AreaShape = CatchArea.Shape.Line,
                LineWidth = LineWidth,
                LineLength = LineLength,
            };
        if (ConeAngle > 0)
        {
            return new CatchArea
            {
                AreaShape = CatchArea.Shape.Cone,
                ConeAngle = ConeAngle,
                ConeMinWidth = ConeMinWidth,
                ConeLength = ConeLength,
            };
        }
        return AimTarget ? CatchArea.AimTarget : CatchArea.None;
    }
}
