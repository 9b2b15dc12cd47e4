/*
 * Checks values that change over time (easing curves, ranges, interpolators), running statistics
 * and colour conversions. Most moving values advance only when the test passes them a time step,
 * so the results can be worked out by hand; TimedLerp instead follows the game clock, which Frames
 * moves on. Steps within a test build on each other, because the object keeps its progress and
 * speed between calls.
 */
using Brightoak;
using Morrowen.Utils.Runtime.Extensions;

public sealed class AnimatedValueTests : EngineTest
{
    /// <summary>
    /// Rows give the curve's value at 0, 0.5 and 1. The exponential curves miss an end by 2^-10 =
    /// 0.0009765625. The last row uses the form with time, start, change and duration and scales it
    /// back: at 0.5 it gives 10 + 2 * 0.125 = 10.25, and 10.25 / 2 - 5 = 0.125.
    /// </summary>
    public static TheoryData<MathTools.EaseFn, float, float, float> Curves =>
        new()
        {
            { Easing.ExpoEaseIn, 0.0009765625f, 0.03125f, 1 },
            { Easing.ExpoEaseOut, 0, 0.96875f, 0.9990234375f },
            { Easing.CubicEaseIn, 0, 0.125f, 1 },
            { Easing.CubicEaseOut, 0, 0.875f, 1 },
            { Easing.CubicEaseInOut, 0, 0.5f, 1 },
            { Easing.QuadEaseOut, 0, 0.75f, 1 },
            { Easing.EaseOutBack, 0, 1.0265625f, 1 },
            { Easing.EaseOutBack2, 0, 0.881015625f, 1 },
            { Easing.SmoothStep, 0, 0.5f, 1 },
            { Easing.BounceEaseout, 0, 0.765625f, 1 },
            { Easing.TriangleWave, 0, 1, 0 },
            { t => Easing.Sine01(t, 1), 0, 1, 0 },
            { t => Easing.CubicEaseIn(t * 4, 10, 2, 4) / 2 - 5, 0, 0.125f, 1 },
        };

    /// <summary>
    /// The rows hold delegates, which the test runner cannot serialize, so they are enumerated only
    /// when the test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Curves), DisableDiscoveryEnumeration = true)]
    public void Curves_at_start_middle_and_end(MathTools.EaseFn curve, float start, float middle, float end) =>
        Assert.Equal([start, middle, end], [curve(0), curve(0.5f), curve(1)], (a, b) => MathF.Abs(a - b) < 2e-6f);

    [Fact]
    public void A_scaled_range_leaves_the_shared_one_alone()
    {
        var shared = new MinMaxRange(1, 2);
        // Multiplying returns a new range of 3 to 6. Lerp(2) stops at the upper end, 6, where an
        // open lerp would give 9.
        var wider = shared * 3;
        Assert.Equal([1, 2, 3, 6, 6], [shared.Min, shared.Max, wider.Min, wider.Max, wider.Lerp(2)]);
    }

    [Fact]
    public void A_lerped_range_snaps_over_the_last_hundredth()
    {
        var range = new LerpedRange(0, 10);
        // The target is clamped to the range, so 15 becomes 10.
        range.SetTargetValue(15);
        Assert.Equal(10, range.Target);
        // A step of 0.1 at rate 5 covers half of the remaining gap. Six more steps shrink the gap
        // from 5 to 0.078, which is below a hundredth of the range's width (0.1), so the value
        // jumps to 10 instead of stopping at 9.92.
        range.Tick(0.1f, 5);
        Assert.Equal(5, range.Value);
        for (var i = 0; i < 6; i++)
            range.Tick(0.1f, 5);
        Assert.Equal(10, range.Value);
    }

    [Fact]
    public void An_animated_range_keeps_its_running_pace_and_turns_back_from_where_it_is()
    {
        var range = new AnimatedRange(10, 20, Easing.QuadEaseIn, Easing.Linear);
        range.SetMax(2);
        // A move towards the maximum is already running, so the shorter time is ignored: after 1
        // of 2 seconds the progress is 0.5, and the linear curve gives 15.
        range.SetMax(0.5f);
        range.Update(1);
        Assert.Equal((15, 0.5f, 20, true), (range.Value, range.Progress, range.Target, range.Animating));

        // Turning back keeps the progress of 0.5 but switches to the quadratic curve, so the value
        // becomes 10 + 10 * 0.25 = 12.5 before any time passes.
        range.SetMin(1);
        range.Update(0);
        Assert.Equal((12.5f, 10), (range.Value, range.Target));
        range.Update(1);
        Assert.Equal((10, 0, false), (range.Value, range.Progress, range.Animating));

        // A duration of 0 arrives at once, without an Update.
        range.SetMax(0);
        Assert.Equal((20, 1, false), (range.Value, range.Progress, range.Animating));
    }

