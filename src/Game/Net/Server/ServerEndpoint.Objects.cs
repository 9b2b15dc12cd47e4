using System.Diagnostics.CodeAnalysis;

namespace Network;

/// <summary>The registered objects and the calls made on them.</summary>
public sealed partial class ServerEndpoint
{
    private static SyncedObjectId s_nextNetworkObjectId = (SyncedObjectId)1;

    static ServerEndpoint() => EngineHost.OnReset(static () => s_nextNetworkObjectId = (SyncedObjectId)1);

    /// <summary>Registers an object, owned by the parent's owner. It is sent to the clients with the next tick.</summary>
    public void AddSyncedObject(NetworkBehaviour? parent, NetworkBehaviour go) =>
        AddSyncedObject(Exists(parent) ? parent.ClientId : ClientId.Nobody, go);

    public void AddSyncedObject(ClientId parentId, NetworkBehaviour go)
    {
        var type = go.SyncedType;
        if (type == SyncedObjectTypes.Type.None)
            throw new ArgumentException($"{go.Object.Name} cannot be replicated", nameof(go));
        var id = s_nextNetworkObjectId++;
        go.SetNetworkInfo(this, parentId, id, false);
        _syncedObjects.Add(new SyncedObjectInfo(id, go, type));
        SetLayer(go.Transform);
        _delegate.OnCreatedSyncedGo(go);
    }

    /// <summary>Sets the area within which a client sees objects.</summary>
    public void SetClientSyncCircle(ClientId clientId, SyncCircle circle)
    {
        if (TryGetServerClient(clientId) is { } client)
            client.syncCircle = circle;
    }

    public bool TryGetSyncedObject(SyncedObjectId id, [NotNullWhen(true)] out SyncedObjectInfo? obj)
    {
        foreach (var info in _syncedObjects)
        {
            if (info.id != id)
                continue;
            obj = info;
            return true;
        }
        obj = null;
        return false;
    }

    public NetworkBehaviour? GetSceneObjectWithId(SyncedObjectId id) => TryGetSyncedObject(id, out var info) ? info.go : null;

    /// <summary>Also finds an object that was destroyed since the last tick.</summary>
    public T? GetSyncedObjectWithId<T>(SyncedObjectId id)
        where T : class => GetSceneObjectWithId(id) as T;

    public T? GetFirstSyncedObjectOfType<T>()
        where T : class
    {
        foreach (var info in _syncedObjects)
        {
            if (info.go is T found && Exists(info.go))
                return found;
        }
        return null;
    }

    /// <summary>Objects that are registered during the iteration are included.</summary>
    public IEnumerable<T> GetSyncedObjectOfTypeIterator<T>()
        where T : class
    {
        for (var i = 0; i < _syncedObjects.Count; i++)
        {
            if (_syncedObjects[i].go is T found && Exists(_syncedObjects[i].go))
                yield return found;
        }
    }

    /// <summary>Clients run a server's calls when they arrive: latency is never compensated.</summary>
    public CommandBuilder BuildCommand(NetworkBehaviour target, int cmdId, bool timeNetworkDelay)
    {
        var builder = _sharedCommandBuilder ?? new SharedCommandBuilder(this);
        _sharedCommandBuilder = null;
        builder.Reset(0);
        builder.ObjInfo = TryGetSyncedObject(target.SyncedObjectId, out var info) ? info : null;
        PackCmd(builder, new ObjCmdCall { objectId = target.SyncedObjectId, cmdId = cmdId });
        return builder;
    }

    private void SetLayer(Transform at)
    {
        at.Object.Layer = _serverLayer;
        for (var i = 0; i < at.ChildCount; i++)
            SetLayer(at.Child(i));
    }
}
