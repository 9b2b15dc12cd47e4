namespace Brightoak.Engine;

/// <summary>Text on a canvas.</summary>
public class Label : UiGraphic, ILayoutElement
{
    private readonly TextBody _body;

    public Label() => _body = new TextBody { Changed = PreferredSizeChanged };

    public string Text
    {
        get => _body.Text;
        set => _body.Text = value;
    }
    public Font Font
    {
        get => _body.Font;
        set => _body.Font = value;
    }
    public float FontSize
    {
        get => _body.FontSize;
        set => _body.FontSize = value;
    }

    /// <summary>Whether the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> is taken that fits the rectangle.</summary>
    public bool AutoSize
    {
        get => _body.AutoSize;
        set => _body.AutoSize = value;
    }
    public float MinSize
    {
        get => _body.MinSize;
        set => _body.MinSize = value;
    }
    public float MaxSize
    {
        get => _body.MaxSize;
        set => _body.MaxSize = value;
    }
    public TextAlign Align
    {
        get => _body.Align;
        set => _body.Align = value;
    }
    public TextStyle Style
    {
        get => _body.Style;
        set => _body.Style = value;
    }

    /// <summary>Whether lines that are too long are broken.</summary>
    public bool Wrap
    {
        get => _body.Wrap;
        set => _body.Wrap = value;
    }

    /// <summary>Whether centered lines are broken at similar lengths, so that no word is left alone on the last one.</summary>
    public bool BalancesLines
    {
        get => _body.BalancesLines;
        set => _body.BalancesLines = value;
    }

    /// <summary>Whether tags are parsed instead of shown.</summary>
    public bool RichText
    {
        get => _body.RichText;
        set => _body.RichText = value;
    }
    public bool RightToLeft
    {
        get => _body.RightToLeft;
        set => _body.RightToLeft = value;
    }

    /// <summary>Free space between the rectangle's edges and the text.</summary>
    public Border Margins
    {
        get => _body.Margins;
        set => _body.Margins = value;
    }

    /// <summary>The images that tags refer to; null for the default set.</summary>
    public SpriteSet? Sprites
    {
        get => _body.Sprites;
        set => _body.Sprites = value;
    }
    public ITextPreprocessor? Preprocessor
    {
        get => _body.Preprocessor;
        set => _body.Preprocessor = value;
    }

    /// <summary>The size of the lines that are shown now.</summary>
    public Vec2 RenderedSize => _body.RenderedSize(Rect.Size);

    /// <summary>The font size of the last layout, which <see cref="AutoSize"/> may have reduced.</summary>
    public float UsedSize => _body.UsedSize;

    float ILayoutElement.PreferredWidth => _body.PreferredSize(0).x;
    float ILayoutElement.PreferredHeight => _body.PreferredSize(Rect.Size.x).y;

    internal TextBody Body => _body;

    /// <summary>Replaces the text without allocating when it is plain.</summary>
    public void SetText(ReadOnlySpan<char> text) => _body.SetText(text);

    /// <summary>Returns the text's size for a maximum width; 0 or less means unlimited.</summary>
    public Vec2 PreferredSize(float width = 0) => _body.PreferredSize(width);

    /// <summary>The id of the link under a point of the screen, or null.</summary>
    public string? LinkAt(Vec2 screenPoint, Camera camera)
    {
        var local = (Vec2)Rect.ToLocal.MultiplyPoint(camera.ScreenToWorld(new Vec3(screenPoint.x, screenPoint.y, 0)));
        return _body.LinkAt(local - Rect.Rect.Min, Rect.Size);
    }

    /// <summary>Whether all characters have glyphs, with or without fallback fonts.</summary>
    public bool HasGlyphs(string text, bool fallbacks) => Font.HasGlyphs(text, fallbacks);

    /// <summary>Returns the rich text that shows the given characters as they are. It is for display only, not to be stored or sent.</summary>
    public static string Escape(string text) => text.Replace("<", TagReader.EscapedBracket);

    protected internal override void Paint(Painter painter, Color tint) => _body.Paint(painter, Rect.Rect, tint, Material);

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        if (source is Label other)
            _body.CopyFrom(other._body);
    }
}
