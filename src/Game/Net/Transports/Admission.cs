using System.Buffers.Binary;
using System.Net;

namespace Network;

/// <summary>Decides whether a server takes one more connection.</summary>
internal static class Admission
{
    /// <summary>Half of the room stays free for others, however fast somebody replaces the connections that the server drops.</summary>
    private const int MaxOfOneNetwork = ProjConnectionConfig.MaxConnections / 2;

    /// <param name="others">Where the open connections come from.</param>
    public static bool HasRoomFor(IPAddress? address, IEnumerable<IPAddress?> others)
    {
        var network = NetworkOf(address);
        var (all, neighbours) = (0, 0);
        foreach (var other in others)
        {
            all++;
            if (NetworkOf(other) == network)
                neighbours++;
        }
        return all < ProjConnectionConfig.MaxConnections && neighbours < MaxOfOneNetwork;
    }

    /// <summary>The same for all that one household can connect from: an IPv4 address, or the first half of an IPv6 address.</summary>
    public static ulong NetworkOf(IPAddress? address)
    {
        if (address?.MapToIPv6() is not { } mapped)
            return 0;
        ReadOnlySpan<byte> bytes = mapped.GetAddressBytes();
        return mapped.IsIPv4MappedToIPv6 ? BinaryPrimitives.ReadUInt32BigEndian(bytes[12..]) : BinaryPrimitives.ReadUInt64BigEndian(bytes);
    }
}
