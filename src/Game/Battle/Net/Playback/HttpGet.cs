using System.Net;
using System.Net.Http.Headers;

namespace Network;

/// <summary>One request for a file on the web. It runs by itself and is asked each frame whether it is done.</summary>
public sealed class HttpGet : IDisposable
{
    private static readonly HttpClient s_client =
        new(new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.None }) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _end;
    private readonly Task _task;
    private HttpResponseMessage? _response;

    /// <summary>Asks for the bytes from the given one on; not for a part when it is 0.</summary>
    public HttpGet(string url, long firstByte, TimeSpan timeout)
    {
        _end = new CancellationTokenSource(timeout);
        _task = Task.Run(() => Fetch(url, firstByte));
    }

    public bool IsDone => _task.IsCompleted;

    /// <summary>Why there is no answer at all; none when there is one, of whatever status.</summary>
    public string? NetworkError { get; private set; }
    public HttpStatusCode Status => _response?.StatusCode ?? 0;
    public byte[] Body { get; private set; } = [];

    /// <summary>The answer's headers as key="value" pairs.</summary>
    public string Headers => _response is null ? "" :
        string.Join(",", _response.Headers.Concat(_response.Content.Headers).Select(h => $"{h.Key}=\"{string.Join(", ", h.Value)}\""));

    public void Dispose()
    {
        _end.Cancel();
        _response?.Dispose();
    }

    private async Task Fetch(string url, long firstByte)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, url);
            if (firstByte > 0) request.Headers.Range = new RangeHeaderValue(firstByte, null);
            _response = await s_client.SendAsync(request, _end.Token).ConfigureAwait(false);
            Body = await _response.Content.ReadAsByteArrayAsync(_end.Token).ConfigureAwait(false);
        }
        catch (Exception fault) when (fault is HttpRequestException or OperationCanceledException or IOException or UriFormatException
            or InvalidOperationException)
        {
            NetworkError = fault.Message;
        }
    }
}
