using Google.Protobuf;
using Proto.Api.Session;
using Session;

/// <summary>A real root whose calls go to a script instead of the network, so that frames and replies keep in step.</summary>
public abstract class SessionTest : GameTest, IHttpTransport
{
    protected sealed record Request(Uri Url, Dictionary<string, string> Headers, byte[] Body, double Time, CancellationToken Abort)
    {
        public string Path => Url.AbsolutePath;
    }

    private sealed class FixedTime : TimeProvider
    {
        public long Seconds = SampleState.Noon;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Seconds);
    }

    private readonly FixedTime _time = new();

    protected SessionTest()
    {
        MathTools.TimeProvider = _time;
        SessionClient.Transport = this;
        TestRoot.Make();
        Frames(2);
    }

    protected static Player Player => Init.Instance.Player;
    protected static SessionClient Client => Player.SessionClient;
    protected List<Request> Sent { get; } = [];

    /// <summary>Answers each request; null leaves it unanswered.</summary>
    protected Func<Request, HttpReply?> Server { get; set; } = _ => new HttpReply(200, []);

    public Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
    {
        Sent.Add(new Request(url, new(headers), body, Clock.RealTime, abort));
        return Server(Sent[^1]) is { } reply ? Task.FromResult(reply) : new TaskCompletionSource<HttpReply>().Task;
    }

    protected static HttpReply Ok(IMessage message) => new(200, [1, .. message.ToByteArray()]);

    protected static LoginResponse LoginReply(Proto.Config.GameConfiguration? configuration = null) =>
        new()
        {
            Cookie = "secret-cookie",
            GuestId = "guest",
            GuestAuthCode = "secret-code",
            DisplayName = "Ada",
            ServerNow = SampleState.Noon,
            Inventory = new SampleState().Inventory,
            Progress = new SampleState().GameProgress,
            VantorLoginPayload = """{"accessToken":"secret-token","player":{"playerId":"p","customerId":"c"}}""",
            GameConfigurationBytes = ByteString.CopyFrom(
                CompressionTools.Deflate((configuration ?? SampleState.CreateConfiguration()).ToByteArray())
            ),
        };

    /// <summary>Returns the code that the fatal-error scene shows, or null if the game still runs. Claims the errors on the way there.</summary>
    protected string? FatalCode()
    {
        Frames(2);
        if (FindFirst<SomethingWentWrong>() is not { } scene)
            return null;
        ClaimErrors();
        return PartsOf<Label>(scene).Select(label => label.Text).Single(text => text.StartsWith("Error Code: "))["Error Code: ".Length..];
    }

    /// <summary>Runs hello and login; every login request is answered with the next of the replies, and then with the last.</summary>
    protected void LogIn(params LoginResponse[] replies)
    {
        var logins = 0;
        Server = request => request.Path == "/api/login" ? Ok(replies[Math.Min(logins++, replies.Length - 1)]) : new HttpReply(200, []);
        Frames(2);
        Init.Instance.InitGameService();
        Frames(25);
    }

    protected void PassTime(long seconds)
    {
        _time.Seconds += seconds;
        Frames();
    }
}
