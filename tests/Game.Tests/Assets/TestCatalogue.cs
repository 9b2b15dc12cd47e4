/*
 * Registers everything a character needs in the engine's Catalogue and then starts a
 * NewCharacterAssets with it. Register adds builders for the usual and the "Ice" sprites, the
 * attachment points, the icons and two empty atlases, and calls Init last, so that they can be
 * found when loading begins. Sprites and Meta make their data from the same list of poses, so
 * frame and direction numbers mean the same in both. RegisterIcons can also be used alone by tests
 * that build their own catalogue.
 */
using CharacterAssets;
using Proto;

/// <summary>A catalogue with small made-up characters, whose sprites tell in their names what they show.</summary>
internal static class TestCatalogue
{
    /// <summary>
    /// The id of the alternative skin, whose atlas name is the character's id with "Ice" behind it.
    /// </summary>
    public const string Skinned = "frozen";

    /// <param name="frames">The poses and their numbers of frames.</param>
    public static CharacterDef Register(CharacterTypeId id, int directions = 8, params (string Pose, int Frames)[] frames)
    {
        Log.InitLogger();
        // One sorted array feeds both sprites and metadata, so the poses stand in the same order
        // in both, whatever order the caller chose. Ordinal comparison keeps that order
        // independent of the culture.
        var poses = frames.OrderBy(pose => pose.Pose, StringComparer.Ordinal).ToArray();
        Catalogue.Add($"High/{id}/{id}_sprites.asset", () => Sprites(id.ToString(), directions, poses));
        // Only the folder carries the skin: for Goblin the path is
        // "High/GoblinIce/Goblin_sprites.asset", with the plain id in the file name.
        Catalogue.Add($"High/{id}Ice/{id}_sprites.asset", () => Sprites(id + "Ice", directions, poses));
        // The attachment points are stored under the bare id, with no second entry for the "Ice"
        // atlas.
        Catalogue.Add(id.ToString(), () => Meta(directions, poses));
        var def = new CharacterDef { CharTypeId = id.ToString() };
        var asset = new CharacterAsset(id)
        {
            Def = def,
            atlasName = id.ToString(),
            AlternativeSkins = [new AlternativeCharacterSkin { Id = Skinned, AtlasName = id + "Ice" }],
        };
        RegisterIcons();
        // The atlases exist but are empty, so loading them succeeds although no card or projectile
        // is in them.
        Catalogue.Add("Cards", () => new Atlas("Cards", new Texture(1, 1), []));
        Catalogue.Add("ProjectileAtlas", () => new Atlas("ProjectileAtlas", new Texture(1, 1), []));
        // The instance is not returned; tests reach it through NewCharacterAssets.Instance.
        new NewCharacterAssets([asset], [], new PassivesDef()).Init();
        return def;
    }

    /// <summary>The role icons, which every catalogue loads when it starts.</summary>
    public static void RegisterIcons()
    {
        foreach (var name in (string[])["missing", "defence", "magic_protection", "attack_speed", "hitpoints"])
            Catalogue.Add($"Characters/Icons/CharacterType/icon_{name}.png", () => NamedSprite(name));
    }

    private static Sprite NamedSprite(string name) => Sprite.Of(new Texture(1, 1) { Name = name });

    /// <summary>
    /// The name of a sprite is made of atlas, pose, direction and frame, the last two counted from
    /// 0. With eight directions and one frame of "Stand", the Goblin set runs from "Goblin Stand 0
    /// 0" to "Goblin Stand 7 0".
    /// </summary>
    private static CharacterSprites Sprites(string atlas, int directions, (string Pose, int Frames)[] poses) =>
        new()
        {
            AtlasName = atlas,
            PoseSprites =
            [
                .. poses.Select(pose => new CharacterSprites.Pose
                {
                    Id = pose.Pose,
                    Directions =
                    [
                        .. Enumerable
                            .Range(0, directions)
                            .Select(d => new CharacterSprites.Direction
                            {
                                Sprites = [.. Enumerable.Range(0, pose.Frames).Select(f => NamedSprite($"{atlas} {pose.Pose} {d} {f}"))],
                            }),
                    ],
                }),
            ],
        };

    /// <summary>One point, which moves right by 10 with each frame and stands 100 high in direction 1, 200 in direction 2 ...</summary>
    private static CharacterSpritesMeta Meta(int directions, (string Pose, int Frames)[] poses) =>
        new()
        {
            AttachmentPointNames = ["hand"],
            PoseMeta =
            [
                .. poses.Select(pose => new CharacterSpritesMeta.Pose
                {
                    Id = pose.Pose,
                    FrameCount = [pose.Frames],
                    AttachmentPoints =
                    [
                        new CharacterSpritesMeta.AttachmentPoint
                        {
                            // Frame 2 in direction 3 lies at (20, 300), so a test can tell from a
                            // single position which frame and direction were used.
                            Directions =
                            [
                                .. Enumerable
                                    .Range(0, directions)
                                    .Select(d => new CharacterSpritesMeta.AttachmentPointDirection
                                    {
                                        Pos = [.. Enumerable.Range(0, pose.Frames).Select(f => new Vec2(f * 10, d * 100))],
                                    }),
                            ],
                        },
                    ],
                }),
            ],
        };
}
