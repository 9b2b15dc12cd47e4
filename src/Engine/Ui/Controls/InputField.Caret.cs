namespace Brightoak.Engine;

public partial class InputField
{
    private const float CaretWidth = 3;

    private UiImage? _caret;
    private Label? _ruler;
    private float _caretMovedAt,
        _lineStart;

    /// <summary>For passwords: the text is shown as stars and can't be copied.</summary>
    public bool IsMasked { get; set; }

    private string ShownText => IsMasked ? new string('*', _text.Length) : _text;

    private void ShowText()
    {
        if (Exists(Line))
        {
            if (_ruler is null)
                SetUpLine(Line);
            Line.Text = ShownText;
        }
        if (Exists(Placeholder))
            Placeholder.Enabled = _text.Length == 0;
        ShowCaret();
    }

    /// <summary>A player's text is shown as it is, on one line, in an area whose left edge can move.</summary>
    private void SetUpLine(Label line)
    {
        line.Wrap = false;
        line.RichText = false;
        _lineStart = line.Object.Rect.LowerLeft.x;

        var ruler = New("Ruler", line.Transform);
        ruler.SetActive(false);
        _ruler = ruler.Add<Label>();
        _ruler.Wrap = false;
        _ruler.RichText = false;

        _caret = New("Caret", line.Transform).Add<UiImage>();
        _caret.CatchesPointer = false;
        _caret.Enabled = false;
    }

    private void ShowCaret()
    {
        if (!Exists(_caret) || !Exists(Line))
            return;
        _caretMovedAt = Clock.UnscaledTime;
        _caret.Enabled = _isEditing;
        _caret.Color = Line.Color;

        var rect = Line.Object.Rect;
        var at = _isEditing ? WidthOf(Caret) : 0;
        var place = _caret.Object.Rect;
        place.AnchorMin = new Vec2(0, 0.1f);
        place.AnchorMax = new Vec2(0, 0.9f);
        place.SizeDelta = new Vec2(CaretWidth, 0);
        place.AnchoredPosition = new Vec2(Line.Margins.Left + at, 0);

        var hidden = MathF.Max(0, at + CaretWidth - rect.Size.x + Line.Margins.Left);
        rect.AnchoredPosition += new Vec2(_lineStart - hidden - rect.LowerLeft.x, 0);
    }

    private float WidthOf(int characters)
    {
        if (_ruler is null || characters == 0)
            return 0;
        _ruler.Font = Line!.Font;
        _ruler.FontSize = Line.FontSize;
        _ruler.Style = Line.Style;
        _ruler.Text = ShownText[..characters];
        return _ruler.PreferredSize().x;
    }

    /// <summary>Returns the caret index nearest to a position on the line.</summary>
    private int IndexAt(float x)
    {
        var from = x - Line!.Object.Rect.Rect.xMin - Line.Margins.Left;
        var (best, distance) = (0, MathF.Abs(from));
        for (var i = LengthAfter(0); i <= _text.Length && i > best; i += Math.Max(1, LengthAfter(i)))
        {
            var away = MathF.Abs(WidthOf(i) - from);
            if (away >= distance)
                break;
            best = i;
            distance = away;
        }
        return best;
    }
}
