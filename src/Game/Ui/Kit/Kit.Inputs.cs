/*
 * Builds the controls that take input: check box, text field, drop-down and slider. Each method
 * builds the graphics under the given parent, adds the component that runs them to the row, box or
 * plate, and hands that component its parts before returning it. Check boxes and drop-downs
 * already carry a handler that plays the select sound, so callers add only their own reaction.
 */
using static LocalizationGlobals;

namespace Brightoak.UI;

public static partial class Kit
{
    private const float InputHeight = 68;

    /// <summary>A check box with its caption; the whole row can be clicked.</summary>
    public static Toggle Toggle(this UiRect parent, LocalizedKey? caption, Action<bool>? onChanged = null)
    {
        var row = parent.Row(Theme.Gap, Anchor.Left).Named(caption?.Entry ?? "Toggle").MinHeight(Theme.MinHitSize);
        row.Blocker();
        var box = row.Image("check_off", Theme.MinHitSize);
        if (caption is not null)
            row.Body(caption).Left();

        var toggle = row.Object.Add<Toggle>();
        toggle.StateGraphic = box;
        toggle.Mark = box.Object.Rect.Image("icon_check", Theme.MinHitSize).Tinted(Theme.GoodBright);
        toggle.ValueChanged.Add(static _ => ButtonBase.PlaySfx(ButtonBase.Sfx.Select));
        if (onChanged is not null)
            toggle.ValueChanged.Add(onChanged);
        return toggle;
    }

    /// <summary>A line that the player can type into. It takes the free width.</summary>
    /// <param name="limit">The most characters; 0 for no limit.</param>
    public static InputField Input(this UiRect parent, LocalizedKey? placeholder = null, int limit = 0)
    {
        var box = parent.Image("field", 400, InputHeight).Wide();
        box.CatchesPointer = true;
        // Must come before the labels below. AddLabel looks for a Surface among the parents while
        // it builds a label, so without this one the typed text would take its colour from
        // whatever lies further out.
        box.Object.Add<Surface>().IsLight = true;
        var window = box.Object.Rect.Box("Window").Stretch(18, 6, 18, 6);
        window.Object.Add<ClipRect>();

        var input = box.Object.Add<InputField>();
        input.DownColor = Color.White;
        input.Limit = limit;
        input.Placeholder = window.Body(placeholder).Left().Fitted().Tinted(Theme.Muted.WithAlpha(0.7f));
        input.Line = window.PlayerText().Left();
        return input;
    }

    /// <summary>Fill it with <c>AddOptions</c>.</summary>
    public static DropDown DropDown(this UiRect parent, float width = 280)
    {
        var plate = parent.Image("button_blue", width, InputHeight).Named("DropDown");
        plate.CatchesPointer = true;
        var root = plate.Object.Rect;
        root.Image("icon_down", 36).At(Anchor.Right, -14, 3);

        var dropDown = root.Object.Add<DropDown>();
        // The right margin of 52 keeps the text clear of the arrow, which is 36 wide and ends 14
        // from the edge: 36 + 14 = 50.
        dropDown.Caption = root.Number().FontSize(28).Stretch(18, 4, 52, 12);
        dropDown.Row = Objects.Build("Option", root, BuildOption);
        // Only a template for the options, so it must not show as a row itself.
        dropDown.Row.SetActive(false);
        dropDown.ValueChanged.Add(static _ => ButtonBase.PlaySfx(ButtonBase.Sfx.Select));
        return dropDown;
    }

    /// <summary>It takes the free width.</summary>
    public static Slider Slider(this UiRect parent, float min = 0, float max = 1)
    {
        // Wide sets the minimum and preferred width to 0 but leaves the rectangle's own size, so
        // the 400 counts only where no layout sets the width.
        var root = parent.Box("Slider").Sized(400, Theme.MinHitSize).Wide();
        root.Blocker();
        var track = root.Background("bar_frame").Stretch(20, 13, 20, 13).Object.Rect.Box("Track").Stretch(4);
        var slider = root.Object.Add<Slider>();
        slider.Max = max;
        slider.Min = min;
        slider.Bar = track.Background("bar_blue").Object.Rect;
        slider.Handle = track.Image("knob", 52).Object.Rect;
        return slider;
    }

    private static void BuildOption(SceneObject option)
    {
        var row = option.Rect.Sized(280, 62).Backed(PanelStyle.Paper);
        option.Get<UiImage>()!.CatchesPointer = true;
        var chosen = row.Background("panel_highlight");
        chosen.Object.Add<Toggle>().Mark = chosen;
        row.Literal(TextRole.Body).Fitted().Stretch(16, 4, 16, 4);
    }
}
