using System.Net.WebSockets;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;

namespace Brightoak.Server;

/// <summary>The server's end of a web socket. Sending never blocks: a client that falls too far behind is cut off.</summary>
internal sealed class SocketLink
{
    private const int MaxMessageSize = 4 * 1024;
    private const int MaxBacklog = 256;

    private readonly Channel<byte[]> _outgoing = Channel.CreateBounded<byte[]>(MaxBacklog);

    public void Send(IMessage message)
    {
        if (!_outgoing.Writer.TryWrite(message.ToByteArray()))
            Close();
    }

    /// <summary>What was sent before is still delivered.</summary>
    public void Close() => _outgoing.Writer.TryComplete();

    /// <summary>Accepts the socket and serves it until either side closes it.</summary>
    public async Task Serve(HttpContext http, Action<byte[]> receive)
    {
        if (!http.WebSockets.IsWebSocketRequest)
            throw new HttpStatusException(StatusCodes.Status400BadRequest);
        using var socket = await http.WebSockets.AcceptWebSocketAsync();
        var receiving = Receive(socket, receive, http.RequestAborted);
        try
        {
            await foreach (var message in _outgoing.Reader.ReadAllAsync(http.RequestAborted))
                await socket.SendAsync(message, WebSocketMessageType.Binary, endOfMessage: true, http.RequestAborted);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, http.RequestAborted);
            await receiving.WaitAsync(TimeSpan.FromSeconds(5));
        }
        catch (Exception failure) when (failure is WebSocketException or TimeoutException or InvalidProtocolBufferException)
        {
            // The client has gone, or doesn't speak the protocol.
        }
    }

    private async Task Receive(WebSocket socket, Action<byte[]> receive, CancellationToken aborted)
    {
        var buffer = new byte[MaxMessageSize + 1];
        var length = 0;
        try
        {
            while (true)
            {
                var frame = await socket.ReceiveAsync(buffer.AsMemory(length), aborted);
                length += frame.Count;
                if (frame.MessageType == WebSocketMessageType.Close || length > MaxMessageSize)
                    return;
                if (!frame.EndOfMessage)
                    continue;
                receive(buffer[..length]);
                length = 0;
            }
        }
        finally
        {
            Close();
        }
    }
}
