using System.Net.Sockets;

namespace Network;

/// <summary>
/// Connects a client to a server over TCP. A lost connection is reported as an error, so that the client reconnects at once.
/// </summary>
public sealed class TcpClientTransport : IClientTransport
{
    public sealed class ConnectArgs : IClientTransport.ConnectArgs
    {
        public required string ServerHost { get; init; }
        public required int ServerPort { get; init; }
    }

    private const int MaxPacketSize = 4 << 20;

    private TcpEvents _events = new();
    private ConnectArgs? _connectArgs;
    private TcpConnection? _client;

    public TcpClientTransport() => Log.TcpTransportClient.Log("ctor");

    public bool IsObserver => false;
    public bool LocalConnection => false;
    public IClientTransport.ConnectArgs? CurrentConnectArgs => _connectArgs;

    public void Connect(IClientTransport.ConnectArgs connectArgs)
    {
        _connectArgs = (ConnectArgs)connectArgs;
        Log.TcpTransportClient.Log($"Connect {_connectArgs.ServerHost}:{_connectArgs.ServerPort}");
        _client?.HangUp();
        _events = new TcpEvents();
        _client = new TcpConnection(1, new Socket(SocketType.Stream, ProtocolType.Tcp), _events, MaxPacketSize);
        _client.Connect(_connectArgs.ServerHost, _connectArgs.ServerPort);
    }

    public void Disconnect()
    {
        Log.TcpTransportClient.Log("Disconnect");
        _client?.HangUp();
        _client = null;
    }

    public IClientTransport.UpdateResult Update() =>
        _client is { IsOpen: true } ? IClientTransport.UpdateResult.Ok : IClientTransport.UpdateResult.Disconnected;

    public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data)
    {
        eventType = EventType.Nothing;
        data = default;
        if (_client is null || !_events.Next(out eventType, out var connection, out data))
            return false;
        if (eventType == EventType.ConnectEvent)
            Log.TcpTransportClient.Log($"Connected {connection!.Id}");
        else if (eventType == EventType.DisconnectEvent)
        {
            Log.TcpTransportClient.Warning($"Disconnected {connection!.Id}");
            eventType = EventType.ErrorEvent;
        }
        return true;
    }

    /// <summary>What cannot be sent shows up as a lost connection.</summary>
    public bool Send(ArraySegment<byte> data)
    {
        _client?.Send(data);
        return _client is not null;
    }

    public bool Flush() => true;
}
