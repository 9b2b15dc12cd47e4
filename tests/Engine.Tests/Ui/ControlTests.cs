/// <summary>
/// Drives toggles, sliders, text fields, text entries and drop-downs with made-up touches, mouse
/// moves and keys, and compares their values and the notices they raise. The constructor puts a
/// pointer module into the scene before each test, since xUnit makes a new instance for each. A
/// test then builds its controls at known pixel positions, listens to their signals, and sends
/// input at those positions. Order matters within a test: a field must be clicked before it takes
/// text, and the lists of notices grow from step to step.
/// </summary>
public sealed class ControlTests : UiTest
{
    public ControlTests() => New("pointer").Add<PointerModule>();

    /// <summary>
    /// Makes the text of a control as large as the control itself. It lets the pointer through, so
    /// that a click on the letters reaches the control under them.
    /// </summary>
    private static Label Line(UiRect parent)
    {
        var label = New("text", parent).Add<Label>();
        label.Object.Rect.Fill();
        label.CatchesPointer = false;
        return label;
    }

    [Fact]
    public void Toggles_of_a_group_switch_each_other_off()
    {
        var group = New("group").Add<ToggleGroup>();
        var toggles = new List<Toggle>();
        var heard = new List<string>();
        for (var i = 0; i < 2; i++)
        {
            var toggle = Plate($"t{i}", Canvas.Transform, 100 * i, 0, 100, 100).Object.Add<Toggle>();
            toggle.Group = group;
            toggle.ValueChanged.Add(on => heard.Add($"{toggle.Object.Name}{on}"));
            toggles.Add(toggle);
        }
        // The first click turns t0 on. The second turns t0 off before it turns t1 on, and the
        // third hits the toggle that is already on, which may not go off while the group does not
        // allow none.
        Click(50, 50);
        Click(150, 50);
        Click(150, 50);
        Assert.Equal(["t0True", "t0False", "t1True"], heard);
        // The group would now let the last toggle go off, but a toggle that is not interactable
        // ignores the click.
        group.AllowNone = true;
        toggles[1].Interactable = false;
        Click(150, 50);
        Assert.Equal(toggles[1], group.Active);
        toggles[1].SetSilently(false);
        Assert.Null(group.Active);
        // The group keeps its rule in silence too: switching on the second turns the first off,
        // and the count of notices stays at 3.
        toggles[0].SetSilently(true);
        toggles[1].SetSilently(true);
        Assert.Equal((false, true), (toggles[0].IsOn, toggles[1].IsOn));
        Assert.Equal(3, heard.Count);
    }

    [Fact]
    public void Whoever_has_stopped_listening_hears_nothing_more()
    {
        List<string> heard = [];
        void First() => heard.Add("first");
        void FirstValue(int value) => heard.Add($"first {value}");
        var (signal, values) = (new Signal(), new Signal<int>());
        signal.Add(First);
        signal.Add(() => heard.Add("second"));
        values.Add(FirstValue);
        values.Add(value => heard.Add($"second {value}"));
        // Naming the local function here makes another delegate object than the one that was
        // added. The two are equal because they have the same target and method, so removal has to
        // go by equality and not by reference.
        signal.Remove(First);
        values.Remove(FirstValue);
        signal.Raise();
        values.Raise(5);
        Assert.Equal(["second", "second 5"], heard);
    }

    [Fact]
    public void A_slider_follows_the_pointer_from_the_first_pixel()
    {
        var slider = Plate("slider", Canvas.Transform, 100, 100, 200, 20).Object.Add<Slider>();
        slider.Handle = Area("handle", slider.Transform, 100, 100, 10, 20);
        slider.Min = 10;
        slider.Max = 20;
        slider.WholeNumbers = true;
        var values = new List<float>();
        slider.ValueChanged.Add(values.Add);
        // The slider runs from x = 100 to 300, so 200 is its middle and gives 15. At 203 the whole
        // number is still 15 and nothing is raised; 241 is about 0.7 of the way and gives 17; 900
        // is held at the maximum of 20. The drag goes on although y = 150 lies above the slider.
        Touch(Down(0, 200, 110));
        Touch(Move(0, 203, 110));
        Touch(Move(0, 241, 150));
        Touch(Move(0, 900, 150));
        Touch(Up(0, 900, 150));
        Assert.Equal([15, 17, 20], values);
        Assert.Equal(1, slider.Handle.AnchorMin.x);
        // The silent change leaves no entry in the list. Lowering the maximum to 12 pulls the
        // value down with it, and that is raised.
        slider.SetSilently(99);
        slider.Max = 12;
        Assert.Equal([15, 17, 20, 12], values);

        // Up does nothing to a slider that lies flat, and the last Left finds the value at its
        // minimum of 10, so six keys raise four values.
        foreach (var key in (Key[])[Key.Left, Key.Right, Key.Up, Key.Left, Key.Left, Key.Left])
            Type("", key);
        Assert.Equal([11, 12, 11, 10], values[4..]);
        // Upright it is the other way round: Right is ignored, and Up and Down change the value.
        // The new entries start at 8, after the four from the pointer and the four from the keys.
        slider.IsVertical = true;
        foreach (var key in (Key[])[Key.Right, Key.Up, Key.Down])
            Type("", key);
        Assert.Equal([11, 10], values[8..]);
    }

