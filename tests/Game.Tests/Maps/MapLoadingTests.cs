/*
 * Loads whole map documents and checks what the loader makes of them: characters, teams,
 * encounters, triggers, paths and used assets, and how it reports damage. Each test fills its own
 * MapBuilder, loads it and compares the Map, the warnings or the error. Documents count pixels
 * downwards from the top, the finished map counts units upwards, with 64 pixels to 100 units. On
 * the default map of 640 pixels a height y thus becomes (640 - y) / 0.64. Objects are numbered
 * from 1 in the order they are added, which the expected warnings rely on.
 */
using LevelData;
using LevelData.Tiled;
using Proto.Tiled;
using MapObject = Proto.Tiled.Object;

public class MapLoadingTests : GameTest
{
    private readonly MapBuilder _map = new();

    [Fact]
    public void CharactersStandOnTheirFeetWithThePropertiesOfTileAndPlace()
    {
        var guard = _map.Tile("Goblin", ("level", 5), ("tags", "Foe,Guard"));
        var archer = _map.Tile("GoblinArcher");
        // The middle of the pivot is the foot, with halves rounded down: 20 + 5 / 2 = 22 across
        // and 50 + 9 / 2 = 54 down, which is 10 above the lower edge of the 64 pixel image.
        _map.Document.TileSets[0]
            .Tiles[1]
            .Objects.Add(
                new MapObject
                {
                    Type = "pivot",
                    X = 20,
                    Y = 50,
                    Width = 5,
                    Height = 9,
                }
            );
        // The place's level 2 replaces the tile's 5, while the tags still come from the tile.
        _map.Place(guard, 128, 640, ("level", 2), ("mode", "GUARD"));
        _map.Place(
            archer | 0x80000000,
            0,
            640,
            ("mode", "asleep"),
            ("spawnedcharacter", "Rat"),
            ("spawnerdestinationx", 0f),
            ("spawnerdestinationy", 300f)
        );
        // The layer's modifier is added last: 2 + 3 = 5 for the guard, and 1 + 3 = 4 for the
        // archer, whose level is given nowhere.
        _map.Document.Layers[0].Properties = _map.Set(("levelmodifier", 3));

        var map = _map.Load().Map!;

        var (first, second) = (map.entities[0], map.entities[1]);
        Assert.Equal((250f, 50f, 5, "foe,guard", AiMode.Guard), (first.x, first.y, first.level, first.tags, first.mode));
        Assert.Null(first.characterSpawnerDef);
        // An unknown mode falls back to Seek.
        Assert.Equal((22 / 0.64f, 10 / 0.64f, 4, "", AiMode.Seek), (second.x, second.y, second.level, second.tags, second.mode));
        // A destination with x = 0 counts as not set, although y is 300.
        Assert.Equal(("rat", false), (second.characterSpawnerDef!.spawnedCharacterType, second.characterSpawnerDef.destinationSet));
    }

    [Fact]
    public void TeamsTakePartWhenTheMapNamesThem()
    {
        var spawn = _map.Tile("spawn");
        var hero = _map.Tile("spawn", ("heroid", 2000));
        var victory = _map.Tile("victoryarea");
        // Without a crew a spawn belongs to PlayerCrew1.
        _map.Place(spawn, 0, 640);
        _map.Place(hero, 128, 640, ("level", 3));
        _map.Place(victory, 0, 64, ("crew", "playercrew2"));
        // This is object 4, the one the warning names.
        _map.Place(spawn, 0, 128, ("crew", "none"));
        // Turning by 90 degrees about (64, 64) moves the square to x 0 to 64 and y 64 to 128. Its
        // middle (32, 96) becomes (50, 850).
        _map.Area("respawnarea", 64, 64, 64, 64, ("crew", "PlayerCrew2")).Rotation = 90;

        var loader = _map.Load();
        var map = loader.Map!;

        Assert.Equal([AiCrew.PlayerCrew1, AiCrew.PlayerCrew2], map.teamSpawnInfo.Select(team => team.Crew));
        Assert.Equal([new Vec2(50, 50), new Vec2(250, 50)], map.teamSpawnInfo[0].SpawnPositions);
        // The area is centred on the second spawn, not halfway between the two at (150, 50).
        Assert.Equal(new Vec2(250, 50), map.teamSpawnInfo[0].SpawnArea!.CalcCenter());
        Assert.Equal(new Rect(0, 900, 100, 100), map.teamSpawnInfo[1].VictoryArea);
        // Turned about its upper left corner, the area hangs to the left.
        Assert.True(map.teamSpawnInfo[1].RespawnAreas[0].CalcCenter() == new Vec2(50, 850));
        Assert.Equal((Proto.CharacterTypeId)2000, Assert.Single(map.fixedHeroesSpawnInfo).HeroId);
        Assert.Equal("Object 4 belongs to no crew", Assert.Single(loader.Warnings));
    }

