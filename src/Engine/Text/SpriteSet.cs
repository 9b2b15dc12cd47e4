namespace Brightoak.Engine;

/// <summary>Images that text refers to by number or name.</summary>
public class SpriteSet : Asset
{
    /// <summary>The set of all labels without one of their own. Its names also hold in labels that have one.</summary>
    public static SpriteSet? Default { get; set; }

    public List<InlineSprite> Sprites { get; } = [];

    /// <summary>Sets that are searched for names that this one lacks.</summary>
    public List<SpriteSet> Fallbacks { get; } = [];

    public InlineSprite? this[int index] => (uint)index < (uint)Sprites.Count ? Sprites[index] : null;

    /// <summary>The first sprite of that name in this set, then in its fallbacks, each set once.</summary>
    public InlineSprite? Find(ReadOnlySpan<char> name) => Find(name, 0);

    /// <summary>The first sprite that stands for a character, searched in the same order.</summary>
    public InlineSprite? Find(int codePoint) => Find(codePoint, 0);

    private InlineSprite? Find(ReadOnlySpan<char> name, int depth)
    {
        foreach (var sprite in Sprites)
        {
            if (name.Equals(sprite.Name, StringComparison.Ordinal))
                return sprite;
        }
        if (depth == MaxDepth)
            return null;
        foreach (var set in Fallbacks)
        {
            if (set.Find(name, depth + 1) is { } found)
                return found;
        }
        return null;
    }

    private InlineSprite? Find(int codePoint, int depth)
    {
        foreach (var sprite in Sprites)
        {
            if (sprite.CodePoint == codePoint)
                return sprite;
        }
        if (depth == MaxDepth)
            return null;
        foreach (var set in Fallbacks)
        {
            if (set.Find(codePoint, depth + 1) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Sets that name each other as fallbacks end the search here.</summary>
    private const int MaxDepth = 8;
}
