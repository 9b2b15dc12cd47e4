/*
 * Runs the client from one root component. The constructor makes the parts, Build the objects,
 * OnWake the services, player and engine hooks, and OnStart leads to StartInit, which loads the
 * start scene or adopts the open ones. OnUpdate then advances time, delayed actions, analytics,
 * game actions and player in that order and checks _isShutDown on the way. A pause leads through
 * OnLostFocus and OnGotFocus, which may ping the session server or restart the game. Static fields
 * outlive a root, so OnDestroyed or the engine's reset clears them.
 */
using System.Collections;
using System.Globalization;
using Brightoak;
using Brightoak.Platform;
using Brightoak.UI;
using Brightoak.ZelPooling;
using CharacterAssets;
using DebugInput;
using Proto;
using Proto.Api.Session;

/// <summary>The root of the running client. It lives in the Init scene until a restart replaces it, and owns what all scenes share.</summary>
public sealed partial class Init : Component
{
    /// <summary>A replay to show.</summary>
    public sealed class PlaybackStartArgs
    {
        /// <summary>A web address, or a file if <see cref="MayBeFile"/> allows it.</summary>
        public string Uri { get; init; } = "";

        /// <summary>The player whose view is shown; <c>Nobody</c> means the first player.</summary>
        public ClientId ClientIndexToWatch { get; init; } = ClientId.Nobody;

        /// <summary>Only for what the player started the game with: an address from others must not reach for files.</summary>
        public bool MayBeFile { get; init; }
    }

    /// <summary>
    /// The primary constructor picks the message: a null or empty name gives the "unknown" text.
    /// </summary>
    public sealed class InvalidSceneException(string? sceneName = null)
        : Exception(string.IsNullOrEmpty(sceneName) ? "Loaded scene is invalid (unknown)" : $"Loaded scene is invalid: {sceneName}");

    public const string SplashAddress = "Images/splash_image.jpg";

    public const int PLAYER_LEVEL_THRESHOLD = 2;
    public const string AREA_THRESHOLD = "last_free_city";

    private const float UnixTimeCacheSeconds = 0.5f;
    private const int TweenCapacity = 500,
        SequenceCapacity = 75;
    private const double LoginCheckAfterSeconds = 60;

    /// <summary>
    /// Spans two roots: RestartGame sets it under the old one, and CompleteRestart clears it when
    /// the new one wakes.
    /// </summary>
    private static bool _isRestartingGame;
    private static Init? _instance;
    private static AnalyticsBase? _analytics;
    private static VantorBase? _vantorBase;
    private static Manager<DebugInputIntents.Intent>? _debugInputManager;
    /// <summary>
    /// While this load is unfinished, a further RestartGame starts no second one; if that call is
    /// not async, it finishes this load at once.
    /// </summary>
    private static SceneHandle? s_restartLoad;

    private LoadingScreen _loadingScreen = null!;
    private BusySpinner _busySpinner = null!;
    private NewCharacterAssets? _characterAssets;
    private InitTemplateSpawner? _templateSpawner;
    private SceneObject _preStartSplashScreen = null!;
    /// <summary>
    /// Kept in a field so that OnDestroyed can release the image when the start flow did not get
    /// that far.
    /// </summary>
    private Handle? _splashImageOperation;
    private Profiling? _profiling;
    private Player _player = null!;
    private GameActionSequencer _gameActions = null!;
    private GameModeList _gameModeList = null!;
    /// <summary>
    /// Negative infinity makes the first unforced read refresh, since no time is at or below it.
    /// </summary>
    private double _lastUnixTimeGet = double.NegativeInfinity;
    private long _unixTimeThisFrame,
        _steadyTimeThisFrame;
    /// <summary>
    /// Set on waking, on losing focus and when a login check starts; OnGotFocus measures the time
    /// away from it.
    /// </summary>
    private double _lastFocusEventAt;
    private bool _hasFlushedSinceSceneLoad;
    /// <summary>
    /// ShutDown sets it and nothing takes it back: the next root is a new object with its own
    /// false.
    /// </summary>
    private bool _isShutDown;

    private bool _startsGame;
    private UiCanvas[] _overlayCanvases = [];

