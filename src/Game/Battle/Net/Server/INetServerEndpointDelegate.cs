/// <summary>What the server's end of the connection asks of its battle.</summary>
public interface INetServerEndpointDelegate
{
    /// <summary>Tells whose cookie it is; nobody's refuses the login.</summary>
    ClientId OnClientConnected(byte[] authCookie, ref string playerId, ref string displayName, ref string countryCode, ref string geohash);
    void OnCreatedSyncedGo(NetworkBehaviour go);
    void OnDeletedSyncedGo(SyncedObjectId id);
}
