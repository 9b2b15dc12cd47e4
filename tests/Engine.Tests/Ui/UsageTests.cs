using System.Globalization;

/// <summary>
/// Uses each control as players do, changes of mind included, and writes down what it says and shows after each gesture. A change that is
/// meant shows as few lines in Usage.txt.
/// </summary>
public sealed class UsageTests : UiTest
{
    private readonly List<string> _lines = [];
    private readonly List<string> _heard = [];
    private Func<string> _state = () => "";
    private Transform _root = null!;

    public UsageTests() => New("pointer").Add<PointerModule>();

    [Fact]
    public void Controls_obey_as_they_should()
    {
        Page("button", Buttons);
        Page("toggles", Toggles);
        Page("slider", Sliders);
        Page("scrolling", Scrolling);
        Page("a list that keeps few rows", Lists);
        Page("drop-down at the lower edge", DropDowns);
        Page("text field", Fields);
        Page("two fingers", Fingers);
        Page("keys that are held", HeldKeys);
        AcceptedText.Check("Usage.txt", _lines);
    }

    private void Page(string name, Action use)
    {
        _lines.Add($"## {name}");
        _root = New("page", Canvas.Transform).Rect.Fill();
        use();
        DestroyNow(_root);
        Ui.Select(null);
        // What was pressed last has no part in what comes next.
        Frames(40);
    }

    private void Buttons()
    {
        var button = Plate("button", _root, 100, 100, 100, 50).Object.Add<Button>();
        button.Clicked.Add(() => _heard.Add("clicked"));
        _state = () => Text($"{(button.IsDown ? "down" : "up")}{(button.IsSelected ? " selected" : "")} {button.StateGraphic!.StateColor}");
        Do("press", () => Mouse(150, 120, true));
        Do("release", () => Mouse(150, 120, false));
        Do("press, leave and release", () => Mouse(150, 120, true), () => Mouse(150, 300, true), () => Mouse(150, 300, false));
        Do("press, leave, come back and release", () => Mouse(150, 120, true), () => Mouse(150, 300, true), () => Click(150, 120));
        Do("press beside it, release on it", () => Mouse(150, 300, true), () => Mouse(150, 120, true), () => Mouse(150, 120, false));
        Do("Enter with nothing selected", () => Type("", Key.Enter));
        Click(150, 120);
        Do("Enter", () => Type("", Key.Enter));
        Do("Space", () => Type("", Key.Space));
        Do("the right button", () => Press(PointerButton.Right, 150, 120));
        Do("switched off while it is down", () => Mouse(150, 120, true), () => button.Interactable = false, () => Mouse(150, 120, false));
        Do("a click while it is off", () => Click(150, 120));
        Do("Enter while it is off", () => Type("", Key.Enter));
        button.Interactable = true;
        Do(
            "hidden while it is down",
            () => Mouse(150, 120, true),
            () => Toggle(button),
            () => Mouse(150, 120, false),
            () => Toggle(button)
        );
    }

    private void Toggles()
    {
        var group = New("group", _root).Add<ToggleGroup>();
        List<Toggle> toggles = [];
        for (var i = 0; i < 3; i++)
        {
            var toggle = Plate($"{i}", _root, 100 * i, 100, 100, 50).Object.Add<Toggle>();
            toggle.Mark = New("mark", toggle.Transform).Add<UiImage>();
            toggle.Mark.CatchesPointer = false;
            toggle.ValueChanged.Add(on => _heard.Add($"{toggle.Object.Name} {(on ? "on" : "off")}"));
            if (i < 2)
                toggle.Group = group;
            toggles.Add(toggle);
        }
        _state = () => string.Join(' ', toggles.Select(static toggle => toggle.Mark!.Enabled ? "x" : "-"));
        Do("the first", () => Click(50, 120));
        Do("the second", () => Click(150, 120));
        Do("the second again", () => Click(150, 120));
        Do("one of no group", () => Click(250, 120));
        Do("Enter", () => Type("", Key.Enter));
        Do("press and leave", () => Mouse(50, 120, true), () => Mouse(50, 300, true), () => Mouse(50, 300, false));
        toggles[0].Interactable = false;
        Do("one that is off", () => Click(50, 120));
    }

    private void Sliders()
    {
        var slider = Plate("slider", _root, 100, 100, 20, 200).Object.Add<Slider>();
        (slider.IsVertical, slider.Min, slider.Max) = (true, -1, 1);
        slider.Bar = Area("bar", slider.Transform, 100, 100, 20, 20);
        slider.Handle = Area("handle", slider.Transform, 100, 100, 20, 10);
        slider.ValueChanged.Add(value => _heard.Add(Text($"{value:0.##}")));
        _state = () => Text($"bar to {slider.Bar.AnchorMax.y:0.##}, handle at {slider.Handle.AnchorMin.y:0.##}");
        Do("press", () => Mouse(110, 150, true));
        Do("move", () => Mouse(400, 250, true));
        Do("beyond its end", () => Mouse(400, 900, true));
        Do("release", () => Mouse(400, 900, false));
        Do("move on", () => Mouse(110, 150, false));
        Do("down", () => Type("", Key.Down));
        Do("the right button", () => Press(PointerButton.Right, 110, 200));
        slider.Interactable = false;
        Do("a press while it is off", () => Click(110, 150), () => Type("", Key.Up));
    }

