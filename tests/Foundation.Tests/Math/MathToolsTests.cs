/*
 * Pins down how the static helpers in MathTools behave at their edges: reversed bounds, ranges
 * without width, zero vectors, exclusive upper ends and the direction in which angles grow. The
 * tests share no state, and each can be read alone. Callers depend on these conventions, so a
 * changed expectation here means a changed contract.
 */
using Morrowen.Utils.Runtime.Extensions;

public sealed class MathToolsTests : EngineTest
{
    private const float Pi = MathF.PI;

    [Fact]
    public void Clamps_test_the_lower_bound_first()
    {
        // With the bounds reversed the order of the checks shows: 5 and -3 are below 10 and become
        // 10, while 12 passes that check, exceeds 0 and becomes 0.
        Assert.Equal([10, 10, 0], [MathTools.Clamp(5, 10, 0), MathTools.Clamp(-3, 10, 0), MathTools.Clamp(12, 10, 0)]);
        Assert.Equal([10f, 10f, 0f], [MathTools.Clamp(5f, 10, 0), MathTools.Clamp(-3f, 10, 0), MathTools.Clamp(12f, 10, 0)]);
    }

    /// <summary>
    /// The second row has a falling output range. The last two have an input range without width,
    /// where a division by zero must not happen: a value on the bound gives the low output, one
    /// above it the high output.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, 1, 10, 20, 10)]
    [InlineData(0.5, 0, 1, 10, 0, 5)]
    [InlineData(3, 3, 3, 7, 9, 7)]
    [InlineData(4, 3, 3, 7, 9, 9)]
    public void A_clamped_remap_stays_in_its_range(float value, float inLow, float inHigh, float outLow, float outHigh, float expected) =>
        Assert.Equal(expected, MathTools.RemapClamped(value, inLow, inHigh, outLow, outHigh));

    [Fact]
    public void An_eased_remap_overshoots_only_when_not_clamped()
    {
        // At 0.73 this curve is above 1.15, so the plain version goes past the end of the range
        // while the clamped one stops at 10.
        Assert.True(MathTools.RemapFn(0.73f, 0, 1, 0, 10, Easing.EaseOutBack2) > 11.5f);
        Assert.Equal(10, MathTools.RemapClampedFn(0.73f, 0, 1, 0, 10, Easing.EaseOutBack2));
    }

    /// <summary>
    /// The step from 0 to 0 is skipped, so 5 lies halfway between 2 and 3. Beyond the ends the
    /// slope of 0.1 goes on: -10 gives 2 - 1 = 1 and 20 gives 3 + 1 = 4. The clamped version
    /// returns the first or last output instead.
    /// </summary>
    [Theory]
    [InlineData(5, 2.5, 2.5)]
    [InlineData(-10, 1, 1)]
    [InlineData(20, 4, 3)]
    public void A_piecewise_remap_skips_steps_without_width_and_goes_on_beyond_its_ends(float value, float expected, float clamped)
    {
        float[] inputs = [0, 0, 10],
            outputs = [1, 2, 3];
        Assert.Equal(expected, MathTools.RemapPiecewiseLinear(value, inputs, outputs));
        Assert.Equal(clamped, MathTools.RemapPiecewiseLinearClamped(value, inputs, outputs));
    }

    [Fact]
    public void Angles_follow_their_conventions()
    {
        Vec2 right = new(1, 0),
            up = new(0, 1);
        // AngleTowardsX grows counterclockwise from the x axis, so straight down is 1.5 pi.
        // AngleBetween runs clockwise from the first vector to the second, and a zero vector in
        // first place gives the same result as up.
        Assert.Equal(
            [0, 1.5f * Pi, Pi, 1.5f * Pi, Pi / 2, Pi / 2],
            [
                MathTools.AngleTowardsX(default),
                MathTools.AngleTowardsX(-up),
                MathTools.AngleTowardsX(-right),
                MathTools.AngleBetween(right, up),
                MathTools.AngleBetween(up, right),
                MathTools.AngleBetween(default, right),
            ],
            Near
        );
        Assert.Equal([270, 0], [MathTools.ModAngle(-90), MathTools.ModAngle(720)]);
        // Units differ between the helpers: Rotate2D takes radians, while ModAngle and FromAngle
        // take degrees.
        Assert.True(MathTools.Rotate2D(right, Pi / 2) == up);
        Assert.True(MathTools.FromAngle(90, 2) == up * 2);
        Assert.True(MathTools.PerpCw(up) == right && MathTools.PerpCcw(right) == up);
        // Length is blended along with direction: halfway between lengths 1 and 3 is 2, at 45
        // degrees.
        Assert.True(MathTools.Slerp(right, up * 3, 0.5f) == MathTools.FromAngle(45, 2));
    }

