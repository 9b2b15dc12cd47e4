/*
 * Turns the properties of one map object into an Entity, with a default for each one the map
 * leaves out. The caller decides type and place; CreateEntity reads the plain values and delegates
 * three nested parts: stat changes, summon setups and an optional spawner. Summon setups are JSON
 * inside a property, and failing to read them costs a warning and that part, not the entity.
 */
namespace LevelData.Tiled;

/// <summary>Reads how one character of the map differs from others of its type.</summary>
internal sealed class EntityReader(ParsedMap parsed)
{
    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;

    /// <summary>
    /// The object's own level defaults to 1 and is added to the modifier: with a modifier of 2, a
    /// character without a level gets 3.
    /// </summary>
    public Entity CreateEntity(Proto.Tiled.Object obj, string type, int levelModifier, Vec2 place)
    {
        var properties = obj.Properties;
        // The flag keeps a stored offset of 0 apart from an absent property, which the number
        // alone can't do.
        var hasOffset = _tiledMap.TryGetFloat(properties, "healthbaroffsetoverridey", out var offset);
        return new Entity
        {
            name = obj.Name.ToLowerInvariant(),
            type = type,
            x = place.x,
            y = place.y,
            level = levelModifier + _tiledMap.GetInt(properties, "level", 1),
            tags = _tiledMap.GetString(properties, "tags", "", true),
            mode = parsed.GetEnum(obj, "mode", AiMode.Seek),
            crew = parsed.GetEnum(obj, "crew", AiCrew.DefaultEnemyCrew),
            combatGroupName = _tiledMap.GetString(properties, "combatgroup", "", true),
            scaleMultiplier = _tiledMap.GetFloat(properties, "scalemultiplier", 1),
            overrideHealthBarOffset = hasOffset,
            healthBarOffsetOverrideY = offset,
            skinName = _tiledMap.GetString(properties, "skinname", "", true),
            arrivalPath = _tiledMap.GetString(properties, "arrivalpath", "", true),
            appearEffect = _tiledMap.GetString(properties, "appeareffect", ""),
            isBoss = _tiledMap.GetBool(properties, "boss", false),
            active = _tiledMap.GetBool(properties, "active", true),
            isElevated = _tiledMap.GetBool(properties, "iselevated", false),
            priorityType = parsed.GetEnum(obj, "prioritytype", CharacterDef.PriorityType.Normal),
            statsModifications = ParseStatsModifications(properties),
            summoningSetups = ParseSummoningSetups(obj),
            characterSpawnerDef = ParseCharacterSpawner(properties),
        };
    }

    /// <summary>
    /// An absent multiplier becomes 1, which leaves a product unchanged. An absent override becomes
    /// -1, so 0 remains a value that a map can set.
    /// </summary>
    private EntityStatsModificationDef ParseStatsModifications(uint properties) =>
        new()
        {
            multipliers = new EntityStatsModificationDef.StatsMultipliers
            {
                maxHitpointsMultiplier = _tiledMap.GetFloat(properties, "maxhitpointsmultiplier", 1),
                damageMultiplier = _tiledMap.GetFloat(properties, "damagemultiplier", 1),
            },
            overrides = new EntityStatsModificationDef.StatsOverrides
            {
                criticalResistanceOverride = _tiledMap.GetFloat(properties, "critresistoverride", -1),
            },
        };

    private SummonLevelSetupDef[]? ParseSummoningSetups(Proto.Tiled.Object obj)
    {
        var text = _tiledMap.GetString(obj.Properties, "summonsetup", "");
        // Blank text or the word null counts as having no setups and returns before parsing, so it
        // gives no warning.
        if (text.Trim() is "" or "null")
            return null;
        try
        {
            var setups = JsonTools.DeserializeWithErrorParsing<SummonLevelSetupDef[]>(text, "<unknown>");
            // The loop stays inside the try: an exception on one entry drops the whole array with
            // a warning, just as malformed JSON does.
            foreach (var setup in setups)
                setup.TagsToPassToSummons = setup.TagsToPassToSummons.ToLowerInvariant();
            return setups;
        }
        catch (Exception exception)
        {
            parsed.AddWarning($"Error on summon setup for '{ParsedMap.DisplayName(obj)}'", exception);
            return null;
        }
    }

    /// <summary>Null for a character that spawns no others.</summary>
    private CharacterSpawnerDef? ParseCharacterSpawner(uint properties)
    {
        var spawner = new CharacterSpawnerDef
        {
            spawnedCharacterLevel = _tiledMap.GetInt(properties, "spawnedcharacterlevel", 0),
            spawnRate = _tiledMap.GetFloat(properties, "spawnrate", -1),
            charactersSpawnedAtATime = _tiledMap.GetInt(properties, "charactersspawnedatatime", 0),
            spawnerStock = _tiledMap.GetInt(properties, "spawnerstock", 0),
            maxSpawnsAllowed = _tiledMap.GetInt(properties, "maxspawnsallowed", 0),
            spawnedCharacterType = _tiledMap.GetString(properties, "spawnedcharacter", "", true),
            passTagsToSpawns = _tiledMap.GetBool(properties, "passtagstospawns", true),
            giveTagsToSpawns = _tiledMap.GetString(properties, "givetagstospawns", "", true),
        };
        var spawnsNobody = string.IsNullOrWhiteSpace(spawner.spawnedCharacterType);
        // One of type, level or maximum is enough to keep the spawner: a level of 3 without a type
        // still yields one. The other properties don't count, so a map that sets only spawnrate
        // gets null.
        if (spawnsNobody && spawner.spawnedCharacterLevel == 0 && spawner.maxSpawnsAllowed == 0)
            return null;

        // Both coordinates must be present, or the destination is left alone.
        if (
            _tiledMap.TryGetFloat(properties, "spawnerdestinationx", out var x)
            && _tiledMap.TryGetFloat(properties, "spawnerdestinationy", out var y)
        )
        {
            spawner.destination = parsed.ToLevel(x, y);
            // Tests the pixels as stored, before ToLevel flips y: 0 and 50 still fill destination
            // but leave destinationSet false.
            spawner.destinationSet = x > 0 && y > 0;
        }
        return spawner;
    }
}
