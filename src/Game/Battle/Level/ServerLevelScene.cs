/*
 * Holds the state of one battle and drives it frame by frame. OnWake builds the helpers; until
 * IsAsyncInitComplete returns true, OnUpdate only keeps the object pool going, and from then on
 * RunFrame works through the simulation steps that are due. GameMode and Pathfinder reach through
 * LevelGo, which StartLevel spawns, so they throw before that, just as MatchId and GameplayConfig
 * do before SetStartArgs. Registry follows OnCreatedSyncedGo and OnDeletedSyncedGo, and the player
 * lookups here rely on it.
 */
using Network;
using Proto;
using Proto.Api;
using Proto.Config;

/// <summary>
/// The authoritative battle: it populates the level, steps the simulation and replicates it. Its owner calls <see cref="SetStartArgs"/>
/// and <see cref="StartLevel"/>, then polls <see cref="IsAsyncInitComplete"/>.
/// </summary>
// Runs before the client's scene, which repeats the steps planned here.
[UpdateOrder(-100)]
public sealed partial class ServerLevelScene : Component, ILevelScene, INetServerEndpointDelegate
{
    public const string ScenePath = "Assets/Scenes/ServerLevel.scene";

    /// <summary>
    /// Names this scene's request to GameTimeManager. RunFrame sets it and OnDestroyed cancels it,
    /// so both must use the same key.
    /// </summary>
    private const string GameSpeedRequest = "Auto2X";

    private readonly Dictionary<CombatMaths.TeamId, GameResult> _cachedGameResults = [];
    /// <summary>
    /// Ordered, so that RunFrame ticks the groups in the same sequence in each step and can reach
    /// them by index.
    /// </summary>
    private readonly OrderedDictionary<string, CombatGroup> _combatGroups = [];
    private readonly NumericSampleStats _overallFrameTimeStats = new();
    private GameServerStartArgs _startArgs = null!;
    private DirectorGo? _director;
    private Ticker.TickManager _tickManager = null!;

    // Null in a process that only serves battles.
    private Init? _app;
    private bool _asyncInitDone;
    private bool _loadFailed;

    public static ServerLevelScene? Instance { get; private set; }

    public GameplayConfig GameplayConfig => _startArgs.GameConfig;
    public GameConfigurationForGameServer GameConfiguration { get; set; } = null!;
    public string MatchId => _startArgs.MatchId;
    public Transform RootTransform => Transform;
    public Camera Camera { get; private set; } = null!;
    public GameRegistry Registry { get; } = new();
    public GameplayEvents GameplayEvents { get; } = new();
    public LevelGo? LevelGo { get; private set; }
    public GameModeBase GameMode => LevelGo!.GameMode;
    public AStar Pathfinder => LevelGo!.PathFinder;
    public SyncedObjectPool SyncedObjectPool { get; private set; } = null!;
    public ServerEndpoint Endpoint { get; private set; } = null!;
    public Combat Combat { get; private set; } = null!;
    public Summons Summons { get; private set; } = null!;
    public PassiveBonuses PassiveBonuses { get; private set; } = null!;

    /// <summary>Null once the map is loaded.</summary>
    public ILevelLoader? LevelLoader { get; private set; }

    /// <summary>Null until the level is completed.</summary>
    public GameResults? Results { get; private set; }
    public bool IsServer => true;
    public bool IsRemoteServer => false;
    public bool IsEmbeddedServer => true;

    public CombatGroup? GetCombatGroup(string groupName) => _combatGroups.GetValueOrDefault(groupName);

    /// <summary>Keeps each team's first result for the client's end-of-level request.</summary>
    public void CacheGameResults(GameResults results)
    {
        Results ??= results;
        foreach (var result in results.PlayerResults)
        {
            if (FindPlayer(result.PlayerId) is { } player)
                _cachedGameResults.TryAdd(player.Team, result);
        }
    }

    /// <summary>Null until the level is completed.</summary>
    public GameResult? GetCachedGameResult(CombatMaths.TeamId playerTeam) => _cachedGameResults.GetValueOrDefault(playerTeam);

    public void OnCreatedSyncedGo(NetworkBehaviour go) => Registry.AddGo(go);

    public void OnDeletedSyncedGo(SyncedObjectId id) => Registry.RemoveGo(id);

    protected override void OnWake()
    {
        Profiling.Instance?.LoadingEvent("SLS:Awake");
        Instance = this;
        _app = Init.Instance;
        // A stream of its own, so that what clients draw cannot disturb a seeded battle.
        Object.Scene.Random ??= new RandomStream(Rng.Range(0, int.MaxValue));
        _tickManager = new Ticker.TickManager(this);
        Combat = new Combat(this);
        Summons = new Summons(this);
        PassiveBonuses = new PassiveBonuses(this);
        SyncedObjectPool = new SyncedObjectPool(Transform, Get<SyncedObjectTypes>()!, true);
        Camera = Object.GetInChildren<Camera>(true)!;
    }

