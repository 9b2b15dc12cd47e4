namespace Brightoak.Engine;

/// <summary>An image that stands between letters.</summary>
public sealed class InlineSprite(string name, Sprite? sprite = null, int codePoint = 0)
{
    public string Name { get; } = name;

    public Sprite? Sprite
    {
        get => field ??= Load?.Invoke();
        set;
    } = sprite;

    /// <summary>Gives the sprite when a text first shows it, for sets that are too large to load at once.</summary>
    public Func<Sprite?>? Load { get; init; }

    /// <summary>The character that the image stands for; 0 when it stands for none.</summary>
    public int CodePoint { get; } = codePoint;

    /// <summary>The height in em; the width follows the image.</summary>
    public float Height { get; init; } = 1.1f;

    /// <summary>How far the image's lower edge lies above the baseline, in em.</summary>
    public float Rise { get; init; } = -0.19f;

    internal float Width => Sprite is { } s && s.Rect.height > 0 ? Height * s.Rect.width / s.Rect.height : Height;
}
