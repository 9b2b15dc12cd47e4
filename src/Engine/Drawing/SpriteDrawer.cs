/*
 * Paints one sprite through the Painter, which already holds the object's transform, choosing
 * between tiling, the sprite's outline and a plain rectangle.
 */
namespace Brightoak.Engine;

/// <summary>Shows a sprite in the world, its pivot at the object's position.</summary>
public sealed class SpriteDrawer : Drawer
{
    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>Mirrors about the pivot.</summary>
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }
    public DrawMode Mode { get; set; }

    /// <summary>The area that tiled mode fills, in units.</summary>
    public Vec2 Size { get; set; } = Vec2.One;

    protected override void Paint(Painter painter)
    {
        if (!Exists(Sprite) || Color.a <= 0)
            return;
        // Must come before painting, since it alters the transform of later quads. The pivot is
        // the local origin, so it stays in place.
        if (FlipX || FlipY)
            painter.Mirror(FlipX, FlipY);
        // Tiled mode takes precedence over an outline. Size 4 x 2 with a centred pivot fills -2,
        // -1 to 2, 1.
        if (Mode == DrawMode.Tiled)
            painter.Tiled(Sprite, new Rect(Size * -Sprite.Pivot, Size), 1 / Sprite.PixelsPerUnit, Color);
        else if (Sprite.HasOutline)
            painter.Shape(Sprite, Color);
        else
            painter.DrawSprite(Sprite, Sprite.Bounds, Color);
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        // Another kind of component passes on only what the base class takes.
        if (source is SpriteDrawer s)
        {
            Sprite = s.Sprite;
            Color = s.Color;
            FlipX = s.FlipX;
            FlipY = s.FlipY;
            Mode = s.Mode;
            Size = s.Size;
        }
    }
}
