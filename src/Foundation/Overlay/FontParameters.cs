namespace Morrowen.DebugDraw;

/// <summary>A bitmap font: equal cells, one for each character code, row by row from the texture's upper left corner.</summary>
public sealed class FontParameters
{
    public Texture? FontTex;
    public Vec2i GlyphSize;
}