    /// <summary>
    /// IsAsyncInitComplete does the populating itself, so the frame in which the map becomes ready
    /// also runs the first simulation frame. The pool is updated while loading too.
    /// </summary>
    protected override void OnUpdate()
    {
        if (IsAsyncInitComplete())
            RunFrame();
        SyncedObjectPool.Update();
        if (_asyncInitDone)
            FrameMap(LevelGo!.Map.renderSize);
    }

    protected override void OnDestroyed()
    {
        Log.ServerLevelScene.Log(SyncedObjectPool.GetDebugStats());
        GameTimeManager.Instance.CancelTimeScale(GameSpeedRequest);
        PrintPerformanceStats();
        // Another scene may have taken over Instance in the meantime; it must not be cleared by
        // the old one.
        if (Instance == this)
            Instance = null;
        // Null if the scene goes away before SetStartArgs was called.
        Endpoint?.Close();
        // Matters when the scene is destroyed before Populate has released the loader.
        ReleaseLoader();
    }

    private void RunFrame()
    {
        // Without an Init nothing else in the process is there to advance the game time, so the
        // scene does it.
        if (_app is null)
            GameTimeManager.Instance.Update();
        // Seconds to milliseconds: a frame of 0.02 s is sampled as 20. The unscaled delta keeps
        // the game speed out of the figures.
        _overallFrameTimeStats.AddSample(Clock.UnscaledDelta * 1000);
        foreach (var player in Registry.AllPlayers)
            Endpoint.SetClientSyncCircle(player.ClientId, player.CameraCircle);
        // Set before BeginFrame, so the director's wish is in place when this frame's steps begin.
        GameTimeManager.Instance.SetTimeScale(GameSpeedRequest, _director!.DesiredGameSpeedTimeScale);
        Endpoint.Update();
        _tickManager.BeginFrame(true);
        // One frame may run several steps or none, depending on DoStep.
        while (_tickManager.DoStep())
        {
            _tickManager.TickRegistry();
            // Read anew in each step, after the registry has ticked, so a pause that begins there
            // already holds back groups, bonuses and combat in the same step. The step still
            // counts as done.
            if (LevelGo!.CurrentPauseMode != LevelGo.PauseMode.NotPaused)
                continue;
            // Looping by index with Count read each time lets a group's Tick add another group,
            // which an enumerator would not survive.
            for (var i = 0; i < _combatGroups.Count; i++)
                _combatGroups.GetAt(i).Value.Tick();
            PassiveBonuses.Tick();
            Combat.Tick();
        }
        _tickManager.EndFrame();
    }

    /// <summary>Keeps the whole map in the camera that developers can switch on.</summary>
    private void FrameMap(Vec2 size)
    {
        var scale = Transform.LocalScale;
        var origin = Transform.Position;
        Camera.OrthoSize = size.y * 0.5f * scale.x;
        Camera.Transform.Position = new Vec3(
            size.x * 0.5f * scale.x + origin.x,
            size.y * 0.5f * scale.y + origin.y,
            Camera.Transform.Position.z
        );
    }

    private void PrintPerformanceStats()
    {
        var stats = _overallFrameTimeStats;
        Log.ServerLevelScene.LogFormat(
            "Final delta time stats: Mean dT={0} StdDev={1} ms, Target dT={2}, Target {3}fps, Samples {4}, Min {5}ms, Max {6}ms",
            stats.Mean,
            stats.StdDev,
            1000f / App.TargetFrameRate,
            App.TargetFrameRate,
            stats.NumSamples,
            stats.Min,
            stats.Max
        );
        _tickManager.PrintDebugStats();
        // The metrics are in seconds, the samples in milliseconds, hence the division: a mean of
        // 20 is written as 0.02. Invariant formatting keeps the decimal point whatever the
        // machine's culture.
        foreach (var (name, milliseconds) in (ReadOnlySpan<(string, double)>)[("mean", stats.Mean), ("min", stats.Min), ("max", stats.Max)])
            EngineLog.Write(LogLevel.Log, FormattableString.Invariant($"[[metric|deltatime_{name}_seconds|{milliseconds / 1000}]]"));
    }

    /// <summary>
    /// Null for an unknown key, and for everybody until Populate has created the players.
    /// </summary>
    private PlayerGo? FindPlayer(string playerId) => Registry.AllPlayers.Find(player => player.PlayerKey == playerId);
}
