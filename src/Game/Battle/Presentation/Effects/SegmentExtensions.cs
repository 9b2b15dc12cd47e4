namespace Effects;

/// <summary>Sprites as pieces of lines.</summary>
internal static class SegmentExtensions
{
    /// <summary>Fits a sprite that lies along x to a length; a tiled one is repeated and keeps its own width.</summary>
    public static void Stretch(this SpriteDrawer segment, float length, float width)
    {
        var scale = segment.Transform.LocalScale;
        if (segment.Mode == DrawMode.Tiled)
        {
            if (scale.x != 0)
                segment.Size = new Vec2(length / scale.x, segment.Size.y);
        }
        else if (Exists(segment.Sprite))
        {
            var size = segment.Sprite.Bounds.Size;
            segment.Transform.LocalScale = new Vec3(length / size.x, width / size.y, 1);
        }
    }
}