    /// <summary>
    /// The parts receive a root that Build and OnWake have not touched yet, so their constructors
    /// may keep the reference but not read the player or the screens.
    /// </summary>
    public Init()
    {
        Cameras = new AppCameras(this);
        DelayedActions = new DelayedActions(this);
        Downloads = new AssetDownloads(this);
        Modals = new ModalStack(this);
        SceneStack = new SceneStack(this);
        SceneLoader = new SceneLoader(this);
        SignIn = new PlatformSignIn(this);
        SpriteCache = new SpriteCache(this);
    }

    /// <summary>
    /// Registered once per process. After the engine's reset ClientInterface is null, so the client
    /// must set it again before Analytics, Vantor or a new root is used.
    /// </summary>
    static Init() =>
        EngineHost.OnReset(static () =>
        {
            _isRestartingGame = false;
            _instance = null;
            _analytics = null;
            _vantorBase = null;
            _debugInputManager = null;
            s_restartLoad = null;
            ClientInterface = null!;
            CountFlushCaches = 0;
        });

    internal AppCameras Cameras { get; }
    internal DelayedActions DelayedActions { get; }
    internal AssetDownloads Downloads { get; }
    internal ModalStack Modals { get; }
    internal SceneStack SceneStack { get; }
    internal SceneLoader SceneLoader { get; }
    internal PlatformSignIn SignIn { get; }
    internal SpriteCache SpriteCache { get; }

    /// <summary>Null before the Init scene is loaded, in the fatal-error scene and in a battle server.</summary>
    public static Init Instance => (Exists(_instance) ? _instance : _instance = FindFirst<Init>())!;

    /// <summary>How shared code reaches the screens. The client sets it when it registers its features.</summary>
    public static IClientInterface ClientInterface { get; set; } = null!;

    /// <summary>
    /// Created on demand for callers ahead of OnWake. OnWake replaces such an object with one on
    /// which it calls Init.
    /// </summary>
    public static AnalyticsBase Analytics => _analytics ??= ClientInterface.CreateAnalytics();
    public static VantorBase Vantor => _vantorBase ??= ClientInterface.CreateVantor();
    public static Manager<DebugInputIntents.Intent> DebugInput => _debugInputManager ??= new();
    public static bool IsRestartingGame => _isRestartingGame;

    /// <summary>Whether there is a root that is not being torn down. Test it before using the root from a destruction or layout callback.</summary>
    public static bool IsItSasfe => !_isRestartingGame && Instance is { _isShutDown: false };

    public static int CountFlushCaches { get; set; }

    /// <summary>The session servers that a developer can choose from: base address to display name.</summary>
    public static IReadOnlyDictionary<string, string> ServerMap => Settings.Servers;

    /// <summary>
    /// Null until OnWake has loaded the save game, although the type does not say so; the game
    /// actions and the mode list are also created there.
    /// </summary>
    public Player Player => _player;
    public MetaGameTools MetaGame => _player.MetaGame;
    public GameActionSequencer GameActions => _gameActions;
    public GameModeList GameModeList => _gameModeList;
    public LoadingScreen LoadingScreen => _loadingScreen;
    public BusySpinner BusySpinner => _busySpinner;
    public GlobalAssets GlobalAssets => GlobalAssets.Instance;
    public int CountOnLowMemory { get; set; }

    internal bool IsShutDown => _isShutDown;
    /// <summary>
    /// Empty until Build has made the loading screen and the spinner.
    /// </summary>
    internal IReadOnlyList<UiCanvas> OverlayCanvases => _overlayCanvases;
    internal Profiling? Telemetry => _profiling;

    /// <summary>Null before the first login.</summary>
    public OnboardingFunnel? Onboarding { get; set; }

    /// <summary>The overlay that performance statistics draw on. The game leaves it null, and then they draw nothing.</summary>
    public Morrowen.DebugDraw.Drawer? DebugScreen { get; set; }

    /// <summary>The running soak test; null in a normal run.</summary>
    public SmokeTestData? CurrentSmokeTest { get; set; }

    /// <summary>The replay to show in place of the main menu. This build has no way to name one.</summary>
    public static PlaybackStartArgs? PlaybackUri() => null;

    public static string GetShortVersion() => App.Version;

    public static string GetBuildRev() => MorrowenBuildInfo.BuildTag;

    /// <summary>
    /// Version 1.4 with build tag abc gives "1.4.abc".
    /// </summary>
    public static string GetLongVersion() => $"{GetShortVersion()}.{GetBuildRev()}";

