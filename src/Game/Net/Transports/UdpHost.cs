using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using ZQChannelLogger;
using Library = LiteNetLib.NetManager;

namespace Network;

/// <summary>A UDP socket with its connections. The library works on threads of its own; events are taken one by one on ours.</summary>
internal sealed partial class UdpHost : INetEventListener
{
    private readonly record struct Event(EventType Type, Connection? Connection, NetPacketReader? Data);

    /// <summary>As many as the longest packet of a client's stream needs. Memory is allocated for them when the first arrives.</summary>
    private const ushort MaxFragments = SendQueue.MaxSize / 1000;

    /// <summary>
    /// A packet is sent again after half a round trip and this many milliseconds. On a good line the confirmation comes first. On a slow
    /// one each packet goes out twice or three times, which costs little and lets the battle go on when one of them is lost.
    /// </summary>
    private const float ResendDelayMs = 60,
        ResendRoundTrips = 0.5f;

    /// <summary>A slow line may need several tries for the result of a battle. Nobody waits for them.</summary>
    private const int MaxFarewellMs = 5000;

    private static int s_lastHostId;

    private readonly StdChannel _log;
    private readonly Library _library;
    private readonly ConcurrentQueue<Event> _events = new();
    private readonly Dictionary<int, Connection> _connections = [];
    private readonly List<(Connection Connection, long EndTick)> _closing = [];
    private readonly int _hostId = ++s_lastHostId;
    private NetPacketReader? _lastRead;
    private int _lastNumber;
    private bool _isServer;

    public UdpHost(StdChannel log)
    {
        UdpLibraryLog.Install();
        _log = log;
        _library = new Library(this)
        {
            ReconnectDelay = ProjConnectionConfig.ConnectTimeoutMs,
            MaxConnectAttempts = ProjConnectionConfig.MaxConnectionAttempts,
            DisconnectTimeout = ProjConnectionConfig.DisconnectTimeoutMs,
            // What clients send must be counted when it comes: the library's own queue is unbounded.
            UnsyncedEvents = true,
            UnsyncedDeliveryEvent = true,
            MaxFragmentsCount = MaxFragments,
            EnableStatistics = NetPacketLogger.enabled,
        };
    }

    public int Port => _library.IsRunning ? _library.LocalPort : -1;

    /// <summary>On a client: the connection to the server, once it is there.</summary>
    public Connection? Server { get; private set; }

    public bool Listen(int port, IPAddress? address)
    {
        _isServer = true;
        if (address is null)
            return _library.Start(port);
        _library.IPv6Enabled = address.AddressFamily == AddressFamily.InterNetworkV6;
        // The library always opens a socket for IPv4 as well.
        var isForAll = address.Equals(IPAddress.IPv6Any);
        return _library.IPv6Enabled
            ? _library.Start(isForAll ? IPAddress.Any : IPAddress.Loopback, address, port)
            : _library.Start(address, IPAddress.IPv6Any, port);
    }

    public bool Connect(string host, int port)
    {
        try
        {
            return _library.Start() && _library.Connect(host, port, "") is not null;
        }
        catch (Exception exception) when (exception is SocketException or ArgumentException or InvalidOperationException)
        {
            _log.Warning($"Connect {host}:{port} failed {exception.Message}");
            return false;
        }
    }

    public Connection? Find(IConnectionId id) => _connections.GetValueOrDefault(((ConnectionId<int>)id).Id);

    /// <summary>The next event; its data is valid until the next call.</summary>
    public bool Next(out EventType type, out ConnectionId<int>? connection, out ArraySegment<byte> data)
    {
        HangUpWhereDone();
        _lastRead?.Recycle();
        while (_events.TryDequeue(out var next))
        {
            type = next.Type;
            connection = next.Connection?.Id;
            _lastRead = next.Data;
            data = default;
            if (_lastRead is null)
            {
                if (next.Connection is not null)
                    Register(next.Connection, type == EventType.ConnectEvent);
                return true;
            }
            next.Connection!.OnRead(_lastRead.UserDataSize);
            data = new ArraySegment<byte>(_lastRead.RawData, _lastRead.UserDataOffset, _lastRead.UserDataSize);
            if (!next.Connection.IsIgnored)
                return true;
            _lastRead.Recycle();
        }
        _lastRead = null;
        type = EventType.Nothing;
        connection = null;
        data = default;
        return false;
    }

