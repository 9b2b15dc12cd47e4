/*
 * Checks how a frame is divided into battle steps. Each case starts a headless battle on a clock
 * with a settable step, runs one Battle.Step and compares the step count, step length and battle
 * time.
 */
using Ticker;

public sealed class TickManagerTests : BattleTest
{
    /// <summary>
    /// At normal speed at most 6 steps run: 0.5 seconds are cut into 18 but only 6 are played, and
    /// the rest is dropped. At triple speed all 9 may run. A frame or scale of zero gives no step.
    /// </summary>
    [Theory]
    [InlineData(0f, 1f, 0, 0f)]
    [InlineData(0.016f, 0f, 0, 0f)]
    [InlineData(0.016f, 1f, 1, 0.016f)]
    [InlineData(0.03f, 1f, 1, 0.03f)]
    [InlineData(0.05f, 1f, 2, 0.025f)]
    [InlineData(0.25f, 1f, 6, 0.25f / 9)]
    [InlineData(0.5f, 1f, 6, 0.5f / 18)]
    [InlineData(0.25f / 3, 3f, 9, 0.25f / 9)]
    public void AFrameIsCutIntoEqualStepsAndCappedAtNormalSpeeds(float frame, float scale, int steps, float stepLength)
    {
        var clock = new SteppedClock();
        EngineHost.StartHeadless(clock);
        Start();
        var before = Battle.Mode.Timers.GameModeRunningTime;
        // Set after Start, so the start-up does not run at the tested length.
        clock.Step = frame;
        Clock.Scale = scale;
        Battle.Step();

        Assert.Equal(steps, Dt.NumSubSteps);
        Assert.Equal(stepLength, Dt.Fixed, 1e-6f);
        Assert.Equal(steps * stepLength, Battle.Mode.Timers.GameModeRunningTime - before, 1e-5f);
    }
}
