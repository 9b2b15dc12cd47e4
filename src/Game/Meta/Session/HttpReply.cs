namespace Session;

/// <summary>The outcome of one HTTP request. Status 0 means that no reply arrived.</summary>
public sealed class HttpReply(int status, byte[] body)
{
    private const string TimeoutText = "Request timeout";

    public int Status => status;
    public byte[] Body => body;
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);
    public string? NetworkError { get; private init; }
    public bool TimedOut => NetworkError == TimeoutText;

    public static HttpReply Failure(string networkError) => new(0, []) { NetworkError = networkError };

    public static HttpReply Timeout() => Failure(TimeoutText);
}
