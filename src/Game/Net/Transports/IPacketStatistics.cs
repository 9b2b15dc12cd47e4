namespace Network;

/// <summary>What a transport counts for one connection since it began.</summary>
public interface IPacketStatistics
{
    /// <summary>Packets sent and not yet confirmed.</summary>
    int AckBufferCount { get; }

    /// <summary>The round-trip time in milliseconds.</summary>
    int RoundTripTime { get; }
    int IncomingPacketCount { get; }
    int IncomingPacketLossCount { get; }
    int OutgoingBytesCount { get; }
}
