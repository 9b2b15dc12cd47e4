using System.Net;
using System.Net.Sockets;

namespace Session;

/// <summary>Posts over real HTTP. Redirects are not followed, because they would carry the session cookie elsewhere.</summary>
public sealed class HttpTransport : IHttpTransport
{
    private const int MaxReplyBytes = 64 << 20;

    // A connection over which nothing has come for so many seconds is tested each second, and given up after three tests without an answer.
    private const int QuietSeconds = 3;
    private const int SecondsBetweenTests = 1;
    private const int MaxTests = 3;

    private static readonly TimeSpan s_timeout = TimeSpan.FromSeconds(65);

    /// <summary>How long one attempt to connect may take.</summary>
    private static readonly TimeSpan s_connectPatience = TimeSpan.FromSeconds(3);

    private static readonly HttpClient s_remote = CreateClient(useProxy: true);
    private static readonly HttpClient s_loopback = CreateClient(useProxy: false);

    public async Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
    {
        // The first request loads much code, which must not hold up a frame.
        await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, url)
            {
                Content = body.Length > 0 ? new ByteArrayContent(body) : null,
            };
            foreach (var (name, value) in headers)
                request.Headers.TryAddWithoutValidation(name, value);
            using var response = await (url.IsLoopback ? s_loopback : s_remote).SendAsync(request, abort).ConfigureAwait(false);
            var reply = new HttpReply((int)response.StatusCode, await response.Content.ReadAsByteArrayAsync(abort).ConfigureAwait(false));
            foreach (var (name, values) in response.Headers.NonValidated)
                reply.Headers[name] = values.ToString();
            return reply;
        }
        catch (Exception exception) when (IsTimeout(exception) && !abort.IsCancellationRequested)
        {
            return HttpReply.Timeout();
        }
        catch (Exception exception)
        {
            return HttpReply.Failure(exception.Message);
        }
    }

    private static bool IsTimeout(Exception exception) =>
        exception is OperationCanceledException
        || exception.GetBaseException() is SocketException { SocketErrorCode: SocketError.TimedOut };

    private static HttpClient CreateClient(bool useProxy) =>
        new(
            new SocketsHttpHandler
            {
                UseCookies = false,
                AllowAutoRedirect = false,
                UseProxy = useProxy,
                ConnectTimeout = s_timeout,
                ConnectCallback = static async (context, abort) => await ConnectAsync(context.DnsEndPoint, abort).ConfigureAwait(false),
            }
        )
        {
            Timeout = s_timeout,
            MaxResponseContentBufferSize = MaxReplyBytes,
        };

    /// <summary>
    /// While the line is down, the system waits longer and longer before it tries again, up to half a minute. New attempts find out within
    /// seconds that the line is back.
    /// </summary>
    private static async Task<Stream> ConnectAsync(DnsEndPoint server, CancellationToken abort)
    {
        while (true)
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(abort);
            patience.CancelAfter(s_connectPatience);
            try
            {
                await socket.ConnectAsync(server, patience.Token).ConfigureAwait(false);
                LimitSilence(socket);
                return new NetworkStream(socket, ownsSocket: true);
            }
            catch (Exception failure)
            {
                socket.Dispose();
                if (failure is not OperationCanceledException || abort.IsCancellationRequested)
                    throw;
            }
        }
    }

    /// <summary>
    /// Finds out that the line is down, also while the server holds a call open. Otherwise its answer would come as late after the line's
    /// return as the line was down, or never.
    /// </summary>
    private static void LimitSilence(Socket socket)
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, QuietSeconds);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, SecondsBetweenTests);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, MaxTests);
        // While a request is on its way there are no tests. Other systems then give up by themselves after some seconds, but Linux tries for a
        // quarter of an hour.
        const int TcpUserTimeout = 18;
        const int Milliseconds = (QuietSeconds + SecondsBetweenTests * MaxTests) * 1000;
        if (OperatingSystem.IsLinux())
            socket.SetRawSocketOption((int)SocketOptionLevel.Tcp, TcpUserTimeout, BitConverter.GetBytes(Milliseconds));
    }
}
