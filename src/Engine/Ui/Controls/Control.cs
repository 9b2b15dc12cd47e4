namespace Brightoak.Engine;

/// <summary>The base of all controls: they can be made non-interactable, and a graphic shows their state.</summary>
public abstract class Control : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IDeselect
{
    private UiGraphic? _graphic;

    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!value)
                IsDown = false;
            ShowState();
        }
    } = true;

    /// <summary>The graphic that takes on the colours of the states; the object's own until another is set.</summary>
    public UiGraphic? StateGraphic
    {
        get => Exists(_graphic) ? _graphic : Get<UiGraphic>();
        set
        {
            if (Exists(_graphic))
                _graphic.StateColor = Color.White;
            _graphic = value;
            ShowState();
        }
    }

    public Color DownColor { get; set; } = new(0.8f, 0.8f, 0.8f);
    public Color OffColor { get; set; } = new(0.8f, 0.8f, 0.8f, 0.5f);

    public bool IsDown { get; private set; }
    public bool IsSelected => Ui.Selected == Object;

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!Interactable)
            return;
        Ui.Select(Object);
        IsDown = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        IsDown = false;
        ShowState();
    }

    public virtual void OnPointerEnter(PointerEvent e) { }

    public virtual void OnPointerExit(PointerEvent e) { }

    public virtual void OnSelect(ControlEvent e) { }

    public virtual void OnDeselect(ControlEvent e) { }

    /// <summary>Overrides of this and of <see cref="OnDisabled"/> must call the base.</summary>
    protected internal override void OnEnabled() => ShowState();

    protected internal override void OnDisabled()
    {
        IsDown = false;
        if (IsSelected)
            Ui.Select(null);
    }

    protected internal override void TakeStateFrom(Component source) => Interactable = ((Control)source).Interactable;

    protected virtual void ShowState()
    {
        if (StateGraphic is { } graphic)
            graphic.StateColor =
                !Interactable ? OffColor
                : IsDown ? DownColor
                : Color.White;
    }
}
