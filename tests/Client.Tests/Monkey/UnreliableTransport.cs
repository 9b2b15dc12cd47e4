using Brightoak.Server;
using Google.Protobuf;
using Session;
using Error = Proto.Error;

/// <summary>Loses, delays or refuses one session call in twenty.</summary>
internal sealed class UnreliableTransport(IHttpTransport real, SampleServer server, Random random, Action<string> note) : IHttpTransport
{
    /// <summary>The error of every made-up refusal.</summary>
    public const Error Refusal = Error.GenericError;

    private const int OneIn = 20;

    // Longer than the client retries by itself, so that it has to ask the player.
    private const double OutageSeconds = 12;

    private readonly List<(double Due, Task<HttpReply> Reply, TaskCompletionSource<HttpReply> Delivery)> _late = [];
    private double _outageEnd;

    public Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
    {
        if (!url.AbsolutePath.StartsWith("/api/"))
            return real.PostAsync(url, headers, body, abort);
        if (Clock.RealTime < _outageEnd)
            return Lost();

        var path = url.AbsolutePath["/api/".Length..];
        switch (random.Next(OneIn * 6))
        {
            case 0:
                note($"{path}: the network is down");
                _outageEnd = Clock.RealTime + OutageSeconds;
                return Lost();
            case 1:
                note($"{path}: the reply is lost");
                _ = real.PostAsync(url, headers, body, abort);
                return Lost();
            case 2 or 3:
                note($"{path}: the reply is late");
                var delivery = new TaskCompletionSource<HttpReply>();
                _late.Add((Clock.RealTime + random.Next(1, 6), real.PostAsync(url, headers, body, abort), delivery));
                return delivery.Task;
            case 4 or 5 when Refuse(path) is { } refusal:
                note($"{path}: refused");
                return Task.FromResult(refusal);
            default:
                note($"{path}: answered");
                return real.PostAsync(url, headers, body, abort);
        }
    }

    /// <summary>Hands over the late replies whose time has come.</summary>
    public void Update()
    {
        foreach (var late in _late.FindAll(late => late.Due <= Clock.RealTime))
        {
            _late.Remove(late);
            late.Delivery.SetResult(late.Reply.Result);
        }
    }

    private static Task<HttpReply> Lost() => Task.FromResult(HttpReply.Failure("Connection reset"));

    /// <summary>Answers as the server does when it refuses. Null for a call whose reply has no place for an error.</summary>
    private HttpReply? Refuse(string path)
    {
        if (Endpoints.ByPath.GetValueOrDefault(path) is not { CanRefuse: true } endpoint)
            return null;
        var realm = server.Server.Realm;
        var reply = realm.Transact(() => endpoint.Refuse(realm.Player(server.PlayerId), Refusal).ToByteArray());
        return new HttpReply(200, [(byte)Proto.Api.RpcFormat.Uncompressed, .. reply]);
    }
}
