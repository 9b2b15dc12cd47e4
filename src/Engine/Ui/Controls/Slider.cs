namespace Brightoak.Engine;

/// <summary>A value between two ends, set by dragging along the object.</summary>
public class Slider : Control, IPotentialDrag, IDrag, IMove
{
    private float _min,
        _max = 1,
        _value;

    public Signal<float> ValueChanged { get; } = new();

    public float Min
    {
        get => _min;
        set
        {
            _min = value;
            Set(_value, true);
        }
    }

    public float Max
    {
        get => _max;
        set
        {
            _max = value;
            Set(_value, true);
        }
    }

    public float Value
    {
        get => _value;
        set => Set(value, true);
    }

    /// <summary>The value normalised to the range 0 to 1.</summary>
    public float Part
    {
        get => _max == _min ? 0 : Math.Clamp((_value - _min) / (_max - _min), 0f, 1f);
        set => Value = float.Lerp(_min, _max, value);
    }

    public bool WholeNumbers { get; set; }
    public bool IsVertical { get; set; }

    /// <summary>Reaches from the lower end to the value.</summary>
    public UiRect? Bar
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    }

    /// <summary>Stands at the value.</summary>
    public UiRect? Handle
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    }

    private int Axis => IsVertical ? 1 : 0;

    /// <summary>Sets the value without raising the change event.</summary>
    public void SetSilently(float value) => Set(value, false);

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        Follow(e);
    }

    public void OnPotentialDrag(PointerEvent e) => e.UsesDragThreshold = false;

    public void OnDrag(PointerEvent e) => Follow(e);

    public void OnMove(MoveEvent e)
    {
        var step = WholeNumbers ? 1 : (_max - _min) * 0.1f;
        if (!Interactable)
            return;
        if (e.Direction == (IsVertical ? MoveDirection.Up : MoveDirection.Right))
            Value += step;
        else if (e.Direction == (IsVertical ? MoveDirection.Down : MoveDirection.Left))
            Value -= step;
        else
            return;
        e.Use();
    }

    protected override void ShowState()
    {
        base.ShowState();
        var part = Part;
        if (Exists(Bar))
            Bar.AnchorMax = IsVertical ? new Vec2(Bar.AnchorMax.x, part) : new Vec2(part, Bar.AnchorMax.y);
        if (!Exists(Handle))
            return;
        Vec2 low = Handle.AnchorMin,
            high = Handle.AnchorMax;
        low[Axis] = high[Axis] = part;
        Handle.AnchorMin = low;
        Handle.AnchorMax = high;
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        var other = (Slider)source;
        _min = other._min;
        _max = other._max;
        WholeNumbers = other.WholeNumbers;
        IsVertical = other.IsVertical;
        SetSilently(other._value);
    }

    /// <summary>The handle moves in its parent, which may be shorter than the slider.</summary>
    private void Follow(PointerEvent e)
    {
        if (!Interactable)
            return;
        var track =
            (
                Exists(Handle) ? Handle.Parent
                : Exists(Bar) ? Bar.Parent
                : null
            ) as UiRect
            ?? Object.Rect;
        var area = track.Rect;
        if (area.Size[Axis] > 0 && track.ScreenToLocal(e.Position, e.Camera, out var local))
            Part = Math.Clamp((local - area.Min)[Axis] / area.Size[Axis], 0f, 1f);
    }

    private void Set(float value, bool tell)
    {
        value = Math.Clamp(value, MathF.Min(_min, _max), MathF.Max(_min, _max));
        if (WholeNumbers)
            value = MathF.Round(value);
        var isNew = _value != value;
        _value = value;
        ShowState();
        if (isNew && tell)
            ValueChanged.Raise(value);
    }
}