    public IServerTransport.SendError Send(Connection? connection, ReadOnlySpan<byte> data)
    {
        if (connection is not { IsOpen: true })
            return IServerTransport.SendError.Error;
        if (connection.AckBufferCount >= ProjConnectionConfig.MaxCombinedReliableMessageCount)
            return IServerTransport.SendError.NoResources;
        connection.Send(data);
        return IServerTransport.SendError.Ok;
    }

    /// <summary>Lets the library send now and not at its next update.</summary>
    public void Flush() => _library.TriggerUpdate();

    /// <summary>Stops listening to a connection and ends it once the other side holds everything, or a short time later.</summary>
    public void Disconnect(Connection connection)
    {
        connection.Ignore();
        _closing.Add((connection, Environment.TickCount64 + MaxFarewellMs));
    }

    /// <summary>Disconnects all peers and waits for that. The host can't be used afterwards.</summary>
    public void Close()
    {
        NetPacketLogger.RemoveHost(_hostId);
        Drain();
    }

    /// <summary>Like <see cref="Close"/>, but without waiting.</summary>
    public void CloseBehind()
    {
        NetPacketLogger.RemoveHost(_hostId);
        Task.Run(Drain);
    }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        var others = _library.Where<NetPeer>(static peer => peer.ConnectionState == ConnectionState.Connected);
        if (Admission.HasRoomFor(request.RemoteEndPoint.Address, others.Select(static peer => peer.Address)))
            request.Accept();
        else
            request.Reject();
    }

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        var connection = new Connection(Interlocked.Increment(ref _lastNumber), peer);
        peer.Tag = connection;
        peer.ResendFixedDelay = ResendDelayMs;
        peer.ResendRttMultiplier = ResendRoundTrips;
        _events.Enqueue(new Event(EventType.ConnectEvent, connection, null));
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo disconnectInfo) =>
        _events.Enqueue(new Event(EventType.DisconnectEvent, peer.Tag as Connection, null));

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channelNumber, DeliveryMethod deliveryMethod)
    {
        var connection = (Connection)peer.Tag;
        if (connection.IsIgnored)
        {
            reader.Recycle();
            return;
        }
        var size = reader.UserDataSize;
        var fits = connection.OnReceived(size) && size <= ProjConnectionConfig.MaxClientPacketSize;
        if (_isServer && !fits)
        {
            _log.Warning($"{connection.Id} sends more than can be read and is cut off");
            connection.Ignore();
            connection.HangUp();
        }
        _events.Enqueue(new Event(EventType.DataEvent, connection, reader));
    }

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError socketError) =>
        _log.Warning($"GetNextMessage {endPoint} failed: {socketError}");

    void INetEventListener.OnNetworkReceiveUnconnected(
        IPEndPoint remoteEndPoint,
        NetPacketReader reader,
        UnconnectedMessageType messageType
    ) => reader.Recycle();

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    void INetEventListener.OnMessageDelivered(NetPeer peer, object userData) => ((Connection)userData).OnDelivered();

    private void Register(Connection connection, bool isThere)
    {
        var number = connection.Id.Id;
        if (isThere)
        {
            Server ??= connection;
            _connections.Add(number, connection);
            NetPacketLogger.AddConnection("Client|Server", _hostId, number, connection);
            return;
        }
        _connections.Remove(number);
        NetPacketLogger.RemoveConnection(_hostId, number);
    }

    private void HangUpWhereDone()
    {
        for (var i = _closing.Count - 1; i >= 0; i--)
        {
            var (connection, endTick) = _closing[i];
            if (connection.IsOpen && connection.AckBufferCount > 0 && Environment.TickCount64 < endTick)
                continue;
            connection.HangUp();
            _closing.RemoveAt(i);
        }
    }

    private void Drain()
    {
        if (!_library.IsRunning)
            return;
        var end = Environment.TickCount64 + ProjConnectionConfig.MaxDrainMs;
        while (IsAnythingWaiting() && Environment.TickCount64 < end)
        {
            _library.TriggerUpdate();
#pragma warning disable RS0030 // Waits for the socket, not for game time.
            Thread.Sleep(1);
#pragma warning restore RS0030
        }
        _library.Stop();
    }

    private bool IsAnythingWaiting()
    {
        foreach (var connection in _connections.Values)
        {
            if (connection.IsOpen && connection.AckBufferCount > 0)
                return true;
        }
        return false;
    }
}
