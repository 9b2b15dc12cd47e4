using System.Diagnostics;
using Brightoak.Engine.Desktop;
using SDL;

public class WindowInputTests : EngineTest
{
    [Fact]
    public async Task Twenty_instant_clicks_a_turn_of_the_wheel_and_typed_text_reach_the_game()
    {
        // Turned towards the user, the wheel shows what comes later.
        Assert.Equal((20, 20, new Vec2(0, -2), "oak"), await InWindow(CountInput));
    }

    [Fact]
    public async Task The_game_goes_on_while_the_system_holds_its_window() => Assert.Equal(3, await InWindow(CountFramesWhileHeld));

    private static Task<T> InWindow<T>(Func<T> test)
    {
        Assert.SkipUnless(
            Environment.GetEnvironmentVariable("XAUTHORITY")?.Contains("xvfb-run") == true,
            "it would click on a real desktop"
        );
        // A thread of its own, so that this window's OpenGL context doesn't replace that of the screenshot tests.
        return Task.Factory.StartNew(test, TestContext.Current.CancellationToken, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    private static int CountFramesWhileHeld()
    {
        using var host = DesktopHost.Open("HoldTest");
        Frames(3);
        var before = Clock.Frame;
        // What Windows and macOS send from inside their loops for dragging and resizing.
        var exposed = new SDL_Event
        {
            window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = 1 },
        };
        for (var i = 0; i < 3; i++)
            Push(exposed);
        var frames = Clock.Frame - before;
        EngineHost.Reset();
        return frames;
    }

    private static unsafe void Push(SDL_Event e) => SDL3.SDL_PushEvent(&e);

    private static (int Presses, int Releases, Vec2 Wheel, string Typed) CountInput()
    {
        using var host = DesktopHost.Open("ClickTest");
        App.TargetFrameRate = 20;
        Frames(3);
        using var user = Process.Start(
            "xdotool",
            "search --sync --name ClickTest windowfocus --sync %1 mousemove --window %1 100 100 click --repeat 20 --delay 1 1 click --repeat 2 --delay 1 5 sleep 0.1 type oak"
        );
        var presses = 0;
        var releases = 0;
        var wheel = Vec2.Zero;
        var typed = "";
        for (var frame = 0; frame < 600 && typed.Length < 3; frame++)
        {
            Frames();
            presses += Pointer.Pressed ? 1 : 0;
            releases += Pointer.Released ? 1 : 0;
            wheel += Pointer.Wheel;
            typed += string.Concat(Keys.Typed);
        }
        user.Kill();
        EngineHost.Reset();
        return (presses, releases, wheel, typed);
    }
}
