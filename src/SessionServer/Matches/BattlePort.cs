using System.Net;
using System.Net.Sockets;

namespace Brightoak.Server;

public static class BattlePort
{
    /// <summary>Returns the port, or any for 0, if it is free for TCP and UDP: clients know one port and try it with both.</summary>
    public static int? Find(IPAddress address, int port)
    {
        using var tcp = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        using var udp = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        // Listening on all addresses includes those of IPv4.
        if (address.Equals(IPAddress.IPv6Any))
            tcp.DualMode = udp.DualMode = true;
        try
        {
            tcp.Bind(new IPEndPoint(address, port));
            udp.Bind(tcp.LocalEndPoint!);
            return ((IPEndPoint)udp.LocalEndPoint!).Port;
        }
        catch (SocketException failure) when (failure.SocketErrorCode is SocketError.AddressAlreadyInUse or SocketError.AccessDenied)
        {
            return null;
        }
    }
}
