using System.Net;
using Network;

/// <summary>Gives a client's battle scene the connection to its battle.</summary>
public static partial class NetManager
{
    /// <summary>A transport that is already connecting to the server of a match.</summary>
    public static IClientTransport GetMatchTransport(Proto.Matchmaker.PlayerAssignment assignment)
    {
        var host = new IPAddress(assignment.Assignment.ServerAddress.Span).ToString();
        var port = assignment.Assignment.ServerPort;
        if (Init.Instance.Player.SaveGame.Options is { UseMultiPlayerTcpTransport: true })
        {
            var tcp = new TcpClientTransport();
            tcp.Connect(new TcpClientTransport.ConnectArgs { ServerHost = host, ServerPort = port });
            return tcp;
        }
        var udp = new UdpClientTransport();
        udp.Connect(new UdpClientTransport.ConnectArgs { ServerHost = host, ServerPort = port });
        return udp;
    }
}
