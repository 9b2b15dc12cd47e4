using System.Collections;

namespace LevelData.Tiled;

/// <summary>
/// Turns the document of a tile map into a level. Both sides of a battle load the same document; only the client draws it.
/// </summary>
public sealed class TiledMapLoader
{
    /// <summary>Tiles that mark areas, also where characters are placed.</summary>
    public static readonly string[] NonSpawnTiles = ["victoryarea", "destinationarea", "respawnarea"];

    private readonly Proto.MapLoaderConfig _config;
    private readonly string _levelId = "";
    private readonly bool _buildMesh;
    private readonly List<string> _warnings = [];
    private readonly LoadBudget _budget = new();

    /// <summary>The packed document, if the loader was given one.</summary>
    private readonly byte[]? _data;

    /// <summary>Null until the document is read.</summary>
    private ParsedMap? _parsed;

    /// <summary>Loads a map out of the archive.</summary>
    public TiledMapLoader(string levelId, Proto.MapLoaderConfig? config, bool buildMesh)
        : this(config, buildMesh) => _levelId = levelId.Replace('\\', '/');

    /// <summary>Loads a map from its packed document.</summary>
    public TiledMapLoader(byte[] data, Proto.MapLoaderConfig? config, bool buildMesh)
        : this(config, buildMesh) => _data = data;

    private TiledMapLoader(Proto.MapLoaderConfig? config, bool buildMesh)
    {
        _config = config ?? new Proto.MapLoaderConfig { Seed = Rng.Range(0, int.MaxValue) };
        _buildMesh = buildMesh;
    }

    /// <summary>Null before the map's object exists, and null when loading failed.</summary>
    public Map? Map { get; private set; }

    /// <summary>Why there is no map.</summary>
    public Exception? Error { get; private set; }
    public IReadOnlyList<string> Warnings => _warnings;
    public int WarningCount => _warnings.Count;

    /// <summary>The map was assembled from segments.</summary>
    public bool IsSegmented { get; private set; }

    /// <summary>False leaves it to the caller to tell the player about a map that cannot be loaded.</summary>
    public bool ReportsFailure { get; set; } = true;

    /// <summary>Lets a tool change the document after its segments are assembled and before the map is built from it.</summary>
    public Func<Proto.Tiled.Map, Proto.Tiled.Map>? TiledMapMorphFunc { get; set; }

    public static string GetTileSetsAssetPath() => "Data/Levels/TileSets";

    /// <summary>
    /// Loads the map over as many frames as it needs. It is handed over as soon as its object exists and is complete when the
    /// routine has ended. A map that cannot be loaded is reported to the player; the routine ends all the same.
    /// </summary>
    public IEnumerator CreateMap(Action<Map>? mapCreated, float maxSecsPerRun)
    {
        var runner = new AmortizedTaskRunner(CreateMapInternal(mapCreated), maxSecsPerRun, nameof(CreateMap), _buildMesh ? "C" : "S");
        yield return runner;
        if (runner.Error is { } exception)
            GiveUp(exception);
    }

    /// <summary>Reads the document without building anything.</summary>
    public void LoadMapData() => _parsed = Parse(MapDocument.Decode(MapDocument.Inflate(_data ?? ReadFromPak(false))));

    /// <summary>Adds what the map needs to be played. The map has to be read first; it needs no object.</summary>
    public void GetAllUsedAssets(ref List<UsedAsset> usedAssets)
    {
        if (_parsed is not { } parsed)
            return;
        foreach (var atlas in parsed.TilesByAtlas.Keys)
            AddOnce(usedAssets, new UsedAsset(EAssetType.LevelAtlas, atlas));
        var spawns = new SpawnFinder(parsed, new TeamTable(parsed));
        spawns.FindSpawns();
        foreach (var entity in spawns.Entities)
            AddOnce(usedAssets, new UsedAsset(EAssetType.Character, entity.type));
        var music = parsed.Document.GetString(parsed.Document.Properties, "music", "");
        if (music != "")
            AddOnce(usedAssets, new UsedAsset(EAssetType.Sound, music));
    }

