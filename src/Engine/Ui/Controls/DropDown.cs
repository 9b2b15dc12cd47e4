namespace Brightoak.Engine;

/// <summary>Shows one of several options and opens a list to choose another.</summary>
public partial class DropDown : Control, IPointerClick, ISubmit, ICancel
{
    public readonly record struct Option(string Text, Sprite? Sprite = null);

    private int _value;

    public Signal<int> ValueChanged { get; } = new();

    /// <summary>Call <see cref="Refresh"/> after changing options in place.</summary>
    public List<Option> Options { get; } = [];

    /// <summary>The index of the chosen option; -1 after <see cref="Deselect"/>.</summary>
    public int Value
    {
        get => _value;
        set => Set(value, true);
    }

    public Label? Caption { get; set; }
    public UiImage? CaptionImage { get; set; }

    /// <summary>The row template of the open list; its first label shows the option.</summary>
    public SceneObject? Row { get; set; }

    /// <summary>The open list scrolls when it has more rows.</summary>
    public int MaxRows { get; set; } = 8;

    public void AddOptions(params IEnumerable<string> texts)
    {
        foreach (var text in texts)
            Options.Add(new Option(text));
        Refresh();
    }

    public void ClearOptions()
    {
        Options.Clear();
        _value = 0;
        Refresh();
    }

    public void SetSilently(int value) => Set(value, false);

    /// <summary>Silently chooses nothing, so that every option counts as a change.</summary>
    public void Deselect()
    {
        _value = -1;
        Refresh();
    }

    /// <summary>Shows the chosen option again.</summary>
    public void Refresh()
    {
        var option = Options.ElementAtOrDefault(_value);
        if (Exists(Caption))
            Caption.Text = option.Text ?? "";
        if (!Exists(CaptionImage))
            return;
        CaptionImage.Sprite = option.Sprite;
        CaptionImage.Enabled = Exists(option.Sprite);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Interactable)
            Open();
    }

    public void OnSubmit(ControlEvent e)
    {
        if (Interactable)
            Open();
    }

    public void OnCancel(ControlEvent e)
    {
        if (!IsOpen)
            return;
        Close();
        Keys.Swallow();
    }

    protected internal override void OnStart()
    {
        if (Exists(Row))
            Row.SetActive(false);
        Refresh();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    private void Set(int value, bool tell)
    {
        value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
        if (value == _value)
            return;
        _value = value;
        Refresh();
        if (tell)
            ValueChanged.Raise(value);
    }
}