    /// <summary>
    /// An address that is not in the map is returned as its own name.
    /// </summary>
    public static string GetServerName(string serverUrl) => ServerMap.GetValueOrDefault(serverUrl, serverUrl);

    public static string GetCurrentServerName() => ServerMap.GetValueOrDefault(Player.EffectiveServerUrl, "?");

    /// <summary>
    /// Any link of the chain may be missing, for example before the first login; the result is then
    /// an empty string and not null.
    /// </summary>
    public string GetServerVersion() => _player?.LastLoginRequest?.Req?.Response?.AnalyticsValues?.ServerVersion ?? "";

    public string GetPrintableVersionString(bool localized)
    {
        // A fatal error asks for it even if the root has not finished waking.
        var name = _player?.DisplayName ?? "?";
        // Reads the field and not the Vantor property, so that asking for this text does not
        // create the service.
        var customerId = _vantorBase?.Session?.GetCurrentPlayer()?.GetCustomerId() ?? "";
        var server = _player is null ? "?" : GetServerName(Player.EffectiveServerUrl);
        return localized
            ? LocalizationEntries
                .UI_PLAYER_LOGGING_2.CopyWithArguments(name, customerId, GetLongVersion(), server, GetServerVersion())
                .GetLocalizedString()
            : $"Player: {name} ({customerId})\nClient: {GetLongVersion()}\nServer: {server}, {GetServerVersion()}";
    }

    public void DevSetServerAddress(string address, bool restart)
    {
        // The game's own server has another port at each start.
        _player.SaveGame.Dev.ServerHost = address == Settings.DefaultServerUrl ? "" : address;
        // Comes after the new host is set and before the save, so that whatever it changes in the
        // save game is written too.
        _player.SaveGame.EnterServer();
        _player.SaveGame.Save();
        Player.ClearTempRedirect();
        if (restart)
            RestartGame(false);
    }

    /// <summary>
    /// OnWake reads the Vantor parameters, so the saved id reaches the service when the next root
    /// wakes. This method does not restart by itself.
    /// </summary>
    public void DevSetVantorAppId(string appId)
    {
        _player.SaveGame.Dev.VantorAppId = appId;
        _player.SaveGame.Save();
        Player.ClearTempRedirect();
    }

    /// <summary>The device's clock in Unix seconds. All readers within a frame see the same value.</summary>
    public long GetUnixTime()
    {
        UpdateUnixTime(false);
        return _unixTimeThisFrame;
    }

    /// <summary>The same for <see cref="MathTools.GetSteadyTime"/>.</summary>
    public long GetSteadyTime()
    {
        UpdateUnixTime(false);
        return _steadyTimeThisFrame;
    }

    /// <summary>
    /// Without force, the values stand for half a second: after a refresh at 10.0, a call at 10.3
    /// keeps them and one at 10.6 reads anew. OnUpdate forces a refresh in each frame it runs.
    /// </summary>
    public void UpdateUnixTime(bool force)
    {
        var now = Clock.RealTime;
        if (!force && now <= _lastUnixTimeGet + UnixTimeCacheSeconds)
            return;
        // Both clocks are read together, so the two values belong to the same moment.
        _unixTimeThisFrame = MathTools.GetUnixTime();
        _steadyTimeThisFrame = MathTools.GetSteadyTime();
        _lastUnixTimeGet = now;
    }

    /// <summary>
    /// Counts and logs each call, then returns the unload's handle, which a caller may wait on or
    /// ignore.
    /// </summary>
    public static Handle FlushCaches()
    {
        CountFlushCaches++;
        Log.Init.Warning("FlushCaches called");
        return Assets.UnloadUnused();
    }

