namespace Brightoak.Engine;

/// <summary>A stretch of text in one font, style and size, or a single character that keeps room for an image.</summary>
public readonly record struct ShapeRun(int Start, int End, Font Font, TextStyle Style, float Size, float SpriteWidth = 0)
{
    public bool IsSprite => SpriteWidth > 0;
}
