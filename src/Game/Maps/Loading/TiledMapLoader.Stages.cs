/*
 * Takes a level from packed bytes to a finished Map. CreateMapInternal is a coroutine that fetches
 * the data, inflates and decodes it, lets segments and the morph function replace the document,
 * builds the gid table, loads sprites, creates the scene object and fills it. Each stage reads
 * fields that an earlier one has set, above all _tiledMap, _gidTiles and _map, so their order
 * matters. LoadMapData is the short way: it stops after the gid table, with neither segments nor
 * morphing.
 */
using System.Collections;

namespace LevelData.Tiled;

// The stages of loading, in their order. Strings begin and end timed sections.
public sealed partial class TiledMapLoader
{
    /// <summary>Reads the document without building anything.</summary>
    public void LoadMapData()
    {
        UseDocument(MapDocument.Decode(MapDocument.Inflate(_data ?? ReadFromPak(false))));
        BuildGidTiles();
    }

    private IEnumerator CreateMapInternal(Action<Map>? mapCreated)
    {
        yield return nameof(CreateMapInternal);
        var data = _data;
        if (data is null)
        {
            // A download is started only if none is running. The loop below also waits for one
            // that was already under way, and the flag later words the error message.
            var downloads = !IsPakReady && !IsPakDownloading;
            if (downloads)
                yield return Init.Instance.Player.ReDownloadMapPak(false, false);
            // Each poll ends the frame's share of the work.
            while (IsPakDownloading)
                yield return Wait.EndOfFrame;
            data = ReadFromPak(downloads);
        }

        yield return "Inflate";
        data = MapDocument.Inflate(data);
        yield return "";

        yield return "Decode";
        UseDocument(MapDocument.Decode(data));
        yield return "";

        if (_tiledMap.GetBool(_tiledMap.Properties, "segmented", false))
        {
            yield return "segmented";
            AssembleSegments();
            yield return "";
        }

        // Both replacements of the document come before the gid table, which would otherwise point
        // to tiles of the old one.
        if (TiledMapMorphFunc is not null)
            UseDocument(TiledMapMorphFunc(_tiledMap));

        yield return "BuildGidTiles";
        BuildGidTiles();
        yield return "";

        yield return "LoadingGidTiles";
        yield return LoadSprites();
        yield return "";

        yield return "Creating SceneObject";
        _map = CreateSceneObject();
        // The receiver gets the map early: its properties, entities, collision and teams are
        // filled in only afterwards.
        mapCreated?.Invoke(_map);
        // Must precede FindContent, since LoadLogic appends drawn encounters to the list that is
        // set here.
        ReadMapProperties(_map);
        yield return "";

        if (_buildMesh)
        {
            yield return "BuildMesh";
            yield return BuildLayers();
            yield return "";
        }

        // Handed out as an action for whoever drives the coroutine to run. The lines below count
        // on its being finished when they resume.
        yield return (Action)FindContent;
        AddSkeletons(_map);
        yield return BuildEmitterMeshes();
        // Crews are set only while FindContent runs, so the teams can't be gathered earlier.
        _map.teamSpawnInfo = [.. _teams.Values.Where(static team => team.Crew != AiCrew.None)];
        yield return "";
    }

    private static bool IsPakReady => Exists(Init.Instance) ? Init.Instance.Player.IsMapPakReady : MapPak.Instance.HasPak;
    private static bool IsPakDownloading => Exists(Init.Instance) && Init.Instance.Player.IsDownloadingMapPak;

    private byte[] ReadFromPak(bool afterDownload) =>
        MapPak.Instance.GetMapData(_levelId)
        ?? throw new InvalidDataException(
            $"failed to load level {_levelId}{(afterDownload ? " after attempted redownload of mappak" : "")}"
        );

    /// <summary>
    /// The document and its merged properties have to change together, because MergedProps is made
    /// for one document.
    /// </summary>
    private void UseDocument(Proto.Tiled.Map document)
    {
        _tiledMap = document;
        _mergedProps = new MergedProps(document);
    }

