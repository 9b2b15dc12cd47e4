/// <summary>Uses controls with the mouse and looks at what changes on the screen.</summary>
public sealed class ControlScreenshotTests : ScreenshotTest
{
    private static readonly Color s_paper = new(0.96f, 0.93f, 0.86f),
        s_ink = new(0.3f, 0.22f, 0.16f),
        s_green = new(0.35f, 0.65f, 0.3f);

    private readonly InputState _player = new();

    [Fact]
    public void Controls_show_what_is_done_with_them() =>
        OnScreen(
            540,
            960,
            () =>
            {
                Host.Start(new SteppedClock(), new NoInput { State = Play });
                var camera = New("camera").Add<Camera>();
                camera.OrthoSize = 480;
                camera.Clear = new Color(0.55f, 0.75f, 0.85f);
                camera.Transform.LocalPosition = new Vec3(270, 480);
                var canvas = UiCanvas.Make("canvas", null, camera);
                canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;
                New("pointer").Add<PointerModule>();

                var slider = Box(canvas.Transform, 40, 880, 300, 20, s_paper).Add<Slider>();
                slider.Bar = Box(slider.Transform, 0, 0, 0, 20, s_green).Rect;
                slider.Handle = Box(slider.Transform, -15, -10, 30, 40, s_ink).Rect;

                var toggle = Box(canvas.Transform, 400, 860, 60, 60, s_paper).Add<Toggle>();
                toggle.Mark = Box(toggle.Transform, 10, 10, 40, 40, s_green).Get<UiImage>();
                toggle.Mark!.CatchesPointer = false;

                var field = Box(canvas.Transform, 40, 780, 300, 50, s_paper).Add<InputField>();
                field.Object.Add<ClipRect>();
                field.Line = Words(field.Transform, "");

                var down = Box(canvas.Transform, 40, 700, 300, 50, s_paper).Add<DropDown>();
                down.Caption = Words(down.Transform, "");
                down.AddOptions("Neutral", "Air", "Earth", "Fire", "Water");

                Frame();
                Assert.True(Within(new Rect(25, 870, 330, 40), () => Drag(new Vec2(42, 890), new Vec2(240, 890))));
                Assert.True(Within(new Rect(410, 870, 40, 40), () => Drag(new Vec2(430, 890), new Vec2(430, 890))));
                Assert.True(
                    Within(
                        new Rect(40, 780, 300, 50),
                        () =>
                        {
                            Drag(new Vec2(100, 800), new Vec2(100, 800));
                            Type("A line that is far too long for it");
                        }
                    )
                );

                // The text field gives up its caret, and the list opens.
                Assert.True(Within(new Rect(40, 450, 300, 380), () => Drag(new Vec2(100, 720), new Vec2(100, 720))));
                Keep("controls");
            }
        );

    /// <summary>Whether something changes, and nothing outside an area.</summary>
    private static bool Within(Rect area, Action change)
    {
        var before = Frame();
        change();
        var changed = before.ChangesTo(Frame());
        Assert.Equal(changed, area.Intersect(changed));
        return changed.width > 0;
    }

    private static SceneObject Box(Transform parent, float x, float y, float width, float height, Color color)
    {
        var box = New("box", parent);
        box.Rect.Pivot = Vec2.Zero;
        box.Rect.Place(Vec2.Zero, new Vec2(x, y), new Vec2(width, height));
        box.Add<UiImage>().Color = color;
        return box;
    }

    private static Label Words(Transform parent, string text)
    {
        var label = New("text", parent).Add<Label>();
        label.Object.Rect.Fill(8);
        label.Text = text;
        label.Color = s_ink;
        label.FontSize = 28;
        label.Align = TextAlign.Left;
        label.CatchesPointer = false;
        return label;
    }

    private void Drag(Vec2 from, Vec2 to)
    {
        _player.MousePosition = from;
        _player.Buttons = 1;
        EngineHost.Step();
        _player.MousePosition = to;
        EngineHost.Step();
        _player.Buttons = 0;
        EngineHost.Step();
    }

    private void Type(string text)
    {
        _player.Typed.AddRange(text);
        EngineHost.Step();
        _player.Typed.Clear();
    }

    private void Play(InputState state)
    {
        state.MousePosition = _player.MousePosition;
        state.Buttons = _player.Buttons;
        state.Typed.Clear();
        state.Typed.AddRange(_player.Typed);
    }
}