    protected override void OnWake()
    {
        if (!Log.Initialized)
            Log.InitLogger();
        Log.Init.Log("Awake started");
        Log.Init.Log($"Garbage collector max generations: {GC.MaxGeneration}");
        // Must come before code that asks IsItSasfe, which answers false while the restart flag is
        // set.
        CompleteRestart();
        _instance = this;
        // A root that wakes without the focus must not count the whole process time as time away.
        _lastFocusEventAt = Clock.RealTime;
        // Build filled the spawner's list; a root without a spawner skips this.
        _templateSpawner?.SpawnTemplates();
        _profiling = new Profiling();
        _profiling.ResetCounters(false, "init");
        // Fixes number and date formats for this thread and, through the default, for threads that
        // start later.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = new CultureInfo("en-us");
        GameTimeManager.Instance.Clear();

        // A new root gets new services. Assigning them here keeps the lazy properties from handing
        // out older ones that a previous root left behind.
        _analytics = ClientInterface.CreateAnalytics();
        _analytics.Init();
        _vantorBase = ClientInterface.CreateVantor();
        _vantorBase.Init(GetShortVersion(), GetBuildRev(), Player.EffectiveVantorParameters);

        EngineLog.SetStackTrace(LogLevel.Log, false);
        EngineLog.SetStackTrace(LogLevel.Warning, false);
        App.TargetFrameRate = (int)DebugGlobals.SelectedFrameRate;
        _gameModeList = new GameModeList();
        _gameActions = new GameActionSequencer();
        // Must precede the splash's camera below, which reads UICamera; the main camera was
        // already handed over by Build.
        Cameras.CreateCameras();
        _player = new Player(SaveGame.Load());
        _preStartSplashScreen.Get<UiCanvas>()!.Camera = Cameras.UICamera;
        ClientInterface.StopTutorial();

        App.LowMemory += OnLowMemory;
        // Quitting is handled as a lost focus so that the save game is written. The handler reads
        // _player, hence its place after the player's creation.
        App.Quitting += OnLostFocus;
        // The handlers belong to this root's own parts, so OnDestroyed must remove exactly these,
        // or the events would keep calling a dead root.
        Scenes.SceneLoaded += SceneLoader.OnScenesChanged;
        Scenes.SceneUnloaded += SceneLoader.OnScenesChanged;
        Scenes.ActiveChanged += SpriteCache.OnChangedActiveScene_SpriteLoader;
        DebugInput.Clear();
        Log.Init.Log("Awake finished");
    }

    protected override void OnStart()
    {
        _characterAssets?.Init();
        // A root beside a developer's scene goes straight to StartInit, with no splash image,
        // audio start, localization preload or sign-in.
        if (!_startsGame)
        {
            StartInit();
            return;
        }
        Run(GameInitializeFlow());
        SignIn.InitGameService();
    }

    protected override void OnUpdate()
    {
        // Any step may restart the game or end in the fatal-error scene; the later ones must not run then.
        if (_isShutDown)
            return;
        _profiling?.Update(Clock.UnscaledDelta);
        // Forced, so the steps below see this frame's time and not one up to half a second old.
        UpdateUnixTime(true);
        GameTimeManager.Instance.Update();
        DelayedActions.RunDelayedActions();
        if (_isShutDown)
            return;
        Analytics.Update();
        Vantor.Update();
        _gameActions?.Update();
        if (!_isShutDown)
            _player?.Update();
    }

    protected override void OnLateUpdate() => Cameras.UpdateCameras();

    protected override void OnAppPaused(bool paused)
    {
        // During a restart the old root can still be told of a pause; it must neither save nor
        // restart again.
        if (_isShutDown)
            return;
        GlobalAudioHandler.Instance?.UpdateFocus(!paused);
        Vantor.OnApplicationFocus(!paused);
        if (paused)
            OnLostFocus();
        else
            OnGotFocus();
    }

    protected override void OnDestroyed()
    {
        // Stops coroutines and game actions before the services and handles they use are taken
        // away.
        ShutDown();
        Dizodo.DestroyAll();
        // The list is kept, so the same resets run again when the next root is destroyed; a reset
        // must therefore bear being repeated.
        s_sessionResets.ForEach(static reset => reset());
        _vantorBase?.Destroy();
        App.LowMemory -= OnLowMemory;
        App.Quitting -= OnLostFocus;
        Scenes.SceneLoaded -= SceneLoader.OnScenesChanged;
        Scenes.SceneUnloaded -= SceneLoader.OnScenesChanged;
        Scenes.ActiveChanged -= SpriteCache.OnChangedActiveScene_SpriteLoader;
        // Has no effect if the root is destroyed before StartInit has added the handler.
        ZQPoolManager.ExceptionHandleEvent -= OnPoolException;
        _profiling?.DestroyInstance();
        _splashImageOperation?.Release();
        // From here on Instance searches the scenes again instead of returning this object.
        _instance = null;
        Tween.KillAll();
        Log.Init.Log("Destroyed");
    }

