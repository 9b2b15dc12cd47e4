namespace Brightoak.Engine;

/// <summary>A run of text between two tags, with the style that the preceding tags give it.</summary>
internal record struct TextSpan(int Start)
{
    public TextStyle Style;
    public TextLength Size;
    public TextLength LineHeight;

    /// <summary>Where the span begins in its line; without a unit it follows the previous span.</summary>
    public TextLength Position;
    public TextAlign Align;
    public Color32? Color;
    public InlineSprite? Sprite;

    /// <summary>Index of the link's id, or -1.</summary>
    public int Link = -1;

    /// <summary>Lower case drawn as small capitals.</summary>
    public bool IsReduced;
}