    /// <summary>Enters each tile in the gid table. No set reaches into the gids of the next one.</summary>
    private void BuildGidTiles()
    {
        // One past the highest gid: a last set that starts at 101 with highest id 49 gives 151,
        // for gids 0 to 150. There must be at least one tileset.
        var limit = _tiledMap.TileSets[^1].FirstGid + _tiledMap.TileSets[^1].MaxTileId + 1;
        _gidTiles = new Tile?[limit];
        _assetLoaders.Clear();
        // Runs backwards so that the start of the following set is at hand as the limit. This
        // relies on the sets being sorted by FirstGid.
        for (var i = _tiledMap.TileSets.Count - 1; i >= 0; i--)
        {
            var set = _tiledMap.TileSets[i];
            foreach (var tile in set.Tiles)
            {
                // The sum is made in ulong so that a huge id can't wrap round. If the next set
                // starts at 101, a set starting at 1 keeps id 99 as gid 100 and stops at id 100.
                // Stopping, not skipping, relies on ascending ids.
                if ((ulong)set.FirstGid + tile.Id >= limit)
                    break;
                var made = _gidTiles[set.FirstGid + tile.Id] = new Tile(tile, set);
                if (tile.Source is not { } source)
                    continue;
                // Tiles are grouped by atlas so that LoadSprites asks for each atlas once.
                if (!_assetLoaders.TryGetValue(source.Atlas, out var loads))
                    _assetLoaders[source.Atlas] = loads = new List<Tile>(64);
                loads.Add(made);
            }
            limit = set.FirstGid;
        }
        PayForObjects();
    }

    private Map CreateSceneObject()
    {
        var obj = New("map");
        obj.IsStatic = true;
        obj.Layer = Layers.Tiled;
        var map = obj.Add<Map>();
        var properties = _tiledMap.Properties;
        map.levelTitle = _tiledMap.GetString(properties, "title", "");
        map.levelTitleLevel = _tiledMap.GetInt(properties, "level", -1);
        map.tileSize = new Vec2i((int)_tiledMap.Width, (int)_tiledMap.Height);
        map.renderSize = new Vec2(_tiledMap.Width, _tiledMap.Height) * Map.RenderTileSize;
        map.levelMusic = _tiledMap.GetString(properties, "music", "");
        return map;
    }

    private void ReadMapProperties(Map map)
    {
        map.spawnTags.AddRange(StringTools.Undelimit(_tiledMap.GetString(_tiledMap.Properties, "spawntags", "", true)));
        map.levelConfig = ParseLevelConfig();
        map.encounters = ParseOldEncounters();
    }

    /// <summary>Runs on a worker thread and touches no object of the engine but the map's own lists.</summary>
    private void FindContent()
    {
        // Spawns come first, because the collision map needs the entities for their stamps and
        // must know whether there is a mirror world.
        FindSpawns();
        BuildCollisionMap();
        LoadLogic();
    }

    /// <summary>
    /// A config that can't be parsed is logged and reported as a fatal client error; the method
    /// itself does not throw but returns a default config.
    /// </summary>
    private LevelConfigDef ParseLevelConfig()
    {
        if (_tiledMap.LevelConfig == "")
            return new LevelConfigDef();
        try
        {
            return JsonTools.DeserializeWithErrorParsing<LevelConfigDef>(_tiledMap.LevelConfig, _levelId);
        }
        catch (Exception exception)
        {
            var message = $"Unable to parse level config file embedded in {_levelId}. {exception.Message}";
            EngineLog.Write(LogLevel.Error, message);
            ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.LevelFailedToLoad, message);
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
            // Removes the two characters backslash and n, which JSON does not allow between its
            // values. OfType drops null entries, so [a, null, b] gives two encounters.
            return [.. Json.Read<EncounterInfo?[]>(text.Replace("\\n", ""), "encounters", true).OfType<EncounterInfo>()];
        }
        catch (Exception exception)
        {
            // Unreadable text costs only the listed encounters: loading goes on with an empty
            // list, to which drawn ones can still be added.
            AddWarning("Encounter info array error parsing: {0} - {1} ", text, exception);
            return [];
        }
    }
}
