using System.Net;
using System.Net.Sockets;

public static class LoopbackPort
{
    /// <summary>
    /// For servers that cannot ask the system for any free port themselves. Systems give away only higher ports than these, so none of the
    /// tests that run at the same time gets it before the server does.
    /// </summary>
    public static int Free()
    {
        while (true)
        {
            var port = Random.Shared.Next(20_000, 32_000);
            using var listener = new TcpListener(IPAddress.Loopback, port);
            try
            {
                listener.Start();
                return port;
            }
            catch (SocketException) { }
        }
    }
}
