namespace Brightoak.Engine;

/// <summary>A switch. In a group, switching one on switches the others off.</summary>
public class Toggle : Control, IPointerClick, ISubmit
{
    private bool _isOn;
    private ToggleGroup? _group;

    public Signal<bool> ValueChanged { get; } = new();

    /// <summary>Shown while the toggle is on.</summary>
    public UiGraphic? Mark
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    }

    public bool IsOn
    {
        get => _isOn;
        set => Set(value, true);
    }

    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Members.Remove(this);
            _group = value;
            if (value is null)
                return;
            value.Members.Add(this);
            if (_isOn)
                value.KeepOnly(this, true);
        }
    }

    /// <summary>Sets the value without raising the change event.</summary>
    public void SetSilently(bool on) => Set(on, false);

    public void OnPointerClick(PointerEvent e)
    {
        if (Interactable)
            IsOn = !IsOn;
    }

    public void OnSubmit(ControlEvent e)
    {
        if (Interactable)
            IsOn = !IsOn;
    }

    protected override void ShowState()
    {
        base.ShowState();
        if (Exists(Mark))
            Mark.Enabled = _isOn;
    }

    protected internal override void OnDestroyed() => _group?.Members.Remove(this);

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        SetSilently(((Toggle)source).IsOn);
    }

    private void Set(bool on, bool tell)
    {
        if (_isOn == on)
            return;
        if (!on && _group is { AllowNone: false } && ActiveAndEnabled && _group.IsLastOn(this))
            return;
        _isOn = on;
        ShowState();
        if (on)
            _group?.KeepOnly(this, tell);
        if (tell)
            ValueChanged.Raise(on);
    }
}
