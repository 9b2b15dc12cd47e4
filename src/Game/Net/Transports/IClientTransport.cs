namespace Network;

/// <summary>Carries whole packets, in order and without loss, between a client and its server.</summary>
public interface IClientTransport
{
    public enum UpdateResult
    {
        Ok = 0,
        Disconnected = 1,
        Error = 2,
    }

    /// <summary>What a transport needs to find its server.</summary>
    public interface ConnectArgs;

    /// <summary>The connection only watches and never sends.</summary>
    bool IsObserver { get; }

    /// <summary>The other end is in this process.</summary>
    bool LocalConnection { get; }
    ConnectArgs? CurrentConnectArgs { get; }

    /// <summary>Starts connecting. The outcome comes as an event.</summary>
    void Connect(ConnectArgs connectArgs);
    void Disconnect();

    /// <summary>Called once a frame before the events are taken.</summary>
    UpdateResult Update();

    /// <summary>Returns the next event, or false if the queue is empty. The data is valid until the next call.</summary>
    bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data);

    /// <summary>Takes a copy of the packet; false when it cannot be sent.</summary>
    bool Send(ArraySegment<byte> data);
    bool Flush();
}
