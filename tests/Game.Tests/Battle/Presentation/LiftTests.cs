/// <summary>
/// Checks the height of each lift shape at chosen times of a lift of 0.5 s.
/// </summary>
public class LiftTests
{
    [Theory]
    [InlineData(YOffsetShapeDef.Shape.Parabola, 2, 0.25f, 2)]
    [InlineData(YOffsetShapeDef.Shape.SemiSinusoid, 2, 0.25f, 2)]
    [InlineData(YOffsetShapeDef.Shape.SemiEllipse, 2, 0.25f, 2)]
    [InlineData(YOffsetShapeDef.Shape.SemiEllipse, 2, 0.125f, 1.732f)]
    [InlineData(YOffsetShapeDef.Shape.SemiEllipse, -1, 0.25f, -1)]
    [InlineData(YOffsetShapeDef.Shape.Trapezoid, 2, 0.05f, 1)]
    [InlineData(YOffsetShapeDef.Shape.Trapezoid, 2, 0.2f, 2)]
    [InlineData(YOffsetShapeDef.Shape.Trapezoid, 2, 0.4f, 1)]
    [InlineData(YOffsetShapeDef.Shape.Trapezoid, 2, 9, 0)]
    public void TheShapeTellsTheHeight(YOffsetShapeDef.Shape kind, float peak, float seconds, float height)
    {
        // The half ellipse at 0.125 s is halfway to its middle: 2 * sqrt(1 - 0.25) = 1.732. The
        // trapezoid is at half height at 0.05 s of its 0.1 s rise and 0.1 s before its end, and 0
        // after it.
        var shape = new YOffsetShapeDef
        {
            ShapeType = kind,
            MaxYOffset = peak,
            Time = 0.5f,
            RiseTime = 0.1f,
            FallTime = 0.2f,
        };
        Assert.Equal(height, shape.HeightAt(seconds), 3);
    }
}
