using Brightoak.Content.Art;

namespace Brightoak.Content;

/// <summary>All sprites of one character. A unit is a pixel of the drawing.</summary>
public sealed class FigureSheet : Asset
{
    private readonly Dictionary<string, (Sprite[] Frames, bool Mirrored)[]> _poses = [];
    private readonly List<Sprite> _sprites = [];

    public FigureSheet(ArtSet set)
    {
        Name = set.Name;
        var made = new Dictionary<Picture, Sprite>(ReferenceEqualityComparer.Instance);
        foreach (var pose in set.Poses)
        {
            _poses[pose.Id] = [.. pose.Directions.Select(direction =>
                (direction.Frames.Select(frame => SpriteOf(frame.Picture, made)).ToArray(), direction.Mirrored))];
        }
    }

    /// <summary>The frames of a pose seen from one of eight directions: 0 looks up, the numbers run counter-clockwise.</summary>
    public (Sprite[] Frames, bool Mirrored) Find(string pose, int direction) => _poses[pose][direction];

    protected override void OnDestroyed() => _sprites.ForEach(Destroy);

    private Sprite SpriteOf(Picture picture, Dictionary<Picture, Sprite> made)
    {
        if (!made.TryGetValue(picture, out var sprite))
        {
            made[picture] = sprite = ArtCatalogue.ToSprite(picture, Name);
            _sprites.Add(sprite);
        }
        return sprite;
    }
}
