namespace Brightoak.Engine;

/// <summary>
/// Takes the quads of one drawer or graphic. Whoever calls it has already set the place in the world, the material
/// and the clip; coordinates are the object's own units.
/// </summary>
public sealed class Painter
{
    /// <summary>Screen pixels per unit of the object: text is rasterised for it.</summary>
    public float PixelsPerUnit { get; internal set; } = 1;

    /// <summary>An upright picture. <paramref name="uv"/> is the part of the texture, in fractions from its lower left; no texture paints plain colour.</summary>
    public void Quad(Texture? texture, Rect place, Rect uv, Color32 color)
    {
    }

    /// <summary>A picture with free corners: lower left, upper left, upper right, lower right.</summary>
    public void Quad(Texture? texture, ReadOnlySpan<Vec2> corners, ReadOnlySpan<Vec2> uv, Color32 color)
    {
    }

    public void Triangles(Texture? texture, ReadOnlySpan<Vec2> points, ReadOnlySpan<Vec2> uv, ReadOnlySpan<Color32> colors, ReadOnlySpan<ushort> triangles)
    {
    }

    /// <summary>A glyph from the pages, moved to whole pixels of the screen where the object stands upright.</summary>
    public void Glyph(in Region region, Rect place, Color32 color)
    {
    }
}
