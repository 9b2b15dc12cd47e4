/*
 * Runs one battle on the client, from the start arguments handed over before the scene loads to
 * the replicas that the server sends. OnWake builds the object pool and the effect helpers, then
 * OnStart takes the arguments, wires up the HUD and starts AsyncInit. From then on the network
 * endpoint calls back: OnCreateNewSyncedGo supplies and registers an object, OnSpawnedNewSyncedGo
 * picks out the director, the level and the local player, and OnDeletedSyncedGo unregisters. Other
 * code reads the battle through the properties here, several of which have no value until the
 * matching replica has arrived.
 */
using Brightoak.UI;
using Effects;
using LevelUi;
using Network;
using Proto;
using Proto.Config;

/// <summary>
/// The battle as a client shows it: it connects to an embedded server, a remote one or a recording, keeps the replicas, and drives the
/// camera and the HUD. Battles enter through the static <c>LoadScene</c> overloads.
/// </summary>
public sealed partial class ClientLevelScene
    : SceneRoot,
        IClientLevelScene,
        INetClientEndpointDelegate,
        IDebugModalContext<DebugOptionsPage>
{
    /// <summary>A scene moves through these in one direction, so it reconnects and leaves at most once.</summary>
    private enum Status
    {
        /// <summary>
        /// As the first member this has the value 0, so a new scene starts in it without an
        /// assignment.
        /// </summary>
        Running,
        Reconnecting,
        Leaving,
    }

    private readonly HashSet<string> _poolIdsToPreload = [];
    private readonly List<LevelTriggerTitle> _titleTriggersPlaying = [];
    private readonly Ticker.TickManager _tickManager;
    private readonly LastBlow _lastBlow = new();
    private readonly HealthBarPlaces _healthBarPlaces = new();
    private StartArgs? _startArgs;

    /// <summary>Null once the level object has taken it.</summary>
    private ILevelLoader? _levelLoader;
    private ClientEndpoint? _netClient;
    private LevelGo? _levelGo;
    private PlayerGo? _localPlayer;
    private DirectorGo? _director;
    private Status _status;
    private string? _podName;
    /// <summary>
    /// A random id, so that a battle without a match id from outside still has a unique one.
    /// TakeMatchIdentity replaces it if the start arguments bring their own.
    /// </summary>
    private string _uniqueMatchId = Guid.NewGuid().ToString();
    private int _uiCreatedCounter;
    /// <summary>
    /// Negative infinity makes the time since the last focus event infinite until there has been
    /// one.
    /// </summary>
    private float _lastFocusEventAt = float.NegativeInfinity;
    private bool _asyncInitDone;
    private bool _reportedFatalError;
    private bool _disconnectRequested;
    private bool _start2FadeTimerStopped;

    public ClientLevelScene()
    {
        _tickManager = new Ticker.TickManager(this);
        UiEvents = new LevelUiEvents(this);
    }

    /// <summary>
    /// Typed as non-null, but it is null for as long as _startArgs is, which includes all of
    /// OnWake.
    /// </summary>
    public GameplayConfig GameplayConfig => _startArgs?.GameplayConfig!;

    /// <summary>
    /// Converted on first read and then kept, so one scene works with the same configuration object
    /// throughout, even if the player's configuration is replaced meanwhile.
    /// </summary>
    public GameConfigurationForGameServer GameConfiguration => field ??= Init.Instance.Player.GameConfiguration!.ForGameServer();
    public GameModeClientFlow? ClientFlow => _startArgs?.ClientFlow;
    public string MatchId => _uniqueMatchId;
    public string? ServerPodName => _podName;
    public bool IsCurrentClientScene { get; set; } = true;
    public bool ShowNetworkStats { get; set; }

    public ClientEndpoint? ClientEndpoint => _netClient;
    /// <summary>
    /// Not simply the opposite of IsEmbeddedServer: without an endpoint this is false as well, so
    /// before connecting both can be false.
    /// </summary>
    public bool IsRemoteServer => _netClient is not null && !IsEmbeddedServer;

    /// <summary>Also true for a replay. Like <see cref="IsObserver"/>, it outlasts the connection.</summary>
    public bool IsEmbeddedServer { get; private set; }
    public bool IsObserver { get; private set; }
    /// <summary>
    /// Falls back to Nobody while there is no endpoint, so callers can compare ids without checking
    /// the connection first.
    /// </summary>
    public ClientId LocalPlayerClientId => _netClient?.ClientId ?? ClientId.Nobody;

    public GameRegistry Registry { get; } = new();
    public LevelGo? LevelGo => _levelGo;
    public PlayerGo? LocalPlayer => _localPlayer;
    public DirectorGo? Director => _director;
    /// <summary>
    /// Throws until the LevelGo replica has arrived, as does Pathfinder. Check LevelGo for null in
    /// code that can run earlier.
    /// </summary>
    public GameModeBase GameMode => _levelGo!.GameMode;
    public AStar Pathfinder => _levelGo!.PathFinder;
    public GameplayEvents GameplayEvents => throw new NotImplementedException("Clients have no gameplay events");

    public Transform RootTransform => Transform;
    public Transform EffectParent => Transform;
    public Transform MagicParent => Transform;
    public Transform GetProjectileParent => Transform;
    public Camera Camera => Init.Instance.MainCamera;
    public Shock Shock { get; } = new();
    /// <summary>
    /// This and the helpers below are created in OnWake and are null before it, in spite of their
    /// types.
    /// </summary>
    public SyncedObjectPool SyncedObjectPool { get; private set; } = null!;
    public EffectPool Effects { get; private set; } = null!;
    public AttackArrows AttackArrows { get; private set; } = null!;
    public LevelSkeletonAnimations SkeletonAnimations { get; private set; } = null!;
    public LevelUiEvents UiEvents { get; }

    public LevelUiMaster LevelUi => _levelUi;
    public BottomLayoutDef GetBottomLayoutDef => _bottomLayout;
    public LevelTutorialRunner LevelTutorialRunner => _levelTutorialRunner;
    public bool IsTutorial => _levelTutorialRunner.CurrentTutorialStep is not null;
    public bool SkipTutorialAllowed => _levelTutorialRunner.SkipTutorialAllowed;

    /// <summary>
    /// Registers the object as soon as it leaves the pool, before the spawn callback sees it.
    /// OnDeletedSyncedGo takes it out of the registry again.
    /// </summary>
    public NetworkBehaviour OnCreateNewSyncedGo(SyncedObjectTypes.Type type)
    {
        var go = SyncedObjectPool.Get(type);
        Registry.AddGo(go);
        return go;
    }

    /// <summary>
    /// Keeps the first director, level and local player that arrive. The null checks in the cases
    /// make later ones fall through without effect, so the set-up for the local player runs once.
    /// </summary>
    public void OnSpawnedNewSyncedGo(NetworkBehaviour go)
    {
        switch (go)
        {
            case DirectorGo director when _director is null:
                _director = director;
                EngineLog.Write(LogLevel.Log, "received DirectorGo");
                break;
            case LevelGo level when _levelGo is null:
                _levelGo = level;
                EngineLog.Write(LogLevel.Log, "received LevelGo");
                break;
            // A player matches by client id. An observer owns no player, so the first one to
            // arrive stands in as local: if players A and B spawn in that order, client B skips A
            // and takes B, while an observer takes A.
            case PlayerGo player
                when _localPlayer is null && (player.ClientId == LocalPlayerClientId || LocalPlayerClientId == ClientId.Observer):
                _localPlayer = player;
                EngineLog.Write(LogLevel.Log, "received local PlayerGo");
                _levelTutorialRunner.Setup(_levelUi, _bottomLayout, Camera, _canvas.Camera!, player);
                player.SetUpInactivityForfeit();
                break;
        }
    }

    public void OnDeletedSyncedGo(SyncedObjectId id, bool deleteNow) => Registry.RemoveGo(id);

    /// <summary>
    /// Needs a live endpoint and throws without one.
    /// </summary>
    public void MirrorWorld(int mirrorHeight) => _netClient!.SecretMirrorHeightSetter(mirrorHeight);

    // What the template leaves for later is created here, because replicas may arrive before the first frame is over.
    protected override void OnWake()
    {
        _instance = this;
        Init.ClientInterface.IsInLevelScene = true;
        Profiling.Instance?.LoadingEvent("CLS:Awake");
        // Reads the pending arguments because _startArgs is not filled until OnStart. Missing
        // arguments are tolerated here and reported as "unknown"; OnStart is where they throw.
        var config = _nextStartArgs?.GameplayConfig;
        CrashReports.SetCustomKey("last_game_mode", config?.Mode.ToString() ?? "unknown");
        CrashReports.SetCustomKey("last_level_path", config?.LevelPath ?? "unknown");
        GameTimeManager.Instance.Clear();

        SyncedObjectPool = new SyncedObjectPool(Transform, Get<SyncedObjectTypes>()!, false);
        Effects = new EffectPool(EffectParent);
        Effects.SetClientLevelScene(this);
        AttackArrows = new AttackArrows(EffectParent);
        // Takes the effect pool, so it has to be created after Effects.
        SkeletonAnimations = new LevelSkeletonAnimations(_skeletonAnimsRect, Effects, _skeletonLocalizedTextsPool);
    }

    protected override void OnStart()
    {
        Profiling.Instance?.LoadingEvent("CLS:Start");
        // Takes the pending arguments and clears them, so that a later load that sets none fails
        // here and does not repeat the previous battle.
        _startArgs = _nextStartArgs ?? throw new InvalidOperationException("The level scene was loaded without start arguments");
        _nextStartArgs = null;
        _levelLoader = _nextLevelLoader;

        var uiCamera = Init.Instance.UICamera;
        _canvas.Camera = uiCamera;
        _bottomLayout.SetCanvasInfo(uiCamera, ScreenToRootPoint, _levelUi, _canvas);
        ZQFloatingTextManager.Instance?.SwitchCamera(uiCamera, -1, "UI");
        SetUpEmotes();
        TakeMatchIdentity(_startArgs);
        _levelIdText.Text = "Playing: <waiting for server>";
        _levelCaptionMaster.Object.SetActive(false);
        _levelUi.SettingsButton.OnClick.Add(OnPauseButton);
        _levelUi.AutoPlayButton.OnClick.Add(OnAutoStateButtonClicked);
        _levelUi.GameSpeedButton.OnClick.Add(OnGameSpeedButtonClicked);
        _levelUi.SkipTutorialButton.OnClick.Add(OnSkipTutorial);
        _levelUi.SkipTutorialButton.Object.SetActive(false);
        // Started last, so that the canvas, the buttons and the match identity are in place before
        // any of it runs.
        Run(AsyncInit());
    }

    /// <summary>
    /// Keeps the random id if the arguments carry a null or empty one. Only a match from
    /// matchmaking names a pod, so for other battles ServerPodName is not set here.
    /// </summary>
    private void TakeMatchIdentity(StartArgs args)
    {
        if (!string.IsNullOrEmpty(args.MatchId))
            _uniqueMatchId = args.MatchId;
        if (args.MatchmakingMatch is not { } match)
            return;
        _podName = match.Assignment.PodName;
        Log.Init.Log("Connected to server pod name " + _podName);
        CrashReports.SetCustomKey("pod_id", _podName);
    }

    /// <summary>A debug menu opened over this gets a context page, on which there is nothing to offer yet.</summary>
    bool IDebugModalContext<DebugOptionsPage>.AddElements(DebugModalBase<DebugOptionsPage>.DebugPage page) => true;
}
