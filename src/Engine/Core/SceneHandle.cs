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

    /// <summary>Allows the scene to become active.</summary>
    public void Activate() => _mayActivate = true;

    /// <summary>Drops the scene unbuilt. The handle fails, unless it is already done.</summary>
    public void Cancel()
    {
        Scenes.Forget(this);
        Finish(new OperationCanceledException($"The load of \"{Address}\" was cancelled"));
    }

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
            // Not logged as an exception, which would be fatal before the handle's owner could say what failed.
            EngineLog.Write(LogLevel.Error, $"Loading \"{Address}\" failed: {exception}");
            Finish(exception);
        }
        return true;
    }
}
