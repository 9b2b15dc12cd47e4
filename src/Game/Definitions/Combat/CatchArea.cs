/// <summary>
/// The part of the battlefield that a spell, a power or an ability covers around an origin and a direction. Sizes are in world
/// units and 0 where the shape has no use for them.
/// </summary>
public partial struct CatchArea
{
    public enum Shape
    {
        None = 0,

        /// <summary>The aimed target alone.</summary>
        AimTarget = 1,
        Circle = 2,
        Line = 3,
        Cone = 4,
        Path = 5,
        MultiplePaths = 6,
    }

    public static readonly CatchArea None = default;
    public static readonly CatchArea AimTarget = new() { AreaShape = Shape.AimTarget };

    public Shape AreaShape;
    public PathDef? SourcePath;
    public PathDef[]? SourcePathList;
    public float CircleRadius;
    public float LineWidth;

    /// <summary>From the origin along the direction, like a cone's.</summary>
    public float LineLength;

    /// <summary>The full opening angle in degrees.</summary>
    public float ConeAngle;

    public float ConeMinWidth;
    public float ConeLength;

    /// <summary>The length to which the paths are drawn out.</summary>
    public float PathScale;

    public float PathWidth;

    public readonly bool IsNone() => AreaShape == Shape.None;

    /// <summary>Whether bonuses can widen the area.</summary>
    public readonly bool CanGrow() => AreaShape is Shape.Circle or Shape.Line or Shape.Cone;

    /// <summary>How far the area reaches from its origin.</summary>
    public readonly float GetMaxSize() =>
        AreaShape switch
        {
            Shape.None or Shape.AimTarget => 0,
            Shape.Circle => CircleRadius,
            Shape.Line => LineLength,
            Shape.Cone => ConeLength,
            Shape.Path or Shape.MultiplePaths => PathScale,
            _ => throw UnknownShape(),
        };

    public readonly float GetDiameter() => AreaShape == Shape.Circle ? 2 * CircleRadius : GetMaxSize();

    private readonly ArgumentOutOfRangeException UnknownShape() => new(nameof(AreaShape), AreaShape, "Unknown shape of a catch area");
}
