using System.Diagnostics;
using System.Text.RegularExpressions;
using Brightoak.Engine.Desktop;
using SDL;

public class WindowInputTests : EngineTest
{
    [Fact]
    public async Task Twenty_instant_clicks_a_turn_of_the_wheel_and_typed_text_reach_the_game()
    {
        // Turned towards the user, the wheel shows what comes later.
        Assert.Equal((20, 20, new Vec2(0, -2), "oak", true), await InWindow(CountInput));
    }

    [Fact]
    public async Task The_game_goes_on_while_the_system_holds_its_window_and_takes_what_was_touched_and_typed() =>
        Assert.Equal((3, "pressed at 0.25,0.75 held at 0.5,0.5 released at 0.5,0.25", "Left Home"), await InWindow(TakeEvents));

    /// <summary>Most keys have the same name on both sides, apart from the order of its words.</summary>
    [Fact]
    public void Each_key_is_taken_for_itself()
    {
        var known = 0;
        foreach (var code in Enum.GetValues<SDL_Keycode>().Distinct())
        {
            var name = Regex.Replace($"{code}"["SDLK_".Length..], "^(L|R)(?=(SHIFT|CTRL|ALT|GUI|EFTBRACKET|IGHTBRACKET)$)", "$1_");
            foreach (
                var (theirs, ours) in new[]
                {
                    ("KP_", "PAD"),
                    ("L_EFTBRACKET", "BRACKETLEFT"),
                    ("R_IGHTBRACKET", "BRACKETRIGHT"),
                    ("L_", "LEFT"),
                    ("R_", "RIGHT"),
                    ("CTRL", "CONTROL"),
                    ("GUI", "SUPER"),
                    ("RETURN", "ENTER"),
                    ("EQUALS", "EQUAL"),
                }
            )
                name = name.Replace(theirs, ours);
            if (name.Length == 1 && char.IsDigit(name[0]))
                name = "DIGIT" + name;
            if (!Enum.TryParse<Key>(name, true, out var key))
                continue;
            Assert.Equal(key, KeyMap.ToKey(code));
            known++;
        }
        Assert.Equal(Enum.GetValues<Key>().Length, known + 1);
    }

    private static Task<T> InWindow<T>(Func<T> test)
    {
        Assert.SkipUnless(
            Environment.GetEnvironmentVariable("XAUTHORITY")?.Contains("xvfb-run") == true,
            "it would click on a real desktop"
        );
        // A thread of its own, so that this window's OpenGL context doesn't replace that of the screenshot tests.
        return Task.Factory.StartNew(test, TestContext.Current.CancellationToken, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    private static (int FramesWhileHeld, string Touches, string Keys) TakeEvents()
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

        List<string> touches = [],
            keys = [];
        foreach (
            var (type, x, y) in new[]
            {
                (SDL_EventType.SDL_EVENT_FINGER_DOWN, 0.25f, 0.25f),
                (SDL_EventType.SDL_EVENT_FINGER_MOTION, 0.5f, 0.5f),
                (SDL_EventType.SDL_EVENT_FINGER_UP, 0.5f, 0.75f),
            }
        )
        {
            Push(
                new SDL_Event
                {
                    tfinger = new()
                    {
                        type = type,
                        fingerID = (SDL_FingerID)5,
                        x = x,
                        y = y,
                    },
                }
            );
            Frames();
            var (place, what) = (Pointer.Position / new Vec2(Screen.Width, Screen.Height), "held");
            if (Pointer.Pressed)
                what = "pressed";
            if (Pointer.Released)
                what = "released";
            touches.Add(FormattableString.Invariant($"{what} at {place.x:0.##},{place.y:0.##}"));
        }
        foreach (var code in new[] { SDL_Keycode.SDLK_LEFT, SDL_Keycode.SDLK_HOME })
        {
            Push(
                new SDL_Event
                {
                    key = new()
                    {
                        type = SDL_EventType.SDL_EVENT_KEY_DOWN,
                        key = code,
                        down = true,
                    },
                }
            );
            Frames();
            keys.AddRange(Enum.GetValues<Key>().Where(Keys.Down).Select(static key => $"{key}"));
        }
        EngineHost.Reset();
        return (frames, string.Join(' ', touches), string.Join(' ', keys));
    }

    private static unsafe void Push(SDL_Event e) => SDL3.SDL_PushEvent(&e);

    private static (int Presses, int Releases, Vec2 Wheel, string Typed, bool PlaysOn) CountInput()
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

        // Without a window manager nobody would give the focus back, so the game doesn't wait for it.
        var (hadFocus, wasClicked) = (true, false);
        using var other = Process.Start("xdotool", "search --maxdepth 0 --name \"\" windowfocus sleep 0.2 click 1");
        for (var frame = 0; frame < 600 && !wasClicked; frame++)
        {
            Frames();
            hadFocus &= App.HasFocus;
            wasClicked = Pointer.Pressed;
        }
        other.Kill();
        EngineHost.Reset();
        return (presses, releases, wheel, typed, hadFocus && wasClicked);
    }
}
