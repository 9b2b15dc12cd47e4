using System.Buffers.Binary;
using System.Net;

namespace Network;

public sealed partial class ServerEndpoint
{
    /// <summary>A connection that has not logged in yet.</summary>
    private sealed record Stranger(IServerTransport Transport, IConnectionId Id, IPAddress? Address, float Since)
    {
        /// <summary>The same for all that one household can connect from: an IPv4 address, or the first half of an IPv6 address.</summary>
        public ulong Network { get; } = NetworkOf(Address);

        private static ulong NetworkOf(IPAddress? address)
        {
            if (address?.MapToIPv6() is not { } mapped)
                return 0;
            ReadOnlySpan<byte> bytes = mapped.GetAddressBytes();
            return mapped.IsIPv4MappedToIPv6
                ? BinaryPrimitives.ReadUInt32BigEndian(bytes[12..])
                : BinaryPrimitives.ReadUInt64BigEndian(bytes);
        }
    }
}
