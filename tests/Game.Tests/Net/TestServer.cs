/*
 * Wraps a ServerEndpoint for the tests, creates objects on it and answers its question of who a
 * client is.
 */
using Network;

/// <summary>A server whose clients show their number as their cookie.</summary>
public sealed class TestServer : INetServerEndpointDelegate
{
    public TestServer(bool useDeflate, params IServerTransport[] transports)
    {
        Endpoint = new ServerEndpoint(this, useDeflate);
        foreach (var transport in transports)
            Endpoint.AddTransport(transport);
    }

    public ServerEndpoint Endpoint { get; }

    /// <summary>
    /// The object is registered at once, but clients learn of it only when frames run.
    /// </summary>
    public T Add<T>(ClientId owner = ClientId.Nobody)
        where T : NetworkBehaviour, new()
    {
        var go = New(typeof(T).Name).Add<T>();
        Endpoint.AddSyncedObject(owner, go);
        return go;
    }

    /// <summary>
    /// Exactly one byte below 31 is accepted: [1] is client 1, while [99] or a longer cookie is
    /// nobody.
    /// </summary>
    public ClientId OnClientConnected(
        byte[] authCookie,
        ref string playerId,
        ref string displayName,
        ref string countryCode,
        ref string geohash
    ) => authCookie is [< 31 and var id] ? (ClientId)id : ClientId.Nobody;

    public void OnCreatedSyncedGo(NetworkBehaviour go) { }

    public void OnDeletedSyncedGo(SyncedObjectId id) { }
}
