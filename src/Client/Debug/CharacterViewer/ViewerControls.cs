/// <summary>The controls around the character that developers look at.</summary>
internal static class ViewerControls
{
    private static readonly Color s_panel = new(0.17f, 0.12f, 0.24f, 0.8f),
        s_track = new(0.35f, 0.28f, 0.5f),
        s_knob = new(1, 0.8f, 0.3f);

    /// <summary>
    /// Makes the controls and hands the puppet those that it reads or changes later; the others
    /// only need their handler. Starting values are set before handlers are attached, so building
    /// the controls doesn't call into the puppet.
    /// </summary>
    public static void Build(CharacterPuppet puppet, UiRect root)
    {
        var top = Panel("Choice", root, 1, 168);
        puppet.CharacterSelector = Choice("Character", top, -250, 118, puppet.OnCharacterSelect);
        puppet.PoseSelector = Choice("Pose", top, 0, 118, puppet.OnPoseSelect);
        // No handler here, because the puppet adds OnSkinSelect itself in OnWake. A second one
        // would build the renderer twice for one choice.
        puppet.SkinSelector = Choice("Skin", top, 250, 118, null);
        Click("Play", top, -300, 40, puppet.Restart);
        Click("Zoom", top, -180, 40, puppet.SetZoom);
        Click("Reload", top, -60, 40, puppet.OnReload);
        Switch("Loop", top, 60, puppet.EnableLoop, on => puppet.EnableLoop = on);
        // Starts switched on although the puppet's own flag is still false here; Initialise sets
        // that flag to true.
        Switch("Stride", top, 180, true, on => puppet.EnableStride = on);
        Switch("Shapes", top, 300, puppet.EnableCollision, on => puppet.EnableCollision = on);

        var bottom = Panel("Values", root, 0, 290);
        // The upper limit of 7 is provisional for both sliders: FollowSliders sets it from the
        // renderer's frame and angle counts. The handlers ignore the value passed to them, since
        // SetFrame and SetDirection read the slider.
        puppet.ScrubUI = Values("Frame", bottom, 260, 0, 7, 0, true, _ => puppet.SetFrame());
        puppet.AngleUI = Values("Direction", bottom, 215, 0, 7, 0, true, _ => puppet.SetDirection());
        // The 10 here and the 100 for the stride repeat the puppet's initial fields, since a
        // silent start doesn't report them. The minimum of 1 matters because the read-out and
        // WalkSpeed divide by the rate.
        Values("Frames a second", bottom, 170, 1, 30, 10, true, value => puppet.FPS = value);
        Values("Stride", bottom, 125, 10, 400, 100, true, value => puppet.Stride = value);
        Values("Size", bottom, 80, 0, 4, 1, true, value => puppet.OnSizeSelect((int)value));
        puppet.HealthBarOffsetSlider = Values("Health bar", bottom, 35, -100, 200, 0, true, puppet.SetHealthBarOffsetY);

        puppet.FrameLabel = Text("Frame", root, "", 19, TextAlign.TopLeft);
        // Describe writes colour tags, which would otherwise show as plain text.
        puppet.FrameLabel.RichText = true;
        puppet.FrameLabel.Material = new Lettering(0.08f, Color.Black).ToMaterial("Read-out");
        puppet.FrameLabel.Object.Rect.Place(new Vec2(0, 1), new Vec2(235, -320), new Vec2(440, 270));
        // The colours must match those in DrawShapes. The puppet shows this line only while the
        // shapes are switched on.
        const string Shapes = "orange: size   blue: touch   green: body   red: blocked ground";
        puppet.CollisionHelpText = Text("Shapes", root, Shapes, 19, TextAlign.Center);
        puppet.CollisionHelpText.Object.Rect.Place(new Vec2(0.5f, 0), new Vec2(0, 310), new Vec2(740, 30));
    }

