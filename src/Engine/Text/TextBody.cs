namespace Brightoak.Engine;

/// <summary>A text with its settings and its layout inside a rectangle, shared by all kinds of labels.</summary>
internal sealed partial class TextBody
{
    /// <summary>Steps in which automatic sizes are searched, so that few sizes of each letter are drawn.</summary>
    private const float SizeStep = 0.5f;

    /// <summary>A box sized for the text must hold it despite rounding errors.</summary>
    private const float Tolerance = 0.01f;

    private static readonly TextShape s_scratch = new();

    private readonly TagReader _tags = new();
    private readonly TextShape _shape = new();
    private ShapeRun[] _runs = [];
    private char[] _source = [];
    private int _length;
    private string? _text = "";
    private bool _isRead,
        _isArranged;
    private Vec2 _arrangedFor,
        _renderedSize;
    private ITextShaper? _shaper;

    /// <summary>The cached preferred sizes without and with a width limit, which layout groups request alternately.</summary>
    private (float Width, Vec2 Size, bool IsKnown) _free,
        _limited;

    /// <summary>Raised by everything that may change the preferred size.</summary>
    public Action? Changed { get; init; }

    public Font Font
    {
        get;
        set => Change(ref field, value);
    } = Font.Text;
    public float FontSize
    {
        get;
        set => Change(ref field, value);
    } = 36;
    public bool AutoSize
    {
        get;
        set => Change(ref field, value);
    }
    public float MinSize
    {
        get;
        set => Change(ref field, value);
    } = 18;
    public float MaxSize
    {
        get;
        set => Change(ref field, value);
    } = 72;
    public TextAlign Align
    {
        get;
        set => Change(ref field, value);
    } = TextAlign.TopLeft;
    public TextStyle Style
    {
        get;
        set => Reread(ref field, value);
    }
    public bool Wrap
    {
        get;
        set => Change(ref field, value);
    } = true;
    public bool BalancesLines
    {
        get;
        set => Change(ref field, value);
    }

    public bool RichText
    {
        get;
        set => Reread(ref field, value);
    } = true;
    public bool RightToLeft
    {
        get;
        set => Change(ref field, value);
    }
    public Border Margins
    {
        get;
        set => Change(ref field, value);
    }
    public SpriteSet? Sprites
    {
        get;
        set => Reread(ref field, value);
    }
    public ITextPreprocessor? Preprocessor
    {
        get;
        set => Reread(ref field, value);
    }

    public string Text
    {
        get => _text ??= new string(_source, 0, _length);
        set
        {
            SetText(value);
            _text = value ?? "";
        }
    }

    /// <summary>The current font size, after auto-sizing.</summary>
    public float UsedSize { get; private set; }

    public void SetText(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(_source.AsSpan(0, _length)))
            return;
        if (_source.Length < text.Length)
            _source = new char[Math.Max(text.Length, _source.Length * 2)];
        text.CopyTo(_source);
        _length = text.Length;
        _text = null;
        ReadAgain();
    }

    public void CopyFrom(TextBody other)
    {
        Font = other.Font;
        FontSize = other.FontSize;
        AutoSize = other.AutoSize;
        MinSize = other.MinSize;
        MaxSize = other.MaxSize;
        Align = other.Align;
        Style = other.Style;
        Wrap = other.Wrap;
        BalancesLines = other.BalancesLines;
        RichText = other.RichText;
        RightToLeft = other.RightToLeft;
        Margins = other.Margins;
        Sprites = other.Sprites;
        SetText(other._source.AsSpan(0, other._length));
    }

    /// <summary>Updates the layout for a rectangle; does nothing if nothing has changed.</summary>
    public TextShape Arrange(Vec2 rectangle)
    {
        Read();
        if (_isArranged && _arrangedFor.Equals(rectangle) && _shaper == EngineHost.Shaper)
            return _shape;
        _isArranged = true;
        _arrangedFor = rectangle;
        _shaper = EngineHost.Shaper;
        _hasQuads = false;
        var area = Vec2.Max(rectangle - new Vec2(Margins.Left + Margins.Right, Margins.Bottom + Margins.Top), Vec2.Zero);
        UsedSize = AutoSize ? FindSize(area) : FontSize;
        Shape(UsedSize, area.x, _shape);
        if (BalancesLines && (Align & (TextAlign)0xFF) == TextAlign.AtCenter)
            BalanceLines(area.x);
        _renderedSize = MeasureAll(_shape);
        PlaceLines(area);
        return _shape;
    }

    /// <summary>Returns the text's size with margins for a maximum width; 0 or less means unlimited.</summary>
    public Vec2 PreferredSize(float width)
    {
        Read();
        ref var known = ref width > 0 ? ref _limited : ref _free;
        if (known.IsKnown && known.Width == width)
            return known.Size;
        var margins = new Vec2(Margins.Left + Margins.Right, Margins.Bottom + Margins.Top);
        Shape(AutoSize ? MaxSize : FontSize, width > 0 ? MathF.Max(width - margins.x, 1) : 0, s_scratch);
        var size = MeasureAll(s_scratch) + margins;
        known = (width, size, true);
        return size;
    }

    /// <summary>The size of the lines when laid out in a rectangle of the given size.</summary>
    public Vec2 RenderedSize(Vec2 rectangle)
    {
        Arrange(rectangle);
        return _renderedSize;
    }

    /// <summary>The id of the link at a point counted from the rectangle's lower left corner.</summary>
    public string? LinkAt(Vec2 point, Vec2 rectangle)
    {
        Arrange(rectangle);
        foreach (ref readonly var line in _shape.Lines)
        {
            if (point.y < line.Baseline - line.Descent || point.y > line.Baseline + line.Ascent)
                continue;
            foreach (ref readonly var glyph in _shape.Glyphs.Slice(line.First, line.Count))
            {
                var x = point.x - line.X - glyph.X;
                if (x >= 0 && x < glyph.Advance && _tags.Spans[glyph.Run].Link is >= 0 and var link)
                    return _tags.Link(link);
            }
        }
        return null;
    }

    private void Read()
    {
        if (_isRead)
            return;
        ReadOnlySpan<char> text = _source.AsSpan(0, _length);
        if (Preprocessor is { } preprocessor)
            text = preprocessor.PreprocessText(Text);
        _tags.Read(text, RichText, Style, Sprites);
        _isRead = true;
    }

    private void Reread<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ReadAgain();
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _isArranged = _free.IsKnown = _limited.IsKnown = false;
        Changed?.Invoke();
    }

    private void ReadAgain()
    {
        _isRead = _isArranged = _free.IsKnown = _limited.IsKnown = false;
        Changed?.Invoke();
    }
}
