namespace Network;

/// <summary>A connection within the process: a queue of packets for each direction.</summary>
public sealed class LocalEndpointConnection(string? id = null) : IConnectionId
{
    private static int s_nextId;

    private readonly SegmentedBuffer _server2ClientQueue = new(4096, 8);
    private readonly SegmentedBuffer _client2ServerQueue = new(4096, 8);
    private int _server2ClientQueueNextIndex;
    private int _client2ServerQueueNextIndex;

    public string Id { get; } = id ?? $"c:{s_nextId++}";

    /// <summary>Set by the side that connects or disconnects.</summary>
    public bool Connected { get; set; }

    /// <summary>What the server's transport last reported.</summary>
    public bool LastConnected { get; set; }

    public void PushServer2ClientSegment(ArraySegment<byte> segment) => _server2ClientQueue.AddSegment(segment);

    public void PushClient2ServerSegment(ArraySegment<byte> segment) => _client2ServerQueue.AddSegment(segment);

    public bool PopServer2ClientSegment(ref ArraySegment<byte> segment) =>
        Pop(_server2ClientQueue, ref _server2ClientQueueNextIndex, ref segment);

    public bool PopClient2ServerSegment(ref ArraySegment<byte> segment) =>
        Pop(_client2ServerQueue, ref _client2ServerQueueNextIndex, ref segment);

    public override string ToString() => "Id:" + Id;

    /// <summary>The storage is used again once everything was read, so what was popped is valid until the next call.</summary>
    private static bool Pop(SegmentedBuffer queue, ref int nextIndex, ref ArraySegment<byte> segment)
    {
        if (nextIndex == queue.SegmentCount)
        {
            queue.Clear();
            nextIndex = 0;
            return false;
        }
        segment = queue.GetSegment(nextIndex++);
        return true;
    }
}
