/*
 * Adapts a single UdpHost, which owns the socket, the connections and the event queue, to the
 * server interface. Methods that take an id look it up in the host, where a connection is known
 * from the reading of its connect event to that of its disconnect event. GetNextMessage must be
 * called regularly, since it also lets the host finish pending disconnects.
 */
using System.Net;

namespace Network;

/// <summary>Serves clients over UDP.</summary>
public sealed class UdpServerTransport : IServerTransport
{
    private readonly UdpHost _host = new(Log.UdpTransportServer);

    /// <summary>Listens on the port, on any free one for 0, and only on the address if one is given.</summary>
    public UdpServerTransport(ushort port, IPAddress? address = null)
    {
        // A false result is only logged and does not throw; callers can tell by Port, which is
        // then -1.
        var open = _host.Listen(port, address);
        Log.UdpTransportServer.Log($"ctor port:{port} listening:{open}");
    }

    /// <summary>The port listened on, or -1.</summary>
    public int Port => _host.Port;
    public string Type => "udp";

    public void Close()
    {
        Log.UdpTransportServer.Log("Close");
        _host.Close();
    }

    public void Update() { }

    public void Disconnect(IConnectionId connectionId)
    {
        Log.UdpTransportServer.Log($"Disconnect: {connectionId}");
        // An unknown id is ignored. Otherwise the host first waits, for a limited time, until the
        // sent packets are confirmed.
        if (_host.Find(connectionId) is { } connection)
            _host.Disconnect(connection);
    }

    public bool GetNextMessage(ref EventType eventType, ref IConnectionId? connectionId, ref ArraySegment<byte> data)
    {
        if (!_host.Next(out eventType, out var connection, out data))
        {
            connectionId = null;
            return false;
        }
        connectionId = connection;
        if (eventType != EventType.DataEvent)
            Log.UdpTransportServer.Log($"GetNextMessage: {connectionId} {eventType}");
        return true;
    }

    public IServerTransport.SendError Send(IConnectionId connectionId, ArraySegment<byte> data)
    {
        // An unknown id gives null here, which the host answers with Error; too many unconfirmed
        // packets give NoResources.
        var result = _host.Send(_host.Find(connectionId), data);
        if (result != IServerTransport.SendError.Ok)
            Log.UdpTransportServer.Log($"Send: {connectionId} failed: {result}");
        return result;
    }

    /// <summary>
    /// Triggers the whole host, whichever id is given.
    /// </summary>
    public void Flush(IConnectionId connectionId) => _host.Flush();

    public IPAddress? GetAddress(IConnectionId connectionId) => _host.Find(connectionId)?.Address;

    /// <summary>
    /// Milliseconds to seconds: 80 becomes 0.08, and an unknown id gives 0.
    /// </summary>
    public float GetRTT(IConnectionId connectionId) => (_host.Find(connectionId)?.RoundTripTime ?? 0) / 1000f;
}
