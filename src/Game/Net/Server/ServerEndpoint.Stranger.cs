using System.Net;

namespace Network;

public sealed partial class ServerEndpoint
{
    /// <summary>A connection that has not logged in yet. They are numbered in the order in which they were made.</summary>
    private sealed record Stranger(int Number, IServerTransport Transport, IConnectionId Id, IPAddress? Address, float Since)
    {
        public ulong Network { get; } = Admission.NetworkOf(Address);
    }
}
