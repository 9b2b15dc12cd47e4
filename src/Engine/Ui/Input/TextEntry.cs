namespace Brightoak.Engine;

/// <summary>
/// Asks the player for a line of text over everything else. The caller looks at <see cref="Status"/> until it is no longer visible.
/// </summary>
public sealed class TextEntry
{
    private const int Order = 32000;

    private readonly SceneObject _overlay;
    private readonly InputField _field;
    private TextEntryStatus _status = TextEntryStatus.Visible;

    private TextEntry(string text, int limit)
    {
        var camera = TopCamera();
        _overlay = UiCanvas.Make("Text entry", null, camera).Object;
        _overlay.Get<UiCanvas>()!.SortingOrder = Order;
        if (camera is not null)
            _overlay.Layer = System.Numerics.BitOperations.TrailingZeroCount(camera.LayerMask);

        var shade = Area("Shade", _overlay.Transform, new Color(0, 0, 0, 0.6f));
        shade.Rect.Fill();
        shade.Add<Button>().Clicked.Add(() => End(TextEntryStatus.Cancelled));

        var panel = Area("Panel", _overlay.Transform, new Color(0.96f, 0.93f, 0.86f));
        panel.Rect.Place(new Vec2(0.5f, 0.7f), Vec2.Zero, new Vec2(700, 120));

        var box = Area("Field", panel.Transform, Color.White);
        box.Rect.Place(new Vec2(0, 0.5f), new Vec2(290, 0), new Vec2(540, 80));
        box.Add<ClipRect>();
        _field = box.Add<InputField>();
        _field.Line = Words("Text", box.Transform, TextAlign.Left);
        _field.Limit = limit;
        _field.Text = text;
        _field.Submitted.Add(_ => End(TextEntryStatus.Done));
        _field.Cancelled.Add(Cancel);
        box.Add<Keeper>();

        var done = Area("Done", panel.Transform, new Color(0.35f, 0.65f, 0.3f));
        done.Rect.Place(new Vec2(1, 0.5f), new Vec2(-70, 0), new Vec2(100, 80));
        done.Add<Button>().Clicked.Add(() => End(TextEntryStatus.Done));
        var caption = Words("Caption", done.Transform, TextAlign.Center);
        caption.Text = "OK";
        caption.Color = Color.White;
    }

    public string Text => _field.Text;
    public TextEntryStatus Status => _status == TextEntryStatus.Visible && !Exists(_overlay) ? TextEntryStatus.FocusLost : _status;
    public bool IsVisible => Status == TextEntryStatus.Visible;

    /// <summary>Opens the input line with a text to edit; a limit of 0 means unlimited.</summary>
    public static TextEntry Open(string text = "", int limit = 0) => new(text, limit);

    public void Cancel() => End(TextEntryStatus.Cancelled);

    private void End(TextEntryStatus status)
    {
        if (!IsVisible)
            return;
        _status = status;
        Destroy(_overlay);
    }

    private static Camera? TopCamera()
    {
        for (var i = Camera.All.Count - 1; i >= 0; i--)
        {
            if (Camera.All[i] is { Target: null, LayerMask: not 0 } camera)
                return camera;
        }
        return null;
    }

    private static SceneObject Area(string name, Transform parent, Color color)
    {
        var area = New(name, parent);
        area.Add<UiImage>().Color = color;
        return area;
    }

    private static Label Words(string name, Transform parent, TextAlign align)
    {
        var label = New(name, parent).Add<Label>();
        label.Object.Rect.Fill(10);
        label.Align = align;
        label.Color = Color.Black;
        label.CatchesPointer = false;
        return label;
    }

    /// <summary>The keys belong to the line for as long as it is open, whatever is touched meanwhile.</summary>
    private sealed class Keeper : Component
    {
        protected internal override void OnEnabled() => Ui.Select(Object);

        protected internal override void OnUpdate() => Ui.Select(Object);
    }
}
