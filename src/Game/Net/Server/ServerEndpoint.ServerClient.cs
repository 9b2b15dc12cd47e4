namespace Network;

public sealed partial class ServerEndpoint
{
    /// <summary>A participant of the battle. It stays when its connection breaks, so that the client can resume where it stopped.</summary>
    public sealed class ServerClient(ClientId clientId)
    {
        // Both are null while the client is disconnected.
        public IConnectionId? connectionId;
        public IServerTransport? transport;

        /// <summary>The number that the connection had as a stranger.</summary>
        public int ConnectionNumber;

        public readonly ClientId clientId = clientId;
        public SyncCircle syncCircle = SyncCircle.Inf;
        public PacketDeflater? deflateStream;
        public SendQueue Stream = new();
        public float NextPingIn;

        /// <summary>When the last packet arrived, or the news that the client closed its connection.</summary>
        public float LastHeardAt;

        /// <summary>Whether the client closed its connection, rather than fell silent and may come back.</summary>
        public bool HasLeft;
        public bool PingInFlight;
        public readonly RttStats RTTStats = new();
        public string DbgPlayerId = "",
            DbgPlayerDisplayName = "",
            DbgPlayerCountryCode = "",
            DbgPlayerGeohash = "";

        public uint Bit => BitOf(clientId);
    }

    private static uint BitOf(ClientId clientId) => 1u << ((int)clientId & 31);
}
