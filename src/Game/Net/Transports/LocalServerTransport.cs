/*
 * Holds the connections handed over through ConnectToClient and turns their state into events when
 * polled. GetNextMessage compares Connected, which both sides set, with LastConnected, the state
 * it last reported, and announces a difference before it looks for packets.
 */
using System.Net;

namespace Network;

/// <summary>Serves clients of the same process.</summary>
public sealed class LocalServerTransport : IServerTransport
{
    private readonly List<LocalEndpointConnection> _connections = [];

    public LocalServerTransport() => Log.LocalTransportServer.Log("ctor");

    public string Type => "local";

    public void ConnectToClient(LocalEndpointConnection cnx)
    {
        Log.LocalTransportServer.Log("ConnectToClient");
        _connections.Add(cnx);
        cnx.Connected = true;
    }

    public void Close()
    {
        Log.LocalTransportServer.Log("Close");
        foreach (var connection in _connections)
            connection.Connected = false;
        // With the list empty, later polls yield no DisconnectEvent for these connections.
        _connections.Clear();
    }

    public void Update() { }

    /// <summary>
    /// Only lowers the flag; the next poll that reaches the connection reports the event and
    /// removes it.
    /// </summary>
    public void Disconnect(IConnectionId connectionId)
    {
        Log.LocalTransportServer.Log($"Disconnect: {connectionId}");
        ((LocalEndpointConnection)connectionId).Connected = false;
    }

    public bool GetNextMessage(ref EventType eventType, ref IConnectionId? connectionId, ref ArraySegment<byte> data)
    {
        // Each call starts again at the first connection, so if 0 and 1 both have packets waiting,
        // those of 0 are all taken first.
        for (var i = 0; i < _connections.Count; i++)
        {
            var connection = _connections[i];
            connectionId = connection;
            if (connection.Connected != connection.LastConnected)
            {
                eventType = connection.Connected ? EventType.ConnectEvent : EventType.DisconnectEvent;
                Log.LocalTransportServer.Log($"GetNextMessage: {connection} {eventType}");
                connection.LastConnected = connection.Connected;
                // Removing inside the loop is possible because the method returns before the
                // shifted indexes are used.
                if (!connection.Connected)
                    _connections.RemoveAt(i);
                return true;
            }
            // An empty queue fails to pop and the search moves on to the next connection.
            if (!connection.Connected || !connection.PopClient2ServerSegment(ref data))
                continue;
            eventType = EventType.DataEvent;
            return true;
        }
        eventType = EventType.Nothing;
        connectionId = null;
        return false;
    }

    public IServerTransport.SendError Send(IConnectionId connectionId, ArraySegment<byte> data)
    {
        ((LocalEndpointConnection)connectionId).PushServer2ClientSegment(data);
        return IServerTransport.SendError.Ok;
    }

    public void Flush(IConnectionId connectionId) { }

    public IPAddress? GetAddress(IConnectionId connectionId) => null;

    public float GetRTT(IConnectionId connectionId) => 0;
}
