using System.Net;
using LiteNetLib;

namespace Network;

internal sealed partial class UdpHost
{
    /// <summary>One peer. Ids are never reused, so that a late event cannot reach a later connection.</summary>
    public sealed class Connection(int number, NetPeer peer) : IPacketStatistics
    {
        private int _waiting,
            _unread;
        private volatile bool _isIgnored;

        public ConnectionId<int> Id { get; } = new(number);
        public IPAddress Address => peer.Address;
        public int RoundTripTime => peer.RoundTripTime;

        /// <summary>Packets that the other side has not confirmed yet.</summary>
        public int AckBufferCount => Volatile.Read(ref _waiting);
        public int IncomingPacketCount => (int)peer.Statistics.PacketsReceived;
        public int IncomingPacketLossCount => (int)peer.Statistics.PacketLoss;
        public int OutgoingBytesCount => (int)peer.Statistics.BytesSent;
        public bool IsOpen => peer.ConnectionState == ConnectionState.Connected;

        /// <summary>Whatever it still sends is ignored.</summary>
        public bool IsIgnored => _isIgnored;

        public void Send(ReadOnlySpan<byte> data)
        {
            Interlocked.Increment(ref _waiting);
            peer.SendWithDeliveryEvent(data, 0, DeliveryMethod.ReliableOrdered, this);
        }

        public void OnDelivered() => Interlocked.Decrement(ref _waiting);

        /// <summary>Counts a packet that waits to be read; false when there are too many.</summary>
        public bool OnReceived(int size) =>
            Interlocked.Add(ref _unread, size + ProjConnectionConfig.UnreadPacketCost) <= ProjConnectionConfig.MaxUnreadSize;

        public void OnRead(int size) => Interlocked.Add(ref _unread, -size - ProjConnectionConfig.UnreadPacketCost);

        public void Ignore() => _isIgnored = true;

        public void HangUp() => peer.Disconnect();
    }
}
