using Network;

/// <summary>Points to a replicated object that may not have arrived yet.</summary>
public sealed class NetworkBehaviourRef<T>(INetEndpoint endpoint, SyncedObjectId id)
    where T : class
{
    private readonly SyncedObjectId _id = id;
    private bool _resolved;
    private readonly INetEndpoint _endpoint = endpoint;
    private T? _obj;

    /// <summary>The object once it was found alive; until then it is looked up each time.</summary>
    public T? Get() => _resolved ? _obj : Resolve();

    public T? Resolve()
    {
        _obj = _endpoint.GetSyncedObjectWithId<T>(_id);
        _resolved = Exists(_obj);
        return _obj;
    }
}
