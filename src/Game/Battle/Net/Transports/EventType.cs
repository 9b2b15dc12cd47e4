namespace Network;

/// <summary>What one poll of a transport yields.</summary>
public enum EventType
{
    Nothing = 0,
    ConnectEvent = 1,
    DisconnectEvent = 2,
    DataEvent = 3,

    /// <summary>The connection is broken and is best made again at once; only clients hear of it.</summary>
    ErrorEvent = 4,
}
