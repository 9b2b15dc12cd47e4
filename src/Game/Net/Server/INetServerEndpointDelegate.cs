/// <summary>What the server's end of the connection asks of its battle.</summary>
public interface INetServerEndpointDelegate
{
    /// <summary>Returns the client id that the cookie belongs to; <c>ClientId.Nobody</c> refuses the login.</summary>
    ClientId OnClientConnected(byte[] authCookie, ref string playerId, ref string displayName, ref string countryCode, ref string geohash);
    void OnCreatedSyncedGo(NetworkBehaviour go);
    void OnDeletedSyncedGo(SyncedObjectId id);
}
