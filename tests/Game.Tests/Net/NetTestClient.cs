using Network;

/// <summary>A client that keeps the replicas it is sent.</summary>
public sealed class NetTestClient : INetClientEndpointDelegate
{
    public NetTestClient(int id, IClientTransport transport)
    {
        Endpoint = new ClientEndpoint(this) { AuthCookie = [(byte)id] };
        Endpoint.SetTransport(transport);
    }

    public ClientEndpoint Endpoint { get; }
    public SortedDictionary<SyncedObjectId, NetworkBehaviour> Replicas { get; } = [];

    /// <summary>All that the replicas hold, to be compared.</summary>
    public string State => string.Join("\n", Replicas.Select(pair => Describe(pair.Key, pair.Value)));

    public static string Describe(SyncedObjectId id, NetworkBehaviour go) =>
        $"{id} {go.GetType().Name} of {go.ClientId}: {((IHasNotes)go).Notes.Number} {((IHasNotes)go).Notes.Text}";

    public T The<T>()
        where T : NetworkBehaviour => Replicas.Values.OfType<T>().Single();

    public NetworkBehaviour OnCreateNewSyncedGo(SyncedObjectTypes.Type type)
    {
        var made = New("replica");
        return type switch
        {
            SyncedObjectTypes.Type.Character => made.Add<TestCharacter>(),
            SyncedObjectTypes.Type.Player => made.Add<TestPlayer>(),
            SyncedObjectTypes.Type.Level => made.Add<TestLevel>(),
            SyncedObjectTypes.Type.Director => made.Add<TestDirector>(),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
    }

    public void OnSpawnedNewSyncedGo(NetworkBehaviour go) => Replicas[go.SyncedObjectId] = go;

    public void OnDeletedSyncedGo(SyncedObjectId id, bool deleteNow) => Replicas.Remove(id);
}
