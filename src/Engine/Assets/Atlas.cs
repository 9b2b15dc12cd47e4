namespace Brightoak.Engine;

/// <summary>Many sprites on one texture.</summary>
public sealed class Atlas : Asset
{
    private readonly Dictionary<string, Sprite> _sprites = [];

    public Atlas(string name, Texture texture, IEnumerable<Sprite> sprites)
    {
        Name = name;
        Texture = texture;
        foreach (var sprite in sprites)
            _sprites.Add(sprite.Name, sprite);
    }

    public Texture Texture { get; }
    public IReadOnlyCollection<Sprite> Sprites => _sprites.Values;

    /// <summary>A new sprite that the caller owns; null when the atlas has no such name.</summary>
    public Sprite? GetSprite(string name) => _sprites.TryGetValue(name, out var sprite) ? sprite.Copy(name + "(Clone)") : null;

    protected override void OnDestroyed()
    {
        foreach (var sprite in _sprites.Values)
            DestroyNow(sprite);
        DestroyNow(Texture);
    }
}
