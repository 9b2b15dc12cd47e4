using System.Collections;

namespace LevelData.Tiled;

/// <summary>
/// Turns the document of a tile map into a level. Both sides of a battle load the same document; only the client draws it.
/// </summary>
public sealed partial class TiledMapLoader
{
    /// <summary>Tiles that mark areas, also where characters are placed.</summary>
    public static readonly string[] NonSpawnTiles = ["victoryarea", "destinationarea", "respawnarea"];

    private const uint MirrorFlags = 0xE0000000;

    private readonly Proto.MapLoaderConfig _config;
    private readonly string _levelId = "";
    private readonly bool _buildMesh;
    private readonly List<string> _warnings = [];
    private readonly Dictionary<AiCrew, Map.TeamSpawnInfo> _teams = [];
    private readonly Dictionary<uint, Entity> _entityById = [];
    private readonly Dictionary<string, List<Tile>> _assetLoaders = [];

    /// <summary>The packed document, if the loader was given one.</summary>
    private readonly byte[]? _data;
    private Proto.Tiled.Map _tiledMap = new();
    private MergedProps _mergedProps = null!;
    private Tile?[] _gidTiles = [];
    private Map? _map;

    /// <summary>Some team sees the level upside down.</summary>
    private bool _hasMirrorWorld;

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
        for (var crew = AiCrew.DefaultEnemyCrew; crew <= AiCrew.PlayerCrew4; crew++)
            _teams[crew] = new Map.TeamSpawnInfo();
    }

    /// <summary>Null before the map's object exists, and null when loading failed.</summary>
    public Map? Map => _map;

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

    /// <summary>Adds what the map needs to be played. The map has to be read first; it needs no object.</summary>
    public void GetAllUsedAssets(ref List<UsedAsset> usedAssets)
    {
        foreach (var atlas in _assetLoaders.Keys)
            AddOnce(usedAssets, new UsedAsset(EAssetType.LevelAtlas, atlas));
        foreach (var entity in FindSpawns().Values)
            AddOnce(usedAssets, new UsedAsset(EAssetType.Character, entity.type));
        var music = _tiledMap.GetString(_tiledMap.Properties, "music", "");
        if (music != "")
            AddOnce(usedAssets, new UsedAsset(EAssetType.Sound, music));
    }

    /// <summary>Reports an error in the map that does not prevent playing it.</summary>
    internal void AddWarning(string format, params object?[] args)
    {
        // Names from the map may hold braces.
        var message = args.Length == 0 ? format : string.Format(format, args);
        EngineLog.Write(LogLevel.Warning, $"TiledMapLoader: {message}");
        _warnings.Add(message);
    }

    internal string GetObjDesc(Proto.Tiled.Object obj, Proto.Tiled.LayerOrObjectGroup? layer)
    {
        var sprite = obj.Gid == 0 ? "none" : FindTile(obj.Gid)?.ProtoTile.Source?.Sprite;
        var text = $"\"{(obj.Name == "" ? "NO_NAME" : obj.Name)}\" (id: {obj.Id}) {sprite} at {obj.X},{obj.Y}";
        return layer is null ? text : $"{text} in layer {layer.Name}";
    }

    /// <summary>Returns the tile for a gid, ignoring its flip flags.</summary>
    private Tile? FindTile(uint gid)
    {
        var at = gid & ~MirrorFlags;
        return at < _gidTiles.Length ? _gidTiles[at] : null;
    }

    private void GiveUp(Exception exception)
    {
        if (Exists(_map))
            Destroy(_map.Object);
        _map = null;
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
