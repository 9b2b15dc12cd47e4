namespace Session;

/// <summary>Carries one attempt of a call to the server. Tests replace it to script or to wait for replies.</summary>
public interface IHttpTransport
{
    /// <summary>The task never fails: a network error is a reply with status 0.</summary>
    Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort);
}
