using System.Net;
using System.Net.WebSockets;
using Google.Protobuf;
using Proto.Api.Session;
using Session;

/// <summary>The real HTTP transport and web socket against a listener on this machine.</summary>
public sealed class LoopbackTests : GameTest
{
    private readonly HttpListener _listener = new();
    private readonly SessionClient _client;

    public LoopbackTests()
    {
        var url = $"http://127.0.0.1:{LoopbackPort.Free()}/";
        _listener.Prefixes.Add(url);
        _listener.Start();
        _client = new SessionClient(url) { SessionCookieValue = "c1" };
    }

    public override void Dispose()
    {
        _listener.Close();
        base.Dispose();
    }

    [Fact]
    public void AFailedAttemptIsRepeatedWithTheSameKeyAndBody()
    {
        var call = _client.Hello(new HelloRequest { Hello = "hi" });
        var seen = new List<(string?, string?, string?, string)>();
        foreach (var status in new[] { 504, 200 })
        {
            var context = Await(_listener.GetContextAsync());
            var request = context.Request;
            seen.Add(
                (
                    request.RawUrl,
                    request.Headers["Cookie"],
                    request.Headers["Idempotency-Key"],
                    HelloRequest.Parser.ParseFrom(request.InputStream).Hello
                )
            );
            context.Response.StatusCode = status;
            context.Response.Headers["cid"] = "id7";
            context.Response.Close([1], true);
        }
        Pump(() => !call.KeepWaiting);

        Assert.Equal((State.Success, "id7"), (call.State, call.CallId));
        Assert.Equal(("/api/hello", "ses=c1", call.RequestHeaders["Idempotency-Key"], "hi"), Assert.Single(seen.Distinct()));
    }

    [Fact]
    public void ARefusedConnectionIsAReplyWithoutStatus()
    {
        _listener.Stop();
        var reply = Await(new HttpTransport().PostAsync(_client.Uri, new Dictionary<string, string>(), [], CancellationToken.None));
        Assert.Equal((0, false), (reply.Status, reply.TimedOut));
    }

    [Fact]
    public void ASocketDeliversWholeMessagesInOrderAndReportsItsClosingAsAnError()
    {
        var events = new List<string>();
        var socket = _client.WatchMatchmaking("a&b", Proto.GameplayConfig.Types.GameModeType.CoopCampaign, "wood/1");
        socket.OnConnectSuccess = () => events.Add("open");
        socket.OnRecv = bytes => events.Add($"{bytes.As<HelloRequest>().Hello.Length}");
        socket.OnNetworkError = () => events.Add("error");
        socket.SendAsync([1, 9], 1);
        socket.SendAsync([2]);

        var context = Await(_listener.GetContextAsync());
        Assert.Equal(
            ("/apiws/mm/watch?tag=a%26b&mode=CoopCampaign&level=wood%2F1", "ses=c1"),
            (context.Request.RawUrl, context.Request.Headers["Cookie"])
        );
        var server = Await(context.AcceptWebSocketAsync(null)).WebSocket;
        var received = new byte[2];
        for (var i = 0; i < received.Length; i++)
            Assert.True(
                Await(server.ReceiveAsync(new ArraySegment<byte>(received, i, 1), TestContext.Current.CancellationToken)).EndOfMessage
            );
        Assert.Equal([1, 2], received);

        var large = new HelloRequest { Hello = new string('x', 10000) }.ToByteArray();
        Send(large[..5000], false);
        Send(large[5000..], true);
        Send(new HelloRequest { Hello = "x" }.ToByteArray(), true);
        Send(large[..10], false);
        _ = server.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", TestContext.Current.CancellationToken);
        Pump(() => events.Contains("error"));
        Assert.Equal(["open", "10000", "1", "error"], events);

        void Send(byte[] frame, bool isLast)
        {
            var send = server.SendAsync(frame, WebSocketMessageType.Binary, isLast, default);
            Pump(() => send.IsCompleted);
        }
    }

    [Fact]
    public void TheChatBacksOffReconnectsAndPings()
    {
        Settings.DefaultServerUrl = _listener.Prefixes.Single();
        TestRoot.Make().Player.PlayerClanInfo = new() { ClanInfo = new() { ClanDbKey = "clan" } };
        var lastLine = "";
        EngineLog.Received += (text, _, _) => lastLine = text.Contains("plinx ") ? text : lastLine;
        var received = 0;
        var chat = new PlinxConnection(bytes => received += bytes.Count);

        foreach (var wait in new[] { 0.1f, 0.5f, 2.5f })
        {
            Connect().Response.Close();
            BacksOffFor(wait);
        }
        Connect().Response.Close();
        Pump(() => lastLine.Contains("Unable to connect"));
        chat.LimitBackoff(5);
        BacksOffFor(5);
        var server = Accept();
        chat.SendMessage("");
        UpdateFor(30);
        chat.SendMessage("hello");
        UpdateFor(31);
        chat.MarkMessageRead([7]);
        Assert.Equal([PlinxRequestType.Message, PlinxRequestType.Ping, PlinxRequestType.ReadMessages], [Next(), Next(), Next()]);
        _ = server.SendAsync(new byte[3], WebSocketMessageType.Binary, true, TestContext.Current.CancellationToken);
        Pump(() => received == 3);

        _ = server.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", TestContext.Current.CancellationToken);
        BacksOffFor(0.1f);
        Accept();
        chat.Close();

        HttpListenerContext Connect()
        {
            chat.Update();
            return Await(_listener.GetContextAsync());
        }

        WebSocket Accept()
        {
            var socket = Await(Connect().AcceptWebSocketAsync(null)).WebSocket;
            Pump(() => chat.IsConnectedToPlinx);
            return socket;
        }

        void BacksOffFor(float seconds)
        {
            Pump(() => lastLine.Contains("Unable to connect") || lastLine.Contains("Disconnected"));
            UpdateFor(seconds - 2 * Clock.Delta);
            Assert.DoesNotContain("Creating", lastLine);
            UpdateFor(3 * Clock.Delta);
            Assert.Contains("Creating", lastLine);
        }

        void UpdateFor(float seconds)
        {
            for (var i = 0; i < seconds / Clock.Delta; i++)
                chat.Update();
        }

        PlinxRequestType Next()
        {
            var buffer = new byte[64];
            var count = Await(server.ReceiveAsync(new ArraySegment<byte>(buffer), default)).Count;
            return PlinxWebsocketRequest.Parser.ParseFrom(buffer, 0, count).RequestType;
        }
    }

    private T Await<T>(Task<T> task)
    {
        Pump(() => task.IsCompleted);
        return task.Result;
    }

    // Frames take no time here, so each waits a moment for the other threads.
    private void Pump(Func<bool> isDone) =>
        Until(() =>
        {
            _client.Update();
            return SpinWait.SpinUntil(isDone, 10);
        });
}
