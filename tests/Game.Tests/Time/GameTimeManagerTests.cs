/// <summary>
/// Checks how GameTimeManager combines named requests for a time scale into the one Clock.Scale.
/// The smallest request wins; setting one to 1 withdraws it, and a change as slight as 0.5 to 0.505
/// is ignored. In a fade Current jumps to the target while Clock.Scale follows over unscaled time
/// through Update, which the test calls by hand. Its loop runs for twice the fade, so the second
/// half shows the scale staying at 0.
/// </summary>
public sealed class GameTimeManagerTests : GameTest
{
    [Fact]
    public void TheSmallestRequestWinsUntilItIsRemoved()
    {
        var time = GameTimeManager.Instance;
        time.SetTimeScale("slow", 0.5f);
        time.SetTimeScale("slower", 0.25f);
        time.SetTimeScale("fast", 2);
        Assert.Equal(0.25f, Clock.Scale);
        time.CancelTimeScale("slower");
        time.SetTimeScale("slow", 0.505f);
        Assert.Equal(0.5f, Clock.Scale);
        time.SetTimeScale("slow", 1);
        Assert.Equal((2f, "fast"), (Clock.Scale, time.GetCurrentIds()));
        time.Clear();
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void AFadeRunsInUnscaledTimeAndStaysAtItsTarget()
    {
        var time = GameTimeManager.Instance;
        time.SetTimeScale("stop", 0, 0.25f);
        Assert.Equal((0f, 1f), (time.Current, Clock.Scale));
        while (Clock.UnscaledTime < 0.5f)
        {
            Frames();
            time.Update();
            Assert.Equal(Math.Max(0, 1 - Clock.UnscaledTime / 0.25f), Clock.Scale, 0.001f);
        }
    }
}
