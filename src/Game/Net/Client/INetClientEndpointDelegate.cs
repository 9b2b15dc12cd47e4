/// <summary>What the client's end of the connection asks of its battle scene.</summary>
public interface INetClientEndpointDelegate
{
    NetworkBehaviour OnCreateNewSyncedGo(SyncedObjectTypes.Type type);

    /// <summary>Called once the replica has unpacked its first state.</summary>
    void OnSpawnedNewSyncedGo(NetworkBehaviour go);
    void OnDeletedSyncedGo(SyncedObjectId id, bool deleteNow);
}
