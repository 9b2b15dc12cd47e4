/// <summary>
/// Checks a timer that runs locally while following a server value, called the rabbit value.
/// SetRabbitValue supplies the server's time and Tick moves the local one, which closes small gaps
/// by running faster or slower and large ones by jumping. Further cases cover the stop at the
/// target, progress and a timer without an end.
/// </summary>
public sealed class ReplicatedTimerTests : EngineTest
{
    private const float Step = SteppedClock.BattleStep;

    [Theory]
    [InlineData(0, 60, 1)]
    [InlineData(60, 0, -1)]
    public void A_timer_catches_up_without_jumping(float start, float target, int way)
    {
        var timer = new ReplicatedTimer(0.05f, start, target);
        // The server starts 0.2 ahead in the running direction, so the timer has a gap to close.
        var server = start + way * 0.2f;
        for (var i = 0; i < 400; i++)
        {
            server += way * Step;
            timer.SetRabbitValue(server);
            var before = timer.Value;
            timer.Tick(Step);
            // Multiplying by way makes the step positive for both directions. The range means the
            // timer never stands still, runs backwards or leaps while catching up.
            Assert.InRange((timer.Value - before) * way, 0.59f * Step, 1.42f * Step);
        }
        // The remaining gap must lie within the 0.05 given to the constructor, plus a little for
        // rounding.
        Assert.InRange(MathF.Abs(timer.Value - server), 0, 0.0501f);
    }

    [Fact]
    public void A_timer_far_off_jumps()
    {
        var warnings = new List<string>();
        EngineLog.Received += (text, _, _) => warnings.Add(text);
        var timer = new ReplicatedTimer(0.05f, 0, 60);
        // A gap of 4.9 leaves the value for Tick to correct, but 5.1 is taken over at once, with a
        // warning.
        timer.SetRabbitValue(4.9f);
        Assert.Equal((0, 4.9f), (timer.Value, timer.RabbitValue));
        Assert.Empty(warnings);
        timer.SetRabbitValue(5.1f);
        Assert.Equal(5.1f, timer.Value);
        Assert.Equal(["Skipping in replicated timer"], warnings);
    }

    [Fact]
    public void A_timer_stops_at_its_target()
    {
        var down = new ReplicatedTimer(0.05f, 30, 0);
        down.Tick(31);
        Assert.Equal((0, true), (down.Value, down.IsDone));

        var up = new ReplicatedTimer(0.05f, 0, 10);
        up.Tick(4);
        // Tick moves Progress to 4 / 10 but leaves ActualProgress at 0.
        Assert.Equal((0.4f, 0), (up.Progress, up.ActualProgress));
        up.AddTime(8);
        // AddTime may pass the target; the next Tick pulls the value back to 10.
        Assert.Equal(12, up.Value);
        up.Tick(0.1f);
        Assert.Equal(10, up.Value);

        var endless = new ReplicatedTimer(0.05f, 0, float.PositiveInfinity);
        endless.Tick(1000);
        // Dividing by an infinite target gives progress 0 however long it runs, and the end is
        // never reached.
        Assert.Equal((0, false), (endless.Progress, endless.IsDone));
    }
}
