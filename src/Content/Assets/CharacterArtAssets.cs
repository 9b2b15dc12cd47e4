using System.Collections.Concurrent;
using Brightoak.Art;
using Proto;

namespace Brightoak.Content;

/// <summary>Turns drawn characters into the sprite sets and the metadata that the game asks for.</summary>
internal static class CharacterArtAssets
{
    /// <summary>Characters without sprites, for the places of their hands and heads.</summary>
    private static readonly ConcurrentDictionary<string, ArtSet> s_described = [];

    /// <summary>Sets are addressed by quality, atlas and type: "High/Otho/Otho_sprites.asset".</summary>
    public static Func<CharacterSprites>? FindSprites(string address)
    {
        if (address.Split('/') is not [var quality, var atlas, var file] || !Enum.TryParse<Quality>(quality, out var drawn))
            return null;
        if (!file.EndsWith("_sprites.asset") || FindType(file[..^"_sprites.asset".Length]) is not { } type)
            return null;
        return () => MakeSprites(type, atlas, CharacterName(type, atlas), drawn);
    }

    /// <summary>Metadata lies under the bare name of the type.</summary>
    public static Func<CharacterSpritesMeta>? FindMeta(string address) => FindType(address) is { } type ? () => MakeMeta(type) : null;

    private static CharacterTypeId? FindType(string name) =>
        name.Length > 0 && char.IsAsciiLetterUpper(name[0]) && Enum.TryParse<CharacterTypeId>(name, out var type) && type != 0
            ? type
            : null;

    /// <summary>An atlas whose name goes on after that of the character ("OthoFrozen") shows another costume; one named after another type shows that type.</summary>
    public static string CharacterName(CharacterTypeId type, string atlas) =>
        atlas.Contains(type.ToString(), StringComparison.OrdinalIgnoreCase) || FindType(atlas) is not null ? atlas : type.ToString();

    private static ArtSet Describe(string codeName) => s_described.GetOrAdd(codeName, static name => Characters.Describe(name));

    private static CharacterSprites MakeSprites(CharacterTypeId type, string atlas, string codeName, Quality quality)
    {
        // A headless run needs only the frame counts.
        var isSeen = EngineHost.Device.IsVisible;
        var poses = (isSeen ? ArtCatalogue.CharacterStore.Character(codeName, quality) : Characters.Outline(codeName)).Poses;
        // The attachment points will be needed soon, so compute them while off the main thread.
        if (isSeen)
            Describe(type.ToString());
        var made = new Dictionary<Bitmap, Sprite>(ReferenceEqualityComparer.Instance);
        // Poses share sprites, which are named after the plainest of them.
        var directions = poses
            .OrderBy(static pose => pose.Id is "Stand" or "Walk" ? 0 : 1)
            .ToDictionary(
                static pose => pose.Id,
                pose => pose.Directions.Select((direction, d) => MakeDirection($"{codeName}_{pose.Id}_{d}", direction, made)).ToArray()
            );
        return new CharacterSprites
        {
            Name = codeName,
            AtlasName = atlas,
            AtlasScale = quality == Quality.High ? 1 : 0.5f,
            PoseSprites = [.. poses.Select(pose => new CharacterSprites.Pose { Id = pose.Id, Directions = directions[pose.Id] })],
        };
    }

    private static CharacterSprites.Direction MakeDirection(string name, ArtDirection direction, Dictionary<Bitmap, Sprite> made)
    {
        var names = direction.Frames.Select((_, i) => $"{name}_{i:00}").ToArray();
        var sprites = direction.Frames.Select((frame, i) => SpriteOf(frame.Bitmap, names[i], made));
        return new CharacterSprites.Direction { Path = names, Sprites = [.. sprites] };
    }

    private static Sprite SpriteOf(Bitmap bitmap, string name, Dictionary<Bitmap, Sprite> made)
    {
        if (!made.TryGetValue(bitmap, out var sprite))
            made[bitmap] = sprite = ArtCatalogue.ToSprite(bitmap, name);
        return sprite;
    }

    private static CharacterSpritesMeta MakeMeta(CharacterTypeId type)
    {
        var name = type.ToString();
        return new CharacterSpritesMeta
        {
            Name = name,
            AttachmentPointNames = [.. ArtSet.PointNames],
            PoseMeta =
            [
                .. Characters
                    .Outline(name)
                    .Poses.Select(pose => new CharacterSpritesMeta.Pose
                    {
                        Id = pose.Id,
                        FrameCount = [pose.FrameCount],
                        LateAttachmentPoints = new Lazy<CharacterSpritesMeta.AttachmentPoint[]>(() => MakePoints(Describe(name)[pose.Id])),
                    }),
            ],
        };
    }

    private static CharacterSpritesMeta.AttachmentPoint[] MakePoints(ArtPose pose) =>
        [
            .. ArtSet.PointNames.Select(
                (_, point) =>
                    new CharacterSpritesMeta.AttachmentPoint
                    {
                        Directions =
                        [
                            .. pose.Directions.Select(direction => new CharacterSpritesMeta.AttachmentPointDirection
                            {
                                Pos =
                                [
                                    .. direction.Frames.Select(frame => new Vec2(
                                        frame.Points[point].Offset.X,
                                        frame.Points[point].Offset.Y
                                    )),
                                ],
                                IsBelow = direction.Frames[0].Points[point].IsBelow,
                            }),
                        ],
                    }
            ),
        ];
}
