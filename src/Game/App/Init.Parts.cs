/*
 * Lets callers reach the root's parts through Init itself. Each member passes its arguments on
 * unchanged to one part, such as Modals or SceneLoader, and gives back that part's result; no
 * state is kept and nothing is checked here. The parts are made in Init's constructor, so they
 * exist as soon as the root does, but some have to be set up by Build, OnWake or StartInit first.
 * Static members pass on to static members of the part's type and need no root.
 */
using System.Collections;
using Brightoak;

// Shortcuts to the root's parts.
public sealed partial class Init
{
    // AppCameras
    public static Rect SafeArea => AppCameras.SafeArea;
    /// <summary>
    /// Build supplies this camera, while OnWake has CreateCameras run before it reads UICamera;
    /// code that runs earlier cannot count on the others.
    /// </summary>
    public Camera MainCamera => Cameras.MainCamera;
    public Camera UICamera => Cameras.UICamera;
    public Camera UIModalCamera => Cameras.UIModalCamera;
    public Camera UIModalParticleCamera => Cameras.UIModalParticleCamera;

    public void ResetCamera() => Cameras.ResetCamera();

    public void SetupCanvasCameras(Scene? scene) => Cameras.SetupCanvasCameras(scene);

    // DelayedActions
    public void AddDelayedAction(Action action) => DelayedActions.AddDelayedAction(action);

    /// <summary>
    /// The root's OnUpdate runs the due actions, after the time is refreshed and before analytics
    /// and game actions. A root that is shut down runs no more of them, so nothing vital to
    /// teardown belongs here.
    /// </summary>
    public void AddDelayedAction(int frames, Action action) => DelayedActions.AddDelayedAction(frames, action);

    // AssetDownloads
    public string CharacterQuality => Downloads.CharacterQuality;
    public string LevelQuality => Downloads.LevelQuality;
    public string[] ExtraBundle1 => Downloads.ExtraBundle1;
    public bool CanContinueDownload => Downloads.CanContinueDownload;
    internal bool HasCompletedThresholdArea => Downloads.HasCompletedThresholdArea;

    /// <summary>
    /// Null and an array are different answers, so test for null before reading a length.
    /// </summary>
    public string[]? NeedDownloadExtraAssets() => Downloads.NeedDownloadExtraAssets();

    public string[] GetAssetsLabelsToDownload() => Downloads.GetAssetsLabelsToDownload();

    public void TryTriggerDownloadAssetsInBackground() => Downloads.TryTriggerDownloadAssetsInBackground();

    public void ShowDownloadModal(long downloadSize, bool force, bool isBackgroundDownload) =>
        Downloads.ShowDownloadModal(downloadSize, force, isBackgroundDownload);

    public void ShowDownloadDeclineModal() => Downloads.ShowDownloadDeclineModal();

    public void SendAssetDownloadAnalytics(string reason) => Downloads.SendAssetDownloadAnalytics(reason);

    /// <summary>
    /// Static, so it can format a size without a root.
    /// </summary>
    internal static string FormatMegabytes(long bytes) => AssetDownloads.FormatMegabytes(bytes);

    // ModalStack
    public bool IsModalsPreloadingDone => Modals.IsModalsPreloadingDone;

    /// <summary>
    /// StartInit calls this near its end, after the tweens are reset; IsModalsPreloadingDone is the
    /// way to learn when it has finished.
    /// </summary>
    public void PreloadModals() => Modals.PreloadModals();

    /// <summary>
    /// The name chooses the modal and T the type the caller gets. The result can be null, so test
    /// it before use.
    /// </summary>
    public T? OpenModal<T>(string modalName, bool systemModal = false)
        where T : Modal => Modals.OpenModal<T>(modalName, systemModal);

    /// <summary>
    /// Goes to Modals.Rehearse, the one modal call here whose name differs from its target.
    /// </summary>
    public void RehearseModal<T>(Action<T>? use = null)
        where T : Modal => Modals.Rehearse(use);

    /// <summary>
    /// Leaving out the second argument asks for an error report if the modal is not shown; pass
    /// false where it may already be closed.
    /// </summary>
    public void CloseModal(Modal modal, bool reportErrorIfModalNotShown = true) => Modals.CloseModal(modal, reportErrorIfModalNotShown);

    public bool IsModalOpen() => Modals.IsModalOpen();

    public Modal? GetTopModal(bool includeSystem, IEnumerable<string>? modalsToExclude = null) =>
        Modals.GetTopModal(includeSystem, modalsToExclude);

    public void ShowNetworkErrorModal(bool showChangeServer = false) => Modals.ShowNetworkErrorModal(showChangeServer);

    public void AddFadeoutCanvasToPool(int count) => Modals.AddFadeoutCanvasToPool(count);

    public UiCanvas? GetFadeoutFromPool() => Modals.GetFadeoutFromPool();

