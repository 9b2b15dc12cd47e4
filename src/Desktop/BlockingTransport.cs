using Session;

namespace Brightoak.Desktop;

/// <summary>Waits for each reply. Screenshots and tests run frames faster than real time, and would otherwise race into a time-out.</summary>
internal sealed class BlockingTransport : IHttpTransport
{
    private readonly HttpTransport _real = new();

    public Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
    {
        var reply = Task.Run(() => _real.PostAsync(url, headers, body, abort), CancellationToken.None);
        // The server may hold a long poll open until the client does something else.
        if (!url.AbsolutePath.StartsWith("/apilp/", StringComparison.Ordinal))
            reply.Wait(CancellationToken.None);
        return reply;
    }
}
