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

    /// <summary>In seconds. The server sends something every second.</summary>
    private const float LongestSilence = 2.5f,
        ProbeTime = 1;

    private TcpEvents _events = new();
    private ConnectArgs? _connectArgs;
    private TcpConnection? _client,
        _probe;
    private float _lastDataAt = float.PositiveInfinity,
        _lastProbeAt = float.NegativeInfinity;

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
        _client = OpenConnection(_events);
        _lastDataAt = float.PositiveInfinity;
    }

    public void Disconnect()
    {
        Log.TcpTransportClient.Log("Disconnect");
        _client?.HangUp();
        _client = null;
        StopProbe();
    }

    public IClientTransport.UpdateResult Update()
    {
        if (_client is not { IsOpen: true })
            return IClientTransport.UpdateResult.Disconnected;
        ProbeSilentServer();
        return IClientTransport.UpdateResult.Ok;
    }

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
        else
            _lastDataAt = Clock.UnscaledTime;
        return true;
    }

    /// <summary>What cannot be sent shows up as a lost connection.</summary>
    public bool Send(ArraySegment<byte> data)
    {
        _client?.Send(data);
        return _client is not null;
    }

    public bool Flush() => true;

    /// <summary>
    /// After a cut, the system repeats what was lost at ever longer intervals, so that a battle would stand still for twice as long as the
    /// cut. A new connection succeeds as soon as the line is back, and then the old one counts as lost.
    /// </summary>
    private void ProbeSilentServer()
    {
        var now = Clock.UnscaledTime;
        if (now < _lastDataAt + LongestSilence)
            StopProbe();
        else if (_probe is { IsOpen: true })
        {
            StopProbe();
            _lastDataAt = float.PositiveInfinity;
            _events.Add(EventType.DisconnectEvent, _client!);
        }
        else if (now >= _lastProbeAt + ProbeTime)
        {
            StopProbe();
            _probe = OpenConnection(new TcpEvents());
            _lastProbeAt = now;
        }
    }

    private void StopProbe()
    {
        _probe?.HangUp();
        _probe = null;
    }

    private TcpConnection OpenConnection(TcpEvents events)
    {
        var connection = new TcpConnection(1, new Socket(SocketType.Stream, ProtocolType.Tcp), events, MaxPacketSize);
        connection.Connect(_connectArgs!.ServerHost, _connectArgs.ServerPort);
        return connection;
    }
}
