namespace Network;

/// <summary>One end of the battle's connection, as its replicated objects see it.</summary>
public interface INetEndpoint
{
    bool IsServer { get; }
    ILevelScene? Scene { get; }

    /// <summary>The height at which this client's world is turned upside down; 0 leaves it as it is.</summary>
    int MirrorHeight { get; }

    /// <summary>The registered object, if it is a <typeparamref name="T"/>.</summary>
    T? GetSyncedObjectWithId<T>(SyncedObjectId id)
        where T : class;
    T? GetFirstSyncedObjectOfType<T>()
        where T : class;
    IEnumerable<T> GetSyncedObjectOfTypeIterator<T>()
        where T : class;

    /// <summary>Begins a call of a numbered command of the target. The caller adds the payload and sends or cancels it, once.</summary>
    CommandBuilder BuildCommand(NetworkBehaviour target, int cmdId, bool timeNetworkDelay);

    /// <summary>Registers a new object, owned by the parent's owner. Only a server can.</summary>
    void AddSyncedObject(NetworkBehaviour? parent, NetworkBehaviour go);
}
