/// <summary>The height of a lift over its time.</summary>
public sealed class YOffsetShapeDef
{
    public enum Shape
    {
        Trapezoid = 0,
        Parabola = 1,
        SemiSinusoid = 2,
        SemiEllipse = 3,
    }

    /// <summary>Seconds.</summary>
    public float Time;

    /// <summary>A negative peak sinks the character.</summary>
    public float MaxYOffset;

    public Shape ShapeType = Shape.Parabola;

    // Only the trapezoid has ramps of its own.
    public float RiseTime;
    public float FallTime;

    public YOffsetOscillatorDef[]? MultiplierOscillators;
}