    /// <summary>Memory is flushed at most once for each scene.</summary>
    internal void AllowFlush() => _hasFlushedSinceSceneLoad = false;

    /// <summary>Creates the camera that shows the world and clears the screen.</summary>
    public static Camera MakeMainCamera(Transform? parent = null)
    {
        var camera = New("Main Camera", parent).Add<Camera>();
        camera.IsMain = true;
        camera.Depth = -1;
        camera.Clear = Theme.Ink;
        // An object on any layer other than these four stays invisible to this camera.
        camera.LayerMask = Layers.Mask(Layers.Default, Layers.Tiled, Layers.TiledEffects, Layers.Effects);
        return camera;
    }

    internal void Build(bool startsGame)
    {
        _startsGame = startsGame;
        Cameras.SetMainCamera(MakeMainCamera(Transform));
        // With no loader set the result is null, and OnStart then skips the character assets.
        _characterAssets = InitScene.LoadCharacterAssets?.Invoke();

        var splash = NewUi("Splash", Transform).Rect;
        splash.MakeCanvas().SortingOrder = 1;
        // Other roots keep an empty splash canvas, which AdoptOpenScenes switches off.
        if (startsGame)
            splash.Background(SplashAddress).CoveringScreen();
        _preStartSplashScreen = splash.Object;

        _loadingScreen = NewUi(nameof(LoadingScreen), Transform).Add<LoadingScreen>();
        _loadingScreen.Build(_loadingScreen.Object.Rect);
        _busySpinner = BusySpinner.Create(Transform, null);
        // OnWake and the other parts find both canvases through this array, so it is filled only
        // once both objects exist.
        _overlayCanvases = [_loadingScreen.Get<UiCanvas>()!, _busySpinner.Get<UiCanvas>()!];

        _templateSpawner = New("Template Spawner", Transform).Add<InitTemplateSpawner>();
        var desk = new Template("Support Desk", static root => root.Add<LocalSupportDesk>());
        // The spawner creates the wrapper, and the wrapper gets the desk as a template; the desk
        // itself is not in the list.
        _templateSpawner.TemplatesToSpawn.Add(
            new Template(nameof(SupportDeskWrapper), root => root.Add<SupportDeskWrapper>().Template = desk)
        );
    }

    private IEnumerator GameInitializeFlow()
    {
        // The assignment happens before the wait, so the handle can be released even if the load
        // is interrupted.
        yield return _splashImageOperation = Assets.Load<Sprite>(SplashAddress);
        // Started without yielding on it, so audio and localization go on side by side.
        Run(AudioInitialize());
        _profiling?.SceneEvent(">InitLoc");
        _busySpinner.Show("InitLocalization", true, false);
        LocalizationService.PreloadTables(LocalizationEntries.PreloadTables);
        _busySpinner.Hide("InitLocalization");
        _profiling?.SceneEvent("<InitLoc");
        // Lets one frame pass before the start scene is requested.
        yield return null;
        StartInit();
    }

    private IEnumerator AudioInitialize()
    {
        _profiling?.SceneEvent(">InitAudio");
        // InitAudio needs the init bank. The later wait for "Global" only times the profiling
        // event, and StartInit may long have run by then.
        yield return Wait.Until(GlobalAudioHandler.IsInitBankLoaded);
        GlobalAudioHandler.GetOrCreate().InitAudio();
        yield return Wait.Until(static () => GlobalAudioHandler.IsBankLoaded("Global"));
        _profiling?.SceneEvent("<InitAudio");
    }

    private void StartInit()
    {
        Log.Init.Log("Start started");
        Cameras.ResetCamera();
        // One open scene means that only the root's own is there. A root meant to start the game
        // still adopts when another scene is open.
        if (_startsGame && Scenes.All.Count == 1)
        {
            Run(LoadStartScene());
            // Does not wait for the load, so whoever peeks at the stack meanwhile already finds
            // the start scene.
            SceneStack.PushSceneStack(Globals.START_SCENE_PATH);
        }
        else
        {
            AdoptOpenScenes();
        }
        ResetTweens();
        // Added here and not in OnWake, which is why OnDestroyed may find nothing to remove.
        ZQPoolManager.ExceptionHandleEvent += OnPoolException;
        Modals.PreloadModals();
        GlobalAudioHandler.Instance?.EnterSplashScreen();
        Log.Init.Log("Start finished");
    }

