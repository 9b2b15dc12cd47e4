/*
 * Carries the root from waking to destruction. OnWake sets up services, player and engine hooks;
 * OnStart then reaches StartInit, at once for a root that does not start the game, otherwise
 * through GameInitializeFlow. OnUpdate drives the parts in a fixed order until _isShutDown is set,
 * and OnDestroyed takes the hooks off again. A pause passes through OnLostFocus and OnGotFocus,
 * which measure the time away by _lastFocusEventAt and may end in a login check or a restart.
 */
using System.Collections;
using System.Globalization;
using Brightoak;
using Brightoak.ZelPooling;
using Proto;
using Proto.Api.Session;

public sealed partial class Init
{
    public const string SplashAddress = "Images/splash_image.jpg";
    private const int TweenCapacity = 500,
        SequenceCapacity = 75;
    private const double LoginCheckAfterSeconds = 60;

    /// <summary>
    /// Hands back the unload's handle so that a caller can wait for it; OnLowMemory does not.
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
        // Ends the restart that created this root: until the flag is cleared, IsItSasfe answers
        // false for it.
        CompleteRestart();
        _instance = this;
        // A root that wakes without the focus must not count the whole process time as time away.
        _lastFocusEventAt = Clock.RealTime;
        _templateSpawner?.SpawnTemplates();
        _profiling = new Profiling();
        _profiling.ResetCounters(false, "init");
        // Numbers and dates are formatted alike whatever the device's language; the default also
        // covers threads that start later.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = new CultureInfo("en-us");
        GameTimeManager.Instance.Clear();

        // Assigned anew for this root, because the lazy Analytics property would keep an earlier
        // object and does not call Init on one it creates.
        _analytics = ClientInterface.CreateAnalytics();
        _analytics.Init();
        _vantorBase = ClientInterface.CreateVantor();
        _vantorBase.Init(GetShortVersion(), GetBuildRev(), Player.EffectiveVantorParameters);

        EngineLog.SetStackTrace(LogLevel.Log, false);
        EngineLog.SetStackTrace(LogLevel.Warning, false);
        App.TargetFrameRate = (int)DebugGlobals.SelectedFrameRate;
        _gameModeList = new GameModeList();
        _gameActions = new GameActionSequencer();
        CreateCameras();
        _player = new Player(SaveGame.Load());
        // The splash has existed since Build but can get its camera only after CreateCameras.
        _preStartSplashScreen.Get<UiCanvas>()!.Camera = _uiCamera;
        ClientInterface.StopTutorial();

