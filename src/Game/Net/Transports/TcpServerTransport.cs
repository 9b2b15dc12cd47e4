/*
 * Accepts TCP clients in the background and hands what they do to the caller, one event per call.
 * The constructor starts listening and launches AcceptAll, which admits sockets, numbers them and
 * stores them in _connections. Connections report through the shared TcpEvents queue, which
 * GetNextMessage empties, so events surface only while the caller keeps polling. A connection
 * stays findable by its id until its disconnect event is read or the transport closes.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Network;

/// <summary>Serves clients over TCP.</summary>
public sealed class TcpServerTransport : IServerTransport
{
    /// <summary>
    /// Keeps a repeated accept failure from turning the loop into a busy spin.
    /// </summary>
    private const int AcceptPauseMs = 100;

    /// <summary>
    /// Filled by the accept loop and read and emptied by the caller's methods, hence concurrent.
    /// </summary>
    private readonly ConcurrentDictionary<int, TcpConnection> _connections = [];
    private readonly TcpEvents _events = new();
    /// <summary>
    /// Null once Close has run; this makes a second Close do nothing and tells the accept loop to
    /// end.
    /// </summary>
    private TcpListener? _server;

    /// <summary>Listens on the port, on any free one for 0, and only on the address if one is given.</summary>
    public TcpServerTransport(ushort port, IPAddress? address = null)
    {
        // Create opens a dual-mode socket that takes IPv4 clients as well; a listener bound to a
        // given address serves only that one.
        var isForAll = address is null || address.Equals(IPAddress.IPv6Any);
        _server = isForAll ? TcpListener.Create(port) : new TcpListener(address!, port);
        _server.Start();
        // Read back after Start, because for port 0 the system picks the number only then.
        Port = ((IPEndPoint)_server.LocalEndpoint).Port;
        Log.TcpTransportServer.Log($"Listening on port {Port}");
        _ = AcceptAll(_server);
    }

    public int Port { get; }
    public string Type => "tcp";

    public void Close()
    {
        if (_server is null)
            return;
        Log.TcpTransportServer.Log("Stopping");
        _server.Stop();
        _server = null;
        // One deadline for all: every connection is told to hang up before the first wait, so ten
        // slow ones share MaxDrainMs instead of using it up ten times.
        var end = Environment.TickCount64 + ProjConnectionConfig.MaxDrainMs;
        foreach (var connection in _connections.Values)
            connection.HangUp();
        foreach (var connection in _connections.Values)
            connection.WaitUntilSent(end);
        _connections.Clear();
        _events.DropAll();
    }

    public void Update() { }

    public void Disconnect(IConnectionId connectionId)
    {
        if (Find(connectionId) is not { } connection)
            return;
        // Data already queued is skipped from here on, while the disconnect event still gets
        // through and removes the entry.
        connection.IsIgnored = true;
        connection.HangUp();
    }

    public bool GetNextMessage(ref EventType eventType, ref IConnectionId? connectionId, ref ArraySegment<byte> data)
    {
        while (_events.Next(out eventType, out var connection, out data))
        {
            // With two data events of an ignored connection queued before its disconnect event, a
            // single call passes over both and returns the disconnect.
            if (eventType == EventType.DataEvent && connection!.IsIgnored)
                continue;
            connectionId = connection!.Id;
            if (eventType == EventType.DisconnectEvent)
                _connections.TryRemove(connection.Id.Id, out _);
            return true;
        }
        connectionId = null;
        return false;
    }

    public IServerTransport.SendError Send(IConnectionId connectionId, ArraySegment<byte> data) =>
        Find(connectionId)?.Send(data) ?? IServerTransport.SendError.Error;

    /// <summary>Packets leave at once.</summary>
    public void Flush(IConnectionId connectionId) { }

    public IPAddress? GetAddress(IConnectionId connectionId) => Find(connectionId)?.Address;

    /// <summary>TCP sockets don't report it.</summary>
    public float GetRTT(IConnectionId connectionId) => 0;

    /// <summary>
    /// Gives null for an unknown number; an id of another type than ConnectionId&lt;int&gt; fails
    /// at the cast.
    /// </summary>
    private TcpConnection? Find(IConnectionId id) => _connections.GetValueOrDefault(((ConnectionId<int>)id).Id);

    private async Task AcceptAll(TcpListener server)
    {
        // The number also rises after a refused or failed accept, so ids may have gaps (1, then 3)
        // but are not reused.
        for (var number = 1; ; number++)
        {
            try
            {
                var socket = await server.AcceptSocketAsync().ConfigureAwait(false);
                var others = _connections.Values.Where(static c => c.IsOpen).Select(static c => c.Address);
                if (!Admission.HasRoomFor((socket.RemoteEndPoint as IPEndPoint)?.Address, others))
                {
                    socket.Dispose();
                    continue;
                }
                socket.NoDelay = true;
                var connection = new TcpConnection(number, socket, _events, ProjConnectionConfig.MaxClientPacketSize);
                // Stored before Start, so that whatever Start sets off can already find the
                // connection by its id.
                _connections[number] = connection;
                connection.Start();
            }
            catch (Exception exception) when (exception is ObjectDisposedException or InvalidOperationException || _server is null)
            {
                return;
            }
            catch (SocketException exception)
            {
                // A client gave up while it was waiting to be accepted; that doesn't affect the next.
                Log.TcpMessaging.Warning($"Accept failed: {exception.Message}");
                await Task.Delay(AcceptPauseMs).ConfigureAwait(false);
            }
        }
    }
}
