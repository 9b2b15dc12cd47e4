/*
 * Runs a series of animated scenes in one app and records as text what changes at fixed moments,
 * then compares the whole record with Motion.txt. The single test opens the scenes in a set order,
 * and nearly all pass through Trace, which takes a snapshot with Look, acts, and steps the clock
 * with Seconds. Lines gather in _lines and are checked once at the end. GoHome brings the menu
 * back to the same state between scenes, since a leftover window would alter the next snapshot.
 */
using System.Reflection;
using Brightoak;
using Brightoak.UI;
using Proto;

/// <summary>
/// Compares where things are while they fly, slide, fall, fade and count with Motion.txt: after each step of time stands what looks other
/// than before. After a change that is meant, run this class with ACCEPT=1 and look at the difference before you commit it.
/// </summary>
public sealed class MotionTests : AppTest
{
    /// <summary>
    /// The moments in s_steps are multiples of this, so each falls on a whole frame: 0.15 s is 3
    /// frames, 4 s is 80.
    /// </summary>
    private const float FrameTime = 0.05f;

    /// <summary>Seconds since the start.</summary>
    private static readonly float[] s_steps = [0.15f, 0.4f, 0.8f, 1.4f, 2.2f, 4];

    /// <summary>
    /// Shared by all scenes and only appended to, so changing the order of scenes changes the text
    /// that is compared.
    /// </summary>
    private readonly List<string> _lines = [];

    [Fact]
    public void Things_move_as_they_should()
    {
        // The host is started here, before Start, with a clock that advances a fixed time per
        // frame, so the record does not depend on the speed of the machine.
        EngineHost.Start(
            new SteppedClock(FrameTime),
            Mouse,
            new NoRenderDevice(),
            new FixedTextShaper(),
            new NoImageCodec(),
            new SilentOutput()
        );
        EngineHost.SkipsDrawing = true;
        // Opening a sample then leaves the account as it is, and a scene does not depend on what a
        // sample would have prepared.
        AppSamples.PrepareAccount = static _ => { };
        Start();
        foreach (
            var (name, taps) in new[]
            {
                ("chest", 2),
                ("chest-new-hero", 1),
                ("card-level-up", 1),
                ("prize", 0),
                ("player-level-up", 1),
                ("inbox", 0),
            }
        )
        {
            var open = AppSamples.All.First(sample => sample.Name == name).Open;
            // The first time, sprites load in real time.
            open();
            Seconds(2);
            GoHome();
            Trace($"# {name}", open);
            // Each tap is traced on its own, so its changes are measured against the state just
            // before it and its times count from the tap.
            for (var tap = 0; tap < taps; tap++)
                Trace("a tap", () => Mouse.Click(new Vec2(Screen.Width / 2f, Screen.Height / 2f)));
            GoHome();
        }
        // A first showing at the old count lets the panel settle. The 150 trophies added
        // afterwards then give the bar a distance to travel when it is shown again.
        MenuPanels.Show<TrophyProgressPanel>();
        Seconds(4);
        GoHome();
        Player.Inventory.Player.Trophies += 150;
        Trace("# more trophies on their road", static () => MenuPanels.Show<TrophyProgressPanel>(), "TrophyProgressPanel: bar_frame");
        MainMenuScene.Instance!.ResetCurrentPanelStack();
        GoHome();
        Trace("# another column", static () => MainMenuScene.Instance!.SetStateFocusPanel((int)MenuColumn.Heroes), "MainMenuScene: ");
        GoHome();
        TraceNumbers();
        TraceStory();
        TraceFlight();
        TraceSparks();
        AcceptedText.Check("Motion.txt", _lines);
    }

    /// <summary>What counts up when something has been won.</summary>
    private void TraceNumbers()
    {
        // The trace is limited to this bar by root, which keeps other movement in the panel out of
        // the record.
        var points = MenuPanels.Show<QuestsPanel>().Object.GetInChildren<QuestPointsProgressBar>()!;
        Seconds(2);
        Trace("# points for a quest", () => points.AddPoints(25), root: points);
        MainMenuScene.Instance!.ResetCurrentPanelStack();
        GoHome();
        var chest = FindFirst<ChestInfo>()!;
        Trace("# keys for the chest", () => chest.AddKeyReward(3, 0.8f), root: chest);
    }