    /// <summary>For a developer's scene that was opened before the root.</summary>
    private void AdoptOpenScenes()
    {
        _preStartSplashScreen.SetActive(false);
        // The first scene with a path, other than the root's, becomes the bottom of the stack; if
        // there is none, the stack stays as it is.
        if (Scenes.All.FirstOrDefault(scene => scene != Object.Scene && scene.Path.Length > 0) is { } opened)
            SceneStack.PushSceneStack(opened.Path);
        foreach (var scene in Scenes.All)
            Cameras.SetupCanvasCameras(scene);
    }

    private IEnumerator LoadStartScene()
    {
        var load = Scenes.Load(Globals.START_SCENE_PATH, false);
        Log.Init.Log("Loading Start Scene - Start");
        yield return load;
        SceneLoader.RequireScene(load);
        Log.Init.Log("Loading Start Scene - Done");
        // The splash may go only once the start scene has been loaded and checked, since it hides
        // the screen until then.
        Destroy(_preStartSplashScreen);
        _splashImageOperation?.Release();
    }

    /// <summary>
    /// Ends all running tweens before setting room for 500 tweens and 75 sequences, so a caller
    /// loses any animation in progress.
    /// </summary>
    internal static void ResetTweens()
    {
        Tween.KillAll();
        Tween.SetCapacity(TweenCapacity, SequenceCapacity);
    }

    /// <summary>
    /// Runs for a pause and for quitting alike, so it must do no more than note the time and save.
    /// </summary>
    private void OnLostFocus()
    {
        _lastFocusEventAt = Clock.RealTime;
        _profiling?.AppLostFocus();
        Log.Init.Log($"Lost focus. Scenes: [{SceneLoader.GetCurrentScenes()}]");
        _player.SaveGame.Save();
    }

    private void OnGotFocus()
    {
        var away = (float)(Clock.RealTime - _lastFocusEventAt);
        Log.Init.Log($"Got focus. Time away: {(int)away}s, Scenes: [{SceneLoader.GetCurrentScenes()}]");
        CrashReports.SetCustomKey("last_focus_loss_duration", away.ToString(CultureInfo.InvariantCulture));
        // A battle that was paused for days can still be won; the server keeps its login.
        if (_player.CookieExpireTime >= 1 && away > _player.CookieExpireTime && !ClientInterface.IsInLevelScene)
            RestartGame(false);
        else if (away >= LoginCheckAfterSeconds && _player.IsLoggedIn)
            CheckLogin();
    }

    private void CheckLogin()
    {
        Log.Init.Log("Check player login after wakeup.");
        // Starts the count afresh, so a further resume does not charge the same absence again.
        _lastFocusEventAt = Clock.RealTime;
        var ping = _player.SessionClient.Ping(new EmptyRequest());
        // Placed ahead of queued game actions. The callback is static and takes nothing from this
        // root, which may be gone when the restart is under way.
        _gameActions.QueueFront(GameActionWaitForServer.New(ping, null, static (_, _) => RestartGame(false)));
        _gameActions.Start(false);
    }

    private void OnLowMemory()
    {
        CountOnLowMemory++;
        // AllowFlush clears the flag; until then further warnings are counted and logged but flush
        // nothing.
        if (_hasFlushedSinceSceneLoad)
        {
            Log.Init.Warning("Has flushed already since scene load, skipping");
            return;
        }
        Log.Init.Warning("OnLowMemory, pre unload");
        FlushCaches();
        Log.Init.Warning("OnLowMemory, post unload");
        _hasFlushedSinceSceneLoad = true;
    }

    private static void OnPoolException(ZQPoolException exception)
    {
        var entry = exception.Entry;
        // The frames tell how the failure lies to the load: started at 100 and now at 130 means 30
        // frames after it began.
        Analytics.SendGameEvent(
            "pool_exception",
            new()
            {
                ["exception_message"] = exception.Message,
                ["entry_id"] = entry.Id,
                ["entry_load_started_frame"] = entry.LoadAssetStartedFrame,
                ["entry_load_completed_frame"] = entry.LoadAssetCompletedFrame,
                ["current_frame"] = Clock.Frame,
            }
        );
        Log.Init.Warning($"{exception.Message}, current frame = {Clock.Frame}, loading started at = {entry.LoadAssetStartedFrame}");
    }
}
