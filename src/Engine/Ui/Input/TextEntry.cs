namespace Brightoak.Engine;

/// <summary>
/// An overlay that asks the player for a line of text. The caller polls <see cref="Status"/> until it is no longer visible.
/// </summary>
public sealed class TextEntry
{
    /// <summary>Builds the entry's controls on its canvas, and returns the field among them.</summary>
    /// <param name="submit">For a button that does what Enter does.</param>
    public delegate InputField Look(UiRect canvas, Action submit);

    private const int Order = 32000;

    private readonly SceneObject _overlay;
    private readonly InputField _field;
    private TextEntryStatus _status = TextEntryStatus.Visible;

    private TextEntry(string text, int limit, Look look)
    {
        var camera = TopCamera();
        _overlay = UiCanvas.Make("Text entry", null, camera).Object;
        _overlay.Get<UiCanvas>()!.SortingOrder = Order;
        if (camera is not null)
            _overlay.Layer = System.Numerics.BitOperations.TrailingZeroCount(camera.LayerMask);

        var shade = New("Shade", _overlay.Transform);
        shade.Add<UiImage>().Color = new Color(0, 0, 0, 0.25f);
        shade.Rect.Fill();
        shade.Add<Button>().Clicked.Add(Cancel);

        _field = look(_overlay.Rect, Submit);
        _field.Limit = limit;
        _field.Text = text;
        _field.Submitted.Add(_ => Submit());
        _field.Cancelled.Add(() =>
        {
            // The entry is what Escape closes, and nothing below it.
            Keys.Swallow();
            Cancel();
        });
        _field.Object.Add<Keeper>();
    }

    public string Text => _field.Text;
    public TextEntryStatus Status => _status == TextEntryStatus.Visible && !Exists(_overlay) ? TextEntryStatus.FocusLost : _status;
    public bool IsVisible => Status == TextEntryStatus.Visible;

    /// <summary>Opens the input line with a text to edit; a limit of 0 means unlimited.</summary>
    public static TextEntry Open(Look look, string text = "", int limit = 0) => new(text, limit, look);

    public void Cancel() => End(TextEntryStatus.Cancelled);

    private void Submit() => End(TextEntryStatus.Done);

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

    /// <summary>Keeps the keyboard focus on the field while it is open, whatever is touched meanwhile.</summary>
    private sealed class Keeper : Component
    {
        protected internal override void OnEnabled() => Ui.Select(Object);

        protected internal override void OnUpdate() => Ui.Select(Object);
    }
}
