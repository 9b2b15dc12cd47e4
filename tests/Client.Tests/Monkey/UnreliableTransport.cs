using Brightoak.Server;
using Google.Protobuf;
using Session;
using Error = Proto.Error;

/// <summary>Loses, delays or refuses one session call in <paramref name="oneIn"/>. The others take a moment, as on a real network.</summary>
internal sealed class UnreliableTransport(
    IHttpTransport real,
    SampleServer server,
    Random random,
    int oneIn,
    Action<string> note,
    UnreliableTransport.ReplyHandler onReply
) : IHttpTransport
{
    /// <summary>Sees each reply as it is made, whether or not it will arrive.</summary>
    public delegate void ReplyHandler(string path, IMessage request, IMessage reply, bool isMadeUp);

    /// <summary>The error of every made-up refusal.</summary>
    public const Error Refusal = Error.GenericError;

    // Longer than the client retries by itself, so that it has to ask the player.
    private const double OutageSeconds = 12;

    private readonly List<(double Due, HttpReply Reply, TaskCompletionSource<HttpReply> Delivery)> _late = [];
    private double _outageEnd;

    // The server has carried this call out, so it would not refuse its repetition.
    private string? _keyOfLostReply;

    public Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
    {
        if (!url.AbsolutePath.StartsWith("/api/"))
            return real.PostAsync(url, headers, body, abort);
        if (Clock.RealTime < _outageEnd)
            return Lost();

        var path = url.AbsolutePath["/api/".Length..];
        var key = headers[ApiCallBase.IdempotencyHeader];
        switch (random.Next(oneIn * 6))
        {
            case 0:
                note($"{path}: the network is down");
                _outageEnd = Clock.RealTime + OutageSeconds;
                return Lost();
            case 1:
                note($"{path}: the reply is lost");
                _keyOfLostReply = key;
                Forward();
                return Lost();
            case 2 or 3:
                note($"{path}: the reply is late");
                return Delay(Forward(), random.Next(1, 6));
            case 4 or 5 when key != _keyOfLostReply && Refuse(path) is { } refusal:
                note($"{path}: refused");
                return Task.FromResult(Observe(path, body, refusal, true));
            default:
                note($"{path}: answered");
                return Delay(Forward(), random.NextDouble() * 0.5);
        }

        HttpReply Forward() => Observe(path, body, real.PostAsync(url, headers, body, abort).Result, false);
    }

    /// <summary>Hands over the late replies whose time has come.</summary>
    public void Update()
    {
        foreach (var late in _late.FindAll(late => late.Due <= Clock.RealTime))
        {
            _late.Remove(late);
            late.Delivery.SetResult(late.Reply);
        }
    }

    private HttpReply Observe(string path, byte[] body, HttpReply reply, bool isMadeUp)
    {
        if (reply.Status == 200 && Endpoints.ByPath.GetValueOrDefault(path) is { } endpoint)
            onReply(path, endpoint.Request.Parser.ParseFrom(body), endpoint.Reply.Parser.ParseFrom(reply.Body.AsSpan(1)), isMadeUp);
        return reply;
    }

    private Task<HttpReply> Delay(HttpReply reply, double seconds)
    {
        var delivery = new TaskCompletionSource<HttpReply>();
        _late.Add((Clock.RealTime + seconds, reply, delivery));
        return delivery.Task;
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
