namespace Brightoak.Engine;

/// <summary>A run of text in one font, style and size, or a single character that reserves space for an inline sprite.</summary>
public readonly record struct ShapeRun(int Start, int End, Font Font, TextStyle Style, float Size, float SpriteWidth = 0)
{
    public bool IsSprite => SpriteWidth > 0;
}
