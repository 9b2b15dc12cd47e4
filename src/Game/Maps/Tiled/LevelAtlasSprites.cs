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

    /// <summary>Puts the images of these names on one new texture. Null for an atlas that is used as it is.</summary>
    public Func<IEnumerable<string>, Entry[]>? Pack { get; set; }

    private readonly List<Dictionary<string, Entry>> _packed = [];

    /// <summary>
    /// The images that a map uses, on a texture of their own, because they are few of an atlas. The sections of an endless run share it. May be
    /// called on any thread.
    /// </summary>
    internal IReadOnlyDictionary<string, Entry> GetPacked(IReadOnlyCollection<string> names)
    {
        lock (_packed)
        {
            if (_packed.Find(packed => names.All(packed.ContainsKey)) is { } known)
                return known;
            var made = Pack!(names).ToDictionary(static entry => entry.Name);
            _packed.Add(made);
            return made;
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var entry in Sprites.Concat(_packed.SelectMany(static packed => packed.Values)))
        {
            Destroy(entry.Sprite?.Texture);
            Destroy(entry.Sprite);
        }
    }
}