    [Fact]
    public void EncountersAreMetFromTheLowerEdgeUp()
    {
        var goblin = _map.Tile("Goblin");
        // In this order: one in the upper area, one in none, and two at the lower edge, of which
        // the last stands only in the wider area.
        foreach (var (x, y) in new[] { (0, 128), (320, 320), (0, 640), (192, 640) })
            _map.Place(goblin, x, y);
        var effect = """[{"EffectType": "RaiseFlag", "Variable": "BossDown"}]""";
        _map.Area("encounter", 0, 0, 128, 128, ("effect", effect)); // the upper one
        _map.Area("encounter", 0, 512, 128, 128);
        // Areas that overlap become one encounter, so both goblins below share a tag and this
        // effect serves them together.
        _map.Area("encounter", 64, 512, 256, 128, ("effect", effect)); // overlaps the lower one
        _map.Area("encounter", 500, 0, 64, 64); // nobody there,
        _map.Area("encounter", 520, 0, 64, 64); // nor here

        var map = _map.Load().Map!;

        // Numbers go from the lower edge up, and areas with nobody in them use none.
        Assert.Equal(["encounter_2", "", "encounter_1", "encounter_1"], map.entities.Select(entity => entity.encounterTag));
        // Only the goblin of the second encounter starts disabled; the one outside all areas is
        // enabled.
        Assert.Equal([false, true, true, true], map.entities.Select(entity => entity.IsEnabledForEncounter));
        Assert.Equal("encounter_2_combatgroup", map.entities[0].combatGroupName);
        Assert.Equal(["encounter_1", "encounter_2"], map.triggers.Select(trigger => Assert.Single(trigger.conditions).TargetTag));
        // The area's own effects come first, and completing the encounter is added behind them.
        Assert.Equal([EffectType.RaiseFlag, EffectType.SetEncounterCompleted], map.triggers[0].effects.Select(e => e.EffectType));
    }

    [Fact]
    public void TriggersAreReadFromTheirLists()
    {
        // Types may be given as number or name; 5 is read as FlagRaised. A null entry is dropped
        // with a warning before the effects are numbered, so SetMode, third in the text, is
        // reported as #2.
        _map.Area(
            "trigger",
            64,
            128,
            128,
            64,
            ("condition", """[{"ConditionType": 5, "Variable": "GateOpen"}, {"ConditionType": "AllDeadWithTag", "TargetTag": "Boss1"}]"""),
            (
                "effect",
                """
                [null, {"EffectType": "RaiseFlag", "Variable": "BossDown"}, {"EffectType": "SetMode"},
                 {"EffectType": "StartSkeletonAnim", "Parameter": "Waves"}]
                """
            )
        );
        // The braces show that a name reaches the warnings unchanged. After the error the trigger
        // is left without conditions and effects, which brings two more warnings.
        _map.Area("trigger", 0, 0, 64, 64, ("condition", """[{"ConditionType": "flagraised"}]""")).Name = "{odd}";

        var loader = _map.Load();
        var trigger = loader.Map!.triggers[0];

        // A trigger without a name is called after its object number.
        Assert.Equal(("id 1", "1"), (trigger.Id, trigger.CleanId));
        Assert.Equal(
            [(ConditionType.FlagRaised, "gateopen"), (ConditionType.AllDeadWithTag, "boss1")],
            trigger.conditions.Select(c => (c.ConditionType, c.TargetTag))
        );
        // The variable keeps its spelling, while the tag made from it is in lower case.
        Assert.Equal(("BossDown", "bossdown"), (trigger.effects[0].Variable, trigger.effects[0].TargetTag));
        Assert.Equal((new Vec2(100, 800), new Vec2(200, 100)), (trigger.position, trigger.size));
        // Inside the trigger, points are measured from its upper left corner downwards: (150, 750)
        // is 50 right of and 50 below (100, 800).
        Assert.True((Vec2)trigger.inverse.MultiplyPoint(new Vec3(150, 750, 0)) == new Vec2(50, 50));
        Assert.Equal("UI/InGame/Waves", loader.Map.SkeletonAssets["Waves"].PoolId);
        Assert.Collection(
            loader.Warnings,
            warning => Assert.Equal("Empty trigger effects on id 1, possibly too many commas", warning),
            warning => Assert.Equal("Trigger id 1 has no target tag for effect #2 (1 is the first index)", warning),
            warning => Assert.StartsWith("Error on condition and/or effect on trigger '{odd}': ", warning),
            warning => Assert.Equal("Trigger {odd} has no conditions", warning),
            warning => Assert.Equal("Trigger {odd} has no effects", warning)
        );
    }