    /// <summary>
    /// The anchor is used as the pivot too, so 1 hangs the panel from the top edge and 0 stands it
    /// on the bottom one. It stretches across the full width, which is why its own width is 0.
    /// </summary>
    private static UiRect Panel(string name, UiRect root, float anchor, float height)
    {
        var panel = Box(name, root, s_panel);
        panel.AnchorMin = new Vec2(0, anchor);
        panel.AnchorMax = new Vec2(1, anchor);
        panel.Pivot = new Vec2(0.5f, anchor);
        panel.AnchoredPosition = Vec2.Zero;
        panel.SizeDelta = new Vec2(0, height);
        return panel;
    }

    /// <summary>
    /// Pass null for changed when somebody else listens to the drop-down.
    /// </summary>
    private static DropDown Choice(string name, UiRect parent, float x, float y, Action<int>? changed)
    {
        var box = Box(name, parent, Color.White).Place(new Vec2(0.5f, 0), new Vec2(x, y), new Vec2(240, 46));
        var choice = box.Object.Add<DropDown>();
        choice.MaxRows = 16;
        choice.Caption = Text("Caption", box, "", 24, TextAlign.Center);
        choice.Caption.Color = Color.Black;
        choice.Caption.Object.Rect.Fill(4);
        if (changed is not null)
            choice.ValueChanged.Add(changed);
        return choice;
    }

    private static void Click(string name, UiRect parent, float x, float y, Action clicked)
    {
        var box = Box(name, parent, s_knob).Place(new Vec2(0.5f, 0), new Vec2(x, y), new Vec2(108, 46));
        Name(box, name);
        box.Object.Add<Button>().Clicked.Add(clicked);
    }

    private static void Switch(string name, UiRect parent, float x, bool on, Action<bool> changed)
    {
        var box = Box(name, parent, s_track).Place(new Vec2(0.5f, 0), new Vec2(x, 40), new Vec2(108, 46));
        var toggle = box.Object.Add<Toggle>();
        toggle.Mark = Box("On", box, s_knob).Fill(3).Object.Get<UiImage>();
        // Must come before the handler is added and stay silent, so that showing the state doesn't
        // set it again.
        toggle.SetSilently(on);
        toggle.ValueChanged.Add(changed);
        Name(box, name);
    }

    private static void Name(UiRect box, string name)
    {
        var text = Text("Name", box, name, 22, TextAlign.Center);
        text.Color = Color.Black;
        text.Object.Rect.Fill();
    }

    private static Slider Values(string name, UiRect parent, float y, float min, float max, float value, bool whole, Action<float> changed)
    {
        Text(name, parent, name, 20, TextAlign.Left).Object.Rect.Place(new Vec2(0, 0), new Vec2(110, y), new Vec2(180, 34));
        var track = Box(name, parent, s_track).Place(new Vec2(0.5f, 0), new Vec2(95, y), new Vec2(500, 24));
        var slider = track.Object.Add<Slider>();
        slider.Min = min;
        slider.Max = max;
        slider.WholeNumbers = whole;
        // The handle's way is inset by 12, half the handle's width of 24, so that it stays within
        // the track at both ends: a track of 500 leaves 476 to travel.
        slider.Handle = Box("Handle", New("Way", track).Rect.Fill(12), s_knob).Place(new Vec2(0, 0.5f), Vec2.Zero, new Vec2(24, 36));
        // The range and the whole-number rule are in place before the value, and the handler comes
        // after it, so only later changes are reported.
        slider.SetSilently(value);
        slider.ValueChanged.Add(changed);
        return slider;
    }

    /// <summary>
    /// Returns the rectangle for placing; a caller that needs the image gets it from the object, as
    /// Switch does for its mark.
    /// </summary>
    private static UiRect Box(string name, UiRect parent, Color color)
    {
        var box = New(name, parent).Add<UiImage>();
        box.Color = color;
        return box.Object.Rect;
    }

    private static Label Text(string name, UiRect parent, string text, float size, TextAlign align)
    {
        var label = New(name, parent).Add<Label>();
        label.Text = text;
        label.FontSize = size;
        label.Align = align;
        // Captions lie on top of buttons, toggles and drop-downs, and would otherwise take the
        // clicks meant for them.
        label.CatchesPointer = false;
        return label;
    }
}
