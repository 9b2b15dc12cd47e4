using System.Collections;
using static Init;

namespace Brightoak;

/// <summary>Replaces the current scene behind the loading screen.</summary>
internal sealed class SceneLoader(Init init) : InitPart(init)
{
    private const int FramesPerWaitingLine = 100;

    /// <summary>A scene that takes longer to initialize, because it has characters to draw, shows how far it is.</summary>
    private const double LongWaitSeconds = 1;

    private int _asyncLoadInProgress;
    private string _cancelEverythingButThisScene = "";
    private SceneHandle? _levelSceneLoader;
    private SceneHandle? _mainMenuSceneLoader;

    public static string GetCurrentScenes() =>
        string.Join(" , ", Scenes.All.Select(static scene => scene.IsValid ? scene.Name : scene.Path));

    /// <summary>The activation of a preloaded scene does not count.</summary>
    public bool IsLoadingScene() => _asyncLoadInProgress > 0;

    public void LoadScene(string scenePath, bool viewMode) => LoadScene(scenePath, null, viewMode);

    /// <summary>Replaces the current scene behind the loading screen. Loads run one at a time, and the latest request wins.</summary>
    public void LoadScene(string scenePath, LoadingScreen.StartArgs? loadingScreenArgs, bool viewMode)
    {
        if (_init.IsShutDown)
            return;
        Log.Init.Log($"Loading scene {scenePath}");
        _cancelEverythingButThisScene = scenePath;
        _init.Run(LoadSceneAsync(scenePath, loadingScreenArgs, viewMode));
        _init.AllowFlush();
        ResetTweens();
    }

    /// <summary>Activates the preloaded scene if <paramref name="sceneLoader"/> holds one, else loads it.</summary>
    public void LoadScene(string scenePath, LoadingScreen.StartArgs? loadingScreenArgs, ref SceneHandle? sceneLoader, bool viewMode)
    {
        if (sceneLoader is not { } loader || _init.IsShutDown)
        {
            LoadScene(scenePath, loadingScreenArgs, viewMode);
            return;
        }
        Log.Init.Log($"Activating preloaded scene {scenePath}");
        _cancelEverythingButThisScene = scenePath;
        sceneLoader = null;
        _init.Run(ActivateSceneAsync(scenePath, loadingScreenArgs, loader));
        _init.PushSceneStack(scenePath);
    }

    public void LoadLevelScene(LoadingScreen.StartArgs? loadingScreenArgs, bool viewMode) =>
        LoadScene(Globals.LEVEL_SCENE_PATH, loadingScreenArgs, ref _levelSceneLoader, viewMode);

    public void LoadMainMenuScene() => LoadScene(Globals.MAINMENU_SCENE_PATH, null, ref _mainMenuSceneLoader, false);

    public void PreloadMainMenuScene() => PreloadScene(Globals.MAINMENU_SCENE_PATH, ref _mainMenuSceneLoader);

    public void PreloadScene(string scenePath, ref SceneHandle? sceneLoader)
    {
        if (sceneLoader is not null)
            return;
        Log.Init.Log($"Preloading scene {scenePath}");
        sceneLoader = Scenes.Load(scenePath, false, activate: false);
    }

    /// <summary>Loads a scene beside the others, without loading screen or scene stack. The callback gets null if the load failed.</summary>
    public IEnumerator LoadSceneAsync(string scenePath, Action<Scene?> callback)
    {
        var load = Scenes.Load(scenePath, false);
        yield return load;
        callback(load.Scene);
    }

    public bool ShouldShowHint(string scenePath) =>
        _init.Player.GameConfiguration?.DynamicMetaGameSetup?.ClientFeatures?.ShowHintOnSceneChange switch
        {
            < 0 => false,
            > 0 => true,
            _ => scenePath == Globals.LEVEL_SCENE_PATH,
        };

    public void UnloadAllScenes() => UnloadOldScenes("");

    public void UnloadOldScenes(string sceneToKeep)
    {
        Log.Init.Log($"Unloading {Scenes.All.Count} scenes");
        foreach (var scene in Scenes.All.Reverse().Where(scene => scene != _init.Object.Scene && scene.Path != sceneToKeep).ToList())
        {
            Deactivate(scene);
            Scenes.Unload(scene);
        }
        if (_mainMenuSceneLoader is null || sceneToKeep == Globals.MAINMENU_SCENE_PATH)
            return;
        Log.Init.Log("TEST FORCE UNLOAD");
        _mainMenuSceneLoader.Cancel();
        _mainMenuSceneLoader = null;
    }

    private IEnumerator LoadSceneAsync(string scenePath, LoadingScreen.StartArgs? loadingScreenArgs, bool viewMode)
    {
        for (var frame = 0; _asyncLoadInProgress != 0; frame++)
        {
            if (frame % FramesPerWaitingLine == 0)
                Log.Init.Log("Init: waiting for ongoing async load to finish...");
            yield return null;
        }
        _asyncLoadInProgress = 1;
        yield return ShowLoadingScreen(scenePath, loadingScreenArgs);
        if (FinishMenuArt(scenePath) is { } art)
            yield return WaitFor(art);
        BeginLoad(scenePath);
        UnloadAllScenes();
        _init.ResetCamera();
        _init.PushSceneStack(scenePath);

        var load = Scenes.Load(scenePath, false);
        load.Completed += OnLoadingCompleted;
        yield return _init.LoadingScreen.LoadSceneAsyncWaitForLoader(load);
        // The old scenes are gone only now. Collecting behind the loading screen spares the new scene the pause.
        if (EngineHost.Device.IsVisible && !EngineHost.SkipsDrawing)
            GC.Collect();
        var scene = RequireScene(load);
        var root = SceneRoot.Of(scene) ?? throw new InvalidOperationException("scene does not have a SceneRoot Component");
        yield return LoadSceneAsyncWaitForInitComplete(root, scenePath);
        if (HasGivenUp(root, scenePath))
        {
            _init.Telemetry?.EndLoad();
            _asyncLoadInProgress = 0;
            yield break;
        }

        _init.SetupCanvasCameras(scene);
        if (viewMode)
            GlobalAudioHandler.Instance?.SetViewModeAudio();
        yield return FinishLoad(scenePath);
        _asyncLoadInProgress = 0;
    }