    private void Scrolling()
    {
        foreach (var movement in Enum.GetValues<ScrollMovement>())
        {
            foreach (var inertia in (bool[])[true, false])
            {
                var window = Plate("window", _root, 100, 100, 200, 200);
                var button = Plate("button", window, 100, 100, 200, 400);
                button.Object.Add<Button>().Clicked.Add(() => _heard.Add("clicked"));
                var view = window.Object.Add<ScrollView>();
                (view.Content, view.Vertical, view.Movement, view.Inertia) = (button, false, movement, inertia);
                button.SizeDelta = new Vec2(600, 200);
                _lines.Add($"{movement}{(inertia ? "" : " without inertia")}");
                _state = () => Text($"{button.AnchoredPosition.x:0.#} ({view.HorizontalPosition:0.##})");
                Do("a small move", () => Mouse(250, 150, true), () => Mouse(245, 150, true), () => Mouse(245, 150, false));
                Do("a swipe", () => Mouse(250, 150, true), () => Mouse(220, 160, true), () => Mouse(180, 170, true));
                Do("let go", () => Mouse(180, 170, false));
                Follow(6);
                Do("touched again", () => Mouse(180, 170, true), () => Frames(3), () => Mouse(180, 170, false));
                Do("far to the right", () => Mouse(110, 150, true), () => Mouse(200, 150, true), () => Mouse(500, 150, true));
                Do("let go", () => Mouse(500, 150, false));
                Follow(8);
                Do("the wheel", () => Mouse(150, 150, false, -1));
                view.HorizontalPosition = 0.5f;
                Do("put into the middle", static () => Frames());
                DestroyNow(window);
            }
        }
    }

