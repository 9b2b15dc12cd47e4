/*
 * Exchanges packets with the server through a LocalEndpointConnection, which Connect creates and
 * hands to the server's transport. GetNextMessage first reports that connection as a ConnectEvent
 * and then pops one packet per call from the server-to-client queue, while Send pushes straight
 * onto the opposite queue. Disconnect lowers the shared Connected flag, from which the server's
 * transport makes its own event when polled.
 */
namespace Network;

/// <summary>Connects a client to the server of the same process.</summary>
public sealed class LocalClientTransport : IClientTransport
{
    public sealed class ConnectArgs : IClientTransport.ConnectArgs
    {
        public required LocalServerTransport ServerTransport { get; init; }
    }

    /// <summary>
    /// False from Connect until GetNextMessage has handed out the ConnectEvent, so that this event
    /// comes before the first packet.
    /// </summary>
    private bool _connected;
    private ConnectArgs? _connectArgs;
    private LocalEndpointConnection? _connection;

    public LocalClientTransport() => Log.LocalTransportClient.Log("ctor");

    public bool IsObserver => false;
    public bool LocalConnection => true;
    public IClientTransport.ConnectArgs? CurrentConnectArgs => _connectArgs;

    public void Connect(IClientTransport.ConnectArgs connectArgs)
    {
        _connectArgs = (ConnectArgs)connectArgs;
        _connection = new LocalEndpointConnection();
        _connectArgs.ServerTransport.ConnectToClient(_connection);
        Log.LocalTransportClient.Log($"ConnectToServer: {_connection}");
        _connected = false;
    }

    public void Disconnect()
    {
        if (_connection is null)
            return;
        Log.LocalTransportClient.Log($"Disconnect: {_connection}");
        // The server's transport holds the same object and compares this flag with LastConnected,
        // so it must be lowered before the reference is dropped.
        _connection.Connected = false;
        _connection = null;
    }

    public IClientTransport.UpdateResult Update() =>
        _connectArgs is null ? IClientTransport.UpdateResult.Disconnected : IClientTransport.UpdateResult.Ok;

    public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data)
    {
        eventType = EventType.Nothing;
        data = default;
        if (_connectArgs is null || _connection is null)
            return false;
        if (!_connected)
        {
            Log.LocalTransportClient.Log($"UpdateNetwork: OnConnect: {_connection}");
            _connected = true;
            eventType = EventType.ConnectEvent;
        }
        else if (_connection.PopServer2ClientSegment(ref data))
            eventType = EventType.DataEvent;
        return true;
    }

    public bool Send(ArraySegment<byte> data)
    {
        if (_connection is null)
            return false;
        _connection.PushClient2ServerSegment(data);
        return true;
    }

    public bool Flush() => true;
}