    [Fact]
    public void PathsKeepTheirNamesApart()
    {
        // The offset of -640 leads from the lower edge to the top, hence 0 to 1000.
        _map.Line("cameraPath", 320, 640, [0, 0], [0, -640]);
        _map.Line("enemypath", 0, 0, [0, 64], [0, 64]);
        // The unnamed path before it is object 2 and so is already called enemypath_2; only one of
        // the two is kept.
        _map.Line("enemypath", 0, 0, [0, 64], [0, 64]).Name = "enemypath_2";
        _map.Area("enemypath", 0, 0, 64, 64);

        var loader = _map.Load();

        Assert.Equal([new Vec2(500, 0), new Vec2(500, 1000)], loader.Map!.cameraPath);
        Assert.Equal("enemypath_2", Assert.Single(loader.Map.enemyPaths).Name);
        Assert.Equal(["Multiple enemypaths named enemypath_2", "EnemyPath object 4 is not a poly line."], loader.Warnings);
    }

    [Fact]
    public void TilesNeverTakeTheNumbersOfTheNextSet()
    {
        foreach (var type in new[] { "Goblin", "Troll", "Rat" })
            _map.Tile(type);
        _map.Document.TileSets[0].Tiles[2].Id = 9; // number 10, where the next set begins
        // The first set allows ids up to 20 and would reach into this one. Number 10 belongs to
        // the later set, which has no tile for it, so it is invalid rather than a Rat.
        _map.Document.TileSets.Add(new TileSet { FirstGid = 10, MaxTileId = 0 });
        foreach (uint gid in (uint[])[2, 10, 500])
            _map.Place(gid, 0, 64);

        var loader = _map.Load();

        Assert.Equal("Troll", Assert.Single(loader.Map!.entities).type);
        Assert.Equal(["Invalid global tileset index 10", "Invalid global tileset index 500"], loader.Warnings);
    }

    [Fact]
    public void WhatAMapNeedsIsKnownWithoutBuildingIt()
    {
        var goblin = _map.Tile("Goblin");
        _map.Document.TileSets[0].Tiles[0].Source = new TileSource { Atlas = "Forest", Sprite = "goblin" };
        _map.Place(goblin, 0, 64);
        _map.Place(goblin, 64, 64);
        _map.Document.Properties = _map.Set(("music", "st_mus_ice"));
        var loader = new TiledMapLoader(_map.Pack(), null, false);

        // The list already holds the atlas in lower case. It must not be added again for "Forest",
        // nor the goblin for its second place.
        List<UsedAsset> assets = [new(EAssetType.LevelAtlas, "forest")];
        // The data must be read before assets can be asked for; CreateMap is not called at all.
        loader.LoadMapData();
        loader.GetAllUsedAssets(ref assets);

        Assert.Equal(["[LevelAtlas]:forest", "[Character]:Goblin", "[Sound]:st_mus_ice"], assets.Select(asset => asset.ToString()));
    }

