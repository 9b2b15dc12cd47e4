using System.Net;
using System.Net.Sockets;

public static class LoopbackPort
{
    /// <summary>For servers that cannot ask the system for any free port themselves.</summary>
    public static int Free()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
