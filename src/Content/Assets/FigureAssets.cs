/*
 * Resolves addresses to factories for a character's sprites and metadata. FindSprites and FindMeta
 * only parse the address: they return null for one they don't recognise, and otherwise a delegate
 * that does the work when it is called. The sprite path runs from MakeSprites through
 * MakeDirection to SpriteOf, which share one dictionary, so that a picture used by several frames
 * becomes a single sprite. The metadata path runs from MakeMeta to MakePoints and needs only the
 * description of the figure.
 */
using Brightoak.Content.Art;
using Proto;

namespace Brightoak.Content;

/// <summary>Turns drawn figures into the sprite sets and the metadata that the game asks for.</summary>
internal static class FigureAssets
{
    /// <summary>Sets are addressed by quality, atlas and type: "High/Otho/Otho_sprites.asset".</summary>
    public static Func<CharacterSprites>? FindSprites(string address)
    {
        // The address must have exactly three parts, and the quality is matched with its case, so
        // "high/Otho/Otho_sprites.asset" finds nothing.
        if (address.Split('/') is not [var quality, var atlas, var file] || !Enum.TryParse<Quality>(quality, out var drawn)) return null;
        if (!file.EndsWith("_sprites.asset") || FindType(file[..^"_sprites.asset".Length]) is not { } type) return null;
        return () => MakeSprites(atlas, FigureName(type, atlas), drawn);
    }

    /// <summary>Metadata lies under the bare name of the type.</summary>
    public static Func<CharacterSpritesMeta>? FindMeta(string address) => FindType(address) is { } type ? () => MakeMeta(type) : null;

    /// <summary>
    /// TryParse also takes numbers such as "3", which the test for a capital letter refuses; the
    /// test of the length keeps name[0] from failing on an empty name.
    /// </summary>
    private static CharacterTypeId? FindType(string name) =>
        name.Length > 0 && char.IsAsciiLetterUpper(name[0]) && Enum.TryParse<CharacterTypeId>(name, out var type) && type != CharacterTypeId.None ? type : null;

    /// <summary>An atlas whose name goes on after that of the character ("OthoFrozen") shows another costume.</summary>
    private static string FigureName(CharacterTypeId type, string atlas) =>
        atlas.Contains(type.ToString(), StringComparison.OrdinalIgnoreCase) ? atlas : type.ToString();

    private static CharacterSprites MakeSprites(string atlas, string figure, Quality quality)
    {
        // Where nobody sees the pictures, their number is enough.
        var set = EngineHost.Device.IsVisible ? ArtCatalogue.Store.Figure(figure, quality) : Characters.Describe(figure, quality);
        // Pictures are compared by reference, which costs no look at their pixels. The dictionary
        // lives for one set, so sprites aren't shared between sets.
        var made = new Dictionary<Picture, Sprite>(ReferenceEqualityComparer.Instance);
        return new CharacterSprites
        {
            Name = figure,
            AtlasName = atlas,
            AtlasScale = quality == Quality.High ? 1 : 0.5f,
            PoseSprites = [.. set.Poses.Select(pose => new CharacterSprites.Pose
            {
                Id = pose.Id,
                Directions = [.. pose.Directions.Select((direction, d) => MakeDirection($"{figure}_{pose.Id}_{d}", direction, made))],
            })],
        };
    }

    private static CharacterSprites.Direction MakeDirection(string name, ArtDirection direction, Dictionary<Picture, Sprite> made)
    {
        // A frame's name ends in its number with at least two digits, as in "_07". Path lists a
        // name for each frame, while a shared sprite keeps the name of the frame that used it
        // first.
        var names = direction.Frames.Select((_, i) => $"{name}_{i:00}").ToArray();
        return new CharacterSprites.Direction { Path = names, Sprites = [.. direction.Frames.Select((frame, i) => SpriteOf(frame.Picture, names[i], made))] };
    }

    /// <summary>Poses share pictures.</summary>
    private static Sprite SpriteOf(Picture picture, string name, Dictionary<Picture, Sprite> made)
    {
        if (!made.TryGetValue(picture, out var sprite)) made[picture] = sprite = ArtCatalogue.ToSprite(picture, name);
        return sprite;
    }

    /// <summary>
    /// The points of a pose follow the order of ArtSet.PointNames, as AttachmentPointNames does, so
    /// an index means the same point in both.
    /// </summary>
    private static CharacterSpritesMeta MakeMeta(CharacterTypeId type) => new()
    {
        Name = type.ToString(),
        AttachmentPointNames = [.. ArtSet.PointNames],
        PoseMeta = [.. Characters.Describe(type.ToString()).Poses.Select(pose => new CharacterSpritesMeta.Pose
        {
            Id = pose.Id,
            FrameCount = [pose.FrameCount],
            AttachmentPoints = [.. ArtSet.PointNames.Select((_, point) => new CharacterSpritesMeta.AttachmentPoint
            {
                Directions = [.. pose.Directions.Select(direction => MakePoints(direction, point))],
            })],
        })],
    };

    /// <summary>
    /// Offsets are listed frame by frame, but whether the point lies below is taken from the first
    /// frame for the whole direction, which therefore needs at least one frame.
    /// </summary>
    private static CharacterSpritesMeta.AttachmentPointDirection MakePoints(ArtDirection direction, int point) => new()
    {
        Pos = [.. direction.Frames.Select(frame => new Vec2(frame.Points[point].Offset.X, frame.Points[point].Offset.Y))],
        IsBelow = direction.Frames[0].Points[point].IsBelow,
    };
}
