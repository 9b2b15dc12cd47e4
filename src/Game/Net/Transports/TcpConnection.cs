using System.Buffers;
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Network;

/// <summary>A TCP socket that carries packets, each prefixed with a four-byte length. It reads and writes off the main thread.</summary>
internal sealed class TcpConnection(int number, Socket socket, TcpEvents events, int maxPacketSize)
{
    /// <summary>The maximum number of queued bytes; any more stay with the sender.</summary>
    private const int MaxWaitingSize = 256 << 10;

    private const int HeadSize = 4;
    private const int RetryDelayMs = 1000,
        LingerMs = 1000,
        ReaderPauseMs = 5;

    private readonly Lock _lock = new();
    private readonly SemaphoreSlim _moreToSend = new(0);
    private TypedBinaryWriter _waiting = new(0),
        _sending = new(0);
    private volatile bool _open,
        _hungUp,
        _sent;
    private int _unread;

    public ConnectionId<int> Id { get; } = new(number);
    public bool IsOpen => _open;

    /// <summary>The other side's, once it is connected.</summary>
    public IPAddress? Address { get; private set; }

    /// <summary>Whatever the other side still sends is ignored.</summary>
    public bool IsIgnored { get; set; }

    public void Start()
    {
        lock (_lock)
        {
            if (_hungUp)
                return;
            _open = true;
            Address = (socket.RemoteEndPoint as IPEndPoint)?.Address;
        }
        events.Add(EventType.ConnectEvent, this);
        _ = Task.Run(ReadAll);
        _ = Task.Run(WriteAll);
    }

    public void Connect(string host, int port) =>
        _ = Task.Run(async () =>
        {
            try
            {
                socket.NoDelay = true;
                await socket.ConnectAsync(host, port).ConfigureAwait(false);
                Start();
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException or ArgumentException)
            {
                Log.TcpMessaging.Warning($"Connect {host}:{port} failed: {exception.Message}");
                // The owner reconnects as soon as it gets this event.
                await Task.Delay(RetryDelayMs).ConfigureAwait(false);
                events.Add(EventType.DisconnectEvent, this);
            }
        });

    /// <summary>Takes a copy of the packet.</summary>
    public IServerTransport.SendError Send(ReadOnlySpan<byte> packet)
    {
        lock (_lock)
        {
            if (!_open)
                return IServerTransport.SendError.Error;
            if (_waiting.Length > MaxWaitingSize)
                return IServerTransport.SendError.NoResources;
            _waiting.WriteUntaggedUInt((uint)packet.Length);
            _waiting.Append(packet);
        }
        _moreToSend.Release();
        return IServerTransport.SendError.Ok;
    }

    /// <summary>Ends the connection once everything has left, at the latest a short time later.</summary>
    public void HangUp()
    {
        lock (_lock)
        {
            if (_hungUp)
                return;
            _open = false;
            _hungUp = true;
        }
        _moreToSend.Release();
        // Closing the socket at once could discard data that is still in flight.
        Task.Delay(LingerMs).ContinueWith(_ => socket.Dispose(), TaskScheduler.Default);
    }

    /// <summary>Waits for that, but not longer than to the given tick.</summary>
    public void WaitUntilSent(long endTick)
    {
#pragma warning disable RS0030 // Waits for the socket, not for game time.
        while (!_sent && Environment.TickCount64 < endTick)
            Thread.Sleep(1);
#pragma warning restore RS0030
    }

    /// <summary>The main thread has taken a packet.</summary>
    public void OnRead(int size) => Interlocked.Add(ref _unread, -size - ProjConnectionConfig.UnreadPacketCost);

    private async Task ReadAll()
    {
        var head = new byte[HeadSize];
        try
        {
            while (await ReadFully(head, HeadSize).ConfigureAwait(false))
            {
                var size = BinaryPrimitives.ReadUInt32LittleEndian(head);
                // A longer packet is a bug or an attack; nothing is allocated for it.
                if (size > maxPacketSize)
                    throw new InvalidDataException($"a packet of {size} bytes");
                var data = ArrayPool<byte>.Shared.Rent((int)size);
                if (!await ReadFully(data, (int)size).ConfigureAwait(false))
                    break;
                Interlocked.Add(ref _unread, (int)size + ProjConnectionConfig.UnreadPacketCost);
                events.Add(EventType.DataEvent, this, data, (int)size);
                // The other side has to wait too, once the system's own buffers are full.
                while (Volatile.Read(ref _unread) > ProjConnectionConfig.MaxUnreadSize && !_hungUp)
                    await Task.Delay(ReaderPauseMs).ConfigureAwait(false);
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException or InvalidDataException)
        {
            if (_open)
                Log.TcpMessaging.Warning($"Reading from {Id} failed: {exception.Message}");
        }
        HangUp();
        events.Add(EventType.DisconnectEvent, this);
    }

    private async Task<bool> ReadFully(byte[] into, int count)
    {
        for (var at = 0; at < count; )
        {
            var read = await socket.ReceiveAsync(into.AsMemory(at, count - at)).ConfigureAwait(false);
            if (read == 0)
                return false;
            at += read;
        }
        return true;
    }

    /// <summary>Sends all that has gathered since the last time in one go.</summary>
    private async Task WriteAll()
    {
        try
        {
            for (var goOn = true; goOn; )
            {
                await _moreToSend.WaitAsync().ConfigureAwait(false);
                lock (_lock)
                {
                    (_waiting, _sending) = (_sending, _waiting);
                    // Nothing can be queued after this, so the queue is complete.
                    goOn = _open;
                }
                for (var at = 0; at < _sending.Length; )
                    at += await socket.SendAsync(_sending.Buffer.AsMemory(at, _sending.Length - at)).ConfigureAwait(false);
                _sending.Reset(0);
            }
            socket.Shutdown(SocketShutdown.Send);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            Log.TcpMessaging.Log($"Writing to {Id} ended: {exception.Message}");
        }
        _sent = true;
        HangUp();
    }
}