    // SceneStack
    public string PeekSceneStack() => SceneStack.PeekSceneStack();

    public string GetSceneStackString() => SceneStack.GetSceneStackString();

    /// <summary>
    /// Only changes the stack. StartInit pairs it with a load of its own, and a caller who pushes a
    /// path must likewise see to the loading.
    /// </summary>
    public void PushSceneStack(string scenePath) => SceneStack.PushSceneStack(scenePath);

    public void PopSceneStack() => SceneStack.PopSceneStack();

    public void PopSceneStackAndLoad() => SceneStack.PopSceneStackAndLoad();

    // SceneLoader
    public static string GetCurrentScenes() => SceneLoader.GetCurrentScenes();

    public bool IsLoadingScene() => SceneLoader.IsLoadingScene();

    public void LoadScene(string scenePath, bool viewMode) => SceneLoader.LoadScene(scenePath, viewMode);

    public void LoadScene(string scenePath, LoadingScreen.StartArgs? loadingScreenArgs, bool viewMode) =>
        SceneLoader.LoadScene(scenePath, loadingScreenArgs, viewMode);

    /// <summary>
    /// The handle is passed by ref, so the loader can use the one the caller kept, for example from
    /// PreloadScene, and can put another in its place.
    /// </summary>
    public void LoadScene(string scenePath, LoadingScreen.StartArgs? loadingScreenArgs, ref SceneHandle? sceneLoader, bool viewMode) =>
        SceneLoader.LoadScene(scenePath, loadingScreenArgs, ref sceneLoader, viewMode);

    public void LoadLevelScene(LoadingScreen.StartArgs? loadingScreenArgs, bool viewMode) =>
        SceneLoader.LoadLevelScene(loadingScreenArgs, viewMode);

    public void LoadMainMenuScene() => SceneLoader.LoadMainMenuScene();

    public void PreloadMainMenuScene() => SceneLoader.PreloadMainMenuScene();

    public void PreloadScene(string scenePath, ref SceneHandle? sceneLoader) => SceneLoader.PreloadScene(scenePath, ref sceneLoader);

    /// <summary>
    /// Gives back an enumerator that has to be run as a coroutine; calling it alone is not enough.
    /// The callback must accept a null scene.
    /// </summary>
    public IEnumerator LoadSceneAsync(string scenePath, Action<Scene?> callback) => SceneLoader.LoadSceneAsync(scenePath, callback);

    public bool ShouldShowHint(string scenePath) => SceneLoader.ShouldShowHint(scenePath);

    public void UnloadAllScenes() => SceneLoader.UnloadAllScenes();

    public void UnloadOldScenes(string sceneToKeep) => SceneLoader.UnloadOldScenes(sceneToKeep);

    // PlatformSignIn
    public IGameService GameServices => SignIn.GameServices;
    public bool IsGameServicesReady => SignIn.IsGameServicesReady;

    /// <summary>
    /// OnStart calls this only for a root that starts the game, so a scene opened on its own does
    /// not get a sign-in from there.
    /// </summary>
    public void InitGameService() => SignIn.InitGameService();

    public void InitGuestGameService(string playerId, string displayName) => SignIn.InitGuestGameService(playerId, displayName);

    public bool MaybeOpenServerSelectionModal() => SignIn.MaybeOpenServerSelectionModal();

    // SpriteCache
    public static void SetSprite(UiImage image, Sprite? sprite) => SpriteCache.SetSprite(image, sprite);

    public void LoadSpriteFromAddress(UiImage image, string id, Action? completed = null, bool releaseAfterLoad = false) =>
        SpriteCache.LoadSpriteFromAddress(image, id, completed, releaseAfterLoad);

    public void LoadSpriteFromAddress(SpriteDrawer spriteRenderer, string id, Action? completed = null, bool releaseAfterLoad = false) =>
        SpriteCache.LoadSpriteFromAddress(spriteRenderer, id, completed, releaseAfterLoad);

    /// <summary>
    /// Unlike the overloads that fill an image, this one hands the sprite to the callback, which
    /// must expect null.
    /// </summary>
    public void LoadSprite(string id, Action<Sprite?>? onSpriteLoaded, bool releaseAfterLoad = false) =>
        SpriteCache.LoadSprite(id, onSpriteLoaded, releaseAfterLoad);

    public void LoadSplitAlphaImageFromAddress(UiImage image, string imageName, Action<bool>? onResult) =>
        SpriteCache.LoadSplitAlphaImageFromAddress(image, imageName, onResult);

    /// <summary>
    /// Public and shaped like the handler of Scenes.ActiveChanged, so that it can be hooked to that
    /// event directly.
    /// </summary>
    public void OnChangedActiveScene_SpriteLoader(Scene current, Scene next) =>
        SpriteCache.OnChangedActiveScene_SpriteLoader(current, next);

    public void ReleaseAssets() => SpriteCache.ReleaseAssets();
}
