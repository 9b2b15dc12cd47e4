using System.Net;

namespace Network;

public sealed partial class ServerEndpoint
{
    /// <summary>A connection that has not logged in yet.</summary>
    private sealed record Stranger(IServerTransport Transport, IConnectionId Id, IPAddress? Address, float Since)
    {
        public ulong Network { get; } = Admission.NetworkOf(Address);
    }
}
