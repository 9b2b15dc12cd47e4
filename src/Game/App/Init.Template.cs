/*
 * Builds the objects that the root carries with it: main camera, splash, loading screen, spinner
 * and template spawner, all under the root's transform. Build must run before OnWake, which gives
 * the splash its camera and spawns the listed templates.
 */
using Brightoak;
using Brightoak.Platform;
using Brightoak.UI;

public sealed partial class Init
{
    private bool _startsGame;
    private UiCanvas[] _overlayCanvases = [];

    /// <summary>Creates the camera that shows the world and clears the screen.</summary>
    public static Camera MakeMainCamera(Transform? parent = null)
    {
        var camera = New("Main Camera", parent).Add<Camera>();
        camera.IsMain = true;
        camera.Depth = -1;
        camera.Clear = Theme.Ink;
        // The camera shows these four layers only; an object on another layer needs another
        // camera.
        camera.LayerMask = Layers.Mask(Layers.Default, Layers.Tiled, Layers.TiledEffects, Layers.Effects);
        return camera;
    }

    internal void Build(bool startsGame)
    {
        _startsGame = startsGame;
        _camera = MakeMainCamera(Transform);
        _characterAssets = InitScene.LoadCharacterAssets?.Invoke();

        var splash = NewUi("Splash", Transform).Rect;
        splash.MakeCanvas().SortingOrder = 1;
        if (startsGame)
            splash.Background(SplashAddress).CoveringScreen();
        _preStartSplashScreen = splash.Object;

        _loadingScreen = NewUi(nameof(LoadingScreen), Transform).Add<LoadingScreen>();
        _loadingScreen.Build(_loadingScreen.Object.Rect);
        _busySpinner = BusySpinner.Create(Transform, null);
        // Both canvases come from objects made just above, so this line must stay after them.
        _overlayCanvases = [_loadingScreen.Get<UiCanvas>()!, _busySpinner.Get<UiCanvas>()!];

        _templateSpawner = New("Template Spawner", Transform).Add<InitTemplateSpawner>();
        var desk = new Template("Support Desk", static root => root.Add<LocalSupportDesk>());
        // Only the wrapper is listed for spawning. It receives the desk as a template and not as a
        // finished object.
        _templateSpawner.TemplatesToSpawn.Add(
            new Template(nameof(SupportDeskWrapper), root => root.Add<SupportDeskWrapper>().Template = desk)
        );
    }
}
