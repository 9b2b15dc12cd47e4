using System.Net;

namespace Network;

/// <summary>Carries whole packets, in order and without loss, between a server and its clients.</summary>
public interface IServerTransport
{
    public enum SendError
    {
        Ok = 0,

        /// <summary>The connection is of no more use.</summary>
        Error = 1,

        /// <summary>Too much waits to be sent; the same packet may go later.</summary>
        NoResources = 2,
    }

    /// <summary>A short name for metric lines.</summary>
    string Type { get; }

    /// <summary>Sends what still waits, within a short time, and drops every connection.</summary>
    void Close();

    /// <summary>Called once a frame before the events are taken.</summary>
    void Update();
    void Disconnect(IConnectionId connectionId);

    /// <summary>Returns the next event of any connection, or false if the queue is empty. The data is valid until the next call.</summary>
    bool GetNextMessage(ref EventType eventType, ref IConnectionId? connectionId, ref ArraySegment<byte> data);

    /// <summary>Takes a copy of the packet.</summary>
    SendError Send(IConnectionId connectionId, ArraySegment<byte> data);
    void Flush(IConnectionId connectionId);

    /// <summary>Where the client connects from; null for one in this process or one that has gone.</summary>
    IPAddress? GetAddress(IConnectionId connectionId);

    /// <summary>The round-trip time in seconds.</summary>
    float GetRTT(IConnectionId connectionId);
}
