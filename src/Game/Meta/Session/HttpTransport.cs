namespace Session;

/// <summary>Posts over real HTTP. Redirects are not followed, because they would carry the session cookie elsewhere.</summary>
public sealed class HttpTransport : IHttpTransport
{
    private const int MaxReplyBytes = 64 << 20;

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
        catch (OperationCanceledException) when (!abort.IsCancellationRequested)
        {
            return HttpReply.Timeout();
        }
        catch (Exception exception)
        {
            return HttpReply.Failure(exception.Message);
        }
    }

    private static HttpClient CreateClient(bool useProxy) =>
        new(
            new SocketsHttpHandler
            {
                UseCookies = false,
                AllowAutoRedirect = false,
                UseProxy = useProxy,
            }
        )
        {
            Timeout = TimeSpan.FromSeconds(65),
            MaxResponseContentBufferSize = MaxReplyBytes,
        };
}
