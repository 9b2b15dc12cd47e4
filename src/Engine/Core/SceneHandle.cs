namespace Brightoak.Engine;

/// <summary>A scene that is loading. Its progress stays at 0.9 until it may become active.</summary>
public sealed class SceneHandle : Handle
{
    private bool _mayActivate,
        _loaded;

    internal SceneHandle(string address, bool single, bool activate, int priority)
    {
        Address = address;
        IsSingle = single;
        _mayActivate = activate;
        Priority = priority;
    }

    public string Address { get; }

    /// <summary>The scene, once it is loaded.</summary>
    public Scene? Scene { get; private set; }
    public override float Progress =>
        Done ? 1
        : _loaded ? 0.9f
        : 0;

    internal bool IsSingle { get; }
    internal int Priority { get; }
    internal bool IsReady => _loaded && _mayActivate && !Done;

    /// <summary>Allows the scene to take its place.</summary>
    public void Activate() => _mayActivate = true;

    protected override bool Advance(bool wait)
    {
        _mayActivate |= wait;
        if (!_loaded)
        {
            _loaded = true;
            if (!wait)
                return true;
        }
        if (!_mayActivate || !wait && !Scenes.IsNext(this))
            return false;
        try
        {
            Scene = Scenes.Activate(this);
            Finish();
        }
        catch (Exception exception)
        {
            EngineLog.Write(exception);
            Finish(exception);
        }
        return true;
    }
}
