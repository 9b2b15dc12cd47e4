using System.Net.Http.Headers;

/// <summary>Fetches a web address in the background, its whole body in memory. The main thread polls for completion.</summary>
public sealed class WebGet : IDisposable
{
    /// <summary>Nothing that a game fetches is longer; a stream without an end would fill the memory.</summary>
    private const long MaxSize = 256 << 20;

    // Bodies are handed over as they were sent.
    private static readonly HttpClient s_client = new(new SocketsHttpHandler()) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _stop = new();
    private readonly TimeSpan _patience;
    private readonly Task _work;

    /// <summary>Times out when nothing arrives for the given time.</summary>
    public WebGet(string address, TimeSpan patience, params (string Name, string Value)[] headers)
    {
        _patience = patience;
        _work = Task.Run(() => Fetch(address, headers));
    }

    public bool Done => _work.IsCompleted;

    /// <summary>Why there is no complete answer; null when there is one, whatever its status.</summary>
    public string? NetworkError { get; private set; }
    public int Status { get; private set; }
    public bool IsHttpError => Status >= 400;

    /// <summary>Why the body is not what was asked for; null when it is.</summary>
    public string? Error => NetworkError ?? (IsHttpError ? $"status {Status}" : null);
    public HttpResponseHeaders? Headers { get; private set; }
    public byte[] Body { get; private set; } = [];

    public void Dispose() => _stop.Cancel();

    private async Task Fetch(string address, (string Name, string Value)[] headers)
    {
        try
        {
            _stop.CancelAfter(_patience);
            using var request = new HttpRequestMessage(HttpMethod.Get, address);
            foreach (var (name, value) in headers)
                request.Headers.TryAddWithoutValidation(name, value);
            using var response = await s_client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, _stop.Token);
            if (response.Content.Headers.ContentLength > MaxSize)
                throw new InvalidDataException("the answer is too long");
            using var body = new MemoryStream();
            await Receive(await response.Content.ReadAsStreamAsync(_stop.Token), body);
            Status = (int)response.StatusCode;
            Headers = response.Headers;
            Body = body.ToArray();
        }
        catch (OperationCanceledException)
        {
            NetworkError = $"no answer within {_patience.TotalSeconds} seconds";
        }
        catch (Exception exception)
        {
            NetworkError = exception.Message;
        }
    }

    private async Task Receive(Stream source, Stream body)
    {
        var buffer = new byte[81920];
        for (int read; (read = await source.ReadAsync(buffer, _stop.Token)) > 0; )
        {
            _stop.CancelAfter(_patience);
            if (body.Length + read > MaxSize)
                throw new InvalidDataException("the answer is too long");
            body.Write(buffer, 0, read);
        }
    }
}
