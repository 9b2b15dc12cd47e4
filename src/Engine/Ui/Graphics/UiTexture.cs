namespace Brightoak.Engine;

/// <summary>A whole texture, or a part of it, on a canvas.</summary>
public class UiTexture : UiGraphic
{
    public Texture? Texture { get; set; }

    /// <summary>The part of the texture that is shown, in fractions from its lower left.</summary>
    public Rect UvRect { get; set; } = new(0, 0, 1, 1);

    protected internal override void Paint(Painter painter, Color tint) =>
        painter.Quad(Exists(Texture) ? Texture : null, Rect.Rect, UvRect, tint);

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        Texture = ((UiTexture)source).Texture;
        UvRect = ((UiTexture)source).UvRect;
    }
}
