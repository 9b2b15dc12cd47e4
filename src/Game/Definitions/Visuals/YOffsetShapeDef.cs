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

    /// <summary>
    /// HeightAt does not apply these; its result is the plain shape.
    /// </summary>
    public YOffsetOscillatorDef[]? MultiplierOscillators;

    /// <summary>
    /// Scales MaxYOffset by a factor that the shape gives for the moment. Time must be above 0, as
    /// the three curved shapes divide by it.
    /// </summary>
    public float HeightAt(float seconds)
    {
        // Moments before the start or after the end count as the start or the end.
        var t = MathTools.Clamp(seconds, 0, Time);
        // A parabola with Time 2 and MaxYOffset 10 has at 0.5 seconds the factor 4 * 0.25 * 0.75 =
        // 0.75, so 7.5. In a trapezoid a ramp of 0 seconds is skipped before its division, and
        // where the ramps overlap the rise wins.
        return MaxYOffset
            * ShapeType switch
            {
                Shape.Trapezoid => t < RiseTime ? t / RiseTime
                : Time - t < FallTime ? (Time - t) / FallTime
                : 1,
                Shape.Parabola => 4 * (t / Time) * (1 - t / Time),
                Shape.SemiSinusoid => MathF.Sin(MathF.PI * t / Time),
                Shape.SemiEllipse => MathF.Sqrt(MathF.Max(0, 1 - 4 * (t - Time / 2) * (t - Time / 2) / (Time * Time))),
                _ => throw new NotImplementedException($"There is no lift of the shape {ShapeType}"),
            };
    }
}
