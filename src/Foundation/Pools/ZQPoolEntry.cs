namespace Brightoak.ZelPooling;

/// <summary>One pool: its definition, its template and its idle instances.</summary>
public sealed class ZQPoolEntry
{
    public enum EInstantiateType
    {
        /// <summary>Instances are handed out and returned.</summary>
        Pooling = 0,

        /// <summary>All users get the same instance, which stays in the pool.</summary>
        Singleton = 1,
    }

    public enum EPreloadType
    {
        Manual = 0,

        /// <summary>Filled again after each change of the active scene.</summary>
        OnStart = 1,
    }

    public enum EPersistType
    {
        Global = 0,

        /// <summary>Emptied when the active scene changes.</summary>
        Scene = 1,
    }

    private readonly Stack<SceneObject> _inactiveObjects = new();
    private Action<ZQPoolEntry, SceneObject?>? _actionOnPreload;
    private Handle<Template>? _loading;
    private Template? _asset;
    private Transform? _poolRoot;

    public string Id { get; set; } = "";

    /// <summary>The address of the template.</summary>
    public string AssetReference { get; init; } = "";
    public EInstantiateType InstantiateType { get; init; }
    public EPreloadType PreloadedType { get; init; }

    /// <summary>How many instances the first fill and each extension create.</summary>
    public int PreloadedPoolSize { get; init; } = 10;

    /// <summary>The maximum number of instances; 0 or less sets no limit.</summary>
    public int MaxPoolSize { get; init; } = -1;
    public EPersistType PersistType { get; init; }

    public int CountAll { get; private set; }
    public int CountInactive => _inactiveObjects.Count;
    public int CountActive => CountAll - CountInactive;

    public int LoadAssetStartedFrame { get; private set; }

    /// <summary>-1 while the template loads, 0 before it ever did.</summary>
    public int LoadAssetCompletedFrame { get; private set; }

    public bool IsPreloadOnStart => PreloadedType == EPreloadType.OnStart;
    public bool IsAssetPreloaded => Exists(_asset);
    public bool WaitingToLoadAsset => LoadAssetCompletedFrame < 0;

    /// <summary>Keeps the statistics and provides the pool's root.</summary>
    internal ZQPoolManager Manager { private get; set; } = null!;

    internal string NotReadyText =>
        WaitingToLoadAsset
            ? $"ZelPooling :: Tried rent object ({Id}) which is in loading asset state!"
            : $"ZelPooling :: Tried rent object ({Id}) which doesnt have preloaded object. "
                + "Please use ZQPoolManager.RequestPreload() to initialize this entry!";

    /// <summary>Called with each new instance, and with null if a load ends without any.</summary>
    public void SetPreloadCallback(Action<ZQPoolEntry, SceneObject?> callback) => _actionOnPreload = callback;

    public void RequestPreload(Transform? rootParent, int minCount)
    {
        EnsureRoot(rootParent);
        Preload(Math.Max(PreloadedPoolSize, minCount), false);
    }

    public void Preload(int count, bool poolExtension)
    {
        if (IsAssetPreloaded)
        {
            InstantiateAsset(count, poolExtension);
            return;
        }
        if (WaitingToLoadAsset)
            return;

        LoadAssetCompletedFrame = -1;
        LoadAssetStartedFrame = Clock.Frame;
        _loading = Assets.Load<Template>(AssetReference);
        _loading.Completed += handle => OnLoaded(handle, count, poolExtension);
    }

    public void InstantiateAsset(int count, bool poolExtension)
    {
        if (MaxPoolSize > 0 && CountAll + count > MaxPoolSize)
        {
            EngineLog.Write(LogLevel.Warning, $"ZelPooling :: Object ({Id}) reached max size of pool!");
            count = MaxPoolSize - CountAll;
        }
        count -= CountInactive;
        if (count < 1)
            return;

        CountAll += count;
        Manager.Stats.OnAssetLoaded(Id, count);
        if (poolExtension)
            Manager.Stats.OnAssetPoolExtended(Id, count);

        var root = EnsureRoot(null);
        for (var i = 0; i < count; i++)
        {
            var copy = Instantiate(_asset!, root);
            copy.SetActive(false);
            _inactiveObjects.Push(copy);
            _actionOnPreload?.Invoke(this, copy);
        }
    }

    /// <summary>Returns an inactive instance; null if the pool has reached its limit.</summary>
    public SceneObject? Get()
    {
        DropDestroyed();
        if (InstantiateType == EInstantiateType.Singleton)
            return _inactiveObjects.TryPeek(out var only) ? only : null;

        if (_inactiveObjects.Count == 0)
        {
            if (!IsAssetPreloaded)
            {
                EngineLog.Write(LogLevel.Error, NotReadyText);
                return null;
            }
            Preload(PreloadedPoolSize, true);
        }
        Manager.Stats.OnGetPooledAsset(Id, CountActive + 1);
        return _inactiveObjects.TryPop(out var copy) ? copy : null;
    }

    public void Release(SceneObject? obj)
    {
        if (!Exists(obj))
            return;
        obj.SetActive(false);
        obj.Transform.SetParent(EnsureRoot(null));
        // An instance that was in the pool twice would be handed to two users.
        if (!_inactiveObjects.Contains(obj))
            _inactiveObjects.Push(obj);
        else if (InstantiateType == EInstantiateType.Pooling)
            EngineLog.Write(LogLevel.Warning, $"ZelPooling :: Object ({Id}) was released twice!");
    }

    /// <summary>Empties a pool of the old scene, whose instances were destroyed with it, and releases its template.</summary>
    public void OnSceneChanged()
    {
        if (PersistType != EPersistType.Scene)
            return;
        _inactiveObjects.Clear();
        CountAll = 0;
        // The old scene may still be there for some frames.
        _poolRoot = null;
        if (!IsAssetPreloaded)
            return;
        _asset = null;
        _loading?.Release();
    }

    internal ZQPoolEntry CopyDefinition() =>
        new()
        {
            Id = Id,
            AssetReference = AssetReference,
            InstantiateType = InstantiateType,
            PreloadedType = PreloadedType,
            PreloadedPoolSize = PreloadedPoolSize,
            MaxPoolSize = MaxPoolSize,
            PersistType = PersistType,
        };

    private void OnLoaded(Handle<Template> handle, int count, bool poolExtension)
    {
        var before = CountAll;
        try
        {
            if (handle.Status == Status.Succeeded)
            {
                _asset = handle.Result;
                InstantiateAsset(count, poolExtension);
            }
            else
            {
                EngineLog.Write(LogLevel.Warning, $"ZelPooling :: Failed to load {Id}: {handle.Error}");
                handle.Release();
            }
        }
        finally
        {
            if (CountAll == before)
                _actionOnPreload?.Invoke(this, null);
            LoadAssetCompletedFrame = Clock.Frame;
        }
    }

    /// <summary>The parent of the idle instances. It is destroyed with its scene and recreated in the next.</summary>
    private Transform EnsureRoot(Transform? parent)
    {
        if (Exists(_poolRoot))
            return _poolRoot;
        _poolRoot = New(Id, parent ?? Manager.RootFor(this)).Transform;
        _poolRoot.LocalPosition = Vec3.Zero;
        return _poolRoot;
    }

    /// <summary>Instances may have been destroyed with a root that the pool doesn't own.</summary>
    private void DropDestroyed()
    {
        while (_inactiveObjects.TryPeek(out var top) && !Exists(top))
        {
            _inactiveObjects.Pop();
            CountAll--;
        }
    }
}