    /// <summary>The stages of loading, in their order. Strings begin and end timed sections.</summary>
    private IEnumerator CreateMapInternal(Action<Map>? mapCreated)
    {
        yield return nameof(CreateMapInternal);
        var data = _data;
        if (data is null)
        {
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
        var document = MapDocument.Decode(data);
        yield return "";

        if (document.GetBool(document.Properties, "segmented", false))
        {
            yield return "segmented";
            document = AssembleSegments(document);
            yield return "";
        }

        if (TiledMapMorphFunc is not null)
            document = TiledMapMorphFunc(document);

        yield return "BuildGidTiles";
        var parsed = _parsed = Parse(document);
        yield return "";

        yield return "LoadingGidTiles";
        if (_buildMesh)
            yield return LayerBuilder.LoadSprites(parsed);
        yield return "";

        yield return "Creating SceneObject";
        var properties = new LevelProperties(parsed, _levelId);
        var map = Map = properties.CreateSceneObject();
        mapCreated?.Invoke(map);
        properties.ReadMapProperties(map);
        yield return "";

        EffectPlacer? effects = null;
        if (_buildMesh)
        {
            effects = new EffectPlacer(parsed, map);
            yield return "BuildMesh";
            yield return new LayerBuilder(parsed, map, effects).BuildLayers();
            yield return "";
        }

        var triggers = new TriggerReader(parsed);
        yield return (Action)(() => FindContent(parsed, triggers, map));
        triggers.AddSkeletons(map);
        if (effects is not null)
            yield return effects.BuildEmitterMeshes();
        yield return "";
    }

    private static bool IsPakReady => Exists(Init.Instance) ? Init.Instance.Player.IsMapPakReady : MapPak.Instance.HasPak;
    private static bool IsPakDownloading => Exists(Init.Instance) && Init.Instance.Player.IsDownloadingMapPak;

    private byte[] ReadFromPak(bool afterDownload) =>
        MapPak.Instance.GetMapData(_levelId)
        ?? throw new InvalidDataException(
            $"failed to load level {_levelId}{(afterDownload ? " after attempted redownload of mappak" : "")}"
        );

    private ParsedMap Parse(Proto.Tiled.Map document) => new(document, _budget, AddWarning);

    /// <summary>A template from which no map can be built is played as it was drawn.</summary>
    private Proto.Tiled.Map AssembleSegments(Proto.Tiled.Map template)
    {
        try
        {
            var map = BuildMapFromSegments.Test1(template, _config, new RandomStream(_config.Seed), AddWarning, null, _budget);
            IsSegmented = true;
            return map;
        }
        catch (BuildMapFromSegments.Error exception)
        {
            AddWarning(exception.Message);
            return template;
        }
    }

    /// <summary>Runs on a worker thread and touches no object of the engine but the map's own lists.</summary>
    private static void FindContent(ParsedMap parsed, TriggerReader triggers, Map map)
    {
        var teams = new TeamTable(parsed);
        var spawns = new SpawnFinder(parsed, teams);
        spawns.FindSpawns();
        map.entities = spawns.Entities;
        map.fixedHeroesSpawnInfo = spawns.FixedHeroes;
        map.useFixedHeroesSpawnPoints = spawns.FixedHeroes.Count > 0;
        new CollisionBuilder(parsed, spawns, map).BuildCollisionMap();
        new LogicBuilder(parsed, teams, triggers, map).LoadLogic();
        map.teamSpawnInfo = [.. teams.TakingPart];
    }

    private void AddWarning(string message)
    {
        EngineLog.Write(LogLevel.Warning, $"TiledMapLoader: {message}");
        _warnings.Add(message);
    }

    private void GiveUp(Exception exception)
    {
        if (Exists(Map))
            Destroy(Map.Object);
        Map = null;
        Error = exception;
        // An error line, because a logged exception would raise the fatal error without its code.
        EngineLog.Write(LogLevel.Error, exception.ToString());
        if (!ReportsFailure)
            return;
        var name = _levelId == "" ? "a map sent with the battle" : _levelId;
        ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.LevelFailedToLoad, $"Unable to load {name}. {exception.Message}");
    }

    private static void AddOnce(List<UsedAsset> assets, UsedAsset asset)
    {
        if (!assets.Contains(asset))
            assets.Add(asset);
    }
}
