namespace Brightoak.Engine;

/// <summary>Text on a canvas.</summary>
public class Label : UiGraphic
{
    public string Text { get; set; } = "";
    public Font Font { get; set; } = Font.Text;
    public float FontSize { get; set; } = 36;

    /// <summary>Whether the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> is taken that fits the rectangle.</summary>
    public bool AutoSize { get; set; }
    public float MinSize { get; set; } = 18;
    public float MaxSize { get; set; } = 72;
    public TextAlign Align { get; set; } = TextAlign.TopLeft;
    public TextStyle Style { get; set; }

    /// <summary>Whether lines that are too long are broken.</summary>
    public bool Wrap { get; set; } = true;

    /// <summary>Whether tags are obeyed instead of shown.</summary>
    public bool RichText { get; set; } = true;
    public bool RightToLeft { get; set; }

    /// <summary>Free space between the rectangle's edges and the text.</summary>
    public Border Margins { get; set; }
    public SpriteSet? Sprites { get; set; }
    public ITextPreprocessor? Preprocessor { get; set; }

    /// <summary>Replaces the text without allocating when it is plain.</summary>
    public void SetText(ReadOnlySpan<char> text) => Text = text.ToString();

    /// <summary>The size that the text takes when its lines may be so wide; 0 or less: as wide as they want.</summary>
    public Vec2 PreferredSize(float width = 0) => default;

    /// <summary>The size of what is shown now.</summary>
    public Vec2 RenderedSize => default;

    /// <summary>Whether all characters can be written, with or without the help of other fonts.</summary>
    public bool HasGlyphs(string text, bool fallbacks) => Font.HasGlyphs(text, fallbacks);

    protected internal override void Paint(Painter painter, Color tint)
    {
    }
}