    [Fact]
    public void A_text_field_takes_keys_and_hides_them_from_the_rest()
    {
        var field = Plate("field", Canvas.Transform, 100, 100, 200, 40).Object.Add<InputField>();
        field.Line = Line(field.Object.Rect);
        field.Limit = 5;
        var submitted = new List<string>();
        field.Submitted.Add(submitted.Add);
        var ended = 0;
        field.EditEnded.Add(_ => ended++);

        // Nothing is selected yet, so this letter must not turn up in the field.
        Type("x");
        Click(150, 120);
        Type("abcdefg");
        Assert.Equal(("abcde", "abcde"), (field.Text, field.Line.Text));
        // The caret goes between d and e, so Backspace takes the d and leaves four of the five
        // places filled. The emoji is two UTF-16 units long and none of it goes in; the é is one
        // and fits at the caret.
        Type("", Key.Left);
        Type("", Key.Backspace);
        Type("🙂");
        Assert.Equal("abce", field.Text);
        Type("é");
        Assert.Equal("abcée", field.Text);
        // From the start the caret steps over the a, and Delete takes the b behind it. The b typed
        // next goes in at the same place.
        foreach (var key in (Key[])[Key.Home, Key.Right, Key.Delete])
            Type("", key);
        Assert.Equal("acée", field.Text);
        Type("b");
        Assert.Equal("abcée", field.Text);

        var seen = false;
        // Looks for Escape as other parts of a game would, to tell whether the field has kept the
        // key to itself.
        New("hotkeys").Add<Probe>().Update = () => seen |= Keys.Down(Key.Escape);
        Type("", Key.Enter);
        Assert.Equal(["abcée"], submitted);
        Assert.Null(Ui.Selected);

        Click(150, 120);
        // Escape takes back the deleted letter. Because it had something to undo, the probe does
        // not see the key.
        Type("", Key.End);
        Type("", Key.Backspace);
        Type("", Key.Escape);
        Assert.Equal(("abcée", false), (field.Text, seen));
        Click(150, 120);
        Type("", Key.Escape);
        Assert.True(seen, "Escape with nothing to take back closes what the field stands in");
        seen = false;
        Click(150, 120);
        field.Object.SetActive(false);
        // One end each for Enter, the Escape that took back a change, the Escape that had nothing
        // to take back, and the field being switched off while it was selected.
        Assert.Equal(4, ended);
        Type("", Key.Escape);
        Assert.True(seen);
    }

    [Fact]
    public void The_caret_stays_in_sight_in_a_text_that_is_longer_than_its_field()
    {
        var field = Plate("field", Canvas.Transform, 100, 100, 200, 40).Object.Add<InputField>();
        field.Line = Line(field.Object.Rect);
        Click(150, 120);
        // Sixty letters are wider than the field, which spans 100 to 300. With the caret at the
        // end the text must have shifted so that the caret is in the right half; Home must bring
        // it back to the left edge.
        Type(new string('a', 60));
        Assert.InRange(FindByName("Caret")!.Rect.WorldBounds.Center.x, 200, 301);
        Type("", Key.Home);
        Assert.InRange(FindByName("Caret")!.Rect.WorldBounds.Center.x, 99, 150);
    }

