using Brightoak.UI;

/// <summary>The pooled widget of a debug slider: a caption over a slider, bound to one element at a time.</summary>
public sealed class DebugSliderRow : Component, ITemplate
{
    private Action<float>? _onChange;
    private Action<float>? _onRelease;

    public Slider Slider { get; private set; } = null!;
    public Label Caption { get; private set; } = null!;

    /// <summary>The element that the row shows now.</summary>
    public object? Owner { get; private set; }

    public void Build(UiRect root)
    {
        root.AsColumn(0);
        Caption = root.Literal(TextRole.Caption, "");
        Slider = root.Slider();
        Slider.ValueChanged.Add(value => _onChange?.Invoke(value));
        var release = new EventTrigger.Entry(EventKind.PointerUp);
        release.Callback.Add(_ => _onRelease?.Invoke(Slider.Value));
        Slider.Object.Add<EventTrigger>().Entries.Add(release);
    }

    public void Bind(object owner, float min, float max, float value, Action<float> onChange, Action<float>? onRelease)
    {
        _onChange = null;
        Slider.Min = min;
        Slider.Max = max;
        Slider.SetSilently(value);
        Owner = owner;
        _onChange = onChange;
        _onRelease = onRelease;
    }
}
