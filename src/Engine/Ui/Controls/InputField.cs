namespace Brightoak.Engine;

/// <summary>A single-line text input.</summary>
public partial class InputField : Control, IPointerClick, IUpdateSelected
{
    private string _text = "",
        _textBefore = "";
    private bool _isEditing;

    /// <summary>Raised after every change.</summary>
    public Signal<string> ValueChanged { get; } = new();

    /// <summary>Raised when the player confirms the text.</summary>
    public Signal<string> Submitted { get; } = new();

    /// <summary>Raised when the player cancels the edit.</summary>
    public Signal Cancelled { get; } = new();

    /// <summary>Raised when the field loses the focus, with or without confirming.</summary>
    public Signal<string> EditEnded { get; } = new();

    public string Text
    {
        get => _text;
        set => Set(value, true);
    }

    /// <summary>The most characters that fit; 0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Shows the text. Text that is too long moves with the caret; a clip on the field cuts it off.</summary>
    public Label? Line { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public UiGraphic? Placeholder { get; set; }

    /// <summary>The number of characters before the caret.</summary>
    public int Caret
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, _text.Length);
            ShowCaret();
        }
    }

    public void SetSilently(string text) => Set(text, false);

    public override void OnSelect(ControlEvent e)
    {
        if (!Interactable)
            return;
        _isEditing = true;
        _textBefore = _text;
        Caret = _text.Length;
    }

    public override void OnDeselect(ControlEvent e) => EndEditing();

    public void OnPointerClick(PointerEvent e)
    {
        if (_isEditing && Exists(Line) && Line.Object.Rect.ScreenToLocal(e.Position, e.Camera, out var at))
            Caret = IndexAt(at.x);
    }

    public void OnUpdateSelected(ControlEvent e)
    {
        if (!_isEditing)
            return;
        e.Use();
        if (Keys.Held(Key.LeftControl) || Keys.Held(Key.RightControl) || Keys.Held(Key.LeftSuper))
            UseClipboard();
        else
            Insert(Keys.Typed);
        if (Keys.DownOrRepeated(Key.Backspace) && Caret > 0)
            Remove(LengthBefore(Caret), true);
        if (Keys.DownOrRepeated(Key.Delete) && Caret < _text.Length)
            Remove(LengthAfter(Caret), false);
        if (Keys.DownOrRepeated(Key.Left))
            Caret -= LengthBefore(Caret);
        if (Keys.DownOrRepeated(Key.Right))
            Caret += LengthAfter(Caret);
        if (Keys.Down(Key.Home))
            Caret = 0;
        if (Keys.Down(Key.End))
            Caret = _text.Length;

        var (submits, cancels) = (Keys.Down(Key.Enter) || Keys.Down(Key.PadEnter), Keys.Down(Key.Escape));
        // With nothing to take back, Escape also closes what the field stands in.
        if (!cancels || _text != _textBefore)
            Keys.Swallow();
        if (!submits && !cancels)
            return;
        if (cancels)
            Text = _textBefore;
        Ui.Select(null);
        if (submits)
            Submitted.Raise(_text);
        else
            Cancelled.Raise();
    }

    protected internal override void OnStart() => ShowText();

    protected internal override void OnUpdate()
    {
        if (_isEditing && Exists(_caret))
            _caret.Enabled = (Clock.UnscaledTime - _caretMovedAt) % 1 < 0.6f;
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        EndEditing();
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        Limit = ((InputField)source).Limit;
        SetSilently(((InputField)source)._text);
    }

    private void EndEditing()
    {
        if (!_isEditing)
            return;
        _isEditing = false;
        ShowCaret();
        EditEnded.Raise(_text);
    }

    private void UseClipboard()
    {
        if (Keys.DownOrRepeated(Key.C) && !IsMasked)
            App.Clipboard = _text;
        if (Keys.DownOrRepeated(Key.V))
            Insert(App.Clipboard.ToCharArray());
    }

    private void Insert(IReadOnlyList<char> characters)
    {
        if (characters.Count == 0)
            return;
        var added = string.Concat(characters.Where(static c => !char.IsControl(c)));
        if (Limit > 0)
            added = Cut(added, Math.Max(0, Limit - _text.Length));
        var at = Caret;
        Set(_text.Insert(at, added), true);
        Caret = at + added.Length;
    }

    private static string Cut(string text, int length) =>
        text.Length <= length ? text : text[..(length > 0 && char.IsSurrogatePair(text, length - 1) ? length - 1 : length)];

    private void Remove(int length, bool before)
    {
        var at = before ? Caret - length : Caret;
        Set(_text.Remove(at, length), true);
        Caret = at;
    }

    // Never split a surrogate pair.
    private int LengthBefore(int at) => at >= 2 && char.IsSurrogatePair(_text, at - 2) ? 2 : Math.Min(at, 1);

    private int LengthAfter(int at) => at + 1 < _text.Length && char.IsSurrogatePair(_text, at) ? 2 : Math.Min(_text.Length - at, 1);

    private void Set(string text, bool tell)
    {
        if (Limit > 0)
            text = Cut(text, Limit);
        if (text == _text)
            return;
        _text = text;
        Caret = Math.Min(Caret, text.Length);
        ShowText();
        if (tell)
            ValueChanged.Raise(text);
    }
}
