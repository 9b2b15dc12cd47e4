namespace Brightoak.Engine;

/// <summary>Something visible on a canvas.</summary>
public abstract class UiGraphic : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>A second transparency that effects use without touching the colour.</summary>
    public float RenderAlpha { get; set; } = 1;
    public Material? Material { get; set; }

    /// <summary>Whether the graphic can be hit, also while it is invisible.</summary>
    public bool CatchesPointer { get; set; } = true;

    protected UiRect Rect => Object.Rect;

    /// <summary>Writes the graphic's quads. <paramref name="tint"/> is its colour with all transparencies on the way applied.</summary>
    protected internal abstract void Paint(Painter painter, Color tint);
}
