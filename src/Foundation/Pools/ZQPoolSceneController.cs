namespace Brightoak.ZelPooling;

/// <summary>Requests pools that only its scene needs; their instances become its children.</summary>
public sealed class ZQPoolSceneController : Component
{
    private bool _preloadStared,
        _preloadNeeded;

    public string[] PreloadedPoolIds { private get; set; } = [];

    protected override void OnWake()
    {
        Scenes.ActiveChanged += OnActiveSceneChanged;
        // A scene loaded as the only one is active before its objects are built.
        _preloadNeeded = Object.Scene == Scenes.Active;
    }

    protected override void OnUpdate()
    {
        if (!_preloadNeeded || ZQPoolManager.Instance is not { } manager)
            return;
        PreloadPoolsForScene(manager);
        _preloadNeeded = false;
    }

    protected override void OnDestroyed() => Scenes.ActiveChanged -= OnActiveSceneChanged;

    private void OnActiveSceneChanged(Scene current, Scene next) => _preloadNeeded = true;

    private void PreloadPoolsForScene(ZQPoolManager manager)
    {
        if (_preloadStared)
            return;
        _preloadStared = true;
        foreach (var id in PreloadedPoolIds)
            manager.RequestPreload(id, Transform);
    }
}
