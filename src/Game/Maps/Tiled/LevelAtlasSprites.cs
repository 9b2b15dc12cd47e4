/// <summary>The images of one atlas from which levels are drawn. They and their textures are unloaded with it.</summary>
public sealed class LevelAtlasSprites : Asset
{
    public sealed class Entry
    {
        public string Name = "";

        /// <summary>Its origin is the lower left corner.</summary>
        public Sprite? Sprite;

        /// <summary>Texels for each pixel of the map's document: less than 1 where the image is coarser.</summary>
        public Vec2 Scale = Vec2.One;
    }

    public Entry[] Sprites = [];

    /// <summary>
    /// Puts the images of these names on one new texture, which belongs to the caller. Null for an atlas that is used as it is. May be called on
    /// any thread.
    /// </summary>
    public Func<IEnumerable<string>, Entry[]>? Pack { get; set; }

    protected override void OnDestroyed()
    {
        foreach (var entry in Sprites)
        {
            Destroy(entry.Sprite?.Texture);
            Destroy(entry.Sprite);
        }
    }
}