    [Fact]
    public void A_timed_move_arrives_smoothly_and_goes_on_from_its_rate()
    {
        var move = new TimedInterpolator(0);
        move.SetDestination(1, 1);
        move.Update(0.5f);
        // Half the time covers more than half the way: 0.6875 is what 1.5t - 0.5t³ gives at t =
        // 0.5.
        Assert.Equal(0.6875f, move.X, 5);

        var rate = move.V;
        // A new destination given on the way must not make the speed jump, so the rate right after
        // the call is compared with the one before it.
        move.SetDestinationWithSpeedAndTime(5, 2, 3);
        move.Update(0.001f);
        Assert.Equal(rate, move.V, 0.01f);
        // This stops at 2.999 of 3 seconds, close to the goal but not arrived. The next step goes
        // past the end and must land exactly on 5 with the requested speed of 2.
        move.Update(2.998f);
        Assert.Equal([5, 2], [move.X, move.V], (a, b) => MathF.Abs(a - b) < 0.01f);
        Assert.False(move.Arrived());
        move.Update(1);
        Assert.Equal((5, 2, true), (move.X, move.V, move.Arrived()));

        // So short a time counts as none: the value is there without an Update, at rest.
        move.SetDestination(7, 0.0005f);
        Assert.Equal((7, 0, true), (move.X, move.V, move.Arrived()));
    }

    [Fact]
    public void A_timed_angle_takes_the_short_way_round()
    {
        var move = new TimedInterpolator(3);
        // With the angle fix the way from 3 to -3 leads across pi, about 0.28 long instead of 6,
        // so the absolute value stays between 3 and pi and does not pass through 0.
        move.SetAngleFix(true);
        move.SetDestination(-3, 1);
        for (var i = 0; i < 10; i++)
        {
            Assert.InRange(MathF.Abs(move.GetCurrentValue()), 3 - 1e-4f, 3.1416f);
            // Ten steps add up to 1.001 seconds, just past the end, so rounding cannot leave the
            // move unfinished.
            move.Update(0.1001f);
        }
        Assert.Equal(-3, move.GetCurrentValue(), 5);
    }

    [Fact]
    public void A_timed_lerp_follows_the_game_clock()
    {
        var lerp = new TimedLerp(1, 3, 10 * SteppedClock.BattleStep);
        Frames(5);
        Assert.Equal(2, lerp.Value, 4);
        // One frame more than the ten steps need, so that the lerp has surely ended.
        Frames(6);
        Assert.Equal((3, true), (lerp.Value, lerp.Done));
        Assert.Equal(4, new TimedLerp(4).Value);
    }

    [Fact]
    public void Statistics()
    {
        // The average stays 0 until the window of three is full: (3 + 6 + 9) / 3 = 6, then 3 drops
        // out and (6 + 9 + 12) / 3 = 9.
        var average = new MovingAverage(3);
        float[] seen =
        [
            .. new float[] { 3, 6, 9, 12 }.Select(s =>
            {
                average.SubmitSample(s);
                return average.Value;
            }),
        ];
        Assert.Equal([0, 0, 6, 9], seen);

        var stats = new NumericSampleStats();
        stats.AddSample(1);
        Assert.Equal((0, 0), (stats.Variance, stats.StdDev));
        stats.AddSample(3);
        Assert.Equal("mean=2.0000, stddev=1.0000, range=1.0000-3.0000, N=2", stats.GetDebugString());
        // The variance divides by the number of samples: 1 and 3 lie 1 from their mean, so (1 + 1)
        // / 2 = 1. Dividing by one less would give 2.
        Assert.Equal((1, 4), (stats.Variance, stats.Sum));
    }

    [Fact]
    public void Colours_from_numbers_and_texts()
    {
        // The top byte of the number is alpha, here 0. In the float version 0.5 * 255 = 127.5 is
        // cut to 127, not rounded up.
        Assert.Equal(new Color32(255, 255, 255, 0), ColorTools.FromHex(0x00FFFFFF));
        Assert.Equal(new Color32(255, 127, 0, 255), ColorTools.FromRgba(1f, 0.5f, 0, 1));
        // Three, six or eight hex digits after # are read, and a single digit stands for a doubled
        // one (#369 is #336699). A wrong length, a missing # or a space inside yields the
        // fallback, which is black if none is passed.
        var fallback = Color.Red;
        (string?, Color)[] cases =
        [
            ("#336699", new Color(0.2f, 0.4f, 0.6f)),
            ("#33669900", new Color(0.2f, 0.4f, 0.6f, 0)),
            ("#369", new Color(0.2f, 0.4f, 0.6f)),
            ("", fallback),
            (null, fallback),
            ("#12345", fallback),
            ("336699", fallback),
            ("#33 699", fallback),
        ];
        Assert.All(cases, c => Assert.Equal(c.Item2, ColorTools.ColorFromString(c.Item1, fallback)));
        Assert.Equal(Color.Black, ColorTools.ColorFromString(""));
        Assert.Equal(new Color(1, 0, 0, 0.5f), Color.Red.CopyWithAlpha(0.5f));
    }
}