    /// <summary>
    /// Each entry spoils one thing in a valid map of 10 x 10 tiles; the text only names the case
    /// when an assertion fails. The short layer has 2 tiles where 100 are needed, set 99 is asked
    /// of a pool of 2, and the value -1 points to no text. The second tile set starts at 1 like the
    /// first, but each must start higher than the one before.
    /// </summary>
    public static readonly TheoryData<string, Action<Proto.Tiled.Map>> Damages = new()
    {
        { "no size", map => map.Width = 0 },
        { "a huge size", map => map.Width = map.Height = 100_000 },
        { "a side longer than any way can be found", map => (map.Width, map.Height) = (1, 6000) },
        { "no tile size", map => map.TileHeight = 0 },
        { "no tile set", map => map.TileSets.Clear() },
        { "a huge tile set", map => map.TileSets[0].MaxTileId = uint.MaxValue },
        { "tile sets out of order", map => map.TileSets.Add(new TileSet { FirstGid = 1 }) },
        { "a short layer", map => map.Layers.Add(new LayerOrObjectGroup { TileLayer = new TileLayer { Tiles = { 1, 1 } } }) },
        { "an unknown set of properties", map => map.Layers[0].Properties = 99 },
        {
            "an unknown value",
            map =>
                map.PropertyPool.Add(
                    new Properties
                    {
                        Names = { 0 },
                        Types_ = { Properties.Types.Type.String },
                        Values = { -1 },
                    }
                )
        },
        { "a set without types", map => map.PropertyPool.Add(new Properties { Names = { 0 }, Values = { 0 } }) },
        { "a point without height", map => map.Layers[0].ObjectGroup.Objects.Add(new MapObject { Polygon = new Points { X = { 1 } } }) },
        {
            "endless objects",
            map => map.Layers[0].ObjectGroup.Objects.Add(Enumerable.Repeat(new MapObject { Type = "enemypath" }, 100_000))
        },
        {
            "a point nowhere",
            map =>
                map.Layers[0]
                    .ObjectGroup.Objects.Add(
                        new MapObject
                        {
                            Polygon = new Points { X = { 1 }, Y = { float.NaN } },
                        }
                    )
        },
    };

    [Theory, MemberData(nameof(Damages))]
    public void ADamagedMapIsReportedAndNotPlayed(string damage, Action<Proto.Tiled.Map> inflict)
    {
        // The damage must be done before Load, which packs the document.
        inflict(_map.Document);

        var loader = _map.Load();

        Assert.Null(loader.Map);
        Assert.True(loader.Error is InvalidDataException, damage);
        Assert.Contains(ClaimErrors(), fault => fault.Contains("SWW: Unable to "));
    }

    [Fact]
    public void DamagedBytesAreReportedToo()
    {
        ExpectError("SWW: Unable to load a map sent with the battle");
        ExpectError("Exception: ");
        // The first unpacks well but ends within a protobuf tag; the second is small when packed
        // and unpacks to 64 MiB.
        byte[] noMap = CompressionTools.Deflate([0xFF, 0xFF]),
            huge = CompressionTools.Deflate(new byte[1 << 26]);
        foreach (var bytes in new[] { [], new byte[100], _map.Pack()[..^9], noMap, huge })
        {
            var loader = MapBuilder.Load(bytes);
            Assert.Null(loader.Map);
            Assert.NotNull(loader.Error);
        }
        // A failed load must leave no half-built map object behind.
        Assert.Null(FindByName("map"));
    }

    [Fact]
    public void ABadRuleSetIsReportedButTheMapIsPlayed()
    {
        // A number stands where an object is expected, so reading the rules fails, yet the map is
        // still built.
        _map.Document.LevelConfig = """{"FixedLoadout": 7}""";
        Assert.NotNull(_map.Load().Map);
        Assert.Contains(ClaimErrors(), fault => fault.Contains("SWW: Unable to "));

        _map.Document.LevelConfig = """{"FixedLoadout": {"Heroes": [2000], "HeroLevels": [1]}, "CanExitLevel": false}""";
        Assert.Equal((Proto.CharacterTypeId)2000, Assert.Single(_map.Load().Map!.levelConfig.FixedLoadout!.Heroes));
    }

    [Fact]
    public void TheMapIsBuiltFromTheMorphedDocument()
    {
        _map.Place(_map.Tile("Goblin"), 128, 640);
        // Packed before the archer is placed, so these bytes hold only the goblin.
        var original = _map.Pack();
        _map.Place(_map.Tile("GoblinArcher"), 0, 640);

        // The morph ignores the document it is given and returns the fuller one; the archer can
        // come only from there. No property names were added since Pack, so its name pool is still
        // complete.
        var map = MapBuilder.Load(original, _ => _map.Document).Map!;

        Assert.Equal(["Goblin", "GoblinArcher"], map.entities.Select(static entity => entity.type));
    }
}
