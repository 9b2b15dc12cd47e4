using Google.Protobuf;
using Proto.Api.Session;
using Session;

public class ApiCallTests : SessionTest
{
    private static readonly byte[] s_plain = new LoginResponse { DisplayName = "Ada" }.ToByteArray();

    [Fact]
    public void CallsGoOutOneAtATimeAndCarryTheCookieFromTheLoginOn()
    {
        Server = request => request.Path == "/api/login" ? Ok(new LoginResponse { Cookie = "c1" }) : new HttpReply(200, []);
        Client.Hello(new HelloRequest());
        Client.Login(new LoginRequest());
        var last = Client.Ping(new());
        Assert.Equal((0, 3), (Sent.Count, Client.GetQueueSize()));

        Until(() => last.State == State.Success);

        Assert.Equal(
            [("/api/hello", null), ("/api/login", null), ("/api/ping", "ses=c1")],
            Sent.Select(r => (r.Path, r.Headers.GetValueOrDefault("Cookie")))
        );
        Assert.Distinct(Sent.Select(request => request.Time));
        Assert.Distinct(Sent.Select(request => request.Headers["Idempotency-Key"]));
    }

    [Fact]
    public void ACallAbortedBeforeItsTurnIsNeverSent()
    {
        var errors = new List<Error>();
        ApiCall<HelloRequest, HelloResponse>[] aborted = [Client.Hello(new()), Client.Hello(new())];
        var next = Client.Ping(new());
        foreach (var call in aborted)
        {
            call.OnFailure = error =>
            {
                errors.Add(error);
                return OnFailureResult.RestartGame;
            };
            call.Abort();
        }

        Until(() => !next.KeepWaiting);
        next.Abort();

        Assert.Equal(["/api/ping"], Sent.Select(request => request.Path));
        Assert.Equal([Error.Aborted, Error.Aborted], errors);
        Assert.Equal((State.Success, Error.Ok), (next.State, next.Error));
    }

    [Fact]
    public void AbortingACallInFlightCancelsItsRequest()
    {
        Server = _ => null;
        var call = Client.Ping(new());
        Frames(3);
        call.Abort();
        Frames();
        Assert.Equal((State.Failed, true, 0), (call.State, Sent.Single().Abort.IsCancellationRequested, Client.GetQueueSize()));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(504)]
    public void AnUnreachableServerIsRetriedForTenSecondsAndThenPutToThePlayer(int status)
    {
        Server = _ => new HttpReply(status, []);
        var call = Client.Hello(new HelloRequest { Hello = "hi" });

        Until(() => SystemSheet.IsShowing);
        Frames(100);
        var attempts = Sent.Count;
        Assert.InRange(attempts, 10, 11);
        Assert.All(Sent.Zip(Sent.Skip(1)), pair => Assert.InRange(pair.Second.Time - pair.First.Time, 1, 1.1));
        Assert.Equal(0, Clock.Scale);

        Click(SystemSheet.Current!.Buttons[0]);
        Frames(5);
        Assert.Equal((attempts + 1, true), (Sent.Count, SystemSheet.IsShowing));

        Server = _ => new HttpReply(200, []);
        Click(SystemSheet.Current!.Buttons[0]);
        Until(() => call.State == State.Success);
        Assert.Equal(1, Clock.Scale);
        Assert.Single(Sent.DistinctBy(request => (request.Headers["Idempotency-Key"], Convert.ToHexString(request.Body))));
    }

    [Theory]
    [InlineData(OnFailureResult.RestartGame)]
    [InlineData(OnFailureResult.IgnoreError)]
    public void GivingUpRestartsUnlessTheCallerIgnoresTheError(OnFailureResult answer)
    {
        var root = Init.Instance;
        Server = _ => HttpReply.Timeout();
        var call = Client.Ping(new());
        call.OnFailure = _ => answer;
        Until(() => SystemSheet.IsShowing);
        Frames(2);

        Click(SystemSheet.Current!.Buttons[1]);
        Frames(10);

        Assert.Equal(answer == OnFailureResult.IgnoreError, root == Init.Instance);
        Assert.Equal(answer == OnFailureResult.IgnoreError ? Error.Timeout : Error.Ok, call.Error);
    }

    [Fact]
    public void TheBackKeyDoesNotReachBelowASystemSheet()
    {
        var box = MessageBoxSmallModal.Open();
        SystemSheet.Show("title", "message", new SystemSheet.Choice("OK"));
        Frames(60);
        Mouse.Tap(Key.Escape);
        Assert.False(box.IsClosing);
    }

    [Theory]
    [InlineData(401, false, null)]
    [InlineData(401, true, "R2SLG\nid7")]
    [InlineData(409, false, "R3SPI\nid7")]
    [InlineData(201, false, "R1SPI\nid7")]
    [InlineData(200, false, "R1SPI\nid7")]
    public void AFailedCallRestartsOrEndsTheGame(int status, bool isLogin, string? fatalCode)
    {
        var root = Init.Instance;
        Server = _ => new HttpReply(status, [2]) { Headers = { ["cid"] = "id7" } };
        ApiCallBase call = isLogin ? Client.Login(new()) : Client.Ping(new());

        Until(() => call.State == State.Failed);

        Assert.Equal(fatalCode, FatalCode());
        Assert.False(Exists(root));
        Assert.Equal(fatalCode is null, Exists(Init.Instance));
    }

    [Theory]
    [InlineData("plain", "Ada")]
    [InlineData("snappy", "Ada")]
    [InlineData("raw", "Ada")]
    [InlineData("empty", "")]
    public void RepliesAreReadInEveryFormat(string format, string name)
    {
        Server = _ =>
            format switch
            {
                "plain" => new HttpReply(200, [1, .. s_plain]),
                "snappy" => new HttpReply(200, [3, (byte)s_plain.Length, (byte)((s_plain.Length - 1) << 2), .. s_plain]),
                "raw" => new HttpReply(200, s_plain) { Headers = { ["Format"] = "raw" } },
                _ => new HttpReply(200, []),
            };
        var call = Client.Login(new());
        Until(() => !call.KeepWaiting);

        string? received = null;
        call.OnSuccess = reply => received = reply.DisplayName;
        Assert.Equal(name, received);
    }
}