    private IEnumerator ActivateSceneAsync(string scenePath, LoadingScreen.StartArgs? loadingScreenArgs, SceneHandle loader)
    {
        loader.Completed += OnLoadingCompleted;
        yield return ShowLoadingScreen(scenePath, loadingScreenArgs);
        if (FinishMenuArt(scenePath) is { } art)
            yield return WaitFor(art);
        UnloadOldScenes(scenePath);
        _init.ResetCamera();
        // One frame lets the old scenes go first; the preload is older than their unloads and would be built ahead of them.
        yield return null;
        loader.Activate();
        BeginLoad(scenePath);
        yield return _init.LoadingScreen.LoadSceneAsyncWaitForLoader(loader);
        var scene = RequireScene(loader);
        if (SceneRoot.Of(scene) is { } root)
            yield return LoadSceneAsyncWaitForInitComplete(root, scenePath);
        if (Exists(scene))
            _init.SetupCanvasCameras(scene);
        yield return FinishLoad(scenePath);
    }

    private IEnumerator ShowLoadingScreen(string scenePath, LoadingScreen.StartArgs? args)
    {
        args ??= new LoadingScreen.StartArgs();
        args.ShowHint = ShouldShowHint(scenePath);
        return _init.LoadingScreen.ShowScreenAsync(args);
    }

    /// <summary>Only who reaches the menus within minutes of installing waits for this. Nobody then finds a sprite missing in them.</summary>
    private static Handle? FinishMenuArt(string scenePath) =>
        scenePath is Globals.MAINMENU_SCENE_PATH or Globals.LEVEL_COMPLETED_SCENE_PATH or Globals.LEVEL_FAILED_SCENE_PATH
            ? InitScene.FinishMenuArt?.Invoke()
            : null;

    private IEnumerator WaitFor(Handle art)
    {
        while (!art.Done)
        {
            _init.LoadingScreen.SetProgress(art.Progress);
            yield return null;
        }
    }

    private void BeginLoad(string scenePath)
    {
        EngineHost.Device.TrimPages();
        if (MathF.Abs(Clock.Scale - 1) > 0.001f)
        {
            Log.Init.Warning(
                $"Entered Init scene with time scale != 1.0. Remaining timers: '{GameTimeManager.Instance.GetCurrentIds()}'. Resetting"
            );
            GameTimeManager.Instance.Clear();
        }
        _init.Telemetry?.StartLoad(scenePath);
        Init.Analytics.SceneChanged(Path.GetFileName(scenePath));
    }

    private IEnumerator LoadSceneAsyncWaitForInitComplete(SceneRoot root, string scenePath)
    {
        var start = Clock.RealTime;
        while (
            Exists(root)
            && _cancelEverythingButThisScene == scenePath
            && root.IsAsyncInitComplete() == SceneRoot.InitCompleteResult.NotReady
        )
        {
            if (Clock.RealTime > start + LongWaitSeconds)
                _init.LoadingScreen.SetInitProgress(root.InitProgress);
            yield return null;
        }
    }

    private bool HasGivenUp(SceneRoot root, string scenePath)
    {
        if (_cancelEverythingButThisScene != scenePath)
        {
            Log.Init.Warning($"LoadSceneAsync: scene cancel during IsAsyncInitComplete: {_cancelEverythingButThisScene} != {scenePath}");
            return true;
        }
        if (Exists(root) && root.IsAsyncInitComplete() != SceneRoot.InitCompleteResult.Failed)
            return false;
        Log.Init.Warning($"LoadSceneAsync: IsAsyncInitComplete failed: {SceneRoot.InitCompleteResult.Failed}");
        return true;
    }

    private IEnumerator FinishLoad(string scenePath)
    {
        yield return null;
        // The scene has been drawn once, so the pixels of a level's atlases are garbage now.
        App.Platform.ReleaseMemory();
        _init.Telemetry?.EndLoad();
        // A newer load keeps the screen up and hides it itself.
        if (_cancelEverythingButThisScene == scenePath)
            yield return _init.LoadingScreen.HideScreenAsync();
    }

    private static void OnLoadingCompleted(Handle load)
    {
        if (((SceneHandle)load).Scene is { IsValid: true } scene)
            Scenes.Active = scene;
    }

    public static Scene RequireScene(SceneHandle load)
    {
        if (Exists(load.Scene))
            return load.Scene;
        ErrorBroker.FatalClientError(
            ErrorBroker.ClientErrorCode.SceneFailedToLoad,
            $"Scene failed: {load.Address}, current scenes: {GetCurrentScenes()}"
        );
        throw new InvalidSceneException(load.Address);
    }

    public static void Deactivate(Scene scene)
    {
        Log.Init.Log($"Unloading scene {scene.Path}");
        foreach (var root in scene.Roots)
            root.SetActive(false);
    }

    public static void OnScenesChanged(Scene scene) => CrashReports.SetCustomKey("scenes", GetCurrentScenes());
}