    private void Lists()
    {
        var window = Plate("window", _root, 100, 100, 200, 200);
        var content = New("content", window).Rect;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new Vec2(0, 1), Vec2.One, new Vec2(0.5f, 1));
        (content.SizeDelta, content.AnchoredPosition) = (Vec2.Zero, Vec2.Zero);
        var view = window.Object.Add<ScrollView>();
        (view.Content, view.Horizontal) = (content, false);
        var list = window.Object.Add<RecyclingList>();
        list.Row = content.Object.Row("row", static row => row.Rect.SizeDelta = new Vec2(200, 60));
        list.Row.SetActive(false);
        list.Spacing = 10;
        list.Fill = (index, row) => row.Name = $"{index}";
        list.Pulled = edge => _heard.Add($"pulled at the {edge}");
        (list.PullsAtTop, list.PullsAtBottom) = (true, true);
        _state = () =>
        {
            var rows = Enumerable
                .Range(0, content.ChildCount)
                .Select(i => (UiRect)content.Child(i))
                .Where(static row => row.Object.ActiveSelf);
            return string.Join(
                ' ',
                rows.OrderByDescending(static row => row.WorldBounds.yMin)
                    .Select(row => Text($"{row.Object.Name}@{row.WorldBounds.yMin:0}"))
            );
        };
        Do("four rows", () => list.Init(4));
        Do("a swipe", () => Mouse(150, 110, true), () => Mouse(150, 130, true), () => Mouse(150, 160, true));
        Do("let go", () => view.Stop(), () => Mouse(150, 160, false), () => view.Stop());
        Do("two more above", () => list.Extend(2, ScrollEdge.Top));
        Do("two more below", () => list.Extend(2));
        foreach (var (way, from, to) in ((string, float, float)[])[("up", 110, 500), ("down", 290, 10)])
        {
            view.VerticalPosition = way == "up" ? 0 : 1;
            Do($"pulled {way}", () => Mouse(150, from, true), () => Mouse(150, (from + to) / 2, true), () => Mouse(150, to, true));
            Do("let go", () => Mouse(150, to, false), static () => Frames(40));
        }
        Do("to the end", () => view.VerticalPosition = 0);
        Do("begun anew with two", () => list.Init(2));
    }

    private void DropDowns()
    {
        var box = Plate("box", _root, 100, 50, 200, 40);
        var down = box.Object.Add<DropDown>();
        down.Caption = New("caption", box).Add<Label>();
        down.Caption.CatchesPointer = false;
        down.AddOptions("air", "earth", "fire");
        down.ValueChanged.Add(value => _heard.Add($"{value}"));
        _state = () => $"{down.Caption.Text}{(down.IsOpen ? ", open" : "")}";
        Do("a click", () => Click(150, 70));
        // There is no room below, so the list stands above the box.
        Do("the last option", () => Click(150, 110));
        Do("opened by key", () => Ui.Select(box.Object), () => Type("", Key.Enter));
        Do("the same option", () => Click(150, 110));
        Do("opened and closed by Escape", () => Click(150, 70), () => Ui.Select(box.Object), () => Type("", Key.Escape));
        Do("none chosen", () => down.Deselect());
        Do("chosen by code", () => down.SetSilently(1));
        Do("hidden while it is open", () => Click(150, 70), () => box.Object.SetActive(false), () => box.Object.SetActive(true));
        down.Interactable = false;
        Do("a click while it is off", () => Click(150, 70));
    }

    private void Fields()
    {
        var field = Plate("field", _root, 100, 100, 200, 40).Object.Add<InputField>();
        field.Line = New("line", field.Transform).Add<Label>();
        (field.Line.FontSize, field.Line.CatchesPointer) = (20, false);
        field.Line.Object.Rect.Fill();
        field.Placeholder = New("hint", field.Transform).Add<UiImage>();
        field.Placeholder.CatchesPointer = false;
        field.ValueChanged.Add(text => _heard.Add($"'{text}'"));
        field.EditEnded.Add(_ => _heard.Add("ended"));
        field.Submitted.Add(_ => _heard.Add("submitted"));
        field.Cancelled.Add(() => _heard.Add("cancelled"));
        _state = () =>
            $"{field.Line.Text}, caret at {field.Caret}{(FindByName("Caret")?.Get<UiImage>()!.Enabled == true ? " in sight" : "")}"
            + (field.Placeholder.Enabled ? ", hint" : "");
        Do("at first", static () => Frames());
        Do("typed before it has the focus", () => Type("x"));
        Do("typed", () => Click(110, 120), () => Type("abcd"));
        Do("a moment later", static () => Frames(25));
        Do("a click between two letters", () => Click(121, 120));
        Do(
            "copied, moved and pasted",
            () => Type("", Key.LeftControl, Key.A),
            () => Type("", Key.LeftControl, Key.C),
            () => Type("", Key.End),
            () => Type("", Key.LeftControl, Key.V)
        );
        Do("Backspace held down", () => Hold(Key.Backspace, 22));
        Do("Enter", () => Type("", Key.Enter));
        Do("a click beside it", () => Click(150, 120), () => Type("z"), () => Click(400, 400));
        Do("a face between two letters", () => field.Text = "a🙂b", () => Click(105, 120));
        foreach (var key in (Key[])[Key.Home, Key.Right, Key.Right, Key.Left, Key.Delete])
            Do($"{key}", () => Type("", key));
        Do("selected by the game", () => Ui.Select(null), () => Ui.Select(field.Object));
        Do(
            "masked",
            () => field.IsMasked = true,
            () => field.Text = "secret",
            () => Click(150, 120),
            () => Type("", Key.LeftControl, Key.A),
            () => Type("", Key.LeftControl, Key.C)
        );
        Do("what was copied", () => _heard.Add(App.Clipboard));
        Do("Escape", () => Type("!"), () => Type("", Key.Escape));
    }

    private void Fingers()
    {
        foreach (var x in (int[])[0, 200])
        {
            var button = Plate($"{x}", _root, x, 100, 100, 100).Object.Add<Button>();
            button.Clicked.Add(() => _heard.Add($"clicked {x}"));
        }
        var view = Plate("window", _root, 0, 300, 200, 200).Object.Add<ScrollView>();
        view.Content = Area("content", view.Transform, 0, 300, 200, 600);
        view.Horizontal = view.Inertia = false;
        _state = () => Text($"{view.Content!.AnchoredPosition.y:0.#}");
        Do("one scrolls", () => Touch(Down(1, 100, 320)), () => Touch(Move(1, 100, 360)));
        Do("while another presses", () => Touch(Move(1, 100, 370), Down(2, 250, 150)), () => Touch(Move(1, 100, 380), Up(2, 250, 150)));
        Do("and it goes on", () => Touch(Move(1, 100, 400)), () => Touch(Up(1, 100, 400)));
        Do("two at once", () => Touch(Down(1, 50, 150), Down(2, 250, 150)), () => Touch(Up(1, 50, 150), Up(2, 250, 150)));
        Do("two that change places", () => Touch(Down(1, 50, 150), Down(2, 250, 150)), () => Touch(Up(1, 250, 150), Up(2, 50, 150)));
    }

    private void HeldKeys()
    {
        var slider = Plate("slider", _root, 100, 100, 200, 20).Object.Add<Slider>();
        (slider.Max, slider.WholeNumbers) = (100, true);
        _state = () => Text($"{slider.Value}");
        Ui.Select(slider.Object);
        foreach (var frames in (int[])[1, 15, 20, 30])
            Do($"{frames} frames to the right", () => Hold(Key.Right, frames));
        Do("to the left", () => Hold(Key.Left, 2));
    }

    private void Do(string what, params Action[] gestures)
    {
        foreach (var gesture in gestures)
            gesture();
        Frames();
        var heard = _heard.Count > 0 ? $" ({string.Join(", ", _heard)})" : "";
        _heard.Clear();
        _lines.Add($"{what}: {_state()}{heard}");
    }

    private void Follow(int steps)
    {
        var course = new List<string>();
        for (var i = 0; i < steps; i++)
        {
            Frames(3);
            course.Add(_state());
        }
        _lines.Add("... " + string.Join(", ", course));
    }

    private static void Toggle(Button button) => button.Object.SetActive(!button.Object.ActiveSelf);

    private static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