    private void TraceFlight()
    {
        var flights = FlyingObjectManager.Instance;
        Trace(
            "# a reward that flies to its counter",
            () =>
            {
                // The start time is taken before the effect begins, so the callback can report how
                // long the first object took.
                var (start, counter) = (Clock.Time, MainMenuScene.Instance!.TopBar.Transform.Position);
                flights.PlayEffect(FlyingObjectManager.EObjectType.Gold, default, counter, 15, spread => Note(Clock.Time - start, spread));
            },
            root: flights
        );

        // The callback runs while frames advance, so its line comes before the heading of the step
        // in progress: an arrival at 0.6 s is written ahead of "after 0.8 s".
        void Note(float time, float spread) =>
            _lines.Add(FormattableString.Invariant($"  the first arrives after {time:0.00} s, the last {spread:0.00} s later"));
    }

    private void TraceStory()
    {
        // The action itself waits until the player has loaded, so the steps count from that point
        // and not from the opening of the modal.
        Trace(
            "# story",
            static () =>
            {
                StorySequencePlayerModal.Open().Setup(StoryId.BackStory, null);
                Until(static () => FindFirst<StorySequencePlayer>() is { IsAsyncInitComplete: true });
            }
        );
        Trace("a tap", () => Mouse.Click(new Vec2(Screen.Width / 2f, Screen.Height / 2f)));
        GoHome();
    }

    private void TraceSparks()
    {
        var modal = InboxModal.Open();
        Seconds(1);
        // Reflection finds the styles, so a new public static field is traced without a change
        // here, but it must hold a Style or the cast fails.
        foreach (var field in typeof(UiSparks).GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            var sparks = UiSparks.Add(modal.Object.Rect, (UiSparks.Style)field.GetValue(null)!, field.Name);
            Trace($"# sparks: {field.Name}", sparks.Play);
            // Removed before the next style, whose snapshots would otherwise contain these sparks
            // too.
            Destroy(sparks.Object);
        }
    }

    /// <param name="only">How the lines begin that matter.</param>
    private void Trace(string title, Action act, string only = "", Component? root = null)
    {
        _lines.Add(title);
        var before = Look(root);
        var isModalOpen = Root.GetTopModal(true) is not null;
        // The same seed before each action makes random scatter repeat from run to run.
        Rng.Seed(1);
        act();
        var modal = Root.GetTopModal(true);
        // This holds only if a modal was open before the action and none is left, as when a tap
        // dismisses the last window. Stepping on would record the menu behind it.
        if (isModalOpen && modal is null)
        {
            _lines.Add("  closed at once");
            return;
        }
        var time = 0f;
        foreach (var step in s_steps)
        {
            // Steps are times since the action, so only the difference is waited: 3 frames to 0.15
            // s, then 5 more to 0.4 s.
            Seconds(step - time);
            time = step;
            // Another modal on top ends the trace as well, since comparing two different windows
            // would list nearly all their lines.
            if (Root.GetTopModal(true) != modal)
            {
                _lines.Add(FormattableString.Invariant($"  closed after {step} s"));
                return;
            }
            var now = Look(root);
            // Except keeps lines that are new since the previous step, so things that vanished are
            // not listed and equal lines appear once. The empty default of only matches every
            // line.
            var changes = now.Except(before).Where(line => line.StartsWith(only)).ToList();
            before = now;
            if (changes.Count > 0)
                _lines.AddRange([FormattableString.Invariant($"  after {step} s"), .. changes.Select(static line => "    " + line)]);
        }
    }

    private static List<string> Look(Component? root)
    {
        // Without a root the top modal is read, or the menu's scroller if none is open. This is
        // decided at each call, so a trace that opens a window starts from the menu and continues
        // in the window.
        root ??= (Component?)Root.GetTopModal(true) ?? MainMenuScene.Instance!.MainScroller;
        return [.. ScreenReader.Read(root), .. LayoutReader.Read(root.Object, withEffects: true)];
    }

    /// <summary>
    /// Rounding matters because a float quotient can land just below a whole number, and a plain
    /// cast would then lose a frame.
    /// </summary>
    private static void Seconds(float time) => Frames((int)MathF.Round(time / FrameTime));

    private static void GoHome()
    {
        while (Root.GetTopModal(true) is { } modal)
        {
            modal.Close();
            // One second of frames lets the closing finish before the next modal is looked for.
            Seconds(1);
        }
        MainMenuScene.Instance!.SetStateFocusPanel((int)MenuColumn.Home);
        Seconds(2);
    }
}
