namespace Network;

/// <summary>What one poll of a transport yields.</summary>
public enum EventType
{
    Nothing = 0,
    ConnectEvent = 1,
    DisconnectEvent = 2,
    DataEvent = 3,

    /// <summary>The connection is broken and should be re-established at once; only clients get this event.</summary>
    ErrorEvent = 4,
}
