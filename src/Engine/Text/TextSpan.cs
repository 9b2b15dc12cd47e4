namespace Brightoak.Engine;

/// <summary>A stretch of text between two tags and what the tags before it say.</summary>
internal record struct TextSpan(int Start)
{
    public TextStyle Style;
    public TextLength Size;
    public TextLength LineHeight;

    /// <summary>Where the stretch begins in its line; no unit when it just follows.</summary>
    public TextLength Position;
    public TextAlign Align;
    public Color32? Color;
    public InlineSprite? Sprite;

    /// <summary>Index of the link's id, or -1.</summary>
    public int Link = -1;

    /// <summary>Small letters written as small capitals.</summary>
    public bool IsReduced;
}