        App.LowMemory += OnLowMemory;
        // Quitting takes the path of a lost focus, which saves the game. That path reads _player,
        // so the hook is set after the player is created.
        App.Quitting += OnLostFocus;
        Scenes.SceneLoaded += OnScenesChanged;
        Scenes.SceneUnloaded += OnScenesChanged;
        Scenes.ActiveChanged += OnChangedActiveScene_SpriteLoader;
        DebugInput.Clear();
        Log.Init.Log("Awake finished");
    }

    protected override void OnStart()
    {
        _characterAssets?.Init();
        if (!_startsGame)
        {
            // Without a game to start there is no splash image, audio or localization to wait for,
            // and no platform sign-in.
            StartInit();
            return;
        }
        // Run only starts the flow, so the sign-in below does not wait for it to reach StartInit.
        Run(GameInitializeFlow());
        InitGameService();
    }

    protected override void OnUpdate()
    {
        // Any step may restart the game or end in the fatal-error scene; the later ones must not run then.
        if (_isShutDown)
            return;
        _profiling?.Update(Clock.UnscaledDelta);
        // Refreshed by force ahead of the other steps, so that they work with this frame's time
        // and not with a cached one.
        UpdateUnixTime(true);
        GameTimeManager.Instance.Update();
        RunDelayedActions();
        if (_isShutDown)
            return;
        Analytics.Update();
        Vantor.Update();
        _gameActions?.Update();
        if (!_isShutDown)
            _player?.Update();
    }

    protected override void OnLateUpdate() => UpdateCameras();

    protected override void OnAppPaused(bool paused)
    {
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
        // Running work is stopped first, so that no coroutine or game action meets the parts
        // released below.
        ShutDown();
        Dizodo.DestroyAll();
        s_sessionResets.ForEach(static reset => reset());
        _vantorBase?.Destroy();
        App.LowMemory -= OnLowMemory;
        App.Quitting -= OnLostFocus;
        Scenes.SceneLoaded -= OnScenesChanged;
        Scenes.SceneUnloaded -= OnScenesChanged;
        Scenes.ActiveChanged -= OnChangedActiveScene_SpriteLoader;
        // StartInit adds this handler. For a root destroyed before that, the removal does nothing.
        ZQPoolManager.ExceptionHandleEvent -= OnPoolException;
        _profiling?.DestroyInstance();
        _splashImageOperation?.Release();
        _instance = null;
        Tween.KillAll();
        Log.Init.Log("Destroyed");
    }

    private IEnumerator GameInitializeFlow()
    {
        // The handle is stored before the wait, so OnDestroyed can release the image even if this
        // flow is cut short.
        yield return _splashImageOperation = Assets.Load<Sprite>(SplashAddress);
        // Runs beside this flow: a slow audio bank does not hold up the start scene.
        Run(AudioInitialize());
        _profiling?.SceneEvent(">InitLoc");
        _busySpinner.Show("InitLocalization", true, false);
        LocalizationService.PreloadTables(LocalizationEntries.PreloadTables);
        _busySpinner.Hide("InitLocalization");
        _profiling?.SceneEvent("<InitLoc");
        yield return null;
        StartInit();
    }

    /// <summary>
    /// The init bank must be there before InitAudio. The second wait serves only the closing
    /// profiling event, as nothing waits for this coroutine's end.
    /// </summary>
    private IEnumerator AudioInitialize()
    {
        _profiling?.SceneEvent(">InitAudio");
        yield return Wait.Until(GlobalAudioHandler.IsInitBankLoaded);
        GlobalAudioHandler.GetOrCreate().InitAudio();
        yield return Wait.Until(static () => GlobalAudioHandler.IsBankLoaded("Global"));
        _profiling?.SceneEvent("<InitAudio");
    }

    private void StartInit()
    {
        Log.Init.Log("Start started");
        ResetCamera();
        // A count of one means that only the root's own scene is open. With any other scene open,
        // that one is kept and the start scene is not loaded.
        if (_startsGame && Scenes.All.Count == 1)
        {
            Run(LoadStartScene());
            // Pushed without waiting for the load, so the stack already names the start scene
            // while it is loading.
            PushSceneStack(Globals.START_SCENE_PATH);
        }
        else
        {
            AdoptOpenScenes();
        }
        ResetTweens();
        ZQPoolManager.ExceptionHandleEvent += OnPoolException;
        PreloadModals();
        GlobalAudioHandler.Instance?.EnterSplashScreen();
        Log.Init.Log("Start finished");
    }

    /// <summary>For a developer's scene that was opened before the root.</summary>
    private void AdoptOpenScenes()
    {
        _preStartSplashScreen.SetActive(false);
        // Only the first scene that is not the root's and has a path goes on the stack; the loop
        // below still gives cameras to all, the root's included.
        if (Scenes.All.FirstOrDefault(scene => scene != Object.Scene && scene.Path.Length > 0) is { } opened)
            PushSceneStack(opened.Path);
        foreach (var scene in Scenes.All)
            SetupCanvasCameras(scene);
    }

    private IEnumerator LoadStartScene()
    {
        var load = Scenes.Load(Globals.START_SCENE_PATH, false);
        Log.Init.Log("Loading Start Scene - Start");
        yield return load;
        RequireScene(load);
        Log.Init.Log("Loading Start Scene - Done");
        // The splash goes only after the load has ended and been checked, so it covers the screen
        // until then.
        Destroy(_preStartSplashScreen);
        _splashImageOperation?.Release();
    }

    private static void ResetTweens()
    {
        Tween.KillAll();
        Tween.SetCapacity(TweenCapacity, SequenceCapacity);
    }

    private void OnLostFocus()
    {
        _lastFocusEventAt = Clock.RealTime;
        _profiling?.AppLostFocus();
        Log.Init.Log($"Lost focus. Scenes: [{GetCurrentScenes()}]");
        _player.SaveGame.Save();
        // A root that is shut down ignores the resume that would hide the spinner, so it must not
        // show one.
        if (!_isShutDown)
            _busySpinner.Show("AppFocus", true, false);
    }

    private void OnGotFocus()
    {
        var away = (float)(Clock.RealTime - _lastFocusEventAt);
        Log.Init.Log($"Got focus. Time away: {(int)away}s, Scenes: [{GetCurrentScenes()}]");
        CrashReports.SetCustomKey("last_focus_loss_duration", away.ToString(CultureInfo.InvariantCulture));
        _busySpinner.Hide("AppFocus");
        // An expire time below 1 turns the restart off. With 3600, an absence of 4000 s restarts,
        // 90 s only checks a logged-in player, and 30 s does nothing.
        if (_player.CookieExpireTime >= 1 && away > _player.CookieExpireTime)
            RestartGame(false);
        else if (away >= LoginCheckAfterSeconds && _player.IsLoggedIn)
            CheckLogin();
    }

    private void CheckLogin()
    {
        Log.Init.Log("Check player login after wakeup.");
        // Counts the absence as dealt with, so a further resume measures from here.
        _lastFocusEventAt = Clock.RealTime;
        var ping = _player.SessionClient.Ping(new EmptyRequest());
        // Goes to the front, so game actions already waiting come after the ping.
        _gameActions.QueueFront(GameActionWaitForServer.New(ping, null, static (_, _) => RestartGame(false)));
        _gameActions.Start(false);
    }

    private void OnLowMemory()
    {
        CountOnLowMemory++;
        // The count above includes skipped warnings, so it can exceed the number of flushes.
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
