namespace Effects;

/// <summary>Finding parts of the effect, each kind of search only once.</summary>
public partial class RootVfx
{
    private readonly Dictionary<string, ScriptedVfx> _fetchableVfx = [];
    private readonly Dictionary<Type, object?> _cachedComponents = [];
    private readonly Dictionary<Type, object> _cachedChildrenComponents = [];
    private bool _cachedChildrenComponentsDirty = true;

    /// <summary>The part with the name; known from the first play on.</summary>
    public ScriptedVfx? FetchVfx(string fetchId)
    {
        if (_fetchableVfx.TryGetValue(fetchId, out var part))
            return part;
        Log.EffectPool.Warning($"Couldn't find fetchable VFX with id {fetchId}");
        return null;
    }

    public ParticleSystemVfx? FetchParticleSystemVfx(string fetchId)
    {
        if (FetchVfx(fetchId) is not { } part)
            return null;
        if (part is not ParticleSystemVfx)
            Log.EffectPool.Warning($"Unable to cast {fetchId} to ParticleSystemVfx");
        return part as ParticleSystemVfx;
    }

    /// <summary>The root object's component of the type.</summary>
    public T? GetComponentCached<T>()
        where T : class
    {
        if (!_cachedComponents.TryGetValue(typeof(T), out var found))
            _cachedComponents[typeof(T)] = found = Get<T>();
        return (T?)found;
    }

    public T? GetFirstComponentInChildrenCached<T>()
        where T : class => InChildren<T>() is [var first, ..] ? first : null;

    public IEnumerable<T> CachedComponentsInChildren<T>()
        where T : class
    {
        foreach (var component in InChildren<T>())
            yield return component;
    }

    /// <summary>Lets the next search look at the objects again.</summary>
    public void MarkCachedChildComponentsDirty() => _cachedChildrenComponentsDirty = true;

    private List<T> InChildren<T>()
        where T : class
    {
        if (_cachedChildrenComponentsDirty)
        {
            // New objects may hold components of any type.
            _cachedChildrenComponents.Clear();
            _cachedChildrenComponentsDirty = false;
        }
        if (_cachedChildrenComponents.TryGetValue(typeof(T), out var known))
            return (List<T>)known;
        var found = new List<T>();
        CollectActive(Object, found);
        _cachedChildrenComponents[typeof(T)] = found;
        return found;
    }

    /// <summary>The root itself may be inactive: effects are set up while they still wait in their pool.</summary>
    private static void CollectActive<T>(SceneObject parent, List<T> into)
        where T : class
    {
        parent.GetAll(into);
        for (var i = 0; i < parent.Transform.ChildCount; i++)
        {
            if (parent.Transform.Child(i).Object is { ActiveSelf: true } child)
                CollectActive(child, into);
        }
    }

    private void MakeFetchable(ScriptedVfx part)
    {
        if (!_fetchableVfx.TryAdd(part.FetchId, part) && _fetchableVfx[part.FetchId] != part)
            Log.EffectPool.Warning($"Duplicate Vfx Fetch Id {part.FetchId}");
    }
}
