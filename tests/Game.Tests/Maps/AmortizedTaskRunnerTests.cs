/*
 * Checks how AmortizedTaskRunner spreads an iterator's work over frames. Each read of KeepWaiting
 * runs one frame's share and tells whether to call again, so the loops here drive the work. What
 * the iterator yields steers it: null, a wait, an action, a nested iterator or a section name. The
 * manual clock is installed before each test.
 */
using System.Collections;

public class AmortizedTaskRunnerTests : GameTest
{
    private sealed class ManualClock : IClockSource
    {
        public double RealTime { get; set; }

        public float NextFrame() => 0.016f;
    }

    private readonly ManualClock _clock = new();

    public AmortizedTaskRunnerTests()
    {
        EngineHost.StartHeadless(_clock);
    }

    [Fact]
    public void AFrameEndsWithItsBudgetOrAtAWait()
    {
        var steps = 0;
        IEnumerator Work()
        {
            // Each step costs 4 ms of a 10 ms budget, so a frame holds three. The third yield
            // comes before its steps++, hence 2, then 5 and 8. The call that finishes the work
            // still returns true, which records the 11.
            for (; steps < 10; steps++)
            {
                _clock.RealTime += 0.004;
                yield return null;
            }
            yield return Wait.Seconds(100); // ends the frame's share, no more
            steps++;
        }
        var runner = new AmortizedTaskRunner(Work(), 0.01f, "work", null);

        List<int> done = [];
        while (runner.KeepWaiting)
            done.Add(steps);

        Assert.Equal([2, 5, 8, 10, 11], done);
    }

    [Fact]
    public void AnActionRunsBesideTheFrames()
    {
        using var mayEnd = new ManualResetEventSlim();
        var thread = 0;
        var goesOn = false;
        IEnumerator Work()
        {
            yield return (Action)(
                () =>
                {
                    thread = Environment.CurrentManagedThreadId;
                    mayEnd.Wait();
                }
            );
            goesOn = true;
        }
        var runner = new AmortizedTaskRunner(Work(), 0.01f, "work", null);
        // The manual clock moves only when a step moves it, and this work never does, so real time
        // takes over before the first frame.
        EngineHost.StartHeadless(new WallClock());

        Assert.True(runner.KeepWaiting);
        Assert.False(goesOn);
        mayEnd.Set();
        while (runner.KeepWaiting)
            Assert.NotEqual(Environment.CurrentManagedThreadId, thread);
        Assert.True(goesOn);
    }

    [Fact]
    public void SectionsAreReportedInnermostFirst()
    {
        var profiling = new Profiling();
        profiling.ResetCounters(true, "level");
        // A name opens a section and an empty one closes it. The inner iterator has its own, so
        // closing B leaves A open; the 7 changes nothing.
        IEnumerator Inner()
        {
            yield return "B";
            yield return "";
        }
        IEnumerator Work()
        {
            yield return "A";
            yield return Inner();
            yield return 7;
            yield return "";
        }

        var runner = new AmortizedTaskRunner(Work(), 0, "work", "S");
        while (runner.KeepWaiting) { }

        Assert.Equal([">S:A", ">S:B", "<S:B", "<S:A"], profiling.GetReport().Events!.Select(e => e.Title));
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(0.01f)]
    public void AnExceptionEndsTheWorkAndIsStored(float budget)
    {
        var cleaned = false;
        IEnumerator Work()
        {
            try
            {
                // The iterator is suspended here when the action throws, so its finally block runs
                // only if the runner resumes or disposes it.
                yield return (Action)(() => throw new InvalidDataException());
            }
            finally
            {
                cleaned = true;
            }
        }

        var runner = new AmortizedTaskRunner(Work(), budget, "work", null);
        while (runner.KeepWaiting) { }

        Assert.IsType<InvalidDataException>(runner.Error);
        Assert.True(cleaned);
    }
}
