namespace Brightoak.ZelPooling;

/// <summary>
/// Keeps ready-made instances of templates, so that showing one needs neither loading nor building. Pools of a scene are emptied when the
/// active scene changes, and refilled if they are configured to be.
/// </summary>
public sealed class ZQPoolManager : Component
{
    public delegate void ExceptionHandleDelegate(ZQPoolException exception);

    private static ZQPoolManager? s_instance;

    private readonly Dictionary<int, string> _entriesByType = [];
    private readonly List<ZQPoolEntry> _entriesInPreloading = [];
    private Transform? _globalPoolTransform,
        _scenePoolTransform;

    /// <summary>Raised for objects requested too early, if the collection asks for that.</summary>
    public static event ExceptionHandleDelegate? ExceptionHandleEvent;

    public static ZQPoolManager? Instance => Exists(s_instance) ? s_instance : s_instance = FindFirst<ZQPoolManager>();

    /// <summary>The pools; set by the builder of the manager's object. The manager works on a copy of its own.</summary>
    public ZQPoolEntryCollection PoolEntryCollection { private get; set; } = new();

    public ZQPoolStats Stats { get; } = new();

    /// <summary>Whether each requested pool has its first instance or will not get one.</summary>
    public bool IsPreloadingDone => _entriesInPreloading.Count == 0;

    public static void Preload(string id, Transform? root = null, int minCount = -1) => Instance?.RequestPreload(id, root, minCount);

    /// <summary>Returns an inactive object of the pool, or null. The caller activates it.</summary>
    public static SceneObject? Get(string id) => Instance?.GetObject(id);

    public static T? Get<T>(string id)
        where T : class => Instance?.GetObject<T>(id);

    public static void Release(SceneObject? obj) => Instance?.ReleaseObject(obj);

    public void RequestPreload(string id, Transform? root = null, int minCount = -1)
    {
        if (PoolEntryCollection.GetEntryById(id) is { } entry)
            RequestPreload(entry, root, minCount);
    }

    /// <summary>
    /// Loads the template and creates at least the configured number of instances. A pool that has its template stays as it is.
    /// </summary>
    public void RequestPreload(ZQPoolEntry entry, Transform? root = null, int minCount = -1)
    {
        if (entry.IsAssetPreloaded || entry.WaitingToLoadAsset)
            return;
        _entriesInPreloading.Add(entry);
        entry.RequestPreload(entry.PersistType == ZQPoolEntry.EPersistType.Global ? null : root, minCount);
    }

    /// <summary>Something for a routine to wait for until all requested pools are ready.</summary>
    public ZelPoolCYInstruction.WaitForPreloadCompletion WaitForPreloadCompletion() => new();

    public bool HasPooling(string id) => PoolEntryCollection.HasEntry(id);

    public SceneObject? GetObject(string id)
    {
        if (PoolEntryCollection.GetEntryById(id) is not { } entry)
            return null;
        if (entry.IsAssetPreloaded)
            return entry.Get();
        HandleException(new ZQPoolException(entry.NotReadyText, entry));
        return null;
    }

    public T? GetObject<T>(string id)
        where T : class => GetObject(id)?.Get<T>();

    /// <summary>Returns an object to its pool. An object that came from no pool is an error.</summary>
    public void ReleaseObject(SceneObject? obj)
    {
        if (Exists(obj))
            PoolEntryCollection.GetEntryById(_entriesByType[obj.Id])?.Release(obj);
    }

    public void HandleException(ZQPoolException exception)
    {
        if (PoolEntryCollection.ExceptionHandle == ZQPoolEntryCollection.EExceptionHandleType.ThrowingException)
            throw exception;
        ExceptionHandleEvent?.Invoke(exception);
    }

    public List<ZQPoolEntry> DevGetPoolEntryCollection() => PoolEntryCollection.Entries;

    public void DevReset()
    {
        _entriesInPreloading.Clear();
        Stats.Reset();
        foreach (var entry in PoolEntryCollection.Entries)
            entry.OnSceneChanged();
    }

    protected override void OnWake()
    {
        // A component that woke earlier may already have found this instance.
        if (Exists(s_instance) && s_instance != this)
        {
            Destroy(Object);
            return;
        }

        s_instance = this;
        PoolEntryCollection = PoolEntryCollection.Copy();
        KeepAcrossScenes(Object);
        Scenes.ActiveChanged += OnActiveSceneChanged;
        _globalPoolTransform = New("Global Entries", Transform).Transform;
        foreach (var entry in PoolEntryCollection.Entries)
        {
            entry.Manager = this;
            entry.SetPreloadCallback(OnPreloadEntryCallback);
        }
    }

    protected override void OnDestroyed() => Scenes.ActiveChanged -= OnActiveSceneChanged;

    /// <summary>The parent for a pool that was given no root.</summary>
    internal Transform? RootFor(ZQPoolEntry entry)
    {
        var root = entry.PersistType == ZQPoolEntry.EPersistType.Global ? _globalPoolTransform : _scenePoolTransform;
        return Exists(root) ? root : null;
    }

    private void OnActiveSceneChanged(Scene current, Scene next)
    {
        var isStart = next.Name == "Init";
        if (!isStart)
            _scenePoolTransform = New("[ZQPool] Scene Entries").Transform;
        foreach (var entry in PoolEntryCollection.Entries)
        {
            entry.OnSceneChanged();
            if (!isStart && entry.IsPreloadOnStart)
                RequestPreload(entry);
        }
    }

    private void OnPreloadEntryCallback(ZQPoolEntry entry, SceneObject? obj)
    {
        _entriesInPreloading.Remove(entry);
        if (obj is not null)
            _entriesByType[obj.Id] = entry.Id;
    }
}
