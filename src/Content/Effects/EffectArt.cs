namespace Brightoak.Content;

/// <summary>
/// The sprites of effects, each loaded once and cached for the run. They are one unit wide, so that the scale of an object is the width of
/// what it shows.
/// </summary>
internal sealed class EffectArt
{
    private readonly Dictionary<(string Name, Vec2? Pivot), Entry> _entries = [];

    /// <summary>Delivers a sprite now, or as soon as it is generated.</summary>
    /// <param name="pivot">In place of the sprite's own, as fractions from its lower left.</param>
    public void Show(string name, Vec2? pivot, Action<Sprite> show)
    {
        if (!_entries.TryGetValue((name, pivot), out var entry))
            _entries[(name, pivot)] = entry = Load(name, pivot);
        if (entry.Sprite is { } sprite)
            show(sprite);
        else
            entry.Waiting += show;
    }

    private static Entry Load(string name, Vec2? pivot)
    {
        var entry = new Entry();
        if (EffectShapes.Draw(name) is { } bitmap)
        {
            entry.Sprite = Fit(ArtCatalogue.ToSprite(bitmap, name), pivot);
            return entry;
        }
        Assets.Load<Sprite>("Art/" + name).Completed += load =>
        {
            if (load.Result is not { } drawn)
                return;
            entry.Sprite = Fit(drawn, pivot);
            entry.Waiting?.Invoke(entry.Sprite);
            entry.Waiting = null;
        };
        return entry;
    }

    private static Sprite Fit(Sprite drawn, Vec2? pivot) =>
        new()
        {
            Name = drawn.Name,
            Texture = drawn.Texture,
            Rect = drawn.Rect,
            Pivot = pivot ?? drawn.Pivot,
            PixelsPerUnit = drawn.Rect.width,
        };

    private sealed class Entry
    {
        public Sprite? Sprite;
        public Action<Sprite>? Waiting;
    }
}
