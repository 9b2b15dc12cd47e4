/*
 * Builds character definitions from JSON text and puts them into the program's catalogue. Define
 * parses the shared Fighter text, lays the caller's members over it and hands the result to
 * DefinitionReader; Standard does this for four characters. Install registers sprite metadata,
 * game modes, formations and gear before it initialises NewCharacterAssets with the definitions.
 * Catalogue entries already present stay, so a test that wants its own must add them before it
 * calls Install.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using CharacterAssets;
using Proto;

/// <summary>Small character definitions with round numbers, so that balancing the real ones breaks no test.</summary>
public static class TestCharacters
{
    /// <summary>1000 hit points; strikes for 50 about once a second.</summary>
    public const CharacterTypeId Hero = CharacterTypeId.Otho;

    /// <summary>100 hit points; strikes for 10.</summary>
    public const CharacterTypeId Melee = CharacterTypeId.Goblin;

    /// <summary>100 hit points; shoots for 10 from 400 units.</summary>
    public const CharacterTypeId Ranged = CharacterTypeId.GoblinSpearThrower;

    /// <summary>1000 hit points and no attack.</summary>
    public const CharacterTypeId Dummy = CharacterTypeId.Golem;

    /// <summary>
    /// At the 20 Fps that Fighter gives its animations, a pose lasts 10 / 20 = 0.5 s.
    /// </summary>
    private const int FramesPerPose = 10;

    /// <summary>
    /// Holds members without the outer braces, which Parse adds. They are the defaults of each
    /// Define call, so a change here reaches all characters that don't override the member.
    /// </summary>
    private const string Fighter = """
        "Size": "Small", "Health": 100, "WalkSpeed": 150, "RunSpeed": 200, "TargetableSpecialAbilityType": "None",
        "StandAnim": { "Fps": 20 }, "WalkAnim": { "Fps": 20 }, "AttackAnim": { "Fps": 20 }, "SpecialAnim": { "Fps": 20 }, "DeathAnim": { "Fps": 20 },
        "CombatStandAnim": { "Fps": 20 }, "CombatRunAnim": { "Fps": 20 }, "Animations": [{ "Id": "Arrive", "Fps": 20 }, { "Id": "Victory", "Fps": 20 }],
        "AttackRangeType": "AttackMelee", "MaxAttackRange": 80, "AttackRangeCategory": "Melee",
        "RegularAttack": { "Id": "RegularAttack", "PowerTime": 0.4, "RecoveryTime": 0.5, "CloseCombat": { "Power": { "BaseDamage": 10 }, "CatchArea": { "AimTarget": true } } }
        """;

    /// <summary>
    /// Install gives each character these nine poses. They match the nine animations in Fighter, so
    /// an animation added there needs its pose here.
    /// </summary>
    private static readonly string[] s_poses =
    [
        "Arrive",
        "Attack",
        "CombatRun",
        "CombatStand",
        "Death",
        "Special",
        "Stand",
        "Victory",
        "Walk",
    ];

    public static IEnumerable<CharacterAsset> Standard() =>
        [
            Define(
                Hero,
                """
                "Health": 1000,
                "RegularAttack": { "Id": "RegularAttack", "PowerTime": 0.4, "RecoveryTime": 0.5, "CloseCombat": { "Power": { "BaseDamage": 50 }, "CatchArea": { "AimTarget": true } } }
                """
            ),
            Define(Melee, """ "Traits": ["Goblins"] """),
            Define(
                Ranged,
                """
                "AttackRangeType": "AttackRanged", "MaxAttackRange": 400, "IdealAttackRange": 350,
                "Projectiles": [{ "Speed": 800 }],
                "RegularAttack": { "Id": "RegularAttack", "PowerTime": 0.4, "RecoveryTime": 0.5, "RangedCombat": { "Power": { "BaseDamage": 10 }, "ProjectileIndex": 0 } }
                """
            ),
            Define(Dummy, """ "Health": 1000, "RegularAttack": null """),
        ];

    /// <summary>A melee fighter like <see cref="Melee"/>, in which the given JSON members replace those of the same name. Every pose lasts 0.5 s.</summary>
    public static CharacterAsset Define(CharacterTypeId type, string members = "")
    {
        // Parsed anew for each call, so one character's overrides don't reach the next. A
        // top-level member is replaced whole, not merged: a new RegularAttack must repeat
        // PowerTime and the rest. Values are cloned because a JsonNode can have only one parent. A
        // JSON null overwrites the default too, which is how Dummy loses its attack.
        var def = Parse(Fighter);
        foreach (var (key, value) in Parse(members))
            def[key] = value?.DeepClone();
        return DefinitionReader.ReadCharacter(
            new JsonObject { ["typeId"] = type.ToString(), ["Def"] = def }.ToJsonString(),
            $"the test's {type}"
        );
    }

    /// <summary>Makes the definitions the program's catalogue, with the default rules and the real formations.</summary>
    public static void Install(IEnumerable<CharacterAsset> characters, IEnumerable<NewSpellAsset> spells, PassivesDef passives)
    {
        // The characters are needed twice below, so a lazy sequence is run just once and both uses
        // see the same objects.
        var assets = characters.ToArray();
        foreach (var asset in assets)
            AddIfMissing(
                asset.typeId.ToString(),
                new CharacterSpritesMeta
                {
                    PoseMeta = Array.ConvertAll(
                        s_poses,
                        static id => new CharacterSpritesMeta.Pose { Id = id, FrameCount = [FramesPerPose] }
                    ),
                }
            );
        AddIfMissing("World/gamemodes", """{ "Defaults": { "GameRules": {}, "SideEffects": {}, "LastStand": {}, "EnemyStats": {} } }""");
        // If the test assembly lacks this resource, the stream is null and the StreamReader
        // constructor throws.
        using var formations = new StreamReader(typeof(TestCharacters).Assembly.GetManifestResourceStream("formations.json")!);
        AddIfMissing("World/formations", formations.ReadToEnd());
        AddIfMissing("World/gear", "{}");
        new NewCharacterAssets(assets, [.. spells], passives).Init(loadSprites: false);
    }

    private static void AddIfMissing<T>(string key, T data)
        where T : class
    {
        if (!Catalogue.Has(key))
            Catalogue.AddReady(key, data);
    }

    /// <summary>
    /// Empty text becomes {} and yields no members, so Define's default leaves the fighter
    /// unchanged. A line comment must not end the text, as it would swallow the closing brace.
    /// </summary>
    private static JsonObject Parse(string members) =>
        JsonNode
            .Parse(
                $"{{{members}}}",
                null,
                new JsonDocumentOptions { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip }
            )!
            .AsObject();
}
