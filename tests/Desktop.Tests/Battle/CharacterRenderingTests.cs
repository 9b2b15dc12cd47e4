/*
 * Renders battle characters on a 540 by 960 screen and checks what a health bar changes in the
 * picture and what a crowd costs. Both tests build their scene through CharacterCrowd inside
 * OnScreen, prepare it before adding members, and let frames run before they measure. One compares
 * two frames, the other counts allocated bytes and draw calls.
 */
using Proto;

public sealed class CharacterRenderingTests : ScreenshotTest
{
    [Fact]
    public void A_loss_of_health_shows_on_the_bar_above_the_head() =>
        OnScreen(
            540,
            960,
            () =>
            {
                CharacterCrowd.Prepare();
                CharacterCrowd.MakeCamera();
                var hero = CharacterCrowd.MakeMember(CharacterTypeId.Otho, new Vec2(384, 600));
                EngineHost.RunFrames(5);
                hero.Renderer.SetSequenceIndex(0);

                var before = Frame();
                hero.Bar.UpdateProgress(50, 100, 0, 0);
                EngineHost.RunFrames(20);
                var changes = before.ChangesTo(Frame());

                // 61 units wide, 110 to 140 units above the feet.
                const float Unit = 540 / 768f;
                Assert.InRange(changes.xMin, (384 - 32) * Unit, changes.xMax - 30);
                // With 768 units on 540 pixels, the right edge at 384 + 28 to 384 + 32 units falls
                // between pixels 289.7 and 292.5.
                Assert.InRange(changes.xMax, (384 + 28) * Unit, (384 + 32) * Unit);
                Assert.InRange(changes.yMin, (600 + 110) * Unit, changes.yMax);
                Assert.InRange(changes.yMax, changes.yMin, (600 + 140) * Unit);
            }
        );

    [Fact]
    public void A_crowd_with_bars_costs_no_memory_and_few_draw_calls() =>
        OnScreen(
            540,
            960,
            () =>
            {
                CharacterCrowd.Prepare();
                CharacterCrowd.MakeCamera();
                CharacterCrowd.Make(100);
                EngineHost.RunFrames(150);
                Keep("crowd");

                // The 150 frames above get one-time allocations out of the way; from here on a
                // single byte allocated on this thread fails the test.
                var before = GC.GetAllocatedBytesForCurrentThread();
                EngineHost.RunFrames(100);
                Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
                Assert.InRange(Host.DrawCalls, 1, 10);
            }
        );
}
