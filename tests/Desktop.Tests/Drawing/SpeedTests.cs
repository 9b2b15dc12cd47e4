public sealed class SpeedTests : ScreenshotTest
{
    [Fact]
    public void A_busy_battle_needs_few_draw_calls_and_no_new_memory() =>
        OnScreen(
            540,
            960,
            () =>
            {
                Crowd.Make();
                EngineHost.RunFrames(30);
                Keep("crowd");
                var before = GC.GetAllocatedBytesForCurrentThread();
                EngineHost.RunFrames(20);
                Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
                Assert.InRange(Host.DrawCalls, 1, 10);
            }
        );
}
