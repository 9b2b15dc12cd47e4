namespace Morrowen.Utils.Runtime.Services;

/// <summary>
/// Holds one service and notifies the services that depend on it when its readiness changes. A service that replaces another
/// takes over its readiness; only <see cref="DestroyService"/> ends that.
/// </summary>
public abstract class ServiceRef<T> : IServiceRef
    where T : ServiceBase
{
    private T? _service;
    private (IServiceRef? Definition, bool Ready)[]? _dependencies;
    private readonly List<IServiceRef> _upstreamDependents = new(4);
    private bool _isReady;

    public Type ServiceType => typeof(T);
    public (IServiceRef? Definition, bool Ready)[]? Dependencies => _dependencies;

    public static implicit operator T?(ServiceRef<T> definition) => definition.Get();

    public bool IsRefValid() => _service is not null;

    public bool IsReady() => IsRefValid() && _isReady;

    public ServiceBase? GetService() => _service;

    public T? Get() => _service;

    public void AddUpstreamDep(IServiceRef service) => _upstreamDependents.Add(service);

    public void SignalReady()
    {
        EngineLog.Write(LogLevel.Log, $"Service {typeof(T).FullName} reporting ready");
        _isReady = true;
        for (var i = 0; i < _upstreamDependents.Count; i++)
            _upstreamDependents[i].OnDependencyReady(this);
    }

    public void OnDependencyReady(IServiceRef serviceRef)
    {
        var at = Array.FindIndex(_dependencies ?? [], pair => pair.Definition == serviceRef);
        if (at < 0)
            throw new InvalidServiceDependencyChain(this, serviceRef);
        RefreshDependency(at);
    }

    /// <summary>Ends the service and notifies its dependants that it is no longer ready.</summary>
    public void DestroyService()
    {
        var wasReady = IsReady();
        for (var i = 0; i < _upstreamDependents.Count; i++)
            _upstreamDependents[i].GetService()?.SetDependencyInternal(this, wasReady, false);
        _upstreamDependents.Clear();

        if (_service is not null)
        {
            _service.OnDestroyService();
            _service.SetSelfRef(null);
            _service = null;
        }
        _isReady = false;
        if (_dependencies is not null)
            Array.Clear(_dependencies);
    }

    /// <summary>Installs the service. Earlier dependents of this slot are dropped, since dependencies are installed first.</summary>
    protected void BaseInitService(T service, params ReadOnlySpan<IServiceRef> dependencies)
    {
        EngineLog.Write(LogLevel.Log, $"Init service {typeof(T).FullName}");
        _service = service;
        service.SetSelfRef(this);
        _upstreamDependents.Clear();

        if (_dependencies?.Length != dependencies.Length)
            _dependencies = new (IServiceRef?, bool)[dependencies.Length];
        for (var i = 0; i < dependencies.Length; i++)
        {
            dependencies[i].AddUpstreamDep(this);
            _dependencies[i] = (dependencies[i], false);
        }
        CheckAllDependencies(this, [], []);
    }

    /// <summary>Tells the service which of its dependencies were ready before it came.</summary>
    protected void BasePostInitService()
    {
        for (var i = 0; i < _dependencies!.Length; i++)
            RefreshDependency(i);
    }

    private void RefreshDependency(int at)
    {
        var (dependency, wasReady) = _dependencies![at];
        if (dependency is null)
            return;
        var isReady = dependency.IsReady();
        _dependencies[at].Ready = isReady;
        if (isReady != wasReady)
            _service?.SetDependencyInternal(dependency, wasReady, isReady);
    }

    /// <summary>Rejects a dependency cycle. Two paths to the same dependency are not a cycle.</summary>
    private static void CheckAllDependencies(IServiceRef at, List<IServiceRef> path, HashSet<IServiceRef> sound)
    {
        if (!at.IsRefValid() || sound.Contains(at))
            return;
        path.Add(at);
        foreach (var (dependency, _) in at.Dependencies ?? [])
        {
            if (dependency is null)
                continue;
            if (path.Contains(dependency))
                throw new CyclicServiceDependencyException(at, dependency);
            CheckAllDependencies(dependency, path, sound);
        }
        path.RemoveAt(path.Count - 1);
        sound.Add(at);
    }
}
