/*
 * Runs the real program once with the PlayEveryMode script, follows its reports in game time and
 * compares the modes played with SampleBattles.Modes.
 */
using Brightoak.Desktop;

public sealed class EveryModeTests : EngineTest
{
    private const int MaxGameSecondsPerMode = 400;

    [Fact]
    public void Every_mode_is_loaded_drawn_and_left_in_the_window()
    {
        using var display = new VirtualDisplay();
        using var game = new GameProcess(display, nameof(ScriptedPlayer.PlayEveryMode), null, "--sample", "veteran");
        List<string> played = [];
        var (now, since) = (0, 0);

        foreach (var report in game.Reports())
        {
            if (report is ["played", var mode])
            {
                played.Add(mode);
                // Each finished mode restarts the limit; the first one also has to cover the
                // start, since both times begin at 0.
                since = now;
            }
            else if (report is ["time", var seconds, var place])
            {
                now = int.Parse(seconds);
                game.AssertNoErrors();
                Assert.True(now - since < MaxGameSecondsPerMode, $"The player is stuck in {place} after {string.Join(", ", played)}");
            }
        }

        game.AssertEndedWell();
        // Order counts too, and a mode that is missing or repeated fails.
        Assert.Equal(SampleBattles.Modes.Select(static mode => $"{mode}"), played);
    }
}
