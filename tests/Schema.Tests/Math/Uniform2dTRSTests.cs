/*
 * Checks the conversion between a transform and its flat form of x, y, rotation and scale.
 */
using Proto.Math;

public class Uniform2dTRSTests
{
    /// <summary>
    /// (0, 0) creates no position where there was none, but an existing (3, 4) is kept as an object
    /// and overwritten with zeros.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 0, false)]
    [InlineData(false, 5, 0, true)]
    [InlineData(true, 0, 0, true)]
    public void The_flat_form_survives_and_zero_adds_no_position(bool hadPosition, float x, float y, bool hasPosition)
    {
        var transform = new Uniform2dTRS { Position = hadPosition ? Proto.Math.Vec2.Create(3, 4) : null };

        transform.FromVector4((x, y, 30, 2));

        Assert.Equal((x, y, 30f, 2f), transform.ToVector4());
        Assert.Equal(hasPosition, transform.Position != null);
        Assert.Equal((30f, 2f), (transform.RotationDegrees, transform.Scale));
    }
}
