/*
 * Creates the scene object of a level and fills its Map from the document's own properties.
 * CreateSceneObject makes the Map with title, music and sizes; ReadMapProperties takes such a Map
 * and adds spawn tags, level config and listed encounters. An unreadable config is reported as a
 * fatal client error, unreadable encounters only as a warning.
 */
namespace LevelData.Tiled;

/// <summary>Reads what the document says of the map as a whole.</summary>
internal sealed class LevelProperties(ParsedMap parsed, string levelId)
{
    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;

    public Map CreateSceneObject()
    {
        var obj = New("map");
        obj.IsStatic = true;
        obj.Layer = Layers.Tiled;
        var map = obj.Add<Map>();
        var properties = _tiledMap.Properties;
        map.levelTitle = _tiledMap.GetString(properties, "title", "");
        map.levelTitleLevel = _tiledMap.GetInt(properties, "level", -1);
        // The document's size counts tiles, not pixels. It is kept as whole tiles here and
        // multiplied by RenderTileSize for renderSize.
        map.tileSize = new Vec2i((int)_tiledMap.Width, (int)_tiledMap.Height);
        map.renderSize = new Vec2(_tiledMap.Width, _tiledMap.Height) * Map.RenderTileSize;
        map.levelMusic = _tiledMap.GetString(properties, "music", "");
        return map;
    }

    public void ReadMapProperties(Map map)
    {
        map.spawnTags.AddRange(StringTools.Undelimit(_tiledMap.GetString(_tiledMap.Properties, "spawntags", "", true)));
        map.levelConfig = ParseLevelConfig();
        // Replaces the list, so this has to run before LogicBuilder appends the drawn encounters.
        map.encounters = ParseOldEncounters();
    }

    private LevelConfigDef ParseLevelConfig()
    {
        if (_tiledMap.LevelConfig == "")
            return new LevelConfigDef();
        try
        {
            return JsonTools.DeserializeWithErrorParsing<LevelConfigDef>(_tiledMap.LevelConfig, levelId);
        }
        catch (Exception exception)
        {
            var message = $"Unable to parse level config file embedded in {levelId}. {exception.Message}";
            EngineLog.Write(LogLevel.Error, message);
            ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.LevelFailedToLoad, message);
            // Reached only if the fatal error call returns; levelConfig then holds defaults
            // instead of null.
            return new LevelConfigDef();
        }
    }

    /// <summary>Older maps list their encounters in a property instead of drawing them.</summary>
    private List<EncounterInfo> ParseOldEncounters()
    {
        var text = _tiledMap.GetString(_tiledMap.Properties, "encounters", "", true);
        if (text == "")
            return [];
        try
        {
            // Removes the two characters backslash and n, not real line breaks. OfType drops null
            // entries, so the list holds none.
            return [.. Json.Read<EncounterInfo?[]>(text.Replace("\\n", ""), "encounters", true).OfType<EncounterInfo>()];
        }
        catch (Exception exception)
        {
            parsed.AddWarning($"Encounter info array error parsing: {text} - {exception} ");
            return [];
        }
    }
}
