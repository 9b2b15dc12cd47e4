namespace Brightoak;

/// <summary>The cameras that all scenes share.</summary>
internal sealed class AppCameras(Init init) : InitPart(init)
{
    private const int DragThresholdsPerScreen = 25;

    private Camera _camera = null!;
    private Camera _uiCamera = null!;
    private Camera _uiParticleCamera = null!;
    private Camera _uiModalCamera = null!;
    private Camera _uiModalParticleCamera = null!;
    private Camera[] _uiCameras = [];
    private int _screenHeight;

    public static Rect SafeArea => Screen.SafeArea;

    public Camera MainCamera => _camera;
    public Camera UICamera => _uiCamera;
    public Camera UIModalCamera => _uiModalCamera;

    /// <summary>Shows what lies over all modals.</summary>
    public Camera UIModalParticleCamera => _uiModalParticleCamera;

    public void ResetCamera()
    {
        _camera.Transform.LocalPosition = new Vec3(0, 0, -1000);
        _camera.Transform.LocalRotation = Rotation.None;
        _camera.Transform.LocalScale = Vec3.One;
        _camera.OrthoSize = 512;
        _camera.Near = 0.3f;
        _camera.Far = 2000;
        foreach (var camera in _uiCameras.Append(_camera))
            camera.Viewport = new Rect(0, 0, 1, 1);
    }

    /// <summary>Gives the UI camera to each canvas at the root of the scene that has no camera yet.</summary>
    public void SetupCanvasCameras(Scene? scene)
    {
        if (!Exists(scene))
        {
            Log.Init.Error("Init.SetupCanvasCameras got an invalid scene. No canvas cameras setup.");
            return;
        }
        foreach (var root in scene.Roots)
        {
            if (root.Get<UiCanvas>() is { Camera: null } canvas)
                canvas.Camera = _uiCamera;
        }
    }

    public void SetMainCamera(Camera camera) => _camera = camera;

    public void CreateCameras()
    {
        _uiCamera = CreateCamera("UI Camera", "UI", 0);
        _uiParticleCamera = CreateCamera("UI Particle Camera", "UI Particles", 1);
        _uiModalCamera = CreateCamera("UI Modal Camera", "UI Modal", 2);
        _uiModalParticleCamera = CreateCamera("UI Modal Particle Camera", "UI Modal Particles", 3);
        _uiCameras = [_uiCamera, _uiParticleCamera, _uiModalCamera, _uiModalParticleCamera];
        UpdateCameras();

        // The Init scene's own canvases cover the scene's UI and its particles.
        foreach (var canvas in _init.OverlayCanvases)
            canvas.Camera = _uiModalCamera;
    }

    private Camera CreateCamera(string cameraName, string layerName, float depth)
    {
        var camera = New(cameraName, _init.Transform).Add<Camera>();
        camera.LayerMask = Layers.Mask(Layers.Find(layerName));
        camera.Depth = depth;
        return camera;
    }

    /// <summary>Keeps one unit of the UI cameras at one pixel, with the origin at the lower left corner.</summary>
    public void UpdateCameras()
    {
        foreach (var camera in _uiCameras)
        {
            camera.OrthoSize = camera.PixelHeight / 2f;
            var center = new Vec3(camera.PixelWidth / 2f, camera.PixelHeight / 2f, camera.Transform.LocalPosition.z);
            if (camera.Transform.LocalPosition != center)
                camera.Transform.LocalPosition = center;
        }
        if (_screenHeight == Screen.Height)
            return;
        _screenHeight = Screen.Height;
        Ui.DragThreshold = _screenHeight / DragThresholdsPerScreen;
    }
}