    [Fact]
    public void Distances_are_capped_at_both_ends()
    {
        Vec2 source = new(1, 1),
            target = new(4, 5);
        // The offset is (3, 4), so the distance is 5 and a cap of 5 changes nothing. A cap of 2.5
        // halves the offset; a minimum of 10, the last argument below, doubles it to (6, 8).
        Assert.Equal(target, MathTools.CapAtDistFromSource(source, target, 5));
        Assert.True(MathTools.CapAtDistFromSource(source, target, 2.5f) == new Vec2(2.5f, 3));
        Assert.True(MathTools.CapAtDistFromSource(source, target, 20, 10) == new Vec2(7, 9));
        // Without a direction the minimum distance cannot be met, and the source itself comes
        // back.
        Assert.Equal(source, MathTools.CapAtDistFromSource(source, source, 20, 10));
        // Going 3 across and 1 up takes one diagonal step and two straight ones.
        Assert.Equal(MathTools.Sqrt2 + 2, MathTools.OctileDistance(0, 0, 3, 1));
    }

    [Fact]
    public void Whole_random_numbers_never_reach_the_upper_end()
    {
        // The upper end is excluded, so an empty range gives the number just below it.
        Assert.Equal(4, MathTools.RandomInt(5, 5));
        var seen = new HashSet<int>();
        // With 1000 draws from four numbers it is practically impossible to miss one, so the set
        // shows both that 3 to 6 all occur and that 7 does not.
        for (var i = 0; i < 1000; i++)
            seen.Add(MathTools.RandomInt(3, 7));
        Assert.Equal([3, 4, 5, 6], seen.Order());

        int[] cards = [.. Enumerable.Range(0, 50)];
        MathTools.Shuffle(cards);
        // For 50 cards the chance that a shuffle keeps the order is negligible. The sorted
        // comparison then proves that no card was lost or doubled.
        Assert.NotEqual(Enumerable.Range(0, 50), cards);
        Assert.Equal(Enumerable.Range(0, 50), cards.Order());
    }

    [Fact]
    public void A_curve_runs_from_its_second_point_towards_the_third()
    {
        // The outer two points only shape the bend and are not visited. The curve may have 8 or 9
        // points, so the test reads no index above 7.
        var points = MathTools.CatmulRom(new Vec2(0, 0), new Vec2(1, 0), new Vec2(2, 1), new Vec2(3, 1), 8);
        Assert.InRange(points.Count, 8, 9);
        Assert.True(points[0] == new Vec2(1, 0));
        Assert.InRange(MathTools.Distance(points[7], new Vec2(2, 1)), 0, 0.25f);
        Assert.All(points, p => Assert.InRange(p.y, -0.1f, 1.1f));
    }

    [Fact]
    public void Times_bits_and_scroll_positions()
    {
        // Seconds are cut off, not rounded, and minutes run on past the hour.
        Assert.Equal(["00:00", "00:59", "01:15", "60:00"], new[] { 0, 59.99f, 75.9f, 3600 }.Select(MathTools.TimeSpanToString));
        Assert.Equal(new DateTime(2001, 9, 9, 1, 46, 40), MathTools.ParseUnixTime(1_000_000_000));
        Assert.Equal([0, 32, 3], [0u.CountBits(), uint.MaxValue.CountBits(), 0x80010001u.CountBits()]);
        // The fraction is measured from the next lower whole number: -0.25 - (-1) = 0.75.
        Assert.Equal(0.75f, MathTools.Frac(-0.25f));
        // The furthest scroll position is 1000 - 400 = 600. An item at -150 with a margin of 50
        // scrolls to 100, one at -900 stops at 600, and content smaller than the view stays at 0.
        // The x value passes through.
        Assert.Equal(
            [new Vec2(3, 100), new Vec2(3, 600), new Vec2(3, 0)],
            [
                MathTools.GetScrollPosition(1000, 400, new Vec2(3, -150), 50),
                MathTools.GetScrollPosition(1000, 400, new Vec2(3, -900), 0),
                MathTools.GetScrollPosition(100, 400, new Vec2(3, -50), 0),
            ]
        );
        // The horizontal version centres the item and counts negatively: 300 - 400 / 2 = 100 gives
        // -100, while 990 and 10 are held at the ends.
        Assert.Equal(
            [new Vec2(-100, 2), new Vec2(-600, 2), new Vec2(0, 2)],
            new[] { 300f, 990, 10 }.Select(x => MathTools.GetHorizontalScrollPosition(1000, 400, new Vec2(x, 2)))
        );
    }

    private static bool Near(float a, float b) => MathF.Abs(a - b) < 1e-5f;
}
