/*
 * Makes the objects behind replicated characters, magic and the like from their templates. The
 * base class decides when to stock up and when to hand out, and calls the overrides here to create
 * an object in or out of the pool and to ready a stored one. Kinds have to be configured before
 * they are stocked.
 */
using Type = SyncedObjectTypes.Type;

/// <summary>Creates the scene objects of replicated objects, the common kinds ahead of need.</summary>
public sealed class SyncedObjectPool(Transform defaultParent, SyncedObjectTypes syncedObjectTypes, bool isServer)
    : AmortizedSingleUsePool<Type, NetworkBehaviour, Template>
{
    private readonly SyncedObjectTypes _syncedObjectTypes = syncedObjectTypes;
    private readonly bool _isServer = isServer;
    private readonly Transform _defaultParent = defaultParent;
    private readonly Dictionary<Type, Transform> _parent = new(10);

    /// <summary>
    /// Characters on the server use a template of their own. A missing template throws here and not
    /// later at the instantiation.
    /// </summary>
    public Template GetTemplate(Type type) =>
        (_isServer && type == Type.Character ? _syncedObjectTypes.CharacterServerGoTemplate : _syncedObjectTypes.GetTemplate(type))
        ?? throw new InvalidOperationException($"The kind {type} of replicated object has no template");

    /// <summary>Keeps objects of a kind in store, below the given parent.</summary>
    public void ConfigurePoolType(Type type, Transform parent, int initialPoolSize, int runtimePoolSizeTarget)
    {
        // The first parent given for a kind stays, even if the kind is configured again.
        _parent.TryAdd(type, parent);
        if (!ConfigurePoolType(type, GetTemplate(type), initialPoolSize, runtimePoolSizeTarget))
            Log.Level.Error($"Object type {type} configured multiple times");
    }

    /// <summary>
    /// The object is for immediate use, so it is not deactivated.
    /// </summary>
    protected override NetworkBehaviour CreateOneOutOfPool(Type type) => Make(GetTemplate(type), _defaultParent);

    protected override NetworkBehaviour CreateOneFromPool(Pool pool)
    {
        var made = Make(pool.Prototype, _parent.GetValueOrDefault(pool.Type, _defaultParent));
        // Stored objects stay inactive until PreparePooledObject switches them on.
        made.Object.SetActive(false);
        return made;
    }

    protected override void PreparePooledObject(NetworkBehaviour go) => go.Object.SetActive(true);

    private static NetworkBehaviour Make(Template template, Transform parent) =>
        Instantiate(template, parent).Get<NetworkBehaviour>()
        ?? throw new InvalidOperationException($"The template {template.Name} makes no replicated object");
}
