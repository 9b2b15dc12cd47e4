/// <summary>
/// Checks the building blocks of motion by single values: curves at and beyond their keys, the ends
/// and middle of each ease, and the pace along a smooth path.
/// </summary>
public sealed class CurveTests
{
    [Fact]
    public void Curves_pass_through_their_keys_and_hold_beyond_them()
    {
        Assert.Equal(0, new Curve().At(1));
        // Between keys the value is linear, so 3.5 gives 3, half way from 6 to 0. NaN counts as
        // before the first key.
        var lines = Curve.Lines((1, 2), (3, 6), (4, 0));
        (float Time, float Value)[] cases = [(0, 2), (1, 2), (2, 4), (3, 6), (3.5f, 3), (4, 0), (9, 0), (float.NaN, 2)];
        foreach (var (time, value) in cases)
            Assert.Equal(value, lines.At(time), 0.0001f);

        var pop = Curve.Smooth((0, 0), (0.5f, 1.3f), (0.75f, 0.8f), (1, 1));
        foreach (var key in pop.Keys)
            Assert.Equal(key.Value, pop.At(key.Time), 0.0001f);

        // An infinite tangent makes a step: 1 holds until the next key.
        var steps = new Curve(new CurveKey(0, 1, 0, float.PositiveInfinity), new CurveKey(1, 5));
        Assert.Equal((1, 5), (steps.At(0.99f), steps.At(1)));
    }

    [Fact]
    public void Every_ease_goes_from_start_to_end()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 0.001f);
            Assert.Equal(1, ease.At(1), 0.001f);
            Assert.True(MathF.Abs(ease.At(0.4999f) - ease.At(0.5001f)) < 0.05f, $"{ease} jumps");
        }
        Assert.Equal(0.75f, Ease.OutQuad.At(0.5f), 0.0001f);
        Assert.True(Ease.OutBack.At(0.6f) > 1.05f);
        Assert.True(Ease.OutBack.At(0.6f, 3.5f) > Ease.OutBack.At(0.6f));
        Assert.Equal(0, Ease.Flash.At(1, 2));
    }

    [Fact]
    public void A_path_is_walked_at_an_even_pace_through_its_points()
    {
        // The middle point lies at a tenth of the length, so x near 5 at half time shows that
        // distance counts, not the number of points.
        var path = new SmoothPath([Vec3.Zero, new Vec3(1, 0), new Vec3(10, 0)]);
        Assert.Equal(5, path.At(0.5f).x, 0.1f);
        Assert.Equal(new Vec3(10, 0), path.At(1));
        Assert.Equal(new Vec3(3, 3), new SmoothPath([new Vec3(3, 3)]).At(0.5f));
    }
}
