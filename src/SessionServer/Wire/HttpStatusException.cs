namespace Brightoak.Server;

/// <summary>Ends a request with a status other than 200. Clients restart on these, so a broken game rule is a <see cref="Refusal"/>.</summary>
internal sealed class HttpStatusException(int status) : Exception($"HTTP {status}")
{
    public int Status => status;
}
