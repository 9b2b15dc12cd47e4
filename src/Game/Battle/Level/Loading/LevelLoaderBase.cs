using System.Collections;
using LevelData.Tiled;

/// <summary>Loads a battle's map over several frames. Only a client's map gets meshes.</summary>
public abstract class LevelLoaderBase(Proto.GameplayConfig gameplayConfig, bool client) : ILevelLoader
{
    private const float SecondsPerFrame = 0.01f;

    protected readonly Proto.GameplayConfig _gameplayConfig = gameplayConfig;
    protected TiledMapLoader? _mapLoader;

    private readonly bool _client = client;
    private bool _done;

    public virtual void KickOffMapLoading(Component starter)
    {
        if (_client)
            Profiling.Instance?.LoadingEvent(">KOMap");
        if (!_gameplayConfig.LevelData.IsEmpty)
        {
            _mapLoader = new TiledMapLoader(_gameplayConfig.LevelData.ToByteArray(), _gameplayConfig.MapLoaderConfig, _client);
            Log.LevelLoader.Log("Using level file from matchmaking initiator");
        }
        else if (_gameplayConfig.LevelPath != "")
        {
            _mapLoader = new TiledMapLoader(_gameplayConfig.LevelPath, _gameplayConfig.MapLoaderConfig, _client);
        }
        else
        {
            throw new InvalidOperationException("GameplayConfig is missing leveldata and levelpath");
        }
        // A client's scene can still go back to the menu.
        _mapLoader.ReportsFailure = !_client;
        starter.Run(LoadAsync(_mapLoader, starter));
    }

    public virtual bool IsDoneLoading() => _mapLoader is null || _done;

    public virtual LevelData.Map? GetMap() => _mapLoader?.Map;

    public virtual void Release(string debugWhere)
    {
        Log.LevelLoader.Log(debugWhere + " Releasing Level Loader");
        if (_done)
            DestroyUntakenMap(_mapLoader);
        _mapLoader = null;
    }

    public virtual LevelConfigDef GetLevelConfig() => GetMap()!.levelConfig;

    public virtual Proto.GameplayConfig GetGameplayConfig() => _gameplayConfig;

    public abstract GameModeClientFlow? GetClientFlow();

    public virtual bool HadErrors() => GetMap() is null;

    public virtual void ReportLoadWarnings() { }

    public virtual void StartLoadingLevel(Component starter, bool loadLevel) { }

    private IEnumerator LoadAsync(TiledMapLoader mapLoader, Component starter)
    {
        // The map waits in the starter's scene, which outlives the scene change that a client's load runs beside.
        yield return mapLoader.CreateMap(
            map =>
            {
                map.Object.SetActive(false);
                Scenes.Move(map.Object, starter.Object.Scene);
            },
            SecondsPerFrame
        );
        if (_client)
            Profiling.Instance?.LoadingEvent("<KOMap");
        _done = true;
        if (_mapLoader != mapLoader)
            DestroyUntakenMap(mapLoader);
    }

    /// <summary>A level that takes the map makes it its child.</summary>
    private static void DestroyUntakenMap(TiledMapLoader? mapLoader)
    {
        if (mapLoader?.Map is { } map && Exists(map) && map.Transform.Parent is null)
            Destroy(map.Object);
    }
}
