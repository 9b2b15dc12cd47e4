/*
 * Wraps one UdpHost per connection attempt and passes packets between it and the caller. Connect
 * creates the host, and Disconnect gives it up and lets it drain in the background. Without a
 * host, the other methods report failure or a disconnected state. Sending works only after
 * GetNextMessage has taken the connect event from the queue, as that is when the host learns its
 * Server.
 */
namespace Network;

/// <summary>Connects a client to a server over UDP.</summary>
public sealed class UdpClientTransport : IClientTransport
{
    public sealed class ConnectArgs : IClientTransport.ConnectArgs
    {
        public required string ServerHost { get; init; }
        public required int ServerPort { get; init; }
    }

    private ConnectArgs? _connectArgs;
    private UdpHost? _host;

    public UdpClientTransport() => Log.UdpTransportClient.Log("ctor");

    public bool IsObserver => false;
    public bool LocalConnection => false;
    public IClientTransport.ConnectArgs? CurrentConnectArgs => _connectArgs;

    public void Connect(IClientTransport.ConnectArgs connectArgs)
    {
        // Kept even when the attempt fails, so CurrentConnectArgs shows the last target tried.
        _connectArgs = (ConnectArgs)connectArgs;
        Log.UdpTransportClient.Log($"Connect {_connectArgs.ServerHost}:{_connectArgs.ServerPort}");
        var host = new UdpHost(Log.UdpTransportClient);
        // True means only that the attempt has begun; the server's answer arrives later as an
        // event.
        if (host.Connect(_connectArgs.ServerHost, _connectArgs.ServerPort))
            _host = host;
        else
            host.CloseBehind();
    }

    public void Disconnect()
    {
        Log.UdpTransportClient.Log("Disconnect");
        _host?.CloseBehind();
        _host = null;
    }

    /// <summary>
    /// Ok says that a host exists, not that the server has answered or is still there; only
    /// Disconnect brings the state back.
    /// </summary>
    public IClientTransport.UpdateResult Update() =>
        _host is null ? IClientTransport.UpdateResult.Disconnected : IClientTransport.UpdateResult.Ok;

    public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data)
    {
        eventType = EventType.Nothing;
        data = default;
        if (_host is null)
            return false;
        if (!_host.Next(out eventType, out _, out data))
            return true;
        if (eventType == EventType.DataEvent)
            NetPacketLogger.LogPackage(NetPacketLogger.Direction.Server2Client, data, "Client|Server");
        else
            Log.UdpTransportClient.Log($"UpdateNetwork: {eventType}");
        return true;
    }

    public bool Send(ArraySegment<byte> data)
    {
        // A packet sent too early is refused with false, not queued.
        if (_host?.Server is not { } server)
            return false;
        NetPacketLogger.LogPackage(NetPacketLogger.Direction.Client2Server, data, "Client|Server");
        var result = _host.Send(server, data);
        if (result != IServerTransport.SendError.Ok)
            Log.UdpTransportClient.Log($"SendData: failed: {result}");
        return result == IServerTransport.SendError.Ok;
    }

    public bool Flush()
    {
        _host?.Flush();
        return _host is not null;
    }
}
