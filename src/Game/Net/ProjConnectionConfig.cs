/// <summary>What both ends of a connection agree on: command numbers, the default port, and timeouts.</summary>
public static class ProjConnectionConfig
{
    public const ushort DEFAULT_PORT = 17002;

    /// <summary>The bit of commands that belong to the connection itself. Only the others are counted and sent again.</summary>
    public const int SyscmdNoqueue = 0x40;

    /// <summary>Precedes a packet that is outside the compressed stream. No compressed packet begins with it.</summary>
    public const byte NotCompressedPrefix = 0xFF;

    public const int SysCmdLogin = 0x41,
        SysCmdLoginResp = 0x42,
        SysCmdFin = 0x43,
        SysCmdPing = 0x44;
    public const int ObjCmdSpawn = 0x14,
        ObjCmdObjDespawn = 0x15,
        ObjCmdRPC = 0x17,
        ObjCmdUpdate = 0x18,
        ObjCmdRPCWithTimestamp = 0x19;

    public const int ConnectTimeoutMs = 1000,
        MaxConnectionAttempts = 30,
        DisconnectTimeoutMs = 15000;

    /// <summary>More than ever log in. A server drops the others after a moment, and must not run out of room meanwhile.</summary>
    public const int MaxConnections = 256;

    /// <summary>The maximum number of unacknowledged packets.</summary>
    public const int MaxCombinedReliableMessageCount = 1000;

    /// <summary>Clients send short commands only. Anything longer is a bug or an attack.</summary>
    public const int MaxClientPacketSize = 64 << 10;

    /// <summary>Bytes that a connection may have unread. Each packet counts for more than it holds, so that tiny ones are limited too.</summary>
    public const int MaxUnreadSize = 1 << 20,
        UnreadPacketCost = 256;

    /// <summary>How long a closing server waits for its last packets to go out.</summary>
    public const int MaxDrainMs = 500;
}