    [Fact]
    public void A_long_text_stays_under_the_mouse_that_selects_it()
    {
        var field = Plate("field", Canvas.Transform, 100, 100, 200, 40).Object.Add<InputField>();
        field.Line = Line(field.Object.Rect);
        // The numbers 10 to 49 make 80 digits, far more than the field shows at once.
        field.Text = string.Concat(Enumerable.Range(10, 40));
        Frames();

        // Selects to the right from the start of the text, then with the text shifted to its end,
        // then to the left. In each case the letters must not slide away while the mouse is inside
        // the field.
        AssertSelects(150, 220);
        Type("", Key.End);
        AssertSelects(150, 220);
        AssertSelects(220, 150);
        // Here the mouse is dragged past the right edge at 300 and on to 400, and the selection
        // must reach the last digit, which was out of sight or at the edge.
        Mouse(150, 120, true);
        for (var x = 200; x < 400; x += 20)
            Mouse(x, 120, true);
        Mouse(400, 120, false);
        Assert.EndsWith(field.SelectedText, field.Text);

        void AssertSelects(int from, int to)
        {
            Mouse(from, 120, true);
            // Steps of ten pixels in either direction. The distance must be a multiple of ten, or
            // x would jump over the goal and the loop would not end there.
            for (var x = from; x != to; x += Math.Sign(to - from) * 10)
                Mouse(x, 120, true);
            Mouse(to, 120, true);
            Mouse(to, 120, false);
            var selection = FindByName("Selection")!.Rect.WorldBounds;
            // The marked area must begin and end within 8 pixels of the mouse, since a selection
            // can only stop between two letters.
            Assert.Equal(Math.Min(from, to), selection.xMin, 8f);
            Assert.Equal(Math.Max(from, to), selection.xMax, 8f);
        }
    }

    [Fact]
    public void Text_is_selected_by_the_mouse_and_with_Shift_and_replaced_by_what_is_typed()
    {
        var field = Plate("field", Canvas.Transform, 100, 100, 200, 40).Object.Add<InputField>();
        field.Line = Line(field.Object.Rect);
        Click(150, 120);
        Type("oak tree");
        // The text starts at x = 100 and the caret stands behind its eighth letter, so an eighth
        // of the way is the width of one. This holds because all letters here are equally wide.
        var letter = (FindByName("Caret")!.Rect.WorldBounds.xMin - 100) / 8;

        // Presses between "oak " and "tree" and drags far beyond the field, which selects up to
        // the end.
        Mouse(100 + letter * 4, 120, true);
        Mouse(500, 120, true);
        Mouse(500, 120, false);
        Assert.Equal("tree", field.SelectedText);
        Assert.Equal(letter * 4, FindByName("Selection")!.Rect.WorldBounds.Size.x, 1f);
        // Cutting leaves "oak ", the first paste restores "tree" and the second adds it again
        // behind the caret.
        Type("", Key.LeftControl, Key.X);
        Type("", Key.LeftControl, Key.V);
        Type("", Key.LeftControl, Key.V);
        Assert.Equal(("oak treetree", ""), (field.Text, field.SelectedText));

        // Two steps with Shift select "oa". Right without Shift only drops the selection and puts
        // the caret at its right end, 2; a further step would have gone to 3. Shift and Left then
        // select the "a".
        foreach (
            var keys in (Key[][])
                [
                    [Key.Home],
                    [Key.LeftShift, Key.Right],
                    [Key.LeftShift, Key.Right],
                    [Key.Right],
                    [Key.LeftShift, Key.Left],
                ]
        )
            Type("", keys);
        Assert.Equal("a", field.SelectedText);
        Type("A");
        // The caret stands behind the new A, so this selects and deletes all the rest.
        Type("", Key.LeftShift, Key.End);
        Type("", Key.Backspace);
        Assert.Equal("oA", field.Text);
        Type("", Key.LeftControl, Key.A);
        Type("elm");
        Assert.Equal("elm", field.Text);
    }

