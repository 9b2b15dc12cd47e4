using System.Buffers;
using System.Collections.Concurrent;

namespace Network;

/// <summary>Brings what happened on the sockets' threads to the main thread, in the order in which it happened.</summary>
internal sealed class TcpEvents
{
    private readonly record struct Event(EventType Type, TcpConnection Connection, byte[]? Data, int Size);

    private readonly ConcurrentQueue<Event> _events = new();
    private byte[]? _lastRead;

    /// <summary>Takes ownership of a rented array.</summary>
    public void Add(EventType type, TcpConnection connection, byte[]? data = null, int size = 0) =>
        _events.Enqueue(new Event(type, connection, data, size));

    /// <summary>The next event; its data is valid until the next call.</summary>
    public bool Next(out EventType type, out TcpConnection? connection, out ArraySegment<byte> data)
    {
        if (_lastRead is not null)
            ArrayPool<byte>.Shared.Return(_lastRead);
        var any = _events.TryDequeue(out var next);
        type = next.Type;
        connection = next.Connection;
        _lastRead = next.Data;
        if (_lastRead is not null)
            next.Connection.OnRead(next.Size);
        data = _lastRead is null ? default : new ArraySegment<byte>(_lastRead, 0, next.Size);
        return any;
    }

    public void DropAll() => _events.Clear();
}
