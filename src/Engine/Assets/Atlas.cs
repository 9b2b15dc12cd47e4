namespace Brightoak.Engine;

/// <summary>Many sprites on one texture.</summary>
public sealed class Atlas : Asset
{
    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly Func<string, Sprite?>? _make;

    public Atlas(string name, Texture texture, IEnumerable<Sprite> sprites)
    {
        Name = name;
        Texture = texture;
        foreach (var sprite in sprites)
            _sprites.Add(sprite.Name, sprite);
    }

    /// <summary>An atlas without a list of names, whose sprites are created on first request.</summary>
    public Atlas(string name, Func<string, Sprite?> make)
        : this(name, new Texture(1, 1), []) => _make = make;

    public Texture Texture { get; }
    public IReadOnlyCollection<Sprite> Sprites => _sprites.Values;

    /// <summary>A new sprite that the caller owns; null when the atlas has no such name.</summary>
    public Sprite? GetSprite(string name) => Find(name)?.Copy(name + "(Clone)");

    /// <summary>The atlas's own sprite, which is unloaded with it; null if there is no such name.</summary>
    public Sprite? Find(string name)
    {
        if (!_sprites.TryGetValue(name, out var sprite) && (sprite = _make?.Invoke(name)) is not null)
            _sprites[name] = sprite;
        return sprite;
    }

    protected override void OnDestroyed()
    {
        foreach (var sprite in _sprites.Values)
            DestroyNow(sprite);
        DestroyNow(Texture);
    }
}