    [Fact]
    public void Tab_goes_around_the_fields_that_can_be_typed_into()
    {
        var fields = Enumerable
            .Range(0, 4)
            .Select(i => Plate($"{i}", Canvas.Transform, 100, 100 + 50 * i, 200, 40).Object.Add<InputField>())
            .ToArray();
        // Fields 1 and 2 cannot be typed into, one being inactive and the other not interactable,
        // so Tab has to jump between 0 and 3.
        fields[1].Object.SetActive(false);
        fields[2].Interactable = false;
        Click(150, 120);
        // The a goes into field 0 and Tab leads to 3 for the b. The next Tab wraps around to 0,
        // where c replaces a, and Shift and Tab wrap backwards to 3, where d replaces b.
        foreach (
            var (text, keys) in new (string, Key[])[] { ("a", [Key.Tab]), ("b", [Key.Tab]), ("c", [Key.LeftShift, Key.Tab]), ("d", []) }
        )
        {
            Type(text);
            Type("", keys);
        }
        // What a field holds is selected when Tab enters it.
        Assert.Equal(["c", "", "", "d"], fields.Select(static field => field.Text));
    }

    [Fact]
    public void A_text_entry_ends_by_key_or_beside_it()
    {
        // Builds the field that a text entry shows on the canvas it is given. It has no use for
        // the submit action, as Enter already ends the entry.
        static InputField Look(UiRect canvas, Action submit) => Plate("field", canvas, 100, 500, 200, 40).Object.Add<InputField>();

        // A click beside the field cancels the entry but its text can still be read.
        var entry = TextEntry.Open(Look, "ab", 4);
        Frames();
        Click(10, 10);
        Assert.Equal((TextEntryStatus.Cancelled, "ab"), (entry.Status, entry.Text));

        entry = TextEntry.Open(Look, "", 4);
        Frames();
        Type("hello");
        Assert.True(entry.IsVisible);
        Type("", Key.Enter);
        Assert.Equal((TextEntryStatus.Done, "hell"), (entry.Status, entry.Text));

        entry = TextEntry.Open(Look, "abc");
        Frames();
        var seenBelow = false;
        New("hotkeys").Add<Probe>().Update = () => seenBelow |= Keys.Down(Key.Escape);
        // The text is unchanged, and still the key goes no further. This differs from a field that
        // stands alone, which lets such an Escape through.
        Type("", Key.Escape);
        Assert.Equal((TextEntryStatus.Cancelled, false), (entry.Status, seenBelow));
        Assert.Null(FindByName("Text entry"));

        entry = TextEntry.Open(Look, "abc");
        // An entry whose object is destroyed ends by itself with its own status, so whoever waits
        // for it is not left with a visible one.
        DestroyNow(FindByName("Text entry"));
        Assert.Equal((TextEntryStatus.FocusLost, "abc"), (entry.Status, entry.Text));
    }

    [Fact]
    public void A_drop_down_offers_its_options_over_everything_else()
    {
        var box = Plate("box", Canvas.Transform, 100, 500, 200, 40);
        var down = box.Object.Add<DropDown>();
        down.Caption = Line(box);
        down.AddOptions("air", "earth", "fire");
        // Covers the place where the list opens and lies over the box in order, so it would take
        // the click if the options were not on top.
        Plate("cover", Canvas.Transform, 0, 0, 540, 490).Object.Add<EventProbe>();
        var chosen = new List<int>();
        down.ValueChanged.Add(chosen.Add);
        Frames();

        Click(150, 520);
        // The box has its lower edge at 500 and rows of 40 hang below it. Two rows and a half down
        // is y = 400, the middle of the third option, index 2.
        Click(150, 500 - 40 * 2 - 20);
        Assert.Equal([2], chosen);
        Assert.Equal(("fire", false), (down.Caption.Text, down.IsOpen));

        Click(150, 520);
        // A click outside closes the list and keeps the value. The plate under that point must not
        // hear of the press either.
        Click(10, 10);
        Assert.Equal((2, false), (down.Value, down.IsOpen));
        Assert.DoesNotContain("down", EventProbe.Take());
        down.ClearOptions();
        Assert.Equal((0, ""), (down.Value, down.Caption.Text));
    }

    [Fact]
    public void A_long_drop_down_opens_where_its_choice_is()
    {
        var box = Plate("box", Canvas.Transform, 100, 500, 200, 40);
        var down = box.Object.Add<DropDown>();
        down.AddOptions(Enumerable.Range(0, 20).Select(static number => $"option {number}"));
        down.MaxRows = 8;
        down.Value = 19;
        Frames();

        // With the last of 20 options chosen, the eight rows show 12 to 19. The click lands in the
        // seventh row, which is option 18; a list opened at its top would have given 6.
        Click(150, 520);
        Click(150, 500 - 40 * 6 - 20);
        Assert.Equal(18, down.Value);
    }
}
