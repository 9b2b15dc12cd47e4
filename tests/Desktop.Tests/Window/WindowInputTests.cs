using System.Diagnostics;
using Brightoak.Engine.Desktop;

public class WindowInputTests : EngineTest
{
    [Fact]
    public async Task Twenty_instant_clicks_and_typed_text_reach_the_game()
    {
        Assert.SkipUnless(
            Environment.GetEnvironmentVariable("XAUTHORITY")?.Contains("xvfb-run") == true,
            "it would click on a real desktop"
        );

        // A thread of its own, so that this window's OpenGL context doesn't replace that of the screenshot tests.
        var (presses, releases, typed) = await Task.Factory.StartNew(
            CountInput,
            TestContext.Current.CancellationToken,
            TaskCreationOptions.LongRunning,
            TaskScheduler.Default
        );

        Assert.Equal((20, 20, "oak"), (presses, releases, typed));
    }

    private static (int Presses, int Releases, string Typed) CountInput()
    {
        using var host = DesktopHost.Open("ClickTest");
        App.TargetFrameRate = 20;
        Frames(3);
        using var user = Process.Start(
            "xdotool",
            "search --sync --name ClickTest windowfocus --sync %1 mousemove --window %1 100 100 click --repeat 20 --delay 1 1 sleep 0.1 type oak"
        );
        var presses = 0;
        var releases = 0;
        var typed = "";
        for (var frame = 0; frame < 600 && typed.Length < 3; frame++)
        {
            Frames();
            presses += Pointer.Pressed ? 1 : 0;
            releases += Pointer.Released ? 1 : 0;
            typed += string.Concat(Keys.Typed);
        }
        user.Kill();
        EngineHost.Reset();
        return (presses, releases, typed);
    }
}
