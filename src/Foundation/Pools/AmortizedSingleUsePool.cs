using System.Text;

/// <summary>Creates objects ahead of need, at most one a frame, and hands each out once. The subclass creates them.</summary>
public abstract class AmortizedSingleUsePool<T, TU, TPrototype>
    where T : notnull
{
    public struct PoolStats
    {
        public int TotalUsed;
        public int TotalCreated;

        /// <summary>How often an object had to be created on demand.</summary>
        public int TotalStarved;
        public int CurrentPoolSize;
    }

    protected sealed class Pool(T type, TPrototype prototype, int runtimePoolSizeTarget, int room)
    {
        public readonly Stack<TU> PreCreatedObjects = new(room);
        public readonly TPrototype Prototype = prototype;
        public readonly T Type = type;
        public readonly int RuntimePoolSizeTarget = runtimePoolSizeTarget;
        public PoolStats PoolStats;
    }

    public static readonly PoolStats Empty;

    private readonly Dictionary<T, Pool> _typedPool = new(10);

    /// <summary>Adds a key and creates its first objects at once; false if the key already exists.</summary>
    public bool ConfigurePoolType(T type, TPrototype prototype, int initialPoolSize, int runtimePoolSizeTarget)
    {
        if (_typedPool.ContainsKey(type))
            return false;
        _typedPool.Add(type, new Pool(type, prototype, runtimePoolSizeTarget, Math.Max(initialPoolSize, runtimePoolSizeTarget)));
        EnsurePoolSize(type, initialPoolSize);
        return true;
    }

    public TU Get(T type)
    {
        if (!_typedPool.TryGetValue(type, out var pool))
            return CreateOneOutOfPool(type);
        if (pool.PreCreatedObjects.Count == 0)
        {
            pool.PoolStats.TotalStarved++;
            AddOneToPool(pool);
        }
        pool.PoolStats.TotalUsed++;
        var taken = pool.PreCreatedObjects.Pop();
        pool.PoolStats.CurrentPoolSize = pool.PreCreatedObjects.Count;
        PreparePooledObject(taken);
        return taken;
    }

    /// <summary>Creates one object for the first key that is below its target count.</summary>
    public void Update()
    {
        foreach (var pool in _typedPool.Values)
        {
            if (pool.PreCreatedObjects.Count >= pool.RuntimePoolSizeTarget)
                continue;
            AddOneToPool(pool);
            return;
        }
    }

    /// <summary>Creates all missing objects at once.</summary>
    public void EnsurePoolSize(T type, int count)
    {
        if (!_typedPool.TryGetValue(type, out var pool))
            return;
        for (var missing = count - pool.PreCreatedObjects.Count; missing > 0; missing--)
            AddOneToPool(pool);
    }

    public int GetTotalPreCreatedCount()
    {
        var total = 0;
        foreach (var pool in _typedPool.Values)
            total += pool.PreCreatedObjects.Count;
        return total;
    }

    public PoolStats GetPoolStats(T type) => _typedPool.TryGetValue(type, out var pool) ? pool.PoolStats : Empty;

    public string GetDebugStats(T type)
    {
        if (!_typedPool.TryGetValue(type, out var pool))
            return "";
        var stats = pool.PoolStats;
        return $"Synced object pool {type}: [Used: {stats.TotalUsed}] [Created: {stats.TotalCreated}] "
            + $"[Starved: {stats.TotalStarved}] [Buffer: {pool.RuntimePoolSizeTarget}]";
    }

    /// <summary>A line for each key.</summary>
    public string GetDebugStats()
    {
        var text = new StringBuilder(512);
        foreach (var type in _typedPool.Keys)
            text.AppendLine(GetDebugStats(type));
        return text.ToString();
    }

    /// <summary>A ready object of a key that has no pool.</summary>
    protected abstract TU CreateOneOutOfPool(T type);

    /// <summary>A new object in the state in which it waits.</summary>
    protected abstract TU CreateOneFromPool(Pool pool);

    /// <summary>Prepares a pooled object for its user.</summary>
    protected abstract void PreparePooledObject(TU obj);

    protected TU AddOneToPool(Pool pool)
    {
        pool.PoolStats.TotalCreated++;
        var made = CreateOneFromPool(pool);
        pool.PreCreatedObjects.Push(made);
        pool.PoolStats.CurrentPoolSize = pool.PreCreatedObjects.Count;
        return made;
    }
}
